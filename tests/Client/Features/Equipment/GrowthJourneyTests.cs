namespace Crownmere.Tests;

/// <summary>Stronger pieces: attempts, blessings, several levels at once, and strength that goes over to another piece.</summary>
public sealed class GrowthJourneyTests : GameTest
{
    const string Sword = "lord.equip_on.2", Ring = "lord.equip_bag.ring";

    [Fact]
    public void A_blessed_piece_gets_stronger_and_hands_its_strength_on()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 9);
            state.SetInt("user_info.vip_lv", 6);
            state.SetSubJsonTree("user_info.score", JsonTree.Create("W", 9, "R", 9, "G", 900000, "S", 9, "I", 9, "D", 50));
            state.SetSubJsonTree("bagView.item_list", JsonTree.Create("FS5", 12, "TS", 1));
            state.SetSubJsonTree(Sword, JsonTree.Create("eq_idu", "sword", "id", "EQ2_1", "bl", 40));
            state.SetSubJsonTree("lord.equip_bag", JsonTree.Create("ring", JsonTree.Create("id", "EQ6_1")));
        });
        GoHome();
        var power = Truth.GetInt64("lord.sword");
        Tap("LordIcon");
        Tap("EquipList/2");
        Tap("btnStrengthen");
        Tap("ContainerToggle/1");
        Tap("btn_strengthen");
        Tap("OK");
        Step(4);
        Assert.Equal((1, 0, 11L), (Truth.GetInt(Sword + ".lv"), Truth.GetInt(Sword + ".bl"), Lord.Count("FS5")));
        Assert.True(Truth.GetInt64("lord.sword") > power);
        Tap("btn_ok");

        Server.Chance = new Lucky();
        Tap("btn_switch");
        Tap("AddBtn");
        Tap("btn_oneKey");
        Tap("OK");
        Tap("btn_oneKey");
        Assert.Equal((3, 6L), (Truth.GetInt(Sword + ".lv"), Lord.Count("FS5")));
        AssertInStep();

        Change(static state => state.SetInt(Sword + ".lv", 5));
        LogIn();
        GoHome();
        UILordEquipOperation.Show(LordEquipViewType.ChangeLv, Actor.GetEquipController().GetSingleLordEquipOn(ELordEquipType.WEAPON));
        Step(1);
        Tap(Screens.FindUI("LordEquipOperationUI")!.GetElement("InfoChange").GetElement("Panel/list").Children[0]);
        Tap("btn_change_lv");
        Tap("OK");
        Assert.Equal((0, 5), (Truth.GetInt(Sword + ".lv"), Truth.GetInt(Ring + ".lv")));
        AssertInStep();
    }

    sealed class Lucky : Random
    {
        public override double NextDouble() => 0;
    }
}
