namespace Crownmere;

/// <summary>A word on playing in good measure, which some countries want to see at every log-in.</summary>
public sealed class UIGameAdvice : XUI
{
    public UIGameAdvice() => m_uiType = UI_TYPE.FULL_SCREEN;

    // The city follows by itself.
    public override void OnEscape() { }
}
