namespace Crownmere;

/// <remarks>The buttons of the features, in groups around the edges. The table of features says which one stands where.</remarks>
public sealed partial class UIMain
{
    const int TopMost = 4, RightMost = 6, RightFolded = 2;

    /// <summary>
    /// How many buttons the left column shows at least, and at most when there is room. The last one opens a drawer with them all.
    /// </summary>
    const int LeftLeast = 4, LeftMost = 6;

    const int ColumnMargin = 14;

    /// <summary>Between the work that is listed and the buttons below it.</summary>
    const int LeftGap = 12;

    /// <summary>The drawer's columns, and the room around its buttons, which have a time and up to two lines for the name.</summary>
    const int DrawerColumns = 6, DrawerGapX = 24, DrawerGapY = 32, DrawerInset = 16, DrawerFoot = 7;

    static readonly string[] s_groups = ["topList", "leftList", "topRightList", "rightList", "leftBottomList2", "rightBottomList2"];

    bool m_openFunList = true, m_openDrawer;

    /// <summary>Whether the left column is open as a drawer.</summary>
    internal static bool HasOpenDrawer => UIMgr.instance.FindUI(Name)?.GetComponent<UIMain>() is { m_openDrawer: true };

    /// <summary>What the fold of the right column hides.</summary>
    List<string> m_btnOpenList = [];

    /// <summary>Another screen has changed which features show.</summary>
    public void UpdateFunctionButton() => MarkStale(Shown.Buttons);

    /// <summary>Stands the buttons in their places. They have no marks yet.</summary>
    void PlaceButtons()
    {
        // What finds no place in the row at the top stands in the left column, and so does what would hide the map at its right.
        var (top, right) = (Group(UIdir.UP), inWorld ? Group(UIdir.RIGHT).Skip(RightFolded) : []);
        Fill("topList", top.Take(TopMost));
        Fill("leftList", Group(UIdir.LEFT).Concat(top.Skip(TopMost)).Concat(right));
        foreach (var button in Part<XList>("leftList").children)
            button.GetComponent<UIFunctionButton>()!.ShowTxtName(m_openDrawer);
        UpdateRightButton(Fill("topRightList", Group(UIdir.RIGHT_TOP)));
        xSubObject("TopRightBox").SetActive(!inLevel);
        Fill("leftBottomList2", Group(UIdir.LEFT_BOTTOM2));
        Fill("rightBottomList2", Group(UIdir.RIGHT_BOTTOM2));
        xMainUIButtom.UpdateBottomButton(inWorld && GlobalManager.is_lord_in_mine_war_map ? XMainUIButtom.MineWar : m_uiState, 0);
    }

    /// <param name="above">How many buttons stand in the column above.</param>
    void UpdateRightButton(int above)
    {
        var ids = Group(UIdir.RIGHT);
        var shown = Math.Min(ids.Count, m_openFunList && !inWorld ? RightMost : RightFolded);
        m_btnOpenList = ids[shown..];
        Fill("rightList", ids.Take(shown));

        var list = Part<XList>("rightList");
        var step = list.m_element!.Height + list.y_padding;
        Hang("RightBox", -185 - step * Math.Max(0, above - 1), -328 - step * Math.Max(0, above - 1));
        var fold = xSubObject("btnOpen");
        fold.SetActive(!inWorld && ids.Count > RightFolded);
        fold.LocalPosition =
            fold.LocalPosition with { Y = list.gameObject.LocalPosition.Y - step * shown - fold.GetComponent<Widget>()!.Height / 2f };
    }

    void FoldRightButtons()
    {
        m_openFunList = !m_openFunList;
        xSubObject("btnOpen").LocalAngles = new(0, 0, m_openFunList ? 0 : 180);
        Show(Shown.Buttons | Shown.RedPoints);
    }

