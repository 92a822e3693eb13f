/*
 * Poses for two-legged bodies as a function of figure, clip and time. At takes the style that fits
 * the weapon, lets one method or key track give the body's pose, damps the legs of long figures,
 * and finally moves cape and wings to suit. No state is kept between calls. The stance handed to
 * the methods belongs to the shared style, so each of them derives a new pose and leaves the
 * stance as it is.
 */
using static Crownmere.Engine.Figures.Bone;

namespace Crownmere.Engine.Figures;

/// <summary>Movement of everything on two legs. The weapon gives stance and attack; the rest is shared.</summary>
static partial class HumanClips
{
    public static Pose At(FigureRow row, Clip clip, float time)
    {
        var style = StyleOf(row);
        // Clips without an arm of their own, such as Fly and Glide, fall back to Idle. Cast adds a
        // lift of up to 0.12 that peaks at 0.25 and is gone at 0.5, so the figure is down again
        // when the hit lands.
        var pose = clip switch
        {
            Clip.Run => Run(style.Ready, time),
            Clip.Attack => Clips.Between(style.Attack, time),
            Clip.Sweep => Sweep(style, time),
            Clip.Cast => Clips.Between(style.Cast, time).Shift(0, 0.12f * MathF.Sin(Math.Clamp(time * 2, 0, 1) * MathF.PI), 0),
            Clip.Damage => Clips.Between(style.Damage, time),
            Clip.Stun => Stun(time),
            Clip.Death => Clips.Between(style.Death, time),
            Clip.Win or Clip.Greet => Win(style, time),
            Clip.Dance => Dance(style.Ready, time),
            Clip.Sad => Sad(style.Ready, time),
            Clip.DiveLeft => Dive(style.Ready, time, 1),
            Clip.DiveRight => Dive(style.Ready, time, -1),
            Clip.Leap => Leap(style.Ready, time),
            _ => Idle(style.Ready, time),
        };
        // Shortens the stride: a thigh swung to 56 degrees in Run comes out at 28. Death is left
        // out, so a falling body keeps the full bend of its knees.
        if (row.IsLong && clip != Clip.Death)
            foreach (var leg in (ReadOnlySpan<Bone>)[LegL, ShinL, LegR, ShinR]) pose[leg] *= new Vector3(0.5f, 0.3f, 0.2f);
        // Comes last because it reads the lean of hips and chest from the finished pose.
        MoveCloth(pose, clip, time);
        return pose;
    }

    static Pose Idle(Pose ready, float time)
    {
        var breath = Clips.Wave(time);
        return ready.Copy().Add(Chest, -2.5f * breath).Add(Head, 2 * breath).Add(ArmL, 2 * breath).Add(ArmR, 2 * breath)
            .Shift(0, 0.012f * breath, 0);
    }

    static Pose Run(Pose ready, float time)
    {
        // Lift is a quarter cycle ahead of swing, and so positive just while the left leg moves
        // forward. The left knee bends only then, down to -78 degrees, and stays at -16 on the way
        // back; the right leg does the same half a cycle later.
        float swing = Clips.Wave(time), lift = Clips.Wave(time + 0.25f);
        var pose = ready.With((Hips, 10, 12 * swing, 0), (Chest, 10, -20 * swing, 0), (Head, -14, 8 * swing, 0),
            (LegL, 8 + 48 * swing, 0, 3), (ShinL, -16 - 62 * MathF.Max(0, lift), 0, 0), (FootL, 8 * swing, 0, 0),
            (LegR, 8 - 48 * swing, 0, 3), (ShinR, -16 - 62 * MathF.Max(0, -lift), 0, 0), (FootR, -8 * swing, 0, 0));
        // Arms swing against the leg of their own side, added to the stance so that the weapon
        // grip is kept. The absolute value lifts the body twice a cycle, once for each step.
        return pose.Add(ArmL, -26 * swing).Add(ArmR, 26 * swing).Shift(0, 0.02f + 0.05f * MathF.Abs(lift), 0);
    }

    /// <summary>Blades go round with the whole body; archers and mages leap back from their shot.</summary>
    static Pose Sweep(Style style, float time)
    {
        // Runs from 0 at 0.3 to 1 at 0.68. Halfway, at 0.49, the eased turn is 180 degrees, so the
        // hit falls in mid-spin. The full 360 at the end looks the same as no turn, and the clip
        // closes without a jerk.
        var turned = Math.Clamp((time - 0.3f) / 0.38f, 0, 1);
        var pose = Clips.Between(style.Attack, time);
        return style.Strikes
            ? pose.Add(Root, 0, 360 * turned * turned * (3 - 2 * turned))
            : pose.Shift(0, 0.3f * MathF.Sin(turned * MathF.PI), -0.25f * MathF.Sin(Math.Clamp(time, 0, 1) * MathF.PI), Root);
    }

    static Pose Stun(float time)
    {
        float a = Clips.Wave(time), b = Clips.Wave(time + 0.25f);
        // Starts from Stand and not from the stance, so all styles reel alike, with arms hanging.
        // The waves make whole rounds, so the clip can repeat.
        return Stand.With((Hips, 8 + 3 * b, 6 * a, 5 * a), (Chest, 16 + 4 * b, 0, 9 * a), (Neck, 5, 0, 8 * b),
            (Head, 2 + 6 * b, 10 * a, 14 * a),
            (ArmL, 12 + 8 * a, 0, 14), (ForeL, 22, 0, 0), (ArmR, 12 - 8 * a, 0, 14), (ForeR, 22, 0, 0), (HandR, 44, 0, 0),
            (LegL, 24, 8, 10), (ShinL, -42, 0, 0), (LegR, 8, 12, 12), (ShinR, -38, 0, 0)).Shift(0.03f * a, -0.09f, 0);
    }

