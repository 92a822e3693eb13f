/*
 * Checks how forge materials are counted, made and split, first through EquipController alone and
 * then by tapping UIEquipMaterial. Goods turns a short text into the bag's item list, and Owned
 * turns the materials in Truth back into the same form, so that what goes in and what comes out
 * can be compared as text. The tests with the page let time pass after a tap, because the result
 * isn't there at once.
 */
namespace Crownmere.Tests;

/// <summary>Materials of the forge: four of a kind are one of the next.</summary>
public sealed class MaterialTests : GameTest
{
    /// <summary>
    /// In the first row two MAT_ORE2 make nothing directly, but 20 MAT_ORE1 give five more, and
    /// seven are enough for one MAT_ORE3. It uses both MAT_ORE2 and 2 × 4 = 8 MAT_ORE1 for the two
    /// that are missing. In the third row 9 / 4 gives 2, and three MAT_ORE1 don't help.
    /// </summary>
    [Theory]
    [InlineData("MAT_ORE1 20, MAT_ORE2 2", 0, 1, "MAT_ORE2 2, MAT_ORE1 8")]
    [InlineData("MAT_ORE1 16", 0, 1, "MAT_ORE1 16")]
    [InlineData("MAT_ORE1 3, MAT_ORE2 9", 2, 2, "MAT_ORE2 4")]
    public void Lower_levels_help_out(string owned, int direct, int most, string used)
    {
        Given(state => state.SetSubJsonTree("bagView.item_list", Goods(owned)));
        Assert.Equal((direct, most), (EquipController.GetCanSyntheticMaterialNums("MAT_ORE3", false),
            EquipController.GetCanSyntheticMaterialNums("MAT_ORE3", true)));
        Assert.Equal(Goods(used).ToString(), EquipController.SyntheticNeedMaterial("MAT_ORE3", 1, true).ToString());
    }

    [Fact]
    public void Materials_are_made_of_each_other()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("bagView.item_list", Goods("MAT_ORE1 16, MAT_ORE2 4"));
        });
        GoHome();
        UIEquipMaterial.Show("MAT_ORE2", UIEquipMaterial.Type.Synthetic);
        Settle();
        Tap("SyntheticBtn");
        Step(2);
        Assert.Equal("MAT_ORE1 16, MAT_ORE3 1", Owned());

        // No MAT_ORE2 is left now, so the 16 MAT_ORE1 have to become four of them on the way.
        // Drawing on a lower level asks for an OK.
        Tap("SyntheticBtn");
        Tap("OK");
        Step(5);
        Assert.Equal("MAT_ORE3 2", Owned());
    }

    [Fact]
    public void Materials_are_split_again()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("bagView.item_list", Goods("MAT_ORE3 2"));
        });
        GoHome();
        UIEquipMaterial.Show("MAT_ORE3", UIEquipMaterial.Type.Split);
        Settle();
        // What comes while he looks counts too.
        Give("MAT_ORE3", 1);
        Tap("SplitBtn");
        Step(2);
        Assert.Equal("MAT_ORE2 12", Owned());
        // But who has chosen a number keeps it.
        Give("MAT_ORE3", 3);
        // The bag holds three and the number goes down to two. The fourth piece doesn't raise it
        // again, so two are split into eight: 12 + 8 = 20, and two stay.
        Tap("NumCrtl/Reduce");
        Give("MAT_ORE3", 1);
        Tap("SplitBtn");
        Step(2);
        Assert.Equal("MAT_ORE2 20, MAT_ORE3 2", Owned());
    }

    [Fact]
    public void Who_leaves_while_a_material_is_made_finds_the_next_page_in_order()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetSubJsonTree("bagView.item_list", Goods("MAT_ORE1 16, MAT_ORE2 4, MAT_LEATHER1 4"));
        });
        GoHome();
        UIEquipMaterial.Show("MAT_ORE2", UIEquipMaterial.Type.Synthetic);
        Settle();
        Tap("NumCrtl/Add");
        Tap("SyntheticBtn");
        Tap("OK");
        // The page closes before any time has passed since the OK, so the making ends while the
        // leather page is open. That page must still make its own material.
        Screens.CloseUI("EquipMaterialUI");
        UIEquipMaterial.Show("MAT_LEATHER1", UIEquipMaterial.Type.Synthetic);
        Step(5);
        Tap("SyntheticBtn");
        Step(2);
        Assert.Equal("MAT_LEATHER2 1, MAT_ORE3 2", Owned());
    }

    /// <summary>
    /// Sorted by key, so the order in the bag doesn't matter. A used up material must be gone from
    /// the list, as an entry with zero would show in the text.
    /// </summary>
    string Owned() => string.Join(", ", Truth.GetSubJsonTree("bagView.item_list")!
        .Where(static item => item.Key.StartsWith("MAT")).OrderBy(static item => item.Key)
        .Select(static item => $"{item.Key} {item.Value}"));

    /// <summary>
    /// Expects pairs of key and number, parted by a comma and one space. An item without a number
    /// throws.
    /// </summary>
    static JsonTree Goods(string list)
    {
        var goods = new JsonTree();
        foreach (var item in list.Split(", ").Select(static item => item.Split(' ')))
            goods[item[0]] = long.Parse(item[1]);
        return goods;
    }
}
