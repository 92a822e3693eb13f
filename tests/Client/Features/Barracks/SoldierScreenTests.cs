/*
 * Uses the screens of the barracks, the hospital and the dismissal of soldiers as a player does,
 * with taps, held buttons and chosen numbers. Given prepares the buildings, resources and wounded
 * before a screen opens, and the tests then compare labels and buttons with the counts in the
 * city. Several of them change the state under an open screen, because such a screen has to follow
 * the news without losing what the player has chosen. Refusals by the server are collected in
 * Refused, and AssertInStep checks that both sides agree in the end.
 */
namespace Crownmere.Tests;

public sealed class SoldierScreenTests : GameTest
{
    const string Barracks = "41", Hospital = "63";

    [Fact]
    public void Soldiers_are_trained_and_collected()
    {
        Given(state => Build(state, Barracks, "B7", 5));
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        var screen = Screens.GetUI("TrainingSoldierUI")!;
        // The best soldier that this barracks knows is chosen, and as many as the player can pay for.
        Assert.Equal("Swordsmen", Text(screen, "Name"));
        Tap(screen, "S1");
        // He can pay for 150, though this barracks would take 155 at a time. The rice is what
        // limits him, as it falls to 0 when the batch starts.
        Assert.Equal("150/155", Text(screen, "num"));

        Press(screen, "TrainingBtn");
        Assert.Equal(0, City.SelfRes.GetInt("R"));
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        Assert.Equal("In training: Militia x150", Text(screen, "TrainingDesc"));
        Wait(City.GetBuildingTrainData(Barracks)!.GetInt("time") - Now);
        // The screen is shown anew before collecting, since the training ended while the time was
        // moved on.
        UITrainingSoldier.Show(Barracks);
        Press(screen, "FinishBtn");
        // The 150 of the batch join the 20 whom he had from the start.
        Assert.Equal(170, City.GetSoldierCurNum("S1"));
        Assert.True(screen.FindDeep("BtnInfo")!.Active);
    }

    [Fact]
    public void After_a_refusal_hourglasses_train_soldiers_all_the_same()
    {
        OpenWithHourglasses();
        var food = Truth.GetInt("user_info.score.R");
        // In the first pass the rice is gone and the number of soldiers stays at 20. In the second
        // it is back, and the same taps bring ten more, so the refusal has left nothing blocked.
        foreach (var (owned, soldiers) in new[] { (0, 20), (food, 30) })
        {
            Conceal(state => state.SetInt("user_info.score.R", owned));
            ChooseTen();
            Tap("UseItemTrainingBtn");
            Tap("YesBtn");
            Assert.Equal(soldiers, City.GetSoldierCurNum("S1"));
        }
        // The refusal belongs to the first pass; the second one must not add another.
        Assert.Single(Refused);
    }

    [Fact]
    public void Whoever_holds_the_button_gets_a_batch_each_second_and_none_for_letting_go_or_a_double_click()
    {
        OpenWithHourglasses();
        ChooseTen();
        Tap("UseItemTrainingBtn");
        // Ticked before the answer, so that the question isn't asked again and the button trains
        // directly from now on.
        Tap("checkbox_bg");
        Tap("YesBtn");
        var before = City.GetSoldierCurNum("S1");
        // 3.8 seconds bring three batches of ten. A fourth would mean that letting go had counted
        // as a tap of its own.
        Hold("UseItemTrainingBtn", 3.8f);
        // Gives a late batch time to show up before counting.
        Step(1);
        Assert.Equal(before + 30, City.GetSoldierCurNum("S1"));
        var (at, _) = Reach(Elements.Find(Screens.GetUI("TrainingSoldierUI")!, "UseItemTrainingBtn")!);
        // Two quick taps with four different pauses between them must each time give one batch.
        // The touches are sent by hand, because the test needs to set the length of the touch and
        // the pause itself.
        foreach (var pause in (float[])[0.05f, 0.1f, 0.15f, 0.2f])
        {
            before = City.GetSoldierCurNum("S1");
            for (var i = 0; i < 2; i++)
            {
                Touches.Down(0, at.X, at.Y);
                Step(0.05f);
                Touches.Up(0, at.X, at.Y);
                Step(pause);
            }
            // Longer than the second between two batches, so that the next pair starts fresh.
            Step(1.5f);
            Assert.Equal(before + 10, City.GetSoldierCurNum("S1"));
        }
    }

