namespace Crownmere.Engine;

/// <summary>
/// Sees to it that a double click does no more than a click. When a click has done something, the next one in its place waits 0.3 seconds,
/// or half a second if that has opened a window or cost diamonds. Where something else lies there by now that must be seen first, it waits
/// a good second.
/// </summary>
public static class LastClick
{
    /// <summary>
    /// Seconds from a click until the finger of a double click comes down again: usually, and where it is slow. Whoever makes one thing
    /// after the other clicks every 0.4 seconds, of which his finger lies on the button for 0.1.
    /// </summary>
    const float DoubleClick = 0.28f, SlowOne = 0.45f;

    /// <summary>Seconds that it takes to notice that something else lies there, and to see what it is.</summary>
    const float Glance = 0.2f, Look = 1.2f;

    /// <summary>
    /// A frame that builds a window takes long, and the click that came meanwhile is seen only after it. So it counts for no more than
    /// this.
    /// </summary>
    const float LongestFrame = 0.12f;

    static Vector2 s_place;
    static GameObject? s_hit;

    /// <summary>
    /// What was hit is called so, and all around it, and this was its offer: a row that has another name by now shows something else, and
    /// nobody has agreed to a price that has risen under his finger.
    /// </summary>
    static string s_name = "";

    static bool s_isDone;

    /// <summary>The seconds since the last click. After so many the next one is free, and after so many something has changed.</summary>
    static double s_passed, s_free, s_changed;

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
        if (bearsSlowOne) s_free = SlowOne;
        s_changed = s_passed;
    }

    /// <summary>Whether nobody shall hit something unseen.</summary>
    public static bool MustBeSeen(GameObject? target) => Has(target, static part => part.MustBeSeen);

    internal static bool Covers(Vector2 place, GameObject? target)
    {
        if (s_passed >= s_changed + Look || Vector2.Distance(place, s_place) >= Touches.Threshold * 2) return false;
        var isHit = target == s_hit && (target is null || Describe(target) == s_name);
        if (isHit && (!s_isDone || Has(target, static part => part.IsQuick))) return false;
        return s_passed < s_free || !isHit && (s_passed < s_changed + Glance || MustBeSeen(target));
    }

    internal static void Note(Vector2 place, GameObject target) =>
        (s_place, s_hit, s_name, s_isDone, s_passed, s_free, s_changed) = (place, target, Describe(target), false, 0, DoubleClick, 0);

    internal static void Step() => s_passed += Math.Min(Time.UnscaledDelta, LongestFrame);

    internal static void Reset() =>
        (s_place, s_hit, s_isDone, s_passed, s_free, s_changed) = (new(float.PositiveInfinity), null, false, 0, 0, 0);

    static string Describe(GameObject thing) =>
        $"{NameOf(thing)} {string.Concat(thing.Components.OfType<ITouched>().Select(static part => part.Offer))}";

    static string NameOf(GameObject thing) => thing.Parent is { } parent ? $"{NameOf(parent)}/{thing.Name}" : thing.Name;

    static bool Has(GameObject? target, Func<ITouched, bool> trait) => target?.Components.OfType<ITouched>().Any(trait) == true;
}
