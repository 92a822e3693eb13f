/*
 * Steps time in known amounts and checks where tweens, figures, loot, followers, running text,
 * particles and sprite timelines have got to. The constructor adds the object pool and hangs
 * m_object, a bare widget, under the UI root; most tests put their components on it or below it.
 * Figures are judged by the draw list, in which each appears as a batch with a SceneView.
 * PicturesIn draws frame after frame into m_drawn and counts how many different looks such a view
 * had.
 */
using Crownmere.Engine.Figures;

namespace Crownmere.Tests;

/// <summary>Motions that data describes, and what moves by itself.</summary>
public sealed class MotionTests : ScreenTest
{
    readonly GameObject m_object;
    readonly DrawList m_drawn = new();

    public MotionTests()
    {
        GlobalManager.root.AddComponent<UIObjectPool>();
        m_object = new("thing", GlobalManager.uiRoot);
        m_object.AddComponent<Widget>();
    }

    [Fact]
    public void A_sequence_runs_its_steps_in_turn_and_ends_once()
    {
        var ends = 0;
        var sequence = m_object.AddComponent<UITweenSequence>();
        sequence.SetOnFinished(() => ends += 100);
        // The second callback replaces the first: the test ends with 1, not 101.
        sequence.SetOnFinished(() => ends++);
        sequence.AddTweener(JsonTree.Create("type", "scale", "duration", 0.4f, "scale", new Vector3(2)));
        // The members of a group start together, and the group lasts as long as its longest one:
        // from 0.4 to 0.9 seconds here.
        sequence.AddTweener(JsonTree.Create("type", "group", "value", JsonTree.Create(
            "1", JsonTree.Create("type", "position", "duration", 0.2f, "position", new Vector3(30, 0, 0)),
            "2", JsonTree.Create("type", "alpha", "duration", 0.5f, "alpha", 0f))));
        sequence.Begin();

        Step(0.8f);
        // At 0.8 the scale and the position are done but the alpha still runs, so the end hasn't
        // been told yet.
        Assert.Equal((0, 2, 30), (ends, m_object.LocalScale.X, m_object.LocalPosition.X));
        Step(0.3f);
        Assert.Equal((1, 0, false), (ends, m_object.GetComponent<Widget>()!.Alpha, sequence.Enabled));
    }

    [Fact]
    public void A_figure_may_leave_before_it_has_grown()
    {
        // At a scale of zero the figure has no extent, and stopping it in that state must leave
        // nothing to draw in the window. The second preview shows that the same component can be
        // used again.
        var figure = new GameObject("figure", m_object) { LocalScale = Vector3.Zero }.AddComponent<XModelPreviewer>();
        figure.PreviewModel("hero/sylwen", 1);
        DrawList list = new();
        Panel.DrawAll(list);
        figure.__StopPreview();
        Assert.DoesNotContain(list.Batches, batch => list.Shows(batch, new(0, 0, 640, 1138)));

        figure.PreviewModel("hero/sylwen", 1);
        figure.gameObject.LocalScale = Vector3.One;
        Panel.DrawAll(list);
        Assert.Contains(list.Batches, static batch => batch.Special is SceneView);
    }

    /// <summary>Where the processor draws, a new picture of a figure costs more than the page around it.</summary>
    [Fact]
    public void A_figure_that_only_breathes_holds_its_pose_for_a_moment()
    {
        // The step is static and so shared by all figures; the finally block sets it back to 0 for
        // the tests that follow.
        SceneView.BreathStep = 0.1f;
        try
        {
            var figure = new GameObject("figure", m_object).AddComponent<XModelPreviewer>();
            figure.PreviewModel("hero/sylwen", 1);
            // Twenty frames of 0.02 make 0.4 seconds, which is four breath steps of 0.1; the range
            // leaves room for the steps cut at either end.
            Assert.InRange(PicturesIn(20, static scene => scene.Look), 4, 6);
            figure.PlayAnimation("Attack");
            Assert.Equal(20, PicturesIn(20, static scene => scene.Look));

            // The light around a winner moves on meanwhile.
            figure.PlayAnimation("Idle");
            figure.Glory = true;
            // LookOfFigures covers the pose alone, while Look also changes with the light, so the
            // pose may be held though the whole picture is new in each frame.
            Assert.InRange(PicturesIn(20, static scene => scene.LookOfFigures), 4, 6);
            Assert.Equal(20, PicturesIn(20, static scene => scene.Look));
        }
        finally
        {
            SceneView.BreathStep = 0;
        }
    }

