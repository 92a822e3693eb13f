/*
 * Dresses heroes, teaches their weapons and resets them, and checks what each step leaves on the
 * server. Most tests give the lord items, open the hero's page and tap, then compare the server's
 * record with the page and the bag. Two reset tests check that gear and experience come back and
 * that the refund is the one computed beforehand. The last test feeds a small table of its own to
 * HeroGear.Feed and needs no screens.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>What the campaign yields, heroes wear; and it learns.</summary>
public sealed class HeroGearTests : GameTest
{
    static readonly string[] s_gear = ["GEAR11_1", "GEAR11_2", "GEAR13_1", "GEAR31_1"];

    /// <summary>
    /// Read anew from the server on each use. A hero who wears nothing may have no entry, and the
    /// empty tree then lets Count be 0 instead of failing.
    /// </summary>
    JsonTree Worn => Truth.GetSubJsonTree("heroView.had.H1.military") ?? new();

    [Fact]
    public void A_hero_wears_the_best_and_his_weapon_learns_from_the_rest()
    {
        foreach (var piece in s_gear)
            Give(piece, 2);
        Give("WHET1", 10);
        Give("M", 10_000);
        GoHome();
        UIHero.Show("H1", null, true);
        Step();
        // His strength without gear, kept for two comparisons: gear must raise it, and taking the
        // gear off must bring back exactly this number.
        var power = Truth.GetInt64("heroView.had.H1.sword");
        Tap("WearEquipBtn");
        // GEAR11_1 and GEAR11_2 compete for one place and the better one wins. GEAR31_1 isn't put
        // on him, though it lies in the bag.
        Assert.Equal("GEAR11_2 GEAR13_1", string.Join(' ', Worn.Values.OfType<JsonTree>().Select(static piece => piece.GetString("id"))));
        Assert.True(Truth.GetInt64("heroView.had.H1.sword") > power);
        Assert.Equal(XUtil.ToFormatString(Truth.GetInt("heroView.had.H1.sword"), 1), Text("hero_power/value"));
        AssertInStep();

        Assert.True(Guide.IsNeedHandle("strength_hero.H1.strength.3"));

        // Another weapon, and the old one lies in the bag again.
        Tap("HeroNeedItems/1");
        Tap("ChangeBtn");
        Tap("rows/1/button");
        Assert.Equal("GEAR11_1", Worn.GetString("pos_1.id"));
        AssertInStep();

        Tap("HeroNeedItems/1");
        Tap("EnhantBtn");
        Tap("AutoBtn");
        Tap("ChangeBtn");
        // Two of the ten WHET1 are used up, and the weapon stands at 100 experience, which makes
        // it level 1.
        Assert.Equal((100, 8), (Worn.GetInt("pos_1.exp"), Bag.GetItemCount("WHET1")));
        Assert.Equal(1, HeroController.GetHeroEquipLv(Heroes.GetHeroEquip("H1", 1)!));
        Tap("Close");
        Tap("RemoveEquipBtn");
        Assert.Equal((0, power), (Worn.Count, Truth.GetInt64("heroView.had.H1.sword")));
    }

    /// <summary>Half a level makes it no stronger, but it is worth more than a new one.</summary>
    [Fact]
    public void What_has_begun_to_learn_is_worn_again_before_its_equals()
    {
        Give("GEAR11_1", 3);
        // The change is made in the server's own turn, so it doesn't cut into other work there.
        // One of the three pieces now has 50 experience, the other two stay new.
        Server.InTurn(() => Server.Players.Take(TheLord).ChangeGear("GEAR11_1", 50, 1));
        GoHome();
        UIHero.Show("H1", null, true);
        Step();
        Tap("WearEquipBtn");
        // 50 shows that the used piece was picked, not one of the two new ones with the same id.
        Assert.Equal(50, Worn.GetInt("pos_1.exp"));
        AssertInStep();
    }

    [Fact]
    public void A_hero_begins_anew_and_gives_back_what_he_has_cost()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 10);
            foreach (var (id, level) in (ReadOnlySpan<(string, int)>)[("H1", 12), ("H2", 5)])
                state.SetInt($"heroView.had.{id}.lv", level);
        });
        Give("GEAR11_1", 1);
        // He must wear something before the reset, or the empty Worn afterwards would prove
        // nothing.
        Do(done => Heroes.SetAllEquip("H1", done));
        GoHome();
        UIHeroReset.Show();
        Step();
        Assert.True(Reads("2/3"));
        Tap("H1");
        Tap("btn_reset");
        Tap("btn");
        Assert.Equal((1, 0), (Truth.GetInt("heroView.had.H1.lv"), Worn.Count));
        // The lord had no such experience before, so his balance is the refund itself: the whole
        // exp_need of the row for level 12.
        Assert.Equal(ConfigManager.GetConfig("hero_exp", "herolv_12")!.GetInt("exp_need"), Player.GetInt("user_info.score.HEP"));
        Assert.True(Reads("1/3"));
        AssertInStep();

        // His dots are switched off now; his gear waits for him all the same.
        UIHero.Show("H1", null, true);
        Step();
        Tap("WearEquipBtn");
        // The reset took the piece off but left it in the bag, from where one tap puts it back on.
        Assert.Single(Worn);
    }

    /// <summary>Levels that books have brought cost no coins. So none come back for them, and none are shown.</summary>
    [Fact]
    public void A_hero_who_begins_anew_gives_back_what_was_shown()
    {
        Given(static state =>
        {
            state.SetInt("lord.lv", 20);
            state.SetInt64("lord.exp", 40_000);
        });
        Give("LORE3", 10);
        Heroes.AddHeroExp("H1", JsonTree.Create("LORE3", 10), null);
        Settle();
        var hero = Heroes.GetHeroByID("H1")!;
        // Computed before the reset, because it depends on the hero's level and experience, which
        // the reset takes away.
        var (exp, coins, _) = HeroGrowth.Refund(Tables, hero);
        // The coins must stay below the row's full crystal_need, since the levels came from books
        // and not from payment.
        Assert.InRange(coins, 0, ConfigManager.GetRow("hero_exp", $"herolv_{hero.GetInt("lv")}").GetInt("crystal_need") - 1);
        // His stars hold him back from what else he has learned.
        Assert.Equal(10 * Tables["item"].GetInt("LORE3.effect.hero_exp"), exp);
        // Taken after the books are used, so that the differences below hold the refund and
        // nothing else.
        var before = (TheLord.Count("HEP"), TheLord.Count("M"));
        Do(done => Heroes.reqResetHeroLv("H1", done));
        Assert.Equal((exp, coins), (TheLord.Count("HEP") - before.Item1, TheLord.Count("M") - before.Item2));
    }

    /// <summary>
    /// Each row gives the experience before, the amount fed, then the expected level, rest and
    /// cost. With 30 and 150, the first 70 points complete level 1 at 2 each, which is 140; the
    /// other 80 cost 3 each, which is 240; together 380, with 80 left over. With 99 points level 1
    /// is missed by one, and the cost is 99 x 2 = 198.
    /// </summary>
    [Theory]
    [InlineData(0, 150, 1, 50, 350)]
    [InlineData(30, 150, 1, 80, 380)]
    [InlineData(0, 100, 1, 0, 200)]
    [InlineData(0, 99, 0, 99, 198)]
    [InlineData(0, 400, 1, 100, 800)]
    public void Feeding_costs_what_each_level_asks_for(int exp, int fed, int level, int rest, int cost)
    {
        // A row tells how many points lead up to its level and what each of them costs. Level 0 is
        // the start, so its row is empty.
        var kind = JsonTree.Parse("""{"0":{},"1":{"cost_exp":100,"coefficient":2},"2":{"cost_exp":200,"coefficient":3}}""")!;
        var growth = HeroGear.Feed(kind, exp, fed);
        Assert.Equal((level, rest, cost), (growth.Level, growth.Exp, growth.Cost));
    }
}
