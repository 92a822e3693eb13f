namespace Crownmere;

/// <summary>Where the coins of the heroes' palace come from: the first is free, some cost diamonds, and packs bring more.</summary>
public sealed class UIHeroPalaceBuy : XUI
{
    const string Free = "hero_palace_buy_free", Limit = "hero_palace_buy_limit";

    static string Coin => Activities.HeroPalaceCurExchangeId;

    static int Bought => Activities.CurItemCoinBuyNums;

    static JsonTree Rules => ConfigManager.rules;

    public UIHeroPalaceBuy() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("HeroPalaceBuyUI");

    public override void OnStart()
    {
        xButton("btnBuy").SetListener(_ => BuyCoins());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        RefreshOn("hero_palace", "bagView.item_list");
    }

    protected override void Refresh()
    {
        UpdateTime();
        UpdateCostItemNums();
        UpdateDiamondBuy();
        xWidget<XList>("list").Fill(ZemShopController.GetAllConfigByType("hero_card"), static (cell, pack) =>
        {
            var id = pack.GetString("id");
            var left = pack.GetInt("most") - Activities.HeroPalacePackageBuyNums(id);
            cell.GetComponent<PackOffer>()!.Left = left;
            cell.GetComponent<PackOffer>()!.Show(id);
            cell.GetWidget<Label>("lab_times").SetText($"{Localization.Get("time_rest")}: {left}");
        });
    }

    void UpdateTime()
    {
        if (Activities.HeroPalaceData is not { } palace)
            return;
        var (start, end) = (palace.GetInt("st"), palace.GetInt("et"));
        xLabel("label_time_state").SetTextKey(Now < start ? "word_StartSoon" : Now >= end ? "msg_event_end" : "eventCon");
        var time = xWidget<XCountdown>("label_remain_time");
        if (Now < end)
            time.StartCountdown((Now < start ? start : end) - Now, Refresh);
        else
        {
            time.StopCountDown();
            xLabel("label_remain_time").SetText("00:00:00");
        }
    }

    void UpdateCostItemNums()
    {
        xWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(Coin));
        xLabel("lab_num").SetText(XUtil.ToFormatString(Bag.GetItemCount(Coin), 1));
    }

    void UpdateDiamondBuy()
    {
        var isFree = Bought < Rules.GetInt(Free);
        xLabel("lab_limit").SetText(Localization.Get("left_times_limit", $"{Bought}/{Rules.GetInt(Limit)}"));
        xWidget<XZemViewBox>("coin").SetItem(Coin, 1);
        xWidget<PriceTag>("btnBuy").Show("D", isFree ? 0 : ZemItemController.GetItemPrice(Coin));
        xSubObject("btnBuy/point").SetActive(isFree);
    }

    void BuyCoins()
    {
        var left = Rules.GetInt(Limit) - Bought;
        if (left < 1)
            UIMgr.instance.ShowMessage("pack_sold_out");
        else if (left == 1 || Bought < Rules.GetInt(Free))
            Buy(1);
        else
            UIBuyItems.ShowUI(Coin, 1, static choice => Buy(choice.GetInt("num")), use_items_buy: false, limit_num: left);
    }

    static void Buy(int count) => Shop.UseDiamond(Bought < Rules.GetInt(Free) ? 0 : (long)count * ZemItemController.GetItemPrice(Coin),
        () => Activities.HeroPalaceExchangeItem("", "0", count, null), show_message_box: false);

    void OnPayNotice(XEvent e)
    {
        if (e.ps.GetString("data.info.id") is { Length: > 0 } pack && Activities.HeroPalaceData is not null)
            Player.UpdatePropertySet(new() { [$"hero_palace.pay.{pack}"] = Activities.HeroPalacePackageBuyNums(pack) + 1 });
    }
}
