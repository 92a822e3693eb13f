namespace Crownmere;

/// <remarks>The divination. Its whole state lies in the player's data, and each answer changes a part of it.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Divination = "divine_view", DivinationKey = "LUCK_DRAW";

    const string FreePack = "1";

    static JsonTree DivineView => Player.GetTree(Divination);

    public void UpdateDivinationView(UIEventCallback? cb) => ActivityController.AskFor(Divination, "EventAction.divineInfo", null, cb);

    /// <summary>Turns a card.</summary>
    /// <param name="index">Its position, from 0.</param>
    public void TarotLottery(int index, UIEventCallback? cb) =>
        Ask("EventAction.divineDraw", JsonTree.Create("idx", index + 1), info =>
        {
            Player.UpdatePropertySet(new()
            {
                [Divination + ".divine_data.ids"] = info["ids"], [Divination + ".divine_data.m"] = info.GetInt("m"),
                [Divination + ".multiple"] = info.GetInt("multiple"), [Divination + ".cost_num"] = info.GetInt("cost_num"),
                [Divination + ".big_gift"] = info.GetInt("big_gift"),
            });
            cb?.Invoke(info);
        });

    /// <summary>Ends the round with the choice of the next great prize.</summary>
    public void TarotFinsh(string id, UIEventCallback? cb) => // sic
        Ask("EventAction.divineAbort", JsonTree.Create("id", id), info =>
        {
            Player.UpdatePropertySet(new()
            {
                [Divination + ".divine_data"] = info["divine_data"], [Divination + ".multiple"] = 1,
                [Divination + ".reward_id"] = int.Parse(id), [Divination + ".set_first"] = 1,
            });
            cb?.Invoke(info);
        });

    /// <summary>Chooses another great prize before the first card is turned.</summary>
    public void SetDivineReward(string id, UIEventCallback? cb) =>
        ActivityController.AskIn(Divination, "EventAction.setDivineReward", JsonTree.Create("id", id), cb, "reward_id");

    /// <summary>Takes the free pack (type 1), the reward of a task (2) or of a chest (4).</summary>
    public void GetDivineReward(string type, string id, UIEventCallback? cb) =>
        Ask("EventAction.getDivineReward", JsonTree.Create("type", type, "id", id), info =>
        {
            var changes = new JsonTree();
            foreach (var part in (ReadOnlySpan<string>)["daily_task", "daily_reward", "cost_reward"])
                changes[$"{Divination}.{part}"] = info[part];
            if (type == FreePack)
                changes[Divination + ".free_reward"] = 1;
            Player.UpdatePropertySet(changes);
            cb?.Invoke(info);
        });

    public void DivinationBuyShopItem(string id, int num, UIEventCallback? cb) =>
        Gain("EventAction.divineExchangeShop", JsonTree.Create("id", id, "num", num), cb);

    public static JsonTree GetDivineLotteryGameListCfg() => Tier("lottery_game_list");

    public static JsonTree GetDivineLotteryGameCostRewardCfg() => Tier("lottery_game_cost_reward");

    public static JsonTree GetDivineLotteryGameBigPrizeCfg() => Tier("lottery_game_big_prize");

    /// <summary>The great prize that the player has chosen, if he has.</summary>
    public static JsonTree? GetDivineSelectBigPrize() =>
        DivineView.GetInt("reward_id") is not 0 and var id ? GetDivineLotteryGameBigPrizeCfg().GetSubJsonTree($"{id}") : null;

    /// <summary>The cards that were turned, by their positions from 0, in the order in which they were turned; null for none.</summary>
    /// <param name="data">Has them in "ids", by positions from 1.</param>
    public static JsonTree? GetDivineRecord(JsonTree? data)
    {
        var record = new JsonTree();
        foreach (var turned in data?.GetSubJsonTreeList("ids") ?? [])
            foreach (var place in turned.GetKeys())
                record[$"{int.Parse(place) - 1}"] = turned.GetString(place);
        return record.Count > 0 ? record : null;
    }

    /// <summary>What it costs to end the round and get new cards.</summary>
    public static int GetDivineRefreshCost()
    {
        var record = GetDivineRecord(DivineView.GetSubJsonTree("divine_data")) ?? JsonTree.Empty;
        return DivineView.GetInt("set_first") == 0 ? 0
            : DivinationRules.DealCost(Tables, GetDivineLotteryGameListCfg(),
                record.GetKeys().ConvertAll(place => record.GetString(place)));
    }

    static JsonTree Tier(string table) =>
        DivinationRules.TierOf(ConfigManager.GetConfig(table), DivineView.GetInt("open_days")) ?? JsonTree.Empty;

    sealed class DivinationDots : IEventDots
    {
        static readonly (string Node, Func<bool> IsLit)[] s_dots =
        [
            ("divination.freeReward", static () => DivineView.GetInt("free_reward") == 0),
            ("divination.box", static () => Waits(GetDivineLotteryGameCostRewardCfg(), static (id, chest) =>
                DivineView.GetInt("cost_num") >= chest.GetInt("cost_num") && DivineView.GetInt("cost_reward." + id) == 0)),
            ("divination.daily", static () => Waits(ConfigManager.GetConfig("lottery_game_task_daily"), static (id, task) =>
                task.GetInt("task_group") == DivineView.GetInt("task_group", 1) && DivineView.GetInt("daily_reward." + id) == 0
                && DivineView.GetInt64("daily_task." + task.GetString("type")) >= task.GetInt64("target_num"))),
        ];

        public IEnumerable<EventDot> Dots =>
            [.. s_dots.Select(static dot => Dot(dot.Node, dot.IsLit)),
             Dot(ActivityController.Node + DivinationKey, static () => Array.Exists(s_dots, static dot => dot.IsLit()))];

        static EventDot Dot(string node, Func<bool> isLit) =>
            new(node, DivinationKey, Divination, () => Now < DivineView.GetInt("end_time") && isLit());

        static bool Waits(JsonTree? rows, Func<string, JsonTree, bool> waits) =>
            rows?.Any(row => row.Value is JsonTree cells && waits(row.Key, cells)) == true;
    }
}