    static Pose Win(Style style, float time)
    {
        // The wave is above zero in two stretches, which gives a hop of 0.14 at 0.125 and a small
        // one of 0.04 at 0.625. The height changes at 0.5, where the wave is zero, so nothing
        // jumps.
        var hop = MathF.Max(0, Clips.Wave(time * 2)) * (time < 0.5f ? 0.14f : 0.04f);
        return Clips.Between(style.Win, time).Add(ArmR, 6 * Clips.Wave(time * 2)).Add(Head, 3 * Clips.Wave(time * 2)).Shift(0, hop, 0);
    }

    /// <summary>Sways with raised arms, and turns once around in the middle.</summary>
    static Pose Dance(Pose ready, float time)
    {
        float sway = Clips.Wave(time * 4), turned = Math.Clamp((time - 0.35f) / 0.3f, 0, 1);
        // Fades the dance in over the first ninth of the clip and out over the last, so it begins
        // and ends in the stance. The turn is added after the mix, or the fading would scale it
        // too.
        var share = Math.Clamp(Math.Min(time, 1 - time) * 9, 0, 1);
        var step = ready.With((Hips, 0, 12 * sway, 7 * sway), (Chest, -6, -10 * sway, -8 * sway), (Head, -4, 8 * sway, 7 * sway),
            (ArmR, 138 + 14 * sway, 0, 26), (ForeR, 38, -30, 0), (HandR, -20, 0, 0), (ArmL, 62 - 20 * sway, 0, 62), (ForeL, 34, -20, 0),
            (LegL, 10 + 16 * sway, 8, 6), (LegR, 6 - 16 * sway, 8, 6)).Shift(0.05f * sway, 0.035f * MathF.Abs(sway), 0);
        return Pose.Mix(ready, step, share).Add(Root, 0, 360 * turned * turned * (3 - 2 * turned));
    }

    /// <summary>Lets head and arms hang, and shakes the head a little.</summary>
    static Pose Sad(Pose ready, float time)
    {
        // Bows within the first sixth and straightens up in the last.
        var share = Math.Clamp(Math.Min(time, 1 - time) * 6, 0, 1);
        var bowed = ready.With((Hips, 2, 0, 0), (Chest, 9, 0, 0), (Neck, 5, 0, 0), (Head, 9, 13 * Clips.Wave(time * 3), 0),
            (ArmL, 14, 0, 6), (ForeL, 12, 0, 0), (ArmR, 14, 0, 6), (ForeR, 12, 0, 0)).Shift(0, -0.02f, 0);
        return Pose.Mix(ready, bowed, share);
    }

    /// <summary>Throws himself aside with stretched arms, and lies there.</summary>
    /// <param name="side">1 to his left, -1 to his right.</param>
    static Pose Dive(Pose ready, float time, int side)
    {
        // Side flips both the roll and the way sideways, so one set of numbers serves both
        // directions. The roll grows from 12 to 66 and 86 degrees, and the last pose is held from
        // 0.66 on.
        var crouch = Crouch.With((Root, 0, 0, 12 * side)).Shift(0.1f * side, 0, 0, Root);
        var flight = Stretched.With((Root, 0, 0, 66 * side)).Shift(0.5f * side, 0.55f, 0, Root);
        var landed = Stretched.With((Root, 0, 0, 86 * side)).Shift(0.4f * side, 0.16f, 0, Root);
        return Clips.Between([new(0, ready), new(0.14f, crouch), new(0.42f, flight), new(0.66f, landed), new(1, landed)], time);
    }

    /// <summary>Jumps straight up with both hands above the head.</summary>
    static Pose Leap(Pose ready, float time) => Clips.Between([new(0, ready), new(0.14f, Crouch),
        new(0.4f, Stretched.Copy().Shift(0, 0.45f, 0, Root)),
        new(0.62f, Crouch), new(0.85f, ready), new(1, ready)], time);

    /// <summary>Cape and wings follow the body without any physics.</summary>
    static void MoveCloth(Pose pose, Clip clip, float time)
    {
        var wind = clip switch
        {
            Clip.Run => 34,
            Clip.Win or Clip.Greet => 30,
            Clip.Dance => 20,
            Clip.Death => 0,
            Clip.Attack or Clip.Sweep or Clip.Cast => 16 * MathF.Sin(time * MathF.PI),
            _ => 7,
        };
        // A forward lean works against the wind: in Run, hips and chest give 10 + 10 = 20, less 34
        // of wind, which leaves -14 before the flutter.
        var lean = pose[Hips].X + pose[Chest].X;
        var aside = clip is Clip.Win or Clip.Greet ? -9 : 3 * Clips.Wave(time);
        // Further down the cape the wind counts less, while the flutter grows from 2 to 4 and 6
        // degrees and comes later, so a wave runs down the cloth.
        pose.Add(CapeA, lean - wind - 2 * Clips.Wave(time), 0, aside)
            .Add(CapeB, -wind * 0.35f - 4 * Clips.Wave(time - 0.15f), 0, aside)
            .Add(CapeC, -wind * 0.2f - 6 * Clips.Wave(time - 0.3f), 0, aside);
        var spread = clip is Clip.Run or Clip.Attack or Clip.Sweep or Clip.Cast or Clip.Win;
        // At rest their tips hang down behind the shoulders.
        float beat = spread ? 22 : 3, hang = spread ? 0 : 90;
        foreach (var (wing, tip) in (ReadOnlySpan<(Bone, Bone)>)[(WingL, TipL), (WingR, TipR)])
            pose.Add(wing, 0, 14, beat * Clips.Wave(time)).Add(tip, 0, 8, beat * 0.8f * Clips.Wave(time - 0.18f) - hang);
    }
}
