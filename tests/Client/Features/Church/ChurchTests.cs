/*
 * Follows fallen soldiers through the church: for a day they can be revived from the emergency
 * room, and after that only their souls can be called back. Begin sets up the city with its
 * soldiers, Fall strikes some of them down by a console command, and Open shows the church, so
 * they are called in that order. Water is mostly set by hand, which makes the affordable numbers
 * exact. Results are read from City and the labels on the client, and from Truth for the server.
 */
namespace Crownmere.Tests;

/// <summary>Soldiers who fell, and the ways back.</summary>
public sealed class ChurchTests : GameTest
{
    const string Place = "8";

    /// <summary>
    /// An S11 takes 3 water and an S1 takes 1, so all take 40 * 3 + 300 = 420. With 250, the 40 S11
    /// use up 120 and the other 130 save as many S1.
    /// </summary>
    [Fact]
    public void The_fallen_are_saved_in_time_or_called_back_by_their_souls()
    {
        Begin(castle: 14);
        Fall("S11 40");
        // 340 lives for 420 water, which the well doesn't hold.
        Change(static state => state.SetInt64("churchView.water", 250));
        Open();
        // More fall while the player looks on.
        Fall("S1 300");
        Step();
        Assert.Equal(("Soldiers: 340/100K", "250"), (Text("soliderLimit"), Text("CurrentSWNum")));
        Tap("RevivePanel/Bottom/ReviveBtn");
        Assert.Contains("church_lack_HolyWater", Messages);
        // The best come first: all 40 of them, and of the others as many as it suffices for.
        Tap("ReviveSoliderList/0/DoRevive");
        // The same row again: the S11 are gone from the list after the first tap, and the S1 have
        // moved up to its top.
        Tap("ReviveSoliderList/0/DoRevive");
        Tap("OK");
        Assert.Equal((40, 130), (City.GetSoldierCurNum("S11"), City.GetSoldierCurNum("S1")));

        // The light brings back 30 percent, and costs more the second time.
        Give("D", 1000);
        Tap("DiamondRevive2Btn");
        Tap("OKBtn");
        // 170 S1 are still down, and 30 percent of them are 51. That makes 181 standing and leaves
        // 119, the number of souls that is expected a day later.
        Assert.Equal(("100", 130 + 51), (Text("RevivePanel/Bottom/DiamondRevive2Btn/DiamondNum"), City.GetSoldierCurNum("S1")));
        AssertInStep();

        // After a day only their souls are left; the well fills as long as it has to.
        Wait(Span.Day + 60);
        Tap("ChurchTab");
        Assert.Equal("Soldiers: 119/4K", Text("totalSoul"));
        Wait(180);
        Tap("ChurchTab");
        Tap("ChurchPanel/Bottom/ReviveBtn");
        Assert.Equal(300, City.GetSoldierCurNum("S1"));
    }

    /// <summary>
    /// An S28 takes 12 water, but 9.6 with 20 percent off, so all 640 take 6,144 of the 9,400. The
    /// rest goes to lesser souls until hardly any water is left, which only works out if the
    /// proposal reckons with the lower price.
    /// </summary>
    [Fact]
    public void The_church_proposes_those_whom_the_water_suffices_for_be_it_cheaper_today()
    {
        Begin(castle: 14);
        Change(static state =>
        {
            state.SetSubJsonTree("churchView.soul_list", JsonTree.Create("S28", 640L, "S24", 380L, "S16", 900L));
            state.SetInt64("churchView.water", 9400);
        });
        Assert.Equal("", Server.Console.Run("grace 20 3600"));
        Open();
        Tap("ChurchPanel/Bottom/ReviveBtn");
        Assert.Equal(640, City.GetSoldierCurNum("S28"));
        Assert.InRange(Truth.GetInt64("churchView.water"), 0, 20);
    }

    [Fact]
    public void The_well_rises_by_all_that_it_has_given_while_the_machine_slept()
    {
        Begin(castle: 14);
        Given(static state => state.SetSubJsonTree("churchView.soul_list", JsonTree.Create("S28", 400L)));
        // It gives as much when its water buys more.
        Server.Console.Run("grace 20 86400");
        Fall("S1 125");
        Open();
        // The well has to be reckoned up from the clock, since an hour passes here in one leap
        // without the steps between. If the client missed it, the water for 125 S1 would not be
        // there.
        Sleep();
        Tap("RevivePanel/Bottom/ReviveBtn");
        Assert.Equal(300, City.GetSoldierCurNum("S1"));
        Tap("ChurchTab");
        Sleep();
        // Taken before the church is asked for anew, so that it holds the client's own reckoning.
        // After the request both sides would agree in any case.
        var seen = (Text("CurWater"), Player.GetInt64("churchView.water_btn"));
        Tap("ChurchTab");
        Do(Game.Church.GetChurchInfo);
        Assert.Equal((XUtil.ToFormatString(Truth.GetInt64("churchView.water"), 1), Truth.GetInt64("churchView.water")),
            (seen.Item1.Split('/')[0], seen.Item2));

        void Sleep()
        {
            Time.Rest(Span.Hour);
            Clock.Advance(Span.Hour);
            Step(1);
        }
    }