    [Theory]
    [InlineData("DeleteSoldierUI", "soldier_list.S1.hurt")]
    [InlineData("DeleteSoldierUI", "churchView.soul_list.S1")]
    [InlineData("DestroyTrapUI", "wall_data.traps_list.T1.sum")]
    public void Nobody_gives_up_more_than_are_left_by_now(string page, string place)
    {
        SetsByHand(place.Split('.')[0]);
        Player.SetInt(place, 80, true);
        if (page == "DestroyTrapUI")
            UIDestroyTrap.Show("T1", 1);
        else
            UIDeleteSoldier.Show("S1", 80, null, place.StartsWith("churchView") ? 2 : 1);
        Step(0.3f);
        var chosen = Screens.GetUI(page)!.GetWidget<XNumSelectProcessBar>("NumSelectBar");
        chosen.SetNum(50);
        // With 60 left the chosen 50 stay, and with 30 left they fall to 30. The label shows what
        // is left in both cases.
        foreach (var left in (int[])[60, 30])
        {
            Player.SetInt(place, left, true);
            Step();
            Assert.Equal((Math.Min(50, left), $"Number: {left}"), (chosen.curNum, Text("Num")));
        }
    }

    [Fact]
    public void What_is_only_being_built_neither_trains_nor_lacks_beds()
    {
        Given(state =>
        {
            // Level 0 stands for a building that isn't finished yet.
            Build(state, Barracks, "B7", 0);
            Build(state, Hospital, "B17", 0);
        });
        GoHome();
        // An unfinished hospital must not make the main screen ask for the healing of soldiers,
        // and an unfinished barracks must not be found by ShowFirst.
        Assert.False(Screens.GetUI(UIMain.Name)!.FindDeep("CureTips")!.Active);
        Do(static _ => UITrainingSoldier.ShowFirst());
        Assert.False(Screens.IsUIActive("TrainingSoldierUI"));
    }

    [Fact]
    public void Diamonds_make_better_soldiers_even_without_the_wood()
    {
        Given(state =>
        {
            Build(state, Barracks, "B7", 5);
            state.SetInt("user_info.score.D", 9000);
            state.SetInt("user_info.score.W", 0);
        });
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        Tap(Screens.GetUI("TrainingSoldierUI")!, "S1");
        Tap(Screens.GetUI("TrainingSoldierUI")!, "upgrade_btn");
        Step(0.3f);
        var screen = Screens.GetUI("SoldierUpgradeUI")!;
        var amount = Elements.Find<XNumSelectProcessBar>(screen, "NumSelectBar")!;
        amount.SetNum(0);
        // The smallest choice is one, so a 0 becomes 1.
        Assert.Equal(1, amount.curNum);
        amount.SetNum(20);
        // Wood is at 0, and still the button for diamonds isn't grey, because the diamonds pay for
        // what is missing.
        Assert.False(screen.FindDeep("SpeedTrainingBtn")!.GetComponent<Widget>()!.Grey);
        Press(screen, "SpeedTrainingBtn");
        Press(Screens.GetUI("BuyItemMessageBox")!, "btn");
        // All 20 were promoted at once, so none is left of the old kind and the screen has closed
        // by itself.
        Assert.Equal((0, 20), (City.GetSoldierCurNum("S1"), City.GetSoldierCurNum("S6")));
        Assert.False(Screens.IsUIActive("SoldierUpgradeUI"));
    }

    [Fact]
    public void Who_wants_soldiers_of_a_higher_barracks_is_led_to_raise_it()
    {
        Given(static state => Build(state, Barracks, "B7", 3));
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        // S6 can't be trained at level 3. Level 4 doesn't suffice either, as the test with the
        // growing barracks shows.
        Tap(Screens.GetUI("TrainingSoldierUI")!, "S6");
        Tap(Screens.GetUI("TrainingSoldierUI")!, "RaiseBtn");
        Step(0.3f);
        Assert.False(Screens.IsUIActive("TrainingSoldierUI"));
        Assert.True(Reads("Infantry Barracks Level 3"));
    }

