namespace Crownmere;

/// <remarks>
/// Turns places of one space into another: pixels of the screen, the scene's world, the interface's world (2 units high) and
/// the design units in which screens are laid out, measured from the middle.
/// </remarks>
public sealed partial class UIMgr
{
    /// <summary>Air that stays at the right and lower edge when something is pushed back on the screen.</summary>
    const float EdgeGap = 0.1f;

    public static Vector3 ScreenPosToDesktopPos(Vector2 pos) =>
        UIWorldPosToDesktopPos(Flat(GlobalManager.uiCamera.ScreenToWorld(new(pos, 0))));

    public static Vector3 ViewportToDesktopPos(Vector3 viewPoint) =>
        UIWorldPosToDesktopPos(Flat(GlobalManager.uiCamera.ViewportToWorld(viewPoint)));

    public static Vector3 WorldPosToUIWorldPos(Vector3 worldPos) =>
        Flat(GlobalManager.uiCamera.ViewportToWorld(GlobalManager.mainCamera.WorldToViewport(worldPos)));

    public static Vector3 WorldPosToDesktopPos(Vector3 worldPos) => UIWorldPosToDesktopPos(WorldPosToUIWorldPos(worldPos));

    public static Vector3 UIWorldPosToWorldPos(Vector3 uiWorldPos) =>
        GlobalManager.mainCamera.ViewportToWorld(GlobalManager.uiCamera.WorldToViewport(uiWorldPos));

    public static Vector3 UIWorldPosToDesktopPos(Vector3 uiWorldPos) => uiRoot.ToLocal(uiWorldPos);

    /// <summary>Moves an object so that all it shows lies on the screen.</summary>
    public static void EnsureUIInDesktop(GameObject ui)
    {
        foreach (var box in ui.GetComponentsInChildren<Box>())
            box.UpdateAnchors();
        var size = Widget.Surround(ui, ui).Size;
        var pivot = ui.GetComponent<Widget>()?.Pivot.Offset() ?? new(0.5f);
        var low = ui.ToWorld(new(-pivot.X * size.X, -pivot.Y * size.Y, 0));
        var high = ui.ToWorld(new((1 - pivot.X) * size.X, (1 - pivot.Y) * size.Y, 0));
        var view = GlobalManager.uiCamera.Corners(1);
        var (left, bottom, right, top) = (view[0].X, view[0].Y, view[2].X, view[2].Y);
        ui.Position += new Vector3(
            high.X > right ? right - high.X - EdgeGap : Math.Max(0, left - low.X),
            high.Y > top ? top - high.Y : low.Y < bottom ? bottom - low.Y + EdgeGap : 0,
            0);
    }

    /// <summary>Puts a widget beside another one, corner to corner, on the side where the screen has more room.</summary>
    public static void SetWidgetPosNearRef(Widget widget, Widget refWidget)
    {
        var own = widget.WorldCorners;
        var half = (own[2] - own[0]) / 2;
        var at = refWidget.gameObject.Position;
        var corners = refWidget.WorldCorners;
        var (x, y) = (at.X > 0 ? -1 : 1, at.Y > 0 ? -1 : 1);
        widget.gameObject.Position = new(
            (x < 0 ? corners[0].X : corners[2].X) + x * half.X,
            (y < 0 ? corners[0].Y : corners[2].Y) + y * half.Y,
            0);
        EnsureUIInDesktop(widget.gameObject);
    }

    /// <summary>A point of the object under the player's finger, where a tip may open.</summary>
    public static Vector2 GetTipPopPosition(Pivot pivot) => GetTipPopPosition(Touches.Current.Pressed, pivot);

    public static Vector2 GetTipPopHoverPosition(Pivot pivot) => GetTipPopPosition(Touches.Current.Hovered, pivot);

    public static Vector2 GetTipPopPosition(GameObject? go, Pivot pivot)
    {
        if (!go.IsAlive())
            return Vector2.Zero;
        if (go.GetComponent<Widget>() is not { } widget)
            return new(go.Position.X, go.Position.Y);
        var corners = widget.WorldCorners;
        var (low, high) = (corners[0], corners[2]);
        var offset = pivot.Offset();
        return new(Maths.Lerp(low.X, high.X, offset.X), Maths.Lerp(low.Y, high.Y, offset.Y));
    }

    /// <summary>The corner of the screen in whose quarter a place lies, measured from the middle.</summary>
    public static Pivot GetPivotInScreenArea(Vector3 pos) => (pos.X > 0, pos.Y > 0) switch
    {
        (true, true) => Pivot.TopRight,
        (false, true) => Pivot.TopLeft,
        (true, false) => Pivot.BottomRight,
        _ => Pivot.BottomLeft,
    };

    static Vector3 Flat(Vector3 place) => place with { Z = 0 };
}
