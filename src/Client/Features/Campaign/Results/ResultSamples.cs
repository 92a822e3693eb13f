/*
 * Offers the win and loss screens under names, each with an action that opens it on made-up data
 * instead of a server's reply. Nothing opens until such an action is called. The riddle sample
 * first runs a battle, because the walk to the gate needs a field and a front hero from the
 * player's formation.
 */
namespace Crownmere;

/// <summary>The end of a battle that nobody fought.</summary>
sealed class ResultSamples : ISamples
{
    /// <summary>
    /// Shared by the plain win and the loss.
    /// </summary>
    static readonly JsonTree s_deeds = JsonTree.Create("1", JsonTree.Create("hero", JsonTree.Create("a", JsonTree.Create("id", "H2",
        "dmg", JsonTree.Create("val", 400)))));

    public Dictionary<string, Action> Screens => new()
    {
        ["LevelCombatSuccessUI"] = static () => UILevelCombatSuccess.ShowUI(JsonTree.Create("index", "BR1_1", "star", 3,
            "item_list", JsonTree.Create("M", 120, "HEP", 150, "SPDB1", 2, "CHEST1", 1), "combatStat", s_deeds)),
        // Won at once; the button leads to the gate of a riddle.
        ["LevelCombatSuccessUI before a riddle"] = static () => TestBattle.Start("H1,H2,H3 M1", 0, BattleDisplayType.NoGraphics,
            static _ =>
                UILevelCombatSuccess.ShowUI(JsonTree.Create("index", "sample", "star", 3,
                    "item_list", JsonTree.Create("M", 120, "CHEST1", 1))),
            GlobalManager.SN_MAINLINE, "ruins"),
        ["LevelCombatFailUI"] = static () => UILevelCombatFail.Show(JsonTree.Create("combatStat", s_deeds)),
    };
}
