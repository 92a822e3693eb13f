namespace Crownmere;

/// <remarks>
/// Features that run for a time show how long. What has ended is taken out of the player's data, and its button goes with it.
/// </remarks>
public sealed partial class UIMain
{
    const int ThreeDays = 3 * Span.Day;

    /// <summary>Features and the property with the time when they are gone.</summary>
    static readonly Dictionary<string, string> s_ends = new()
    {
        ["ANCIENT_BAKING"] = "alchemistView.set.prize_time", ["ANCIENT_CARRY"] = "wTransportView.set.prize_time",
        ["ANCIENT_PIONEER"] = "ancientPioneerActivity.activity.end_time", ["AUTUMN_TREASURE"] = "autumnView.e_t",
        ["BAKING"] = "bakeMasterView.set.prize_time", ["CARRY"] = "qTransportView.set.prize_time",
        ["GLAMOUR"] = "charmerView.times.prize_time", ["HERO_PASS"] = "heroPassView.activity.end_time",
        ["IMGRANT_DISCOUNT"] = "Immigrant_time.end_time", ["NEW_HERO_PASS"] = "newHeroPassView.activity.end_time",
        ["PAYMENT FEEDBACK"] = "getMonthAccumulatedView.e_t", ["PIONEER1"] = "pioneerActivity.activity.end_time",
        ["SCORE_SHOP"] = "pointStoreView.set.end_time", ["VARIETY"] = "varietyStore.et", ["WEEK_CALL"] = "limit_call.et",
        ["WEEK_WABAO"] = "limit_treasure.et", ["vipPass"] = "ViewAccumulateReward.month_card_list.1009.end_time",
    };

    /// <summary>What the ends of an event's parts are called.</summary>
    static readonly string[] s_parts = ["end_time", "reward_time", "prize_time", "show_time"];

    /// <summary>Offers that last for so many seconds after the log-in.</summary>
    static readonly Dictionary<string, string> s_offers = new()
    {
        ["AVENGER"] = "revenge_pay", ["RESTORE"] = "restore_pay", ["FLASH_SALE"] = "panic_buying", ["KINGDOM_SALE"] = "kingdomSale",
    };

    /// <summary>Features whose time has rules of its own; what has ended goes with the next refresh.</summary>
    static readonly Dictionary<string, Action<UIMain, UIFunctionButton>> s_rules = new()
    {
        ["GIFT"] = static (ui, button) => ui.CountTo(button, Player.GetInt("payment_first.quick_last_time")),
        ["ANCIENT2"] = static (ui, button) =>
            ui.CountTo(button, Player.GetInt(Now < WorldMap.GetAncientStartTime() ? "ancientView.start_time" : "ancientView.end_time")),
        ["MYSTERY_BIDDING"] = static (ui, button) => ui.CountTo(button, Player.GetInt("mysteriousBiddingView.end_time")),
        ["VOTE_TIME"] = static (ui, button) => ui.CountTo(button, Player.GetInt("wonderVote.end_time")),
        ["FES_DAILY"] = static (ui, button) => ui.CountTo(button, TimeMgr.instance.GetNextDayStartTimeStamp()),
        ["FESTIVAL_ACTIVITY"] = static (ui, button) => ui.ShowFestival(button),
        ["Easter"] = static (ui, button) => ui.CountTo(button, EndOf("themeActivity.reward_time")),
        ["THEME_ACTIVITY"] = static (ui, _) => TimerMgr.instance.SetEndTimeTimer(ui, "THEME_ACTIVITY",
            Player.GetInt("themeActivity.reward_time"), () => ui.MarkStale(Shown.Buttons)),
        ["UNION_BATTLE"] = static (ui, button) =>
        {
            if (Player.GetInt("UnionBattle.times.weekNumber") != 7)
                ui.CountTo(button, Player.GetInt("UnionBattle.times.day_et"));
        },
        ["ROYAL_PRIVILEGE"] = static (ui, button) => ui.CountTo(button, Player.GetSubJsonTreeList("kingdomSpecialSale.list")
            .Where(static sale => sale.GetInt("s_t") <= Now && Now <= sale.GetInt("e_t")).Select(static sale => sale.GetInt("e_t"))
            .DefaultIfEmpty().Min()),
        ["HERO_FIGHTER"] = static (ui, button) => ui.CountTo(button, ActivityController.FirstTime("HERO_FIGHTER").GetInt("endTime")),
        ["CROSS_TIME"] = static (ui, button) => ui.CountTo(button, Phase.Next(
            ("", CrossWarController.GetOpenTime()), ("", CrossWarController.GetEndTime()),
            ("", CrossWarController.GetTotalEndTime())).Until),
        ["COMBINE_SERVER"] = static (ui, button) => ui.CountTo(button, EndOf("kingdom_merge_act.show_time")),
        ["MINE_ACTIVE_SKILL"] = static (ui, button) => ui.CountTo(button, Now + ActivityController.GetMineWarActiveSkillCD()),
        ["MINE_FREE_MIGRATE"] = static (ui, button) => ui.ShowFreeMove(button),
        ["MINE_COMMON_SKILL"] = static (_, button) => ShowSkillProgress(button),
        ["BATTLE_PASS"] = static (ui, button) => ui.ShowSeason(button),
        ["BUILD_HIRE"] = static (ui, button) => ui.ShowHiredQueue(button),
        ["INCREASE"] = static (ui, button) => ui.UpdateINCREASE(button),
    };

