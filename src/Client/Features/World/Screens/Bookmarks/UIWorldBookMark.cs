/*
 * Edits marks for the one cell in viewData, on tabs that share the fields tabIndex and m_image.
 * OnShow builds the tabs from the player's title and rank, and ShowTab fills either the private
 * form or the flag form. For flags, ChooseFlag sets m_image, and Used then looks up who holds that
 * picture on the current tab; the hint, the delete button, SetFlag, RemoveFlag and GoToFlag all
 * follow from Used. Both forms save through Save, which closes the screen when the reply comes.
 */
using static Crownmere.ZemBookMarkController;

namespace Crownmere;

/// <summary>
/// Marks a place on the map. Officers may also set a flag that their alliance sees, and those with a title one for the whole kingdom; each
/// picture of a flag is there once.
/// </summary>
public sealed class UIWorldBookMark : XUI
{
    /// <summary>What one may do here: the title, the row of "text_length", and how the pictures of its flags begin.</summary>
    static readonly Dictionary<enBookmark, (string Title, string Limit, string Flag)> s_tabs = new()
    {
        [enBookmark.Kingdom] = ("kingdomMark", "garrison_army_signature", "kingdomFlag_"),
        [enBookmark.Union] = ("mark_alliance", "group_bookmark", "mapFlag_"),
        [enBookmark.None] = ("tag_function_6", "bookmark", ""),
    };

    /// <summary>The pictures of flags, by their numbers.</summary>
    static readonly List<string> s_images = [.. Enumerable.Range(1, BookmarkRules.Images).Select(static i => i.ToString())];

    List<enBookmark> tabs = [];
    int tabIndex;
    enBookmark markType = enBookmark.Fave;
    string m_image = "1";

    public UIWorldBookMark() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    enBookmark curTab => tabs[tabIndex];

    JsonTree data => viewData!.GetTree("data");

    (int K, int X, int Y) Place => (data.GetInt("k"), data.GetInt("x"), data.GetInt("y"));

    TextInput inputeName => xWidget<TextInput>("NameBg");

    TextInput inputeFlag => xWidget<TextInput>("flagStrBg");

    /// <summary>The flag that has the chosen picture now, wherever it stands.</summary>
    JsonTree? Used => Bookmarks.GetImgmark(m_image, (int)curTab);

    /// <param name="data">The cell: "k", "x" and "y".</param>
    /// <param name="preViewName">The screen from which the player comes.</param>
    public static void Show(JsonTree data, string preViewName) =>
        UIMgr.instance.ShowUI("WorldBookMarkUI", JsonTree.Create("data", data, "preViewName", preViewName));

    public override void OnStart()
    {
        inputeName.SetInputCharacterLimitByCfg(s_tabs[enBookmark.None].Limit);
        // A private mark has no picture of a flag, so "0" is sent, which is outside the numbers in
        // s_images.
        xButton("SureBtn").SetListener(_ => Save(inputeName.Value, markType, "0"));
        xButton("okBtn").SetListener(_ => SetFlag());
        xButton("delBtn").SetListener(_ => RemoveFlag());
        xButton("left").SetListener(_ => ChangeTab(-1));
        xButton("right").SetListener(_ => ChangeTab(1));
        xSubObject("unionMarkHint").SetListener(_ => GoToFlag());
        foreach (var kind in (enBookmark[])[enBookmark.Fave, enBookmark.Friend, enBookmark.Enemy])
            xButton(kind.ToString()).SetListener(_ => Choose(kind));
        Choose(enBookmark.Fave);
        // Each cell is named by its picture's number; ShowTab builds the sprite name from it, and
        // ChooseFlag finds the chosen cell by it.
        xWidget<XList>("flagList").Fill(s_images,
            (flag, image) =>
            {
                flag.Name = image;
                flag.SetListener(_ => ChooseFlag(image));
            });
        // His allies move their flags while he chooses one.
        RefreshOn("bookmark");
    }

    public override void OnShow(XEvent e)
    {
        var hasTitle = Player.GetInt("lord.titleId") is >= 1 and <= BookmarkRules.LowestTitle;
        // None is added for everybody, so the list is never empty and index 0 is valid. An officer
        // with a title gets Kingdom, Union, None and starts on Kingdom.
        tabs = [.. hasTitle ? [enBookmark.Kingdom] : (enBookmark[])[], .. Alliance.IsR4R5 ? [enBookmark.Union] : (enBookmark[])[],
            enBookmark.None];
        xSubObject("left").SetActive(tabs.Count > 1);
        xSubObject("right").SetActive(tabs.Count > 1);
        tabIndex = 0;
        ShowTab();
    }

