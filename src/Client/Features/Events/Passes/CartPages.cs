/*
 * Draws a TransportCart on three pages: the rewards of its steps, the tasks that fill it and the
 * ranking of lords. Begin wires the tabs, the buttons and the purchase event. Open shows a cart
 * and scrolls to the current step, while Show only redraws, so an update doesn't move the list
 * under the player. Both keep the cart in m_cart, which the listeners read when they run, so they
 * act on the cart last shown.
 */
namespace Crownmere;

/// <summary>
/// The alliance's cart: what it brings, the tasks that fill it, and who has loaded most. The layout is the part "cart_pages". Wire it with
/// <see cref="Begin"/>, and show it anew whenever the cart has changed.
/// </summary>
public sealed class CartPages : XUIBehaviour
{
    /// <summary>
    /// These are the names of the tab objects, which Tab compares, so they must match the layout.
    /// </summary>
    const string Rewards = "1", Food = "2", Lords = "3";

    /// <summary>
    /// How many steps the scrolling reckons as visible at once; it only bounds how far down
    /// ScrollToLoad goes.
    /// </summary>
    const int ShownSteps = 4;

    TransportCart m_cart = TransportCart.Own;
    Action? m_leave;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    string Tab => Tabs.currentTab?.gameObject.Name ?? Rewards;