    [Fact]
    public void Hourglasses_are_offered_when_they_train_soldiers_at_once()
    {
        Given(state =>
        {
            Build(state, Barracks, "B7", 5);
            state.SetInt("maincity.building_list.1.build_lv", 6);
        });
        Give("SPDT1", 1);
        GoHome();
        Do(_ => UITrainingSoldier.Show(Barracks));
        Tap("S1");
        var screen = Screens.GetUI("TrainingSoldierUI")!;
        var amount = Elements.Find<XNumSelectProcessBar>(screen, "NumSelectBar")!;
        // Each soldier takes five seconds, and there are eleven hourglasses of a minute.
        foreach (var count in (int[])[150, 132])
        {
            amount.SetNum(count);
            // 150 soldiers take 750 seconds, more than the 660 of the eleven hourglasses, so
            // diamonds are offered. 132 take exactly 660, which still counts as enough. One of the
            // two buttons is shown, not both.
            Assert.Equal((count == 132, count == 150), (IsOffered("UseItemTrainingBtn"), IsOffered("SpeedTrainingBtn")));
        }
        amount.SetNum(150);
        Tap("TrainingBtn");
        Do(_ => UITrainingSoldier.Show(Barracks));
        // The same rule holds for a running batch, with buttons of its own: 750 seconds are still
        // too many.
        Assert.Equal((false, true), (IsOffered("UseItemTraining2Btn"), IsOffered("DiamondTrainingBtn")));
        // The rest becomes short enough while he looks on.
        Time.Rest(2 * Span.Minute);
        Wait(2 * Span.Minute);
        Step(10);
        // After two minutes about 630 seconds remain, fewer than 660, and the button changes
        // without the screen being opened again.
        Assert.Equal((true, false), (IsOffered("UseItemTraining2Btn"), IsOffered("DiamondTrainingBtn")));
        // Takes all eleven away. The short rest of the time alone must not keep the button.
        Give("SPDT1", -11);
        Assert.False(IsOffered("UseItemTraining2Btn"));
        Tap("upgrade_btn");
        // While a batch is in training nobody can be promoted here.
        Assert.Equal("msg_impossible_upgrade", Messages.Last());

        bool IsOffered(string button) => screen.FindDeep(button)!.Active;
    }

    [Fact]
    public void Who_lacks_rice_is_offered_some_and_trains_nobody()
    {
        Given(state =>
        {
            Build(state, Barracks, "B7", 5);
            state.SetInt("user_info.score.R", 10);
        });
        GoHome();
        Do(_ => UITrainingSoldier.Show(Barracks));
        Tap("TrainingBtn");
        // The missing rice opens the page with resource items, and no batch has been started at
        // the barracks.
        Assert.Equal((true, null), (Screens.IsUIActive("UseResourceItemsUI"), City.GetBuildingTrainData(Barracks)));
    }

    [Fact]
    public void Soldiers_stand_in_a_formation_that_was_researched()
    {
        // Finishes one research, so that formation 2 can be used while formation 3 can't.
        Given(static state => state.SetInt("techView.tech.BTCM5", 10));
        GoHome();
        Do(static _ => UITroopDetail.Show());
        Server.Console.Run("fall S1 5");
        Settle();
        // Five of the 20 have fallen, and the open screen has taken note of it.
        Assert.Equal("At home: 15", Text("rightInfo"));
        Tap("tab1");
        Tap("marchInfo/3");
        Assert.Equal("Research Shield Wall to its last level to use it.", Messages.Last());
        Tap("marchInfo/2");
        // The refused tap on formation 3 before has changed nothing; the choice that can be made
        // arrives in the record and gets the tick.
        Assert.Equal(2, Player.GetInt("soldier_formation"));
        Assert.True(Screens.GetUI("TroopDetailUI")!.GetElement("marchInfo/2").GetElement("tick").Active);
    }

