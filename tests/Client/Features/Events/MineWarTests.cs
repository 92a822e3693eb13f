/*
 * Plays the mine war through the game's client and checks the outcome on the map, in the lord's
 * own data and on the server. Enter starts a round from the console and moves the lord to the
 * mines, and MeetRival does so with a second lord who then takes the smeltery. March, Find and At
 * work on cells of that map, while Earn and Drill change the server's state directly. The order
 * counts: a round has to be started before anybody goes there, and marches succeed only after a
 * time of preparation has passed.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>The mine war: what armies do there, what it brings, and how it ends.</summary>
public sealed class MineWarTests : GameTest
{
    /// <summary>
    /// The k under which the mines are asked for, marched to and compared with the lord's own k.
    /// </summary>
    const int Mines = 92;

    /// <summary>
    /// xUnit builds the class anew for each test, so this command comes before each of them.
    /// </summary>
    public MineWarTests() : base(asVeteran: true, byDay: true) => Assert.Equal("", Server.Console.Run("mines calm"));

    /// <summary>
    /// Read from Player at each use, so that an assertion after a request sees what has come in
    /// since.
    /// </summary>
    static JsonTree War => Player.GetSubJsonTree("MineWarAction")!;

    static ActivityController Calendar => Actor.GetActivityController();

    /// <summary>Those at home, the best first.</summary>
    static List<string> Heroes => Actor.GetHeroController().GetBestLeaders();

    /// <summary>
    /// MeetRival sends its rival to the same 130 and 268, so both places have to change together.
    /// </summary>
    static JsonTree Smeltery => At(JsonTree.Create("x", 130, "y", 268));

    static WorldController World => Actor.GetWorldController();

    [Fact]
    public void Crystals_bring_rewards_a_place_and_a_line_in_the_records()
    {
        // There is no round 99: the refusal leaves the sign-up at 0 and is the first of those
        // counted below.
        Do(cb => Calendar.MineWarActionSign("99", cb));
        Assert.Equal(0, War.GetInt("sign_times_no"));
        Enter();

        // Nobody is paid for what he hasn't dug, or twice.
        Do(cb => Calendar.MineWarActionGetCollectReward("1", cb));
        Assert.Equal(2, Refused.Count);
        Earn("mineral_crystal", 1600);
        // The 1600 crystals pay for rewards 1 and 2 but not 3. The second try at 1 and the try at
        // 3 each add a refusal, which takes the count from 2 to 4.
        foreach (var (id, refusals) in new[] { ("1", 2), ("1", 3), ("2", 3), ("3", 4) })
        {
            Do(cb => Calendar.MineWarActionGetCollectReward(id, cb));
            Assert.Equal((id, refusals), (id, Refused.Count));
        }

        // Crystals from skills are kept under a key of their own, and the rank adds them up: 1600
        // + 20000 = 21600.
        Earn("mineral_crystal_by_skill", 20000);
        var own = Do(cb => Calendar.MineWarActionGetRankList("collect", War.GetString("war_no"), cb))!.GetSubJsonTree("myRankInfo")!;
        Assert.Equal((1, 21600), (own.GetInt("rank"), own.GetInt("num")));
        Server.Console.Run("mines end");
        Settle();
        var past = Do(Calendar.MineWarActionHistoryWarList)!.GetSubJsonTreeList("list")[0];
        Assert.Equal((War.GetInt("war_no"), 1, 21600), (past.GetInt("war_no"), past.GetInt("rank"), past.GetInt("collect_num")));
        Assert.Equal(1, Do(cb => Calendar.MineWarActionHistoryRankList(past.GetString("war_no"), cb))!.GetInt("myRank"));
    }

    [Fact]
    public void Heroes_dig_and_hunt_when_the_war_has_begun()
    {
        var heroes = Heroes.Take(2).ToList();
        GoIntoTheWorld();
        Enter();
        var mine = Find(MAP_TP.RES);
        // This comes too early on purpose. The refusal must leave the hero at home, as the same
        // one marches again below.
        March(mine, MARCH_TP.MARCH_TP_COLLECT, heroes[0]);
        Assert.Equal("The mine war is still being prepared.", Messages[^1]);
        // Lets the preparation run out, after which the same march is accepted.
        Wait(60);

        March(mine, MARCH_TP.MARCH_TP_COLLECT, heroes[0]);
        March(Find(MAP_TP.MONSTER_NEW), MARCH_TP.MARCH_TP_MONSTER_NEW, heroes[1]);
        Wait(60);
        Assert.Equal(TheLord.Key, At(mine).GetString("uid"));
        Assert.True(War.GetInt("mineral_exp") > 0);
        Assert.Equal("", Server.Console.Run("mines end"));
        Settle();
        // The end of the war has to bring both heroes back, the one who digs and the one who
        // hunted.
        Assert.True(heroes.TrueForAll(Actor.GetHeroController().IsFree));
    }

    /// <summary>Its lord sees what it brings, wherever he waits for it.</summary>
    [Fact]
    public void A_mine_that_was_dug_out_brings_a_reward_and_rests()
    {
        GoIntoTheWorld();
        Enter();
        Wait(60);
        var mine = Find(MAP_TP.RES);
        March(mine, MARCH_TP.MARCH_TP_COLLECT, Heroes[0]);
        Wait(60);
        GoHome();
        UIMiningAreaReward.Show(War);
        Settle();
        // The army has only begun to dig, so the open screen offers nothing yet.
        Assert.False(HasReward());
        // What he learns meanwhile makes them half as fast again.
        Earn("mineral_exp", 5000);
        Do(static cb => Calendar.MineWarActionSkillUpgrade("7", cb));
        var row = ConfigManager.GetConfig("mine_war_resource", $"13.{mine.GetInt("lv")}")!;
        // Amount by speed gives the seconds at the plain rate, and 1.5 shortens them for the
        // skill: 3000 at 10 a second would take 300, and so 200. The cast cuts off a fraction.
        Wait((int)(row.GetInt("num") / row.GetInt("spd_collect") / 1.5));
        Assert.True(HasReward());
        Screens.CloseUI("MiningAreaRewardUI");
        GoIntoTheWorld();
        Assert.Equal(row.GetInt("num"), War.GetInt("mineral_crystal_by_collecting"));
        Assert.True(At(mine).GetInt("info.recoveryTime") > Now);
        AssertInStep();

        // Looks only at the first row, and needs the screen to be open.
        static bool HasReward() =>
            Screens.GetUI("MiningAreaRewardUI")!.GetWidget<XList>("pickList")[0].gameObject.GetElement("ReceiveBtn").Active;
    }

    [Fact]
    public void A_lure_stays_in_the_bag_since_no_lair_would_come_to_the_mines()
    {
        Enter();
        Give("LURE1", 1);
        var lures = TheLord.Count("LURE1");
        // The lord has to be at the mines already, for the same request calls a lair elsewhere. No
        // answer and an unchanged count show that the lure wasn't spent.
        Assert.Null(Do(static cb => Game.Activities.RequestCallActivityLair("LURE1", cb)));
        Assert.Equal(lures, TheLord.Count("LURE1"));
    }

    [Fact]
    public void What_has_burst_out_of_a_mine_is_fetched_without_an_army()
    {
        GoIntoTheWorld();
        Enter();
        Wait(60);
        Assert.Equal("", Server.Console.Run("mines burst"));
        Settle();
        var mine = Find(MAP_TP.RES);
        // Without heroes March sends no formation at all, which is what this kind of march is
        // tested for.
        March(mine, MARCH_TP.MARCH_TP_MINE_MINERAL);
        Wait(60);
        Assert.True(War.GetInt("mineral_crystal") > 0);
        // The task data is a text that holds JSON itself, so it is parsed before its inner value
        // can be read. At asks for the cell again, since the one found earlier tells of the time
        // before the march.
        Assert.Equal(0, JsonTree.Parse(At(mine).GetString("info.taskData"))!.GetInt("data.1"));
    }

    [Fact]
    public void Whoever_holds_the_smeltery_earns_crystals_until_the_war_ends()
    {
        GoIntoTheWorld();
        Enter();
        // The smeltery opens later than the mines: 300 seconds here, where 60 are enough to dig.
        Wait(300);
        Assert.Equal(1, Smeltery.GetInt("info.state"));
        March(Smeltery, MARCH_TP.MARCH_TP_ATK_PLAYER, Heroes[0]);
        Wait(300);
        Assert.Equal(TheLord.Key, Smeltery.GetString("uid"));
        UIMiningAreaReward.Show(War);
        Settle();
        var crystals = Text("ownPick");
        Wait(10);
        // The screen stays open over the wait, so the text has to change by itself while he holds
        // the place.
        Assert.NotEqual(crystals, Text("ownPick"));
        Screens.CloseUI("MiningAreaRewardUI");
        var holders = Do(static cb => Calendar.MineWarActionGetRankList("hold_time", War.GetString("war_no"), cb))!;
        Assert.True(holders.GetInt("myRankInfo.rank") > 0);
        Assert.Equal("", Server.Console.Run("mines end"));
        Settle();
        Assert.True(War.GetInt("mineral_crystal") > 0);
        // Compares the server's word on where he is. On the client he stays until he has closed
        // the ranks, as the test by taps shows.
        Assert.NotEqual(Mines, Truth.GetInt("lord.k"));
    }

    [Fact]
    public void A_scout_tells_of_a_smeltery_that_a_rival_holds()
    {
        MeetRival();
        March(Smeltery, MARCH_TP.MARCH_TP_SCOUT);
        Assert.Empty(Refused);
        // Counted after the first scout has left, so that only what the taps below cost is
        // measured. Two taps may take the price just once.
        var gold = TheLord.Count("G");
        UIMiningAreaSmeltery.Show(Smeltery);
        Settle();
        Tap("ScoutBtn");
        Assert.NotEqual("00:00:00", Text("ScoutTime"));
        Tap("ScoutBtn");
        Wait(300);
        Assert.Equal(gold - ConfigManager.rules.GetInt("wonder_consume"), TheLord.Count("G"));
    }

    [Fact]
    public void An_army_takes_the_smeltery_from_a_rival_and_gives_it_up()
    {
        MeetRival();
        UIMiningAreaSmeltery.Show(Smeltery);
        Settle();
        Tap("AttachBtn");
        // Soldiers come without heroes too, but not so many.
        var without = Text("allSoldierCountLbl");
        Tap("SelectHero");
        Tap("SureBtn");
        var with = Text("allSoldierCountLbl");
        Assert.NotEqual(without, with);
        Tap("BattleBtn");
        Settle();
        // The screen shows a shortened number, so the sum of the soldiers who march is put into
        // the same form before the two are compared.
        Assert.Equal(with, XUtil.ToFormatString(World.GetShowMarchQueueList()[0].GetSubJsonTreeList("formation.soldier")
            .Sum(static kind => kind.GetInt("v")), 1));
        Wait(300);
        Assert.Equal(TheLord.Key, Smeltery.GetString("uid"));

        UIMiningAreaSmeltery.Show(Smeltery);
        Tap("ReturnBtn");
        Wait(300);
        // Nobody holds the smeltery once the army has been called back, and it doesn't fall to the
        // rival again.
        Assert.Equal("", Smeltery.GetString("uid"));
    }

    [Fact]
    public void Beaten_heroes_rest_until_a_skill_heals_them()
    {
        var rival = MeetRival();
        // The barracks are poor only while the army sets out. Their level is put back before it
        // arrives, so nothing later in the test is played with weak soldiers.
        var level = Drill(TheLord, 1);
        March(Smeltery, MARCH_TP.MARCH_TP_ATK_PLAYER, [.. Heroes]);
        Drill(TheLord, level);
        // One second past the arrival, so that the battle has been fought.
        Wait(World.GetShowMarchQueueList()[0].GetInt("eTime") - Now + 1);
        Assert.Equal(rival.Player.Key, Smeltery.GetString("uid"));
        var heroes = Actor.GetHeroController();
        var beaten = War.GetSubJsonTree("hero_injury_cd")!.GetKeys();
        Assert.Contains(beaten, heroes.IsInjured);
        Earn("mineral_exp", 600);
        // The 600 pay for skill 6 and leave too little for skill 5, whose refusal is the first of
        // two.
        foreach (var (skill, refusals) in new[] { ("6", 0), ("5", 1) })
        {
            Do(cb => Calendar.MineWarActionSkillUpgrade(skill, cb));
            Assert.Equal(refusals, Refused.Count);
        }
        Do(cb => Calendar.MineWarActionSkillUse("6", cb));
        Assert.DoesNotContain(beaten, heroes.IsInjured);
        // A second use right after the first is refused, and the crystals by skill stay at 100.
        Do(cb => Calendar.MineWarActionSkillUse("6", cb));
        Assert.Equal((2, 100), (Refused.Count, War.GetInt("mineral_crystal_by_skill")));
    }

    [Fact]
    public void A_lord_signs_up_fights_and_comes_home_by_taps()
    {
        // From abroad he may sign up too, but hears that his city has to come home first.
        GoHome();
        Server.Console.Run("join 90");
        Wait(5);
        GoHome();
        Tap("MINE_WAR");
        Tap("SignUpBtn");
        Tap("OkBtn");
        Assert.Equal("word_noChoice", Messages[^1]);
        Tap("12/Btn01");
        Tap("OkBtn");
        // The choice alone signs nobody up: the sign-up stays at 0 until the question that follows
        // is answered with OK.
        Assert.Equal(0, War.GetInt("sign_times_no"));
        Tap("OK");
        Assert.Equal(12, War.GetInt("sign_times_no"));
        Assert.True(Reads("You are signed up"));
        Tap("ChangeSignUpBtn");
        // Round 12 is still chosen, so confirming it again is turned down with a message.
        Tap("OkBtn");
        Assert.Equal("dailyDealChoosen", Messages[^1]);
        Tap("Close");
        Tap("Close");

        Server.Console.Run("realm 90");
        Wait(5);
        GoHome();
        Assert.Equal("", Server.Console.Run("mines start"));
        Settle();
        StepUntil(static () => !Screens.IsUIActive("MiningAreaMessageBox"), "The word that the round has begun stays.");
        Tap("MINE_WAR");
        Tap("EnterBattleBtn");
        Tap("OK");
        StepUntil(static () => Screens.IsUIActive("MiningAreaGuideUI"), "The guide doesn't show.");
        Assert.Equal((Mines, "mine_war_map_7"), (Player.GetInt("k"), MapMgr.GetMapName()));
        Tap("Close");

        Assert.Equal("", Server.Console.Run("mines end"));
        Settle();
        // The end of the war shows the ranks first, and the client leaves the mines only with the
        // last OkBtn.
        Assert.Equal(Mines, Player.GetInt("k"));
        Tap("RankBtn");
        Tap("2");
        Tap("Close");
        Tap("OkBtn");
        Assert.NotEqual(Mines, Player.GetInt("k"));
    }

    [Fact]
    public void Whoever_stays_is_called_to_the_round_of_the_next_day_too()
    {
        for (var day = 1; day <= 2; day++)
        {
            GoHome();
            Do(cb => Calendar.MineWarActionSign("12", cb));
            // One second past the start. The time is read anew on each day, after he has signed
            // up.
            Wait(War.GetInt("times_list.12.times_start_time") - Now + 1);
            StepUntil(static () => Screens.IsUIActive("MiningAreaMessageBox"), $"Nobody calls him on day {day}.");
            Step(1);
            Tap("OkBtn");
            Assert.True(Screens.GetUI("MiningAreaUI")!.GetElement("EnterBattleBtn").Active);
            // Goes past midnight by 20 seconds, so that the second pass signs up on a new day.
            Wait(TimeMgr.instance.GetNextDayStartTimeStamp() - Now + 20);
        }
    }

    /// <summary>Lets a round begin and goes there.</summary>
    void Enter()
    {
        Assert.Equal("", Server.Console.Run("mines start"));
        Settle();
        Do(cb => World.MoveToMineWar(War.GetInt("matching_kid"), cb));
        Step(2);
        Settle();
        // Checks against the server that he has arrived, and that the round he joined is the one
        // he is signed up for.
        Assert.Equal((Mines, War.GetInt("sign_times_no")), (Truth.GetInt("lord.k"), War.GetInt("join_times_no")));
    }

    /// <summary>Goes to the mines, where somebody has taken the smeltery.</summary>
    OtherLord MeetRival()
    {
        // The rival joins the game before the round starts, and enters the mines by a message of
        // his own because he has no client here. The first wait of 300 seconds lets the smeltery
        // open, and the second lets his army arrive and win.
        GoIntoTheWorld();
        var rival = Join();
        Enter();
        rival.Say(ZemMsgNo.REQ_MINE_WAR_JOIN, "k", Mines);
        Wait(300);
        rival.Say(ZemMsgNo.REQ_MARCH_OUT, "k", Mines, "x", 130, "y", 268, "tp", (int)MARCH_TP.MARCH_TP_ATK_PLAYER);
        Wait(300);
        Assert.Equal(rival.Player.Key, Smeltery.GetString("uid"));
        return rival;
    }

    /// <summary>His barracks decide how good a lord's soldiers are.</summary>
    int Drill(Player lord, int level)
    {
        // Returns the old level, so that a caller can put it back. It is set inside the server's
        // turn, and changes only the first building of the four kinds, not each of them.
        var before = 0;
        Server.InTurn(() =>
        {
            // A lord without any of these buildings would make the test fail here.
            var barracks = Server.Players.Take(lord).State.GetSubJsonTreeList("maincity.building_list")
                .Find(static building => building.GetString("build_id") is "B7" or "B8" or "B9" or "B10")!;
            (before, barracks["build_lv"]) = (barracks.GetInt("build_lv"), level);
        });
        return before;
    }

    /// <summary>
    /// Adds to what is there instead of replacing it, and serves for experience as well as
    /// crystals, depending on the key.
    /// </summary>
    void Earn(string what, int crystals) =>
        Server.InTurn(() => Server.Players.Take(TheLord).Notes.AddInt64("events.MINE_WAR.war." + what, crystals));

    /// <summary>
    /// Takes only the place from the cell it is given, so an old cell is enough to read the present
    /// one.
    /// </summary>
    static JsonTree At(JsonTree cell) => World.GetMapGridData(Mines, cell.GetInt("x"), cell.GetInt("y"))!;

    /// <summary>The nearest of a kind.</summary>
    static JsonTree Find(MAP_TP kind) => MapCells.Footprint(Player.GetInt("x"), Player.GetInt("y"), 30)
        .Select(static cell => World.GetMapGridData(Mines, cell.X, cell.Y)).First(cell => cell?.GetInt("tp") == (int)kind)!;

    /// <summary>
    /// Only sends the army off. The caller has to wait until it arrives, and a refused march shows
    /// in Messages or Refused.
    /// </summary>
    void March(JsonTree cell, MARCH_TP kind, params string[] heroes)
    {
        // Null stands for an army without heroes, where an empty list would be a formation with
        // nobody in it.
        World.ReqMarchOut(new(Mines, cell.GetInt("x"), cell.GetInt("y"), kind)
        {
            Formation = heroes.Length == 0 ? null
                : JsonTree.Create("hero", heroes.Select(static hero => JsonTree.Create("k", hero, "v", "0")).ToList()),
        });
        Settle();
    }
}
