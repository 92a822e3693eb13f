/*
 * Poses for four-legged bodies, computed from a clip and a time alone. At is the way in: it mixes
 * key poses for the acted clips, or swings a base pose by sine waves for the repeating ones, and
 * then lays wing and tail movement over the result. The static poses are shared by all calls, so
 * At works on a new pose or a copy. Their order counts too, because static fields are set from top
 * to bottom and the later poses and key tracks are built from the earlier ones.
 */
using static Crownmere.Engine.Figures.Bone;

namespace Crownmere.Engine.Figures;

/// <summary>Movement of everything on four legs. Forward of a leg swings its paw towards the head.</summary>
static class BeastClips
{
    /// <summary>
    /// The base of the other poses here, which name just the joints that differ from it. It has to
    /// stay the first field, or they would be built from null.
    /// </summary>
    static readonly Pose Stand = Pose.Of((Neck, -4, 0, 0), (Head, 4, 0, 0), (LegL, 6, 0, 3), (LegR, -6, 0, 3),
        (ArmL, -4, 0, 2), (ArmR, 8, 0, 2), (TailA, 8, 0, 0), (TailB, -14, 0, 0), (TailC, -14, 0, 0));

    static readonly Pose Crouch = Stand.With((Hips, 8, 0, 0), (Chest, 10, 0, 0), (Neck, -18, 0, 0), (Head, 14, 0, 0),
        (LegL, 34, 0, 4), (ShinL, -56, 0, 0), (FootL, 24, 0, 0), (LegR, 26, 0, 4), (ShinR, -50, 0, 0), (FootR, 24, 0, 0),
        (ArmL, 10, 0, 6), (ForeL, -40, 0, 0), (HandL, 20, 0, 0), (ArmR, 20, 0, 6), (ForeR, -44, 0, 0), (HandR, 20, 0, 0))
        .Shift(0, -0.14f, -0.12f);

    static readonly Pose Pounce = Stand.With((Hips, -26, 0, 0), (Chest, -8, 0, 0), (Neck, 22, 0, 0), (Head, 12, 0, 0), (Jaw, 34, 0, 0),
        (ArmL, 82, 0, 8), (ForeL, -30, 0, 0), (HandL, 44, 0, 0), (ArmR, 58, 0, 12), (ForeR, -44, 0, 0), (HandR, 40, 0, 0),
        (LegL, -20, 0, 4), (LegR, -4, 0, 6), (ShinL, -10, 0, 0)).Shift(0, 0.06f, 0.3f);

    static readonly Pose Flinch = Stand.With((Hips, -8, 12, 8), (Chest, -8, 14, 0), (Neck, -20, 22, 0), (Head, -8, 14, 16), (Jaw, 24, 0, 0),
        (ArmL, 26, 0, 10), (ForeL, -40, 0, 0)).Shift(0, -0.04f, -0.14f);

    /// <summary>
    /// The roll of -84 degrees and the shift both go to Root, so the body tips over as a whole
    /// while neck and legs keep their own bends.
    /// </summary>
    static readonly Pose Fallen = Stand.With((Root, 0, 0, -84), (Neck, 16, 0, 0), (Head, 6, 0, -10), (Jaw, 20, 0, 0),
        (ArmL, 30, 0, -8), (ForeL, -30, 0, 0), (ArmR, 14, 0, 4), (LegL, -16, 0, -6), (LegR, -30, 0, 4),
        (WingL, 0, 30, -40), (WingR, 0, 30, -50)).Shift(-0.55f, 0.26f, 0, Root);

    static readonly Pose Howl = Stand.With((Hips, -12, 0, 0), (Chest, -10, 0, 0), (Neck, -22, 0, 0), (Head, -34, 0, 0), (Jaw, 34, 0, 0),
        (LegL, 24, 0, 4), (ShinL, -32, 0, 0), (LegR, 18, 0, 4), (ShinR, -28, 0, 0), (ArmL, 22, 0, 4), (ArmR, 16, 0, 4)).Shift(0, -0.06f, 0);

    /// <summary>Stretched out, with all paws at the body.</summary>
    static readonly Pose Aloft = Stand.With((Root, 4, 0, 0), (Neck, 34, 0, 0), (Head, -22, 0, 0), (ArmL, -34, 0, 4), (ForeL, -58, 0, 0),
        (HandL, -20, 0, 0),
        (ArmR, -34, 0, 4), (ForeR, -58, 0, 0), (HandR, -20, 0, 0), (LegL, -44, 0, 4), (ShinL, -26, 0, 0), (FootL, -40, 0, 0),
        (LegR, -44, 0, 4),
        (ShinR, -26, 0, 0), (FootR, -40, 0, 0), (TailA, 2, 0, 0), (TailB, -4, 0, 0), (TailC, -4, 0, 0)).Shift(0, 0.3f, 0);

