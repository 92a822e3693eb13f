namespace Crownmere;

/// <summary>One tab of a hub.</summary>
/// <param name="Name">What the hub calls it.</param>
/// <param name="Text">Its name for players, as a text key.</param>
/// <param name="Node">The red dot that it shows, if it has one.</param>
/// <param name="IsMarked">Decides in place of such a node.</param>
public sealed record HubTab(string Name, string Icon, string Text, string Node = "", Func<bool>? IsMarked = null)
{
    public bool HasDot => IsMarked?.Invoke() ?? (Node != "" && Guide.IsNeedHandle(Node));
}

/// <summary>
/// The strip of a hub, a screen that gathers several events: a tab with icon, name and red dot for each, and arrows while there are more
/// than fit. The layout is the part "hub_tabs".
/// </summary>
public sealed class HubTabs : XUIBehaviour
{
    List<(HubTab Tab, ToggleItem Item)> m_tabs = [];
    string m_shown = "";

    /// <summary>The first one; "" when there is none.</summary>
    public string First => m_tabs is [var (tab, _), ..] ? tab.Name : "";

    /// <summary>That of the chosen tab, as buttons name theirs. Set it before the tabs.</summary>
    public string Color { get; set; } = "teal";

    /// <summary>Shows other tabs, from the first one on.</summary>
    /// <param name="open">Hears the name of a tab that was clicked. In the one that shows already the player stays where he reads.</param>
    public void Fill(IEnumerable<HubTab> tabs, Action<string> open)
    {
        m_tabs = [.. tabs.Select(static tab => (tab, new ToggleItem()))];
        var (list, view) = (xWidget<XList>("List"), xWidget<ScrollView>("TogglePanel"));
        list.Fill(m_tabs, (cell, entry) =>
        {
            entry.Item.Init(cell, entry.Tab.Name);
            entry.Item.SetName(Localization.Get(entry.Tab.Text));
            entry.Item.SetIconSprite(entry.Tab.Icon);
            cell.GetWidget<Sprite>("Select").SetSpriteName("button_" + Color);
            cell.GetComponent<Button>().SetListener(_ => open(entry.Tab.Name));
        });
        view.ResetPosition();
        gameObject.GetOrAdd<XToggleDrag>().Init(view, xButton("preBtn"), xButton("nextBtn"),
            list.count == 0 ? 0 : list[0].Width + list.x_padding);
        ShowDots();
    }

    /// <summary>Marks the tab whose content shows, and brings it into sight when it is another one than before.</summary>
    public void Mark(string name)
    {
        var (strip, isNew) = (xWidget<ScrollView>("TogglePanel"), m_shown != name);
        m_shown = name;
        // Even if only news have led the player here.
        if (isNew)
            gameObject.GetComponentInParent<XUI>()?.gameObject.BeginLists();
        m_tabs.ForEach(entry => entry.Item.Toggle(entry.Tab.Name == name));
        if (isNew || !strip.IsBrowsed)
            strip.SetGameObjectOnView(m_tabs.Find(entry => entry.Tab.Name == name).Item?.Root, instant: true);
        gameObject.GetOrAdd<XToggleDrag>().UpdateBtn();
    }

    public void ShowDots() => m_tabs.ForEach(static entry => entry.Item.ShowPoint(entry.Tab.HasDot));
}
