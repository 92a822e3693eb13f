/*
 * Shows a fair on two tabs, the baking with its level and the store where points are spent. Open
 * fetches the fair's view first and shows the screen from the reply; every drawing then goes
 * through Refresh, which fills the tab named by m_toggleIndex. Levels, stock and points are read
 * from the BakeMaster given to the constructor, so a subclass supplies just the fair and its rule
 * text. While no plan is chosen, showing this screen also opens the level screen, which closes
 * this one again if the player leaves without choosing.
 */
namespace Crownmere;

/// <summary>An alchemist's fair: how far the player is, and the store that his points open.</summary>
public abstract class AlchemistScreen : XUI
{
    internal const string Points = "icon_lianjinzhi";

    readonly BakeMaster m_fair;

    /// <summary>The player doesn't want to be asked again, as long as the game runs.</summary>
    static bool m_hideBuyTips;

    /// <summary>
    /// The name of the open tab's object: "1" for baking, "2" for the store. It outlives a closing
    /// of the screen, and OnShow goes back to it.
    /// </summary>
    string m_toggleIndex = "1";

    protected AlchemistScreen(BakeMaster fair) => (m_fair, m_event, m_modal) = (fair, fair, MODAL_TYPE.MODAL_WITH_DARK);

    /// <summary>How the fair explains itself: a text key.</summary>
    protected abstract string Rules { get; }