    [Fact]
    public void The_wounded_are_healed()
    {
        Given(state =>
        {
            Build(state, Hospital, "B17", 1);
            // 30 wounded and 20 healthy make the sum of 50, which has to stay the same while they
            // are healed.
            state.SetSubJsonTree("soldier_list.S1", JsonTree.Create("soldier_id", "S1", "sum", 50, "hurt", 30, "curnum", 20, "cnum", 0));
        });
        Do(_ => UIHospitalCureSoldier.Show(Hospital));
        var screen = Screens.GetUI("HospitalCureSoldierUI")!;
        Assert.Equal("Wounded: 30/60", Text(screen, "totalInjury"));
        // One of them first, and then all the others.
        Press(screen, "dismissToggle");
        Press(screen, "Add");
        Press(screen, "TrainingBtn");
        Assert.Equal("1/30", Text(screen, "num"));
        Collect();
        Assert.Equal((21, "Wounded: 29/60"), (City.GetSoldierCurNum("S1"), Text(screen, "totalInjury")));
        // No number is set this time: the screen proposes all 29 who are left, so 21 + 29 = 50 are
        // healthy afterwards.
        Press(screen, "TrainingBtn");
        Collect();
        Assert.Equal((50, "Wounded: 0/60"), (City.GetSoldierCurNum("S1"), Text(screen, "totalInjury")));
        Assert.True(screen.FindDeep("Tip")!.Active);

        // Waits for the end of the treatment, which must have begun, since the wait is measured
        // from its curetime. The screen is shown again to offer the button for collecting.
        void Collect()
        {
            Wait(City.GetBuildByIdu(Hospital)!.GetInt("curetime") - Now);
            Do(_ => UIHospitalCureSoldier.Show(Hospital));
            Press(screen, "FinishBtn");
        }
    }

    [Fact]
    public void An_open_hospital_follows_the_help_of_allies()
    {
        Given(state =>
        {
            Build(state, Hospital, "B17", 1);
            state.SetSubJsonTree("soldier_list.S1", JsonTree.Create("soldier_id", "S1", "sum", 60, "hurt", 60, "curnum", 0, "cnum", 0));
        });
        Do(_ => UIHospitalCureSoldier.Show(Hospital));
        Press(Screens.GetUI("HospitalCureSoldierUI")!, "TrainingBtn");
        // Help from an ally makes the treatment end 20 seconds sooner.
        var end = City.GetBuildByIdu(Hospital)!.GetInt("curetime") - 20;
        // The news goes straight to the client, with its content as text inside the message. The
        // server's own record keeps the old time, which is why the field is named to SetsByHand
        // below.
        Server.InTurn(() => TheLord.Push(ZemMsgNo.ACK_SYS_NOTICE_HELP, JsonTree.Create("msg", JsonTree.Create("info",
            JsonTree.Create("type", 4, "idu", Hospital, "end_time", end, "name", "Anna")).ToString())));
        SetsByHand($"maincity.building_list.{Hospital}.curetime");
        Settle();
        Step(0.1f);
        // A second may have just begun.
        Assert.InRange(Screens.GetUI("HospitalCureSoldierUI")!.GetWidget<XCountdown>("Time").remainingSeconds, end - Now - 1, end - Now + 1);
    }

