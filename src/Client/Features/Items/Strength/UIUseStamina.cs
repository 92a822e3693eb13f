namespace Crownmere;

/// <summary>Gives the lord new vigour from the bag. Of one item he can buy a few a day, each dearer than the one before.</summary>
public sealed class UIUseStamina : XUI
{
    const string Sold = "PW2";
    const int UseOwned = 0, BuyOne = 1;

    public UIUseStamina() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int BoughtToday => Player.GetInt("user_info.p_i_num");

    static int PerDay => VigourRules.ForSale(Tables, Lord.vip_level);

    public static void Show() => UIMgr.instance.ShowUI("UseStaminaUI");

    /// <summary>Whether the lord is fit for a fight. One who is tired is told so and may drink something.</summary>
    public static bool IsFitFor(int vigour)
    {
        if (Lord.IsStaminaEnough(vigour))
            return true;
        Show();
        UIMgr.instance.ShowMessage("msg_no_vigour");
        return false;
    }

    /// <summary>The price of the next one in diamonds; -1 when there is none for today.</summary>
    public static int GetDiamond(string itemId, int alreadyBuyTimes, int remainBuyTimes) =>
        remainBuyTimes > 0 && VigourRules.Price(Tables, itemId, alreadyBuyTimes) is > 0 and var price ? price : -1;

    public override void OnStart()
    {
        RefreshOn("user_info.p_i_num", "stamina", "bagView.item_list", "user_info.vip_lv");
        xButton("rule").SetListener(static _ => UIRule.Show((int)UIRule.RULE_TYPE.USE_STAMINA, string.Join('\n',
            Localization.Get("pB_tips1", PerDay), Localization.Get("pB_tips2"), Localization.Get("pB_tips3")), "word_ruleDescription"));
    }

    protected override void Refresh()
    {
        xWidget<Slider>("bar").Value = (float)Lord.stamina / VigourRules.Full;
        xLabel("stamina").SetText(XUtil.OutOf(Lord.stamina, VigourRules.Full));
        xLabel("bought").SetText($"{Localization.Get("purchase_today")}: {PerDay - BoughtToday}/{PerDay}");
        ItemRow.FillList(this,
            Bag.GetItemIDsByType(enItemType.STAMINA).Where(static id => Bag.GetItemCount(id) > 0 || id == Sold).Select(Row));
    }

    Action<GameObject> Row(string id) => row =>
    {
        ItemRow.Show(row, id, () => Use(id), () => Send(id, BuyOne, 1));
        if (Bag.GetItemCount(id) > 0)
            return;
        var price = GetDiamond(id, BoughtToday, PerDay - BoughtToday);
        row.GetElement("BuyBtn").SetActive(price > 0);
        row.GetWidget<PriceTag>("BuyBtn").Show("D", price);
    };

    void Use(string id)
    {
        var owned = Bag.GetItemCount(id);
        var each = Math.Max(1, ZemItemController.GetItemCfg(id)!.GetInt("effect.P"));
        var wanted = Math.Min((Math.Max(0, VigourRules.Full - Lord.stamina) + each - 1) / each, owned);
        UIUseItems.ShowUI(id, owned, wanted, false, chosen => Send(id, UseOwned, chosen.GetInt("useNum")));
    }

    void Send(string id, int type, int count) => City.AddLordStamina(id, type, count, type == BuyOne, _ => Refresh());
}