    /// <summary>
    /// The left column grows upwards as long as it has buttons and the work above leaves room; as a drawer it lies over that work.
    /// </summary>
    void FitLeftColumn()
    {
        var (list, work, column) = (Part<XList>("leftList"), Part<XList>("BuildQueueList"), Part<Widget>("LeftBox/Container"));
        (list.m_columns, list.x_padding, list.y_padding) = m_openDrawer ? (DrawerColumns, DrawerGapX, DrawerGapY) : (1, 0, 0);
        var (width, step) = (list.m_element!.Width + list.x_padding, list.m_element.Height + list.y_padding);
        var workRows = m_openQueue && !m_openDrawer ? work.count * (work.m_element!.Height + work.y_padding) : 0;
        // It stays over what lies below, also when a banner pushes the column down.
        var foot = column.gameObject.Parent!.ToLocal(Part<Widget>("leftLedge/foot").gameObject.Position).Y;
        // Some maps have buttons of their own down there.
        if (Part<XList>("leftBottomList2").count > 0)
        {
            var below = Part<Widget>("LeftBottomBox2");
            foot = Math.Max(foot, column.gameObject.Parent.ToLocal(below.gameObject.Position).Y + below.Height / 2f);
        }
        var door = Part<Widget>("LeftArrow");
        door.gameObject.LocalPosition = door.gameObject.LocalPosition with { Y = foot + door.Height / 2f };
        var room = (int)((column.gameObject.Parent!.ToLocal(work.gameObject.Position).Y - workRows - LeftGap - foot) / step);
        var lines = (list.count + list.m_columns - 1) / list.m_columns;
        var shown = Math.Min(lines, m_openDrawer ? room : Math.Clamp(room, LeftLeast, inWorld ? LeftLeast : LeftMost));
        if (!m_openDrawer && shown < lines)
        {
            // The last place is that of the button which opens the drawer.
            shown--;
            foot += step;
        }
        (column.Width, column.Height) = (width * list.m_columns + ColumnMargin, step * shown + (m_openDrawer ? DrawerFoot : 0));
        column.gameObject.LocalPosition = new((column.Width - Part<Widget>("LeftBox").Width - ColumnMargin) / 2f + (m_openDrawer
            ? DrawerInset
            : 0), foot + column.Height / 2f, 0);
        xSubObject("drawer").SetActive(m_openDrawer);
        xSubObject("besideDrawer").SetActive(m_openDrawer);
        list.Layout(false);
        var view = Part<ScrollView>("LeftBox/Container/Scroll View");
        view.GetComponent<Box>()?.UpdateAnchors();
        view.Enabled = true;
        view.Begin();
        view.ResetPosition();
        view.Enabled = m_openDrawer;
        UpdateLeftArrow();
    }

    /// <summary>The player is led to a place, which must not lie behind the drawer from which he came.</summary>
    public static void MakeWay()
    {
        if (UIMgr.instance.FindUI(Name)?.GetComponent<UIMain>() is { m_openDrawer: true } main)
            main.OpenDrawer(false);
    }

    void OpenDrawer(bool open)
    {
        m_openDrawer = open;
        MarkStale(Shown.Buttons | Shown.RedPoints);
    }

    /// <summary>The button of the drawer tells how much news lies in it.</summary>
    void UpdateLeftArrow()
    {
        var list = Part<XList>("leftList");
        var view = Part<ScrollView>("LeftBox/Container/Scroll View");
        var hidden = (list.m_element!.Height + list.y_padding) * list.count - view.Panel.Height - view.gameObject.LocalPosition.Y;
        var arrow = xSubObject("LeftArrow");
        arrow.SetActive(!m_openDrawer && hidden > 20);
        var news = list.children.Count(button =>
            button.gameObject.Position.Y <= arrow.Position.Y && button.gameObject.Find("point") is { ActiveSelf: true });
        arrow.GetElement("leftArrowPoint").SetActive(news > 0);
        arrow.GetWidget<Label>("leftArrowNews").SetInt(news);
    }

    List<string> Group(UIdir side) => Features.getCfgByType(m_uiState, (int)side, true);

    int Fill(string list, IEnumerable<string> ids)
    {
        var shown = Part<XList>(list);
        shown.Fill(ids, (element, id) => SetFunctionButtonId(element.GetComponent<UIFunctionButton>()!, id));
        return shown.count;
    }

    /// <summary>Moves a group by the distances of its edges from the ledge that it hangs on.</summary>
    void Hang(string group, int top, int bottom)
    {
        var box = Part<Widget>(group);
        (box.TopAnchor.Absolute, box.BottomAnchor.Absolute) = (top, bottom);
        box.UpdateAnchors();
    }
}
