/*
 * Draws three windows of one screen, goods, presents and packs, and keeps one of them active.
 * ShowWin notes the chosen window in m_shown and calls UpdateUI, which redraws that window from
 * the player's data under PointStore and from the config tables. The page keeps no numbers of its
 * own, so whatever changes the data must be followed by another UpdateUI: the replies, the payment
 * notice and Refresh all end there. The data must be there before the page opens, so the hub asks
 * for the store's details first and calls Show with the reply.
 */
namespace Crownmere;

/// <summary>The points store: goods for points, presents that the lords of the land pay for together, and packs with points.</summary>
public sealed class UIIntegralStore : HubPage
{
    internal const string Screen = "IntegralStoreUI";

    const string Goods = "Win01", Presents = "Win02", Packs = "Win03", Kind = "score";
    const int Plan = 1;

    static readonly string[] s_windows = [Goods, Presents, Packs];

    string m_shown = Goods;

    public UIIntegralStore() : base(UICelebration.Screen) => m_event = new("SCORE_SHOP");

    static JsonTree View => Player.GetTree(ZemActivityController.PointStore);

    /// <summary>
    /// Rows by present id, with the number of payers and the reward. The points needed are read
    /// from row "1" for all presents.
    /// </summary>
    static JsonTree PresentRows => ConfigManager.GetRow("score_buy_num", $"{Plan}");

