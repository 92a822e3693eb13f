/*
 * Fills the reward tab of the season from m_data and the level config. UpdateRewardBox works out
 * the points, the level and the top level once and hands them to the bar and the track; the chest
 * and the offers read m_data themselves. Some button listeners hold values from the moment they
 * were set, so a claim must be followed by a new update. An empty string stands for "nothing to
 * show" in captions, titles and pack ids.
 */
namespace Crownmere;

/// <remarks>The levels with their rewards, and the chest of the week.</remarks>
public sealed partial class UIBattleSeason
{
    const int LevelsInView = 4;

    static JsonTree Levels => ZemActivityController.GetBattlePassLvRewardCfg();

    /// <summary>What a level brings: it is either for all or for those with the pass.</summary>
    internal static ID_Count RewardOf(JsonTree level)
    {
        // The common reward wins if it has any entry; the premium one counts only for a level
        // without it. Just the first entry is returned, and with neither reward the result is an
        // empty id with 0, which callers must expect.
        var reward = level.GetSubJsonTree("common_reward") is { Count: > 0 } common ? common : level.GetSubJsonTree("premium_reward");
        return JsonTree.ToID_CountArray(reward ?? JsonTree.Empty) is [var first, ..] ? first : new("", 0);
    }

    void UpdateRewardBox()
    {
        var view = m_data;
        var exp = m_data.GetInt("point");
        var max = ZemActivityController.GetBattleSeasonMaxLevel();
        var level = ZemActivityController.GetBattleSeasonLevel(exp);
        var isPay = m_data.GetInt("pay") > 0;
        // Each pair is a caption and the moment that goes with it. An empty caption means that
        // none is left and becomes the ended text below.
        var (caption, until) = Phase.Next(("activity_start_time", view.GetInt("times.start_time")),
            ("leftTimeEvent", view.GetInt("times.end_time")),
            ("news_activity_tips4", view.GetInt("times.prize_time")));
        Phase.Show(xLabel("TimeTips"), xWidget<XCountdown>("TimeLbl"),
            Localization.Get(caption == "" ? "activity_alreadyEnd" : caption), until - Now, Refresh);
        UpdateBoxRewardUI();
        UpdateLevelGiftBtn();
        UpdateProgress(exp, level, max);
        UpdateTrack(exp, level, max);
        xButton("RewardDetailBtn").SetListener(_ =>
        {
            if (isPay)
                UIBattleSeasonPreviewReward.Show();
            else
                UIBattleSeasonCollectReward.Show();
        });
        xButton("UpgradeBtn").SetListener(static _ => UIBattleSeasonBuySeason.Show());
        xSubObject("UpgradeBtn").SetActive(!isPay);
        xButton("OneReceiveBtn").IsEnabled = ZemActivityController.CheckCanReceiveReward();
        xButton("OneReceiveBtn").SetListener(_ => Activities.ReqGetBattleSeasonReward(WhileOpen(reply =>
        {
            UIBattleSeasonReceiveReward.Show(reply);
            Refresh();
            UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
        })));
        xSubObject("Buttons").LayRow();
    }

    void UpdateProgress(int exp, int level, int max)
    {
        var (isTop, word) = (level >= max, Localization.Get("word_EXP"));
        // The bar measures from the start of the level, not of the season: with 350 points, a
        // level that begins at 300 and 100 needed for the next, it shows 50 of 100. At the top
        // there is no next level to divide by, so the bar is set to full instead.
        var cur = exp - Levels.GetInt($"{level}.need_exp_total");
        var need = Levels.GetInt($"{level + 1}.need_exp");
        xLabel("lvLbl").SetText($"{Localization.Get("word_grade_lv")} {level}");
        xWidget<Slider>("Progress/progressBar").Value = isTop ? 1 : (float)cur / need;
        xLabel("Progress/progressBar/Label").SetText(isTop ? $"{Tints.Plain}MAX {word}" : $"{XUtil.OutOf(cur, need)} {word}");
    }

    void UpdateTrack(int exp, int level, int max)
    {
        var list = xWidget<XList>("Panel/list");
        // The first level has none before it to measure from, so it gets no slider. Math.Max keeps
        // Range from throwing on a negative count.
        list.Fill(Enumerable.Range(1, Math.Max(0, max)),
            (cell, at) => UpdateRewardItem(cell, level, at, at > 1, exp, Levels.GetInt($"{at - 1}.need_exp_total")));
        // The top level is shown a second time in a cell outside the list, without a slider, so 0
        // is enough as the total before it.
        UpdateRewardItem(xSubObject("finalItem"), level, max, false, exp, 0);
        // Levels near either end are just brought into view; any other stands in the middle.
        var view = xWidget<ScrollView>("Panel");
        // Without a first cell there is no width to work out the step from.
        if (list.count == 0)
            return;
        var (width, step) = (view.Panel.Width, list[0].Width + list.x_padding);
        // The middle of the level's cell, with level 0 treated as 1. With a step of 100, a view of
        // 400 and 20 levels, level 6 has its middle at 550 and the track moves by 550 - 200 = 350.
        // Level 2 stays at 0, and level 20 is held at 2000 - 400 = 1600 so that no gap opens
        // behind the last cell.
        var place = (Math.Max(level, 1) - 0.5f) * step;
        var way = level + 1 < LevelsInView ? 0 : Math.Min(place - width / 2, max * step - width);
        view.ResetPosition(new(-Math.Max(0, way), 0));
    }

