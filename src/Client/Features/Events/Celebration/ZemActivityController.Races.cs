namespace Crownmere;

/// <remarks>The races of the first days: 1 for power, 2 for the lord's level, 3 for that of his castle, 4 for what he buys.</remarks>
public sealed partial class ZemActivityController
{
    const string Races = "celebration";

    /// <summary>Where the player's data have the numbers that the first three races go by, and where the races keep them.</summary>
    static readonly (string Now, string Counted)[] s_raceValues =
        [("lord.sword", "1.sword"), ("lord.lv", "2.lord_lv"), ("maincity.building_list.1.build_lv", "3.city_lv")];

    /// <summary>The number that counts for the player in a race.</summary>
    public static long GetCelCurValue(JsonTree? data, int type) => type is >= 1 and <= 3
        && long.TryParse(data?.GetString(s_raceValues[type - 1].Counted), out var value) ? value : 0;

    public static long GetCelCurValue(int type) => GetCelCurValue(Player.GetSubJsonTree(Races), type);

    public static bool GetCelRewardHasGet(int type, int i) => Player.GetInt($"{Races}.{type}.status.list.{i}") == 1;

    /// <summary>How far a target's reward is: 1 taken, 2 ready, 0 not reached.</summary>
    public static int GetCelTakeState(int type, long curValue, long condition, int reward_index) =>
        GetCelRewardHasGet(type, reward_index) ? 1 : curValue >= condition ? 2 : 0;

    public static int GetCelTakeState(int type, int reward_index) => GetCelTakeState(type, GetCelCurValue(type),
        ConfigManager.GetRow(Races, $"{type}").GetInt64($"{reward_index}.condition"), reward_index);

    public void GetCelebrationRankView(int type, int page, int page_num, UIEventCallback? cb) =>
        Ask("RankingAction.celebrationRankView", JsonTree.Create("type", type, "page", page, "page_num", page_num), cb);

    /// <summary>Takes the reward of a target.</summary>
    public void GetCelebrationReward(int type, int index, UIEventCallback? cb) =>
        Gain("FeedAction.getCelebrationRewrad", JsonTree.Create("type", type, "index", index), info => // sic
        {
            Player.UpdatePropertySet(new() { [$"{Races}.{type}.status.list.{index}"] = 1 });
            cb?.Invoke(info);
        });

    /// <summary>Lets the races see how the player grows, as long as they are run.</summary>
    void WatchRaces()
    {
        foreach (var (i, (now, counted)) in s_raceValues.Index())
            Player.SetPropertyChangeEventListener(now, this, _ =>
            {
                if (CheckCelRankOpenState(i + 1) == 1)
                    Player.UpdatePropertySet(new() { [$"{Races}.{counted}"] = Player.GetString(now) });
            });
    }

    sealed class RaceDots : IEventDots
    {
        public IEnumerable<EventDot> Dots => new[] { "STRENGTH_RANK", "LORD_RANK", "CITY_RANK" }.Select(static (feature, i) =>
            new EventDot($"celebration.rank.{i + 1}", feature, Races, () => Steps.Waiting(Targets(i + 1),
                Player.GetSubJsonTree($"{Races}.{i + 1}.status.list"), GetCelCurValue(i + 1)).Count > 0));

        static JsonTree Targets(int race)
        {
            var targets = new JsonTree();
            foreach (var (id, row) in ConfigManager.GetRow(Races, $"{race}"))
                targets[id] = (row as JsonTree)?.GetInt64("condition");
            return targets;
        }
    }
}