    public static void Show(JsonTree data) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("data", data));

    public override void OnStart()
    {
        // Both close buttons lead back to the goods; they do not close the screen.
        foreach (var (button, window) in (ReadOnlySpan<(string, string)>)
            [("RewardBtn", Presents), ("BuyIntegralBtn", Packs), ("CloseBtn1", Goods), ("CloseBtn2", Goods)])
            xButton(button).SetListener(_ => ShowWin(window));
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        // Some goods are there again each day.
        RefreshOn(ZemActivityController.PointStore);
    }

    public override void OnShow(XEvent e) => ShowWin(Goods);

    public void ShowWin(string name)
    {
        // Must be set before UpdateUI, which goes by it to choose what to draw.
        m_shown = name;
        foreach (var window in s_windows)
            xSubObject(window).SetActive(window == name);
        UpdateUI();
    }

    protected override void Refresh() => UpdateUI();

    /// <summary>Shows the same part as it is now.</summary>
    public void UpdateUI()
    {
        if (m_shown == Goods)
            UpdateWin01();
        else if (m_shown == Presents)
            UpdateWin02();
        else
            UpdateWin03();
    }

    /// <summary>Whether a present waits for the player.</summary>
    internal static bool IsPresentReady() => PresentRows.GetKeys().Exists(static id => StateOf(id) == "Btn1");

    /// <summary>What a present's row shows: the button that takes it, the one that says what is missing, or a word.</summary>
    static string StateOf(string present) => View.GetInt("get_reward." + present) == 1 ? "ReceivedLbl"
        : View.GetInt("all_pay_num") <= PresentRows.GetInt(present + ".num") ? "Btn3"
        : View.GetInt("max_point") >= PresentRows.GetInt("1.need_score") ? "Btn1" : "Btn2";

    void UpdateWin01()
    {
        var (store, points) = (View.GetString("set.store_key"), View.GetInt("now_point"));
        // Clamped at zero, so a store that ended at 1000 shows 0 at 1030 and not -30.
        xWidget<XCountdown>("storeTime").StartCountdown(
            Math.Max(0, View.GetInt("set.end_time") - Now), XCountdown.MODE.D_H_M_S, null, false);
        xLabel("IntegralLbl").SetText($"{Localization.Get("word_Score_My")}: {XUtil.ToFormatString(points, 1)}");
        // Set while the goods are drawn, so coming back from the presents brings the mark up to
        // date after one was taken.
        xButton("RewardBtn").SetGuidePoint(IsPresentReady());
        var goods = ConfigManager.GetRow("score_store", store);
        xWidget<XList>("goods").Fill(goods.GetKeys(), (cell, id) =>
        {
            var row = goods.GetSubJsonTree(id)!;
            // This is what is left to buy, not what was bought. It goes into the label and on to
            // the purchase page.
            var rest = View.GetInt("list." + id);
            var good = cell.GetComponent<StoreGood>()!;
            good.Show(row.GetString("item"), row.GetInt64("num"),
                Localization.Get(row.GetInt("reset") == 1 ? "todayTimes" : "eventTimes", rest));
            var price = row.GetInt("sell_price");
            // A balance equal to the price is enough. The click hands on the points and the rest
            // as they were at this drawing, so the list must be redrawn when they change.
            good.Sell(ItemIds.Points, price, points >= price, () => UIBuyIntegralItems.ShowUI(store, id, points, 1, rest), rest);
        });
    }

    void UpdateWin02()
    {
        // Presents go by max_point, while goods are paid from now_point: with 500 now and a max of
        // 2000, a need of 1000 is met.
        var (need, best) = (PresentRows.GetInt("1.need_score"), View.GetInt("max_point"));
        xLabel("Val1").SetText(XUtil.ToFormatString(View.GetInt("all_pay_num"), 1));
        xLabel("Val2").SetText((best < need ? "" : Tints.Better) + XUtil.ToFormatString(best, 1));
        xLabel("Desc2").SetText(Localization.Get("mehrAlsPoint", XUtil.ToFormatString(need, 1)));
        xWidget<XList>("presents").Fill(PresentRows.GetKeys(), (cell, id) =>
        {
            cell.GetWidget<Label>("condition").SetText(Localization.Get("servicePayPeople", PresentRows.GetInt(id + ".num")));
            XListEx.UpdateReward(cell.GetWidget<XList>("RewardsList"), PresentRows.GetSubJsonTree(id + ".reward"));
            ShowBtns(cell, StateOf(id));
            // The player may have changed windows before the reply comes. UpdateUI therefore draws
            // whichever is shown by then, not always the presents.
            cell.GetWidget<Button>("Btn1").SetListener(_ => Activities.GetIntegralStorePointWorldReward(id, WhileOpen(_ =>
            {
                UITaskReward.ShowGetRewardsFlowToTopLeft(PresentRows.GetSubJsonTree(id + ".reward"));
                UpdateUI();
            })));
            cell.GetWidget<Button>("Btn2").SetListener(_ =>
                UIMgr.instance.ShowOKMessageBox(Localization.Get("mehrAlsPoint", XUtil.ToFormatString(need, 1))));
        });
    }

    void UpdateWin03()
    {
        var packs = ConfigManager.GetTable("payment_pc_h5");
        // The filter comes before Index, so packs are numbered among their own kind: the fifth row
        // of the table, if it is the first of this kind, has Index 0 and gets image_jifenlibao1.
        xWidget<XList>("packs").Fill(packs.GetKeys().Where(id => packs.GetString(id + ".type") == Kind).Index(), (cell, pack) =>
        {
            var row = packs.GetSubJsonTree(pack.Item)!;
            // With a limit of 2, one purchase leaves the pack open and the second greys it. The
            // button keeps its listener then, to tell the player why nothing is sold.
            var isLeft = View.GetInt("pay." + pack.Item) < row.GetInt("limit");
            // The label names the first item of the pack; without any item it stays as it was.
            if (JsonTree.ToID_CountArray(row.GetTree("item")) is [var (item, count), ..])
                cell.GetWidget<Label>("value").SetText($"{XUtil.ToFormatString(count, 1)} {Localization.Get("item_name_" + item)}");
            cell.GetWidget<Label>("PriceLbl").SetText(PayController.GetPrice(PaymentPriceType.price, row));
            cell.GetWidget<Sprite>("Icon").SetSpriteName($"image_jifenlibao{pack.Index + 1}");
            cell.GetWidget<Widget>("Icon").SetGrey(!isLeft);
            cell.GetElement("Price").SetPossible(isLeft);
            cell.GetWidget<Button>("Price").SetListener(_ =>
            {
                if (isLeft)
                    BuyPassCard(pack.Item);
                else
                    UIMgr.instance.ShowMessage("Maincity_401");
            });
        });
    }

    /// <summary>
    /// Nothing is redrawn here. The new counts come when the payment notice reaches OnPayNotice.
    /// </summary>
    static void BuyPassCard(string id) => Shop.BuyItem(id);

    /// <summary>
    /// Goes through all four names, so that a redrawn row also hides what its former state had
    /// shown.
    /// </summary>
    static void ShowBtns(GameObject go, string btnName)
    {
        foreach (var name in (ReadOnlySpan<string>)["Btn1", "Btn2", "Btn3", "ReceivedLbl"])
            go.GetElement(name).SetActive(name == btnName);
    }

    void OnPayNotice(XEvent e)
    {
        // The notice may be about any payment. An id that is not in the table, or a pack of
        // another kind, is passed over; otherwise the details are fetched anew before drawing,
        // since the purchase counts are read from them.
        if (ConfigManager.GetConfig("payment_pc_h5", e.ps.GetString("data.info.id"))?.GetString("type") == Kind)
            Activities.GetIntegralStoreDetail(WhileOpen(_ => UpdateUI()));
    }
}
