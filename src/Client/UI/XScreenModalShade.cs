namespace Crownmere;

/// <summary>The dark sheet below a modal screen that keeps touches from what lies behind.</summary>
public sealed class XScreenModalShade : XUIBehaviour
{
    public const string screenModalShadeName = "ScreenModalShade";

    const float ClearAlpha = 0.1f, SoftEdge = 30;

    /// <summary>How dark the sheet is; a layout may say otherwise.</summary>
    public float darkAlpha = 0.8f;

    /// <summary>Puts a shade below a screen. A screen keeps its first one, with its darkness and its answer to taps.</summary>
    public static void Show(GameObject ui, bool isDark, Action<GameObject>? cb)
    {
        if (ui.FindDeep(screenModalShadeName) is { } known)
        {
            known.SetActive(true);
            Cover(known);
            return;
        }
        if (Layouts.Find(screenModalShadeName)?.Build(ui) is not { } shade)
            return;
        Cover(shade);
        var widget = shade.GetComponent<Widget>()!;
        widget.Depth = UIMgr.GetMinDepth(ui) - 1;
        widget.Alpha = isDark ? shade.GetComponent<XScreenModalShade>()!.darkAlpha : ClearAlpha;
        if (cb is not null)
            WidgetEx.SetListener(shade, cb);
    }

    /// <summary>Leaves a round hole in the shade, through which the player sees and touches what lies behind.</summary>
    public void SetAreaHighlight(Vector2 center, float radius) =>
        GetComponent<XTextureWithScreenMask>()!.SetMaskCenter(center, radius, SoftEdge);

    public static void Hide(GameObject ui) => ui.FindDeep(screenModalShadeName)?.SetActive(false);

    static void Cover(GameObject shade)
    {
        var size = UIMgr.desktopFullSize;
        var widget = shade.GetComponent<Widget>()!;
        (widget.Width, widget.Height) = ((int)MathF.Ceiling(size.X), (int)MathF.Ceiling(size.Y));
    }
}