    [Fact]
    public void What_the_well_lacks_is_counted_anew_while_the_player_looks()
    {
        Begin(castle: 14);
        Given(static state =>
        {
            state.SetSubJsonTree("churchView.soul_list", JsonTree.Create("S28", 10L));
            // Just enough for the ten S28 at 12 each. The souls of the 40 S11, a day later, are
            // what makes the well rise again.
            state.SetInt64("churchView.water", 120);
        });
        Fall("S11 40");
        Open();
        Tap("ChurchTab");
        Assert.Equal(Localization.Get("church_suffices"), Text("SpeedNum"));
        // After a day their souls come too.
        Wait(Span.Day + 60);
        Assert.Equal("+100 a minute", Text("SpeedNum"));

        Given(static state => state.SetSubJsonTree("churchView.soul_list", JsonTree.Create("S28", 5000L)));
        Give("WATER", 20);
        Open();
        Tap("dismissToggle");
        Time.Rest(10 * Span.Hour);
        Clock.Advance(10 * Span.Hour);
        // The filled hours must count in the proposal: an empty well would call for ten flasks
        // instead of six.
        Step(1);
        Tap("UseBtn");
        // All of them take 60,000, and a flask holds 6,000.
        Assert.Equal(6, Screens.GetUI("UseItemsUI")!.GetWidget<XNumSelectProcessBar>("NumSelectBar").curNum);
    }

    /// <summary>
    /// The S28 are the better souls and would come first in a fresh proposal. That none of them
    /// returns shows that the choice of 900 S16 outlives the pouring.
    /// </summary>
    [Fact]
    public void Water_that_is_poured_for_the_chosen_souls_calls_no_others_back()
    {
        Begin(castle: 14);
        Given(static state =>
        {
            state.SetSubJsonTree("churchView.soul_list", JsonTree.Create("S28", 640L, "S16", 900L));
            state.SetInt64("churchView.water", 0);
        });
        Give("WATER", 3);
        Open();
        Screens.GetUI("ChurchRevivalSoldierUI")!.GetComponentsInChildren<SoldierChoice>().Single(static row => row.Soldier == "S16").Choose(900);
        Tap("UseBtn");
        Tap("use");
        Tap("ChurchPanel/Bottom/ReviveBtn");
        Assert.Equal((0, 900), (City.GetSoldierCurNum("S28"), City.GetSoldierCurNum("S16")));
    }

    /// <summary>
    /// The page stays open overnight, so its text has to return to the full number by itself.
    /// </summary>
    [Fact]
    public void Each_day_souls_may_be_called_back_for_as_many_diamonds_again()
    {
        Begin(castle: 14);
        Change(static state =>
        {
            state.SetSubJsonTree("churchView.soul_list", JsonTree.Create("S28", 400L));
            state.SetInt64("churchView.water", 9000);
        });
        Give("D", 1000);
        Open();
        var all = Text("ResidueTips");
        Tap("DiamondReviveBtn");
        Tap("OKBtn");
        Assert.NotEqual(all, Text("ResidueTips"));
        Time.Rest(Span.Day);
        Wait(Span.Day);
        Assert.Equal(all, Text("ResidueTips"));
    }

    /// <summary>
    /// 40 S11 take 120 water, and 96 with 20 percent off. The well holds exactly that, so the
    /// button of the single group must not reckon with the full price or round up.
    /// </summary>
    [Fact]
    public void One_group_is_saved_for_as_little_water_as_all_together()
    {
        Begin(castle: 14);
        Fall("S11 40");
        Change(static state => state.SetInt64("churchView.water", 96));
        Server.Console.Run("grace 20 3600");
        Open();
        Assert.Equal("96", Text("NeedValue"));
        Tap("ReviveSoliderList/0/DoRevive");
        Assert.Equal(40, City.GetSoldierCurNum("S11"));
    }

    /// <summary>
    /// The page still shows 96 when the price is back at 120. The first tap is refused and saves
    /// nobody, although 300 would suffice. The second goes through, now that the new price is
    /// known.
    /// </summary>
    [Theory]
    [InlineData("RevivePanel/Bottom/ReviveBtn")]
    [InlineData("ReviveSoliderList/0/DoRevive")]
    public void Nobody_pays_more_water_than_he_was_shown_when_a_discount_ends(string button)
    {
        Begin(castle: 14);
        Fall("S11 40");
        Change(static state => state.SetInt64("churchView.water", 300));
        Server.Console.Run("grace 20 60");
        Open();
        Wait(61);
        Tap(button);
        Assert.Equal(("price_has_risen", 0), (Assert.Single(Refused), City.GetSoldierCurNum("S11")));
        Tap(button);
        Assert.Equal(40, City.GetSoldierCurNum("S11"));
    }

