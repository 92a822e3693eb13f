/*
 * Moves lifeless things by formulas of time alone, starting each call from an empty pose that
 * hovers and turns, with the clip's own motion added on top.
 */
using static Crownmere.Engine.Figures.Bone;

namespace Crownmere.Engine.Figures;

/// <summary>Movement of things: they hum, recoil, tremble and break.</summary>
static class ObjectClips
{
    public static Pose At(Clip clip, float time)
    {
        var pose = new Pose().Shift(0, 0.03f * Clips.Wave(time), 0, Chest).Add(Head, 0, time * 72);
        // In the attacks Cord slides back to -0.15, snaps forward to 0.25 at 0.5, the moment of
        // the hit, and returns to 0 at the end.
        return clip switch
        {
            Clip.Attack or Clip.Sweep or Clip.Cast => pose.Shift(0, 0, time < 0.5f ? -0.3f * time : 0.5f - time * 0.5f, Cord)
                .Add(Chest, time < 0.5f ? -8 * time : 8 * (1 - time)).Shift(0, 0.16f * MathF.Sin(time * MathF.PI), 0, Chest),
            Clip.Damage or Clip.Stun => pose.Add(Root, 4 * Clips.Wave(time * 3), 0, 3 * Clips.Wave(time * 2 + 0.2f)),
            Clip.Death => pose.Add(Root, 0, 0, 10 * time).Add(Chest, 70 * time * time, 0, 20 * time)
                .Shift(0, -0.5f * time * time, 0.2f * time, Chest),
            Clip.Win => pose.Shift(0, 0.1f + 0.05f * Clips.Wave(time * 2), 0, Chest).Add(Head, 0, time * 180),
            _ => pose,
        };
    }
}
