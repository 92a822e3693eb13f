namespace Crownmere;

/// <remarks>The games with dice: the fair, the dice of fate and the strange journey.</remarks>
public sealed partial class ZemActivityController
{
    internal const string DicePark = "diceParkView", FateView = "fateDiceView";

    public void DiceParkView(UIEventCallback? cb) => ActivityController.AskFor(DicePark, "ActivityAction.diceParkView", null, cb);

    /// <param name="type">1 for a throw, 2 for ten.</param>
    /// <param name="cb">Also hears of a refusal, by its code.</param>
    public void DiceWalk(int type, Action<JsonTree, string> cb) =>
        Ask("ActivityAction.diceWalk", JsonTree.Create("type", type), (error, info) =>
        {
            if (error == HttpController.Ok)
            {
                SetDiceParkView(info.GetSubJsonTree("dice"));
                SetExchangingColorfulEggsNum(info.GetSubJsonTreeList("syncItem"));
            }
            cb(info, error);
        });

    /// <param name="id">So many rounds.</param>
    public void DiceReward(string id, UIEventCallback? cb) => Gain("ActivityAction.diceReward", JsonTree.Create("id", id), info =>
    {
        SetDiceParkView(info.GetSubJsonTree("dice"));
        cb?.Invoke(info);
    });

    public void FateDiceView(UIEventCallback? cb) => ActivityController.AskFor(FateView, "ActivityAction.fateDiceView", null, cb);

    public void FateDiceThrow(UIEventCallback? cb) => ActivityController.AskFor(FateView, "ActivityAction.fateDiceThrow", null, cb);

    internal static EventView Journey { get; } = new("EXPLORE", "exploreView", "TaskAction.exploreView");

    public void FantasticAdventuretExploreView(UIEventCallback? cb) => Journey.Fetch(cb); // sic

    /// <param name="type">The kind of die; 1 is the common one.</param>
    public void FantasticAdventuretDiceExplore(int type, int turn, UIEventCallback? cb) =>
        ActivityController.AskFor(Journey.Place, "TaskAction.diceExplore", JsonTree.Create("type", type, "turn", turn), cb);

    public void FantasticAdventuretExploreReward(string id, UIEventCallback? cb) =>
        ActivityController.AskFor(Journey.Place, "TaskAction.getExploreReward", JsonTree.Create("id", id),
            ZemItemController.FlowThen(cb));

    /// <summary>Whether a feat of the strange journey waits to be rewarded.</summary>
    public static bool CheckFantasticAdventuretRewardRedPoint(JsonTree data) => ConfigManager.GetConfig("explore_achievement") is { } feats
        && feats.GetKeys().Exists(id => IsFeatDone(data, id, feats.GetSubJsonTree(id)!));

    /// <summary>Whether the strange journey goes on and the player may join it.</summary>
    public static bool IsFantasticAdventuretOpen()
    {
        if (ActivityController.GetActivityCalendarData("EXPLORE") is not { } entry)
            return false;
        var time = ActivityController.FirstTime(entry);
        if (time.GetInt("status") != 1 || Now >= time.GetInt("endTime"))
            return false;
        // Who only waits for his kingdom takes part in rounds that begin after that.
        return ActivityController.CheckUnlock(entry, out var tip)
            || tip == Localization.Get("Maincity_498") && time.GetInt("startTime") >= entry.GetInt("exp_time");
    }

    internal static bool IsFeatDone(JsonTree data, string id, JsonTree feat) =>
        data.GetInt("reward." + id) < feat.GetInt("get_num") && data.GetInt("task." + id) >= feat.GetInt("num");

    /// <summary>Takes over what an answer tells of the player's rounds at the fair.</summary>
    static void SetDiceParkView(JsonTree? dice)
    {
        var changes = new JsonTree();
        foreach (var part in dice?.GetKeys() ?? [])
            changes[$"{DicePark}.{part}"] = dice![part];
        if (changes.Count > 0)
            Player.UpdatePropertySet(changes);
    }

    /// <summary>What was won of the currency for the theme's second store.</summary>
    static void SetExchangingColorfulEggsNum(List<JsonTree> syncItem)
    {
        const string Store = ThemeParts + "26";
        if (Player.GetString(Store + ".consume_item_id") is not { Length: > 0 } currency)
            return;
        var count = syncItem.Where(item => item.GetString("itemId") == currency)
            .Aggregate(Player.GetInt64(Store + ".consume_item_num"), static (sum, item) => Math.Max(0, sum + item.GetInt64("diff")));
        Player.SetInt64(Store + ".consume_item_num", count, false);
    }

    static bool HasParkNews()
    {
        var view = Player.GetSubJsonTree(DicePark) ?? Player.GetSubJsonTree(ThemeParts + "27.info");
        return GlobalManager.IS_NEW_MAP && HasThemePart("27") && view is not null
            && (IsThemePlayed && TimeMgr.instance.IsBeforeToday(view.GetInt("last_time")) || HasLapGift(view));
    }

    static bool HasLapGift(JsonTree view) => ConfigManager.GetTable("touzi_circle").GetKeys()
        .Exists(laps => view.GetInt("c") >= int.Parse(laps) && view.GetInt("rewardFlag." + laps) != 1);
}
