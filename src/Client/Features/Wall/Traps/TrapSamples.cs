/*
 * Opens the trap screens on a made-up wall. Open first writes traps and, if asked, a running job
 * into the player's "wall_data", and then shows the screen, which reads them from there.
 */
namespace Crownmere;

/// <summary>A wall with traps that has just been attacked.</summary>
sealed class TrapSamples : ISamples
{
    const int Level = 12;

    public Dictionary<string, Action> Screens => new()
    {
        ["TrapWorkShop1UI"] = static () => Open(static () => UITrapWorkShop1.Show(EnumBuildName.Door, $"{Level}")),
        ["TrapWorkShop1UI building"] = static () => Open(static () => UITrapWorkShop1.Show(EnumBuildName.Door, $"{Level}"), "train_data"),
        ["TrapWorkShopUI"] = static () => Open(static () => UITrapWorkShop.Show("T4", 120, 1700)),
        ["TrapRepairUI"] = static () => Open(static () => UITrapRepair.Show(EnumBuildName.Door, Level)),
        ["TrapRepairUI working"] = static () => Open(static () => UITrapRepair.Show(EnumBuildName.Door, Level), "repair_data"),
        ["DestroyTrapUI"] = static () => Open(static () => UIDestroyTrap.Show("T2", 1)),
    };

    static void Open(Action show, string work = "")
    {
        var traps = new JsonTree();
        foreach (var (id, sum, hurt) in new[] { ("T1", 240, 60), ("T2", 80, 35), ("T3", 150, 0), ("T4", 120, 44), ("T5", 30, 12) })
            traps[id] = JsonTree.Create("sum", sum, "hurt", hurt);
        Player.SetSubJsonTree("wall_data.traps_list", traps, false);
        // The samples share the player's data, so both jobs are removed first; one left by an
        // earlier sample would otherwise show up in the next.
        foreach (var place in (string[])["train_data", "repair_data"])
            Player.GetSubJsonTree("wall_data")?.Remove(place);
        // The job began 600 seconds ago and ends in 1500, which makes the total of 2100. Its 40
        // traps of kind T4 fit within the 44 damaged ones above.
        if (work != "")
            Player.SetSubJsonTree("wall_data." + work, JsonTree.Create("traps_list", JsonTree.Create("T4", 40), "num", 40,
                "start_time", Now - 600, "end_time", Now + 1500, "total_time", 2100), false);
        show();
    }
}