    [Fact]
    public void A_figure_still_moves_in_each_frame_when_the_game_has_stood_open_for_months()
    {
        new GameObject("figure", m_object).AddComponent<XModelPreviewer>().PreviewModel("hero/sylwen", 1);
        // A hundred days are 8,640,000 seconds. Beyond 2^23 = 8,388,608 neighbouring floats are 1
        // apart, so a clock kept in a float would swallow steps of 0.02 and the figure would
        // freeze.
        World.Step(100 * 24 * 3600);
        Assert.Equal(20, PicturesIn(20, static scene => scene.Look));
    }

    [Fact]
    public void Loot_grows_flies_and_goes_back_to_the_pool()
    {
        var arrived = false;
        HudMgr.instance.LootMoney(Vector3.Zero, 250, new(0.4f, 0.2f, 0), () => arrived = true);
        var coins = GlobalManager.hudRoot.Find("loot_money") ?? GlobalManager.hudRoot.Children[0];
        Assert.Equal("+250", coins.GetComponentInChildren<Label>()!.Text);
        Assert.Equal(0.4f, coins.LocalScale.X, 0.01f);

        // After 1.25 seconds the coins have reached their goal, but the callback comes only later,
        // along with their removal from the HUD root.
        Step(1.25f);
        Assert.Equal(UIMgr.UIWorldPosToDesktopPos(new(0.4f, 0.2f, 0)).X, coins.LocalPosition.X, 1f);
        Assert.False(arrived);
        Step(0.5f);
        Assert.True(arrived);
        Assert.Empty(GlobalManager.hudRoot.Children);
    }

    [Fact]
    public void A_name_follows_its_soldier_through_a_smaller_picture()
    {
        // The soldier stands in the lower left corner of the main camera's view. Each axis is
        // scaled and then shifted, 0 * 0.5 + 0.25 = 0.25, and that is where the UI camera must see
        // the name.
        var soldier = new GameObject("soldier") { Position = GlobalManager.mainCamera.ViewportToWorld(new(0, 0, 20)) };
        (HudMgr.instance.xVpPercent, HudMgr.instance.yVpPercent) = (0.5f, 0.5f);
        (HudMgr.instance.xVpOffset, HudMgr.instance.yVpOffset) = (0.25f, 0.25f);
        m_object.AddComponent<UIFollowTarget>().target = soldier;
        Step();

        var seen = GlobalManager.uiCamera.WorldToViewport(m_object.Position);
        Assert.Equal((0.25f, 0.25f), (MathF.Round(seen.X, 3), MathF.Round(seen.Y, 3)));
    }

