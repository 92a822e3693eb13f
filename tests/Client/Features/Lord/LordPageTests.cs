/*
 * Plays through the lord's page and the windows that hang on it: changing name, sex, flag and
 * portrait, dying in prison and coming back, and rising a level. The tests tap and type as a
 * player would, then compare what the screen shows with the server's state in Truth and with the
 * diamonds and items that are left. Several of them change something between the moment a price is
 * shown and the moment the button is pressed, to see that nobody pays what he has not agreed to. A
 * second class does the same with a veteran's city, for harvests and for experience that is turned
 * into energy.
 */
namespace Crownmere.Tests;

/// <summary>The lord's own page, from the portrait on the main screen.</summary>
public sealed class LordPageTests : GameTest
{
    [Fact]
    public void The_portrait_leads_to_the_lord_and_all_that_is_known_of_him()
    {
        Given(static state => state.SetInt64("lord.exp", 20));
        GoHome();
        Tap("LordIcon");

        Assert.Equal("20/60", Text("ExpValue"));
        Assert.Equal(XUtil.ToFormatString(Truth.GetInt64("lord.sword"), 1), Text("powerValue"));
        Tap("Property");
        Tap("Info");
        Assert.True(Reads(Localization.Get("stat_castle")));
    }

    // A task shows newcomers the dialog, and they have no deed yet that pays for a name.
    [Fact]
    public void A_new_name_takes_no_diamonds_unasked()
    {
        ChangeName();
        var (diamonds, price) = (TheLord.Count("D"), ZemItemController.GetItemPrice("CN1"));
        Type("InputeContentBg", "Hrodwyn");
        // Typing the name without an item at hand changes nothing yet. It puts the price on the
        // button, and the second press is the consent that pays.
        Assert.Equal(("Lord1001", diamonds), (Truth.GetString("name"), TheLord.Count("D")));
        Assert.Equal($"{price}", Text("btn/Text"));
        Tap("btn");
        Assert.Equal(("Hrodwyn", diamonds - price), (Truth.GetString("name"), TheLord.Count("D")));
    }

    [Fact]
    public void The_name_that_a_lord_has_costs_nothing_neither_in_the_window_nor_at_the_server()
    {
        ChangeName();
        var diamonds = TheLord.Count("D");
        Tap("SaveBtn");
        Assert.False(Screens.IsUIActive("StrongestUnionChangeNameUI"));
        // The window closes without asking for a price, so the server is asked directly as well.
        // It has to see for itself that the name is the old one.
        Do(static told => Game.Ask("LordAction.changeName", JsonTree.Create("name", "Lord1001"), told));
        Assert.Equal(diamonds, TheLord.Count("D"));
    }

    [Fact]
    public void Whoever_has_read_the_price_before_he_types_his_name_is_not_asked_again()
    {
        GoHome();
        var diamonds = TheLord.Count("D");
        // This window names the price first and opens the one for the name afterwards. The consent
        // carries over, so typing the name completes the purchase without another tap.
        UIResetLordGenius.Show("CN1", "changeName", null, 1);
        Settle();
        Tap("ResetBtn");
        Type("InputeContentBg", "Gracious");
        Assert.Equal(("Gracious", diamonds - ZemItemController.GetItemPrice("CN1")), (Truth.GetString("name"), TheLord.Count("D")));
    }

    [Fact]
    public void Whoever_cannot_pay_for_an_item_does_not_use_it()
    {
        GoHome();
        // Taking away exactly as many as he has leaves him with no diamonds, whatever the test's
        // starting state holds.
        Server.InTurn(() => Server.Players.Take(TheLord).Change("D", -TheLord.Count("D")));
        Settle();
        var isUsed = false;
        UIResetLordGenius.Show("REBIRTH", "", () => isUsed = true, 1);
        Settle();
        Tap("ResetBtn");
        // The callback stands for the use of the item, so it must not run when the payment fails.
        // The second window has no callback and goes by its action, and the empty Refused shows
        // that the client stops before the server has to say no.
        Assert.False(isUsed);
        UIResetLordGenius.Show("TRANSFER_RANDOM", "TRANSFER_RANDOM", null, 1);
        Settle();
        Tap("ResetBtn");
        Assert.Empty(Refused);
    }

