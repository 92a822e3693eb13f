namespace Crownmere;

/// <summary>The alchemist's fair: how far the player is, and the store that his points open.</summary>
public sealed class UIAlchemist : XUI
{
    internal const string Screen = "AlchemistUI", Points = "icon_lianjinzhi";

    static readonly BakeMaster s_fair = BakeMaster.Alchemist;

    /// <summary>The player doesn't want to be asked again, as long as the game runs.</summary>
    static bool m_hideBuyTips;

    string m_toggleIndex = "1";

    public UIAlchemist() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => s_fair.Fetch(static _ => UIMgr.instance.ShowUI(Screen));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("Toggle").SetListener(() =>
        {
            m_toggleIndex = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name ?? "1";
            Refresh();
        });
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("alchemieRule"), "word_ruleDescription"));
        xButton("AlchemBtn").SetListener(static _ => UIAlchemistMessageBox.Show());
        xButton("IconBtn").SetListener(static _ => UIAlchemistLevelAward.Show());
        xButton("AwardBtn").SetListener(static _ => UIAlchemistLevelAward.Show());
        xButton("RankBtn").SetListener(static _ => UIAlchemistLevelRank.Show());
        xWidget<XList>("sources").Fill((ConfigManager.GetConfig("baking_cake") ?? JsonTree.Empty).Values.OfType<JsonTree>(), static (row, source) =>
        {
            row.GetWidget<Label>("name").SetTextKey(source.GetString("key"));
            row.GetWidget<Label>("value").SetText($"+{source.GetInt("num")}");
        });
        RefreshOn(s_fair.Place, "bagView.item_list." + UIAlchemistMessageBox.CAKE_ID);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xWidget<UIToggleEx>("Toggle").SetTab(m_toggleIndex, true);
        if (s_fair.View.GetInt("ab_state") == 0)
            UIAlchemistLevelAward.Show();
    }

    /// <summary>Shows the level and the way to the next one.</summary>
    internal static void ShowProgress(XUI screen)
    {
        var (points, need) = (s_fair.View.GetInt64("world_point"), s_fair.Levels.GetInt64($"{s_fair.Level}.need_score"));
        screen.xLabel("ProgressInfo/LevelLbl").SetText($"{Localization.Get("word_grade_lv")} {s_fair.Level}");
        screen.xWidget<Slider>("ProgressInfo/ProgressBar").Value = (float)points / Math.Max(1, need);
        screen.xLabel("ProgressInfo/ProgressBar/Label").SetText($"{XUtil.ToFormatString(points, 1)}/{XUtil.ToFormatString(need, 1)}");
    }

    protected override void Refresh()
    {
        xSubObject("Toggle/1").SetGuidePoint(s_fair.HasReward);
        xSubObject("Alchemist").SetActive(m_toggleIndex == "1");
        xSubObject("Store").SetActive(m_toggleIndex == "2");
        if (m_toggleIndex == "1")
            UpdateAlchemist();
        else
            UpdateStore();
    }

    void UpdateAlchemist()
    {
        var (view, levels) = (s_fair.View, s_fair.Levels);
        var isBaking = Now < view.GetInt("set.end_time");
        var (caption, until) = Phase.Next(("alchemieGet", view.GetInt("set.end_time")), ("alchemieDesc1", view.GetInt("set.prize_time")));
        Phase.Show(xLabel("TimeTips"), xWidget<XCountdown>("TimeLbl"), Localization.Get(caption == "" ? "activity_alreadyEnd" : caption), until - Now, Refresh);
        xSubObject("Fire").SetActive(isBaking);
        xSubObject("AlchemBtn").SetActive(isBaking);
        xSubObject("Buttons").LayRow();

        // A level that is full waits for the next day, and the last one for nothing.
        var isFull = isBaking && view.GetInt64("world_point") >= levels.GetInt64($"{s_fair.Level}.need_score");
        var isLast = s_fair.Level >= levels.Count;
        xSubObject("Tips1").SetActive(isBaking && !isFull);
        xSubObject("Tips2").SetActive(isFull && !isLast);
        xSubObject("Tips3").SetActive(isFull && isLast);
        if (isFull && !isLast)
            xWidget<XCountdown>("Tips2TimeLbl").StartCountdown(view.GetInt("set.next_day") - Now + 2, XCountdown.MODE.D_H_M_S, static () => s_fair.Fetch(null));
        ShowProgress(this);
        xSubObject("IconBtn").SetGuidePoint(s_fair.HasReward);
        xLabel("cakes").SetText(XUtil.ToFormatString(Bag.GetItemCount(UIAlchemistMessageBox.CAKE_ID), 1));
    }

    void UpdateStore()
    {
        var (points, rows) = (s_fair.View.GetInt("point"), ConfigManager.GetConfig("baking_store") ?? JsonTree.Empty);
        xLabel("ScoreLbl").SetText(XUtil.ToFormatString(points, 1));
        xWidget<XList>("goods").Fill(rows.GetKeys(), (cell, id) =>
        {
            var (row, shelf, left) = (rows.GetSubJsonTree(id)!, cell.GetComponent<StoreGood>()!, s_fair.View.GetInt("store_list." + id));
            var (price, need) = (row.GetInt("cost_num"), row.GetInt("need_lv"));
            shelf.Show(row.GetString("item"), row.GetInt("num"), $"{Localization.Get(row.GetInt("reset") == 1 ? "heuteLeft" : "eventLeft")} {left}");
            if (s_fair.ReceiveLevel < need)
                shelf.Close(Localization.Get("lvUnlock", need));
            else if (left < 1)
                shelf.SellOut();
            else
                shelf.Sell(Points, price, points >= price, () => Buy(id, row, left));
        });
    }

    void Buy(string id, JsonTree row, int left)
    {
        var price = row.GetInt("cost_num");
        if (s_fair.View.GetInt("point") < price)
            UIMgr.instance.ShowMessage("alchemist_few_points");
        else if (m_hideBuyTips)
            Choose();
        else
            UIBuyItemMessageBox.Show(Points, price, Localization.Get("buyOrGetOut"), WhileOpen(answer =>
            {
                m_hideBuyTips = answer.GetBool("checkbox_value");
                Choose();
            }), true, check_box_msg: "prison_55");

        void Choose() => UIBuyItemsOtherCurrency.ShowUI(row.GetString("item"), price, s_fair.View.GetInt("point"), Points, 1, left, WhileOpen(answer =>
            s_fair.Buy(id, answer.GetInt("count"), static reply => UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem")))), row.GetInt("num"));
    }
}
