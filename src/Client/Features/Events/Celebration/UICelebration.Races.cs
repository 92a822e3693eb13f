/*
 * Fills the hub's race pages, where one set of widgets serves four races. UpdateRankInfo makes a
 * race the current one in m_race, on which the tabs, the clock, the texts and the config rows all
 * depend. ToggleToList then shows one of three views: targets and prizes come from the config,
 * while the ranking is asked from the server. The payment race differs throughout: it has its own
 * tabs, opens on the prizes and keeps most numbers and the lords' heads back.
 */
namespace Crownmere;

/// <remarks>The races: their targets, the prizes for places, and how the lords do.</remarks>
public sealed partial class UICelebration
{
    /// <summary>
    /// The first two say how many rows of a ranking are asked for; the last two are the limits
    /// handed to Ranking.OwnPlace for the player's own place.
    /// </summary>
    const int RowsOfLords = 50, RowsOfBuyers = 20, LastPlace = 200, LastPlaceOfBuyers = 50;

    /// <summary>
    /// The numbers count, not just the names: cast to int they form the keys of player data, config
    /// rows, texts and sprites, and go to the server. Inserting or reordering members would point a
    /// race at another's data.
    /// </summary>
    public enum eCelebrationRankType { POWER = 1, LEVEL, CASTLE, PAYMENT }

    /// <summary>What the ranking of each race counts, and its name in the rows.</summary>
    static readonly Dictionary<eCelebrationRankType, (string Text, string Column)> s_numbers = new()
    {
        [eCelebrationRankType.POWER] = ("word_warLords", "sword"), [eCelebrationRankType.LEVEL] = ("news_activity_type_2", "lv"),
        [eCelebrationRankType.CASTLE] = ("news_activity_type_3", "cityLv"),
        [eCelebrationRankType.PAYMENT] = ("activity_cumulativeValue", "pay_num"),
    };

    /// <summary>
    /// The race on show. UpdateRankInfo sets it, and answers that arrive late are checked against
    /// it.
    /// </summary>
    eCelebrationRankType m_race;

    UIToggleEx RaceTabs => xWidget<UIToggleEx>(m_race == eCelebrationRankType.PAYMENT ? "Payment_Toggle" : "Toggle");

    /// <summary>
    /// Drops below 1 when the time for rewards is reached, which the callers take as the end of the
    /// race.
    /// </summary>
    int SecondsLeft => Player.GetInt($"celebration.{(int)m_race}.reward_time") - Now;

    void WireRaces()
    {
        // Both strips are wired once, though only one shows at a time; ToggleToList finds the
        // visible one through RaceTabs.
        foreach (var tabs in (ReadOnlySpan<string>)["Toggle", "Payment_Toggle"])
            xWidget<UIToggleEx>(tabs).SetListener(ToggleToList);
        xSubObject("show_info").SetTip(() => UITip.ShowTextTip(Localization.Get($"NewKingdom_Rules_{(int)m_race}")));
    }

    void UpdateRankInfo(eCelebrationRankType type)
    {
        // Must stay first, since RaceTabs and SecondsLeft are worked out from it. Set later, the
        // texts and the clock would belong to the race shown before.
        m_race = type;
        var isSale = type == eCelebrationRankType.PAYMENT;
        xSubObject("Toggle").SetActive(!isSale);
        xSubObject("Payment_Toggle").SetActive(isSale);
        xWidget<Sprite>("raceScene").SetSpriteName($"race_{(int)type}");
        var tabs = RaceTabs.gameObject;
        // The payment race opens on its prizes instead of targets, so only the other strip has its
        // target label set.
        if (!isSale)
            tabs.GetWidget<Label>("target/Label").SetTextKey($"NewKingdom_Events_{(int)type}");
        tabs.GetWidget<Label>("reward/Label").SetTextKey("NewKingdom_Ranking_Rewards");
        tabs.GetWidget<Label>("rank/Label").SetTextKey($"NewKingdom_Ranking_{(int)type}");
        SetCelRankBottomTime();
        RaceTabs.SetTab(isSale ? "reward" : "target", true);
    }

    /// <summary>Counts to the end of the race.</summary>
    void SetCelRankBottomTime()
    {
        var clock = xWidget<XCountdown>("time_bom");
        // The clock is shared by the races. Without this stop, a race that is over would go on
        // showing the countdown of the one seen before it.
        clock.StopCountDown();
        if (SecondsLeft < 1)
            return;
        clock.before_string = Localization.Get("race_running") + " ";
        // At zero the tab opens anew, and ToggleToList can then write in the same label that the
        // race has ended.
        clock.StartCountdown(SecondsLeft, ReOpenCurTab, false);
    }

    void ToggleToList()
    {
        var view = RaceTabs.currentTab?.gameObject.Name ?? "";
        xSubObject("Container").SetActive(view != "rank");
        xSubObject("rank_container").SetActive(view == "rank");
        xSubObject("targer_list").SetActive(view == "target");
        xSubObject("reward_list").SetActive(view == "reward");
        // Hidden for each view at first; only UpdateTargetList brings it back, when no target is
        // left.
        xWidget<EmptyState>("null_target_lbl").Show(false);
        if (SecondsLeft < 1)
            xLabel("time_bom").SetTextKey(view == "target" ? "activity_alreadyEnd" : "notice_reward_news");
        if (view == "target")
            UpdateTargetList();
        else if (view == "reward")
            UpdateRewardList();
        else
            AskForRanking(m_race);
    }

    void ShowDots()
    {
        Tabs.ShowDots();
        // The strip "Toggle" serves three races, so its dot has to be set for the one now on show.
        xSubObject("Toggle/target").SetGuidePoint(Guide.IsNeedHandle($"celebration.rank.{(int)m_race}"));
    }

