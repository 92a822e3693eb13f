/*
 * Plays one rally through the marches of three lords against a fourth and checks the order of its
 * members and the shares of the loot. Marches are sent, time is passed until they end, and the
 * list Out shows what is still under way. The rally must be viewed before it sets out, because its
 * end time comes from that view.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Friends who ride together in one rally.</summary>
public sealed class CompanionTests() : AlliedLordsTest(4)
{
    [Fact]
    public void Who_joins_later_stands_below_and_all_share_what_they_find()
    {
        var (leader, early, late, victim) = (Lords[0], Lords[1], Lords[2], Lords[3]);
        victim.Do("GroupAction.doQuit");
        // Nobody else shall ride with them.
        leader.Do("GroupAction.setWait", "wait", 1);
        // An army that has come home leaves a gap among those that are out.
        Send(late, MARCH_TP.MARCH_TP_HELP, leader.Player);
        // Single holds only while this is the one march out, so the id is taken before the rally
        // is called.
        var helper = Out.Single().Id;
        PassUntil(Out.Single().End + 1);
        Send(leader, MARCH_TP.MARCH_TP_MASS_PUBLISH, victim.Player, "lastTime", Server.Tables["tolvar_aggregation"]["4"]);
        var rally = Out.Single(static march => march.Kind == MARCH_TP.MARCH_TP_MASS_PUBLISH).Id;
        Send(early, MARCH_TP.MARCH_TP_MASS_JOIN, leader.Player, "massId", rally);
        late.Say(ZemMsgNo.REQ_MARCH_BACK_HELP, "marchId", helper);
        // The helper must be gone before its lord joins. His new march then comes after that of
        // the early lord, though he had one out before him.
        PassUntil(Out.Single(march => march.Id == helper).End + 1);
        Assert.DoesNotContain(Out, march => march.Id == helper);
        Send(late, MARCH_TP.MARCH_TP_MASS_JOIN, leader.Player, "massId", rally);
        leader.Say(ZemMsgNo.REQ_MASS_GROUPWAR_VIEW);
        var view = Assert.Single(leader.Hear(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW)).GetSubJsonTreeList("massList").Single();
        Assert.Equal([early.Player.Key, late.Player.Key],
            view.GetSubJsonTreeList("participant").Select(static member => member.GetString("uid")));

        // Their soldiers can carry it.
        const int Gold = 240;
        Server.InTurn(() =>
        {
            // Without soldiers, traps or goods of his own, the victim has only what is set here:
            // the amount that his store hides, plus 240 that can be taken.
            var lord = Server.Players.Take(victim.Player);
            foreach (var kind in lord.State.GetSubJsonTreeList("soldier_list"))
                (kind["sum"], kind["curnum"]) = (0L, 0L);
            lord.State.SetSubJsonTree("wall_data.traps_list", new());
            foreach (var good in PurseRules.Goods)
                lord.Change(good, -lord.Count(good));
            var store = new City(lord, Server.Tables, Now).Row("B20", 30);
            lord.Change("G", TransportRules.Hidden("G", store, lord.Buff("10_cy_cellar", Now)) + Gold);
        });
        PassUntil(view.GetInt64("endTime"));
        // Goods are read once each army is on its way back. Three equal shares of 240 are 80 each,
        // and a fourth march in Out would fail the comparison.
        while (Out.Any(static march => march.Phase != MarchTo.MARCH_TO_BACK))
            Pass(1);
        Assert.Equal([Gold / 3, Gold / 3, Gold / 3], Out.Select(static march => march.Goods.GetInt64("G")));
    }
}
