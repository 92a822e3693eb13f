/*
 * Checks the table of combat statistics: whose side stands first, how long the bars are and which
 * names are shown. One test hands the screen a finished tree, the other lets CombatStatMgr build
 * it from two lords. Both then step the screens for a moment and read the widgets.
 */
namespace Crownmere.Tests;

public sealed class CombatStatTests : ScreenTest
{
    /// <summary>
    /// The bars are measured against the best single hero of both sides, not against a team's sum.
    /// The strongest has 4000, so his bar is full, and the 1000 of the other side's hero gives
    /// 0.25. Measured against the sum of 5000 it would be 0.2.
    /// </summary>
    [Theory]
    [InlineData("me", "foe", "Mine", 1)]
    [InlineData("foe", "me", "Theirs", 0.25f)]
    public void Bars_compare_all_heroes_and_the_player_comes_first(string attacker, string defender, string firstName, float firstBar)
    {
        Player.SetString("lord.uid", "me", true);
        Player.gameObject.AddComponent<MainActorController>();
        UICombatStat.ShowUI(JsonTree.Create("winner", "1",
            "1", JsonTree.Create("uid", attacker, "name", "Mine", "head", "portrait_a", "hero", Units(4000, 1000)),
            "2", JsonTree.Create("uid", defender, "name", "Theirs", "head", "portrait_b", "hero", Units(1000))));
        Step(0.3f);
        var panel = Screens.FindUI("CombatStatUI")!.FindDeep("combatStatTeamPanel1")!;
        Assert.Equal(firstName, Text(panel, "playerName"));
        Assert.Equal(firstBar, panel.GetWidget<Slider>("attackProcessBar").Value);
        // Nobody has healed, so the greatest value is 0 as well, and the bar must still be exactly
        // 0.
        Assert.Equal(0, panel.GetWidget<Slider>("healProcessBar").Value);
    }

    /// <summary>"max" is the key of a text.</summary>
    [Fact]
    public void A_lord_named_like_the_key_of_a_text_keeps_his_name()
    {
        var (lord, foe) = (Side("max", false), Side("Isolde", true));
        // Must come before GetCombatStat, which hands out what is stored here.
        CombatStatMgr.instance.SetCombatResult(true, lord, foe);
        UICombatStat.ShowUI(CombatStatMgr.instance.GetCombatStat());
        Step(0.3f);
        var names = Screens.FindUI("CombatStatUI")!.GetComponentsInChildren<Label>().Where(static label => label.gameObject.Name == "playerName");
        // The player's name stays as he wrote it, though a text has the same key. Only the foe
        // marked isnpc is expected under a localized name.
        Assert.Equal(["max", Localization.Get("Arena_NPC_6")], names.Select(static label => label.Text));

        static GameObject Side(string name, bool isOfServer)
        {
            var side = new GameObject(name);
            side.AddComponent<PropController>();
            side.GetPropController().SetString("name", name, false);
            side.GetPropController().SetBool("isnpc", isOfServer, false);
            return side;
        }
    }

    /// <summary>
    /// Makes one hero for each number, with the damage he has dealt. They all have the id H1, so
    /// only the keys c-0, c-1 and so on tell them apart.
    /// </summary>
    static JsonTree Units(params ReadOnlySpan<int> dealt)
    {
        var units = new JsonTree();
        for (var i = 0; i < dealt.Length; i++)
            units[$"c-{i}"] = JsonTree.Create("id", "H1", "lv", 3, "quality", 2, "dmg", JsonTree.Create("val", dealt[i]));
        return units;
    }
}
