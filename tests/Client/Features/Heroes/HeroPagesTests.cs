/*
 * Walks through the hero list and the hero page by taps, from calling a hero to his stars, quality
 * and levels. Items and state are set beforehand; results are read from the screens, the game's
 * own heroes and the server's record. Some tests change the server behind the game's back with
 * Conceal, to see the page recover from a refusal. The training tests share Hold, which keeps a
 * finger on a button for a given time.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>From the main screen to each hero, and what makes him stronger there.</summary>
public sealed class HeroPagesTests : GameTest
{
    /// <summary>
    /// Seconds to step while a newly opened screen plays out, before the next tap or check.
    /// </summary>
    const float Reveal = 2;

    /// <summary>
    /// The names of the unlocked cards in the order of the list, so a comparison checks order and
    /// content at once. No cards give an empty string.
    /// </summary>
    static string Shown => string.Join(' ',
        Screens.FindUI("AllHeroListUI").GetWidget<XScrollList>("UnLockList").children.Select(static card => card.gameObject.Name));

    [Fact]
    public void The_list_calls_heroes_and_leads_to_those_who_are_here()
    {
        Give("H4S", 10);
        GoHome();
        Tap("HERO");
        Assert.Equal("H1 H3 H2", Shown);
        Tap("NoActiveWidget/0/LockList/1");
        Step(Reveal);
        Tap("Close");
        Assert.Contains("H4", Shown);

        Tap("H4");
        Tap("btn_collect");
        Assert.Equal("Tamsin", Text("HeroName"));
        // He stands between others, and the way goes round.
        var first = Text("HeroName");
        // With H4 called there are four heroes, so four steps forward must end where they began.
        for (var i = 0; i < 4; i++)
            Tap("nextHeroBtn");
        Assert.Equal(first, Text("HeroName"));
        Tap("Close");

        // Closing him brings the list back, which knows whom the player likes.
        Tap("collect");
        // Only H4 was marked on his page, so the filter for favourites leaves him alone.
        Assert.Equal("H4", Shown);
        Tap("special");
        Assert.Equal("", Shown);
    }

    [Fact]
    public void Who_comes_to_the_kingdom_while_the_player_looks_at_him_can_be_called()
    {
        const string Newcomer = "H18";
        Given(static state => state.SetInt("bagView.item_list.H18S", 10));
        GoHome();
        UIHero.Show(Newcomer, null, true);
        Step(1);
        // The wait is the time at which the hero opens less the present, in seconds. The page is
        // kept, because the same open one must change later.
        var (page, wait) = (Screens.FindUI("HeroUI")!, (int)Heroes.GetHeroOpenTime(Newcomer) - Now);
        Assert.Equal((true, false), (page.GetElement("heroUnlockDesBg").Active, Guide.IsNeedHandle($"hero.{Newcomer}.activate")));
        // One second more than needed, so that the opening time has surely passed.
        Wait(wait + 1);
        Step(1);
        Assert.Equal((false, true), (page.GetElement("heroUnlockDesBg").Active, Guide.IsNeedHandle($"hero.{Newcomer}.activate")));
    }

    [Fact]
    public void The_page_leads_to_no_list_when_the_player_goes_elsewhere()
    {
        GoHome();
        // Two ways of leaving: to another screen in the city, and out of it to the login.
        foreach (var leave in (Action[])[UILevel.ShowLatest, static () => GlobalManager.GotoState(GlobalManager.SN_PLATFORM_LOGIN)])
        {
            UIHero.Show("H1", ["H1"], false);
            Step();
            leave();
            Step(1);
            // Closing a hero normally brings his list back. Here neither may appear, since it
            // would cover the place he went to.
            Assert.DoesNotContain(FrontToBack, static screen => screen.Name is "AllHeroListUI" or "HeroUI");
        }
    }

    [Fact]
    public void A_hero_shows_his_skills_in_a_fight_from_which_the_player_comes_back_to_him()
    {
        GoHome();
        UIHero.Show("H1", ["H1", "H2"], true);
        Step();
        Tap("btn_show");
        Tap("btn_fight");
        // The fight needs time to load, so the test waits for its screen and not for a fixed time.
        StepUntil(static () => Screens.IsUIActive("SkillPreviewCombatUI"), "No fight begins.");
        Step(Reveal);
        Tap("PauseBtn");
        Tap("ExitBtn");
        StepUntil(static () => Screens.IsUIActive("HeroExhibitionUI"), "The player doesn't come back.");
        Step(Reveal);
        Tap("Close");
        // The way back is whole: behind the exhibition lies the hero page from which he set out.
        Assert.True(Screens.IsUIActive("HeroUI"));
    }

    [Fact]
    public void After_a_refusal_a_star_can_still_be_had_when_the_stones_are_back()
    {
        Give("H1S", 140);
        UIHero.Show("H1", ["H1", "H2"], true);
        Step();
        Tap("btn_soul");
        // Somebody has used them elsewhere.
        Conceal(static state => state.SetInt("bagView.item_list.H1S", 0));
        Tap("UpgradeBtn");
        // The game didn't know that the stones were gone, so it asked, and the server refused
        // once. The star must stay at 1.
        Assert.Single(Refused);
        Assert.Equal(1, Heroes.GetHeroStar("H1"));
        Change(static state => state.SetInt("bagView.item_list.H1S", 140));
        // The same page is still open, so this tap also shows that the refusal hasn't left the
        // button blocked.
        Tap("UpgradeBtn");
        Assert.Equal(2, Heroes.GetHeroStar("H1"));
    }

    [Fact]
    public void Stones_bring_star_after_star_and_medals_the_next_quality()
    {
        Give("H1S", 140);
        Give("HERO_MEDAL", 100);
        GoHome();
        UIHero.Show("H1", ["H1", "H2"], true);
        Step();
        Tap("btn_soul");
        // He starts with one star, and the 140 stones are enough for the four that follow. Each
        // success screen has to be closed before the next tap.
        for (var star = 2; star <= 5; star++)
        {
            Tap("UpgradeBtn");
            Assert.True(Screens.IsUIActive("HeroUpgradeStarSuccessUI"));
            Tap("OK");
        }
        Step(Reveal);
        Assert.Equal(5, Heroes.GetHeroStar("H1"));

        // Nobody has tapped for it: after the fifth star the page turns to quality by itself.
        Assert.True(Screens.IsUIActive("HeroQualityBreachUI"));
        Tap("AutoBreachBtn");
        StepUntil(static () => Screens.IsUIActive("HeroQualityUpgradeUI"), "The hero doesn't reach his next quality.");
        // However many steps it took, they are told at once.
        Step(3);
        Assert.False(Screens.IsUIActive("FlowTipUI"));
        Tap("OK");
        // The next quality starts at one star again, so stars alone don't tell how far a hero has
        // come.
        Assert.Equal((2, 1), (Truth.GetInt("heroView.had.H1.quality"), Heroes.GetHeroStar("H1")));
        AssertInStep();

        // The reward for his second star still waits.
        Assert.Equal((1, 5), (Heroes.GetHeroNumByStar(2), Heroes.GetMaxHeroStar()));
        // The task is marked on the server as ready, so that its reward can be asked for although
        // he is back at one star.
        Change(static state => state.SetInt("task_data.grow_task.GD_109", 1));
        Assert.NotNull(Do(static done => Tasks.GetTaskReward(TASK_TYPE.GROW_TYPE, "GD_109", done)));
    }

    [Fact]
    public void A_dot_shows_as_long_as_there_are_stones_for_a_star()
    {
        UIHero.Show("H1", null, true);
        // The dot must come with 140 stones and go with none, while the page stays open.
        foreach (var stones in (int[])[140, 0])
        {
            Bag.SetItemData("H1S", stones);
            Step(0.5f);
            // The point may not exist at all; a missing one gives null, which counts as no dot.
            Assert.Equal(stones > 0, Screens.FindUI("HeroUI")!.GetElement("btn_soul").Find("point")?.ActiveSelf == true);
        }
    }

    [Fact]
    public void Who_lacks_medals_makes_some()
    {
        Give("TRAIN_DAN", 3);
        // At five stars the page behind btn_soul offers quality, where medals are needed, and not
        // stars.
        Given(static state => state.SetInt("heroView.had.H1.star", 5));
        UIHero.Show("H1", null, true);
        Step();
        Tap("btn_soul");
        Tap("OnceBreachBtn");
        var gold = Truth.GetInt("user_info.score.G");
        Tap("CompoundBtn");
        // One medal costs two of the three TRAIN_DAN and 100 gold.
        Assert.Equal((1, 1, gold - 100),
            (Bag.GetItemCount("HERO_MEDAL"), Bag.GetItemCount("TRAIN_DAN"), Truth.GetInt("user_info.score.G")));
        Assert.Equal("1", Text("labelContainer/label_curNum"));
    }

    [Fact]
    public void Holding_the_button_trains_a_hero_up_to_a_level_that_costs_dust()
    {
        foreach (var price in (ReadOnlySpan<string>)["HEP", "M", "H_DUST"])
            Give(price, 1_000_000);
        Given(static state =>
        {
            // Level 18 leaves two levels to train before the one that asks for dust.
            foreach (var (field, value) in (ReadOnlySpan<(string, int)>)[("lv", 18), ("quality", 2), ("star", 3)])
                state.SetInt("heroView.had.H1." + field, value);
        });
        UIHero.Show("H1", null, true);
        Step(0.5f);
        Hold("UpgradeBtn", 3);
        // He rises from 18 to 20, yet the server's log has a single request: the levels gained
        // during one hold are sent together. Holding longer doesn't carry him past 20, since the
        // next level wants the player's consent.
        Assert.Equal((20, 1), (Truth.GetInt("heroView.had.H1.lv"), Log.Count(static line => line.Contains("HeroAction.UpLv"))));

        // What he learns there is shown before the player pays, and that it makes him stronger.
        var next = XUtil.NumStringToInt(Text("nextPower"));
        // Turned into numbers first, because as text 900 would come after 1000.
        Assert.True(XUtil.NumStringToInt(Text("curPower")) < next);
        Tap("enter");
        Assert.Equal(next, Truth.GetInt("heroView.had.H1.sword"));
        // Level 21 also raises a skill, and the game's copy of the hero must know it without a new
        // login.
        Assert.Equal((21, 3), (Truth.GetInt("heroView.had.H1.lv"), Heroes.GetHeroByID("H1")!.GetInt("skills.H1_3")));
    }

    [Fact]
    public void A_slow_tap_trains_a_hero_by_one_level()
    {
        Give("HEP", 100_000);
        Give("M", 100_000);
        UIHero.Show("H1", null, true);
        Step(0.5f);
        // 0.7 seconds is long for a tap but must not yet count as holding, so he gains one level
        // and not several.
        Hold("UpgradeBtn", 0.7f);
        Assert.Equal(2, Truth.GetInt("heroView.had.H1.lv"));
    }

    [Fact]
    public void A_level_that_the_server_refuses_doesnt_stay_on_the_page()
    {
        Give("HEP", 100_000);
        Give("M", 100_000);
        UIHero.Show("H1", null, true);
        Step(0.5f);
        // The game still believes in its coins, so it lets him rise on the page until the server
        // answers.
        Conceal(static state => state.SetInt("user_info.score.M", 0));
        // Looked at while the finger is still down: the page runs ahead of the server.
        Hold("UpgradeBtn", 1.5f, () => Assert.NotEqual("Level 1", Text("cur_lv/value")));
        Assert.Single(Refused);
        // After the refusal the page has to go back to the level that the server knows.
        Assert.Equal("Level 1", Text("cur_lv/value"));
    }

    /// <summary>
    /// Presses the button's centre of reach, lets the time pass, and runs the optional check before
    /// the finger is lifted. The step and the settling afterwards let the request go out and its
    /// answer arrive, so callers can read the result at once.
    /// </summary>
    void Hold(string button, float seconds, Action? meanwhile = null)
    {
        var (at, _) = Reach(Elements.Find(Screens.FindUI("HeroUI")!, button)!);
        Touches.Down(0, at.X, at.Y);
        Step(seconds);
        meanwhile?.Invoke();
        Touches.Up(0, at.X, at.Y);
        Step();
        Settle();
    }
}
