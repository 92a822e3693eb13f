namespace Crownmere;

/// <summary>Children of one object that are buttons, of which one at a time is chosen. Each is known by its object's name.</summary>
public abstract class ButtonGroup : Component
{
    const string ClickSound = "sound/click_button2_public";

    int m_wired;

    /// <summary>The object whose direct children are the buttons.</summary>
    protected virtual GameObject Root => gameObject;

    protected IEnumerable<Button> Buttons =>
        Root.Children.Select(static child => child.GetComponentInChildren<Button>(inactiveToo: true)).OfType<Button>();

    /// <summary>Those that the screen hasn't hidden.</summary>
    protected IEnumerable<Button> Shown => Root.Children.Where(static child => child.ActiveSelf)
        .Select(static child => child.GetComponentInChildren<Button>(inactiveToo: true)).OfType<Button>();

    protected override void Start() => RefreshTab();

    /// <summary>Makes the buttons answer. Screens that add some while the group is shown call it afterwards.</summary>
    public virtual void RefreshTab()
    {
        if (m_wired == Root.Children.Count)
            return;
        m_wired = Root.Children.Count;
        foreach (var child in Root.Children)
        {
            if (child.GetComponentInChildren<Button>(inactiveToo: true) is { } button)
                Wire(button);
            else
                GlobalManager.LogError($"{child.Name}: a child of a {GetType().Name} without a button component");
        }
    }

    protected void WireAnew()
    {
        m_wired = 0;
        RefreshTab();
    }

    protected virtual void Wire(Button button)
    {
        button.SetListener(OnClick, ClickSound);
        // From now on the group alone decides how the button looks.
        button.autoRevertState = false;
    }

    protected abstract void OnClick(GameObject clicked);
}