    [Fact]
    public void Whoever_has_chosen_some_of_the_wounded_pays_for_nobody_who_comes_later()
    {
        Given(state =>
        {
            Build(state, Hospital, "B17", 1);
            Wound(state, "S1", 30);
            Wound(state, "S11", 5);
        });
        Do(_ => UIHospitalCureSoldier.Show(Hospital));
        // All five of S11 are chosen, and two of the 30 of S1. The five matter: had the screen
        // remembered "all" and not the number, they would grow with the newly wounded.
        foreach (var (id, count) in (ReadOnlySpan<(string, int)>)[("S11", 5), ("S1", 2)])
            Rows().Single(row => row.Soldier == id).Choose(count);
        Server.InTurn(() =>
        {
            var player = Server.Players.Take(TheLord);
            Wound(player.State, "S11", 20);
            Wound(player.State, "S12", 7);
            // Tells the client about the new list, as writing to the state alone wouldn't reach
            // the open screen.
            player.Tell("soldier_list", player.State.GetSubJsonTree("soldier_list")!);
        });
        Settle();
        Step(0.1f);
        // S11 stays at 5 although there are 20 now, and S12, which is new, starts with 0 and not
        // with all of its seven.
        Assert.Equal([("S12", 0, 7), ("S11", 5, 20), ("S1", 2, 30)], Rows().Select(static row => (row.Soldier, row.Chosen, row.All)));

        static IEnumerable<SoldierChoice> Rows() => Screens.GetUI("HospitalCureSoldierUI")!.GetComponentsInChildren<SoldierChoice>();

        // Makes a kind of soldier of whom all are wounded, so the sum equals hurt and none are
        // healthy.
        static void Wound(JsonTree state, string id, int hurt) => state.SetSubJsonTree("soldier_list." + id,
            JsonTree.Create("soldier_id", id, "sum", hurt, "hurt", hurt, "curnum", 0, "cnum", 0));
    }

    [Fact]
    public void A_hospital_takes_the_price_that_it_shows()
    {
        Given(state =>
        {
            Build(state, Hospital, "B17", 1);
            state.SetInt("user_info.score.I", 100);
            foreach (var id in (string[])["S11", "S12"])
                state.SetSubJsonTree("soldier_list." + id, JsonTree.Create("soldier_id", id, "sum", 1, "hurt", 1, "curnum", 0, "cnum", 0));
        });
        Do(_ => UIHospitalCureSoldier.Show(Hospital));
        var screen = Screens.GetUI("HospitalCureSoldierUI")!;
        // 5.6 for each of them.
        Assert.Contains(("I", 10L), screen.GetElement("ResInfo").GetComponent<Costs>()!.Prices);
        Press(screen, "TrainingBtn");
        Assert.Equal(90, City.SelfRes.GetInt64("I"));
    }

    [Fact]
    public void Nobody_pays_more_than_he_agreed_to_when_a_boon_ends()
    {
        Given(state =>
        {
            Build(state, Barracks, "B7", 5);
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.GetSubJsonTree("user_info.score")!.Merge(JsonTree.Create("D", 5000, "R", 90000, "W", 90000, "S", 90000, "I", 90000));
            // An empty bag, because with enough hourglasses the screen would offer those in place
            // of the diamonds.
            state.SetSubJsonTree("bagView.item_list", new());
            // The boon lasts 60 seconds and makes training faster, which makes the price in
            // diamonds lower as long as it runs.
            state.SetSubJsonTreeList("time_buff.10_spd_train", [JsonTree.Create("add", 2f, "startTime", Now, "endTime", Now + 60)]);
        });
        GoHome();
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        Tap("S1");
        var price = Price();
        Tap("SpeedTrainingBtn");
        // The question stays open while the boon runs out, so the price he was asked to confirm is
        // out of date by a second.
        Wait(61);
        Tap("checkbox_bg");
        Tap("btn");
        // The server refuses the higher price instead of taking it, and all 5000 diamonds are
        // still there.
        Assert.Equal(("price_has_risen", 5000), (Assert.Single(Refused), Game.Lord.diamond));
        var now = Price();
        Assert.True(now > price, $"{now} after {price}");
        // The box was ticked before, so this tap buys without a question, at the price that the
        // screen shows now.
        Tap("SpeedTrainingBtn");
        Assert.Equal(5000 - now, Game.Lord.diamond);
        AssertInStep();

        static int Price() => int.Parse(Elements.Find<Label>(Screens.GetUI("TrainingSoldierUI")!, "NeedDiamond")!.Text);
    }

