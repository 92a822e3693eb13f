namespace Crownmere;

/// <remarks>Windows that lie behind others.</remarks>
public sealed partial class UIMgr
{
    /// <summary>
    /// A window must reach so far above those in front of it, or only its title would peek out. It is hidden then, with its shade.
    /// </summary>
    const float LeastRise = 140;

    void HideBehindWindows()
    {
        var highest = float.NegativeInfinity;
        for (var i = m_curShowUIList.Count - 1; i >= 0; i--)
        {
            if (WindowOf(m_curShowUIList[i]) is not var (panel, top))
                continue;
            // A screen that fades is never quite clear.
            if (top < highest + LeastRise)
                panel.Alpha = 0;
            else if (panel.Alpha == 0)
                panel.Alpha = 1;
            highest = Math.Max(highest, top);
        }
    }

    /// <summary>The panel of a screen that is a framed window over a shade, and how high that window reaches.</summary>
    static (Panel Panel, float Top)? WindowOf(GameObject ui) =>
        ui is { Destroyed: false, ActiveSelf: true } && ui.GetComponent<Panel>() is { } panel
        && ui.GetComponent<XUI>() is { HasShade: true, isFullScreenType: false, topFrame: { } frame }
        && frame.GetComponent<Sprite>() is { SpriteName: "cover" } cover
            ? (panel, frame.LocalPosition.Y + cover.Sides.Top) : null;
}
