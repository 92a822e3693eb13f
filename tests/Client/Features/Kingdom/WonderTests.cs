/*
 * Plays the struggle for wonders on the world map: armies march out, stand guard, are relieved or
 * sent home, and alliances gain or lose what they hold. Console commands such as win and contest
 * put a wonder into the needed state without a fight, and the tests then look at screens, at the
 * lord's marches in World and at the holder named by the map or the server. Attack and Held serve
 * the tests that conquer. Going to the world comes before any step that touches the map.
 */
namespace Crownmere.Tests;

/// <summary>Wonders and bridges: they are taken, held together with allies, and won when a contest ends.</summary>
public sealed class WonderTests() : GameTest(asVeteran: true)
{
    /// <summary>
    /// The bridge has no contests, so tests use it where an attack must be possible at once. The
    /// tower serves where a contest has to begin or end.
    /// </summary>
    const string Bridge = "122", Tower = "101";

    static WorldController World => Actor.GetWorldController();

    [Fact]
    public void A_bridge_is_taken_from_its_guard_held_with_allies_and_given_up()
    {
        GoIntoTheWorld();
        // Read from the server's state before the conquest, since the bridge must raise the yield.
        var before = Truth.GetFloat("update_buff.10_R_yield");
        GoTo(Bridge);
        Tap("ScoutBtn");
        BeginWar();
        Tap("ScoutBtn");
        Attack(Bridge, withHeroes: false);
        Assert.Contains(Bridge, Held());
        Assert.True(Truth.GetFloat("update_buff.10_R_yield") > before);

        GoTo(Bridge);
        Tap("GarrisonDetailBtn");
        // Kept before the second army leaves: its arrival with heroes has to change the limit
        // shown on the open screen.
        var own = Text("RallyLimitValue");
        SendArmy("SupplyBtn", withHeroes: true);
        Wait(30 * Span.Minute);
        Assert.NotEqual(own, Text("RallyLimitValue"));
        Tap("DissolveRallyBtn");
        // Long enough for both armies to get home, which the empty queue then proves.
        Wait(2 * Span.Hour);
        Assert.Empty(World.marchQueueList);
        // Nobody stands there any more, and still it is theirs until others come.
        Assert.Contains(Bridge, Held());
        Wait(2 * Span.Hour);
        WakeNeighbours();
        // The neighbours attack at a time of their own, so the bridge is looked at after each hour
        // and the test gives up after four.
        for (var hours = 0; hours < 4 && Held().Contains(Bridge); hours++)
            Watch(Span.Hour);
        Assert.DoesNotContain(Bridge, Held());
        AssertInStep();

        GoHome();
        // Neighbours who were awake may have set fire to the wall.
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Tap("MAIL");
        Tap("SystemEmail");
        Tap("Taken from You");
        Assert.True(Reads("has taken Larch Bridge from you."));
        Tap("Close");
        Tap("Close");
        Tap("BattleEmail");
        // Neither the scout nor the army met a lord there, so both reports must name the guards as
        // the other side.
        foreach (var report in (string[])["Your scout was at", "Victory at"])
        {
            Tap(report + " K:2 X:349 Y:173");
            Assert.True(Reads("Guards of the wonder"));
            Tap("Close");
        }
    }

    [Fact]
    public void A_small_hall_keeps_nobody_from_guarding_a_wonder_with_all_he_has()
    {
        Server.Console.Run("win " + Bridge);
        // The building must exist in the prepared city, as a missing one would end the test here.
        // Its level 1 keeps the limit for rallies small.
        Given(static state => state.GetSubJsonTreeList("maincity.building_list")
            .Find(static building => building.GetString("build_id") == EnumBuildName.Mass_Hall)!["build_lv"] = 1);
        GoIntoTheWorld();
        GoTo(Bridge);
        Tap("GarrisonDetailBtn");
        Tap("SupportBtn");
        BeginWar();
        Tap("SelectSoldier");
        // Proves the premise: the chosen army is larger than the hall would allow for a rally.
        // Without that, the march would show nothing about the limit.
        Assert.True(Game.City.GetMassLimit() < XUtil.NumStringToInt(Text("allSoldierCountLbl")));
        Tap("BattleBtn");
        Arrival();
        Assert.Equal((int)MarchTo.MARCH_TO_STAY, World.marchQueueList[0].GetInt("marchTo"));
    }

