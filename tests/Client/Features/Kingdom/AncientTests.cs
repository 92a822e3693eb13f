/*
 * Follows a veteran lord through a season of the ancient realm: entering and leaving, honour,
 * alliances, rebuilding, the fort and bridges, and the great events. Console commands such as
 * "join 90" and "events ANCIENT end" bring the season to the wanted point, and a Wait lets the
 * game catch up before anything is read. Deeds are reported with Tell and count for the realm only
 * while the lord is there, so he must join first. The helpers at the end read values afresh on
 * each use, so a value to compare with has to be kept in a variable beforehand.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A lord in a season of the ancient realm.</summary>
public sealed class AncientTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_lord_moves_to_the_realm_wins_honour_there_and_comes_home_when_the_season_ends()
    {
        // Kept before the journey, since lord.k changes to the realm and the way home is checked
        // against it.
        var home = Player.GetInt("lord.k");
        GoHome();
        // What is done at home brings none.
        Tell<RealmSeasons>(Deed.MonsterLevel, 1, "5");
        Assert.Equal(0, Player.GetInt("ancientView.honorView.person_honor") - Honor);
        Tap("ANCIENT2");
        Tap("btn_goto");
        Tap("Enter");
        Confirm();
        Wait(5);
        Assert.True(WorldMap.IsInAncientKingdom());
        Assert.Equal(home, WorldMap.GetHomeKid());
        // He has to land on the island that the realm has assigned to his home kingdom, found here
        // from his coordinates.
        Assert.Equal(Player.GetInt($"ancientView.kids.{home}"),
            MapMgr.instance.GetIslandId(Player.GetInt("lord.x"), Player.GetInt("lord.y")));
        var before = Honor;
        Tell<RealmSeasons>(Deed.MonsterLevel, 1, "5");
        // One monster of level 5 is worth 50 honour once he is in the realm.
        Assert.Equal(before + 50, Honor);

        GoHome();
        Tap("ANCIENT2");
        // The button to return is offered because he is in the realm.
        Assert.True(Screens.GetUI("AncientExplainUI")!.GetElement("btn_return").Active);
        Tap("list/view/rows/2");
        var coins = Bag.GetItemCount("ACOIN");
        Tap("rows/0/TakeBtn");
        Assert.Equal(coins + 20, Bag.GetItemCount("ACOIN"));
        Tap("BtnGetAll");
        // The single button gave 20 coins; the one for everything adds 40 and 60 but not the 20
        // again, which makes 120 in total.
        Assert.Equal(coins + 20 + 40 + 60, Bag.GetItemCount("ACOIN"));
        // The request is sent without the window, so the refusal has to come from the server's own
        // rule and not from a hidden button.
        Do(static cb => Ask("AncientAction.getHonorReward", JsonTree.Create("task_id", "101"), cb));
        Assert.Equal("msg_code_1", Refused[^1]);
        AssertInStep();

        Server.Console.Run("events ANCIENT end");
        Wait(5);
        Assert.Equal((home, false), (Player.GetInt("lord.k"), WorldMap.IsOpenAncient()));
        // Honour, task time and war value belong to a season and must read 0 once it is over.
        Assert.Equal((0, 0, 0), (Honor, WorldMap.GetAncientTaskEndTime(), WorldMap.GetHonorWarValue("102")));
        var mails = $"{Mails()}";
        Assert.Contains("ancient_honor_place", mails);
        Assert.Contains("ancient_left", mails);
        // The ranking of a past season can still be looked up, by the start time that the history
        // keeps.
        Assert.NotEmpty(Do(static cb => Ask("AncientAction.getPointRankData",
            JsonTree.Create("start_time", Player.GetInt("ancientView.history_time_list.1.start_time")), cb))!.GetSubJsonTreeList("list"));
    }

    [Fact]
    public void What_a_lord_has_fetched_in_a_season_waits_again_in_the_next()
    {
        Do(static cb => WorldMap.RequestHornorReward("101", cb));
        // The flag is 1 for a reward that has been fetched and returns to 0 with the end of the
        // season, as checked below.
        Assert.Equal(1, WorldMap.GetHonorWarFn("101"));
        Server.Console.Run("events ANCIENT end");
        Wait(5);
        Assert.Equal(0, WorldMap.GetHonorWarFn("101"));
    }

    [Fact]
    public void Whoever_leaves_on_its_last_day_has_his_share_of_what_his_alliance_has_won_and_none_of_what_others_have()
    {
        Wait(5 * Span.Day + Span.Hour);
        // No prize has come before the end, so the one counted later stems from it.
        Assert.Equal(0, Prizes());
        // He changes his alliance just before the end. Exactly one prize afterwards means that the
        // earlier alliance's victory still counts for him and the new one's doesn't.
        Server.Console.Run("expel");
        Do(static cb => Ask("GroupAction.join", JsonTree.Create("gid", "102"), cb));
        Server.Console.Run("events ANCIENT end");
        Wait(5);
        Assert.Contains("ancient_side_1", $"{Mails()}");
        Assert.Equal(1, Prizes());

        // Both kinds of mail may be there, so the prizes are told apart by the key of their
        // preview.
        int Prizes() => Mails().Rows.Count(static mail => mail.Row.GetString("preview2.key") == "ancient_side_2");
    }

    [Fact]
    public void The_alliances_of_his_kingdom_also_take_a_lord_who_is_in_the_realm()
    {
        Server.Console.Run("expel");
        Server.Console.Run("join 90");
        Wait(2);
        // He must be without an alliance first, or joining would prove nothing.
        Assert.False(Game.Alliance.isJoinUnion);
        Do(static cb => Ask("GroupAction.join", JsonTree.Create("gid", "102"), cb));
        Assert.Empty(Refused);
    }

    [Fact]
    public void A_lord_who_is_in_the_realm_still_finds_what_belongs_to_his_kingdom()
    {
        Server.Console.Run("join 90");
        Wait(2);
        UIStrongestUnionWonder.Show();
        Settle();
        // The throne shown is that of kingdom 2, his home, although lord.k now names the realm.
        Assert.Equal("#2 Throne of Crownmere ", Text("100/name"));
        Screens.CloseUI("StrongestUnionWonderUI_new_map");
        UIKingdomRank.Show("World", "26");
        Settle();
        // The mark on the first row shows that the ranking compares with his home and not with the
        // place where he is.
        Assert.True(Screens.GetUI("KingdomRankUI")!.GetWidget<XList>("KingdomList")[0].gameObject.GetElement("Own").ActiveSelf);
        // Names from other kingdoms have a mark, and his neighbours at home none.
        UIArmsRace.Show();
        Settle();
        Assert.False(Reads($"#{WorldMap.GetHomeKid()}"));
    }

    [Fact]
    public void Whoever_wants_to_leave_the_realm_early_needs_a_wind()
    {
        var home = Player.GetInt("lord.k");
        Server.Console.Run("join 90");
        Wait(2);
        Give("TRANSFER_RANDOM", 2);
        // Counted after the gift, so that the check below sees only the one wind that the return
        // costs.
        var winds = Bag.GetItemCount("TRANSFER_RANDOM");
        UIAncientExplain.ShowUI();
        Settle();
        Tap("btn_return");
        Tap("ResetBtn");
        Wait(2);
        Assert.Equal((home, winds - 1), (Player.GetInt("lord.k"), Bag.GetItemCount("TRANSFER_RANDOM")));
    }

    /// <summary>What a lord knows of the next season, by the hours until it begins.</summary>
    [Theory]
    [InlineData(150, false, false, 0)]
    [InlineData(110, true, false, 1)]
    [InlineData(40, true, false, 2)]
    [InlineData(12, false, true, 0)]
    public void A_season_is_announced_and_then_prepared(int hours, bool isAnnounced, bool isPrepared, int borders)
    {
        // The veteran starts within a season, so it has to end before the time to the next can be
        // measured. For 110 hours the wait is 432 - 110 = 322 hours.
        Server.Console.Run("events ANCIENT end");
        // There are eighteen days between two seasons.
        Wait(18 * Span.Day - hours * Span.Hour);
        // A new login makes the game learn the times that hold after the long wait.
        LogIn();
        // The announcement stops where the preparation begins, so both are never true in these
        // rows. The last number rises from 1 to 2 as the season draws nearer and is 0 outside the
        // announcement.
        Assert.Equal((isAnnounced, isPrepared, false, borders),
            (WorldMap.IsAncientNoticeTime(), WorldMap.IsAncientPreparationPeriod(), WorldMap.IsOpenAncient(),
                Servers.IsAncientNoticeTime(Player.GetInt("lord.k"))));
        UIAncientExplain.ShowUI();
        Settle();
        // The label is hidden only at 12 hours, when the preparation runs. At 150 hours it shows
        // although nothing is announced yet.
        Assert.Equal(isAnnounced || !isPrepared, Screens.GetUI("AncientExplainUI")!.GetElement("label_coming_soon").Active);
    }

    [Fact]
    public void Gifts_rebuild_the_realm_stage_by_stage_and_strengthen_those_who_are_there()
    {
        Server.Console.Run("rebuild 1");
        Server.Console.Run("join 90");
        Wait(2);
        Assert.Equal(0, Buffs.GetBuffValue("10_spd_march") - Speed, 3);
        UIAncientKingdomRebuild.ShowUI();
        Settle();
        var grain = Player.GetInt64("user_info.score.R");
        var hammers = Bag.GetItemCount("HAMMER");
        // The speed of the first stage is kept, as the second one is measured against it.
        var speed = Speed;
        Tap("btn_build");
        // The stage changes while the window still offers gifts for the old one. Such a gift must
        // be refused, or it would be paid for a stage that is over.
        Server.Console.Run("rebuild 2");
        Tap("use");
        Assert.Equal("donate_stage_over", Refused[^1]);
        Server.Console.Run("rebuild 1");
        // The window is shown again after the return to the first stage, so that it offers that
        // stage's gifts.
        UIAncientKingdomRebuild.ShowUI();
        Settle();
        Tap("R/vb");
        Tap("btn_build");
        // Twenty gifts of 20,000 grain are proposed together, which makes 400,000.
        Assert.Equal("400,000", Text("resNeed"));
        Tap("use");
        // The twenty gifts bring 100 hammers, five for each, and use up what he may give, so the
        // next attempt ends in a message.
        Assert.Equal((grain - 20 * 20000, hammers + 100, 0),
            (Player.GetInt64("user_info.score.R"), Bag.GetItemCount("HAMMER"), Player.GetInt("ancientView.donateView.donateNum")));
        Tap("btn_build");
        Assert.Equal("p_limit", Messages[^1]);
        AssertInStep();

        Server.Console.Run("rebuild 2");
        Wait(2);
        // The second stage adds 0.05 to the marching speed; the tolerance allows for the rounding
        // of floats.
        Assert.Equal(speed + 0.05f, Speed, 0.0005f);
        Assert.Equal("GHOST", WorldMap.GetMonsterCfgForState(1, 3)?.GetString("reward_show.0"));
        var ghosts = Bag.GetAllKindsItemCount("GHOST");
        Tell<RealmSeasons>(Deed.MonsterLevel, 1, "1");
        // The ghosts that the monster's entry shows must really arrive: one monster of level 1
        // brings two.
        Assert.Equal(ghosts + 2, Bag.GetAllKindsItemCount("GHOST"));

        // The next stage asks for gold, which no monster has.
        Server.Console.Run("rebuild 3");
        Wait(2);
        var monster = WorldMap.GetMonsterCfgForState(1, 3)!;
        Assert.Equal(("R", 5), (monster.GetString("reward_show.0"), monster.GetInt("reward.MAT_LEATHER3")));
    }

    [Fact]
    public void Whoever_holds_the_fort_colours_the_land_of_his_kingdom_once()
    {
        GoIntoTheWorld();
        Server.Console.Run("join 90");
        Wait(5);
        Server.Console.Run("win 205");
        Server.Console.Run("rebuild 3");
        Open();
        Tap("btnSelect");
        // In the third stage holding the fort is not enough: the choice ends in a message. The
        // same steps succeed in the fourth.
        Assert.Equal("chose_color_tips2", Messages[^1]);
        Server.Console.Run("rebuild 4");
        Open();
        Tap("btnSelect");
        Tap("btn_ok");
        var color = Player.GetString("ancientView.colorId");
        // "0" stands for no colour chosen, so any other value shows that the choice was taken.
        Assert.NotEqual("0", color);
        // All see it: on the map, where the fort now belongs to no stranger, and on the mini map.
        var land = WorldMap.territoryDic[MapCells.Key(90, Fort.X, Fort.Y)];
        Assert.Equal((color, Player.GetInt("ancientView.kid")), (land.info[land.flagId].colorId, land.info[land.flagId].gKid));
        // This request calls back without a result, so an empty one is handed on to let Do finish.
        Do(static cb => WorldMap.ReqGetKingdomFlagList(90, 0, () => cb(new())));
        Assert.Equal(color, WorldMap.miniWorldData.GetString($"groupList.{Player.GetString("group.gid")}.colorId"));
        Open();
        Assert.Equal(Localization.Get("color_territory_chosen"), Text("ColorText"));
        // The window no longer offers the choice, so a second colour is asked for directly; the
        // server has to refuse it too.
        Do(static cb => WorldMap.SetTerritoryColor(90, Fort.X, Fort.Y, "9", cb));
        Assert.Equal("msg_code_1", Refused[^1]);

        void Open()
        {
            // An open window is closed first so that it is built anew from the present stage and
            // owner.
            Screens.CloseUI("WonderCastleUI");
            UIWonderCastle.Show(JsonTree.Create("k", 90, "x", Fort.X, "y", Fort.Y));
            Settle();
        }
    }

    [Theory]
    [InlineData("WonderCastleUI", false)]
    [InlineData("AncientWonderUI", true)]
    public void Only_the_older_window_lets_armies_go_to_a_bridge_that_is_open_for_others(string window, bool isOpen)
    {
        GoIntoTheWorld();
        Server.Console.Run("join 90");
        Wait(5);
        var kingdoms = WorldMap.GetAncientKingdomKids()!;
        // Any kingdom but his own serves as the owner, so that the bridge counts as one of others.
        var others = kingdoms.GetKeys().First(static k => k != $"{WorldMap.GetSourceKidInAncient()}");
        // The table is replaced by a single bridge of that kingdom, which makes the case
        // independent of the real map. It is loaded again at the end, because later tests would
        // otherwise meet the changed table.
        ConfigManager.GetConfig("ancient_wonder_coordinate")!.Replace(JsonTree.Create("221",
            JsonTree.Create("type", (int)WonderType.CheckPoint, "belong_birth_area", kingdoms.GetInt(others))));
        // The bridge is still within its first period, which ends 600 seconds from now. Both
        // windows get the same data, so a difference in the button comes from the window itself.
        var bridge = JsonTree.Create("id", "221", "type", (int)WonderType.CheckPoint, "state", 1, "semiOpenET", Now + 600);
        Screens.ShowUI(window, JsonTree.Create("k", 90, "detail", JsonTree.Create("k", 90, "mapWonderDetail", bridge)));
        Settle();
        Assert.Equal(isOpen, Screens.FindUI(window)!.GetElement("AttachBtn").ActiveSelf);
        ConfigManager.ReloadConfig("ancient_wonder_coordinate");
    }

    [Fact]
    public void In_the_first_days_only_their_own_kingdom_takes_and_crosses_the_bridges_of_its_land()
    {
        // A season that has just begun is needed, since the restriction holds only in its first
        // days.
        Server.Console.Run("events ANCIENT end");
        Server.Console.Run("events ANCIENT start");
        GoIntoTheWorld();
        Server.Console.Run("join 90");
        Wait(5);
        var areas = WorldMap.GetAncientKingdomKids()!;
        var own = areas.GetInt($"{WorldMap.GetSourceKidInAncient()}");
        // Only bridges with a birth area belong to a kingdom's land; the others are free from the
        // start.
        var bridges = ConfigManager.GetConfig("ancient_wonder_coordinate")!.GetKeys()
            .FindAll(id => WorldController.GetAncientCfg(id)!.GetInt("belong_birth_area") > 0);
        var (ours, theirs) = (bridges.First(IsOurs), bridges.First(id => !IsOurs(id)));
        // 1 is a bridge of his own land, 2 one of another's, and 0 one without restriction, such
        // as 229.
        Assert.Equal((1, 2, 0),
            (WorldMap.BridgeSemiState(ours, 0), WorldMap.BridgeSemiState(theirs, 0), WorldMap.BridgeSemiState("229", 0)));
        Assert.Equal((1, 0), (Scouts(ours), Scouts(theirs)));

        Wait(2 * Span.Day);
        // After two days both read 0, and the scout that was held back before can leave.
        Assert.Equal((0, 0), (WorldMap.BridgeSemiState(ours, 0), WorldMap.BridgeSemiState(theirs, 0)));
        Assert.Equal(1, Scouts(theirs));

        bool IsOurs(string id) => WorldController.GetAncientCfg(id)!.GetInt("belong_birth_area") == own;
        int Scouts(string id)
        {
            var bridge = WorldController.GetAncientCfg(id)!;
            // Only the growth of the queue counts, so marches that are already under way don't
            // disturb the result. A march that is not allowed leaves the difference at 0.
            var before = WorldMap.marchQueueList.Count;
            WorldMap.ReqMarchOut(new(90, bridge.GetInt("pos.x"), bridge.GetInt("pos.y"), MARCH_TP.MARCH_TP_SCOUT));
            Wait(1);
            return WorldMap.marchQueueList.Count - before;
        }
    }

    static (int X, int Y) Fort => WorldController.GetWonderCfg("205") is { } row ? (row.GetInt("pos.x"), row.GetInt("pos.y")) : default;

    [Fact]
    public void Great_events_follow_each_other_and_reward_only_who_has_reached_their_goal()
    {
        HuntInNewSeason();
        // Event 1 is running at 2 and has counted the 20 monsters, while event 3 still waits at 4.
        // Three days later event 3 has moved on to 2, and the first two stand at 5.
        Assert.Equal((2, 20, 4), (State("1"), View().GetInt("1.num"), State("3")));
        Wait(3 * Span.Day);
        Assert.Equal((5, 5, 2), (State("1"), State("2"), State("3")));
        UIAncientBigEvent.ShowUI();
        Settle();
        Tap("rows/0/btn_reward");
        // Fetching the reward turns the state of the event into 1.
        Assert.Equal(1, Player.GetInt("ancientView.eventsView.1.fn"));
        Tap("rows/0/btn_rank");
        Assert.True(Screens.IsUIActive("RankUI"));
        Do(static cb => Ask("AncientAction.getEventsReward", JsonTree.Create("task_id", "7"), cb));
        Assert.Equal("msg_code_1", Refused[^1]);
    }

    [Fact]
    public void Whoever_looks_at_the_great_events_sees_what_is_done_for_them_meanwhile()
    {
        HuntInNewSeason();
        UIAncientBigEvent.ShowUI();
        Settle();
        // The text is kept before the new deeds. The window isn't opened again, so it has to renew
        // itself within the 25 seconds.
        var done = Text("rows/0/label_event_num");
        Tell<RealmSeasons>(Deed.MonsterLevel, 20, "4");
        Wait(25);
        Assert.NotEqual(done, Text("rows/0/label_event_num"));
    }

    /// <summary>Whatever they do on the days after.</summary>
    [Fact]
    public void A_place_among_all_lords_is_that_of_the_last_moment_of_a_great_event()
    {
        HuntInNewSeason();
        Wait(View().GetInt("6.endTime") - Now);
        // The end is read again after the long wait, so this one covers only what is left, and one
        // second more takes it past the end.
        Wait(View().GetInt("6.endTime") - Now + 1);
        var place = View().GetInt("6.num");
        Wait(20 * Span.Hour);
        // Nine hundred monsters of level 5 would surely move a place that still counted, so an
        // unchanged place shows that it is fixed.
        Tell<RealmSeasons>(Deed.MonsterLevel, 900, "5");
        Assert.Equal(place, View().GetInt("6.num"));
    }

    [Fact]
    public void A_kingdom_keeps_the_colour_that_it_has_taken()
    {
        Server.Console.Run("events ANCIENT end");
        Server.Console.Run("events ANCIENT start");
        var taken = new Dictionary<string, string>();
        Wait(60 * Span.Hour);
        // Nine looks, five hours apart, run from 65 to 105 hours after the start and would show a
        // colour that changes between them.
        for (var look = 0; look < 9; look++)
        {
            Wait(5 * Span.Hour);
            // In the end he goes to live in one of the others.
            if (look == 8)
                MoveTo(4);
            foreach (var one in Do(static cb => WorldMap.RequestAncientDonateViewData(cb))!.GetSubJsonTreeList("territoryColor"))
            {
                var (kingdom, colour) = (one.GetString("v"), one.GetString("k"));
                // A kingdom seen for the first time is compared with its own colour and passes;
                // from then on the colour kept for it must match.
                Assert.Equal(colour, taken.GetValueOrDefault(kingdom, colour));
                taken[kingdom] = colour;
            }
        }
        // Six different colours must be known in the end. Two kingdoms with the same colour would
        // count once and fail here.
        Assert.Equal(6, taken.Values.Distinct().Count());

        void MoveTo(int k)
        {
            Server.Console.Run("expel");
            Actor.GetComponent<ZemSocketController>()!.SendMsg(ZemMsgNo.REQ_MOVE_CITY_FIXED_POS_K,
                JsonTree.Create("k", k, "x", 90, "y", 176, "itemId", "TRANSFER_IMMIGRANT"));
            Settle();
            // The move must have taken place on the server, or the last look would only repeat the
            // ones before.
            Assert.Equal(k, Truth.GetInt("lord.k"));
        }
    }

    /// <summary>Lets a season begin and does what its first great event asks for.</summary>
    void HuntInNewSeason()
    {
        Server.Console.Run("events ANCIENT end");
        Server.Console.Run("events ANCIENT start");
        // He joins after the start and before the hunt, because deeds done at home don't count for
        // the realm.
        Server.Console.Run("join 90");
        Wait(2);
        Tell<RealmSeasons>(Deed.MonsterLevel, 20, "4");
    }

    int Honor => Player.GetInt("ancientView.honorView.person_honor");

    static float Speed => Buffs.GetBuffValue("10_spd_march");

    /// <summary>
    /// Each use sends a new request, so two reads in one assertion may differ if time passes
    /// between them.
    /// </summary>
    JsonTree View() => Do(static cb => WorldMap.RequestAncientBigEventData(cb))!;

    int State(string id) => View().GetInt(id + ".fn");

    /// <summary>
    /// The question doesn't come in every case, so a missing box is no failure.
    /// </summary>
    void Confirm()
    {
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
    }
}
