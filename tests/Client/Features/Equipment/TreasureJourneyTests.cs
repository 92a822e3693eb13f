/*
 * Plays a veteran's suit and crystal pages by tapping, and compares what the pages show with Truth
 * and with the lord's goods. Two tests go through a whole upgrade or exchange, and the last sets
 * the castle to level 10 to see which doors stay shut.
 */
namespace Crownmere.Tests;

/// <summary>Suits and crystals of a lord who has played for long.</summary>
public sealed class TreasureJourneyTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_suit_has_its_last_star_once_all_parts_are_ahead()
    {
        GoHome();
        Tap("LordIcon");
        // The buff is read before the upgrade, as only its growth is checked and not its size.
        var yield = Truth.GetFloat("update_buff.10_RES_yield");
        Tap("btn_suit");
        Tap("S1");
        Tap("UpgradeBtn");
        Assert.Contains("suit_parts_missing", Messages);
        // The fifth part is the one that holds the star back. Once SP1_5 is at 5 the same button
        // raises the suit to star 5, which the list shows as 6/6.
        Tap(Screens.FindUI("LordSuitPartUI")!.GetElement("parts").Children[4].GetElement("ActivationBtn"));
        Tap("UpgradeBtn");
        Assert.Equal((5, 5), (Truth.GetInt("pokedex.S1.star"), Truth.GetInt("pokedex.S1.part.SP1_5")));
        Assert.True(Truth.GetFloat("update_buff.10_RES_yield") > yield);
        Assert.Equal("6/6", Screens.FindUI("LordSuitUI")!.GetElement("S1").GetWidget<Label>("progressValue").Text);
    }

    [Fact]
    public void Crystals_are_fused_set_and_taken_out()
    {
        GoHome();
        UITreasure.Show(null);
        Step(1);
        // The first one is chosen from the beginning.
        Assert.Same(Screens.FindUI("TreasureUI")!.GetElement("list").Children[0], XZemViewBox.s_current!.gameObject);
        Tap("list/1");
        Tap("synthesisBtn");
        Tap("SyntheticBtn");
        Assert.Equal((2L, 62L), (TheLord.Count("CSL1_8"), TheLord.Count("CSL1_9")));
        Tap("list/0");
        Tap("setBtn");
        Assert.Equal(("CSL1_9", 51L), (Truth.GetStringList("crystal")[0], TheLord.Count("CSL1_4")));
        AssertInStep();
        Tap("unSet");
        // Taking a crystal out leaves an empty text at its place, so the list keeps its positions.
        Assert.Equal("", Truth.GetStringList("crystal")[0]);
    }

    [Fact]
    public void What_the_castle_has_not_reached_stays_closed()
    {
        GrowTo(10);
        GoHome();
        UITreasure.Show(null);
        Step(1);
        Tap("venery");
        // The tap on the closed tab changes nothing: the tab from before is still the current one.
        Assert.Equal("justice", Screens.FindUI("TreasureUI")!.GetWidget<UIToggleEx>("Toggle").currentTab!.gameObject.Name);
        Tap("Close");
        Tap("LordIcon");
        Tap("btn_suit");
        Tap("S2");
        Assert.False(Screens.IsUIActive("LordSuitPartUI"));
    }
}
