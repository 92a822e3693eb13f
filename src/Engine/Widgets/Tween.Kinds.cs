/*
 * Each kind of tween here blends one property of its object between From and To. A static Begin
 * fetches the object's tween through the base class, which reuses a group 0 tween if there is one,
 * then takes the present value as From and ends with ApplyNowIfInstant. After that the base
 * class's stepping calls Apply with the eased share. Both ends must be set before
 * ApplyNowIfInstant, since a duration of 0 applies To at once.
 */
namespace Crownmere.Engine;

/// <summary>Moves an object within its parent or in the world.</summary>
public sealed class TweenPosition : Tween
{
    public Vector3 From { get; set; }

    public Vector3 To { get; set; }

    /// <summary>Bends the way towards this point; without one it is straight.</summary>
    public Vector3? Via { get; set; }

    public bool InWorld { get; set; }

    public static TweenPosition Begin(GameObject target, float duration, Vector3 to, bool inWorld = false)
    {
        // The tween may be a reused one, so an old Via is cleared here; a caller who wants a bend
        // sets it after Begin.
        var tween = Begin<TweenPosition>(target, duration);
        (tween.InWorld, tween.Via) = (inWorld, null);
        // Read in the same space that Apply writes, or the object would jump at the first step.
        tween.From = inWorld ? target.Position : target.LocalPosition;
        tween.To = to;
        tween.ApplyNowIfInstant();
        return tween;
    }

    protected override void Apply(float share)
    {
        // Via pulls the path without lying on it: from (0,0,0) via (10,20,0) to (20,0,0), share
        // 0.5 blends (5,10,0) and (15,10,0) into (10,10,0).
        var place = Via is { } via ? Vector3.Lerp(Vector3.Lerp(From, via, share), Vector3.Lerp(via, To, share), share)
            : Vector3.Lerp(From, To, share);
        if (InWorld) gameObject.Position = place;
        else gameObject.LocalPosition = place;
    }
}

/// <summary>Lets an object grow or shrink.</summary>
public sealed class TweenScale : Tween
{
    public Vector3 From { get; set; } = Vector3.One;

    public Vector3 To { get; set; } = Vector3.One;

    public static TweenScale Begin(GameObject target, float duration, Vector3 to)
    {
        var tween = Begin<TweenScale>(target, duration);
        (tween.From, tween.To) = (target.LocalScale, to);
        tween.ApplyNowIfInstant();
        return tween;
    }

    protected override void Apply(float share) => gameObject.LocalScale = Vector3.Lerp(From, To, share);
}

/// <summary>Turns an object; angles in degrees, so that a whole turn is possible.</summary>
public sealed class TweenRotation : Tween
{
    public Vector3 From { get; set; }

    public Vector3 To { get; set; }

    public static TweenRotation Begin(GameObject target, float duration, Vector3 to)
    {
        var tween = Begin<TweenRotation>(target, duration);
        (tween.From, tween.To) = (target.LocalAngles, to);
        tween.ApplyNowIfInstant();
        return tween;
    }

    /// <summary>
    /// Blends each angle as a plain number, so 0 to 360 is a full turn and 350 to 10 goes back
    /// through 180.
    /// </summary>
    protected override void Apply(float share) => gameObject.LocalAngles = Vector3.Lerp(From, To, share);
}

/// <summary>Fades the first widget or panel on or below an object.</summary>
public sealed class TweenAlpha : Tween
{
    public float From { get; set; } = 1;

    public float To { get; set; } = 1;

    /// <summary>
    /// Looked up anew at each use, the object's own box before those below it.
    /// </summary>
    Box? Target => gameObject.GetComponent<Box>() ?? gameObject.GetComponentInChildren<Box>();

    public float Value => Target?.Alpha ?? 1;

    public static TweenAlpha Begin(GameObject target, float duration, float to)
    {
        var tween = Begin<TweenAlpha>(target, duration);
        (tween.From, tween.To) = (tween.Value, to);
        tween.ApplyNowIfInstant();
        return tween;
    }

    protected override void Apply(float share)
    {
        if (Target is { } box) box.Alpha = Maths.Lerp(From, To, share);
    }
}

/// <summary>Changes the colour of an object's own widget.</summary>
public sealed class TweenColor : Tween
{
    public Color From { get; set; } = Color.White;

    public Color To { get; set; } = Color.White;

    public static TweenColor Begin(GameObject target, float duration, Color to)
    {
        var tween = Begin<TweenColor>(target, duration);
        (tween.From, tween.To) = (target.GetComponent<Widget>()?.Color ?? Color.White, to);
        tween.ApplyNowIfInstant();
        return tween;
    }

    /// <summary>
    /// Writes the whole colour, alpha included, so it overrides a TweenAlpha running on the same
    /// widget.
    /// </summary>
    protected override void Apply(float share)
    {
        if (gameObject.GetComponent<Widget>() is { } widget) widget.Color = Color.Lerp(From, To, share);
    }
}
