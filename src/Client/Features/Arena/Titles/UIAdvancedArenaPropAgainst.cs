namespace Crownmere;

/// <summary>Explains which kinds of heroes strike harder at which others in the advanced arena.</summary>
public sealed class UIAdvancedArenaPropAgainst : XUI
{
    public UIAdvancedArenaPropAgainst() => m_modal = MODAL_TYPE.MODAL;

    public static void Show() => UIMgr.instance.ShowUI("AdvancedArenaPropAgainstUI");
}
