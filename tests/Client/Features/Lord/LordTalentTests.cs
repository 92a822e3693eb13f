namespace Crownmere.Tests;

/// <summary>The lord's talents: points from his levels, several pages to spend them on, and what they change.</summary>
public sealed class LordTalentTests : GameTest
{
    public LordTalentTests()
    {
        Given(state =>
        {
            state.SetInt("lord.lv", 8);
            state.SetInt64("lord.exp", Server.Tables["lord_exp"].GetInt64("8"));
            state.SetInt("user_info.score.D", 900);
        });
        GoHome();
        Tap("LordIcon");
        Tap("Genius");
    }

    [Fact]
    public void Levels_bring_points_that_make_the_lord_better_page_by_page()
    {
        Assert.Equal("7", Text("GeniusPointNum"));

        // What a talent needs is raised on the way; what lies behind another closed one waits.
        Tap("GN_THRIFT");
        Tap("UnLockBtn");
        Assert.Contains("lord_talents_10", Messages);
        Tap("Close");
        Tap("GN_LORE");
        Tap("FullLevelBtn");
        Assert.Equal("Needs Master Builders level 2.", Messages[^1]);
        Tap("UnLockBtn");
        Assert.Equal(2, Truth.GetInt("genius.GN_BUILD"));
        Tap("FullLevelBtn");
        Assert.Equal((5, 0), (Truth.GetInt("genius.GN_LORE"), Truth.GetInt("genius_point")));
        Assert.Equal(0.04f, Actor.GetZemBuffController().GetTotalBuffValue("10_spd_build"), 3);
        AssertInStep();

        // The next page has all points again, and the first one keeps its own.
        Tap("PageAddBtn");
        TapPage(2, "Btn");
        Tap("buttons/btn");
        TapPage(2, "NameBtn");
        Type("InputeContentBg", "Raid[ff0000]s");
        TapPage(2, "Btn");
        Assert.Equal(("Raids", 7, 700),
            (Truth.GetString("genius_page.genius_name"), Truth.GetInt("genius_point"), Truth.GetInt("user_info.score.D")));
        Assert.Equal(0, Actor.GetZemBuffController().GetTotalBuffValue("10_spd_build"));
    }

    /// <summary>He is asked about the army that he keeps ready, too.</summary>
    [Fact]
    public void Whoever_was_shown_an_item_for_new_talents_pays_no_diamonds_when_it_is_gone()
    {
        Give("SR1", 1);
        Tap("GN_BUILD");
        Tap("FullLevelBtn");
        Assert.Equal(2, Truth.GetInt("genius_point"));
        Conceal(static state => state.SetInt("bagView.item_list.SR1", 0));
        SetsByHand(WorldController.KeptArmies);
        Player.SetString($"{WorldController.KeptArmies}.0", """{"g_id":1}""", false);
        Reset();
        Assert.Contains(Localization.Get(Agreement.Dearer), Messages);
        Assert.Equal((2, 900), (Truth.GetInt("genius_point"), Truth.GetInt("user_info.score.D")));
        Give("SR1", 1);
        Reset();
        Assert.Equal((7, 0L), (Truth.GetInt("genius_point"), TheLord.Count("SR1")));
        AssertInStep();

        void Reset()
        {
            Tap("ResetGenius");
            Tap("UseItem");
            Tap(Screens.FindUI("MessageBox3UI")!, "btnList/0");
        }
    }

    void TapPage(int page, string button) =>
        Tap(Screens.FindUI("LordGeniusPageUI")!.GetElement("list").Children[page - 1].GetElement(button));
}
