/*
 * Shows the bookmarks in tabs by kind, and lets the player remove one or travel to it. Opening
 * asks for the alliance's marks first and then selects the tab with all of them. UpdateList fills
 * the rows from Bookmarks on a change of tab, on news of bookmarks and after a removal, so the
 * window keeps no list of its own.
 */
using static Crownmere.ZemBookMarkController;

namespace Crownmere;

/// <summary>Lists the places that the player, his alliance and his kingdom have marked.</summary>
public sealed class UIBookMarkShow : XUI
{
    const int RowHeight = 82;

    const string All = "All", MiniMap = "MiniWorldUI";

    public UIBookMarkShow() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx toggle => xWidget<UIToggleEx>("Toggle");

    public static void Show() => UIMgr.instance.ShowUI("BookMarkShowUI");

    public override void OnStart()
    {
        toggle.SetListener(UpdateList);
        // His allies move their flags while he looks.
        RefreshOn("bookmark");
    }

    public override void OnShow(XEvent e)
    {
        // The answer may come after the window has closed, hence the check before the tab is
        // touched.
        Bookmarks.ReqUnionMark(() =>
        {
            if (IsActive())
                toggle.SetTab(All, true);
        });
    }

    protected override void Refresh() => UpdateList();

    public override void OnClickScreen() => CloseUI();

    /// <summary>
    /// Only alliance and kingdom marks use img: "3" gives "mapFlag_3" or "kingdomFlag_3". An
    /// unknown kind gets an empty name.
    /// </summary>
    static string GetMarkTypeIcon(enBookmark type, string img) => type switch
    {
        enBookmark.Fave => "image_xingxing",
        enBookmark.Friend => "image_pengyou",
        enBookmark.Enemy => "icon_gongji_34",
        enBookmark.Union => "mapFlag_" + img,
        enBookmark.Kingdom => "kingdomFlag_" + img,
        _ => "",
    };

    void UpdateList()
    {
        // All tabs share the height that the fullest one wants.
        topFrame!.FitTo(xWidget<ScrollView>("marks"), Bookmarks.GetAllTypeData((int)enBookmark.ALL).Count * RowHeight, EmptyState.Room);
        // Tabs must be named like the members of enBookmark, in upper or lower case. Without a
        // tab, or with an unknown name, all marks are listed.
        var kind = Enum.TryParse<enBookmark>(toggle.currentTab?.gameObject.Name, true, out var named) ? named : enBookmark.ALL;
        xWidget<XList>("rows").Fill(Bookmarks.GetAllTypeData((int)kind), (row, mark) =>
        {
            row.Name = $"{mark.GetInt("type")}_{mark.GetInt("k")}_{mark.GetInt("x")}_{mark.GetInt("y")}";
            row.GetWidget<Sprite>("MarkTypeIcon").SetSpriteName(GetMarkTypeIcon(mark.GetEnum<enBookmark>("type"), mark.GetString("img")));
            // Escaped, so that signs in a name aren't read as markup.
            row.GetWidget<Label>("MarkName").SetText(Markup.Escape(mark.GetString("name")));
            row.GetWidget<Label>("MarkPos").SetText(Localization.Get("Maincity_147", mark.GetInt("k"), mark.GetInt("x"), mark.GetInt("y")));
            row.GetWidget<Button>("RemoveBtn").SetListener(_ => Remove(mark));
            row.GetWidget<Button>("GoToBtn").SetListener(_ => GoTo(mark));
        });
    }

    /// <summary>
    /// Rights are checked before the question is asked: alliance marks need IsR4R5, kingdom marks a
    /// title from 1 to LowestTitle, so title 0 is refused. The mark is then looked up again,
    /// because the row may be older than the data; if it has gone, the list is only filled anew.
    /// </summary>
    void Remove(JsonTree mark)
    {
        var type = mark.GetEnum<enBookmark>("type");
        if (type == enBookmark.Union && !Alliance.IsR4R5)
            UIMgr.instance.ShowMessage("msg_limite_chef");
        else if (type == enBookmark.Kingdom && Player.GetInt("lord.titleId") is < 1 or > BookmarkRules.LowestTitle)
            UIMgr.instance.ShowMessage("guild_jurisdiction");
        else if (Bookmarks.GetMarkData(mark.GetInt("k"), mark.GetInt("x"), mark.GetInt("y"), (int)type) is { } present)
            // The next one comes under the finger that has removed this one.
            UIMgr.instance.AskDaily(Lord.uidk + "RemoveBookmark",
                Localization.Get("mark_remove_ask", Markup.Escape(mark.GetString("name"))),
                () => Bookmarks.RemoveBookmark(present, WhileOpen(_ => UpdateList())));
        else
            UpdateList();
    }

    /// <summary>
    /// Closes the small map and this window before the move, and passes the kingdom along, since a
    /// mark may lie in another one.
    /// </summary>
    void GoTo(JsonTree mark)
    {
        UIMgr.instance.CloseUI(MiniMap);
        CloseUI();
        UIWorldMap.ShowAndMove(mark.GetInt("x"), mark.GetInt("y"), k: mark.GetInt("k"));
    }
}