    /// <summary>
    /// The filter narrows what is shown and revived, but must not outlast the page: reopened, it
    /// counts all 340 again. After the S1 are saved under the filter, the 40 S11 show up as still
    /// waiting.
    /// </summary>
    [Fact]
    public void Nobody_is_forgotten_in_the_emergency_room_because_the_player_looked_for_others()
    {
        Begin(castle: 14);
        Fall("S11 40");
        Fall("S1 300");
        Change(static state => state.SetInt64("churchView.water", 5000));
        Open();
        LookForTheFirstGrade();
        Assert.Equal("Soldiers: 300/100K", Text("soliderLimit"));
        Screens.CloseUI("ChurchRevivalSoldierUI");
        Open();
        Assert.Equal("Soldiers: 340/100K", Text("soliderLimit"));
        LookForTheFirstGrade();
        Tap("RevivePanel/Bottom/ReviveBtn");
        Assert.Equal((300, "Soldiers: 40/100K"), (City.GetSoldierCurNum("S1"), Text("soliderLimit")));

        void LookForTheFirstGrade()
        {
            Tap("FilterBtn");
            foreach (var grade in Screens.GetUI("ChurchRevivalSoldierFilterUI")!.GetWidget<XList>("soldierGradeList").Skip(1))
                grade.gameObject.GetComponent<Toggle>()!.Value = false;
            Tap("okBtn");
        }
    }

    /// <summary>
    /// Beds are given from the best kind down: 40 to S11 and the other 60 to S6, which leaves 20 S6
    /// and all S1 without one.
    /// </summary>
    [Fact]
    public void The_last_beds_are_for_the_best_soldiers()
    {
        var wounded = Healing.InBeds(Game.Tables, JsonTree.Create("S1", 300L, "S11", 40L, "S6", 80L), 100, out var dead);
        Assert.Equal(("""{"S11":40,"S6":60}""", """{"S6":20,"S1":300}"""), ($"{wounded}", $"{dead}"));
    }

    /// <summary>
    /// The church is full with a million souls both times. S12 are better than S11 and keep their
    /// places, while 20 S1 give way, so the total stays the same.
    /// </summary>
    [Fact]
    public void Only_better_souls_find_a_place_in_a_full_church_and_a_report_says_for_whom()
    {
        Begin(castle: 14);
        foreach (var (others, saved) in new[] { ("S12", 0), ("S1", 20) })
        {
            Change(state =>
            {
                state.SetSubJsonTree("churchView.soul_list", JsonTree.Create(others, 1_000_000L));
                state.SetInt("notice_setting.35", 1);
            });
            // Twice 20 uses up exactly the 40 S11 that Begin provides.
            Fall("S11 20");
            Wait(25 * Span.Hour);
            Assert.Equal((1_000_000 - saved, saved),
                (Truth.GetInt("churchView.soul_list." + others), Truth.GetInt("churchView.soul_list.S11")));
        }
        OpenReport();
        Assert.True(Reads("New in the church"));
    }

    [Fact]
    public void A_report_says_how_many_souls_the_church_has_saved()
    {
        Begin(castle: 12);
        Server.Console.Run("attack 60");
        Wait(61);
        OpenReport();
        Assert.True(Reads("Holy water has saved"));
    }

    void OpenReport()
    {
        // Needs exactly one battle report to exist, and fails on none as well as on two.
        var reports = Do(static cb => Game.Mails.GetMailTypeAllData((int)EnumEmailType.BattleEmail, cb, true))!;
        UIReadBattleEmail.Show(Assert.Single(reports.Values.OfType<JsonTree>()).GetString("id"), (int)EnumEmailType.BattleEmail);
        Settle();
    }

    void Begin(int castle) => Given(state =>
    {
        state.SetInt("maincity.building_list.1.build_lv", castle);
        state.SetInt($"maincity.building_list.{Place}.build_lv", 10);
        // The soldiers start out whole. These counts are the most that a test can let fall.
        foreach (var (id, count) in new[] { ("S1", 300), ("S11", 40) })
            state.SetSubJsonTree("soldier_list." + id,
                JsonTree.Create("soldier_id", id, "sum", count, "hurt", 0, "curnum", count, "cnum", 0));
    });

    void Fall(string soldiers)
    {
        // The console answers with an empty text when a command worked, so a mistyped one fails
        // here and not later.
        Assert.Equal("", Server.Console.Run("fall " + soldiers));
        Settle();
    }

    void Open()
    {
        GoHome();
        UIChurchRevivalSoldier.Show(Place);
        Step(0.3f);
        Settle();
    }
}
