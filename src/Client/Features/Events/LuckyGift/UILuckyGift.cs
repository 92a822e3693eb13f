/*
 * Runs a screen with two tabs, a shelf of discounted goods and a list of tasks. The shelf is read
 * afresh from the shared LuckyShelf view at each use, while the tasks' progress is kept here from
 * the last reply. Choosing a tab goes through OnToggle to UpdateUI, which sorts the tasks anew;
 * Refresh only redraws them in the order they have. Draws and purchases are checked here before
 * the server is asked.
 */
namespace Crownmere;

/// <summary>Lucky gifts: goods at a discount that luck chooses, and tasks that bring the coupons for more luck.</summary>
public sealed class UILuckyGift : XUI
{
    /// <summary>
    /// How many blank cells the shelf shows while it has no goods.
    /// </summary>
    const int EmptyCells = 6;

    /// <summary>
    /// The first is the table of tasks from the config, the second the player's progress from the
    /// last reply; a row needs both.
    /// </summary>
    JsonTree lucky_task = JsonTree.Empty, m_giftData = JsonTree.Empty;
    int coupon_cost, refresh_time;
    /// <summary>
    /// The name of the tab on show, or empty before one is chosen.
    /// </summary>
    string m_select = "";
    /// <summary>
    /// The task ids in the order last sorted by UpdateGift. ShowTasks reuses it, so a redraw
    /// doesn't move the rows.
    /// </summary>
    List<string> m_order = [];

