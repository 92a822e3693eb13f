/*
 * Sells packs in a ring of boxes on the first tab and exchanges tickets for goods on the second.
 * Refresh takes the pack at m_pay_index from the shared view and sets the tab; OnToggle, the
 * listener of the tabs, then fills the page that is chosen. Turn moves index, pack and boxes
 * together, so that the price always belongs to the box in front. An exchange writes the new
 * tickets and counts into the view before it redraws.
 */
namespace Crownmere;

/// <summary>
/// The great clearance: three boxes that turn in a ring, each with a surprise, and a counter that takes the tickets from them.
/// </summary>
public sealed class UIBlastSale : XUI
{
    const string TICK_ID = ItemIds.ClearanceTicket, RES_POINT_BEFORE = "blast_sale_store_", Packs = "payment_pc_h5";
    const int Hinted = 1, Muted = 2, Forward = 56;
    const float TurnSeconds = 0.3f, Behind = 0.72f;

    /// <summary>
    /// Places of the reward in an offer: in the middle when the price is hidden, and shifted to the
    /// right when it stands beside it.
    /// </summary>
    static readonly Vector3 s_alone = new(0, 42, 0), s_besidePrice = new(70, 42, 0);

    readonly List<GameObject> m_boxes = [];
    readonly List<Vector3> m_slots = [];

    string m_toggleTab = "1";
    /// <summary>
    /// m_pay_index is a place in OnSale and m_cur_paymentId the pack found there, or 0 if there is
    /// none. m_turn numbers the moves of the ring, so that a late callback can tell whether its
    /// move is still the latest.
    /// </summary>
    int m_pay_index, m_cur_paymentId = 6500, m_turn;

