namespace Crownmere;

/// <summary>
/// The advanced arena, where lords fight with three teams each. What they win brings titles, and titles bring coins. This is what the
/// player knows of it, and what he asks the server for.
/// </summary>
public sealed partial class AdvancedArenaController : XActorBehaviour
{
    internal const string Feature = "H_CROSS_ARENA", RewardDot = ActivityController.Node + Feature + ".getReward",
        AttackDot = ActivityController.Node + Feature + ".attackNum";

    const int Ranking = 25, LowestStep = 5;
    const string Attempts = "high_arena_attack_num", Reward = "high_arena_reward_fn", View = "h_arena.", Plain = "ancient";

    /// <summary>The badge of each title, the lowest first.</summary>
    static readonly string[] s_titleIcons = ["icon_nanjue", "icon_zijue", "icon_bojue", "icon_houjue", "icon_gongjue"];

    /// <summary>The player's score as it was last told.</summary>
    public int score { get; private set; }

    public static int titleTopLv => Player.GetInt(View + "title_top_lv");

    /// <summary>The season is over and its prizes wait.</summary>
    public static bool isStartGetReward => Player.GetInt(Reward) != 0;

    public static bool isCanGetTitleReward => Player.GetInt(Reward) == 1;

    static JsonTree? Titles => ConfigManager.GetConfig("h_arena_level");

    /// <summary>What a score has reached; none when it is below the first title.</summary>
    public static JsonTree? GetCurrentCfg(long score) => ArenaTitle.Of(Titles, score)?.Row;

    /// <summary>What comes next; none after the last title.</summary>
    public static JsonTree? GetNextCfg(long score) => ArenaTitle.All(Titles).FirstOrDefault(title => title.Need > score)?.Row;

    /// <summary>The badge of the title that a score brings.</summary>
    public static string GetTitleIcon(long score) => IconOf(ArenaTitle.Of(Titles, score)?.Top ?? 1);

    public static string GetTitleName(long score)
    {
        var title = ArenaTitle.Of(Titles, score);
        return NameOf(title?.Top ?? 1) + Localization.Get($"TroopsUp_num_{title?.Sub ?? LowestStep}");
    }

    /// <summary>The most coins that titles bring into a purse.</summary>
    public static int MoneyLimit() => ConfigManager.rules.GetInt("h_coin_limit");

    public static int GetMoneyPreHour(long score) => (ArenaTitle.Of(Titles, score)?.Coins ?? 0) * 60; // sic

    /// <summary>What one more match costs.</summary>
    public static int GetBuyTimesPrice() => ConfigManager.rules.GetInt("h_challenge_price.D");

    /// <summary>How the season stands.</summary>
    /// <param name="num">So many places at the most.</param>
    public void GetArenaView(UIEventCallback cb, int num) =>
        Ask("RankingAction.rankView", JsonTree.Create("type", Ranking, "page_num", num, "page", 1), info =>
        {
            score = info.GetInt("my_score");
            Player.UpdatePropertySet(new()
            {
                [View + "fn"] = info.GetInt("fn"), [View + "reward_1"] = info.GetString("reward_1"),
                [View + "reward_2"] = info.GetString("reward_2"), [View + "my_rank"] = info.GetInt("my_rank"), [View + "my_score"] = score,
                [Reward] = info.GetInt(Reward), [Attempts] = info.GetInt("attack_num"),
            });
            UpdateTitleLevel();
            cb(info);
        });

    /// <summary>Whom the player may attack.</summary>
    /// <param name="isrefresh">Asks for others.</param>
    public static void MatchingView(bool isrefresh, UIEventCallback cb) =>
        Ask("HighArenaAction.changeRival", isrefresh ? JsonTree.Create("refresh", 1) : [], info =>
        {
            Player.UpdatePropertySet(new() { [Attempts] = info.GetInt("attack_num") });
            cb(info);
        });

    public static void BuyTimes(int num, UIEventCallback? cb, int ancient) =>
        Ask("HighArenaAction.buyTimes", JsonTree.Create(Plain, ancient, "num", num), cb);

    /// <summary>Takes the prize of the player's title.</summary>
    public static void GetRankReward(UIEventCallback cb) => Ask("HighArenaAction.getRankReward", [], info =>
    {
        Player.UpdatePropertySet(new() { [Reward] = 2 });
        if (info.ContainsKey("syncItem"))
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        cb(info);
    });

    public static void ReqPKLog(UIEventCallback? cb, int ancient) => Ask("HighArenaAction.pkLog", JsonTree.Create("type", ancient), cb);

    /// <summary>Saves who defends the player.</summary>
    /// <param name="formationData">Three teams, each by the places of its heroes.</param>
    /// <param name="cb">Gets them as they are saved: heroes and their places.</param>
    public static void SetDefineFormation(JsonTree formationData, UIEventCallback? cb) =>
        SetFormaion(formationData, cb, ArenaRules.DefenceForm);

    public static void SetFormaion(JsonTree heroList, UIEventCallback? cb, int form) => // sic
        Ask("AttackAction.setFormation", JsonTree.Create("form_json", heroList, Plain, 1, "form", form),
            info => cb?.Invoke(info.GetSubJsonTree($"formation.{form}.order") ?? []));

    public static void RemovePreSaveFormation(int form, UIEventCallback? cb) =>
        Ask("AttackAction.setFormation", JsonTree.Create(Plain, 1, "form", form, "del", 1), cb);

    public static void ViewFormation(UIEventCallback cb, int type) => Ask("AttackAction.viewFormation",
        JsonTree.Create(Plain, 1, "type", type), info => cb(info.GetSubJsonTree($"formation.{type}.order") ?? []));

    /// <summary>The teams that the player has kept, by their numbers from 1.</summary>
    public static void ViewPreSaveFormation(UIEventCallback cb) =>
        Ask("AttackAction.viewFormation", JsonTree.Create(Plain, 1, "type", 0), info =>
        {
            var (saved, teams) = (info.GetTree("formation"), new JsonTree());
            foreach (var slot in saved.GetKeys())
                teams[slot] = saved.GetSubJsonTree(slot + ".order");
            cb(teams);
        });

    public static void ViewEnemyFormation(string uidk, UIEventCallback cb) => Ask("AttackAction.enemyFormation",
        JsonTree.Create(Plain, 1, "pk_type", (int)BattleMgr.enPkType.AdvancedArena, "fuidk", uidk), cb);

    /// <summary>Notes the title that the player's score brings.</summary>
    public void UpdateTitleLevel()
    {
        var title = ArenaTitle.Of(Titles, score);
        Player.UpdatePropertySet(new() { [View + "title_top_lv"] = title?.Top ?? 1, [View + "title_sub_lv"] = title?.Sub ?? LowestStep });
    }

    /// <param name="top">A title, from 1 for the lowest.</param>
    internal static string NameOf(int top) => Localization.Get($"arenaLevel{s_titleIcons.Length + 1 - top}");

    internal static string IconOf(int top) => s_titleIcons[Math.Clamp(top, 1, s_titleIcons.Length) - 1];

    sealed class Dots : IEventDots
    {
        IEnumerable<EventDot> IEventDots.Dots =>
        [
            new(RewardDot, Feature, Reward, static () => isCanGetTitleReward),
            new(AttackDot, Feature, Attempts, static () => Player.GetInt(Attempts) > 0 && !isStartGetReward),
        ];
    }
}

public static partial class Game
{
    public static AdvancedArenaController HighArena => GlobalManager.main_actor.GetComponent<AdvancedArenaController>()!;
}