    [Fact]
    public void Soldiers_promoted_in_no_time_wait_in_the_barracks()
    {
        Given(state =>
        {
            Build(state, Barracks, "B7", 5);
            state.SetInt("user_info.score.W", 9000);
            // So strong a boon shortens the promotion of a single soldier to no time at all.
            state.SetSubJsonTreeList("time_buff.10_spd_train", [JsonTree.Create("add", 20f, "startTime", Now, "endTime", Now + 600)]);
        });
        Do(cb => City.UpgradeSoldier(0, "S1", "S6", 1, Barracks, cb));
        AssertInStep();
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        // Even then the soldier isn't handed over at once, but has to be collected like any other
        // batch.
        Tap("FinishBtn");
        Assert.Equal(1, City.GetSoldierCurNum("S6"));
    }

    [Fact]
    public void A_barracks_that_grows_while_the_player_looks_on_trains_better_soldiers()
    {
        Given(state =>
        {
            // One level below what S6 needs, with castle and resources enough for the upgrade.
            Build(state, Barracks, "B7", 4);
            state.SetInt("maincity.building_list.1.build_lv", 12);
            state.GetSubJsonTree("user_info.score")!.Merge(JsonTree.Create("R", 900_000, "W", 900_000, "S", 900_000, "I", 900_000));
        });
        GoHome();
        Do(cb => City.UpgradeBuilding("B7", Barracks, cb));
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        Tap("S6");
        Assert.True(Screens.GetUI("TrainingSoldierUI")!.GetElement("SoldierUnlock").Active);
        // The screen stays open for the whole hour, so the hint must vanish because of the news
        // and not because it was opened anew.
        Wait(Span.Hour);
        Assert.False(Screens.GetUI("TrainingSoldierUI")!.GetElement("SoldierUnlock").Active);
    }

    [Fact]
    public void How_many_the_player_has_chosen_stays_whatever_else_changes()
    {
        Given(state =>
        {
            Build(state, Barracks, "B7", 5);
            Build(state, Hospital, "B17", 1);
            state.SetSubJsonTree("soldier_list.S1", JsonTree.Create("soldier_id", "S1", "sum", 50, "hurt", 30, "curnum", 20, "cnum", 0));
        });
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
        Tap("S1");
        Choose(7);
        // Opening and closing the details brings the training screen to the front again, which
        // must not reset the seven.
        Tap("DetailInfo");
        Screens.CloseUI("SoldierDetailUI");
        Step(1);
        Assert.Equal("7/155", Text("num"));
        Tap("S6");
        // Another kind of soldier has its own limit and price, so here the number starts anew.
        Assert.NotEqual("7/155", Text("num"));
        Screens.CloseUI("TrainingSoldierUI");

        Do(_ => UIHospitalCureSoldier.Show(Hospital));
        Choose(10);
        // An attack on the city raises the number of wounded while ten of them are chosen; the ten
        // stay, and only the total behind them grows.
        Server.Console.Run("attack 5");
        Wait(6);
        var wounded = Truth.GetInt("soldier_list.S1.hurt");
        Assert.True(wounded > 30);
        Assert.Equal($"10/{wounded}", Text("num"));

        // Takes the number bar of the screen in front, so it serves the barracks and the hospital
        // alike.
        static void Choose(int count) => FrontToBack.First().GetComponentInChildren<XNumSelectProcessBar>()!.SetNum(count);
    }

    void OpenWithHourglasses()
    {
        Given(static state =>
        {
            Build(state, Barracks, "B7", 5);
            state.SetInt("maincity.building_list.1.build_lv", 12);
            // Hourglasses for far more time than the batches of these tests need, so that they
            // don't run out while the button is held.
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("SPDT2", 90));
        });
        UITrainingSoldier.Show(Barracks);
        Step(0.3f);
    }

    void ChooseTen()
    {
        // The kind comes first, because choosing another one resets the number.
        Tap("S1");
        Elements.Find<XNumSelectProcessBar>(Screens.GetUI("TrainingSoldierUI")!, "NumSelectBar")!.SetNum(10);
    }

    static void Build(JsonTree state, string place, string kind, int level) => state.SetSubJsonTree("maincity.building_list." + place,
        JsonTree.Create("build_idu", place, "build_id", kind, "build_lv", level, "start_time", 0));

    void Press(GameObject screen, string name) => Do(_ => Tap(screen, name));
}
