using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Lords come for a player's city again and again, and what he has built up decides how often they take it.</summary>
public sealed class RivalTests : SavedWorldTest
{
    const int Attacks = 40;

    /// <summary>All four ways in which one attack can follow another happen, so nobody can tell from the last one how it ends.</summary>
    [Fact]
    public void Whoever_has_more_for_his_castle_loses_it_less_often()
    {
        Open(Usual with { DoNeighboursSleep = true });
        var lord = new OtherLord(Server, "device-1").Listen();
        var (few, many) = (Fights(5_500), Fights(28_000));
        Assert.InRange(many.Count(static isLost => isLost), 1, few.Count(static isLost => isLost) - 1);
        List<bool> all = [.. few, .. many];
        Assert.Equal(4, all.Zip(all.Skip(1)).Distinct().Count());
        // Nobody else has so many soldiers, and still they come and may win or lose.
        Assert.InRange(Fights(2_000_000, 60).Count(static isLost => isLost), 1, Attacks - 1);

        List<bool> Fights(int soldiers, int castle = 30) => [.. Enumerable.Range(0, Attacks).Select(_ =>
        {
            Server.InTurn(() =>
            {
                var state = Server.Players.Take(lord.Player).State;
                state.SetInt("maincity.building_list.1.build_lv", castle);
                state.SetSubJsonTree("soldier_list", JsonTree.Create("S26",
                    JsonTree.Create("soldier_id", "S26", "sum", soldiers, "curnum", soldiers, "hurt", 0, "cnum", 0)));
            });
            Assert.Equal("", Server.Console.Run("attack 60"));
            Clock.Advance(61);
            Server.Tick();
            var report = new Records<Mailbox>(Server, "mail").All.Single(box => box.Id == lord.Id).State.Values.OfType<JsonTree>()
                .Where(static mail => mail.GetString("preview1.key").StartsWith("report_defence", StringComparison.Ordinal))
                .MaxBy(static mail => mail.GetInt64("date"))!;
            Assert.True(report.GetInt64("date") > Now - 60);
            Clock.Advance(6 * Span.Hour);
            Server.Tick();
            return report.GetString("preview1.key") == "report_defence_lost";
        })];
    }
}