    /// <summary>Shows a feature with its time.</summary>
    void SetFunctionButtonId(UIFunctionButton button, string id)
    {
        button.SetButton(id);
        button.gameObject.Find("mine_skill_progress")?.SetActive(false);
        button.gameObject.Find("asleep")?.SetActive(false);
        if (s_rules.TryGetValue(id, out var rule))
            rule(this, button);
        else if (s_ends.TryGetValue(id, out var end) && EndOf(end) - Now is >= 1 and var left
            && (id != "vipPass" || left <= ThreeDays))
            button.SetActiveTime(left, () => EndRound(end));
        else if (s_offers.TryGetValue(id, out var offer) && Player.GetInt(offer + ".last_time") is >= 1 and var lasts)
            button.SetActiveTime(lasts + TimeMgr.instance.LoginTime - Now, () => Player.UpdatePropertySet(new() { [offer] = null }));
    }

    /// <summary>
    /// When the present part of an event ends, as its page tells it too: play comes first, and then the days on which prizes still wait.
    /// </summary>
    /// <param name="gone">The property with the time when the prizes are gone too. Events don't agree which name that has.</param>
    static int EndOf(string gone)
    {
        var times = Player.GetTree(gone[..gone.LastIndexOf('.')]);
        return s_parts.Select(part => times.GetInt(part)).Append(Player.GetInt(gone))
            .Where(static time => time > Now).DefaultIfEmpty().Min();
    }

    /// <summary>The server may have told of the next round already.</summary>
    void EndRound(string property)
    {
        if (Player.GetInt(property) <= Now)
            Player.SetInt(property, 0, true);
        else
            MarkStale(Shown.Buttons);
    }

    void CountTo(UIFunctionButton button, int end) => button.SetActiveTime(end - Now, () => MarkStale(Shown.Buttons));

    /// <summary>With the festival's prizes goes its button.</summary>
    void ShowFestival(UIFunctionButton button)
    {
        const string prizes = "easterActivityView.times.prize_time";
        CountTo(button, EndOf(prizes));
        TimerMgr.instance.SetEndTimeTimer(this, "FESTIVAL_ACTIVITYEntryCountDown", Player.GetInt(prizes),
            static () => Player.SetInt(prizes, 0, true));
    }

    void ShowSeason(UIFunctionButton button)
    {
        var (start, prize) = (Time("start"), Time("prize"));
        if (start == 0 || Now >= prize)
            button.SetActiveTimeText(Localization.Get("in_preparation"));
        else if (Now < start)
            button.SetActiveTimeText(Localization.Get("word_StartSoon"));
        else
            CountTo(button, EndOf("battleSeasonView.times.prize_time"));

        static int Time(string of) => Player.GetInt($"battleSeasonView.times.{of}_time");
    }

    /// <summary>The second build queue: what it builds, or how much longer its builders are hired.</summary>
    void ShowHiredQueue(UIFunctionButton button)
    {
        var queue = City.GetBuildQueueData(ZemCityController.MAX_BUILD_QUEUE);
        var isBusy = ZemCityController.BuildOnUpgrade(queue);
        var left = ZemCityController.GetBuildQueueActiveTime(queue);
        if (isBusy)
            button.SetIcon("Mini" + City.GetBuildByIdu(queue!.GetString("build_idu"))?.GetString("build_id"));
        button.gameObject.GetElement("asleep").SetActive(!isBusy && left > 0);
        button.SetActiveTime(left, () => MarkStale(Shown.Buttons));
    }

    /// <summary>What strengthens the city now; the fever of war shows before all.</summary>
    void UpdateINCREASE(UIFunctionButton button)
    {
        if (Buffs.IsWarFeverState())
        {
            button.SetIcon("btn_zhanzhengkuangre");
            button.SetActiveTime(Buffs.GetWarFeverCountDown(), () => MarkStale(Shown.Buttons));
        }
        button.ShowRedNum(Buffs.GetCityBuffCount());
        var ends = Buffs.mainCityBuffInfo.Values.OfType<JsonTree>().Select(static buff => buff.GetInt("endTime"))
            .Append(Buffs.GetTimeBuffEndTime(BuffKeys.PEACE_CONDITION)).Where(static end => end > Now).ToList();
        if (ends.Count > 0)
            TimerMgr.instance.SetEndTimeTimer(this, "INCREASE", ends.Min(), () => MarkStale(Shown.Buttons));
    }
}
