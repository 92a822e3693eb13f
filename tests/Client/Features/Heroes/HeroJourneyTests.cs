/*
 * Raises heroes through their page and through direct calls, and checks that the game's copy, the
 * page and the server agree afterwards. The limits set by the lord's level and the hero's stars
 * decide how much of what he has learned counts at once. Calls wrapped in Do come back when their
 * callback has run, so the lines after them can read the result. The last two tests look at heroes
 * whom the lord doesn't have yet.
 */
namespace Crownmere.Tests;

/// <summary>Heroes grow by taps, and game and server agree on how far.</summary>
public sealed class HeroJourneyTests : GameTest
{
    const string Hero = "H1";

    /// <summary>
    /// The server's figure, not the game's, so a level that the game has only foreseen doesn't
    /// count here.
    /// </summary>
    int Level => Truth.GetInt($"heroView.had.{Hero}.lv");

    [Fact]
    public void Every_honest_tap_brings_a_hero_a_level()
    {
        Give("HEP", 100_000);
        Give("M", 100_000);
        Give("LORE3", 4);
        UIHero.Show(Hero, null, true);
        Step(0.3f);

        // A finger that trembles comes down again before the server has answered.
        var heroes = Game.Heroes;
        var before = Level;
        var (at, _) = Reach(Elements.Find(Screens.FindUI("HeroUI")!, "UpgradeBtn")!);
        // No step lies between the two taps, so the second one comes while the first is
        // unanswered.
        for (var i = 0; i < 2; i++)
        {
            Touches.Down(0, at.X, at.Y);
            Touches.Up(0, at.X, at.Y);
        }
        Step();
        Settle();
        // Two taps, one level: the second must not be paid for as well.
        Assert.Equal(before + 1, Level);

        // He learns more than his lord lets him use, and still goes on from where he is.
        Do(done => heroes.AddHeroExp(Hero, JsonTree.Create("LORE3", 4), () => done(JsonTree.Empty)));
        Assert.Equal(Level, heroes.GetHeroByID(Hero)!.GetInt("lv"));
        // Taken again, because the books have raised him since.
        before = Level;
        UIHero.Show(Hero, null, true);
        Tap("UpgradeBtn");
        Assert.Equal((before + 1, before + 1), (Level, heroes.GetHeroByID(Hero)!.GetInt("lv")));
        Assert.Equal(Truth.GetInt($"heroView.had.{Hero}.exp"), heroes.GetHeroByID(Hero)!.GetInt("exp"));
        // Equal numbers aren't enough; the server must not have turned down a single request on
        // the way.
        Assert.Empty(Refused);
    }

    [Fact]
    public void What_a_hero_has_learned_counts_as_soon_as_he_may_rise()
    {
        Give("LORE3", 10);
        Give("H1S", 20);
        Give("EXP4", 1);
        Do(static done => Game.Heroes.AddHeroExp(Hero, JsonTree.Create("LORE3", 10), () => done(JsonTree.Empty)));
        // The experience of ten books is kept, but he stays at level 1 as long as his lord's level
        // forbids more.
        Assert.Equal(1, Level);
        UIHero.Show(Hero, null, true);
        Step(0.3f);
        // His lord has held him back, then his stars.
        Do(static done => Game.Bag.UseItems("EXP4", 1, _ => done(JsonTree.Empty)));
        Assert.Equal(10, Level);
        Assert.Equal("Level 10", Text("cur_lv/value"));
        AssertInStep();
        // The new star lifts the limit of 10, and what he learned before carries him to 12 without
        // another book.
        Do(static done => Game.Heroes.LvUpStar(Hero, reply => done(reply!)));
        Assert.Equal(12, Level);
    }

    [Fact]
    public void A_hero_who_comes_is_as_strong_as_his_page_has_said()
    {
        const string Stranger = "H5";
        UIHero.Show(Stranger, null, false);
        Step(0.3f);
        // Compared as the page writes them, so a difference in rounding or format would show too.
        var said = (Text("hero_power/value"), Text("hero_soldier/value"));
        Give(Stranger + "S", Soulstones.ToCall(Game.Tables, ConfigManager.GetRow("hero", Stranger)));
        Do(static done => Game.Heroes.SummonHero(Stranger, done));
        // Drops the old page, so the numbers below come from one built for a hero who is now the
        // lord's own.
        Screens.ResetAllUI();
        UIHero.Show(Stranger, null, false);
        Step(0.3f);
        Assert.Equal((true, said), (Game.Heroes.IsOwnHero(Stranger), (Text("hero_power/value"), Text("hero_soldier/value"))));
    }

    [Fact]
    public void Who_is_still_to_come_can_be_a_favourite()
    {
        const string Stranger = "H20";
        UIHero.Show(Stranger, null, false);
        Step(0.3f);
        Tap("btn_collect");
        // The mark is kept apart from the heroes he has, so it can stand on the server for one who
        // isn't his.
        Assert.Equal((false, 1), (Game.Heroes.IsOwnHero(Stranger), Truth.GetInt($"heroView.tag_hero.{Stranger}")));
        AssertInStep();
        // The same button takes the mark away again.
        Tap("btn_collect");
        Assert.False(Game.Heroes.CheckFagHero(Stranger));
    }
}