    public UIBlastSale() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.Clearance);

    static JsonTree m_data => ZemActivityController.Clearance.View;

    static List<int> OnSale => m_data.GetIntList("current_sale_id");

    XList Offers => xWidget<XList>("Offers");

    public static void Show() => Activities.BlastSaleView(static _ => UIMgr.instance.ShowUI("BlastSaleUI"));

    /// <summary>
    /// The offers hang below "blastSale.2", the node that the point on the second tab asks for.
    /// </summary>
    internal static string NodeOf(string offer) => "blastSale.2." + offer;

    /// <summary>Whether the player wants to hear when he can buy something.</summary>
    internal static bool IsHinted(string offer) => PlayerPrefsManager.GetInt(RES_POINT_BEFORE + offer, Hinted) == Hinted;

    public override void OnStart()
    {
        for (var i = 0; i < EventSizes.BlastBoxes; i++)
        {
            m_boxes.Add(xSubObject($"BigBox{i}"));
            // The places are noted before anything moves; later the boxes trade them, with slot 0
            // for the chosen one.
            m_slots.Add(m_boxes[i].LocalPosition);
        }
        xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPaid);
        Guide.SetEventListener("blastSale", this, _ => UpdateRedPoint());
        // Both buttons wrap round the packs on sale: with three of them, back from 0 leads to 2
        // and on from 2 to 0.
        xButton("btn_pre").SetListener(_ => Turn(m_pay_index < 1 ? OnSale.Count - 1 : m_pay_index - 1, true));
        xButton("btn_next").SetListener(_ => Turn(m_pay_index >= OnSale.Count - 1 ? 0 : m_pay_index + 1, false));
        // With no pack at the index the id is 0, and the rules of the box's last pack are shown.
        // Its sort counts from 1, so box 0 looks for sort 1.
        xButton("DetailBtn").SetListener(_ => UIBlastSaleDesc.Show(m_cur_paymentId != 0 ? m_cur_paymentId : LastOfBox()));
    }

    public void BuyPassCard() => Shop.BuyItem($"{m_cur_paymentId}");

    protected override void Refresh()
    {
        // The index stays while the list may have changed, so the id is read anew before anything
        // shows or buys it.
        m_cur_paymentId = OnSale.ElementAtOrDefault(m_pay_index);
        UpdateUI();
    }

    /// <summary>A box that was sold makes room for the next one.</summary>
    void OnPaid(XEvent e)
    {
        // Other purchases raise the same event, so the view is fetched again just for a pack that
        // is on sale here.
        if (OnSale.Contains(e.ps.GetInt("data.info.id")))
            Activities.BlastSaleView(null);
    }

    void UpdateUI()
    {
        ZemActivityController.BlastSaleRedPoint(m_data);
        xWidget<UIToggleEx>("Toggle").SetTab(m_toggleTab, true);
        UpdateRedPoint();
    }

    void OnToggle()
    {
        // Without a current tab the last one is kept, which is also the one that a refresh brings
        // back.
        m_toggleTab = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name ?? m_toggleTab;
        xSubObject("Procurement").SetActive(m_toggleTab == "1");
        xSubObject("Exchange").SetActive(m_toggleTab == "2");
        if (m_toggleTab == "1")
        {
            // Zero seconds puts the boxes in place without a glide, and ends a turn that was cut
            // off by the change of tab.
            PlaceBoxes(0);
            UpdateProcurement();
        }
        else
            UpdateExchange();
    }

    void UpdateProcurement()
    {
        var left = m_data.GetInt("set.end_time") - Now;
        var clock = xWidget<XCountdown>("TimeLbl");
        if (left < 1)
        {
            clock.StopCountDown();
            xLabel("TimeLbl").SetTextKey("msg_event_end");
        }
        else
            clock.StartCountdown(left, XCountdown.MODE.D_H_M_S, () =>
            {
                // The clock may run out while the exchange is open; that page must not be
                // disturbed, and coming back fills this one anyway.
                if (m_toggleTab == "1")
                    UpdateProcurement();
            });

        var id = $"{m_cur_paymentId}";
        var row = ConfigManager.GetConfig(Packs, $"{m_cur_paymentId}");
        XListEx.UpdateReward(xWidget<XList>("Boxs/Panel0/list0"), row?.GetSubJsonTree("item"));
        XListEx.UpdateReward(xWidget<XList>("Boxs/Panel/list"), ConfigManager.GetRow("store_goods", id).Values
            .OfType<JsonTree>().Select(static good => new ID_Count(good.GetString("item"), good.GetInt("num"))));
        // The end of the event outranks a missing pack. An empty reason means that the pack can be
        // bought, and it decides the look, the text and the click alike.
        var (button, whyNot) = (xButton("Btn1"), left < 1 ? "msg_event_end" : row is null ? "Maincity_401" : "");
        button.gameObject.SetPossible(whyNot == "");
        button.SetText(row is not null && whyNot == "" ? PayController.GetPrice(PaymentPriceType.price, row) : Localization.Get(whyNot));
        button.SetListener(whyNot == "" ? _ => BuyPassCard() : _ => UIMgr.instance.ShowMessage(whyNot));
    }

    /// <param name="clockwise">The way in which the ring turns.</param>
    void Turn(int index, bool clockwise)
    {
        // An empty list makes the back button ask for -1, which becomes 0; the id is then 0 as
        // well.
        m_pay_index = Math.Max(0, index);
        m_cur_paymentId = OnSale.ElementAtOrDefault(m_pay_index);
        PlayBoxsAnimation(clockwise);
        UpdateProcurement();
    }

    /// <summary>Brings the chosen box to the front; it shines when it is there.</summary>
    void PlayBoxsAnimation(bool clockwise)
    {
        for (var i = 0; i < EventSizes.BlastBoxes; i++)
        {
            // The box that leaves the front gets the highest depth either way. With three boxes on
            // sale and box 0 newly chosen, boxes 0, 1 and 2 get 57, 58 and 56 clockwise, where box
            // 1 leaves, and 55, 54 and 56 the other way, where box 2 does.
            var step = (i - m_pay_index + 1 + EventSizes.BlastBoxes) % EventSizes.BlastBoxes;
            m_boxes[i].GetComponent<Widget>()!.Depth = clockwise ? Forward + step : Forward - step;
        }
        PlaceBoxes(TurnSeconds);
        // Read after PlaceBoxes has raised m_turn. If the ring moves again within the delay, the
        // numbers differ and the old box stays dark.
        var (turn, chosen) = (m_turn, m_boxes[m_pay_index % EventSizes.BlastBoxes]);
        DelayCall(TurnSeconds, _ =>
        {
            if (turn == m_turn)
                chosen.GetElement("Fx").SetActive(true);
        });
    }

    /// <summary>Box i goes to the place i behind the chosen one. That ends a turn that goes on.</summary>
    void PlaceBoxes(float seconds)
    {
        m_turn++;
        for (var i = 0; i < EventSizes.BlastBoxes; i++)
        {
            // With box 1 chosen, boxes 0, 1 and 2 go to slots 2, 0 and 1. Adding the count keeps 0
            // - 1 from giving a negative remainder.
            var slot = (i - m_pay_index + EventSizes.BlastBoxes) % EventSizes.BlastBoxes;
            TweenPosition.Begin(m_boxes[i], seconds, m_slots[slot]);
            TweenScale.Begin(m_boxes[i], seconds, Vector3.One * (slot == 0 ? 1 : Behind));
            m_boxes[i].GetElement("Fx").SetActive(false);
        }
    }

    /// <summary>The last pack that this box has held.</summary>
    int LastOfBox() =>
        ZemShopController.GetAllConfigByType("luck").FindLast(pack => pack.GetInt("sort") == m_pay_index + 1)?.GetInt("id") ?? 0;

    void UpdateExchange()
    {
        xWidget<Sprite>("Top/Icon").SetSpriteName(ZemItemController.GetItemIcon(TICK_ID));
        xLabel("Top/Lbl").SetText(XUtil.ToFormatString(m_data.GetInt64("tick"), 1));
        xLabel("Top/Name").SetText(ZemItemController.GetItemName(TICK_ID));
        var offers = ConfigManager.GetTable("ticket_store");
        Offers.Fill(offers.GetKeys(), (cell, id) => ShowOffer(cell, id, offers.GetSubJsonTree(id)!));
    }

    void ShowOffer(GameObject cell, string id, JsonTree offer)
    {
        var got = m_data.GetInt("shop_data." + id);
        var limit = offer.GetInt("limit");
        var tickets = m_data.GetInt64("tick");
        var price = offer.GetInt("cost_num");
        // Once the limit is reached, price, arrow and buttons vanish and the reward stands alone.
        var isLeft = got < limit;
        // UpdateRedPoint reads the id back from this name to find the node of the offer.
        cell.Name = id;
        foreach (var part in (ReadOnlySpan<string>)["Bg", "vb1", "jiantou", "hintBtn"])
            cell.GetElement(part).SetActive(isLeft);
        var reward = cell.GetWidget<XZemViewBox>("vb2");
        reward.SetItem(offer.GetString("item"), offer.GetInt64("num"));
        reward.gameObject.LocalPosition = isLeft ? s_besidePrice : s_alone;
        cell.GetWidget<Label>("price").SetText(isLeft ? $"{Localization.Get("stockUpLeft")}{got}/{limit}"
            : Localization.Get("word_aReceive"));
        cell.GetElement("Point").SetActive(isLeft && Guide.IsNeedHandle(NodeOf(id)));
        cell.GetElement("hintBtn").SetListener(_ => Mute(cell, id));
        // A limit of 5 with 2 taken leaves 3 as the most that can be chosen. The number holds
        // until the list is filled again, which happens after every exchange.
        cell.GetElement("Bg").SetListener(_ => Exchange(id, offer, limit - got));
        if (!isLeft)
            return;
        var cost = cell.GetWidget<XZemViewBox>("vb1");
        cost.SetItem(offer.GetString("cost_item"), price);
        cost.SetLblText(XUtil.OutOf(tickets, price, Tints.WorseOnDark));
        cell.GetElement("dui").SetActive(IsHinted(id));
    }

    void Mute(GameObject cell, string id)
    {
        // An offer that was never touched counts as hinted, so the first click mutes it.
        var isHinted = !IsHinted(id);
        cell.GetElement("dui").SetActive(isHinted);
        // Saved before the red points are worked out again, so that IsHinted already gives the new
        // answer.
        PlayerPrefsManager.SetInt(RES_POINT_BEFORE + id, isHinted ? Hinted : Muted, 0);
        ZemActivityController.BlastSaleRedPoint(m_data);
    }

    void Exchange(string id, JsonTree offer, int most)
    {
        var (item, each) = (offer.GetString("item"), offer.GetInt("num"));
        // Tickets that don't pay for one piece lead to the first tab instead, where the boxes
        // bring new ones.
        if (m_data.GetInt64("tick") < offer.GetInt64("cost_num"))
            UIMgr.instance.ShowOKMessageBox(Localization.Get("stockUpAch1"), () => xWidget<UIToggleEx>("Toggle").SetTab("1", true));
        else
            UIBuyItemsOtherCurrency.ShowUI(item, offer.GetInt("cost_num"), m_data.GetInt64("tick"), ZemItemController.GetItemIcon(TICK_ID),
                1, most, answer =>
            {
                var count = answer.GetInt("count");
                Activities.BlastSaleExchange(id, count, WhileOpen(reply =>
                {
                    (m_data["tick"], m_data["shop_data"]) = (reply["tick"], reply["shop_data"]);
                    // The reward is shown for the whole purchase: 3 times an offer of 10 flies as
                    // 30.
                    UITaskReward.ShowGetRewardsFlowToTopLeft(JsonTree.Create(item, each * count));
                    ZemActivityController.BlastSaleRedPoint(m_data);
                    UpdateExchange();
                }));
            }, each);
    }

    void UpdateRedPoint()
    {
        xSubObject("Toggle/2/Point").SetActive(Guide.IsNeedHandle("blastSale.2"));
        // Covers the cells filled so far; before the second tab was opened there may be none.
        foreach (var cell in Offers)
            cell.gameObject.GetElement("Point").SetActive(Guide.IsNeedHandle(NodeOf(cell.gameObject.Name)));
    }
}
