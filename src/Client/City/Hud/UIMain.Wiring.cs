namespace Crownmere;

/// <remarks>Which news concern which part of the screen, and what a tap does.</remarks>
public sealed partial class UIMain
{
    const string PropertyEvent = "property_change.";

    static readonly Dictionary<string, Shown> s_properties = new()
    {
        ["lord"] = Shown.Lord, ["user_info"] = Shown.Lord, ["vipView.reward_dayOff"] = Shown.Lord,
    };

    void InitListeners()
    {
        foreach (var path in s_properties.Keys)
            m_propCtrl.SetPropertyChangeEventListener(path, this, OnPropertyChanged);
    }

    void OnPropertyChanged(XEvent e) => MarkStale(s_properties[e.eventName[PropertyEvent.Length..]]);
}
