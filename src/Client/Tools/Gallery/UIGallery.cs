/*
 * Fills a scroll list with the names from Samples.Names, cut down by tab and search text, and
 * opens the one that is chosen. Refresh rebuilds m_names and resizes the list, and ShowRow then
 * reads m_names by index to fill a row. Open shows the screen and listens for its close event, on
 * which ComeBack brings the gallery up again.
 */
namespace Crownmere;

/// <summary>Lists the gallery's pages and all screens of the game, and opens them. Comes back when the opened screen is closed.</summary>
public sealed class UIGallery : XUI
{
    const string Name = "GalleryUI", Pages = "Gallery";

    readonly List<string> m_names = [];
    XScrollList m_list = null!;
    TextInput m_search = null!;
    UIToggleEx m_tabs = null!;

    public override void OnStart()
    {
        m_list = xWidget<XScrollList>("list");
        m_list.SetUpdateItemCallback(ShowRow);
        m_tabs = xWidget<UIToggleEx>("tabs").SetListener(Refresh);
        m_search = xWidget<TextInput>("search");
        m_search.OnChange.Add(Refresh);
        m_search.OnSubmit.Add(() => Open(m_names.FirstOrDefault()));
        // The tab is chosen last, since Refresh reads the list, the tabs and the search field.
        m_tabs.SetTab("pages", false);
    }

    protected override void Refresh()
    {
        var wantsPages = m_tabs.currentTab?.gameObject.Name == "pages";
        m_names.Clear();
        // The tab "pages" keeps the names that begin with the prefix, any other tab keeps the
        // rest. The gallery itself has that prefix too, so it is taken out by its full name.
        m_names.AddRange(Samples.Names
            .Where(name => name != Name && name.StartsWith(Pages, StringComparison.Ordinal) == wantsPages)
            .Where(name => name.Contains(m_search.Value, StringComparison.OrdinalIgnoreCase))
            .Order());
        m_list.Resize(m_names.Count);
        xWidget<ScrollView>("list").Begin();
        xLabel("count").SetInt(m_names.Count);
    }

    void ShowRow(int index, GameObject row, bool isPlaceholder)
    {
        var name = m_names[index];
        // Cuts off the prefix and the last two letters, so "GalleryTabsUI" reads "Tabs". The click
        // still gets the whole name.
        row.GetWidget<Label>("name").SetText(name.StartsWith(Pages, StringComparison.Ordinal) ? name[Pages.Length..^2] : name);
        row.SetListener(_ => Open(name));
    }

    static void Open(string? name)
    {
        // The name is null when Enter is pressed on a search that found nothing.
        if (name is null || Samples.Open(name) is not { } screen)
            return;
        // The manager hears it even if a page has closed the gallery meanwhile.
        UIMgr.instance.eventService.SetEventListener("ui_close." + screen.Name, UIMgr.instance, ComeBack, once: true);
    }

    static void ComeBack(XEvent e)
    {
        if (UIMgr.instance.FindUI(Name) is not { ActiveSelf: true })
            UIMgr.instance.ShowUI(Name);
    }
}
