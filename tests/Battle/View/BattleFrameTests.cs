using Crownmere.Tests.Client;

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
    public void In_a_narrow_window_all_who_fight_stand_where_nothing_covers_them(string teams)
    {
        var shape = Desktop.Pixels;
        try
        {
            GoToCity();
            Desktop.Resize(420, 900);
            TestBattle.Start(teams, 5, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
            RunUntil(static () => GlobalManager.isBattleStart);
            var (missed, seen) = (new Dictionary<GameObject, float>(), 0);
            while (!GlobalManager.isBattleEnd)
            {
                RunSeconds(Glance / 2);
                var battle = GlobalManager.currentBattleState!;
                foreach (var unit in battle.aPlayerFormation.Concat(battle.bPlayerFormation!).Where(static unit => !unit.IsNullOrDead()))
                {
                    missed[unit] = IsInSight(unit) ? 0 : missed.GetValueOrDefault(unit) + Glance / 2;
                    Assert.True(missed[unit] <= Glance, $"{unit.Name} fights outside after {battle.tickCount} ticks");
                    seen++;
                }
            }
            Assert.True(seen > 100);
        }
        finally
        {
            Desktop.Resize(shape.X, shape.Y);
        }
    }

    static bool IsInSight(GameObject unit)
    {
        var (feet, head) = (Place(unit), Place(unit.GetAnimationController().attach_top!));
        return feet.X > Body && feet.X < Desktop.Size.X - Body && feet.Y < Desktop.Size.Y - Foot && head.Y > Head;
    }

    /// <summary>From the upper left corner of the screen.</summary>
    static Vector2 Place(GameObject point)
    {
        var seen = GlobalManager.mainCamera.WorldToViewport(point.Position with { Y = point.Position.Y * SceneRenderer.Larger });
        return new Vector2(seen.X, 1 - seen.Y) * Desktop.Size;
    }
}
