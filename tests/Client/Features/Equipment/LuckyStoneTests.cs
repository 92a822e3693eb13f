/*
 * Checks when lucky stones are spent on strengthening the lord's sword and how far they reach.
 * Both tests go through Open, which lays down the state first and then shows the strength page for
 * the weapon slot, so the page starts from the given level, blessings and stones.
 */
namespace Crownmere.Tests;

/// <summary>Lucky stones go with attempts that may fail.</summary>
public sealed class LuckyStoneTests : GameTest
{
    const string Sword = "lord.equip_on.2", Stone = "LUCK1";

    [Theory]
    [InlineData(0, 0)]
    [InlineData(3, 200)]
    public void None_is_spent_where_the_chance_is_certain(int level, int blessings)
    {
        Open(level, blessings, 5);
        SetsByHand(Sword);
        Assert.Equal("Chance: 100%", Text("label_fate_success"));
        Assert.False(Reads(Localization.Get("useLuckStone")));
        // The page doesn't offer the stone here, so the test hands it to the controller itself.
        // The level still rises by one and the five stones stay.
        Do(static cb => EquipController.StrengthEquip(Game.Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON), 0, Stone, cb));
        Assert.Equal((level + 1, 5L), (Truth.GetInt(Sword + ".lv"), TheLord.Count(Stone)));
    }

    [Fact]
    public void They_last_for_all_levels_that_are_offered()
    {
        // From level 3 the page offers 4/5. With the only stone chosen it offers 4/4, since one
        // stone lasts for one level.
        Open(3, 0, 1);
        Tap("btn_switch");
        Assert.True(Reads("4/5"));
        Tap("SelectLvBtn");
        Tap("Clover Stone (1 left)");
        Assert.True(Reads("4/4"));
    }

    void Open(int level, int blessings, int stones)
    {
        Given(state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("user_info.vip_lv", 6);
            state.SetInt64("user_info.score.G", 900000);
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("FS5", 100, Stone, stones));
            state.SetSubJsonTree(Sword,
                JsonTree.Create("eq_idu", "sword", "id", "EQ2_1", "lv", level, "bl", blessings, "bt", Now + Span.Day));
        });
        GoHome();
        UILordEquipOperation.Show(LordEquipViewType.Strength, Game.Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON));
        Step(1);
    }
}
