namespace Crownmere;

/// <summary>The stores. Whoever takes a price asks here first: the player may lack it, or want to think again.</summary>
public sealed partial class ZemShopController : XActorBehaviour
{
    /// <summary>What diamonds are spent on. The player can say for each that he doesn't want to be asked again today.</summary>
    public enum EUseDiamondTipFlag
    {
        NONE, STONE_STORE, MYSTERY_STORE_ITEM, DAILY_DEAL_ITEM, ONE_KEY_UPGRADE_BUILDING, ONE_KEY_BUILD_BUILDING, BUY_AND_USE_SPEED_ITEM,
        BUY_ITEM_BOX, HERO_RESET, BUY_INCREASE, SOLDIER, BUY_EN_ITEM, REFRESH_PROPOSE, UNION_TECH_DONATE, TRAP, REPAIR_TRAP,
        BUY_ITEM_BOX_LUCK_DAN, BUY_ITEM_BOX_TRAIN_DAN, CHANGE_UNION_FLAG_ICON, SYNTHESIS_LORD_EQUIP_MATERAL_TIP, // sic
        HERO_EQUIP_UPGRADE_CONTAINS_Q5, SOLDIER_UPGRADE, PAIR_BUMP, TECH_UPGRADE, LUCK_DICE_COST, LUCK_DICE_REFRESH, UNION_REPLACE_COST,
        QUICK_HANG_UP, UNION_BUILDING_QUICK, BUY_ITEM_BOX_LOVE_DAN, BUY_ITEM_BOX_SEARCH_DAN, USE_LORD_EQ_LUCKY_STONE,
        WAR_RESERVE_RESET_BUTTON, WAR_RESERVE_BUY_ARMS, HOSPITAL_CURE_SOLDIER,
    }

    const string Store = "PAYMENT";
    const string USE_DIAMOND_TIP_FLFG = "UseDiamondTipFlag."; // sic

    /// <summary>The purchase that runs wants its goods shown when they come.</summary>
    public static bool NeedPopupReward { get; set; }

    /// <summary>Seconds until the device's next midnight: so long lasts "today". Never 0, which would mean for ever.</summary>
    public static int DIAMOND_NOT_TIP_TIME => Math.Max(1, (int)(DeviceClock.Now.Date.AddDays(1) - DeviceClock.Now).TotalSeconds);

    /// <summary>Whether the player has so many diamonds; offers him more on request.</summary>
    public bool CheckDiamondEnough(long diamon, bool show_message)
    {
        if (Lord.diamond >= diamon)
            return true;
        if (show_message)
            OfferDiamonds();
        return false;
    }

    /// <summary>The player lacks diamonds: asks whether he wants to buy some, once there is a store.</summary>
    public void OfferDiamonds()
    {
        if (Features.CheckFeatureIsUnlock(Store))
            UIMgr.instance.ShowOKCancelMessageBox("word_diamondsIn", static () => UIFunctionButton.OpenWindow(Store, null));
        else
            UIMgr.instance.ShowMessage("msg_code_2");
    }

    /// <summary>
    /// Lets the player confirm a price and then goes on. Nothing is spent here: the request that follows is charged, and never more.
    /// </summary>
    public void UseDiamond(long diamon, Action? cb, EUseDiamondTipFlag flag = EUseDiamondTipFlag.NONE, string message = "",
        bool show_stored_value = true, bool show_message_box = true)
    {
        if (!CheckDiamondEnough(diamon, show_stored_value))
        {
            if (!show_stored_value)
                UIMgr.instance.ShowMessage("msg_code_2");
        }
        else if (diamon == 0 || !show_message_box)
            Agreement.To([("D", diamon)], () => cb?.Invoke());
        else
            Confirm([("D", diamon)], message == "" ? "castle_upgradeImm" : message, KeyOf(flag), () => cb?.Invoke());
    }

    /// <summary>
    /// Asks whether the player pays a price, in whichever goods, and goes on when he does. Whatever is asked of the server then takes no
    /// more than he was shown.
    /// </summary>
    /// <param name="prices">One good or two.</param>
    /// <param name="question">A text key or a ready text.</param>
    /// <param name="silenced">The preference that spares him the question for the rest of the day; empty to ask each time.</param>
    public void Confirm(IReadOnlyList<(string Id, long Amount)> prices, string question, string silenced, Action then) =>
        Agreement.To(prices, () => UIMgr.instance.AskDaily(silenced, answer =>
        {
            var (first, second) = (prices[0], prices.ElementAtOrDefault(1));
            UIBuyItemMessageBox.Show(ZemItemController.GetItemIcon(first.Id), first.Amount, Localization.Get(question), answer,
                silenced != "", second.Id is null ? "" : ZemItemController.GetItemIcon(second.Id), second.Amount);
        }, then));

    /// <summary>The preference that spares the player a question about diamonds; empty for none.</summary>
    public static string KeyOf(EUseDiamondTipFlag flag) => flag == EUseDiamondTipFlag.NONE ? "" : USE_DIAMOND_TIP_FLFG + flag;

    /// <summary>The player has said today that he doesn't want to be asked about this.</summary>
    public static bool IsMuted(EUseDiamondTipFlag flag) => PlayerPrefsManager.GetInt(KeyOf(flag), 0) != 0;

    /// <summary>The player says so, until midnight.</summary>
    public static void Mute(EUseDiamondTipFlag flag) => PlayerPrefsManager.SetInt(KeyOf(flag), 1, DIAMOND_NOT_TIP_TIME);
}

public static partial class Game
{
    public static ZemShopController Shop => GlobalManager.main_actor.GetComponent<ZemShopController>()!;
}
