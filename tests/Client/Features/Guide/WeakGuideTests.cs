/*
 * Plays a lord's first steps with the guide switched on, and checks which hint is spoken, where
 * the arrow points and when both keep quiet. Most tests bring the lord into a certain state, go
 * home, and tap the dialogue away before they look for the next thing. What the player sees is
 * read from the screens and from ArrowManager, while WeakGuideManager tells which guides are done.
 * The steps of a second or so between taps give a hint or an arrow time to appear.
 */
namespace Crownmere.Tests;

/// <summary>Hints for a lord whom the guide leads no more.</summary>
public sealed class WeakGuideTests : GameTest
{
    const string Dialogue = "GuideDlgUI";

    /// <summary>
    /// The switch is static, and xUnit builds a new instance for each test, so hints are on before
    /// a test's first line.
    /// </summary>
    public WeakGuideTests() => GuideManager.IsOff = false;

    [Fact]
    public void A_hint_comes_once_and_leads_to_the_next_one()
    {
        GoHome();
        Assert.True(Reads(Localization.Get("guide_builders")));
        // An answer that comes late opens its screen behind whoever speaks.
        UILevelInfo.Show("CP1", "BR1_1");
        Settle();
        Step(1);
        Tap("ui");
        Assert.True(Screens.IsUIActive("BuildHireTipUI"));

        // After a new login the same way home stays silent, so a hint once given is remembered
        // beyond the session.
        LogIn();
        GoHome();
        Assert.False(Screens.IsUIActive(Dialogue));
    }

    [Fact]
    public void An_invitation_waits_until_the_steward_has_spoken()
    {
        UIMain.m_show_JoinUnion = true;
        GrowTo(5);
        GoHome();
        // While the dialogue is open the invitation stays hidden, though its flag was set before
        // he came home. It shows only after the dialogue and the screen behind it are closed and
        // some time has passed.
        Assert.Equal((true, false), (Screens.IsUIActive(Dialogue), IsInvited()));
        Tap("ui");
        Tap("Close");
        Step(2.5f);
        Assert.Equal((false, true), (Screens.IsUIActive(Dialogue), IsInvited()));

        static bool IsInvited() => Elements.Find(Screens.FindUI(UIMain.Name)!, "JoinUnion")!.ActiveSelf;
    }

    [Fact]
    public void Who_has_come_far_needs_no_hints()
    {
        Given(state =>
        {
            state.SetInt("lord.lv", 21);
            // The experience is taken from the table's entry for level 21, so that level and
            // experience agree.
            state.SetInt64("lord.exp", Server.Tables["lord_exp"].GetInt64("21"));
        });
        GoHome();
        Assert.False(Screens.IsUIActive(Dialogue));
        // The guide counts as done although nothing was said: having come this far settles it.
        Assert.True(WeakGuideManager.GetGuideByID("MG10")!.IsDone);
    }

    [Fact]
    public void Whoever_has_lost_is_led_to_the_hero_who_should_rise()
    {
        Give("HEP", 20_000);
        Give("M", 2000);
        GoHome();
        Tap("ui");
        Tap("Close");
        (WeakGuideManager.guideHero["heroId"], WeakGuideManager.guideHero["type"]) = ("H1", WeakGuideManager.Upgrade);
        Tap("BARRIERALL");
        StepUntil(static () => Screens.IsUIActive(Dialogue), "Nobody says a word.");
        Tap("ui");
        // The arrow names the very element to be tapped, so each name serves as both expectation
        // and tap. It moves on only after the tap: first HERO on the main screen, then H1 in the
        // list.
        foreach (var next in (string[])["HERO", "H1"])
        {
            Step(1);
            Assert.Equal(next, ArrowManager.GetNameArrowShow());
            Tap(next);
        }
        Step(1);
        Assert.Equal("UpgradeBtn", ArrowManager.GetNameArrowShow());
        // This once, a tap takes him further, and costs what the page says.
        Assert.Equal("Level 6 20K/2.9K", $"{Text("UpgradeBtn")} {Text("condition_exp")}");
        // Unless he has spent that on something else.
        foreach (var (left, button) in new[] { (1000, "Train"), (20_000, "Level 6") })
        {
            // The page must follow the balance while it is open. 1000 is less than the 2,950 that
            // the jump to level 6 costs, so the button falls back to Train; with 20,000 the jump
            // is offered again.
            Player.SetInt("user_info.score.HEP", left, true);
            Step();
            Assert.Equal(button, Text("UpgradeBtn"));
        }
        Tap("UpgradeBtn");
        // 20,000 - 17,050 = 2,950, which the page has shown as 2.9K. Level and balance are read
        // from the server, so the whole jump was really paid for.
        Assert.Equal((6, 17_050), (Truth.GetInt("heroView.had.H1.lv"), Truth.GetInt("user_info.score.HEP")));
    }

