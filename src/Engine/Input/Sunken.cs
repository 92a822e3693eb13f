namespace Crownmere.Engine;

/// <summary>
/// What the finger presses is darker, as if it sank in: a button, a portrait, a name. It comes up again when it would take the next
/// click, so the player sees when one has to wait.
/// </summary>
static class Sunken
{
    const float Light = 0.75f;

    /// <summary>What is taller is a page, or the land behind it.</summary>
    const float Tallest = 300;

    static GameObject? s_thing;

    /// <summary>What a widget's picture is multiplied by just now.</summary>
    public static Color Tint(Widget widget) => s_thing is not null && widget.gameObject.IsInside(s_thing)
        ? widget.Tint with { R = widget.Tint.R * Light, G = widget.Tint.G * Light, B = widget.Tint.B * Light }
        : widget.Tint;

    /// <summary>What lies on a row may leave its clicks to it, or an empty area as large as the row takes them in its place.</summary>
    public static void Press(GameObject? target)
    {
        while (target is not null && target.GetComponent<Listener>() is null or { Click: null }) target = target.Parent;
        var size = SizeOf(target);
        if (size is not null && SizeOf(target!.Parent) == size) target = target.Parent;
        Change(size?.Y <= Tallest ? target : null);
    }

    /// <summary>The finger has left, or drags.</summary>
    public static void Release(bool atOnce = false)
    {
        if (s_thing is not null && (atOnce || !LastClick.Covers(Touches.Current.Window))) Change(null);
    }

    static Vector2? SizeOf(GameObject? thing) =>
        thing?.OwnBox?.Sides is var (left, bottom, right, top) ? new(right - left, top - bottom) : null;

    static void Change(GameObject? thing)
    {
        var before = s_thing;
        s_thing = thing;
        foreach (var one in (ReadOnlySpan<GameObject?>)[before.Alive(), thing])
            if (one is not null) Box.OnLookChanged(one);
    }
}
