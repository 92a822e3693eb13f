/*
 * Plays the life of an imprint through its pages: casting, wearing, strengthening and smelting.
 * Each test lays out the dragon or the bag with Given before it goes home and opens a page, then
 * reads the outcome from Truth. An imprint is named by its id and level, so strengthening changes
 * the name itself: SEAL1_1#0 becomes SEAL1_1#1. A higher grade can be cast once the one before it
 * has reached level 10, and the tests come at that rule from several sides.
 */
namespace Crownmere.Tests;

/// <summary>Imprints of the dragon, from the fire to its scales and back.</summary>
public sealed class ImprintJourneyTests : GameTest
{
    /// <summary>
    /// Worn holds the name of the imprint in the first place, such as SEAL1_1#10 for grade 1 at
    /// level 10. Store maps such names to entries whose "num" counts equal ones. A worn imprint
    /// isn't listed in the store.
    /// </summary>
    const string Worn = "dragon.ipt.1", Store = "dragon.i_bag";

    [Fact]
    public void An_imprint_is_cast_worn_strengthened_and_smelted()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 14);
            state.SetSubJsonTree("maincity.building_list.49",
                JsonTree.Create("build_idu", "49", "build_id", "B40", "build_lv", 1, "start_time", 0));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("DRA_1", 40, "BALL", 500));
        });
        GoHome();
        var power = Truth.GetInt64("lord.sword");
        UIDragonImprint.Show();
        Settle();
        Step(1);
        Tap("btnCasting");
        // Casting the first grade takes 10 DRA_1 and 20 BALL: 40 becomes 30, and 500 becomes 480.
        Assert.Equal((1, 30L, 480L), (Truth.GetInt(Store + ".SEAL1_1#0.num"), TheLord.Count("DRA_1"), TheLord.Count("BALL")));

        // The second grade has to wait until the first one is as strong as it gets.
        Tap("list/1");
        Tap("btnCasting");
        Assert.Contains("mussVerbessert", Messages);
        Tap("MyImprint");
        Tap("btnEquip");
        Assert.Equal("SEAL1_1#0", Truth.GetString(Worn));
        Assert.True(Truth.GetInt64("lord.sword") > power);

        Tap("btnEnhance");
        Tap("btnUp");
        Assert.Equal(("SEAL1_1#1", 475L), (Truth.GetString(Worn), TheLord.Count("BALL")));
        // One tap gave level 1 for 5 BALL; holding the button runs through the other nine levels.
        // By level 10 the 30 DRA_1 left after casting are used up.
        Hold("btnUp", 2.2f);
        Assert.Equal(("SEAL1_1#10", 0L), (Truth.GetString(Worn), TheLord.Count("DRA_1")));
        AssertInStep();
        Assert.Equal(Truth.GetString(Worn), Player.GetString(Worn));

        // With level 10 reached and new material in the bag, the dot for casting lights up. The
        // new grade then takes the place of the old imprint, which moves to the store at its full
        // level.
        Give("DRA_1", 20);
        Assert.True(Actor.GetGuideController().IsNeedHandle("dragonNotice.imprint.pos.1.casting"));
        Tap("Close");
        Tap("ImprintCasting");
        Tap("list/1");
        Tap("btnCasting");
        Assert.Equal(("SEAL1_2#0", 1), (Truth.GetString(Worn), Truth.GetInt(Store + ".SEAL1_1#10.num")));

        Tap("btnSmelt");
        Tap("rows/0");
        Tap("btnSmelt");
        // Smelting gives back the 40 DRA_1 that the first imprint had swallowed, 10 for casting
        // and 30 for its ten levels. The empty store shows that the second grade is still worn.
        Assert.Equal((40L, 0), (TheLord.Count("DRA_1"), Truth.GetSubJsonTree(Store)!.Count));

        // With nothing left for a place he begins anew, on the page that has been open all the time.
        Tap("Close");
        // Here btnEquip takes the worn imprint off, which puts it in the store, where the smelting
        // page can reach it. Without this step it couldn't be smelted.
        Tap("MyImprint");
        Tap("btnEquip");
        Tap("btnSmelt");
        Tap("rows/0");
        Tap("btnSmelt");
        Tap("Close");
        Tap("ImprintCasting");
        Tap("list/0");
        Tap("btnCasting");
        Assert.Equal(1, Truth.GetInt(Store + ".SEAL1_1#0.num"));
        Assert.Empty(Refused);
    }

    [Fact]
    public void Of_several_in_store_the_strongest_lets_the_next_grade_be_cast()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 14);
            // Nothing is worn, and the store lists level 2 before level 10. Whoever looked at the
            // first entry alone would find the grade too weak and keep the second one locked.
            state.SetSubJsonTree("dragon", JsonTree.Parse("""
                {"d_a":{"eq":1,"star":1,"lv":1,"exp":0},"sk":{},"ipt":{},"i_lk":{"1":1},"i_bag":{
                "SEAL1_1#2":{"id":"SEAL1_1","grade":1,"lv":2,"pos":1,"num":1},"SEAL1_1#10":{"id":"SEAL1_1","grade":1,"lv":10,"pos":1,"num":1}}}
                """)!);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("DRA_1", 40, "BALL", 500));
        });
        GoHome();
        UIDragonImprint.Show();
        Settle();
        Tap("ImprintCasting");
        Tap("list/1");
        Tap("btnCasting");
        Assert.Equal(1, Truth.GetInt(Store + ".SEAL1_2#0.num"));
    }

    /// <summary>
    /// In the second row grade 4 is smelted while grade 2 is worn at level 10. List places count
    /// from 0, so "list/2" is grade 3, and SEAL1_3#0 must come out although "i_lk" says 4.
    /// </summary>
    [Theory]
    [InlineData(5, 4)]
    [InlineData(4, 2)]
    public void Whoever_has_smelted_the_upper_grades_casts_the_one_after_the_best_that_he_still_has(int smelted, int best)
    {
        Given(state =>
        {
            // In a string with two dollar signs, a pair of braces encloses a value to be filled
            // in. The closing braces of the JSON are therefore kept apart by spaces where they
            // would meet.
            state.SetSubJsonTree("dragon", JsonTree.Parse($$"""
                {"d_a":{"eq":1,"star":1,"lv":1,"exp":0},"sk":{},"ipt":{"1":"SEAL1_{{best}}#10"},"i_lk":{"1":{{smelted}} },"i_bag":{
                "SEAL1_{{smelted}}#0":{"id":"SEAL1_{{smelted}}","grade":{{smelted}},"lv":0,"pos":1,"num":1} } }
                """)!);
            state.SetInt("maincity.building_list.1.build_lv", 14);
        });
        // The upper grade is smelted before the page opens, so the page has to work out what can
        // be cast from what is left.
        Do(then => Game.Dragon.CleanImprint(JsonTree.Create($"SEAL1_{smelted}#0", 1), then));
        GoHome();
        UIDragonImprint.Show();
        Settle();
        Tap("ImprintCasting");
        Tap($"list/{best}");
        Tap("btnCasting");
        Assert.Equal($"SEAL1_{best + 1}#0", Truth.GetString(Worn));
    }

    [Fact]
    public void A_gift_that_comes_while_an_imprint_is_strengthened_promises_nothing()
    {
        Given(static state =>
        {
            state.SetSubJsonTree("dragon", JsonTree.Parse("""
                {"d_a":{"eq":1,"star":1,"lv":1,"exp":0},"sk":{},"ipt":{"1":"SEAL1_1#0"},"i_lk":{"1":1},"i_bag":{}}
                """)!);
            // Three levels take 30 pearls, four take 50.
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("DRA_1", 40, "BALL", 45));
        });
        GoHome();
        UIDragonImprintReinforce.Show("SEAL1_1", 0, 1);
        Step(1);
        var (at, _) = Reach(Screens.GetUI("DragonImprintReinforceUI")!.FindDeep("btnUp")!);
        Touches.Down(0, at.X, at.Y);
        // The gift arrives while the finger is still down, and the hold goes on for another
        // second. If the bag that comes with it brought back pearls already spent, the page would
        // go on to a fourth level.
        Step(0.95f);
        Server.Console.Run("gift SPDA1 1");
        Step(1);
        Touches.Up(0, at.X, at.Y);
        Settle();
        // Of 45 pearls three levels take 30. The 15 left don't pay for the fourth, which costs 20.
        Assert.Equal("SEAL1_1#3", Truth.GetString(Worn));
    }
}