    /// <param name="leave">Closes the screen when the player goes to where a task is done.</param>
    public void Begin(Action leave)
    {
        m_leave = leave;
        Tabs.SetListener(() =>
        {
            UpdatePage();
            // A list that was hidden takes its place with the next frame.
            NextFrame(_ => ScrollToLoad());
        });
        xButton("BuyBtn").SetListener(_ => Shop.BuyPassCard(m_cart.Pack));
        xButton("OneKeyGet").SetListener(_ => m_cart.TakeAll());
        // After a purchase of this cart's pack the cart is fetched again, so that it learns of the
        // card. Purchases of other packs are ignored.
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, e =>
        {
            if (e.ps.GetString("data.info.id") == m_cart.Pack)
                m_cart.Fetch(null);
        });
    }

    /// <summary>Shows the cart to who has just come.</summary>
    public void Open(TransportCart cart)
    {
        // Show comes first, because ScrollToLoad needs the filled list of steps.
        Show(cart);
        ScrollToLoad();
    }

    /// <summary>Shows it as it is now.</summary>
    public void Show(TransportCart cart)
    {
        m_cart = cart;
        UpdateTop();
        // Keeps the player on his current tab, or on the rewards when none is selected yet.
        Tabs.SetTab(Tab, false);
        UpdatePage();
    }

    void UpdateTop()
    {
        var set = m_cart.View.GetTree("set");
        // An empty caption means that neither loading nor the time until the prizes is left, and
        // the text then says that the event is over. When a countdown ends, Show runs again and
        // moves on to the next phase.
        var (caption, until) = Phase.Next((m_cart.Texts.Loading, set.GetInt("end_time")), ("alchemieDesc1", set.GetInt("prize_time")));
        var state = Localization.Get(caption == "" ? "activity_alreadyEnd" : caption);
        Phase.Show(xLabel("Tips"), xWidget<XCountdown>("TimeLbl"), state, until - Now, () => Show(m_cart));
        var pack = ConfigManager.GetRow("payment_pc_h5", m_cart.Pack);
        // The card is for sale only while the cart is still played and the player has none.
        var isSold = m_cart.IsPlayed && !m_cart.HasCard;
        xSubObject("BuyBtn").SetActive(isSold);
        xLabel("PriceLbl").SetText(PayController.GetPrice(PaymentPriceType.price, pack));
        UIStoredValueNew.UpdateLuckyStarItem(m_cart.Pack, pack, xSubObject("LuckyStarInfo"), () => isSold);
        xSubObject("Toggle/1").SetGuidePoint(m_cart.Steps.Exists(step => m_cart.IsReady(step.Id, step.Row)));
        xSubObject("Toggle/2").SetGuidePoint(m_cart.IsPlayed && m_cart.Tasks.Exists(task => m_cart.IsDone(task.Id, task.Row)));

        var ((low, high), load) = (m_cart.Stage(), m_cart.Load);
        // With a stage from 100 to 200 and a load of 150 the bar stands at 0.5. From 200 on it is
        // full without any division. The cast keeps the fraction, which whole numbers would cut to
        // 0.
        xWidget<Slider>("ProgressBar").Value = load < high ? (load - low) / (float)(high - low) : 1;
        xLabel("ProgressBar/Label").SetText(XUtil.OutOf(load, high));
    }

    void UpdatePage()
    {
        foreach (var (tab, page) in (ReadOnlySpan<(string, string)>)[(Rewards, "IngInfo"), (Food, "FoodQuestInfo"), (Lords, "RankInfo")])
            xSubObject(page).SetActive(tab == Tab);
        xLabel("ContributeLbl").SetText(Tab == Food ? Localization.Get(m_cart.Texts.Today)
            : Localization.Get("giveMyFood") + XUtil.ToFormatString(m_cart.View.GetInt("score"), 1));
        xSubObject("OneKeyGet").SetActive(Tab == Rewards && m_cart.Steps.Exists(step => m_cart.IsReady(step.Id, step.Row)));
        if (Tab == Rewards)
            UpdateIngInfo();
        else if (Tab == Food)
            UpdateFoodQuestInfoe();
        else
            m_cart.Rank(reply =>
            {
                // The reply comes later, when the player may have closed the screen or gone to
                // another tab.
                if (gameObject.Active && Tab == Lords)
                    UpdateRankInfo(reply);
            });
    }

    /// <summary>The highest step stands on top, as the cart fills from below.</summary>
    void UpdateIngInfo()
    {
        var (low, high) = m_cart.Stage();
        // AsEnumerable makes this the Reverse that yields a new sequence, so the cart's own order
        // of steps stays untouched.
        xWidget<XList>("steps").Fill(m_cart.Steps.AsEnumerable().Reverse(), (cell, entry) =>
        {
            var (id, row) = entry;
            var (need, isReached) = (row.GetInt("need_score"), m_cart.IsReached(row));
            cell.GetWidget<Label>("Score").SetText(XUtil.ToFormatString(need, 1));
            // Only the step that ends the current stage is partly filled. At a load of 150 between
            // 100 and 200, the step of 100 is full, that of 200 half full and that of 300 empty.
            cell.GetWidget<Slider>("way").Value = isReached ? 1 : need == high ? (m_cart.Load - low) / (float)(high - low) : 0;
            ShowHalf(cell, 1, row.GetSubJsonTree("free_reward"), isReached, m_cart.IsFreeTaken(id), () => m_cart.Take(id, "1"));
            // Without the card, and with the time to buy it over, the paid half stays locked even
            // on a reached step.
            var isPaidLost = !m_cart.HasCard && !m_cart.IsPlayed;
            ShowHalf(cell, 2, row.GetSubJsonTree("reward"), isReached && !isPaidLost, m_cart.IsPaidTaken(id), () =>
            {
                // A reached step without the card still shows its button while the cart is played;
                // it then offers the card instead of the reward.
                if (m_cart.HasCard)
                    m_cart.Take(id, "2");
                else
                    OfferPass();
            });
        });
    }

    static void ShowHalf(GameObject cell, int half, JsonTree? reward, bool isReached, bool isTaken, Action take)
    {
        var list = cell.GetWidget<XList>($"RewardsList{half}");
        XListEx.UpdateReward(list, reward);
        // Runs after UpdateReward, which fills the cells that are greyed here. Both taken and
        // unreached rewards are grey; the tip and the lock tell them apart.
        for (var i = 0; i < list.count; i++)
            list[i].gameObject.GetComponent<XZemViewBox>()!.SetGray(isTaken || !isReached);
        cell.GetElement($"GetTips{half}").SetActive(isTaken);
        cell.GetElement($"Btn{half}").SetActive(isReached && !isTaken);
        cell.GetElement($"Locked{half}").SetActive(!isReached);
        cell.GetWidget<Button>($"Btn{half}").SetListener(_ => take());
    }

    void ScrollToLoad()
    {
        var reached = m_cart.Steps.Count(step => m_cart.IsReached(step.Row));
        // The list is upside down, so with 10 steps and 3 reached, index 10 - 3 - 1 = 6 is the
        // fourth step, the next to reach. With none reached, 9 is held to 10 - 4 = 6, so that the
        // last four fill the view; with all reached, -1 becomes 0.
        if (Tab == Rewards && xWidget<XList>("steps") is { count: > 0 } steps)
            xWidget<ScrollView>("steps").SetGameObjectToTop(
                steps[Math.Clamp(steps.count - reached - 1, 0, Math.Max(0, steps.count - ShownSteps))].gameObject);
    }

    void UpdateFoodQuestInfoe() // sic
    {
        var list = xWidget<XList>("tasks");
        // Finished tasks whose food waits come first, then open ones, then those already fetched.
        // OrderBy is stable, so tasks of one group keep the cart's order.
        list.Fill(m_cart.Tasks.OrderBy(task => m_cart.IsFetched(task.Id) ? 2 : m_cart.IsDone(task.Id, task.Row) ? 0 : 1), (cell, entry) =>
        {
            var (task, (id, row)) = (cell.GetComponent<EventTask>()!, entry);
            var (done, goal) = (m_cart.DoneOf(id), row.GetInt("condition"));
            task.Show(Localization.Get(row.GetString("task_key"), XUtil.ToFormatString(goal, 1)),
                EventTask.Progress(Math.Min(done, goal), goal), JsonTree.Create("CARRY_FOOD", row.GetInt("score")));
            // This check comes first: once the cart is no longer played, even a finished task is
            // closed, and as not taken.
            if (!m_cart.IsPlayed)
                task.Close(isTaken: false);
            else if (m_cart.IsFetched(id))
                task.Close(isTaken: true);
            else if (done >= goal)
                task.Offer("cart_load", m_cart.LoadFood);
            else
                task.Lead((Deed)row.GetInt("deed"), () => m_leave?.Invoke());
        });
        list.Layout(false);
    }

    void UpdateRankInfo(JsonTree rankData)
    {
        var lords = rankData.GetSubJsonTreeList("rank_list");
        xWidget<EmptyState>("NoManLbl").Show(lords.Count == 0);
        xWidget<XList>("lords").Fill(lords, static (cell, lord) =>
        {
            ShowPlace(cell, lord.GetInt("rank"));
            RankEntry.ShowFace(cell, lord);
            cell.GetWidget<Label>("NameLbl").SetText(Markup.Escape(lord.GetString("name")));
            cell.GetWidget<Label>("NumLbl").SetText(XUtil.ToFormatString(lord.GetInt64("num"), 1));
        });
        // The player's own row is filled from my_rank and my_num, apart from the list, so it shows
        // even when he isn't among the listed lords.
        var own = xSubObject("RankBottom");
        ShowPlace(own, rankData.GetInt("my_rank"));
        own.GetWidget<XLordHeadIcon>("LordHeadNew").SetHead(Player.GetTree("lord"));
        own.GetWidget<Label>("NameLbl").SetText(Markup.Escape(Lord.lordName));
        own.GetWidget<Label>("NumLbl").SetText(XUtil.ToFormatString(rankData.GetInt64("my_num"), 1));
    }

    /// <summary>
    /// Places 1 to 3 are flagged for the icon, later ones are given as a number, and anything below
    /// 1 gets a text instead of a place.
    /// </summary>
    static void ShowPlace(GameObject row, int place) => PlaceMark.Show(
        row, "RankIcon", "RankLbl", place, place is >= 1 and <= 3, place < 1 ? Localization.Get("rankingList_tips2") : $"{place}");

    void OfferPass() => Shop.OfferPass(m_cart.Pack, m_cart.Texts.Offer, m_cart.IsPlayed);
}
