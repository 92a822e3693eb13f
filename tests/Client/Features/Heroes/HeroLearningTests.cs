/*
 * Works on a veteran's hero at the two ends of his growth, his last level and a fresh start. The
 * first test puts him one point short of the end and shows that no tome is wasted beyond it. The
 * second resets him, pays for levels and resets him again to compare the coins.
 */
namespace Crownmere.Tests;

/// <summary>What heroes learn from tomes.</summary>
public sealed class HeroLearningTests() : GameTest(asVeteran: true)
{
    const string Squire = "H8", Tome = "LORE1";

    [Fact]
    public void Nobody_learns_beyond_his_last_level()
    {
        var last = HeroController.GetHeroMaxGradeQualityStarLevel(Game.Heroes.GetHeroByID(Squire)!);
        Given(state =>
        {
            state.SetInt("lord.lv", 60);
            state.SetInt("bagView.item_list." + Tome, 70);
            // One point short of the last level, so a single tome is enough and 69 of the 70 must
            // remain.
            foreach (var (key, value) in ((string, int)[])[("quality", HeroGrowth.LastQuality(Game.Tables, Squire)), ("star", 5), ("lv", last - 1),
                ("exp", HeroController.GetHeroLevelupNeedExp(last) - 1)])
                state.SetInt($"heroView.had.{Squire}.{key}", value);
        });
        GoHome();
        UIAddHeroExp.Show(Squire);
        Step();
        Tap("btn");
        Assert.Equal((last, 69), (Truth.GetInt($"heroView.had.{Squire}.lv"), TheLord.Count(Tome)));

        UIAddHeroExp.Show(Squire);
        Step();
        Assert.Equal(Localization.Get("castle_tipsB3"), Text("note"));
        // Calls past the page, which has already said no: the tomes must be kept here as well.
        Game.Heroes.AddHeroExp(Squire, JsonTree.Create(Tome, 69), null);
        Settle();
        Assert.Equal(69, TheLord.Count(Tome));
    }

    [Fact]
    public void Who_begins_anew_gives_back_what_was_paid_for_him()
    {
        // This first reset clears what the veteran had paid before, so the count below starts with
        // no debt.
        Do(static done => Game.Heroes.reqResetHeroLv(Squire, done));
        var coins = TheLord.Count("M");
        Do(static done => Game.Heroes.HeroUpLv(Squire, 9, done));
        // Makes sure that the levels did cost something, or the equality at the end would hold
        // without any refund.
        Assert.True(TheLord.Count("M") < coins);
        Do(static done => Game.Heroes.reqResetHeroLv(Squire, done));
        Assert.Equal(coins, TheLord.Count("M"));
    }
}
