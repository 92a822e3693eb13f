namespace Crownmere;

/// <remarks>The places where items can be had, by the numbers that the item table has for them.</remarks>
public sealed partial class ZemItemController
{
    const string Tavern = "2";
    const string Closed = "msg_code_1366", NoBox = "word_Exclusive_awakening_itemNO", Nothing = "boss_tips11";

    /// <summary>Ways that only open a screen, and whether the screen that the player comes from closes.</summary>
    static readonly Dictionary<string, (Action? Open, bool Closes)> s_ways = new()
    {
        ["1"] = (UILevel.ShowLatest, true),
        ["78"] = (UIBuyGemBox.Show, false),
        ["21"] = (UIStoredValueNew.Show, true),
        ["101"] = (static () => UIArenaNew.Show(ArenaRules.Arena), true),
        ["102"] = (static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.MythShop), true),
        ["115"] = (UIStoredValueNew.Show, true),
        ["211"] = (static () => UIStoredValueNew.Show("hoe", Nothing), true),
        ["376"] = (UIHeroPalace.Show, true),
        ["712"] = (static () => UIWorldMap.openSearchRes(), true),
        ["713"] = (static () => UIWorldMap.openSearchRes(EnumKingdom.TYPE_NEST), true),
        ["714"] = (UIAdvancedArena.ShowUI, true),
        ["716"] = (static () => UIStoredValueNew.Show("lair_seal", Nothing), false),
        ["777"] = (static () => UIStoredValueNew.ShowForSort("lair", "1", Nothing), true),
        ["778"] = (static () => UIStoredValueNew.ShowForSort("lair", "2", Nothing), true),
        ["800"] = (static () => UIStoredValueNew.Show("hero_call", Nothing), false),
        ["987"] = (static () => UIStoredValueNew.Show("honor_medal", Nothing), false),
        ["998"] = (UIHeroFight.Show, true),
        ["720"] = (UITask.Show, true),
        ["721"] = (UIShipShop.Show, true),
        ["723"] = (UIDailySignIn.Show, true),
        ["724"] = (UIArmsRace.Show, true),
        ["725"] = (UIPersonalActivity.Show, true),
        ["722"] = (static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.ActiveShop), true),
        ["830"] = (UISearchLover.Show, true),
        ["831"] = (UILover.Show, true),
        ["840"] = (WakeStones, false),
        ["10011"] = (UIJungleAdventure.ShowOnce, true),
    };

    /// <summary>The features behind some ways, which may still be ahead of the player.</summary>
    static readonly Dictionary<string, string> s_doors = new()
    {
        ["714"] = AdvancedArenaController.Feature, ["723"] = "SIGNIN_DAILY", ["998"] = "HERO_FIGHTER",
    };

    /// <summary>Whether a way leads somewhere by now.</summary>
    public static bool Leads(string wayId) =>
        !s_ways.TryGetValue(wayId, out var way) || way.Open is not null;

    /// <summary>Leads the player to a place where an item can be had.</summary>
    /// <param name="close">Closes the screen that he comes from, when he leaves it.</param>
    /// <param name="cb">Told when he has bought the item.</param>
    public void GotoByWayId(string wayId, string itemId, Action? close, XCallbackFunc? cb, int needNum)
    {
        if (s_doors.GetValueOrDefault(wayId) is { } feature && !Features.CheckFeatureIsUnlock(feature))
            Features.ShowUnlockTip(feature, false);
        else if (!IsOpenNow(wayId))
            UIMgr.instance.ShowMessage(Closed);
        else if (wayId == "21" && itemId == "ACCELERATOR")
        {
            UIStoredValueNew.Show("jungle_ACCELERATOR", Nothing);
            close?.Invoke();
        }
        else if (s_ways.TryGetValue(wayId, out var way))
        {
            way.Open?.Invoke();
            if (way.Closes)
                close?.Invoke();
        }
        else if (wayId is ['1', '9', '5', >= '1' and <= '6' and var number])
            UseBox($"AWK_RES_BOX{number}", needNum, itemId, null);
        else if (wayId == Tavern)
        {
            GoToTavern();
            close?.Invoke();
        }
        else if (wayId == "7")
        {
            UIBuyItems.ShowUI(itemId, 1, info => cb?.Invoke(info));
            close?.Invoke();
        }
        else if (wayId == "900")
            UseBox("HSKINBOX_1", 1, "", reply =>
            {
                cb?.Invoke(reply);
                close?.Invoke();
            });
    }

    /// <summary>Some places are there only at times.</summary>
    bool IsOpenNow(string wayId) => wayId switch
    {
        "376" => gameObject.GetFeatureController().IsHeroPalaceOpen(),
        "724" => ActivityController.IsCalendarSubActivityOpen("ARMS_RACE"),
        "725" => ActivityController.IsCalendarSubActivityOpen("PERSONAL_ACTIVITY"),
        "10011" => ActivityController.IsCalendarSubActivityOpen("JUNGLE_EXPLORE"),
        _ => true,
    };

    /// <summary>Whoever has enough stones to wake a hero's memory needs no others.</summary>
    static void WakeStones()
    {
        const string Stone = "STONE2";
        var needed = GetItemCfg(Stone)!.GetInt("use_num");
        if (Game.Bag.GetItemCount(Stone) >= needed)
            UIUseItem.Show(Stone, needed, static _ => Game.Bag.UseStone(Stone));
        else
            UIGetItem.Show("Item", Stone, null, needed);
    }

    void UseBox(string box, int needNum, string wanted, XCallbackFunc? cb)
    {
        if (GetItemCount(box) > 0)
            bagUseItem(box, needNum, cb, wanted);
        else
            UIMgr.instance.ShowMessage(NoBox);
    }

    void GoToTavern()
    {
        var tavern = City.FindBuild(EnumBuildName.Tavern, false);
        UIMainCity.MoveToBuildIdu(tavern, () =>
        {
            UIMgr.instance.CloseUI("ScreenMaskUI");
            ArrowManager.ShowArrowByBuildIds(tavern);
            UIPubLottery.Show();
            UIMgr.instance.CloseUI("GetItemUI");
        });
    }
}
