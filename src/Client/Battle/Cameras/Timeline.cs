namespace Crownmere;

/// <summary>
/// A move of the camera for a short scene: where it is and what it looks at, at some seconds, as seen by the one it films.
/// </summary>
public sealed record Timeline(params (float Second, Vector3 At, Vector3 Sight)[] Keys)
{
    public float Length => Keys[^1].Second;

    /// <summary>The camera between the two nearest keys; it sets off and arrives gently.</summary>
    public (Vector3 At, Vector3 Sight) Look(float second)
    {
        var next = Math.Max(1, Array.FindIndex(Keys, key => key.Second > second) is >= 0 and var found ? found : Keys.Length - 1);
        var (from, to) = (Keys[next - 1], Keys[next]);
        var t = Math.Clamp((second - from.Second) / (to.Second - from.Second), 0, 1);
        t = t * t * (3 - 2 * t);
        return (Vector3.Lerp(from.At, to.At, t), Vector3.Lerp(from.Sight, to.Sight, t));
    }
}

/// <summary>Carries its object along a <see cref="Timeline"/>, in the space of the object above it.</summary>
public sealed class TimelinePlayer : Component
{
    public Timeline? Timeline { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>How far it has come.</summary>
    public float Second { get; private set; }

    /// <summary>Called once when the timeline has ended.</summary>
    public Action? Stopped { get; set; }

    protected override void LateUpdate()
    {
        if (!IsPlaying || Timeline is not { } timeline)
            return;
        Second += Time.Delta;
        Place(timeline);
        if (Second < timeline.Length)
            return;
        IsPlaying = false;
        Stopped?.Invoke();
    }

    /// <summary>Begins at the start; without a timeline that is also the end.</summary>
    public void Play()
    {
        (Second, IsPlaying) = (0, Timeline is not null);
        if (Timeline is { } timeline)
            Place(timeline);
        else
            Stopped?.Invoke();
    }

    public void Stop() => IsPlaying = false;

    void Place(Timeline timeline)
    {
        var (at, sight) = timeline.Look(Second);
        (gameObject.LocalPosition, gameObject.LocalRotation) = (at, Maths.Look(sight - at));
    }
}

/// <summary>The timelines that come with the game.</summary>
sealed class Timelines : IBuiltIns
{
    /// <summary>The entrance of a boss: from his feet up to his face, then back until he shows as a whole.</summary>
    public void Add() => BuiltIn.Add("boss_show", static () => new Timeline(
        (0, new(1.8f, 0.5f, 3.2f), new(0, 0.8f, 0)),
        (1.2f, new(0.9f, 1.9f, 3.6f), new(0, 2.1f, 0)),
        (2.6f, new(-1.6f, 2.4f, 7.5f), new(0, 1.6f, 0))));
}