    protected static void Open(BakeMaster fair) => fair.Fetch(_ => UIMgr.instance.ShowUI(fair.Screens + "UI"));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(() =>
        {
            // Read before Refresh, which decides by this field what to show. Without a current tab
            // it falls back to baking.
            m_toggleIndex = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name ?? "1";
            Refresh();
        });
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0, Localization.Get(Rules), "word_ruleDescription"));
        xButton("AlchemBtn").SetListener(_ => AlchemistCakes.Open(m_fair));
        xButton("IconBtn").SetListener(_ => AlchemistLevels.Open(m_fair));
        xButton("AwardBtn").SetListener(_ => AlchemistLevels.Open(m_fair));
        xButton("RankBtn").SetListener(_ => AlchemistRanking.Open(m_fair));
        // Both fairs read this one table, whose name doesn't begin with the fair's prefix. It is
        // configuration, so filling it once at the start is enough.
        xWidget<XList>("sources").Fill(ConfigManager.GetTable("baking_cake").Values.OfType<JsonTree>(),
            static (row, source) =>
            {
                row.GetWidget<Label>("name").SetTextKey(source.GetString("key"));
                row.GetWidget<Label>("value").SetText($"+{source.GetInt("num")}");
            });
        // Cakes lie in the bag and not in the fair's own data, so a change in their number needs a
        // watch of its own.
        RefreshOn("bagView.item_list." + AlchemistCakes.CAKE_ID);
    }

    public override void OnShow(XEvent e)
    {
        xWidget<UIToggleEx>("Toggle").SetTab(m_toggleIndex, true);
        if (m_fair.View.GetInt("ab_state") == 0)
            AlchemistLevels.Open(m_fair);
    }

    /// <summary>Shows the level and the way to the next one.</summary>
    internal static void ShowProgress(XUI screen, BakeMaster fair)
    {
        // Level is capped by the day, so the points can lie above the need of the level shown: 900
        // points against a need of 500 give the bar 1.8.
        var (points, need) = (fair.View.GetInt64("world_point"), fair.Levels.GetInt64($"{fair.Level}.need_score"));
        screen.xLabel("ProgressInfo/LevelLbl").SetText($"{Localization.Get("word_grade_lv")} {fair.Level}");
        // The cast comes before the division, or 640 of 1000 would be cut to 0. A need of 0 counts
        // as 1, so the division never yields infinity or NaN.
        screen.xWidget<Slider>("ProgressInfo/ProgressBar").Value = (float)points / Math.Max(1, need);
        screen.xLabel("ProgressInfo/ProgressBar/Label").SetText(XUtil.OutOf(points, need));
    }

    protected override void Refresh()
    {
        // Set on both tabs, so that a waiting reward is marked on the baking tab while the store
        // is open.
        xSubObject("Toggle/1").SetGuidePoint(m_fair.HasReward);
        xSubObject("Alchemist").SetActive(m_toggleIndex == "1");
        xSubObject("Store").SetActive(m_toggleIndex == "2");
        if (m_toggleIndex == "1")
            UpdateAlchemist();
        else
            UpdateStore();
    }

    void UpdateAlchemist()
    {
        var (view, levels) = (m_fair.View, m_fair.Levels);
        var isBaking = Now < view.GetInt("set.end_time");
        // The moments are given in order: the end of baking, then the prize time. An empty caption
        // is replaced by the text for an event that has ended.
        var (caption, until) = Phase.Next(("alchemieGet", view.GetInt("set.end_time")), ("alchemieDesc1", view.GetInt("set.prize_time")));
        Phase.Show(xLabel("TimeTips"), xWidget<XCountdown>("TimeLbl"),
            Localization.Get(caption == "" ? "activity_alreadyEnd" : caption), until - Now, Refresh);
        xSubObject("Fire").SetActive(isBaking);
        xSubObject("AlchemBtn").SetActive(isBaking);
        xSubObject("Buttons").LayRow();

        // A level that is full waits for the next day, and the last one for nothing.
        var isFull = isBaking && view.GetInt64("world_point") >= levels.GetInt64($"{m_fair.Level}.need_score");
        // Level never exceeds the number of levels, so this holds exactly at the last one.
        var isLast = m_fair.Level >= levels.Count;
        // At most one of the three tips shows, and none after baking ends, because isFull includes
        // isBaking. At level 3 of 10 with its need met, Tips2 shows and counts to the next day; at
        // level 10 of 10 it is Tips3.
        xSubObject("Tips1").SetActive(isBaking && !isFull);
        xSubObject("Tips2").SetActive(isFull && !isLast);
        xSubObject("Tips3").SetActive(isFull && isLast);
        // The countdown runs two units past next_day, so the fetch comes after the change of day
        // and not right on it. A higher set.day in the new view is what lets Level rise.
        if (isFull && !isLast)
            xWidget<XCountdown>("Tips2TimeLbl").StartCountdown(view.GetInt("set.next_day") - Now + 2, XCountdown.MODE.D_H_M_S,
                () => m_fair.Fetch(null));
        ShowProgress(this, m_fair);
        xSubObject("IconBtn").SetGuidePoint(m_fair.HasReward);
        xLabel("cakes").SetText(XUtil.ToFormatString(Bag.GetItemCount(AlchemistCakes.CAKE_ID), 1));
    }

    void UpdateStore()
    {
        var points = m_fair.View.GetInt("point");
        var rows = ConfigManager.GetTable(m_fair.Tables + "_store");
        xLabel("ScoreLbl").SetText(XUtil.ToFormatString(points, 1));
        xWidget<XList>("goods").Fill(rows.GetKeys(), (cell, id) =>
        {
            var row = rows.GetSubJsonTree(id)!;
            var shelf = cell.GetComponent<StoreGood>()!;
            // This count serves as the label, as the shelf's stock and later as the limit in the
            // purchase dialog.
            var left = m_fair.View.GetInt("store_list." + id);
            var (price, need) = (row.GetInt("cost_num"), row.GetInt("need_lv"));
            shelf.Show(row.GetString("item"), row.GetInt("num"),
                $"{Localization.Get(row.GetInt("reset") == 1 ? "heuteLeft" : "eventLeft")} {left}");
            // Goods open by ReceiveLevel, which is capped by the day, and not by Level, which is
            // the one still being worked on. With five levels reached on day 3 it is 3, so goods
            // that need level 4 stay closed.
            if (m_fair.ReceiveLevel < need)
                shelf.Close(Localization.Get("lvUnlock", need));
            else
                shelf.Sell(Points, price, points >= price, () => Buy(id, row, left), left);
        });
    }

    void Buy(string id, JsonTree row, int left)
    {
        var price = row.GetInt("cost_num");
        // The points are read anew at the click, as they may have changed since the shelf was
        // drawn.
        if (m_fair.View.GetInt("point") < price)
            UIMgr.instance.ShowMessage("alchemist_few_points");
        else if (m_hideBuyTips)
            Choose();
        else
            UIBuyItemMessageBox.Show(Points, price, Localization.Get("buyOrGetOut"), WhileOpen(answer =>
            {
                // The flag is static, so ticking the box silences the question on every screen
                // derived from this class.
                m_hideBuyTips = answer.GetBool("checkbox_value");
                Choose();
            }), true, check_box_msg: "prison_55");

        // Runs after the question, or at once when that is silenced, and reads the points at that
        // moment. BakeMaster.Buy writes the new stock and points into the player's data before its
        // callback shows the rewards.
        void Choose() =>
            UIBuyItemsOtherCurrency.ShowUI(row.GetString("item"), price, m_fair.View.GetInt("point"), Points, 1, left, WhileOpen(answer =>
                m_fair.Buy(id, answer.GetInt("count"), static reply =>
                    UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem")))), row.GetInt("num"));
    }
}

/// <summary>The fair of the kingdom.</summary>
public sealed class UIAlchemist() : AlchemistScreen(BakeMaster.Alchemist)
{
    protected override string Rules => "alchemieRule";

    public static void Show() => Open(BakeMaster.Alchemist);
}
