namespace Crownmere;

/// <summary>The technologies of one field as a tree, with the one in work and those that can be researched next.</summary>
public sealed partial class UITechnologyTech : UIBaseInstituteTech
{
    /// <summary>So many technologies carry a red dot: those that take the least time.</summary>
    const int Recommended = 3;

    int techType, m_max_colunm; // sic
    string m_titleName = "";
    JsonTree data = JsonTree.Empty;

    /// <summary>A technology to point at, once; empty for none.</summary>
    string m_arrowSelectId = "";

    string Field => techType.ToString();

    public static void Show(int techType, string titleName, JsonTree data, string build_idu, string? techId) =>
        UIMgr.instance.ShowUI("TechnologyTechUI",
            JsonTree.Create("techType", techType, "titleName", titleName, "data", data, "build_idu", build_idu, "techId", techId ?? ""));

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("techView.tech", "maincity.building_list", "user_info.score", "user_info.vip_lv");
    }

    public override void OnShow(XEvent e)
    {
        data = e.ps.GetTree("data");
        m_titleName = e.ps.GetString("titleName");
        techType = e.ps.GetInt("techType");
        m_max_colunm = XLordTechItem.GetMaxColunm(data);
        m_arrowSelectId = e.ps.GetString("techId");
        base.OnShow(e);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        data = JsonTree.Empty;
    }

    protected override void Refresh() => UpdateUI();

    public override void UpdateUI()
    {
        base.UpdateUI();
        TechList(xSubObject("Info"), data);
    }

    public override void UpdateTitle() => UpdateTitle(m_titleName);

    public void UpdateTitle(string titleName) => xLabel("title").SetTextKey(titleName);

    public void TechList(GameObject info, JsonTree data)
    {
        var (tree, researched) = (info.GetComponent<TechTree>()!, City.techView);
        var remaining = Math.Max(0, (m_curBuild?.GetInt("end_time") ?? 0) - Now);
        var inWork = remaining > 0 ? m_curBuild!.GetString("tech_id") : null;
        tree.Show(data, researched, m_max_colunm, (node, id, levels) =>
        {
            var item = node.GetComponent<XLordTechItem>()!;
            item.SetInfo(id, levels, City, researched, m_max_colunm);
            item.ShowTime(id == inWork ? remaining : 0, UpdateUI);
            node.SetListener(_ => UITechnologyTechItem.Show(techType, id, levels, m_build_idu));
        });
        if (tree.ScrollTo(m_arrowSelectId) is { } wanted)
        {
            ArrowManager.ShowArrowAtObj(wanted, ArrowDirection.BUTTOM);
            m_arrowSelectId = "";
        }
        tree.Mark(inWork);
        UpdateRed();
    }

    /// <param name="list">The technologies.</param>
    /// <param name="selectTechName">The one to mark; none takes the mark away.</param>
    public static void UpdateSelectTech(XList list, string? selectTechName)
    {
        foreach (var node in list)
            node.gameObject.GetElement("Select").SetActive(node.gameObject.Name == selectTechName);
    }

    /// <summary>Marks what can be researched now, the quickest first.</summary>
    public void UpdateRed()
    {
        var next = data.GetKeysArray().Where(id => City.CheckTechCanUpgrade(Field, id))
            .OrderBy(id => City.GetTechUpgradeTime(Field, id)).Take(Recommended).ToList();
        foreach (var node in xWidget<XList>("list"))
            node.GetComponent<XLordTechItem>()!.SetRedPoint(next.Contains(node.gameObject.Name));
    }
}
