using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Lords come for a player's city again and again, and what he has built up decides how often they take it.</summary>
public sealed class RivalTests : SavedWorldTest
{
    const int Attacks = 40, Raids = 120, Kinds = 5, Young = 15;

    /// <summary>
    /// A lord as most are by then, whose heroes lead his soldiers, holds half to four fifths of his raids, give or take some luck. Twice
    /// the soldiers, and traps, hold clearly more. Whoever sends all his soldiers away loses his city, but for young lords: they all do.
    /// </summary>
    [Fact]
    public void What_a_lord_has_decides_how_many_raids_he_holds()
    {
        Open(Usual with { DoNeighboursSleep = true });
        var lord = new OtherLord(Server, "device-1").Listen();
        var better = 0;
        foreach (var (castle, weakest, soldiers) in new[] { (7, 6, 310), (10, 11, 620), (15, 11, 3100), (20, 16, 5600), (28, 26, 6500),
            (40, 26, 29_000), (60, 26, 275_000) })
        {
            var (few, usual, many, away) = (Held(soldiers / 2), Held(soldiers), Held(2 * soldiers, traps: soldiers / 10),
                Held(soldiers, share: 0.05));
            var told = $"Castle {castle}, of {Raids} raids: few {few}, usual {usual}, many {many}, away {away}";
            Assert.True(few < usual && usual is > Raids * 9 / 20 and < Raids * 17 / 20 && many > usual, told);
            better += many - usual;
            Assert.True(castle > Young ? away < Raids / 20 : away is > Raids / 10 and < Raids / 2, told);

            int Held(int all, int traps = 0, double share = 1)
            {
                Server.InTurn(() =>
                {
                    var (state, each, home) = (Server.Players.Take(lord.Player).State, all / Kinds, (int)(all / Kinds * share));
                    state.SetInt("maincity.building_list.1.build_lv", castle);
                    state.GetSubJsonTreeList("heroView.had").ForEach(hero => hero["lv"] = Math.Min(60, 2 * castle));
                    state.SetSubJsonTree("wall_data.traps_list", JsonTree.Create("T1", JsonTree.Create("sum", traps, "hurt", 0)));
                    state.SetSubJsonTree("soldier_list", new());
                    for (var id = weakest; id < weakest + Kinds; id++)
                        state.SetSubJsonTree($"soldier_list.S{id}", JsonTree.Create("soldier_id", $"S{id}", "sum", each, "curnum", home,
                            "march", each - home, "hurt", 0, "cnum", 0));
                });
                return int.Parse(Server.Console.Run($"raids {Raids}").Split(' ')[^1]);
            }
        }
        // One raid in seven or more, over all castles.
        Assert.True(better > Raids, $"{better}");
    }

    /// <summary>All four ways in which one attack can follow another happen, so nobody can tell from the last one how it ends.</summary>
    [Fact]
    public void Whoever_has_more_for_his_castle_loses_it_less_often()
    {
        Open(Usual with { DoNeighboursSleep = true });
        var lord = new OtherLord(Server, "device-1").Listen();
        var (few, many) = (Fights(5_500), Fights(20_000));
        Assert.InRange(many.Count(static isLost => isLost), 1, few.Count(static isLost => isLost) - 1);
        List<bool> all = [.. few, .. many];
        Assert.Equal(4, all.Zip(all.Skip(1)).Distinct().Count());
        // Nobody else has so many soldiers, and still they come and may win or lose.
        Assert.InRange(Fights(2_000_000, 60, 2 * Attacks).Count(static isLost => isLost), 1, Attacks);

        List<bool> Fights(int soldiers, int castle = 30, int attacks = Attacks) => [.. Enumerable.Range(0, attacks).Select(_ =>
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
            // They have set out against somebody, which makes them fight harder. The letter doesn't hide it.
            Assert.True(report.GetDouble("content_arr.1.buff.29_atk_a") > 0);
            Clock.Advance(6 * Span.Hour);
            Server.Tick();
            return report.GetString("preview1.key") == "report_defence_lost";
        })];
    }
}
