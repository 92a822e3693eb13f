/*
 * Lets the holder of a fort pick a free colour for his kingdom's land. OnShow reads the two trees
 * given to Show, works out from the taken colours whether the kingdom already has one, and fills
 * the list through ShowColor. A click goes to Choose, which keeps the id in m_select_id, and
 * Confirm sends that id with the fort's place from viewData.
 */
namespace Crownmere;

/// <summary>The colour that a kingdom's land has in the ancient realm. The lord who holds its fort chooses it, once in a season.</summary>
public sealed class UIAncientSelectColor : XUI
{
    JsonTree m_donateView = JsonTree.Empty, m_mapWonderDetail = JsonTree.Empty;
    bool m_alreadySelectyed; // sic
    string m_select_id = "";

    public UIAncientSelectColor() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    List<JsonTree> Taken => m_donateView.GetSubJsonTreeList("territoryColor");

    bool IsHolder => m_mapWonderDetail.GetString("uid") == Lord.uidk;

    /// <param name="k">The fort.</param>
    /// <param name="x">The fort.</param>
    /// <param name="y">The fort.</param>
    /// <param name="donateView">How far the realm is rebuilt, with the colours that are taken.</param>
    /// <param name="mapWonderDetail">Who holds the fort.</param>
    public static void Show(int k, int x, int y, JsonTree? donateView, JsonTree? mapWonderDetail) =>
        UIMgr.instance.ShowUI("AncientSelectColor",
        JsonTree.Create("k", k, "x", x, "y", y, "donateView", donateView, "mapWonderDetail", mapWonderDetail));

    public override void OnStart() => xButton("btn_ok").SetListener(_ => Confirm());

    public override void OnShow(XEvent e)
    {
        m_donateView = e.ps.GetTree("donateView");
        m_mapWonderDetail = e.ps.GetTree("mapWonderDetail");
        // In each pair "k" is the colour and "v" the kingdom that has it. With k "3" and v "12", a
        // player from kingdom 12 finds the choice made, whichever colour it was.
        m_alreadySelectyed = Taken.Exists(static pair => pair.GetString("v") == $"{WorldMap.GetSourceKidInAncient()}");
        var colors = ConfigManager.GetTable("ancient_honor_colour").GetKeys();
        // Preselects the first free colour, but keeps a choice already made if the window is shown
        // again without closing. If all are taken the id stays empty, and Confirm sends nothing.
        if (!m_alreadySelectyed && m_select_id == "")
            m_select_id = colors.Find(color => !Taken.Exists(pair => pair.GetString("k") == color)) ?? "";
        xWidget<XList>("list").Fill(colors, ShowColor);
        xSubObject("btn_ok").SetPossible(!m_alreadySelectyed);
    }

    /// <summary>
    /// A kept id would stop the next OnShow from preselecting, and its colour may have been taken
    /// since.
    /// </summary>
    public override void OnClose(XEvent e) => m_select_id = "";

    void ShowColor(GameObject cell, string id)
    {
        var owner = Taken.Find(pair => pair.GetString("k") == id)?.GetString("v") ?? "";
        // Worked out once per fill and captured by the click listener below, so a change of holder
        // or of taken colours needs a new fill.
        var canChoose = owner == "" && !m_alreadySelectyed && IsHolder;
        cell.Name = id;
        var colour = ConfigManager.GetConfig("ancient_honor_colour", id)!.GetString("colour");
        cell.GetWidget<Sprite>("color").Color = XColorTable.BBCodeToColor(colour);
        cell.GetWidget<Label>("Name").SetTextKey($"land_colour_{id}");
        cell.GetWidget<Label>("Label")
            .SetText(owner == "" ? Localization.Get("land_colour_free") : $"#{owner} {Localization.Get("exploit_tips_2")}");
        cell.GetElement("check_box_bg").SetActive(canChoose);
        cell.GetElement("Gou").SetActive(canChoose && id == m_select_id);
        cell.SetListener(_ =>
        {
            if (canChoose)
                Choose(id);
        });
    }

    void Choose(string id)
    {
        // Only the ticks change here, without a new fill; cells are matched by the name that
        // ShowColor gave them.
        m_select_id = id;
        foreach (var cell in xWidget<XList>("list"))
            cell.gameObject.GetElement("Gou").SetActive(cell.gameObject.Name == id);
    }

    void Confirm()
    {
        // The button is not disabled for other players, so this is where they learn that only the
        // holder may choose.
        if (!IsHolder)
            UIMgr.instance.ShowMessage("chose_color_tips3");
        else if (!m_alreadySelectyed && m_select_id != "")
            WorldMap.SetTerritoryColor(viewData!.GetInt("k"), viewData.GetInt("x"), viewData.GetInt("y"), m_select_id, WhileOpen(_ =>
            {
                m_alreadySelectyed = true;
                UIMgr.instance.ShowMessage("chose_color_tips4");
                CloseUI();
                UIMgr.instance.CloseUI("WonderCastleUI");
            }));
    }
}
