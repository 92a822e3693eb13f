namespace Crownmere;

/// <summary>A level, and what heroes bring home, for a player who hasn't won anything yet.</summary>
sealed class CampaignSamples : ISamples
{
    // What a chest holds flies to the lord instead, and the quick way has a page of its own.
    public string[] OnlyHere => ["HangUpRewardUI"];

    static readonly JsonTree s_found = JsonTree.Create("syncItem", new List<JsonTree>
    {
        JsonTree.Create("itemId", "M", "diff", 4200), JsonTree.Create("itemId", "HEP", "diff", 6600),
        JsonTree.Create("itemId", "SPDB1", "diff", 6),
    });

    public Dictionary<string, Action> Screens => new()
    {
        ["HangupUI"] = static () =>
        {
            Player.SetSubJsonTree("double_act.gjBoxDouble", JsonTree.Create("start_time", Now - 60, "end_time", Now + Span.Hour), false);
            UIMgr.instance.ShowUI("HangupUI", JsonTree.Create("gj_reward",
                JsonTree.Create("M", 4200, "HEP", 6600, "lord_exp", 120, "item", JsonTree.Create("SPDB1", 6, "SPDT1", 6))));
        },
        ["HangUpRewardUI"] = static () => UIHangUpReward.Show(s_found),
        ["QuickHangupRewardsUI"] = static () => UIQuickHangupRewards.ShowUI(s_found),
        ["LevelInfoUI"] = static () => UILevelInfo.Show("CP1", "BR1_4"),
        ["SweepsLevelRewardUI"] = static () => UIMgr.instance.ShowUI("SweepsLevelRewardUI", JsonTree.Create("levelId", "BR1_4", "times", 3,
            "item_list", new List<JsonTree> { Sweep("CHEST1"), Sweep("CHEST2"), JsonTree.Create("lord_exp", 42) })),
    };

    static JsonTree Sweep(string chest) => JsonTree.Create("lord_exp", 42, "M", 160, "HEP", 330, chest, 1, "BS1", 2, "SHIP", 1, "H5S", 10,
        "HERO_MEDAL", 10, "LORE1", 2, "RUNE", 1);
}