    [Fact]
    public void Whoever_has_a_new_heros_stones_is_told_to_call_him()
    {
        GoHome();
        Tap("ui");
        Give("H5S", 10);
        LogIn();
        // Other news come first: they would take the arrow away.
        Actor.GetMainActorController().needShowLvUp = true;
        Screens.ShowUI("MainCityUI");
        UIMessageBox.ShowInQueue("Spring has come.");
        Settle();
        // The order matters: the message box comes before the level-up page, and each must be
        // closed before the next can be seen. The hint to call the hero may not speak during
        // either of them.
        foreach (var news in (string[])["MessageBox", "LordLevelUpUI"])
        {
            Assert.True(Screens.IsUIActive(news) && !Reads(Localization.Get("guide_call")));
            Screens.CloseUI(news);
            Step(1);
        }
        Assert.True(Reads(Localization.Get("guide_call")));
        Tap("ui");
        Step(1);
        Assert.Equal("HERO", ArrowManager.GetNameArrowShow());
    }

    static HeroController Heroes => Actor.GetHeroController();

    [Fact]
    public void An_arrow_that_nobody_has_seen_comes_again()
    {
        SetsByHand("heroView.had.H5");
        Heroes.AddHeroData(JsonTree.Create("id", "H5", "lv", 2));
        // The page is given the lord's heroes without H5, who is then the one that the arrow
        // points at.
        void Choose() =>
            UIDupTeam.ShowUI(Heroes.GetOwnHeros(static hero => hero.GetString("id") != "H5")
                .ConvertAll(static hero => new HeroInfo(hero, hero.GetInt("sort"))),
                null, 5, static _ => { }, enBattleType.mainLine, false);

        Choose();
        Step(0.5f);
        Assert.Equal("H5", ArrowManager.GetNameArrowShow());
        // Closing the page without a tap on H5 leaves the guide undone. So the arrow has to return
        // when the page opens again.
        Screens.CloseUI("DupTeamUI");
        Step(0.5f);
        Choose();
        Step(0.5f);
        Assert.Equal("H5", ArrowManager.GetNameArrowShow());
        Tap("MyHeroList/H5");
        // Only the tap on the hero himself finishes the guide, and it takes the arrow away too.
        Assert.True(WeakGuideManager.GetGuideByID("MG4")!.IsDone);
        Assert.Null(ArrowManager.GetNameArrowShow());
    }

    [Fact]
    public void A_new_ally_is_shown_where_the_others_live()
    {
        // Serves as the name of the alliance's row in the path to its join button.
        const string Alliance = "101";
        GrowTo(5);
        GoHome();
        Tap("ui");
        Tap("Close");
        Tap("UNION");
        Tap("JoinUnionBtn");
        Tap(Alliance + "/Join/JoinBtn");
        Assert.True(Reads(Localization.Get("guide_allies")));
        Tap("ui");
        Tap(Localization.Get("guide_show_me"));
        // The map counts as open only when the clouds are gone too; before that its centre may not
        // be settled.
        StepUntil(static () => Screens.IsUIActive("WorldMapUI") && !Screens.IsUIActive("CloudLoadingUI"), "The map doesn't open.");
        var camp = Player.GetSubJsonTree("group.union_center_pos")!;
        var map = Actor.GetWorldController();
        // The map must be centred on the alliance's own building, not on the lord's city.
        Assert.Equal((camp.GetInt("x"), camp.GetInt("y")), (map.viewCenterX, map.viewCenterY));
    }
}
