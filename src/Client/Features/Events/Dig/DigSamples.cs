/*
 * Opens the digging screens on made-up states. The treasure entries put hoes in the bag and then
 * go through UIDigTreasure.Show, while the list of finds gets a tree that Finds builds from the
 * mineral table. The store is handed a view of the same shape as an answer from the server.
 */
namespace Crownmere;

/// <summary>Digging with many hoes in the bag.</summary>
sealed class DigSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["DigTreasureUI"] = static () => Show("1"),
        ["DigTreasureUI golden"] = static () =>
        {
            Player.SetInt("maincity.building_list.1.build_lv", 9, false);
            Show("2");
        },
        ["DigTreasureShowItemUI"] = static () => UIDigTreasureShowItem.ShowUI(Finds(), "", "", null),
        ["MineralHeightStoreUI"] = static () => UIMgr.instance.ShowUI("MineralHeightStoreUI",
            JsonTree.Create("data", JsonTree.Create("store_time", Now + 7000, "store_num", JsonTree.Create("2", 5, "3", 2)))),
    };

    static void Show(string tab)
    {
        Bag.AddItemData(JsonTree.Create("HOE", 64, "HOE1", 25, "D_RED", 340), false);
        UIDigTreasure.Show(tab);
    }

    static JsonTree Finds()
    {
        // First() throws for a kind without rows, so each kind in the table needs at least one.
        var finds = ConfigManager.GetTable("mineral").Values.OfType<JsonTree>()
            .Select(static kind => kind.Values.OfType<JsonTree>().First()).ToList();
        // With same at 3, cells 0 to 2 get the find's own picture, and cells 3 and 4 borrow from
        // finds[(i + cell) % Count].
        return JsonTree.Create("winIconAry_list", finds.Where(static find => find.ContainsKey("reward")).Select((find, i) =>
            JsonTree.Create("num", i == 0 ? 3 : 1, "item", find["reward"], "pictureArr", Enumerable.Range(0, 5).Select(cell =>
                (cell < find.GetInt("same") ? find : finds[(i + cell) % finds.Count]).GetString("picture_key")).ToList())).ToList());
    }
}
