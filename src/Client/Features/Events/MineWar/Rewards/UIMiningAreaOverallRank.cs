namespace Crownmere;

/// <summary>The rankings of a round of the mine war: by crystals, and by who held the great smeltery.</summary>
public sealed class UIMiningAreaOverallRank : XUI
{
    static readonly Dictionary<string, string> s_tabs = new() { ["1"] = MineRanking.Crystals, ["2"] = MineRanking.Held };

    /// <summary>The rankings that are known, by their kinds.</summary>
    readonly Dictionary<string, JsonTree> m_known = [];

    string Kind => s_tabs[xWidget<UIToggleEx>("Toggles").currentTab?.gameObject.Name ?? "1"];

    public static void Show(string type, JsonTree data) =>
        UIMgr.instance.ShowUI("MiningAreaOverallRankUI", JsonTree.Create("type", type, "data", data));

    public override void OnStart() => xWidget<UIToggleEx>("Toggles").SetListener(ShowTab);

    public override void OnShow(XEvent e)
    {
        m_known.Clear();
        if (e.ps.GetSubJsonTree("data") is { } data)
            m_known[e.ps.GetString("type")] = data;
        xWidget<UIToggleEx>("Toggles").SetTab("1", true);
    }

    void ShowTab()
    {
        var kind = Kind;
        if (m_known.TryGetValue(kind, out var known))
            UpdateRankInfo(known);
        else if (ActivityController.MineWarData is { } war)
            AskAnew(show => Calendar.MineWarActionGetRankList(kind, war.GetString("war_no"), show), reply =>
            {
                if (reply is not null)
                    m_known[kind] = reply;
                // Another tab may show by now that was known already.
                if (kind == Kind)
                    UpdateRankInfo(reply);
            });
    }

    /// <param name="data">Null as long as the server hasn't answered.</param>
    void UpdateRankInfo(JsonTree? data)
    {
        xSubObject("rankInfo").SetActive(data is not null);
        xLabel("score").SetTextKey(Kind == MineRanking.Crystals ? "wold_diggings_cj2" : "holycity_47");
        if (data is not null)
            MineRanking.Show(xSubObject("rankInfo"), Kind, data);
    }
}
