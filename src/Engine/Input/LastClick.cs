namespace Crownmere.Engine;

/// <summary>
/// Sees to it that a double click does no more than a click. The second one still means what the first has hit: whatever lies at
/// that place by then takes none for a moment, and neither does a thing that has done its work, unless it is made for quick taps.
/// </summary>
public static class LastClick
{
    /// <summary>Seconds in which the second click of a double click follows, as most systems have it.</summary>
    internal const float Moment = 0.5f;

    /// <summary>
    /// Whoever goes on clicking hasn't looked yet, but after so many seconds he has. What can't be taken back waits that long in any case:
    /// it may have come under his finger just when he clicked again because nothing seemed to happen.
    /// </summary>
    const float Longest = 1.5f;

    /// <summary>
    /// A frame that builds a window takes long, and the click that came meanwhile is seen only after it. So it counts for no more than this,
    /// or than two usual ones where all are slow.
    /// </summary>
    const float LongestFrame = 0.1f;

    /// <summary>The share of each frame in what is usual.</summary>
    const float Weight = 0.1f;

    static Vector2 s_place;
    static GameObject? s_hit;

    /// <summary>The list around it, where other rows move up when its own has gone; else the thing itself.</summary>
    static GameObject? s_home;

    /// <summary>
    /// What it was called, and all around it, and what it gave away: a row that has another name by now shows something else, and nobody
    /// has agreed to a price that has risen under his finger.
    /// </summary>
    static string s_name = "";

    /// <summary>What was written on it, but for numbers.</summary>
    static string s_words = "";

    static bool s_isDone;
    static float s_clock, s_until, s_latest, s_usualFrame;

    /// <summary>Whether a click here would only be the rest of a double click.</summary>
    /// <param name="place">In design units from the upper left corner of the window.</param>
    public static bool Covers(Vector2 place) => Covers(place, Touches.Under(place));

    /// <summary>What is under way, or has come of it: the thing that was hit needs no second click.</summary>
    public static void Finish()
    {
        s_isDone = true;
        Extend();
    }

    /// <summary>A window opens or closes. Whoever hit something in one that closes doesn't mean what it shows next.</summary>
    public static void Turn(GameObject window, bool isOpen)
    {
        s_isDone |= !isOpen && s_hit.Alive()?.IsInside(window) == true;
        Extend();
    }

    internal static bool Covers(Vector2 place, GameObject? target)
    {
        if (s_clock >= s_latest || Vector2.Distance(place, s_place) >= Touches.Threshold * 2) return false;
        var isHit = IsHit(target);
        if (isHit && (!s_isDone || Has(target, static part => part.IsQuick))) return false;
        return s_clock < s_until || !isHit && Has(target, static part => part.IsGrave)
            || s_isDone && Offer(target) is { } words && words != s_words;
    }

    internal static void Note(Vector2 place, GameObject target) =>
        (s_place, s_hit, s_home, s_name, s_words, s_isDone, s_until, s_latest) =
            (place, target, target.GetComponentInParent<ScrollView>()?.gameObject ?? target,
                Describe(target), WordsOn(target), false, s_clock + Moment, s_clock + Longest);

    /// <summary>Whoever wants more of the same gets it after that moment, but what has opened meanwhile stays out of his reach.</summary>
    internal static void Refuse(GameObject? target)
    {
        if (!IsHit(target) && Offer(target) != s_words) s_until = Math.Max(s_until, Math.Min(s_clock + Moment, s_latest));
    }

    internal static void Step()
    {
        s_clock += Math.Min(Time.UnscaledDelta, Math.Max(LongestFrame, 2 * s_usualFrame));
        s_usualFrame += (Time.UnscaledDelta - s_usualFrame) * Weight;
    }

    internal static void Reset() =>
        (s_place, s_hit, s_home, s_isDone, s_clock, s_until, s_latest, s_usualFrame) =
            (new(float.PositiveInfinity), null, null, false, 0, 0, 0, 0);

    static void Extend()
    {
        s_until = s_clock + Moment;
        s_latest = s_clock + Longest;
    }

    static bool IsHit(GameObject? target) => target == s_hit && (target is null || Describe(target) == s_name);

    /// <summary>
    /// What a button says that lies where the last one did: when its work is done it may undo that, or do the same for a price, and
    /// whoever collects row after row doesn't mean the first that leads him away.
    /// </summary>
    static string? Offer(GameObject? target) =>
        s_home.Alive() is { } home && target?.IsInside(home) == true && WordsOn(target) is not "" and var words ? words : null;

    static string Describe(GameObject thing) =>
        $"{NameOf(thing)} {string.Concat(thing.Components.OfType<ITouched>().Select(static part => part.Price))}";

    static string NameOf(GameObject thing) => thing.Parent is { } parent ? $"{NameOf(parent)}/{thing.Name}" : thing.Name;

    static string WordsOn(GameObject? thing) => thing?.GetComponent<Button>() is null ? ""
        : string.Concat(thing.GetComponentsInChildren<Label>().SelectMany(static label => Markup.Strip(label.Text)).Where(char.IsLetter));

    static bool Has(GameObject? target, Func<ITouched, bool> trait) => target?.Components.OfType<ITouched>().Any(trait) == true;
}