    [Fact]
    public void Whoever_wants_the_name_of_another_learns_that_it_is_taken()
    {
        Give("CN1", 1);
        ChangeName();
        Type("InputeContentBg", "Royal Post");
        // The item is still there, since a refused name uses nothing up.
        Assert.Equal(("lord_name_taken", 1), (Refused[^1], TheLord.Count("CN1")));
    }

    [Fact]
    public void A_name_that_somebody_took_a_moment_ago_loses_its_tick()
    {
        Give("CN1", 1);
        ChangeName();
        // The keys are typed without saving, so that the check of the name runs while the window
        // stays open. The empty label means that the name was free at that moment.
        Keys.Type("Hrodwyn");
        Wait(1);
        Assert.Equal("", Text("checkLbl/Label"));
        Join().Do("LordAction.changeName", "name", "Hrodwyn");
        Tap("SaveBtn");
        Assert.Equal("Somebody has this name already", Text("checkLbl/Label"));
    }

    [Fact]
    public void Stars_and_hearts_stay_in_what_a_lord_writes_under_his_city()
    {
        const string Words = "\u2605 Back at dawn \u2665";
        GoHome();
        UIStrongestUnionChangeName.Show("autograph", "", JsonTree.Create("signature", ""));
        Settle();
        Type("InputeContentBg", Words);
        Assert.Equal(Words, TheLord.Notes.GetString("signature"));
    }

    [Fact]
    public void A_lord_becomes_somebody_else()
    {
        Server.Console.Run("neighbours");
        Give("CN1", 1);
        GoHome();
        Tap("LordIcon");
        Tap("ChangeName");
        Tap("ChangeName");
        Tap("ResetBtn");
        // The name of a neighbour is refused and the window stays open, so the next name can be
        // typed without opening it again.
        Type("InputeContentBg", Server.Players.Find("520")!.Name);
        Assert.Equal("Lord1001", Truth.GetString("name"));
        Type("InputeContentBg", "Hrodwyn");

        Tap("ChangeGender");
        Tap("WomanInfo");
        Tap("ConfirmBtn");
        Tap("Close");
        Tap("setFlag");
        Tap("IE");
        Tap("btn_confirm");
        Tap("Close");
        Tap("LordChange");
        Tap("H2");
        Tap("ChangeBtn");
        AssertInStep();

        // Logging in again loads the lord from the server, which proves that the changes were kept
        // there and not just shown.
        LogIn();
        GoHome();
        Tap("LordIcon");
        var lord = Actor.GetMainActorController();
        Assert.Equal(("Hrodwyn", "IE", "H2", 2), (lord.name, lord.CountryCode, lord.head, Player.GetInt("lord.sex")));
        Tap("LordChange");
        // The portrait H2 is his already, so choosing it once more brings a message.
        Tap("H2");
        Assert.Contains("msg_lord_cant_choose", Messages);
    }

    [Fact]
    public void A_captive_takes_poison_dies_and_comes_back()
    {
        var diamonds = TheLord.Count("D");
        Die();
        // The 50 diamonds are spent on the poison inside Die. Coming back is paid with the REBIRTH
        // item that Die has given him.
        Assert.Equal(diamonds - 50, TheLord.Count("D"));
        Tap("ResetBtn");
        Assert.Equal(LordState.LORD_STATE_NORMAL, Actor.GetMainActorController().state);
        Assert.Equal(1, Truth.GetInt("lord.lordState"));
        Assert.NotEqual("", Text("ExpValue"));
    }