    /// <summary>
    /// The race is passed in rather than read later: it stays the one that was asked for, while
    /// m_race may have changed by the time the answer comes.
    /// </summary>
    void AskForRanking(eCelebrationRankType race) => AskAnew(show => Activities.GetCelebrationRankView((int)race, 1,
        race == eCelebrationRankType.PAYMENT ? RowsOfBuyers : RowsOfLords, show), reply =>
        {
            // The player may look at the targets of another race already.
            if (race == m_race)
                UpdateRankList(reply);
        });

    /// <summary>What can be collected stands first, since the targets rise; what was collected is gone.</summary>
    void UpdateTargetList()
    {
        // The race's number serves as the row in the config. The keys of that row must be whole
        // numbers, or int.Parse below throws.
        var (type, targets) = ((int)m_race, ConfigManager.GetRow("celebration", $"{(int)m_race}"));
        var value = ZemActivityController.GetCelCurValue(type);
        List<int> left = [.. targets.GetKeys().Select(static id => int.Parse(id))
            .Where(id => !ZemActivityController.GetCelRewardHasGet(type, id))];
        var list = xWidget<XList>("targer_list");
        list.Fill(left, (cell, id) =>
        {
            var row = cell.GetComponent<EventTask>()!;
            var goal = targets.GetInt64($"{id}.condition");
            row.Show(Localization.Get($"NewKingdom_Tasks_{type}", XUtil.ToFormatString(goal, 1)), EventTask.Progress(value, goal),
                targets.GetSubJsonTree($"{id}.reward"));
            // Without an action there is nothing to collect; only state 2 supplies one. After the
            // reward the tab opens anew, which drops the collected target from the list.
            row.Offer("word_receive", ZemActivityController.GetCelTakeState(type, value, goal, id) != 2 ? null : () =>
            {
                UIMgr.instance.PlaySound("sound/click_finish");
                Activities.GetCelebrationReward(type, id, WhileOpen(_ => ReOpenCurTab()));
            });
        });
        list.Layout(false);
        xWidget<EmptyState>("null_target_lbl").Show(left.Count == 0);
    }

    void UpdateRewardList()
    {
        var list = xWidget<XList>("reward_list");
        // One config row covers a range of places, so a row of the list shows a prize from the
        // first to the last place of its range.
        list.Fill(UIRankingReward.Ranges(ConfigManager.GetConfig("celebration_rank", $"{(int)m_race}"), UIRankingReward.Type.rank_min_max),
            static (cell, range) => RewardRow.ShowPrize(cell, range.From, range.To, range.Row.GetSubJsonTree("reward")));
        list.Layout(false);
    }

    /// <param name="data">Null as long as the server hasn't answered.</param>
    void UpdateRankList(JsonTree? data)
    {
        // While there is no answer, own is null and the rows are empty, so the view is cleared of
        // the previous race's lords.
        var (isSale, own, (number, column)) = (m_race == eCelebrationRankType.PAYMENT, data?.GetInt("my_rank"), s_numbers[m_race]);
        var rows = data?.GetSubJsonTreeList("rank_list") ?? [];
        // Holds the list to 20 even if the answer brings more rows than were asked for.
        if (isSale && rows.Count > RowsOfBuyers)
            rows = rows[..RowsOfBuyers];
        var last = isSale ? LastPlaceOfBuyers : LastPlace;
        xLabel("type_lbl").SetTextKey(number);
        xLabel("my_rank").SetText(Ranking.OwnPlace(own, last));
        xLabel("my_num").SetText(data is null || !isSale ? ""
            : $"{Localization.Get(number)}: {XUtil.ToFormatString(data.GetInt64("my_num"), 1)}");
        // Three cases: null while waiting, true for an answer without rows, false when there are
        // lords to list.
        xWidget<EmptyState>("nobody").Show(data is null ? null : rows.Count == 0);
        xWidget<XList>("rank_list").Fill(rows, (cell, lord) =>
        {
            var row = cell.GetComponent<XRankContentPanel>()!;
            var place = lord.GetInt("rank");
            row.SetRankNo(place);
            // Buyers are shown without a head, with "v_uid" in place of the name, and a click on
            // their row does nothing.
            row.SetIcon(isSale ? "" : lord.GetString("head"), XRankContentPanel.IconType.Head, lord.GetString("headBox"),
                lord.GetString("lordShow"), lord.GetString("uidk"), lord.GetInt("p_head"));
            row.XPlayerName.SetName(lord.GetString(isSale ? "v_uid" : "name"), gs_name: lord.GetString("gSName"));
            row.Info2.SetText(m_race == eCelebrationRankType.POWER ? RankEntry.AllianceLineOf(lord)
                : TimeMgr.instance.GetClientDateString(lord.GetInt64("time"), "yyyy-MM-dd HH:mm:ss"));
            // Only the numbers next to the player's own are his business.
            var isHidden = isSale && place < rows.Count && (own == 0 || place < own - 1);
            // With own place 5 among 20 buyers, places 1 to 3 are hidden and 4 onwards show. With
            // own place 0, only the last row shows its number, since 20 < 20 is false. In the
            // other races nothing is hidden.
            row.Info3.SetText(isHidden ? Localization.Get("word_hide") : XUtil.ToFormatString(lord.GetInt64(column), 1));
            row.btn_click.SetListener(_ =>
            {
                if (!isSale)
                    RankEntry.Visit(lord);
            });
            foreach (var button in (ReadOnlySpan<Component>)[row.DetailBtn, row.UnionBtns])
                button.gameObject.SetActive(false);
            cell.GetElement("UnionCountry").SetActive(false);
        });
    }
}