    bool UpdateRewardItem(GameObject cell, int ownLevel, int itemLv, bool isShowSlider, int exp, int lastNeedExp)
    {
        var row = Levels.GetTree($"{itemLv}");
        var total = row.GetInt("need_exp_total");
        var isFree = row.GetSubJsonTree("common_reward") is { Count: > 0 };
        var isTaken = m_data.GetInt($"reward.{itemLv}") > 0;
        var (isReached, reward) = (exp >= total, RewardOf(row));
        // Points alone open only a level with a common reward; any other needs the pass too. The
        // lock, the effect and the background all follow from this.
        var isOpen = isReached && (isFree || m_data.GetInt("pay") > 0);
        var box = cell.GetWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetItem(reward.id, reward.count);
        box.SetEffect(isOpen && !isTaken ? "UI_et_yel_kuang" : null);
        cell.GetElement("free").SetActive(isFree);
        cell.GetElement("lock").SetActive(!isFree && !isOpen);
        cell.GetElement("gou").SetActive(isTaken);
        cell.GetWidget<Sprite>("bg").SetSpriteName(!isOpen ? "zhanling_huidi" : itemLv == ownLevel ? "zhanling_huangdi" : "zhanling_lvdi");
        cell.GetWidget<Label>("unlockLv").SetInt(itemLv);
        cell.GetElement("coreFx").SetActive(row.GetInt("isCore") == 1);
        cell.GetElement("progressBar").SetActive(isShowSlider);
        // The share of the way from the level before to this one: from 200 to 300, 250 points give
        // 0.5. Math.Max avoids a division by zero if both totals are equal, and Clamp holds levels
        // far behind or ahead at full or empty.
        if (isShowSlider)
            cell.GetWidget<Slider>("progressBar").Value = Math.Clamp((exp - lastNeedExp) / (float)Math.Max(1, total - lastNeedExp), 0, 1);
        return isReached;
    }

    /// <summary>The chest of the week is there for all to see, and for those with the pass to open.</summary>
    void UpdateBoxRewardUI()
    {
        var left = m_data.GetInt("times.week_end") - Now;
        var isTaken = m_data.GetInt("box_reward") > 0;
        var isPay = m_data.GetInt("pay") > 0;
        xWidget<Sprite>("TreasureBoxBtn/Sprite").SetSpriteName(isTaken ? "renwubaoxiang_2" : "renwubaoxiang_1");
        var clock = xWidget<XCountdown>("TreasureBoxBtn/Label");
        clock.StopCountDown();
        // When the clock runs out it calls this method again, which then takes the other branch
        // and gives the button the expired note.
        if (left > 0)
            clock.StartCountdown(left, XCountdown.GetModeBySeconds(left), UpdateBoxRewardUI);
        else
            xLabel("TreasureBoxBtn/Label").SetTextKey("word_Expired");
        // One of the two is always empty: the note says why there is nothing to take, the title
        // names what the button does. A chest that was taken says so even after the week has
        // ended.
        var (note, title) = isTaken
            ? ("word_aReceive", "")
            : left <= 0 ? ("word_Expired", "") : ("", isPay ? "reward_reclaim" : "gamePassCanGet");
        xButton("TreasureBoxBtn").SetListener(_ => UISpecialReward.ShowUI(m_data.GetTree("box"), answer =>
        {
            if (title == "" || answer.GetInt("state") != 1)
                return;
            if (isPay)
                Activities.ReqBattleSeasonBox(WhileOpen(reply =>
                {
                    // Sets a new listener, since the old one still holds the state from before the
                    // claim.
                    UpdateBoxRewardUI();
                    UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
                }));
            else
                UIBattleSeasonBuySeason.Show();
        }, note == "" ? "" : Localization.Get(note), title == "" ? "" : Localization.Get(title)));
    }

    /// <summary>Packs for those who have a pass already.</summary>
    void UpdateLevelGiftBtn()
    {
        // The rule counts in days: with 3, the offer to owners of the pass begins three days after
        // the season's start.
        var since = m_data.GetInt("times.start_time") + ConfigManager.rules.GetInt("battle_pass_exp_gift") * Span.Day;
        Offer("LevelGiftBtn", m_data.GetInt("pay") > 0 && Now >= since ? m_data.GetString("times.e_pack") : "", "pass_exp_desc3");
        Offer("UpgradeGiftBtn", m_data.GetString("u_buy"), "gamePassPack_up");
        xSubObject("TopBtns").LayRow(Pivot.Right);

        void Offer(string button, string pack, string title)
        {
            // Both "" and "0" mean that there is no pack, and hide the button. This has to come
            // before LayRow, which places the row.
            xSubObject(button).SetActive(pack is not ("" or "0"));
            xButton(button).SetListener(_ => UIBuyGiftQuickPath.Show(pack, null, Localization.Get(title)));
        }
    }
}
