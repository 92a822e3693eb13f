/*
 * Measures a battle in two ways, depending on whether there is a display. Without one, a frame is
 * just a world step of 1/30 s, which is enough for the tick figure, and the sequence ends there.
 * With one, the same tick figure is followed by a drawn fight and then by the victory screen, on
 * one stage. The figures come lazily, so the player and his server live until the caller has
 * walked or disposed the sequence.
 */
using System.Diagnostics;
using Crownmere.App;

namespace Crownmere.Bench;

/// <summary>What a battle costs: a tick that nobody sees, and a frame of the fight and of the victory in a window.</summary>
sealed class BattleFigures : IFigures
{
    const string Teams = "H1,H2,H3 M1,M1,M3";
    const int LeastTicks = 100;

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            using var home = new PlayerAtHome(static () => World.Step(1 / 30f));
            yield return Tick(static () => World.Step(1 / 30f));
            Console.WriteLine("no display: the battle's frames are left out");
            yield break;
        }
        using var stage = new Stage();
        using var player = new PlayerAtHome(stage.Frame);
        yield return Tick(stage.Frame);

        TestBattle.Start(Teams, 7, BattleDisplayType.Normal, static _ => { }, GlobalManager.SN_MAINLINE);
        stage.Until(static () => GlobalManager.isBattleStart);
        yield return new("a frame of a battle, drawn without a graphics card", stage.Quickest(12, 10), 20, "ms");

        Samples.Open("LevelCombatSuccessUI");
        stage.Until(static () => UIMgr.instance.IsUIActive("LevelCombatSuccessUI"));
        yield return new("pictures painted on the victory screen: the victor's alone", stage.SceneCount, 1, "");
        yield return new("a frame of the victory screen", stage.Quickest(12, 10), 25, "ms");
    }

    static Figure Tick(Action frame)
    {
        // The least value of eight seeds is kept, so that frames slowed by other work drop out.
        var best = double.MaxValue;
        for (uint seed = 1; seed <= 8; seed++)
        {
            var isOver = false;
            TestBattle.Start(Teams, seed, BattleDisplayType.NoGraphicsNoWinnerAni, _ => isOver = true);
            var battle = GlobalManager.currentBattleState!;
            while (!isOver)
            {
                // The whole fight passes within one frame.
                var (start, ticks) = (Stopwatch.GetTimestamp(), battle.tickCount);
                frame();
                // Short frames don't count, as the frame's own cost would weigh too much in them.
                // A frame of 20 ms in which 400 ticks passed gives 0.05 ms a tick.
                if (battle.tickCount - ticks > LeastTicks)
                    best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / (battle.tickCount - ticks));
            }
        }
        return new("a tick of a battle without pictures", best, 0.1, "ms");
    }
}
