namespace Crownmere.Tests;

public sealed class CombatStatTests : ScreenTest
{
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
        Assert.Equal(0, panel.GetWidget<Slider>("healProcessBar").Value);
    }

    static JsonTree Units(params ReadOnlySpan<int> dealt)
    {
        var units = new JsonTree();
        for (var i = 0; i < dealt.Length; i++)
            units[$"c-{i}"] = JsonTree.Create("id", "H1", "lv", 3, "quality", 2, "dmg", JsonTree.Create("val", dealt[i]));
        return units;
    }
}
