namespace Crownmere.Engine;

/// <summary>An on-off switch. Reports real changes, and its value once at its start.</summary>
public class Toggle : Component, ITouched
{
    bool m_value;

    /// <summary>Only one toggle of a group is on; 0 is no group.</summary>
    public int Group { get; set; }

    /// <summary>Shows when the toggle is on.</summary>
    public Widget? Mark { get; set; }

    /// <summary>Shows when the toggle is off.</summary>
    public Widget? OffMark { get; set; }

    public List<Action<Toggle>> OnChange { get; } = [];

    public bool IsEnabled { get; set; } = true;

    public bool Value
    {
        get => m_value;
        set
        {
            if (!Change(ref m_value, value)) return;
            if (value && Group != 0)
                foreach (var other in gameObject.Parent?.GetComponentsInChildren<Toggle>() ?? [])
                    if (other != this && other.Group == Group) other.Value = false;
            Show();
            if (Started) Report();
        }
    }

    protected internal override void Start()
    {
        Show();
        Report();
    }

    public void OnClick()
    {
        if (IsEnabled && !(m_value && Group != 0)) Value = !m_value;
    }

    void Show()
    {
        if (Mark.IsAlive()) Mark.Alpha = m_value ? 1 : 0;
        if (OffMark.IsAlive()) OffMark.Alpha = m_value ? 0 : 1;
    }

    void Report()
    {
        foreach (var action in OnChange.ToArray()) action(this);
    }
}
