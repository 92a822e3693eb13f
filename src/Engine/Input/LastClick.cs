namespace Crownmere.Engine;

/// <summary>
/// Sees to it that a double click does no more than a click. When a click has done something, the next one in its place waits a third of a
/// second, or half a second if that has opened a window or cost diamonds. Where something else lies there by now that must be seen first,
/// it waits a good second.
/// </summary>
public static class LastClick
{
    /// <summary>Seconds from a click until the finger of a double click comes down again: usually, and where it is slow.</summary>
    const float DoubleClick = 0.35f, SlowOne = 0.45f;

    /// <summary>Seconds that it takes to notice that something has changed, and to see what it is now.</summary>
    const float Glance = 0.2f, Look = 1.2f;

    /// <summary>
    /// A frame that builds a window takes long, and the click that came meanwhile is seen only after it. So it counts for no more than
    /// this.
    /// </summary>
    const float LongestFrame = 0.15f;

    static Vector2 s_place;
    static GameObject? s_hit;

    /// <summary>
    /// What was hit is called so, and all around it, and this was its offer: a row that has another name by now shows something else, and
    /// nobody has agreed to a price that has risen under his finger.
    /// </summary>
    static string s_name = "";

    static bool s_isDone;

    /// <summary>The seconds so far, when the last click came, when the next one is free, and when the player has looked.</summary>
    static float s_clock, s_came, s_free, s_seen;

    /// <summary>Whether a click here would wait.</summary>
    /// <param name="place">In design units from the upper left corner of the window.</param>
    public static bool Covers(Vector2 place) => Covers(place, Touches.Under(place));

    /// <summary>
    /// The game asks its server or hears from it, or a window opens or closes: most likely that has come of the last click, and needs no
    /// second one.
    /// </summary>
    /// <param name="bearsSlowOne">
    /// A slow double click shall not close the window that has opened, nor spend diamonds twice. For all else each tap counts that comes as
    /// late: whoever makes one thing after the other means it.
    /// </param>
    public static void Finish(bool bearsSlowOne = false)
    {
        s_isDone = true;
        if (bearsSlowOne) s_free = Math.Max(s_free, s_came + SlowOne);
        (s_free, s_seen) = (Math.Max(s_free, s_clock + Glance), s_clock + Look);
    }

    /// <summary>Whether nobody shall hit something unseen.</summary>
    public static bool MustBeSeen(GameObject? target) => Has(target, static part => part.MustBeSeen);

    internal static bool Covers(Vector2 place, GameObject? target)
    {
        if (s_clock >= s_seen || Vector2.Distance(place, s_place) >= Touches.Threshold * 2) return false;
        var isHit = target == s_hit && (target is null || Describe(target) == s_name);
        if (isHit && (!s_isDone || Has(target, static part => part.IsQuick))) return false;
        return s_clock < s_free || !isHit && MustBeSeen(target);
    }

    internal static void Note(Vector2 place, GameObject target) =>
        (s_place, s_hit, s_name, s_isDone, s_came, s_free, s_seen) =
            (place, target, Describe(target), false, s_clock, s_clock + DoubleClick, s_clock + Look);

    internal static void Step() => s_clock += Math.Min(Time.UnscaledDelta, LongestFrame);

    internal static void Reset() =>
        (s_place, s_hit, s_isDone, s_clock, s_came, s_free, s_seen) = (new(float.PositiveInfinity), null, false, 0, 0, 0, 0);

    static string Describe(GameObject thing) =>
        $"{NameOf(thing)} {string.Concat(thing.Components.OfType<ITouched>().Select(static part => part.Offer))}";

    static string NameOf(GameObject thing) => thing.Parent is { } parent ? $"{NameOf(parent)}/{thing.Name}" : thing.Name;

    static bool Has(GameObject? target, Func<ITouched, bool> trait) => target?.Components.OfType<ITouched>().Any(trait) == true;
}
