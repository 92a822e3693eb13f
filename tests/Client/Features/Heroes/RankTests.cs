/*
 * Lets one hero win hunts until his military rank rises, and checks that he then leads more
 * soldiers. Hunt sends marches straight to the server, while the hero's page stays open and IsAway
 * reads from it whether he is on the road. A last part logs in again to see that the news of the
 * new rank comes once and not twice.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>Heroes rise by the fights that their armies win.</summary>
public sealed class RankTests : GameTest
{
    const string Hero = "H1";

    [Fact]
    public void A_hero_who_has_won_often_enough_rises_and_leads_more()
    {
        GoHome();
        UIHero.Show(Hero, null, true);
        var wins = Server.Tables["hero_military_quality"].GetInt("2.wins");
        // With one soldier in each beast's army, five soldiers are enough to win each hunt.
        foreach (var (_, beast) in Server.Tables["tolvar_monster"].Rows)
            beast.SetSubJsonTree("soldiers", JsonTree.Create("S1", 1));
        var led = HeroController.GetHeroArmyLimit(Game.Heroes.GetHeroByID(Hero)!);
        for (var i = 0; i < wins; i++)
        {
            // Checked before each hunt, so a rank that came one win too early would be noticed.
            Assert.Equal(1, Truth.GetInt($"heroView.had.{Hero}.military_lv"));
            Hunt();
            Assert.True(IsAway());
            // Long enough for the way there, the fight and the way home.
            Wait(10_000);
            Assert.False(IsAway());
        }
        AssertInStep();
        // The whole gain must come from the second rank.
        Assert.Equal(led + HeroController.GetRankArmyLimit(2), HeroController.GetHeroArmyLimit(Game.Heroes.GetHeroByID(Hero)!));

        // He hears of it also when he was away.
        LogIn();
        GoHome();
        Assert.Equal("Recruit", Text("LastMilitaryRank"));
        Tap("SureBtn");
        GoHome();
        Assert.False(Screens.IsUIActive("HeroMilitaryRankUpgradeUI"));
    }

    /// <summary>What his page says, which is open all the time.</summary>
    bool IsAway()
    {
        Settle();
        Step();
        return Screens.FindUI("HeroUI")!.GetElement("heroState").Active;
    }

    void Hunt()
    {
        // The server is asked for a monster of level 1, and its place goes into the march.
        var place = JsonTree.Parse(Server.Answer("WorldwarAction.findPos", TheLord,
            JsonTree.Create("map_tp", (int)MAP_TP.NPC, "map_lv", 1, "map_id", "1")))!.GetSubJsonTree("info.pos")!;
        Server.InTurn(() => Server.Hear("REQ_MARCH_OUT", TheLord, JsonTree.Create("k", 2, "x", place["x"], "y", place["y"],
            "tp", (int)MARCH_TP.MARCH_TP_MONSTER, "formation", JsonTree.Create(
                "soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", 5) },
                "hero", new List<JsonTree> { JsonTree.Create("k", Hero, "v", 0) }))));
    }
}
