using System.Globalization;

namespace Crownmere;

/// <summary>The technologies of one field as a tree, with the one in work and those that can be researched next.</summary>
public sealed partial class UITechnologyTech : UIBaseInstituteTech
{
    /// <summary>So many technologies carry a red dot: those that take the least time.</summary>
    const int Recommended = 3;

    int techType, m_max_colunm; // sic
    string m_titleName = "";
    JsonTree data = JsonTree.Empty;

    /// <summary>A technology that the player is still to be led to; empty for none.</summary>
    string m_arrowSelectId = "";

    /// <summary>The place of the lowest row.</summary>
    float maxY;

    string Field => techType.ToString(CultureInfo.InvariantCulture);

    public static void Show(int techType, string titleName, JsonTree data, string build_idu, string? techId) =>
        UIMgr.instance.ShowUI("TechnologyTechUI",
            JsonTree.Create("techType", techType, "titleName", titleName, "data", data, "build_idu", build_idu, "techId", techId ?? ""));

    public override void OnStart()
    {
        base.OnStart();
        RefreshOn("techView.tech", "maincity.building_list");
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
        xWidget<ScrollView>("Panel").ResetPosition();
        TechList(xSubObject("Info"), data);
    }

    public override void UpdateTitle() => UpdateTitle(m_titleName);

    public void UpdateTitle(string titleName) => xLabel("title").SetText(Localization.Get(titleName));

    public void TechList(GameObject info, JsonTree data)
    {
        var (list, researched) = (info.GetWidget<XList>("list"), City.techView);
        var remaining = Math.Max(0, (m_curBuild?.GetInt("end_time") ?? 0) - Now);
        var inWork = remaining > 0 ? m_curBuild!.GetString("tech_id") : null;
        maxY = float.MaxValue;
        list.Clear();
        list.Fill(data.GetKeysArray(), (node, id) =>
        {
            var levels = data.GetSubJsonTree(id)!;
            node.Name = id;
            node.GetComponent<XLordTechItem>()!.SetInfo(id, levels, City, researched, m_max_colunm);
            node.SetListener(_ => UITechnologyTechItem.Show(techType, id, levels, m_build_idu));
            maxY = Math.Min(maxY, node.LocalPosition.Y);
            if (id == inWork)
                ShowCountdown(node, remaining);
        });
        LineList(data, info.GetWidget<XList>("lineList"), researched, xWidget<XList>("pointList"), m_max_colunm);
        xWidget<ScrollView>("Panel").ResetPosition();
        LeadTo(list.gameObject.Find(m_arrowSelectId));
        UpdateSelectTech(list, inWork);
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

    void ShowCountdown(GameObject node, int seconds)
    {
        node.GetElement("CountDown").SetActive(true);
        node.GetWidget<XCountdown>("time").StartCountdown(seconds, UpdateUI);
    }

    /// <summary>Points at a technology and brings it into sight, once.</summary>
    void LeadTo(GameObject? node)
    {
        if (m_arrowSelectId == "" || node is null)
            return;
        ArrowManager.ShowArrowAtObj(node, ArrowDirection.BUTTOM);
        xWidget<ScrollView>("Panel").ScrollSmooth(0, Math.Max(0, node.LocalPosition.Y / maxY));
        m_arrowSelectId = "";
    }
}
