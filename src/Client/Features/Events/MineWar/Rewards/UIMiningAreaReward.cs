/*
 * Shows on one tab the rewards for the crystals that the player has gathered, which he takes here,
 * and on the other the prizes by place. Both tabs draw from m_data, which comes with the page and
 * is replaced in Refresh by the war kept in ActivityController. While the lord is on the mine war
 * map, a timer keeps asking for the war. Taking a reward marks it in m_data, tells the front page
 * and draws the tab anew.
 */
namespace Crownmere;

/// <summary>What the mine war brings: rewards for the player's own crystals, and prizes for the places of all.</summary>
public sealed class UIMiningAreaReward : XUI
{
    /// <summary>So many seconds the page waits until it asks again.</summary>
    const int Glance = 5;

    JsonTree m_data = JsonTree.Empty;

    /// <param name="data">The player's mine war.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("MiningAreaRewardUI", JsonTree.Create("data", data));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggles").SetListener(ShowTab);
        RefreshOn(ActivityController.MineWar);
    }

    public override void OnShow(XEvent e)
    {
        // Must come before SetTab, whose listener draws from it.
        m_data = e.ps.GetTree("data");
        xWidget<UIToggleEx>("Toggles").SetTab("1", true);
        LookAgain();
    }

    /// <summary>Armies bring crystals while he looks.</summary>
    protected override void Refresh()
    {
        // Keeps the war that the page was opened with when none is kept elsewhere.
        m_data = ActivityController.MineWarData ?? m_data;
        ShowTab();
    }

    /// <summary>Whoever holds the great smeltery earns crystals each second. They are booked when he asks.</summary>
    void LookAgain() => TimerMgr.instance.SetDelayTimer(this, uiName + " looks again", Glance, () =>
    {
        // Ends the chain of timers once the page is closed or the lord has left the mines; OnShow
        // begins a new one.
        if (!IsActive() || !GlobalManager.is_lord_in_mine_war_map)
            return;
        // No callback is needed: the page is drawn anew through Refresh, registered in OnStart for
        // the mine war.
        ZemBridge.Quietly(static () => Calendar.MineWarActionGetInfo(null));
        LookAgain();
    });

    /// <summary>
    /// Without a chosen tab the page falls back to the rewards for crystals.
    /// </summary>
    bool IsPick => xWidget<UIToggleEx>("Toggles").currentTab?.gameObject.Name != "2";

    void ShowTab()
    {
        xSubObject("pickReward").SetActive(IsPick);
        xSubObject("rankReward").SetActive(!IsPick);
        if (IsPick)
            UpdatePickRewardUI();
        else
            UpdateRankRewardUI();
    }

    void UpdatePickRewardUI()
    {
        var total = ActivityController.CrystalsOf(m_data);
        xLabel("ownPick").SetText($"{Localization.Get("wold_diggings_caiji1")}: {XUtil.ToFormatString(total, 1)}");
        xWidget<XList>("pickList").Fill(ConfigManager.GetTable("mine_war_reward"), (row, entry) =>
        {
            var (id, reward) = (entry.Key, (JsonTree)entry.Value!);
            var spar = reward.GetInt("spar");
            // The entry may hold a time or the 1 that Take writes; either counts as taken.
            var isTaken = m_data.GetInt("had_collect_reward_list." + id) >= 1;
            row.GetWidget<Label>("desc").SetText($"{Localization.Get("wold_diggings_caiji2")}: {XUtil.ToFormatString(spar, 1)}");
            row.GetWidget<Label>("Num").SetText(XUtil.OutOf(total, spar));
            XListEx.UpdateReward(row.GetWidget<XList>("rewardList"), reward.GetSubJsonTree("reward"));
            // Just one of the three shows. With 3810 crystals, an untaken reward for 3000 has the
            // button and one for 5000 the mark NoReceive; a taken one has Receive whatever the
            // total.
            row.GetElement("Receive").SetActive(isTaken);
            row.GetElement("NoReceive").SetActive(!isTaken && total < spar);
            row.GetElement("ReceiveBtn").SetActive(!isTaken && total >= spar);
            row.GetElement("ReceiveBtn").SetListener(_ => Take(id));
        });
    }

    void Take(string id) => Calendar.MineWarActionGetCollectReward(id, WhileOpen(_ =>
    {
        // Has to be set before ShowTab, or the row would offer the same reward again.
        m_data.SetInt("had_collect_reward_list." + id, 1);
        UIMgr.instance.eventService.FireEvent(UIMiningArea.EVENT_MINE_WAR_RED_POINT_UI, m_data);
        ShowTab();
    }));

    void UpdateRankRewardUI()
    {
        var own = m_data.GetInt("collect_sum_rank");
        var prizes = ConfigManager.GetTable("mine_war_rank");
        var list = xWidget<XList>("xlist");
        list.Fill(prizes.Values.OfType<JsonTree>(), static (row, prize) =>
            RewardRow.ShowPrize(row, prize.GetInt("rank_min"), prize.GetInt("rank_max"), prize.GetSubJsonTree("reward")));
        list.Layout(false);
        // Finds the prize row that covers the player's place. Without one, labTip takes the place
        // of his own row.
        var ownPrize = Steps.RowAt(prizes, own);
        xSubObject("ownRank").SetActive(ownPrize is not null);
        xSubObject("labTip").SetActive(ownPrize is null);
        if (ownPrize is null)
            return;
        PlaceMark.Show(xSubObject("ownRank"), "rankIcon", "rankLbl", own);
        XListEx.UpdateReward(xSubObject("ownRank").GetWidget<XList>("rewardList"), ownPrize.GetSubJsonTree("reward"));
    }
}