    public UILuckyGift() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.LuckyShelf);

    static JsonTree m_shopData => ZemActivityController.LuckyShelf.View;

    /// <summary>
    /// The day's limit less the draws made: with a limit of 10 and 3 draws, 7 are left. The limit
    /// is read in OnStart, so this means nothing before then.
    /// </summary>
    int DrawsLeft => refresh_time - m_shopData.GetInt("day_num");

    static bool IsFree => m_shopData.GetInt("free_num") == 0;

    /// <summary>
    /// The screen opens only once the reply is there, because it draws straight from the shelf's
    /// view. The 0 asks for the shelf as it is, without filling it anew.
    /// </summary>
    public static void Show() => Activities.LuckyStoreView(0, static _ => UIMgr.instance.ShowUI("LuckyGiftUI"));

    public override void OnStart()
    {
        (coupon_cost, refresh_time) = (ConfigManager.rules.GetInt("coupon_cost"), ConfigManager.rules.GetInt("refresh_time"));
        lucky_task = ConfigManager.GetTable("lucky_task");
        xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        xButton("AddBtn").SetListener(_ => BuyCoupons());
        xButton("TryBtn").SetListener(_ => Draw());
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("luckGiftRule"), "word_ruleDescription"));
        // The count of coupons on top comes from the bag, so a change there must redraw the
        // screen.
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // Cleared before the tab is set; otherwise, when the screen is shown again, OnToggle would
        // take "shop" for the tab already on show and skip UpdateUI.
        m_select = "";
        xWidget<UIToggleEx>("Toggle").SetTab("shop", true);
    }

    /// <summary>Tasks that were done meanwhile stay where the player's finger may be.</summary>
    protected override void Refresh()
    {
        UpdateTopInfo();
        if (m_select == "shop")
            UpdateShop();
        else
            Activities.LuckyGiftView(WhileOpen(view =>
            {
                m_giftData = view;
                ShowTasks();
            }));
    }

    /// <summary>What isn't taken comes first, and of that what is done; else by the ids as texts.</summary>
    public static List<string> GetTaskList(JsonTree tasks, JsonTree? view) => [.. tasks.GetKeys()
        .OrderBy(id => view?.GetInt($"task_list.{id}.reward") == 1)
        .ThenBy(id => view?.GetInt($"task_list.{id}.reward") != 1
            && (view?.GetInt64($"task_list.{id}.num") ?? 0) < tasks.GetInt64(id + ".num"))
        .ThenBy(static id => id, StringComparer.Ordinal)];

    void OnToggle()
    {
        // No current tab, or the one already on show, ends here, so the tasks aren't asked for and
        // sorted again without need.
        if (xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name is not { } tab || tab == m_select)
            return;
        m_select = tab;
        UpdateUI();
    }

    /// <summary>
    /// Unlike Refresh, this switches the views and ends in UpdateGift, so tasks done since the last
    /// visit move to their new places.
    /// </summary>
    void UpdateUI()
    {
        var isShop = m_select == "shop";
        UpdateTopInfo();
        xSubObject("ShopView").SetActive(isShop);
        xSubObject("GiftView").SetActive(!isShop);
        xLabel("title").SetTextKey(isShop ? "luckGiftShop" : "luckGift");
        if (isShop)
            UpdateShop();
        else
            Activities.LuckyGiftView(WhileOpen(view =>
            {
                m_giftData = view;
                UpdateGift();
            }));
    }

    void UpdateTopInfo()
    {
        Phase.Count(xWidget<XCountdown>("CountDown"), null, ("", m_shopData.GetInt("end_time")));
        xWidget<Sprite>("ResInfo/CoinIcon").SetSpriteName(ItemIds.CloverCoupon);
        xLabel("ResInfo/num").SetInt(Bag.GetItemCount(ItemIds.CloverCoupon));
        // The discount comes in tenths: 85 is passed on as 8.5. A 0 counts as 1 if there are
        // goods, and as no discount at all if the shelf is empty.
        var discount = m_shopData.GetInt("store.discount");
        var hasGoods = m_shopData.GetSubJsonTreeList("store.list").Count > 0;
        xLabel("Discount").SetText(discount != 0 || hasGoods ? XUtil.ToDiscount(discount == 0 ? 1 : discount / 10f) : "");
        xSubObject("NoDiscount").SetActive(discount == 0 && !hasGoods);
    }

    void UpdateShop()
    {
        var goods = m_shopData.GetSubJsonTreeList("store.list");
        // With no goods, ElementAtOrDefault gives null for each of the blank cells, and ShowGood
        // then hides their price and button.
        xWidget<XList>("List").Fill(Enumerable.Range(0, goods.Count > 0 ? goods.Count : EmptyCells), (cell, i) =>
            ShowGood(cell, goods.ElementAtOrDefault(i)));
        xSubObject("TryBtn").SetPossible(DrawsLeft > 0);
        xSubObject("TryBtn/Point").SetActive(IsFree);
        xWidget<PriceTag>("TryBtn").Show(ItemIds.CloverCoupon, IsFree ? 0 : coupon_cost);
        xLabel("times").SetText(Localization.Get("todayTimes", DrawsLeft));
    }

    void ShowGood(GameObject cell, JsonTree? good)
    {
        // Only the first item of a good is shown. It is null both for a blank cell and for a good
        // that names no item; the latter still gets its price and button.
        var item = good?.GetSubJsonTree("item")?.GetKeys().FirstOrDefault();
        cell.GetElement("NoIcon").SetActive(item is null);
        cell.GetElement("vb").SetActive(item is not null);
        cell.GetElement("OldPrice").SetActive(good is not null);
        cell.GetElement("Btn").SetActive(good is not null);
        if (good is null)
            return;
        if (item is not null)
            cell.GetWidget<XZemViewBox>("vb").SetItem(item, good.GetInt64("item." + item));
        var isBought = good.GetInt("is_buy") == 1;
        cell.GetWidget<Label>("OldPrice").SetText($"[s]{XUtil.ToFormatString(good.GetInt64("old_price"), 1)}[/s]");
        cell.GetWidget<PriceTag>("Btn").ShowIfAny(isBought ? 0 : good.GetInt64("new_price"));
        cell.GetElement("HasBuy").SetActive(isBought);
        var button = cell.GetWidget<Button>("Btn");
        button.gameObject.SetPossible(!isBought);
        button.SetListener(_ =>
        {
            // The listener keeps the state of this drawing, which is why the shelf has to be drawn
            // again after a purchase.
            if (isBought)
                UIMgr.instance.ShowMessage("lucky_bought");
            else
                Shop.UseDiamond(good.GetInt64("new_price"), () => Activities.LuckyStoreBuy(good.GetInt("index"), WhileOpen(reply =>
                {
                    // Only the store part of the shared view is replaced; the counts of draws
                    // beside it stay as they were.
                    m_shopData["store"] = reply["store"];
                    UpdateShop();
                })), ZemShopController.EUseDiamondTipFlag.BUY_ITEM_BOX);
        });
    }

    /// <summary>
    /// The order of the checks matters: the day's limit comes first and holds for a free draw too,
    /// and only a draw that isn't free needs coupons. At a cost of 10, a player with 9 is led to
    /// buy some. The draw itself passes no callback, so nothing is redrawn from here.
    /// </summary>
    void Draw()
    {
        if (DrawsLeft < 1)
            UIMgr.instance.ShowMessage("msg_code_323");
        else if (!IsFree && Bag.GetItemCount(ItemIds.CloverCoupon) < coupon_cost)
            BuyCoupons();
        else
            Activities.LuckyStoreView(1, null);
    }

    void BuyCoupons() => UIBuyItems.ShowMissing(ItemIds.CloverCoupon, coupon_cost);

    /// <summary>
    /// Sorts by the newest progress before drawing. It runs when the tab is opened and after a
    /// reward is taken, the moments at which rows may move.
    /// </summary>
    void UpdateGift()
    {
        m_order = GetTaskList(lucky_task, m_giftData);
        ShowTasks();
    }

    /// <summary>Shows them as they are now. The rows stay where the player's finger may be.</summary>
    void ShowTasks() => xWidget<XList>("GiftList").Fill(m_order, (row, id) => ShowTask(row, id, lucky_task.GetSubJsonTree(id)!));

    void ShowTask(GameObject row, string id, JsonTree task)
    {
        var aim = task.GetInt64("num");
        var done = m_giftData.GetInt64($"task_list.{id}.num");
        var isTaken = m_giftData.GetInt($"task_list.{id}.reward") == 1;
        var deed = (Deed)task.GetInt("deed");
        // Visits can go on past the aim, so they are capped for display: 9 visits for an aim of 7
        // show as 7. The task counts as done either way.
        if (deed == Deed.Visit)
            done = Math.Min(done, aim);
        var isDone = done >= aim;
        row.GetWidget<Label>("buyDesc").SetText(Localization.Get(task.GetString("task_key"), XUtil.ToFormatString(aim, 1)));
        row.GetWidget<Label>("buyProgress").SetText($"{Localization.Get("theme_cur_num")}: {EventTask.Progress(done, aim)}");
        XListEx.UpdateReward(row.GetWidget<XList>("rewardList"), task.GetSubJsonTree("reward"));
        var button = row.GetWidget<Button>("TakeBtn");
        button.gameObject.SetPossible(!isTaken);
        // Days pass by themselves, wherever the player is.
        button.gameObject.SetActive(isTaken || isDone || TaskManager.HasPlace(deed));
        button.SetButtonSpriteName(isDone ? "button_teal" : "button_sky");
        button.SetTextKey(isTaken ? "word_aReceive" : isDone ? "word_receive" : "word_goTo");
        button.SetListener(_ =>
        {
            // Taken is asked before done, since a taken task still has its full progress. A done
            // one sends "0" instead of its own id, so one press takes the rewards of all tasks
            // that are done.
            if (isTaken)
                UIMgr.instance.ShowMessage("word_aReceive");
            else if (isDone)
                Activities.LuckyGiftReward("0", WhileOpen(OnTaken));
            else
                TaskManager.Lead(deed, CloseUI);
        });
    }

    void OnTaken(JsonTree reply)
    {
        // The reply's list must be in place before UpdateGift sorts by it; the row just taken then
        // sinks to the end.
        m_giftData["task_list"] = reply["task_list"];
        UpdateGift();
    }
}
