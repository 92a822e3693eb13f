/*
 * Lists ore cells around the places of kingdoms 2 and 58 and writes them as numbered JSON-like
 * lines to a text file, which is the result of the run. The work on the kingdoms happens inside
 * Server.InTurn, and the file is written after that call.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>The mini map and the globes, with the real server behind them.</summary>
public sealed class OverviewTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Finds non-public instance methods by name, so renaming Of or Around shows only at run time.
    /// </summary>
    static object Call(object o, string m, params object[] a) => o.GetType().GetMethod(m, System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.Invoke(o, a)!;

    [Fact]
    public void Veins()
    {
        var text = "";
        Server.InTurn(() => {
        foreach (var k in new[] { 2, 58 })
        {
            var kingdom = (Kingdom)Call(Server.Actions.Groups.OfType<Kingdoms>().Single(), "Of", k);
            var plan = k == 2 ? LandPlan.Kingdom : LandPlan.SecondKingdom;
            // Kept per kingdom, so that an ore near two places is listed once.
            var used = new HashSet<(int, int)>();
            var n = 0;
            text += $"== {k}\n";
            // Place 100 is tried for ore levels 3, 2 and 1, the others for 3 and 2; type 5 is
            // passed over.
            foreach (var (id, value) in Server.Tables[plan.Places])
                if (value is JsonTree row && row.GetInt("type") != 5)
                    for (var lv = 3; lv >= (id == "100" ? 1 : 2); lv--)
                    {
                        var ore = ((List<ZemPb3.MapCellData>)Call(Server.Actions.Groups.OfType<Ores>().Single(), "Around", kingdom, row.GetInt("pos.x"), row.GetInt("pos.y"))).Find(o => o.Lv == lv && !used.Contains((o.X, o.Y)));
                        // The number rises only when a line is written, so a missing level leaves
                        // no gap.
                        if (ore is null) continue;
                        used.Add((ore.X, ore.Y));
                        text += $"  \"{++n}\": {{ \"pos\": {{ \"x\": {ore.X}, \"y\": {ore.Y} }}, \"lv\": {ore.Lv}, \"wonder\": \"{id}\" }},\n";
                    }
        }
        });
        // WriteAllText creates the file but not its folder, which must exist.
        File.WriteAllText("/tmp/overviews/veins.txt", text);
    }
}