    [Theory]
    [InlineData("contest", "wonder_peace")]
    [InlineData("win", "wonder_others")]
    public void Nobody_is_asked_to_guard_a_wonder_any_more_when_its_contest_is_over_or_others_hold_it(string change, string answer)
    {
        GoHome();
        Server.Console.Run("win " + Tower);
        // The command switches a contest: the first run begins it and a second one ends it. The
        // case "contest" uses that to reach peace, while "win" hands the tower over during the
        // contest.
        Server.Console.Run("contest " + Tower);
        // The list of rallies leads there too, and then nobody looks at the map.
        ComeFromTheList();
        Assert.True(Screens.IsUIActive("WonderGarrisonUI"));
        // The stranger leaves the alliance that he joined and founds another, so that there are
        // others who can hold the tower.
        var stranger = Join();
        stranger.Do("GroupAction.doQuit");
        stranger.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        Server.Console.Run($"{change} {Tower}");
        Settle();
        Step(1);
        Assert.Equal((false, answer), (Screens.IsUIActive("WonderGarrisonUI"), Messages[^1]));
        // Otherwise the answer to the open screen could pass for the answer to the second attempt.
        Messages.Clear();
        ComeFromTheList();
        Assert.Equal((false, answer), (Screens.IsUIActive("WonderGarrisonUI"), Messages[^1]));

        void ComeFromTheList()
        {
            var place = WorldController.GetWonderCfg(Tower)!.GetTree("pos");
            // Place and id come from the configuration and not from the map, just as for a player
            // who has not looked at the map.
            UIWonderGarrison.ShowThreatened(Game.Lord.k, place.GetInt("x"), place.GetInt("y"), int.Parse(Tower));
            Settle();
        }
    }

