/*
 * Fills the player's data with made-up gear and opens the gear screens on it. An entry of Screens
 * runs only when it is called. Where a screen needs a dressed hero, Dressed stands as an argument
 * of Show, so bag and hero are filled before the screen reads them. The other entries hand over
 * their values directly or, for the reset screen, write levels first.
 */
namespace Crownmere;

/// <summary>Gear of all grades, worn and in the bag.</summary>
sealed class GearSamples : ISamples
{
    const string Hero = "H1";

    public string[] OnlyHere => ["SelectEquipToEnhanceUI"];

    /// <summary>None takes back what was chosen before.</summary>
    public Dictionary<string, string[]> Meant => new()
    {
        ["SelectItemsUI"] = ["NumSelectBar may be 0"], ["SelectEquipToEnhanceUI"] = ["NumSelectBar may be 0"],
    };

    public Dictionary<string, Action> Screens => new()
    {
        ["EquipInfoUI"] = static () => UIEquipInfo.Show(Dressed(), 1),
        ["EquipListUI"] = static () => UIEquipList.Show(Dressed(), 1),
        ["EquipListUI empty"] = static () => UIEquipList.Show(Dressed(), 5),
        ["EnhanceEquipUI"] = static () => UIEnhanceEquip.Show(Dressed(), 1),
        ["SelectItemsUI"] = static () => UISelectItems.Show(JsonTree.Create("itemId", "WHET2", "itemMaxNums", 24,
            "itemSelectNums", 9, "TotalExp", 250)),
        ["HeroResetUI"] = static () =>
        {
            // Dressed gives back the id of its hero, so he gets gear and level 42 here, while the
            // two others get a level only.
            foreach (var (id, level) in (ReadOnlySpan<(string, int)>)[(Dressed(), 42), ("H2", 17), ("H3", 8)])
                Player.SetInt($"heroView.had.{id}.lv", level, false);
            UIHeroReset.Show();
        },
        ["SelectEquipToEnhanceUI"] = static () => UISelectEquipToEnhance.Show(Piece("GEAR13_3", 400, 6), 2, 6, null),
    };

    /// <summary>A hero with a weapon that has learned something, while better and worse ones lie in the bag.</summary>
    static string Dressed()
    {
        // What a piece has learned is part of its pile's key, so equal pieces with different exp
        // don't share a pile.
        foreach (var (id, exp, count) in (ReadOnlySpan<(string, int, int)>)[("GEAR11_1", 0, 7), ("GEAR11_2", 150, 1),
            ("GEAR11_3", 0, 2), ("GEAR11_4", 700, 1), ("GEAR22_2", 0, 5), ("GEAR31_1", 0, 12), ("GEAR34_5", 0, 1)])
            Player.SetSubJsonTree($"{HeroGear.Bag}.{HeroGear.Pile(id, exp)}", Piece(id, exp, count), false);
        foreach (var (stone, count) in (ReadOnlySpan<(string, int)>)[("WHET1", 48), ("WHET2", 12), ("WHET3", 3)])
            Player.SetInt($"bagView.item_list.{stone}", count, false);
        // Places 1 and 3 are filled. Place 1 holds a piece with 380 exp, so that there is progress
        // to show.
        Player.SetSubJsonTree($"heroView.had.{Hero}.military",
            JsonTree.Create("pos_1", Piece("GEAR11_3", 380, 1), "pos_3", Piece("GEAR13_2", 0, 1)), false);
        return Hero;
    }

    /// <summary>
    /// The "unid" is made just like the key in the bag, so code that looks a pile up by it finds
    /// the same one.
    /// </summary>
    static JsonTree Piece(string id, int exp, int count) =>
        JsonTree.Create("id", id, "unid", HeroGear.Pile(id, exp), "exp", exp, "num", count);
}
