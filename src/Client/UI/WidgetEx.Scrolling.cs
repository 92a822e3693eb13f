namespace Crownmere;

/// <remarks>Moves the content of scroll views: to a part of the way, or so that something comes into sight.</remarks>
public static partial class WidgetEx
{
    const float Smooth = 8, AtOnce = 1000;

    /// <summary>A page shows something else from now on: each of its lists begins at its top, unless it is scrolled elsewhere.</summary>
    /// <param name="tab">What was tapped for it. The list in which it stands itself stays.</param>
    public static void BeginLists(this GameObject page, GameObject? tab = null)
    {
        foreach (var view in page.GetComponentsInChildren<ScrollView>(inactiveToo: true))
            if (view.Movement == ScrollMovement.Vertical && tab?.IsInside(view.gameObject) != true)
                view.Begin();
    }

    /// <summary>Scrolls to a part of the way: 0 is the left or upper end, 1 the right or lower one.</summary>
    public static void ScrollSmooth(this ScrollView? sc, float x, float y, bool instant = false)
    {
        if (PlaceFor(sc, (across, low, high) => Maths.Lerp(low, high, across ? Math.Clamp(x, 0, 1) : 1 - Math.Clamp(y, 0, 1))) is { } place)
            SpringMove.Begin(sc!.gameObject, place, instant ? AtOnce : Smooth);
    }

    /// <summary>Scrolls so that an object comes to the middle, as far as the content reaches.</summary>
    public static void ScrollSmooth(this ScrollView? sc, GameObject target, bool instant)
    {
        var at = sc.Alive()?.gameObject.ToLocal(target.Position) ?? default;
        if (PlaceFor(sc, (across, low, high) =>
            Math.Clamp(across ? at.X : at.Y, Math.Min(low, high), Math.Max(low, high))) is not { } place)
            return;
        if (instant)
            sc!.MoveTo(place);
        else
            SpringMove.Begin(sc!.gameObject, place, Smooth);
    }

    /// <summary>Scrolls to an object with a chosen strength, room around it and a callback at the end.</summary>
    public static void ScrollSmooth(this ScrollView? sc, GameObject? target, float strength = Smooth, Action? cb = null,
        bool calculatedBounds = false, float x_padding = 0, float y_padding = 0)
    {
        if (!sc.IsAlive() || !target.IsAlive())
            return;
        if (calculatedBounds)
            sc.InvalidateBounds();
        var panel = sc.Panel;
        var center = sc.gameObject.ToLocal(target.Position) - new Vector3(x_padding, y_padding, 0);
        var over = CalculateConstrainOffset(sc.Bounds.Min, sc.Bounds.Max, center, panel);
        if (over.LengthSquared() > 0.1f)
            center = new(MathF.Round(center.X - over.X), MathF.Round(center.Y - over.Y), MathF.Round(center.Z - over.Z));
        var (at, clip) = (sc.gameObject.LocalPosition, panel.FinalClipRegion);
        var place = new Vector3(
            sc.CanMoveHorizontally ? at.X + clip.X - center.X : at.X, sc.CanMoveVertically ? at.Y + clip.Y - center.Y : at.Y, at.Z);
        SpringMove.Begin(sc.gameObject, place, strength).OnFinished = cb;
    }

    /// <summary>How far a view with this centre would look past the content.</summary>
    public static Vector3 CalculateConstrainOffset(Vector3 min, Vector3 max, Vector3 centerOffset, Panel panel)
    {
        var clip = panel.FinalClipRegion;
        var soft = panel is { Clipping: Clipping.Soft, PadSoftBorders: true } ? panel.ClipSoftness : Vector2.Zero;
        return new(Over(min.X, max.X, centerOffset.X, clip.Z / 2 - soft.X), Over(min.Y, max.Y, centerOffset.Y, clip.W / 2 - soft.Y), 0);

        static float Over(float min, float max, float center, float half)
        {
            // Content that is larger than the view counts as if the view had grown to its size.
            var grown = Math.Max(0, max - min - 2 * half);
            var (from, to) = (center - half - grown, center + half + grown);
            return Math.Max(0, from - min) - Math.Max(0, max - to);
        }
    }

    /// <summary>Brings a widget into sight by the shortest way; one in full sight stays.</summary>
    public static void SetGameObjectOnView(this ScrollView? sc, GameObject? go, bool instant = false)
    {
        if (go.Alive()?.GetComponent<Widget>() is { } widget)
            sc.SetGameObjectOnView(widget.WorldCorners, instant);
    }

