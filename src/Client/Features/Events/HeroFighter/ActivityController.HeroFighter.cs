namespace Crownmere;

/// <remarks>The heroes' cards: what the player has, and what he asks for.</remarks>
public sealed partial class ActivityController
{
    internal const string HeroFighter = "heroFighterView", HeroCards = "hero_fighter_odds";

    const string FighterKey = "HERO_FIGHTER", FighterNode = Node + "hero_fighter.";

    /// <summary>Whether the event still shows, also while only its prizes wait.</summary>
    public static bool CheckHeroFightIsOpenByShowEndTime() => IsRoundOn(FighterKey, "showEndTime");

    /// <summary>Whether it is still played.</summary>
    public static bool CheckHeroFightIsOpenByEndTime() => IsRoundOn(FighterKey, "endTime");

    public static void HeroFighterView(UIEventCallback? cb) => AskFor(HeroFighter, "ActivityAction.heroFighterView", null, cb);

    /// <param name="star">As text.</param>
    public static void RandHeroFighter(string star, UIEventCallback? cb) =>
        AskIn(HeroFighter, "ActivityAction.randHeroFighter", JsonTree.Create("star", star), cb, "card", "has_glod"); // sic

    /// <summary>Gives a card away. The answer's "state" is 1 when that has worked.</summary>
    /// <param name="act">0 for a gift to a friend, 1 for an answer to somebody who has asked.</param>
    public static void SendHeroFighter(string fuidk, string id, int act, UIEventCallback? cb, int msg_type) =>
        Ask("ActivityAction.sendHeroFighter", JsonTree.Create("fuidk", fuidk, "id", id, "act", act, "msg_type", msg_type), info =>
        {
            var place = $"{HeroFighter}.card.{id}";
            if (info.GetInt("state") == 1)
                Player.SetInt(place, Math.Max(0, Player.GetInt(place) - 1), true);
            cb?.Invoke(info);
        });

    /// <param name="type">0 for the player's kingdom, 1 for all.</param>
    public static void RankHeroFighter(int type, UIEventCallback? cb) =>
        Ask("ActivityAction.rankHeroFighter", JsonTree.Create("type", type), cb);

    /// <param name="type">"day", "main" or "card".</param>
    public static void GetHeroFighterReward(string type, string id, int day, UIEventCallback? cb) =>
        AskIn(HeroFighter, "ActivityAction.getHeroFighterReward", JsonTree.Create("type", type, "id", id, "day", day), cb, "task");

    public static void HeroFighterLog(UIEventCallback? cb) => Ask("ActivityAction.heroFighterLog", null, cb);

    /// <summary>How many copies of a card the player has.</summary>
    internal static int CardsOf(string id) => Player.GetInt($"{HeroFighter}.card.{id}");

    /// <summary>How many different cards of a star he has.</summary>
    internal static int GetHaveHeroCardNumByStar(int star) => Player.GetTree(HeroFighter + ".card")
        .GetKeys().Count(card =>
            CardsOf(card) > 0 && (star == CardRules.AnyStar || ConfigManager.GetRow(HeroCards, card).GetInt("star") == star));

    /// <summary>Whether the reward of a task waits.</summary>
    internal static bool HasTask(string type, string table) => Player.GetTree($"{HeroFighter}.task.{type}")
        .Values.OfType<JsonTree>()
        .Any(task => task.GetInt("status") < 1 && ConfigManager.GetConfig(table, task.GetString("id")) is { } row
            && task.GetInt64("num") >= row.GetInt64("condition"));

    /// <summary>Whether a reward for cards waits.</summary>
    internal static bool HasCardReward() => ConfigManager.GetTable("hero_fighter_reward")
        .Any(static row => row.Value is JsonTree reward && Player.GetInt($"{HeroFighter}.task.card.{row.Key}.status") < 1
            && GetHaveHeroCardNumByStar(reward.GetInt("star")) >= reward.GetInt("num"));

    sealed class HeroFighterDots : IEventDots
    {
        public IEnumerable<EventDot> Dots =>
        [
            new(FighterNode + "0", FighterKey, HeroFighter,
                static () => Player.GetSubJsonTree(HeroFighter) is null && GetActivityCalendarData(FighterKey)?.GetInt("redTip") > 0),
            new(FighterNode + "1", FighterKey, HeroFighter,
                static () => HasTask("day", "hero_fighter_everyday") || HasTask("main", "hero_fighter_task")),
            new(FighterNode + "2", FighterKey, HeroFighter, HasCardReward),
        ];
    }
}
