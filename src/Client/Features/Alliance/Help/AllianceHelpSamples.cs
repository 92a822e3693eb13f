/*
 * Opens the alliance's warehouse, gift and help screens with made-up data, one action for each
 * named case. Most actions hand a tree straight to ShowUI and so skip the requests that the
 * screens' own Show methods make. The helpers below build trees with the keys that those screens
 * read, so a key renamed there must be renamed here too.
 */
namespace Crownmere;

/// <summary>What allies share and store, with every state of a row.</summary>
sealed class AllianceHelpSamples : ISamples
{
    /// <summary>
    /// Times are offsets from Now, taken when an action runs. The full gift sample thus has one
    /// expired chest (-400), two waiting and two opened.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["UnionWarehouseUI"] = static () => UIMgr.instance.ShowUI("UnionWarehouseUI", JsonTree.Create(
            "warehouseView", Stock(("UR", 48_200, 600), ("UW", 51_730, 600), ("US", 23_900, 300), ("UI", 9_410, 300),
                ("UG", 12_060, 300),
                ("Score", 184_300, 0)),
            "warehouseLog", new List<JsonTree>
            {
                Use("Aldric", "H1", 2400, 1, "AT_SMITHY", "UR", 4000, "UW", 4000),
                    Use("Sylwen", "H4", 31_000, 2, AllianceRules.Flag, "UW", 400, "US", 300),
                Use("Runa", "H6", 90_000, 2, AllianceRules.Flag, "UW", 400, "US", 300),
                    Use("Aldric", "H1", 200_000, 1, "AT_MILL", "UR", 1200, "US", 800),
            })),
        ["UnionWarehouseUI new"] = static () => UIMgr.instance.ShowUI("UnionWarehouseUI", JsonTree.Create(
            "warehouseView", Stock(("UR", 2000, 0), ("UW", 2000, 0), ("US", 1500, 0), ("UI", 1000, 0), ("UG", 1000, 0), ("Score", 0, 0)))),
        ["StrongestUnionGiftUI"] = static () =>
            UIMgr.instance.ShowUI("StrongestUnionGiftUI", JsonTree.Create("data", JsonTree.Create(
            "1", Gift("UCHEST1", -400), "2", Gift("UCHEST2", 9000, "SPDA2", 3, "RR2", 2, "SPDB2", 3),
            "3", Gift("UCHEST3", 100_000), "4", Gift("UCHEST1", 31_000),
                "5", Gift("UCHEST3", 800, "DIA1", 1, "RI2", 3, "SPDR3", 2)))),
        ["StrongestUnionGiftUI none"] = static () => UIMgr.instance.ShowUI("StrongestUnionGiftUI"),
        ["StrongestUnionHelpFunctionUI"] = static () =>
            UIMgr.instance.ShowUI("StrongestUnionHelpFunctionUI", JsonTree.Create("gid", "101", "reset_time", Now + 20_000)),
        ["StrongestUnionGoddessHelpRuleUI"] = UIStrongestUnionGoddessHelpRule.Show,
    };

    /// <summary>
    /// The keys must match those of Screens. The full gift sample is listed as well because its
    /// unopened chests have no rewards.
    /// </summary>
    public Dictionary<string, string[]> Meant => new()
    {
        ["UnionWarehouseUI new"] = ["empty list rows"], ["StrongestUnionGiftUI none"] = ["empty list rows"],
        ["StrongestUnionGiftUI"] = ["empty list rewards"],
    };

    /// <summary>
    /// The same cap of 100,000 goes to all goods. Score exceeds it with 184,300, but the warehouse
    /// shows no cap for points.
    /// </summary>
    static JsonTree Stock(params ReadOnlySpan<(string Good, int Count, int Speed)> goods)
    {
        var stock = new JsonTree();
        foreach (var (good, count, speed) in goods)
            stock[good] = JsonTree.Create("curCap", count, "cap", 100_000, "speed", speed);
        return stock;
    }

    /// <summary>
    /// The goods spent alternate between name and amount, and ago is in seconds: 2400 means forty
    /// minutes before now.
    /// </summary>
    static JsonTree Use(string name, string head, int ago, int type, string id, params ReadOnlySpan<object?> spent) =>
        JsonTree.Create(
        "userName", name, "head", head, "useTime", Now - ago, "type", type, "id", id, "useList", JsonTree.Create(spent));

    /// <summary>
    /// A negative time left makes the chest expired, unless reward pairs are given, which make it
    /// an opened one.
    /// </summary>
    static JsonTree Gift(string chest, int left, params ReadOnlySpan<object?> reward) =>
        JsonTree.Create("item", chest, "time", Now + left, "reward", JsonTree.Create(reward));
}
