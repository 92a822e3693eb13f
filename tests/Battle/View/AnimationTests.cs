/*
 * Checks that AnimationController keeps the same time whether a unit has a visible figure or not,
 * so that battles can run without pictures. SetIsNoGraphics is called before Put, which builds a
 * unit with just the controller under test. Tick then moves the unit on by battle frames, and the
 * tests look at callbacks, the playing clip and its length.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests;

public sealed class AnimationTests : ViewTest
{
    /// <summary>
    /// Speed divides the ticks: at 3 the half falls at 18 / 3 = 6 and the end at 36 / 3 = 12.
    /// </summary>
    [Theory]
    [InlineData(false, 1, new[] { 0, 18, 18, 36 })]
    [InlineData(true, 1, new[] { 0, 18, 18, 36 })]
    [InlineData(true, 3, new[] { 0, 6, 6, 12 })]
    public void Blows_fall_at_the_same_ticks_with_and_without_a_figure(bool isNoGraphics, float speed, int[] ticks)
    {
        BattleMgr.instance.SetIsNoGraphics(isNoGraphics);
        var unit = Put("captain", typeof(AnimationController)).GetAnimationController();
        Time.Scale = speed;
        // 36 frames: the half falls on frame 17.5, which is 18.
        var heard = new List<(int Tick, float At)>();
        unit.Play("Attack1");
        // The moments are added out of order, one of them twice. They must be called in order of
        // time, and the double one both times.
        foreach (var at in (ReadOnlySpan<float>)[0.5f, 0, 1, 0.5f])
            unit.AddAnimationEvent(at, _ => heard.Add((GlobalManager.battleTimeMgr.m_frameCount, at)));
        Tick(unit, 60);

        Assert.Equal([0, 0.5f, 0.5f, 1], heard.Select(static call => call.At));
        Assert.Equal(ticks, heard.Select(static call => call.Tick));
    }

    [Fact]
    public void What_a_callback_plays_drops_the_other_callbacks()
    {
        var unit = Put("captain", typeof(AnimationController)).GetAnimationController();
        var called = 0;
        unit.Play("Attack1");
        unit.AddAnimationEvent(0, _ => unit.Play("Run"));
        // This callback is due at the same moment as the one before it, yet must not run, because
        // Play has dropped it by then.
        unit.AddAnimationEvent(0, _ => called++);
        Tick(unit, 10);

        Assert.Equal(0, called);
        Assert.True(unit.IsPlaying("Run"));
    }

    [Fact]
    public void A_frozen_unit_waits_on_its_first_frame()
    {
        var unit = Put("captain", typeof(AnimationController)).GetAnimationController();
        // The pause comes before Play and must hold for the clip that starts later: 60 ticks would
        // otherwise outlast its 36 frames.
        unit.PauseCurrentAnimation();
        unit.Play("Attack1");
        unit.PlayQueue("Win");
        Tick(unit, 60);
        Assert.Equal("animation name:Attack1 curFrame:0", unit.GetDebugInfo());

        unit.ResumeCurrentAnimation();
        // After 36 ticks the attack still plays; the queued clip takes over within the next three.
        Tick(unit, 36);
        Assert.True(unit.IsPlaying("Attack1"));
        Tick(unit, 3);
        Assert.True(unit.IsPlaying("Win"));
    }

    [Fact]
    public void Every_figure_can_do_the_same_with_and_without_a_picture()
    {
        foreach (var row in FigureTable.Rows)
        {
            BattleMgr.instance.SetIsNoGraphics(false);
            // The shown unit has the suffix "_1" and the bare one has not, but both must answer
            // with the clips listed for the plain id.
            var shown = Put(row.Id + "_1", typeof(AnimationController)).GetAnimationController();
            BattleMgr.instance.SetIsNoGraphics(true);
            var bare = Put(row.Id, typeof(AnimationController)).GetAnimationController();
            foreach (var (name, clip) in ClipTable.Of(row.Id)!)
                Assert.Equal((clip.clipLength, clip.clipLength, clip.isLoop),
                    (shown.GetAnimationLength(name), bare.GetAnimationLength(name), shown.IsLoopAnimation(name)));
            // The hit point must sit at the same place too, or a fight could depend on whether it
            // is drawn.
            Assert.Equal(shown.attach_hitpoint!.LocalPosition, bare.attach_hitpoint!.LocalPosition);
        }
        Assert.Empty(Errors);
    }
}