    [Fact]
    public void Long_lines_run_and_short_ones_rest()
    {
        Layouts.Add("LineUI", """
            <screen name="LineUI" class="XUI"><scroll name="view" size="300 30" ScrollView.Movement="Horizontal">
              <label name="line" width="wrap" left="0" pivot="Left" add="ScrollingText"/></scroll></screen>
            """);
        Step();
        var line = Open("LineUI").GetWidget<ScrollingText>("line");

        // This text fits into the 300 wide view, so it rests at the left edge, -300 / 2 = -150.
        line.StartScrolling("Short");
        Step(4);
        Assert.Equal(-150, line.gameObject.LocalPosition.X);

        // The line waits 1 second and then runs at 100 units a second: after 3 seconds it is near
        // -150 - 2 * 100 = -350.
        line.StartScrolling(new string('w', 60), 100, 1);
        Step(1);
        Assert.Equal(-150, line.gameObject.LocalPosition.X);
        Step(2);
        Assert.InRange(line.gameObject.LocalPosition.X, -360, -330);

        // Whoever closes the screen meanwhile finds it at its start again, from where it goes on.
        line.gameObject.SetActive(false);
        line.gameObject.SetActive(true);
        Assert.Equal(-150, line.gameObject.LocalPosition.X);
        // The wait starts anew as well, so 2 seconds bring only 1 second of motion, to about -250.
        Step(2);
        Assert.InRange(line.gameObject.LocalPosition.X, -260, -230);
        line.StartScrolling(new string('m', 60), 100, 1);
        Assert.Equal(-150, line.gameObject.LocalPosition.X);
    }

    [Fact]
    public void Rings_spread_where_an_arrow_strikes_and_a_logo_takes_its_lights_along()
    {
        GameObject ring = new("effect", m_object), second = new("effect2", ring), arrow = new("arrow", m_object), lights = new("lights");
        var (first, later) = (ring.AddComponent<Particles>(), second.AddComponent<Particles>());
        // With no rate of their own, the particles counted below can come only from
        // AnimationComplete, which starts the inner ring a moment after the outer one.
        first.Rate = later.Rate = 0;
        arrow.AddComponent<ArrowAnimationUtil>().AnimationComplete();
        Assert.Equal((1, 0), (first.Count, later.Count));
        Step(0.35f);
        Assert.Equal(1, later.Count);

        var logo = new GameObject("logo", m_object);
        // The lights aren't a child of the logo, so hiding and destroying them along with it has
        // to be the work of XLogo.
        logo.AddComponent<XLogo>().m_logoFx = lights;
        logo.SetActive(false);
        Assert.False(lights.Active);
        logo.Destroy();
        Step();
        Assert.True(lights.Destroyed);
    }

    /// <summary>
    /// At 10 frames a second the nearest frame is taken, and a half goes to the even one: 2.6 gives
    /// frame 3, 2.5 gives frame 2. Frame 5 of four wraps to 1 when looping, while frame 9 without
    /// looping stays at the last. At 1.4 both clips run, and the later one, 0.4 into its ease of
    /// 0.5, wins.
    /// </summary>
    [Theory]
    [InlineData(0.26f, true, "panel")]
    [InlineData(0.25f, true, "page")]
    [InlineData(0.5f, true, "row")]
    [InlineData(0.9f, false, "panel")]
    [InlineData(1.4f, true, "btn_HERO")]
    public void A_timeline_leads_a_sprite_through_its_pictures(float second, bool loops, string picture)
    {
        UISpriteAnimationClip Clip(float start, bool loop, params string[] names) =>
            new(start, 1.5f, new() { frameNames = names, framesPerSecond = 10, loop = loop, snap = false })
            {
                EaseIn = start > 0 ? 0.5f : 0, EaseOut = 0.5f,
            };
        var track = m_object.AddComponent<UISpriteAnimationTrack>();
        track.Bound = new GameObject("sprite", m_object).AddComponent<Sprite>();
        track.Clips.AddRange([Clip(0, loops, "white", "row", "page", "panel"), Clip(1, true, "btn_HERO")]);
        track.ShowAt(second);
        Assert.Equal(picture, track.Bound.SpriteName);
    }

    int PicturesIn(int frames, Func<SceneView, int> look)
    {
        HashSet<int> looks = [];
        for (var i = 0; i < frames; i++)
        {
            World.Step(0.02f, () => Panel.DrawAll(m_drawn));
            // Single throws unless exactly one figure is drawn, so callers must have just one in
            // the scene.
            looks.Add(look(m_drawn.Batches.Select(static batch => batch.Special).OfType<SceneView>().Single()));
        }
        return looks.Count;
    }
}