    /// <summary>
    /// Times must rise within a track, since Between divides by the gap between neighbours. Two
    /// equal poses in a row hold that pose. Attack and Cast reach Pounce at exactly 0.5, the moment
    /// of the hit. Death goes 5 percent back towards Stand at 0.68 and down again by 0.78, a small
    /// bounce. Death and Win have no key at 1, so their last pose stays.
    /// </summary>
    static readonly Key[]
        Attack = [new(0, Stand), new(0.34f, Crouch), new(0.5f, Pounce), new(0.64f, Pounce), new(1, Stand)],
        Cast = [new(0, Stand), new(0.18f, Howl), new(0.34f, Howl), new(0.42f, Crouch), new(0.5f, Pounce), new(0.66f, Pounce),
            new(1, Stand)],
        Damage = [new(0, Stand), new(0.2f, Flinch), new(1, Stand)],
        Death = [new(0, Stand), new(0.2f, Flinch), new(0.6f, Fallen), new(0.68f, Pose.Mix(Fallen, Stand, 0.05f)), new(0.78f, Fallen)],
        Win = [new(0, Stand), new(0.25f, Howl)];

    public static Pose At(Clip clip, float time)
    {
        // The second wave runs a quarter ahead of the first, so one is at rest while the other is
        // at its peak, and joints driven by both circle instead of nodding.
        float a = Clips.Wave(time), b = Clips.Wave(time + 0.25f);
        // Add changes a pose in place, as the wing loop below relies on. That is why Aloft and
        // Stand are copied here, while With and Between already give new poses.
        var pose = clip switch
        {
            Clip.Run => Run(time),
            Clip.Attack or Clip.Sweep => Clips.Between(Attack, time),
            Clip.Cast => Clips.Between(Cast, time),
            Clip.Damage => Clips.Between(Damage, time),
            Clip.Stun => Crouch.With((Neck, 24, 8 * a, 8 * b), (Head, 20 + 6 * b, 10 * a, 16 * a), (Jaw, 18, 0, 0)).Add(Hips, 0, 0, 4 * a),
            Clip.Death => Clips.Between(Death, time),
            Clip.Win => Clips.Between(Win, time).Add(Head, 4 * Clips.Wave(time * 3)),
            Clip.Fly => Aloft.Copy().Shift(0, -0.08f * a, 0).Add(Neck, 4 * b),
            Clip.Glide => Aloft.Copy().Add(Neck, 2 * a),
            _ => Stand.Copy().Add(Neck, 3 * a).Add(Head, -2 * a).Add(Chest, -1.5f * a).Shift(0, 0.01f * a, 0),
        };
        // At rest the wings are folded back.
        var spread = clip is Clip.Run or Clip.Attack or Clip.Sweep or Clip.Cast or Clip.Win or Clip.Fly or Clip.Glide;
        // Degrees of beat and fold. Fly beats widest, Glide hardly at all, and resting wings
        // tremble by 6 around a folded position.
        float beat = clip switch { Clip.Fly => 48, Clip.Glide => 4, _ => spread ? 30 : 6 }, fold = spread ? 8 : 52;
        foreach (var (wing, tip) in (ReadOnlySpan<(Bone, Bone)>)[(WingL, TipL), (WingR, TipR)])
            pose.Add(wing, 0, fold, beat * a + (spread ? 0 : 14))
                .Add(tip, 0, fold * 0.4f, beat * Clips.Wave(time - 0.18f) - (spread ? 0 : 38));
        // The tail sways in all clips, on top of what the pose gives it.
        return pose.Add(TailA, 0, 10 * b).Add(TailB, 0, 14 * a).Add(TailC, 0, 16 * a);
    }

    static Pose Run(float time)
    {
        // Gives a joint its swing, with its own place in the cycle. Lower joints run 0.2 behind
        // the upper ones, and the hind legs almost half a cycle away from the forelegs, which
        // makes a gallop.
        float Step(float later, float reach) => reach * Clips.Wave(time + later);
        var up = Clips.Wave(time + 0.2f);
        // The lower joints swing no further than their offset: ForeL stays between -64 and -4,
        // ShinL between -52 and 0, so they never bend the wrong way.
        return Stand.With((Hips, -9 * up, 0, 0), (Chest, 12 * up, 0, 0), (Neck, 14 - 8 * up, 0, 0), (Head, 2 + 6 * up, 0, 0),
            (Jaw, 10, 0, 0), (TailA, 24 * up, 0, 0), (ArmL, Step(0, 46), 0, 2), (ForeL, -34 + Step(-0.2f, 30), 0, 0),
            (ArmR, Step(-0.1f, 46), 0, 2), (ForeR, -34 + Step(-0.3f, 30), 0, 0),
            (LegL, Step(0.45f, 44), 0, 2), (ShinL, -26 + Step(0.25f, 26), 0, 0),
            (LegR, Step(0.36f, 44), 0, 2), (ShinR, -26 + Step(0.16f, 26), 0, 0)).Shift(0, 0.05f + 0.06f * up, 0);
    }
}
