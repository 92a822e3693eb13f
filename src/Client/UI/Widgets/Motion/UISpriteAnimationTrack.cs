namespace Crownmere;

/// <summary>The pictures that a sprite runs through in one stretch of a timeline.</summary>
public sealed class UISpriteAnimationBehaviour
{
    public IReadOnlyList<string> frameNames { get; init; } = [];

    public float framesPerSecond { get; init; } = 30;

    public bool loop { get; init; } = true;

    /// <summary>The sprite takes the size of each picture.</summary>
    public bool snap { get; init; } = true;

    /// <summary>The picture at a second of the stretch; an empty name for none.</summary>
    public string FrameAt(float second)
    {
        if (framesPerSecond <= 0 || frameNames.Count == 0)
            return "";
        var (frame, count) = ((int)MathF.Round(second * framesPerSecond), frameNames.Count);
        return frameNames[loop ? (frame % count + count) % count : Math.Clamp(frame, 0, count - 1)];
    }
}

/// <summary>
/// A stretch of a timeline. It may begin in the middle of its pictures, run faster or slower, and give way to others by and by.
/// </summary>
/// <param name="Start">Second of the timeline at which it begins.</param>
/// <param name="Length">In seconds of the timeline.</param>
/// <param name="template">What it shows.</param>
public sealed record UISpriteAnimationClip(float Start, float Length, UISpriteAnimationBehaviour template)
{
    public float ClipIn { get; init; }

    public float Speed { get; init; } = 1;

    /// <summary>Seconds in which it comes and goes.</summary>
    public float EaseIn { get; init; }

    public float EaseOut { get; init; }

    public string FrameAt(float now) => template.FrameAt(ClipIn + (now - Start) * Speed);

    public float WeightAt(float now)
    {
        var (since, left) = (now - Start, Start + Length - now);
        return since < 0 || left < 0 ? 0 : Math.Min(EaseIn > 0 ? Math.Min(since / EaseIn, 1) : 1,
            EaseOut > 0 ? Math.Min(left / EaseOut, 1) : 1);
    }
}

/// <summary>Lets a sprite run through pictures by the clock of the timeline that plays on the same object.</summary>
public sealed class UISpriteAnimationTrack : Component
{
    public Sprite? Bound { get; set; }

    public List<UISpriteAnimationClip> Clips { get; } = [];

    protected override void LateUpdate()
    {
        if (GetComponent<TimelinePlayer>() is { IsPlaying: true } player)
            ShowAt(player.Second);
    }

    /// <summary>Shows the weightiest stretch, the first of equal ones.</summary>
    public void ShowAt(float second)
    {
        if (Clips.Where(clip => clip.WeightAt(second) > 0).MaxBy(clip => clip.WeightAt(second)) is not { } shown
            || shown.FrameAt(second) is not { Length: > 0 } picture)
            return;
        if (shown.template.snap)
            Bound.SetSpriteNameAndAdjust(picture);
        else
            Bound.SetSpriteName(picture);
    }
}
