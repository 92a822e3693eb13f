namespace Crownmere;

/// <summary>An on-off switch. A click anywhere on it turns it over.</summary>
public sealed class Switch : Component, ITouched
{
    const string On = "ON", Off = "OFF";

    /// <summary>Setting it tells nobody.</summary>
    public bool IsOn
    {
        get => Tabs.currentTab.Alive()?.gameObject.Name == On;
        set => Tabs.SetTab(value ? On : Off, false);
    }

    UIToggleEx Tabs => GetComponent<UIToggleEx>()!;

    /// <summary>Sets what happens when the player turns it, in place of what was set before.</summary>
    public void SetListener(Action<bool> turned) => Tabs.SetListener(() => turned(IsOn));

    public void OnClick()
    {
        UIMgr.instance.PlaySound("sound/click_button2_public");
        Tabs.SetTab(IsOn ? Off : On, true);
    }
}