    [Fact]
    public void Whoever_is_called_back_by_an_item_pays_no_diamonds_when_that_is_gone()
    {
        Die();
        // The item disappears while the window that promised to use it is open, so the press must
        // not fall back on diamonds.
        Change(static state => state.SetInt("bagView.item_list.REBIRTH", 0));
        var diamonds = TheLord.Count("D");
        Tap("ResetBtn");
        Assert.Contains(Localization.Get(Agreement.Dearer), Messages);
        Assert.Equal(diamonds, TheLord.Count("D"));
    }

    [Fact]
    public void A_new_level_is_celebrated_and_what_it_opens_flies_to_its_place()
    {
        SetsByHand("lord.lv", "lord.exp");
        GoHome();
        Assert.Null(Elements.Find(Screens.GetUI("UIMainUI"), "INCREASE"));
        // The experience is put straight into the client's data. The first level ends at 60, as
        // the gauge 20/60 in the first test shows, so 100 is enough to rise.
        Player.UpdatePropertySet(new() { ["lord.exp"] = 100 });
        Step(1);
        Assert.True(Reads(WindowTitle.Of(Localization.Get("lord_rises"))));
        Tap("ui");
        Assert.True(Screens.IsUIActive("FlowNewFunctionUI"));
        // The window with the flying picture closes by itself within these two seconds, without a
        // tap.
        Step(2);
        Assert.False(Screens.IsUIActive("FlowNewFunctionUI"));
    }

    void ChangeName()
    {
        GoHome();
        UIStrongestUnionChangeName.Show("changeName", "CN1");
        Settle();
    }

    /// <summary>Takes poison in prison, and asks to come back when he is dead.</summary>
    void Die()
    {
        Give("REBIRTH", 1);
        Server.Console.Run("seize");
        // The lord is seized on the server, and the new login brings the client into that state
        // before the page opens.
        LogIn();
        GoHome();
        Tap("LordIcon");
        Step(2);
        // The height of the sheet is kept while he lives, to be compared after his death.
        var foot = Foot();
        Tap("SpeedDiedBtn");
        Tap("ResetBtn");
        Assert.Equal(Localization.Get("prison_state_3"), Text("ProgressBar/Lbl"));
        // The poison takes four hours, and one second more makes sure that he is dead.
        Wait(4 * Span.Hour + 1);
        // The dead have fewer ways to go, but these still stand on the screen's edge.
        Assert.Equal(foot, Foot());
        Tap("ResurgenceBtn");

        float Foot() => Screens.GetUI("LordInfoUI")!.GetElement("sheet").LocalPosition.Y;
    }
}

public sealed class LateLordTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void His_first_harvest_brings_what_his_supplies_promise()
    {
        // The store is read before the harvest, so that the difference is what the harvest
        // brought. It may miss the promise by five per cent either way.
        var (stored, (_, fields, promised)) = (City.SelfRes.GetInt64("W"), City.GetWaitingHarvest("W"));
        Do(cb => City.GetBuildingResource(fields, cb));
        Assert.InRange(City.SelfRes.GetInt64("W") - stored, promised * 0.95, promised * 1.05);
    }

    [Fact]
    public void Experience_that_is_left_over_becomes_energy_up_to_a_daily_limit()
    {
        GoHome();
        var energy = Actor.GetMainActorController().energy;
        Tap("LordIcon");
        Tap("progressG/add");
        Tap(Localization.Get("alchemy_5"));
        Tap("use");
        // The first exchange gives as much energy as the rule lord_exp_limit allows for a day, so
        // the second one on the same day has to fail.
        Assert.Equal(energy + ConfigManager.rules.GetInt("lord_exp_limit"), Actor.GetMainActorController().energy);
        Assert.Contains("msg_transmute_success", Messages);

        Tap(Localization.Get("alchemy_5"));
        Assert.Contains("msg_change_failed", Messages);
    }
}
