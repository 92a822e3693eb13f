/*
 * Checks that the camera keeps the right units in view in a narrow, tall window. Fight saves the
 * window's size, goes to the city, resizes, starts a battle with a fixed seed and hands over to
 * the test's own action, which steps the game. That action waits for a camera state or for the
 * start, then measures units with Place, in interface units from the upper left corner. The old
 * size comes back even when a check fails.
 */
namespace Crownmere.Tests;

public sealed class BattleFrameTests : RoadTest
{
    /// <summary>The panels above, and the buttons below, in units of the interface.</summary>
    const float Head = 86, Foot = 206;

    /// <summary>From the middle of a body to its arms.</summary>
    const float Body = 30;

    /// <summary>Who leaps or is thrown may be out of sight for a moment.</summary>
    const float Glance = 0.5f;

    [Theory]
    [InlineData("H1,H2,H3,H5,H7 H10,H8,H9,H4,H6")]
    [InlineData("H1,H2,H3,H5,H7 M11,M1,M5,M3")]
    public void In_a_narrow_window_all_who_fight_stand_where_nothing_covers_them(string teams) => Fight(teams, () =>
    {
        RunUntil(static () => GlobalManager.isBattleStart);
        var (missed, seen) = (new Dictionary<GameObject, float>(), 0);
        while (!GlobalManager.isBattleEnd)
        {
            // Two samples fit into one Glance, so time out of sight adds up in steps of 0.25
            // seconds.
            RunSeconds(Glance / 2);
            foreach (var unit in Units.Where(static unit => !unit.IsNullOrDead()))
            {
                // One sight of the unit sets its time back to 0. Two misses in a row make 0.5,
                // which is still allowed; the third makes 0.75 and fails.
                missed[unit] = IsInSight(unit) ? 0 : missed.GetValueOrDefault(unit) + Glance / 2;
                Assert.True(missed[unit] <= Glance, $"{unit.Name} fights outside after {GlobalManager.currentBattleState!.tickCount} ticks");
                seen++;
            }
        }
        // Guards against a battle that ends so soon that the loop has checked next to nothing.
        Assert.True(seen > 100);
    });

    [Fact]
    public void A_boss_enters_in_the_middle_and_nobody_stands_before_him() => Fight("H1 M1,M11,M5,M3", () =>
    {
        RunUntil(static () => CameraState == "BossShow");
        var boss = GlobalManager.currentBattleState!.m_bossShowMonster!;
        for (; CameraState == "BossShow"; Run(1))
        {
            Assert.InRange(Place(boss).X, Desktop.Size.X * 0.3f, Desktop.Size.X * 0.7f);
            // A unit nearer to the camera than the boss is allowed only if its model is switched
            // off.
            Assert.DoesNotContain(Units, unit => Depth(unit) < Depth(boss) && unit.GetComponentInChildren<FigureModel>()!.Enabled);
        }
    });

    /// <summary>After a large fight there is no room for the beaten.</summary>
    [Theory]
    [InlineData("H1,H2,H3 M1,M1", true)]
    [InlineData("H1,H2,H3,H5,H7 H10,H8,H9,H4,H6", false)]
    public void The_camera_leaves_nobody_behind_when_it_swings_round_to_a_winner(string teams, bool showsBeaten) => Fight(teams, () =>
    {
        RunUntil(static () => CameraState == "Closeup");
        // The swing is checked at each of its first 25 steps, not just at its end. Only the width
        // is judged, and the fallen count only where showsBeaten is true.
        for (var step = 0; step < 25; step++, Run(1))
            Assert.All(Units.Where(unit => showsBeaten || !unit.IsNullOrDead()),
                static unit => Assert.InRange(Place(unit).X, 0, Desktop.Size.X));
    });

    [Fact]
    public void A_winner_who_has_leapt_behind_the_enemies_shows_from_head_to_foot() => Fight("H16,H17,H18,H19,H20 M13,M5,M6", () =>
    {
        RunUntil(static () => CameraState == "Closeup");
        RunSeconds(2.5f);
        var winner = GlobalManager.currentBattleState!.aPlayerFormation.GetFrontHero()!;
        // This is the condition for the test to mean anything: the winner must stand beyond the
        // farthest enemy. If other fighting values change the outcome for this seed, it fails
        // here, before the picture is judged.
        Assert.True(winner.Position.Z > GlobalManager.currentBattleState.bPlayerFormation!.Max(static enemy => enemy.Position.Z));
        Assert.InRange(Place(winner).Y, 0, Desktop.Size.Y);
        Assert.InRange(Place(winner.GetAnimationController().attach_top!).Y, 0, Desktop.Size.Y);
    });

    /// <summary>
    /// The distance from the camera, so the smaller value stands in front.
    /// </summary>
    static float Depth(GameObject unit) => GlobalManager.mainCamera.WorldToViewport(unit.Position).Z;

    static string CameraState => GlobalManager.mainCamera.gameObject.GetCameraController().current_state_name;

    /// <summary>
    /// Built anew at each use from both formations, so it follows units that come or go.
    /// </summary>
    static IEnumerable<GameObject> Units =>
        GlobalManager.currentBattleState!.aPlayerFormation.Concat(GlobalManager.currentBattleState.bPlayerFormation!);

    void Fight(string teams, Action watch)
    {
        var shape = Desktop.Pixels;
        try
        {
            GoToCity();
            Desktop.Resize(420, 900);
            TestBattle.Start(teams, 5, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
            watch();
        }
        finally
        {
            // The window outlives the test, and a failed check throws out of watch, so only the
            // finally block is sure to restore it.
            Desktop.Resize(shape.X, shape.Y);
        }
    }

    /// <summary>
    /// Y grows downwards, so the feet must lie above the buttons and the head below the panels. The
    /// sides are measured at the feet, with Body as margin: feet at X 29 are already out of sight.
    /// </summary>
    static bool IsInSight(GameObject unit)
    {
        var (feet, head) = (Place(unit), Place(unit.GetAnimationController().attach_top!));
        return feet.X > Body && feet.X < Desktop.Size.X - Body && feet.Y < Desktop.Size.Y - Foot && head.Y > Head;
    }

    /// <summary>From the upper left corner of the screen.</summary>
    static Vector2 Place(GameObject point)
    {
        // Heights are multiplied by SceneRenderer.Larger before projecting, which moves heads but
        // not points at height 0. The viewport counts upwards from 0 to 1, so 0.9 turns into 0.1
        // of the height from the top.
        var seen = GlobalManager.mainCamera.WorldToViewport(point.Position with { Y = point.Position.Y * SceneRenderer.Larger });
        return new Vector2(seen.X, 1 - seen.Y) * Desktop.Size;
    }
}
