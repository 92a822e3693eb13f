namespace Crownmere.Engine.Figures;

/// <summary>
/// What a figure does. Sweep is an attack all around, Cast one that gathers strength with the weapon raised. Only beasts with wings fly
/// and glide. Only people on two legs dive and leap, as a keeper does in his goal, and greet: that is Win with folded wings, for whoever
/// stands close to others.
/// </summary>
public enum Clip { Idle, Run, Attack, Sweep, Cast, Damage, Stun, Death, Win, Dance, Sad, Fly, Glide, DiveLeft, DiveRight, Leap, Greet }

/// <summary>What the face shows.</summary>
public enum Mood { Calm, Shout, Shut, Glad }

/// <summary>A pose that a clip passes at a moment between 0 and 1.</summary>
readonly record struct Key(float At, Pose Pose);

/// <summary>
/// Movement as pure functions of time: a clip runs from 0 to 1, whatever its length in seconds. Idle, Run and Stun meet their own
/// beginning again; attacks hit at 0.5.
/// </summary>
public static class Clips
{
    public static Pose At(FigureRow row, Clip clip, float time) => row.Body switch
    {
        Body.Beast or Body.Dragon => BeastClips.At(clip, time),
        Body.Object => ObjectClips.At(clip, time),
        _ => HumanClips.At(row, clip, time),
    };

    public static Mood MoodAt(Clip clip, float time) => clip switch
    {
        Clip.Attack or Clip.Sweep or Clip.Cast when time is > 0.1f and < 0.9f => Mood.Shout,
        Clip.Damage when time < 0.8f => Mood.Shut,
        Clip.Death when time > 0.3f => Mood.Shut,
        Clip.Stun => Mood.Shut,
        Clip.Sad when time is > 0.15f and < 0.85f => Mood.Shut,
        Clip.Win or Clip.Greet or Clip.Dance => Mood.Glad,
        _ => Mood.Calm,
    };

    /// <summary>Swings from 0 to 1 to -1 and back, once for each whole number.</summary>
    internal static float Wave(float time) => MathF.Sin(time * MathF.Tau);

    /// <summary>Runs through key poses with a soft start and stop between them. The result is a new pose.</summary>
    internal static Pose Between(ReadOnlySpan<Key> keys, float time)
    {
        for (var i = 1; i < keys.Length; i++)
        {
            if (time > keys[i].At) continue;
            var share = Math.Clamp((time - keys[i - 1].At) / (keys[i].At - keys[i - 1].At), 0, 1);
            return Pose.Mix(keys[i - 1].Pose, keys[i].Pose, share * share * (3 - 2 * share));
        }
        return keys[^1].Pose.Copy();
    }
}
