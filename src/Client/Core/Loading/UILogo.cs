namespace Crownmere;

/// <summary>The first thing that a player sees: whose game this is.</summary>
public class UILogo : XUI
{
    public UILogo() => (m_uiType, m_modal, m_animationMode) = (UI_TYPE.FULL_SCREEN, MODAL_TYPE.MODAL, ANIMATION_MODE.ALPHA);

    public override void OnShow(XEvent e) => GlobalManager.Log("ui logo show");
}
