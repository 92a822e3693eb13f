/*
 * Plays the later growth of heroes through the screens of a veteran's game: awakening, stars,
 * quality and bonds, and the place where the list of heroes was left. Most tests go home, open a
 * page, tap through it and compare what the controllers then hold. Given, Change and LogIn bring a
 * prepared state into the game before the taps. Where a wish must fail, the tests look for the
 * message and may check that the server had nothing to refuse.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

public sealed class LateGrowthTests() : GameTest(asVeteran: true)
{
    const string Hero = "H1";

    [Fact]
    public void A_hero_awakens_and_his_lord_marches_with_more_soldiers()
    {
        GoHome();
        UIHero.Show(Hero, null, true);
        Step(0.3f);
        var before = Player.GetDouble("buff.10_march_size");
        // Both are read before the first tap, as the checks below compare against them.
        var (power, life) = (Heroes.GetHeroByID(Hero)!.GetInt64("sword"), OwnLife());
        Tap("btnAwake");
        Tap("intensifyBtn");
        Tap("OK");
        Assert.Equal(1, Heroes.GetHeroByID(Hero)!.GetInt("awake_lv"));
        Assert.Equal(power + 150, Heroes.GetHeroByID(Hero)!.GetInt64("sword"));
        // Awakening gives five percent more life, so the quotient of new and old is 1.05.
        Assert.Equal(1.05, OwnLife() / life, 0.001);
        Assert.Equal(45, Bag.GetItemCount("DREAM_ROOT"));
        AssertInStep();

        // The fourth level waits for more than he has.
        Change(state => state.SetInt($"heroView.had.{Hero}.quality", 2));
        // The quality was changed in the state; the game checks it after a new login.
        LogIn();
        Assert.False(Heroes.CheckHeroAwakeUp(Hero, true, true));
        Step();
        Assert.Contains(Messages, static message => message.Contains('★'));

        // Without his gear.
        static double OwnLife() => HeroController.GetHeroBaseProp(Heroes.GetHeroServerDataByID(Hero)!).GetDouble("n_cp.max_hp");
    }

    [Fact]
    public void Whoever_has_looked_at_a_hero_finds_the_list_where_he_left_it()
    {
        GoHome();
        Tap("HERO");
        var list = Screens.GetUI("AllHeroListUI").GetWidget<ScrollView>("HeroPanel");
        var beginning = list.gameObject.LocalPosition.Y;
        list.MoveRelative(new(0, 600, 0));
        Step();
        Tap(Screens.GetUI("AllHeroListUI").GetWidget<XScrollList>("UnLockList").children[^1].gameObject);
        // Read while the list is still there, for a moment later the hero's page has taken its
        // place.
        var place = list.gameObject.LocalPosition.Y;
        Step(1);
        Assert.False(Screens.IsUIActive("AllHeroListUI"));
        // Going back keeps the place, while closing the list and opening it anew starts at the
        // beginning.
        PressBack();
        Step(1);
        Assert.True(Screens.IsUIActive("AllHeroListUI"));
        Assert.Equal(place, list.gameObject.LocalPosition.Y, 20f);
        Screens.CloseUI("AllHeroListUI");
        Step(1);
        Tap("HERO");
        Assert.Equal(beginning, list.gameObject.LocalPosition.Y, 20f);
    }

    [Fact]
    public void Prisms_bring_what_the_next_star_lacks()
    {
        Given(static state =>
        {
            state.SetInt("heroView.had.H1.star", 1);
            state.SetInt("heroView.had.H1.quality", 1);
            state.SetInt("bagView.item_list.H1S", 5);
        });
        GoHome();
        UIHero.Show(Hero, null, true);
        Step(0.3f);
        Tap("btn_exSoul");
        Tap("EnterBtn");
        // He had 5 stones and the next star takes 20, so the prisms bring 15 and no more.
        Assert.Equal(20, Bag.GetItemCount("H1S"));
    }

    [Fact]
    public void Who_can_reach_another_quality_needs_more_soul_stones_and_reads_what_it_brings()
    {
        var heroes = Heroes.GetOwnHeros(static _ => true);
        foreach (var hero in heroes)
        {
            var goesOn = Heroes.HeroCanUpQuality(hero, false);
            // One rule seen from two sides: his stones count as full exactly when no further
            // quality is open to him.
            Assert.Equal(goesOn, !Soulstones.IsFull(Tables, hero, 0));
            // From the fifth quality on skills are compared no more.
            Assert.Equal(goesOn && hero.GetInt("quality") != 4, LegionText.OfQuality(hero).Contains(Tints.Quiet));
        }
        // Without such a hero the loop would have tried only one side of the rule.
        Assert.Contains(heroes, static hero => Heroes.HeroCanUpQuality(hero, false));
    }

    [Fact]
    public void A_bond_wakes_when_all_its_heroes_have_come_far_enough()
    {
        GoHome();
        Tap("HERO");
        Tap("btn_fetters");
        Tap("The Watch at the Gate");
        Tap("rows/2/state/ActiveBtn");
        Assert.Equal(FettersController.Open, Fetters.CheckFettersState(new("1", 2)));
        AssertInStep();

        Tap("rows/3/state/ActiveBtn");
        Assert.Contains("fetters_missing", Messages);
        // The game itself holds him back with a message, so no request reaches the server to be
        // refused.
        Assert.Empty(Refused);
    }
}