    protected override void Refresh()
    {
        // Choosing the same picture again renews the hint and the delete button without touching
        // the text being typed. The private tab shows nothing that depends on flags.
        if (curTab != enBookmark.None)
            ChooseFlag(m_image);
    }

    public override void OnClickScreen() => CloseUI();

    void ChangeTab(int add)
    {
        // Adding the count before the remainder keeps the index from going negative: with three
        // tabs, left from 0 gives (0 - 1 + 3) % 3 = 2.
        tabIndex = (tabIndex + add + tabs.Count) % tabs.Count;
        ShowTab();
    }

    void ShowTab()
    {
        var ((title, limit, flags), isOwn, (k, x, y)) = (s_tabs[curTab], curTab == enBookmark.None, Place);
        var place = Localization.Get("Maincity_147", k, x, y);
        xLabel("title").SetTextKey(title);
        xSubObject("mapMark").SetActive(isOwn);
        xSubObject("unionMark").SetActive(!isOwn);
        if (isOwn)
        {
            var name = CellNames.Of(WorldMap.GetMapGridData(k, x, y), data);
            xLabel("ResPointPos").SetText(place);
            xLabel("ResPointName").SetText(Markup.Escape(name));
            inputeName.Value = name;
            return;
        }
        xLabel("pos").SetText(place);
        inputeFlag.SetInputCharacterLimitByCfg(limit);
        // The same cells serve both kinds of flag, so the sprites change with the tab: cell "3"
        // shows "mapFlag_3" or "kingdomFlag_3".
        foreach (var flag in xWidget<XList>("flagList"))
            flag.gameObject.GetWidget<Sprite>("flag").SetSpriteName(flags + flag.gameObject.Name);
        var present = Bookmarks.GetMarkData(k, x, y, (int)curTab);
        inputeFlag.Value = present?.GetString("name") ?? "";
        // Prefers the picture of the flag on this cell, then the first that no flag uses, then
        // "1". If 1 and 2 are taken, an empty cell starts with 3.
        ChooseFlag(present?.GetString("img") ?? s_images.Find(image => Bookmarks.GetImgmark(image, (int)curTab) is null) ?? s_images[0]);
    }

    void Choose(enBookmark kind)
    {
        markType = kind;
        foreach (var button in xSubObject("SelectMarkType").Children)
            button.GetElement("XCheckbox").SetActive(button.Name == kind.ToString());
    }

    void ChooseFlag(string image)
    {
        // Set before Used is read below, because Used looks up this picture.
        m_image = image;
        foreach (var flag in xWidget<XList>("flagList"))
            flag.gameObject.GetElement("on").SetActive(flag.gameObject.Name == image);
        xSubObject("delBtn").SetActive(Used is not null);
        xSubObject("delBtn").Parent!.LayRow(gap: 14);
        xLabel("unionMarkHint").SetText(Used is { } flagged
            ? $"{Tints.Worse}{Localization.Get("signWasHere")}[-] "
                + $"[u]K{flagged.GetInt("k")} X{flagged.GetInt("x")} Y{flagged.GetInt("y")}[/u]"
            : Localization.Get(curTab == enBookmark.Kingdom ? "flag_for_kingdom" : "flag_for_alliance"));
    }

    void SetFlag()
    {
        // Asks first if the picture is in use, whether on this cell or another. What counts is the
        // picture, not whether this cell has a flag.
        if (Used is null)
            Save(inputeFlag.Value, curTab, m_image);
        else
            UIMgr.instance.ShowOKCancelMessageBox("obUpdateThisPosition", () => Save(inputeFlag.Value, curTab, m_image));
    }

    void Save(string name, enBookmark type, string image)
    {
        // The mark goes to the cell for which the screen was opened, even if the chosen picture
        // now stands elsewhere.
        var (k, x, y) = Place;
        Bookmarks.SetBookMark(JsonTree.Create("k", k, "x", x, "y", y, "name", name, "type", (int)type, "img", image),
            WhileOpen(_ => CloseUI()));
    }

    void RemoveFlag()
    {
        // Removes the flag that has the chosen picture, which may stand on another cell than the
        // one shown.
        if (Used is { } flag)
            Bookmarks.RemoveBookmark(flag, WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("word_deleteSuccess");
                CloseUI();
            }));
    }

    void GoToFlag()
    {
        if (Used is not { } flag)
            return;
        // Read before CloseUI, so that the way back doesn't depend on viewData after closing. The
        // screen the player came from is closed too, if it is still active.
        var from = viewData!.GetString("preViewName");
        CloseUI();
        if (UIMgr.instance.IsUIActive(from))
            UIMgr.instance.CloseUI(from);
        UIWorldMap.ShowAndMove(flag.GetInt("x"), flag.GetInt("y"), k: flag.GetInt("k"));
    }
}
