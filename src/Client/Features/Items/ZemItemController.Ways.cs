namespace Crownmere;

/// <remarks>The places where items can be had, by the numbers that the item table has for them.</remarks>
public sealed partial class ZemItemController
{
    const string Closed = "msg_code_1366", NoBox = "word_Exclusive_awakening_itemNO", Treasury = "UIStoredValueNew", Nothing = "boss_tips11";

    /// <summary>Ways that only open a screen: its name, what it is told, and whether the screen that the player comes from closes.</summary>
    static readonly Dictionary<string, (string Screen, object?[] Arguments, bool Closes)> s_ways = new()
    {
        ["1"] = ("UILevel.ShowLatest", [], true),
        ["101"] = ("UIArenaNew", [1], true),
        ["102"] = ("UIMysteryStoreShop", ["MythShop"], true),
        ["115"] = ("UIStoredValue", [], true),
        ["211"] = (Treasury, ["hoe", Nothing], true),
        ["716"] = (Treasury, ["lair_seal", Nothing], false),
        ["777"] = (Treasury + ".ShowForSort", ["lair", "1", Nothing], true),
        ["778"] = (Treasury + ".ShowForSort", ["lair", "2", Nothing], true),
        ["800"] = (Treasury, ["hero_call", Nothing], false),
        ["987"] = (Treasury, ["honor_medal", Nothing], false),
    };

    /// <summary>Leads the player to a place where an item can be had.</summary>
    /// <param name="close">Closes the screen that he comes from, when he leaves it.</param>
    /// <param name="cb">Told when he has bought the item.</param>
    public void GotoByWayId(string wayId, string itemId, Action? close, XCallbackFunc? cb, int needNum)
    {
        if (s_ways.TryGetValue(wayId, out var way))
            Go(true, way.Screen, way.Arguments, way.Closes);
        else if (wayId is ['1', '9', '5', >= '1' and <= '6' and var number])
            UseBox($"AWK_RES_BOX{number}", needNum, itemId, null);
        else switch (wayId)
        {
            case "2":
                GoToTavern();
                close?.Invoke();
                break;
            case "7":
                UIBuyItems.ShowUI(itemId, 1, info => cb?.Invoke(info));
                close?.Invoke();
                break;
            case "21":
                Go(true, itemId == "ACCELERATOR" ? Treasury : "UIStoredValue", itemId == "ACCELERATOR" ? ["jungle_ACCELERATOR", Nothing] : []);
                break;
            case "376":
                Go(Features.IsHeroPalaceOpen(), "UIHeroPalace", []);
                break;
            case "900":
                UseBox("HSKINBOX_1", 1, "", reply =>
                {
                    cb?.Invoke(reply);
                    close?.Invoke();
                });
                break;
            case "998":
                Go(Features.CheckFeatureIsUnlock("HERO_FIGHTER"), "UIHeroFight", []);
                break;
            case "10011":
                var events = Player.GetSubJsonTreeList("activityCalendar.data");
                Go(events.Exists(static one => one.GetString("key") == "JUNGLE_EXPLORE"), "UIJungleAdventure", []);
                break;
        }

        void Go(bool isOpen, string screen, object?[] arguments, bool closes = true)
        {
            if (!isOpen)
            {
                UIMgr.instance.ShowMessage(Closed);
                return;
            }
            Doors.Open(screen, arguments);
            if (closes)
                close?.Invoke();
        }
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
            Doors.Open("UIPubLottery");
            UIMgr.instance.CloseUI("GetItemUI");
        });
    }
}
