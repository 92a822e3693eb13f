/*
 * Follows armies that gather, both those that AUTO_GATHER1 sends out again and again and single
 * ones sent by hand. The tests set up armies or buy time through the screen or Gathering, let the
 * clock run with Wait or Arrival, and compare the client's marches with what the server has in
 * TheLord and Truth. A gathering army goes through three stages, the way there, the work and the
 * way back, and what it brings counts only after the last. Armies are chosen before the time is
 * bought, since they leave soon after that.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Armies that gather by themselves for as long as the player has bought.</summary>
public sealed class GatheringTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// Read from the map at each use, so it shows the armies that are out at that moment.
    /// </summary>
    static List<JsonTree> Out => Actor.GetWorldController().marchQueueList;

    [Fact]
    public void Armies_leave_again_and_again_until_their_time_is_up()
    {
        GoHome();
        var (bells, wood) = (TheLord.Count("AUTO_GATHER1"), TheLord.Count("W"));
        UIAutoCollect.Show();
        Settle();
        Tap("collectBtn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Tap("ResetBtn");
        // One item pays for all armies together, not one for each.
        Assert.Equal(bells - 1, TheLord.Count("AUTO_GATHER1"));
        Wait(2);
        var first = Out.Select(static march => march.GetString("marchId")).ToList();
        Assert.Equal(5, first.Count);
        // No two armies may go to the same field.
        Assert.Equal(5, Out.DistinctBy(static march => march.GetString("mapInfoId")).Count());

        // This tap halts the gathering. Otherwise armies would leave again as soon as they are
        // home, and none of the waits would find the list empty.
        Tap("statusBtn");
        LetThemComeHome();
        Assert.True(TheLord.Count("W") > wood);
        // The page that was open all the while knows that they are at home.
        Tap("2/team");
        Assert.True(Screens.IsUIActive("SelectArmyToMarchUI"));
        Screens.CloseUI("SelectArmyToMarchUI");
        Tap("statusBtn");
        Wait(2);
        Assert.Equal(5, Out.Count);
        // After nine hours the bought time is over. This time nothing is tapped, and the armies
        // must stay at home by themselves.
        Wait(9 * Span.Hour);
        LetThemComeHome();
        AssertInStep();

        // Each round waits until the last army has ended its stage, and one second more: with Now
        // at 100 and the latest end at 160 that is 61. It stops early when nobody is out any more.
        void LetThemComeHome()
        {
            // Out, there and back.
            for (var phase = 0; phase < 3 && Out.Count > 0; phase++)
                Wait(Out.Max(static march => march.GetInt("eTime")) - Now + 1);
            Assert.Empty(Out);
        }
    }

    [Fact]
    public void The_list_of_hours_closes_that_of_goods()
    {
        UIAutoCollect.Show();
        Settle();
        var page = Screens.GetUI("AutoCollectionUI")!;
        var goods = page.GetWidget<XList>("preList")[4].gameObject.GetWidget<XDropList>("resSp");
        var hours = page.GetWidget<XDropList>("timeSp");
        Tap(goods.gameObject);
        Assert.True(goods.dropSp!.ActiveSelf);
        // The list of goods is left open on purpose, since opening the other one has to close it.
        Tap(hours.gameObject);
        Assert.Equal((false, true), (goods.dropSp.ActiveSelf, hours.dropSp!.ActiveSelf));
    }

    [Fact]
    public void Nobody_buys_time_for_gatherers_where_there_are_no_fields()
    {
        var bells = TheLord.Count("AUTO_GATHER1");
        Server.Console.Run("realm 92");
        Server.Console.Run("join 92");
        Settle();
        Gathering.ReqUseCollectItem("AUTO_GATHER1", null);
        Settle();
        // The refusal and the unspent item are checked together, as neither alone shows that
        // nothing was bought.
        Assert.Equal(("wold_diggings_caozuo2", bells), (Refused[^1], TheLord.Count("AUTO_GATHER1")));
    }

    [Fact]
    public void Gatherers_rest_while_their_lord_is_in_the_mines_and_go_on_when_he_is_back()
    {
        const int Running = 1, Paused = 2;
        // With nobody at home who could leave, his city can.
        Change(static state => state.GetSubJsonTreeList("soldier_list").ForEach(static kind => kind["curnum"] = 0));
        // The time is bought while he is still at home, because in realm 92 the purchase would be
        // refused.
        Do(static cb => Gathering.ReqUseCollectItem("AUTO_GATHER1", cb));
        UIAutoCollect.Show();
        Settle();
        Server.Console.Run("realm 92");
        Server.Console.Run("join 92");
        Wait(601);
        Assert.Equal((Paused, "Your armies rest."), (Truth.GetInt("autocollect"), Text("statusLbl")));
        // The same command a second time ends his stay there, and the gathering goes on without
        // being asked.
        Server.Console.Run("realm 92");
        Wait(1);
        Assert.Equal(Running, Truth.GetInt("autocollect"));
        // His game hears when the time that he has bought is over.
        Wait(Server.Tables.Row("item", "AUTO_GATHER1").GetInt("item_time"));
        Assert.False(Gathering.IsAutoing());
    }

    [Fact]
    public void The_land_of_the_alliance_yields_more()
    {
        GoIntoTheWorld();
        var map = Actor.GetWorldController();
        // The field must be free, yield one of the three kinds named here and lie on land of the
        // lord's own alliance. First throws when the map has none.
        var field = map.mapGridList.Values.First(cell => cell.GetInt("tp") == (int)MAP_TP.RES && cell.GetString("uid") == ""
            && cell.GetString("info.id") is "1" or "2" or "3"
            && map.GetGirdTerritoryInfo(cell.GetInt("k"), cell.GetInt("x"), cell.GetInt("y"))?.gid == Game.Alliance.gid);
        UISelectArmyToMarch.ShowCollection(field, field.GetInt("info.num"), "W");
        Settle();
        Tap("SelectSoldier");
        Tap("BattleBtn");
        // From here on the march is the work at the field, so its sTime and eTime span the
        // gathering and not the way.
        Arrival();
        // What the army would gather in an hour elsewhere, with the lord's own bonus already in
        // it. What is left above that comes from the land.
        var usual = Server.Tables["tolvar_rule"].GetDouble("collect_speed") * (1 + TheLord.Buff("10_spd_collect", Now));
        // Weight by seconds, scaled to an hour: 1,000 in 1,800 seconds make 2,000. It has to be
        // more than three percent above the usual.
        Assert.True(Out[0].GetInt("weight") * 3600.0 / (Out[0].GetInt("eTime") - Out[0].GetInt("sTime")) > usual * 1.03);
    }

    /// <summary>For a great lord the villages around a field make the way there worth it. Tasks and events mean what he gathers.</summary>
    [Fact]
    public void Villages_send_as_much_as_a_field_at_home_yields_meanwhile_and_tasks_count_without_it()
    {
        GoIntoTheWorld();
        var field = Actor.GetWorldController().mapGridList.Values.First(static cell => cell.GetInt("tp") == (int)MAP_TP.RES
            && cell.GetString("uid") == "" && cell.GetString("info.id") == "2");
        var wood = TheLord.Count("W");
        GoTo(field.GetInt("x"), field.GetInt("y"));
        // The promise is read before the army leaves, to be compared later with what has really
        // come.
        var promise = Text("Villages");
        SendArmy("CollectBtn");
        for (var phase = 0; phase < 3; phase++)
            Arrival();
        var gathered = Truth.GetInt64("growth_stat.39.W");
        Assert.Equal(field.GetInt64("info.num"), gathered);
        // Whatever wood came in beyond the gathered amount is the gift of the villages.
        var thanks = TheLord.Count("W") - wood - gathered;
        var hours = gathered / Server.Tables["tolvar_rule"].GetDouble("collect_speed");
        // With 1,000 gathered at a speed of 500 the army worked two hours. A field at home that
        // yields 3 a second gives 2 * 3 * 3,600 = 21,600 in that time. One percent is allowed
        // either way.
        Assert.InRange(thanks / (hours * Row("B3", Game.City.castleLevel).GetDouble("effect.p_speed") * Span.Hour), 0.99, 1.01);
        Assert.Contains(Amount.Text(thanks), promise);
        var report = Do(cb => Game.Mails.ReadMail((int)EnumEmailType.BattleEmail, Report().GetString("id"), cb))!;
        // The report keeps the two amounts apart, first what was gathered and then the gift.
        Assert.Equal([gathered, thanks], report.GetSubJsonTreeList("content_arr").ConvertAll(static part => part.GetInt64("item_list.W")));
    }

    [Fact]
    public void Robbers_get_nothing_of_what_the_villages_send()
    {
        const int Robbers = 15_000;
        GoIntoTheWorld();
        var field = Actor.GetWorldController().mapGridList.Values.First(static cell => cell.GetInt("tp") == (int)MAP_TP.RES
            && cell.GetString("uid") == "" && cell.GetString("info.id") == "2");
        var (x, y, wood) = (field.GetInt("x"), field.GetInt("y"), TheLord.Count("W"));
        GoTo(x, y);
        SendArmy("CollectBtn");
        Arrival(Span.Hour);
        var robber = Join();
        robber.Do("GroupAction.doQuit");
        // The robber has no screen, so his order goes to the server in his name, aimed at the
        // field where the lord's army is at work.
        Server.InTurn(() => Server.Hear("REQ_MARCH_OUT", robber.Player, JsonTree.Create("k", 2, "x", x, "y", y,
            "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S30", "v", Robbers) }))));
        Wait(Span.Hour);
        Wait(Span.Hour);
        Assert.Empty(Out);
        // Nothing gathered has come home, so the statistic that tasks use stays at 0.
        Assert.Equal(0, Truth.GetInt64("growth_stat.39.W"));
        // The wood has grown all the same, by more than a field at home yields in one hour, and
        // that can only be the gift.
        Assert.True(TheLord.Count("W") - wood > Row("B3", Game.City.castleLevel).GetDouble("effect.p_speed") * Span.Hour);
    }

    [Fact]
    public void Chosen_armies_go_again_without_those_who_have_fallen()
    {
        const int Soldiers = 1000, Fallen = 5;
        Given(static state => Keep(state, Soldiers));
        GoHome();
        UIAutoCollect.Show();
        Settle();
        SendArmy("2/team");
        SendArmy("3/team");
        // Both teams were chosen with 1,000 soldiers each, and now 1,995 are left in all. The
        // first team keeps its 1,000, so the second can have no more than 995.
        Given(static state => Keep(state, 2 * Soldiers - Fallen));
        GoHome();
        UIAutoCollect.Show();
        Settle();
        Assert.True(Reads($"{Soldiers:N0} soldiers") && Reads($"{Soldiers - Fallen} soldiers"));
        Do(static cb => Game.Gathering.ReqUseCollectItem("AUTO_GATHER1", cb));
        Wait(2);
        Assert.Equal([Soldiers, Soldiers - Fallen], Out.Select(static march => march.GetInt("formation.soldier.0.v")));
        AssertInStep();

        // Every other kind is set to zero, so that no other soldiers can fill the gap. Both sum
        // and curnum are set, which means that nobody is wounded or away.
        static void Keep(JsonTree state, int soldiers)
        {
            foreach (var kind in state.GetSubJsonTreeList("soldier_list"))
                kind["sum"] = kind["curnum"] = kind.GetString("soldier_id") == "S30" ? soldiers : 0;
        }
    }

    /// <summary>Somebody has caught him, and the others were paid for.</summary>
    [Fact]
    public void An_army_gathers_without_its_lord_when_he_is_a_captive()
    {
        GoHome();
        UIAutoCollect.Show();
        Settle();
        // The heroes proposed are cleared first, so that the lord and H1 are the only ones chosen.
        foreach (var step in (string[])["2/team", "SelectHero", "ClearHeroBtn", "heroes/" + Lord.head, "heroes/H1", "SureBtn",
            "SelectSoldier", "BattleBtn"])
            Tap(step);
        var heroes = Game.Gathering.autoMarch.GetTree("2.hero").GetKeys();
        Assert.Contains(Lord.head, heroes);
        Server.Console.Run("seize");
        Settle();
        UIAutoCollect.Show();
        Settle();
        Assert.True(Reads(Localization.Get("gather_lordless")));
        Do(static cb => Game.Gathering.ReqUseCollectItem("AUTO_GATHER1", cb));
        Wait(2);
        // Single also checks that no other army has a hero with it.
        var led = Out.Single(static march => march.GetSubJsonTreeList("formation.hero").Count > 0);
        // Only the captive is missing: two were chosen, and one leads.
        Assert.Equal(heroes.Count - 1, led.GetSubJsonTreeList("formation.hero").Count);
    }

    [Fact]
    public void Heroes_lead_the_army_that_they_were_chosen_for()
    {
        GoHome();
        UIAutoCollect.Show();
        Settle();
        SendArmy("2/team", withHeroes: true);
        var armies = Actor.GetComponent<AutoCollectController>()!;
        var heroes = armies.autoMarch.GetSubJsonTree("2.hero")!.GetKeys();
        Assert.NotEmpty(heroes);
        // Asked for army 1, the heroes of army 2 are taken, so no two armies can count on the same
        // one.
        Assert.All(heroes, hero => Assert.False(armies.CheckHeroCanUse(hero, 1)));
        // One who is out meanwhile still belongs to it.
        var kept = new List<string>();
        // The mark is set in the client only and taken back below, before the armies leave, or
        // this hero would still count as out.
        Player.SetInt($"heroView.had.{heroes[0]}.march", 1, false);
        // The index tells the screen that the choice is for army 2, to which these heroes already
        // belong. The callback collects what SureBtn confirms.
        UISelectHeroToPlay.Show(MARCH_TP.MARCH_TYPE_AUTO_COLLECT, heroes, kept.AddRange, autoIndex: 2);
        Settle();
        Tap("SureBtn");
        Assert.Equal(heroes, kept);
        Player.SetInt($"heroView.had.{heroes[0]}.march", 0, false);
        Tap("collectBtn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Tap("ResetBtn");
        Wait(2);
        var led = Out.Single(static march => march.GetSubJsonTreeList("formation.hero").Count > 0);
        // The heroes must be the same and in the same order as they were chosen.
        Assert.Equal(heroes, led.GetSubJsonTreeList("formation.hero").ConvertAll(static hero => hero.GetString("k")));
    }
}