    public static void SetGameObjectOnView(this ScrollView? sc, Vector3[] worldCorners, bool instant = false)
    {
        if (PlaceInSight(sc, worldCorners, false) is not { } place)
            return;
        if (instant)
            sc!.MoveTo(place);
        else
            SpringMove.Begin(sc!.gameObject, place, Smooth);
    }

    public static void SetExtraGameObjectOnViewBy(this ScrollView? sc, GameObject? go, bool instant = false) =>
        Spring(sc, go, instant, false);

    /// <summary>Brings a widget to the middle, in sight or not.</summary>
    public static void SetExtraGameObjectOnViewCenterBy(this ScrollView? sc, GameObject? go, bool instant = false) =>
        Spring(sc, go, instant, true);

    public static void SetGameObjectToTop(this ScrollView sc, GameObject go, int top_padding = 0)
    {
        var half = (go.GetComponent<Widget>()?.Height ?? 0) / 2;
        sc.MoveTo(sc.gameObject.LocalPosition with { Y = top_padding - go.LocalPosition.Y - half });
    }

    /// <summary>Shows a list from a row on, as far as it reaches, so that no row is cut at the top.</summary>
    public static void BeginWith(this ScrollView view, XList list, int row) => view.ResetPosition(row <= 0 || row >= list.count ? default
        : new(0, list[0].gameObject.LocalPosition.Y - list[row].gameObject.LocalPosition.Y));

    public static void SetGameObjectToCenter(this ScrollView sc, GameObject go) =>
        sc.MoveTo(sc.gameObject.LocalPosition with { X = sc.Panel.Width / 2 - go.LocalPosition.X });

    static void Spring(ScrollView? sc, GameObject? go, bool instant, bool toMiddle)
    {
        if (go.Alive()?.GetComponent<Widget>() is { } widget && PlaceInSight(sc, widget.WorldCorners, toMiddle) is { } place)
            SpringMove.Begin(sc!.gameObject, place, instant ? AtOnce : Smooth);
    }

    /// <summary>
    /// Where the content must go so that the middle of the window comes to a wanted point between the two ends of its way.
    /// None when everything is in sight anyway.
    /// </summary>
    static Vector3? PlaceFor(ScrollView? sc, Func<bool, float, float, float> wanted)
    {
        if (!sc.IsAlive())
            return null;
        sc.gameObject.GetComponent<SpringMove>()?.Stop();
        sc.InvalidateBounds();
        var (bounds, clip) = (sc.Bounds, sc.Panel.FinalClipRegion);
        if (bounds.Size.X == 0 || bounds.Size.Y == 0 || !sc.CanMoveHorizontally && !sc.CanMoveVertically)
            return null;
        var soft = sc.Panel.Clipping == Clipping.Soft ? sc.Panel.ClipSoftness : Vector2.Zero;
        var across = sc.CanMoveHorizontally;
        var (at, low, high) = across
            ? (clip.X, bounds.Min.X + clip.Z / 2 - soft.X, bounds.Max.X - clip.Z / 2 + soft.X)
            : (clip.Y, bounds.Min.Y + clip.W / 2 - soft.Y, bounds.Max.Y - clip.W / 2 + soft.Y);
        if (high <= at && at <= low)
            return null;
        var by = at - wanted(across, low, high);
        return sc.gameObject.LocalPosition + (across ? new Vector3(by, 0, 0) : new Vector3(0, by, 0));
    }

    /// <summary>Where the content must go so that a rectangle of the world comes into the window; none when it need not move.</summary>
    static Vector3? PlaceInSight(ScrollView? sc, Vector3[] thing, bool toMiddle)
    {
        if (!sc.IsAlive() || !sc.CanMoveHorizontally && !sc.CanMoveVertically)
            return null;
        sc.Settle();
        var view = sc.Panel.WorldCorners;
        var by = sc.CanMoveHorizontally
            ? new Vector3(Shift(view[0].X, view[2].X, thing[0].X, thing[2].X), 0, 0)
            : new Vector3(0, Shift(view[0].Y, view[2].Y, thing[0].Y, thing[2].Y), 0);
        if (by == Vector3.Zero)
            return null;
        var place = sc.gameObject.Position + by;
        return sc.gameObject.Parent?.ToLocal(place) ?? place;

        float Shift(float viewFrom, float viewTo, float from, float to)
        {
            var toCenter = (viewFrom + viewTo - from - to) / 2;
            return toMiddle ? toCenter : from >= viewFrom && to <= viewTo ? 0 : toCenter >= 0 ? viewFrom - from : viewTo - to;
        }
    }
}
