namespace Crownmere;

/// <summary>A few numbers about the running game, above all screens.</summary>
public sealed class UIDebugInfo : XUI
{
    public UIDebugInfo() => (m_uiType, m_waitInterval) = (UI_TYPE.LoadingUI, 1);

    public override void OnStart() => StartSmartUpdate();

    public override void OnShow(XEvent e) => SmartUpdate();

    public override void SmartUpdate() => xLabel("numbers").SetText(DebugInfo.GetProfilerInfo());
}
