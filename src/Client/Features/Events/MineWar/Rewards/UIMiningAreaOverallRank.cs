namespace Crownmere;

/// <summary>The rankings of a round of the mine war: by crystals, and by who held the great smeltery.</summary>
public sealed class UIMiningAreaOverallRank : XUI
{
    static readonly Dictionary<string, string> s_tabs = new() { ["1"] = MineRanking.Crystals, ["2"] = MineRanking.Held };

    /// <summary>The rankings that are known, by their kinds.</summary>
    readonly Dictionary<string, JsonTree> m_known = [];

    public static void Show(string type, JsonTree data) =>
        UIMgr.instance.ShowUI("MiningAreaOverallRankUI", JsonTree.Create("type", type, "data", data));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("Toggles").SetListener(ShowTab);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_known.Clear();
        if (e.ps.GetSubJsonTree("data") is { } data)
            m_known[e.ps.GetString("type")] = data;
        xWidget<UIToggleEx>("Toggles").SetTab("1", true);
    }

    void ShowTab()
    {
        var kind = s_tabs[xWidget<UIToggleEx>("Toggles").currentTab?.gameObject.Name ?? "1"];
        if (m_known.TryGetValue(kind, out var known))
            UpdateRankInfo(kind, known);
        else if (ActivityController.MineWarData is { } war)
            Calendar.MineWarActionGetRankList(kind, war.GetString("war_no"),
                WhileOpen(reply => UpdateRankInfo(kind, m_known[kind] = reply)));
    }

    void UpdateRankInfo(string rankType, JsonTree data)
    {
        // Another tab may have been chosen since it was asked for.
        if (s_tabs[xWidget<UIToggleEx>("Toggles").currentTab?.gameObject.Name ?? "1"] != rankType)
            return;
        xLabel("score").SetTextKey(rankType == MineRanking.Crystals ? "wold_diggings_cj2" : "holycity_47");
        MineRanking.Show(xSubObject("rankInfo"), rankType, data);
    }
}
