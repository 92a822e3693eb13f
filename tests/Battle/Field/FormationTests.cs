/*
 * Checks how FormationController shares out a team over nine slots and how it keeps the player's
 * own arrangement. Layout returns the ids by slot and also fills the grid of rows and columns
 * handed to it; DupPos_to_BattlePos links the two.
 */
namespace Crownmere.Tests;

public sealed class FormationTests : CoreTest
{
    /// <summary>
    /// Slots go by threes: 0 to 2 for row 2, 3 to 5 for row 4, 6 to 8 for row 6. Of two who wish
    /// slot 4 the first gets it, and the second goes to slot 1 in his own row. A wish goes before
    /// none: c takes 4 though it is listed last, and a and b settle beside it.
    /// </summary>
    [Theory]
    // Player's heroes: id, wished slot, row.
    [InlineData("a 4 2, b 4 2, c -1 6", " b  a  c ")]
    [InlineData("a -1 4, b -1 4, c 4 2", "   acb   ")]
    // Monsters of one kind: wishes don't count, and a tenth finds no place.
    [InlineData("m 0 4, m 0 4, m 0 4", "   mmm   ")]
    [InlineData("m 0 2, m 0 2, m 0 2, m 0 2, m 0 2, m 0 2, m 0 2, m 0 2, m 0 2, m 0 2", "mmmmmmmmm")]
    public void Heroes_get_the_slot_they_wish_or_the_best_for_their_row(string team, string slots)
    {
        var heroes = team.Split(", ").Select((text, i) =>
        {
            var part = text.Split(' ');
            return new HeroInfo(JsonTree.Create("id", part[0], "formation_row", int.Parse(part[2]), "formation_col", i),
                int.Parse(part[1]));
        }).ToList();
        var layout = new FormationController.FormationJsontreePos[7, 3];

        var found = FormationController.Layout(heroes, layout);

        Assert.Equal(slots, string.Concat(found.Select(id => id ?? " ")));
        // An empty slot must have an empty cell, and SingleOrDefault would throw if two heroes
        // shared one.
        foreach (var (slot, (row, column)) in FormationController.DupPos_to_BattlePos.Index())
            Assert.Equal(found[slot], layout[row, column].heroList.SingleOrDefault()?.GetString("id"));
    }

    [Fact]
    public void The_player_arranges_his_team_and_it_stays()
    {
        GlobalManager.main_actor = new GameObject();
        // This id goes into the key under which the team is saved.
        GlobalManager.main_actor.AddComponent<PropController>().SetString("lord.uidk", "7", false);
        Assert.Null(FormationController.GetCustomFormationPos(FormationType.Mainline));
        // With nothing saved yet, the change stores nine empty slots.
        FormationController.ChangeHeroPos(5, 16, FormationType.Mainline);
        Assert.Equal(",,,,,,,,", PlayerPrefs.GetString("7_Mainline_dupTeam"));

        FormationController.SaveCustomFormationPos(["a", "b", null, null, null, null, null, null, "c"], FormationType.Mainline);
        FormationController.ChangeHeroPos(5, 16, FormationType.Mainline);
        var saved = FormationController.GetCustomFormationPos(FormationType.Mainline);
        // Positions 5 and 16 stand for the first and last slot, so a and c change places. Null
        // comes back as an empty string.
        Assert.Equal(["c", "b", "", "", "", "", "", "", "a"], saved!);

        List<JsonTree> heroes = [.. "abd".Select(id => JsonTree.Create("id", $"{id}", "formation_row", 2))];
        var slots = FormationController.Layout(heroes, new FormationController.FormationJsontreePos[7, 3], saved);
        // The saved slot outweighs the row: a stays in 8 despite row 2. Slot 0, saved for the
        // absent c, stays empty, and the unsaved d goes to 2.
        Assert.Equal(",b,d,,,,,,a", string.Join(',', slots));
    }
}
