namespace Crownmere;

/// <summary>An on-off switch. A tap anywhere on it turns it over.</summary>
public sealed class Switch : Component
{
    Action<bool>? m_turned;

    /// <summary>Setting it tells nobody.</summary>
    public bool IsOn
    {
        get;
        set
        {
            field = value;
            GetComponent<Sprite>().SetSpriteName(value ? "toggle_on" : "toggle_off");
        }
    }

    protected override void Awake() => gameObject.SetListener(_ =>
    {
        IsOn = !IsOn;
        m_turned?.Invoke(IsOn);
    }, "click_button2_public");

    /// <summary>Sets what happens when the player turns it, in place of what was set before.</summary>
    public void SetListener(Action<bool> turned) => m_turned = turned;
}
