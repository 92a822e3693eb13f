namespace Crownmere;

/// <summary>The player's hallows and those of others.</summary>
sealed class HallowSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["HallowsUI"] = static () => Show("HALLOWS_1"),
        ["HallowsUI resting"] = static () => Show("HALLOWS_2"),
        ["HallowsRankUI"] = UIHallowRank.Show,
    };

    /// <summary>Only the game believes it, until it hears of the lord again.</summary>
    static void Show(string worn)
    {
        var hallows = new JsonTree();
        foreach (var id in (string[])["HALLOWS_1", "HALLOWS_2", "HALLOWS_5"])
            hallows[id] = JsonTree.Create("on", id == worn ? 1 : 0, "u_t", id == "HALLOWS_2" ? Now + 9000 : 0,
                "p_t", Now + 100000, "idu", id);
        Player.UpdatePropertySet(new() { ["lord.hallows"] = JsonTree.Create("c_t", 0, "list", hallows) });
        UIHallow.Show();
    }
}
