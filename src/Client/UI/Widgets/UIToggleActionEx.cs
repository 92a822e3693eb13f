namespace Crownmere;

/// <summary>A group of buttons like <see cref="UIToggleEx"/> that leaves it to the screen how the chosen one looks.</summary>
public sealed class UIToggleActionEx : ButtonGroup
{
    public Action<string>? OnClickAction;

    /// <summary>Told for each button whether it is the chosen one.</summary>
    public Action<Button, bool>? OnToggleAction;

    public void SetListener(Action<string>? onClick, Action<Button, bool>? onToggle) =>
        (OnClickAction, OnToggleAction) = (onClick, onToggle);

    /// <summary>Chooses a shown button; false when there is none of this name.</summary>
    public bool SetTab(string btnName, bool refreshTab = false)
    {
        if (refreshTab)
            WireAnew();
        if (Choose(btnName))
        {
            OnClickAction?.Invoke(btnName);
            return true;
        }
        GlobalManager.LogError("can not find the button:" + btnName);
        return false;
    }

    /// <summary>Chooses a shown button without the click's action.</summary>
    public void SetClickState(string tabName) => Choose(tabName);

    public string GetFirstButtonName() => Shown.FirstOrDefault()?.gameObject.Name ?? "";

    protected override void OnClick(GameObject clicked)
    {
        if (!Choose(clicked.Name))
            return;
        gameObject.GetComponentInParent<XUI>()?.gameObject.BeginLists(tab: gameObject);
        OnClickAction?.Invoke(clicked.Name);
    }

    bool Choose(string name)
    {
        var found = false;
        foreach (var button in Shown.ToArray())
        {
            var chosen = button.gameObject.Name == name;
            found |= chosen;
            OnToggleAction?.Invoke(button, chosen);
        }
        return found;
    }
}
