namespace Crownmere;

/// <summary>The variety market: a row of gifts and packs, each of which opens the way to the next.</summary>
public sealed class UIVarietyStore : XUI
{
    const int SlotHeight = 124;

    /// <summary>The slots whose packs have no frame of their own: copper for small ones, violet for great ones, else wood.</summary>
    static readonly Dictionary<int, string> s_frames = new() { [1] = "mubanlan_daoju", [2] = "mubanzi_daoju" };

    string m_paymentId = "";

    static JsonTree Slots => ConfigManager.GetTable("variety_store");

    /// <summary>How many slots are taken.</summary>
    int Taken => viewData!.GetInt("index");

    public UIVarietyStore() =>
        (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("VARIETY", ActivityController.Variety, Gone: "et"));

    public static void Show() =>
        Calendar.ReqVarietyStoreView(static info => UIMgr.instance.ShowUI("VarietyStoreUI", info.GetSubJsonTree("act_info")));

    public override void OnStart()
    {
        xButton("btnTip").SetListener(static _ => UIRule.Show(-1, Localization.Get("varietyStoreTips"), "word_ruleDescription"));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
    }

    public override void OnShow(XEvent e)
    {
        m_paymentId = "";
        Refresh();
    }

    public void ClickBtn(int index)
    {
        if (Taken + 1 < index)
            UIMgr.instance.ShowMessage("wold_Grocery_Store_jiesuo");
        if (Taken + 1 != index)
            return;
        m_paymentId = Slots.GetString($"{index}.payment_id");
        if (m_paymentId == "")
            Calendar.ReqGetVarietyStoreReward(Update);
        else
            UIBuyGiftQuickPath2.Show(m_paymentId, null, Localization.Get("word_VARIETY"));
    }

    protected override void Refresh()
    {
        var left = viewData!.GetInt("et") - Now;
        if (left > 0)
            xWidget<XCountdown>("labTime").StartCountdown(left, () => xLabel("labTime").SetText("00:00:00"));
        else
            xLabel("labTime").SetText("00:00:00");
        xWidget<XList>("list").Fill(Slots.GetKeys(), ShowSlot);
        // The next slot stands at the top.
        var (view, next) = (xWidget<ScrollView>("list"), Taken < Slots.Count ? Taken : 0);
        view.ResetPosition(new(0, next * SlotHeight));
    }

    void ShowSlot(GameObject cell, string key)
    {
        var slot = Slots.GetSubJsonTree(key)!;
        var index = int.Parse(key);
        var pack = ConfigManager.GetConfig("payment_pc_h5", slot.GetString("payment_id"));
        cell.GetWidget<Label>("number").SetText(key);
        cell.GetWidget<Sprite>("bg").SetSpriteName(s_frames.GetValueOrDefault(slot.GetInt("frame_id"), "muban_daoju"));
        cell.GetWidget<Sprite>("bg").SetGrey(pack is not null && index > Taken + 1);
        cell.GetWidget<Label>("labTitle").SetText(Localization.Get("varietyStore_value", XUtil.ToFormatString(slot.GetInt("value"), 1)));
        var rewards = pack is null ? slot.GetSubJsonTree("reward")! : ZemShopController.GetRewardItems(pack, null, true, false);
        cell.GetWidget<XList>("listRewards")
            .Fill(rewards.GetKeys(), (box, item) => box.GetComponent<XZemViewBox>()!.SetItem(item, rewards.GetInt(item)));
        var button = cell.GetWidget<Button>("btn");
        button.SetButtonSpriteName(pack is null || index <= Taken ? "button_teal" : "button_amber");
        button.IsEnabled = index > Taken;
        button.gameObject.SetListener(_ => ClickBtn(index));
        cell.GetWidget<Label>("btn/Label").SetText(index <= Taken ? Localization.Get("word_aReceive")
            : pack is null ? Localization.Get("word_getFree") : PayController.GetPrice(PaymentPriceType.price, pack));
    }

    void Update(JsonTree info)
    {
        if (!IsActive())
            return;
        viewData!.Replace(info.GetSubJsonTree("act_info")!);
        m_paymentId = "";
        Refresh();
    }

    void OnPayNotice(XEvent e)
    {
        if (m_paymentId != "" && e.ps.GetString("data.info.id") == m_paymentId)
            Calendar.ReqVarietyStoreView(Update);
    }
}