    [Theory]
    [InlineData(true, "supply_own_full")]
    [InlineData(false, "supply_needs_heroes")]
    public void A_leader_whose_army_there_is_full_reads_whether_heroes_could_bring_more(bool withHeroes, string answer)
    {
        Server.Console.Run("win " + Bridge);
        GoIntoTheWorld();
        GoTo(Bridge);
        Tap("GarrisonDetailBtn");
        SendArmy("SupportBtn", withHeroes);
        Arrival();
        GoTo(Bridge);
        Tap("GarrisonDetailBtn");
        Tap("SupplyBtn");
        // With heroes already sent, the tap on SupplyBtn is answered at once. Without them the
        // preparation opens, since heroes could still bring more, and the answer comes only when
        // soldiers are chosen.
        if (!withHeroes)
            Tap("SelectSoldier");
        Assert.Equal(answer, Messages[^1]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_leaves_his_alliance_or_ends_it_holds_its_wonders_no_more(bool isItsEnd)
    {
        // To end an alliance he has to lead one, so he leaves his own and founds another before he
        // attacks.
        if (isItsEnd)
        {
            Do(static cb => Game.Alliance.QuitUnion(cb, 0));
            Do(static cb => Game.Alliance.CreateUnion("Night Owls", "OWL", "", "en", "BAN1", cb));
        }
        GoIntoTheWorld();
        Attack(Bridge, withHeroes: false);
        // Kept while the army still stands there, because by the second look at this cell it is
        // marching home.
        var (x, y) = (World.marchQueueList[0].GetInt("endPosX"), World.marchQueueList[0].GetInt("endPosY"));
        Assert.Equal(TheLord.Key, World.GetMapGridData(2, x, y)!.GetString("uid"));
        if (isItsEnd)
            Do(Game.Alliance.DissolveUnion);
        else
            Do(static cb => Game.Alliance.QuitUnion(cb, 0));
        Wait(1);
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, World.marchQueueList[0].GetInt("marchTo"));
        Assert.NotEqual(TheLord.Key, World.GetMapGridData(2, x, y)!.GetString("uid"));
    }

    [Fact]
    public void Allies_read_against_which_wonder_a_rally_goes_and_hold_it_together()
    {
        GoIntoTheWorld();
        GoTo(Bridge);
        Tap("MassAttachBtn");
        BeginWar();
        // Whoever takes it meanwhile, they want it all the same.
        var cell = World.GetMapGridData(Player.GetInt("k"), (int)UIWorldMap.CurPos.X, (int)UIWorldMap.CurPos.Y)!;
        cell["uid"] = "others";
        Tap("OK");
        cell["uid"] = "yet others";
        Tap("SelectSoldier");
        Tap("BattleBtn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Wait(1);
        // Single fails on a second rally as well as on none, so the changed holders must not have
        // led to another one.
        var rally = World.massDic.Values.Single();
        Assert.Equal((Bridge, ""), (rally.GetString("beAttack.wonder"), rally.GetString("beAttack.bossId")));
        UIStrongestUnionWarInfo.ShowOwn();
        Settle();
        Assert.Equal(Localization.Get(WorldController.GetWonderCfg(Bridge)!.GetString("name_key")), Text("right/name"));

        // A rally goes through two waits: its gathering has to end before the common march can
        // arrive.
        for (var phase = 0; phase < 2; phase++)
            Arrival(2);
        Assert.Contains(Bridge, Held());
        Assert.Empty(World.massDic);
        Assert.Equal((int)MarchTo.MARCH_TO_STAY, World.marchQueueList[0].GetInt("marchTo"));
    }

    [Fact]
    public void Whoever_holds_a_wonder_at_the_end_is_rewarded_and_has_peace()
    {
        GoIntoTheWorld();
        Server.Console.Run("gates");
        Wait(1);
        // Takes a wonder between 102 and 106 that the own alliance does not hold, for nobody
        // attacks his own. First throws if there is none.
        var tower = World.WonderList.First(static wonder => wonder.GetInt("wonderId") is > 101 and < 107
            && wonder.GetString("gid") != Player.GetString("group.gid")).GetString("wonderId");
        GoTo(tower);
        // In peace only the details are offered. The button to attack must appear on the open
        // screen once the contest begins.
        Assert.Equal(["DetailBtn2"], Buttons());
        // It begins while he looks.
        Server.Console.Run("contest " + tower);
        Wait(1);
        Assert.Contains("AttachBtn", Buttons());
        Screens.CloseUI("WonderCastleUI");
        Attack(tower);
        Assert.Contains(tower, Held());
        // The contest ends while the lord holds the tower, so he is its winner: the army is sent
        // back and the screen names him.
        Server.Console.Run("contest " + tower);
        Wait(60);
        GoTo(tower);
        Assert.Equal(["DetailBtn2"], Buttons());
        Assert.Equal((int)MarchTo.MARCH_TO_BACK, World.marchQueueList[0].GetInt("marchTo"));
        Tap("DetailBtn2");
        Assert.Contains(Actor.GetMainActorController().lordName, Text("Name"));
        AssertInStep();
        // Whoever waits there sees the next one begin.
        Wait(Do(cb => WorldController.GetWonderView(2, int.Parse(tower), cb))!.GetInt("nextOpenTime") - Now + 2);
        Assert.Contains(Localization.Get("Maincity_100"), Text("StateInfo"));

        GoHome();
        Tap("MAIL");
        Tap("SystemEmail");
        Assert.True(Reads("The contest is won"));

        // Hidden buttons remain children of the row, so only the active ones are listed.
        static List<string> Buttons() => [.. Screens.GetUI("WonderCastleUI")!.GetElement("BtnInfo").Children
            .Where(static button => button.ActiveSelf).Select(static button => button.Name)];
    }

    [Fact]
    public void An_ally_who_leads_at_a_wonder_now_has_not_done_so_before()
    {
        GoHome();
        // This hour passes before the ally joins, so it belongs to the lord's record and has to
        // keep him first in the ranking that the ally asks for.
        Wait(Span.Hour);
        var ally = Join();
        Server.Console.Run("win " + Tower);
        Wait(60);
        var ranking = ally.Do("RankingAction.wonderHoldUserRank", "id", Tower).GetSubJsonTreeList("rank_list");
        Assert.Equal([TheLord.Name, ally.Player.Name], ranking.Take(2).Select(static row => row.GetString("name")));
    }

    [Fact]
    public void Whoever_leaves_his_alliance_holds_its_wonders_until_the_next_contest_only()
    {
        GoHome();
        Server.Console.Run("post 7");
        Server.Console.Run("win " + Bridge);
        Do(static cb => Actor.GetUnionController().QuitUnion(cb, 0));
        Assert.Equal(TheLord.Name, Holder(Tower));
        // Bridges have no contests.
        Assert.NotEqual(TheLord.Name, Holder(Bridge));
        // The first run begins a contest and the second ends it. Only then does the tower pass
        // from the lord who has left, whereas the bridge was lost at once.
        Server.Console.Run("contest " + Tower);
        Server.Console.Run("contest " + Tower);
        Assert.NotEqual(TheLord.Name, Holder(Tower));

        // Asks the server at each call, since a name kept on the client could be out of date.
        string Holder(string wonder) => Do(cb => WorldController.GetWonderView(2, int.Parse(wonder), cb))!.GetString("name");
    }

    [Fact]
    public void The_kings_of_a_kingdom_are_remembered_and_its_wonders_lead_to_the_map()
    {
        GoHome();
        Tap("UNION");
        Tap("UnionWonder");
        Assert.True(Reads("Throne of Crownmere") && Reads("Frostspire"));
        Tap(Tower + "/btn");
        // The world loads over several steps. The details are opened only when the castles show
        // and the clouds are gone.
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        UIWonderDetail.Show(2, 100);
        Settle();
        Tap("kings");
        Assert.True(Reads("King 4"));
    }

    [Fact]
    public void A_temple_gives_each_ally_a_gift_a_day()
    {
        GoIntoTheWorld();
        Server.Console.Run("join 90");
        Wait(5);
        Server.Console.Run("win 201");
        MakePeace();
        UIStrongestUnionWonder.Show();
        Settle();
        Tap("201/btn_reward");
        Assert.True(Screens.IsUIActive("TempleRewardUI"));
        Tap("btn");
        // The state is 0 once the gift is taken and 1 when one can be had again, which takes a
        // day.
        Assert.Equal(0, World.TempleRewardState("201"));
        AssertInStep();
        Wait(Span.Day);
        MakePeace();
        Assert.Equal(1, World.TempleRewardState("201"));

        // After the season nobody holds anything in the realm.
        Server.Console.Run("realm 90");
        Wait(5);
        Assert.DoesNotContain("201", Held());
        GoHome();
        UICastleBuildingIncrease.Show();
        Settle();
        Assert.True(Reads("Temple of Dawn"));

        // Gifts are given in peace, so a running contest, state 1, is ended. The first wait lets
        // the state reach the client and the second lets the change do so. It is needed again
        // after a day, when another contest may have begun.
        void MakePeace()
        {
            Wait(1);
            if (World.TempleState("201") == 1)
                Server.Console.Run("contest 201");
            Wait(1);
        }
    }

    [Fact]
    public void Nobody_is_offered_the_gifts_of_a_temple_any_more_that_others_have_taken()
    {
        var stranger = Join();
        stranger.Do("GroupAction.doQuit");
        GoHome();
        Server.Console.Run("join 90");
        Wait(5);
        Server.Console.Run("win 201");
        Settle();
        UITempleReward.Show("201", 1, 0, null);
        Settle();
        // The screen with the gifts is open already when the temple goes to the new alliance, so
        // it has to close by itself and say why.
        stranger.Do("GroupAction.create", "name", "Night Owls", "shortName", "OWL", "img", "BAN1", "lang", "en", "type", 0);
        Server.Console.Run("win 201");
        Settle();
        Step(1);
        Assert.Equal((false, "wonder_others"), (Screens.IsUIActive("TempleRewardUI"), Messages[^1]));
    }

    [Fact]
    public void The_guards_of_the_ancient_realms_wonders_bring_merit()
    {
        GoIntoTheWorld();
        Server.Console.Run("join 90");
        Wait(5);
        // Noted after joining the realm, so that only the fight with the guards can raise it.
        var merit = World.MilitaryScore;
        Attack("205");
        Assert.True(World.MilitaryScore > merit);
    }

    /// <summary>
    /// Reads the client's copy of what the whole alliance holds, whoever of its lords took it.
    /// </summary>
    static List<string> Held() => Player.GetSubJsonTreeList("group.wonder").ConvertAll(static wonder => wonder.GetString("wonderId"));

    /// <summary>
    /// Marches on a wonder and returns one second after the last of the lord's armies has arrived,
    /// so the fight is over for the caller. The world must be open already, and the army must
    /// really have left: Max throws on an empty queue.
    /// </summary>
    void Attack(string wonder, bool withHeroes = true)
    {
        GoTo(wonder);
        SendArmy("AttachBtn", withHeroes);
        Wait(World.marchQueueList.Max(static march => march.GetInt("eTime")) - Now + 1);
    }
}
