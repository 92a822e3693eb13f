/*
 * Prints how battles between the teams listed in a text file turn out for seeds 1 to 4, and how
 * long they take to compute. It ends in Assert.Fail whatever the results, with the distinct logged
 * errors as its message.
 */
using Crownmere.Tests.Client;
namespace Crownmere.Tests;
public sealed class TuneTests : RoadTest
{
    [Fact]
    public void Tune()
    {
        GoToCity();
        foreach (var teams in File.ReadAllLines("/tmp/st/teams.txt"))
        {
            var t = ""; var clock = System.Diagnostics.Stopwatch.StartNew();
            for (uint seed = 1; seed <= 4; seed++)
            {
                JsonTree? result = null;
                TestBattle.Start(teams, seed, BattleDisplayType.NoGraphicsNoWinnerAni, e => result = e.ps);
                double most = 0; var ticks = 0;
                // Each step is timed alone, keeping the slowest and the tick count after it; only
                // seed 4's are printed.
                while (result is null) { var w = System.Diagnostics.Stopwatch.StartNew(); Run(1); if (w.Elapsed.TotalMilliseconds > most) (most, ticks) = (w.Elapsed.TotalMilliseconds, GlobalManager.currentBattleState!.tickCount); }
                if (seed == 4) t += $" {ticks} ticks {most:0} ms";
                t += $" {result!.GetString("result")} {result.GetInt("use_time")}";
            }
            Console.WriteLine($"{teams}: {t}  {clock.ElapsedMilliseconds} ms ");
        }
        Assert.Fail(string.Join("\n", Errors.Distinct()));
    }
}
