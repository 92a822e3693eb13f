namespace Crownmere;

/// <summary>
/// A row of tabs of which one is chosen: <c>tabs.SetListener(OnTab)</c> at the start, <c>tabs.SetTab("tab1", true)</c> when the
/// screen is shown, and <c>tabs.currentTab</c> says which page to fill.
/// </summary>
public sealed partial class UIToggleEx : ButtonGroup
{
    /// <summary>The object whose children are the tabs, if not this one.</summary>
    public GameObject? tabRoot;

    public StdCallbackFunc? onReadyCb;

    public Button? currentTab { get; private set; }

    /// <summary>The tab that was chosen before the last click or <see cref="SetTab"/>.</summary>
    public string lastTabName { get; private set; } = "";

    public List<StdCallbackFunc> onToggle { get; } = [];

    protected override GameObject Root => tabRoot.Alive() ?? gameObject;

    public override void RefreshTab()
    {
        if (adjustTabWidth)
            AdjustTabWidth();
        base.RefreshTab();
    }

    /// <summary>Sets what happens when another tab is chosen, in place of what was set before.</summary>
    public UIToggleEx SetListener(StdCallbackFunc cb)
    {
        onToggle.Clear();
        onToggle.Add(cb);
        return this;
    }

    /// <summary>Chooses a tab; false when there is none of this name. The callbacks run even then, if asked for.</summary>
    public bool SetTab(string tabName, bool isFireEvent)
    {
        RefreshTab();
        lastTabName = currentTab.Alive()?.gameObject.Name ?? lastTabName;
        var found = Choose(Buttons, tab => tab.gameObject.Name == tabName) || Missing(tabName);
        if (isFireEvent)
            Report(isNew: currentTab.Alive()?.gameObject.Name != lastTabName);
        return found;
    }

    /// <summary>Chooses a shown tab without telling anyone.</summary>
    public void SetClickState(string tabName) => Choose(Shown, tab => tab.gameObject.Name == tabName);

    /// <summary>Lets a tab look pressed or normal without choosing it.</summary>
    public bool SetTabState(string tabName, bool isPress)
    {
        RefreshTab();
        if (Find(tabName) is not { } tab)
            return Missing(tabName);
        Show(tab, isPress ? ButtonState.Pressed : ButtonState.Normal);
        return true;
    }

    public bool SetTabEnable(string tabName, bool b)
    {
        if (Find(tabName) is not { } tab)
            return Missing(tabName);
        if (tab.IsEnabled != b)
            tab.IsEnabled = b;
        return true;
    }

    public string GetFirstTabName() => Shown.FirstOrDefault()?.gameObject.Name ?? "";

    protected override void Wire(Button button)
    {
        base.Wire(button);
        button.gameObject.SetHoverListener((tab, over) => Highlight(tab, over ? ButtonState.Hover : ButtonState.Normal));
        button.gameObject.SetPressListener(OnPress);
    }

    protected override void OnClick(GameObject clicked)
    {
        lastTabName = currentTab.Alive()?.gameObject.Name ?? lastTabName;
        Choose(Shown, tab => tab.gameObject == clicked);
        Report(isNew: true);
    }

    void OnPress(GameObject pressed, bool down)
    {
        Highlight(pressed, down ? ButtonState.Pressed : ButtonState.Normal);
        if (down && pressed != currentTab.Alive()?.gameObject)
            gameObject.GetComponentInChildren<ScrollView>().SetExtraGameObjectOnViewBy(pressed);
    }

    /// <summary>Gives one tab a look and all others but the chosen one their normal look.</summary>
    void Highlight(GameObject touched, ButtonState look)
    {
        foreach (var tab in Shown.Where(tab => tab != currentTab))
            Show(tab, tab.gameObject == touched ? look : ButtonState.Normal);
    }

    bool Choose(IEnumerable<Button> tabs, Func<Button, bool> isWanted)
    {
        var found = false;
        foreach (var tab in tabs)
        {
            var chosen = isWanted(tab);
            found |= chosen;
            Dress(tab, chosen);
            if (chosen)
                currentTab = tab;
        }
        if (adjustTabWidth)
            AdjustTabWidth();
        UpdateLabelColor();
        return found;
    }

    /// <param name="isNew">The page shows another tab, or the player wants to see the same from its beginning.</param>
    void Report(bool isNew)
    {
        // A choice of which nobody hears changes no list.
        if (isNew && onToggle.Count > 0)
            gameObject.GetComponentInParent<XUI>()?.gameObject.BeginLists(tab: gameObject);
        foreach (var callback in onToggle.ToArray())
            callback();
        onReadyCb?.Invoke();
    }

    Button? Find(string tabName) => Buttons.FirstOrDefault(tab => tab.gameObject.Name == tabName);

    static bool Missing(string tabName)
    {
        GlobalManager.LogError("can not find the tab, tab name:" + tabName);
        return false;
    }

    static void Show(Button tab, ButtonState look)
    {
        if (tab.IsEnabled)
            tab.SetState(look, true);
    }
}
