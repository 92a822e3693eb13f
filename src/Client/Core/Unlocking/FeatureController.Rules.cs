/*
 * Registers a test for each feature whose opening depends on more than its row in the table,
 * mostly on times and states in the player's data. Awake calls AddOwnRules once, and the tests
 * stay in m_rules until CheckFeatureIsUnlock asks for them, so they read the data of that moment.
 * The server's switch, the row's own switch and the map the lord is on are looked at earlier and
 * can settle the matter without a rule. An ordinary rule is joined with the general conditions,
 * while one that decides alone replaces them. A rule that throws is logged and leaves its feature
 * closed.
 */
namespace Crownmere;

/// <remarks>Features that ask for more than the general conditions: what the player's data say about them.</remarks>
public sealed partial class FeatureController
{
    /// <summary>
    /// The last second counts: with a show_time of 1000 this holds at 1000 and fails at 1001. No
    /// start is checked.
    /// </summary>
    public bool IsOpenInCombineService() => Player.GetInt("kingdom_merge_act.show_time") >= Now;

    public bool IsHeroPalaceOpen() => IsNowIn("hero_palace.st", "hero_palace.et");

    void AddOwnRules()
    {
        // SetRule keeps one rule for each name, so a rule set further down would replace one from
        // the table of times.
        AddTimes();
        SetRule("MIGRATION", () => Now < Player.GetInt("migrate_ed_time"), decidesAlone: true);
        // Deciding alone skips the lord's level with the other general conditions, so the rule has
        // to ask for it itself. A missing row is answered before any rule runs, hence the "!".
        SetRule("ARENA", () => IsLordLvEnough(GetFeatureCfg("ARENA")!), decidesAlone: true);
        SetRule("ACCOUNT_NUMBERS1", () =>
        {
            var cfg = GetFeatureCfg("ACCOUNT_NUMBERS1")!;
            return IsBuildLvEnough(cfg) && IsLordLvEnough(cfg) && !gameObject.GetAccountController().CheckAccountState();
        }, decidesAlone: true);
        // Gives way to ANCIENT2 once a start is set and the realm is near; without a start the
        // notice stays, whatever the end says.
        SetRule("ANCIENT_NOTICE", () => Player.GetInt("ancient_trailer") == 1
            && (Player.GetInt("ancientView.start_time") < 1 || !IsAncientRealmNear()), decidesAlone: true);
        SetRule("ANCIENT2", IsAncientRealmNear, decidesAlone: true);

        // Inside the show time, soldiers in the hospital keep it open; without them it closes
        // after hospital_wakeup_st.
        SetRule("WAR_HOSPITAL", () => IsNowIn("UnionBattle.times.hospital_show_st", "UnionBattle.times.hospital_show_et")
            && (Player.GetInt("UnionBattle.hospital_has_soldier") == 1 || Now <= Player.GetInt("UnionBattle.times.hospital_wakeup_st")));
        SetRule("CROSS_TIME", static () =>
            CrossWarController.GetCrossWarStatus() != CrossStatus.ACT_STATE_NULL && CrossWarController.isCrossWarTotalTime());
        SetRule("COMBINE_SERVER", IsOpenInCombineService);
        SetRule("IMGRANT_DISCOUNT", () => IsNowIn("Immigrant_time.start_time", "Immigrant_time.end_time") // sic
            && Servers.CheckSelfOnEmpireServer());
        SetRule("Easter", () => Player.GetString("themeActivity.theme_id") == "EASTER" && Now < Player.GetInt("themeActivity.reward_time"));
        // Runs on to prize_time, whereas FES_DAILY below stops at end_time, so prizes can still be
        // reached when the daily part is over.
        SetRule("FESTIVAL_ACTIVITY", () => IsNowIn("easterActivityView.times.start_time", "easterActivityView.times.prize_time")
            && Player.GetSubJsonTree("easterActivityView.times.subtask") is { Count: > 0 });
        SetRule("FES_DAILY", () => IsNowIn("easterActivityView.times.start_time", "easterActivityView.times.end_time")
            && Player.GetString("easterActivityView.times.subtask.festival_gift") == "on");
        SetRule("UB_WAR_GODDESS", () =>
            WarRules.IsGoddessHere(Tables, Player.__GetJsonTree(), Now, GlobalManager.is_lord_in_empire_map));
        SetRule("THEME_ACTIVITY", () => Now < Player.GetInt("themeActivity.reward_time"));
        SetRule("AUTUMN_TREASURE", ActivityController.CheckAutumnTreasureHuntIsOpen);
        SetRule("HERO_FIGHTER", ActivityController.CheckHeroFightIsOpenByShowEndTime);
        SetRule("MINE_WAR", static () => ActivityController.CheckCalendarActivityIsOpen("MINE_WAR"));
        SetRule("OPEN_DAY", static () =>
            KingdomActivities.m_openActvityData.Exists(static one => UIKingdomActivity.LookOf(one.GetString("activity_id")) is not null));
        // In the ancient realm, votes of 1 and 0 leave this open, and 1 and 2 close it; an empty
        // or missing list doesn't close it.
        SetRule("VOTE_TIME", MayVote);

        SetRule("AVENGER", () => IsOfferOpen("revenge_pay"));
        SetRule("RESTORE", () => IsOfferOpen("restore_pay"));
        // last_time is a span counted from the log-in, not a moment: with a log-in at 5000 and 600
        // seconds, the sale is open through 5599. Anything below 1 means no sale.
        SetRule("KINGDOM_SALE", () =>
            Player.GetInt("kingdomSale.last_time") is >= 1 and var left && Now < left + TimeMgr.instance.LoginTime);
        SetRule("ROYAL_PRIVILEGE", () => Player.GetSubJsonTreeList("kingdomSpecialSale.list")
            .Exists(sale => sale.GetInt("s_t") <= Now && Now <= sale.GetInt("e_t")));
        // These last_time values are compared with the clock directly, unlike those in
        // IsOfferOpen, which are added to the log-in time. Each pass has its own id and offer, so
        // every rule keeps its own pair.
        foreach (var (id, offer) in ((string, string)[])[("GIFT", "quick"), ("H3", "ice"), ("H7", "h7")])
            SetRule(id, () => Player.GetInt($"payment_first.{offer}_fn") == 0 && Now < Player.GetInt($"payment_first.{offer}_last_time"));
        SetRule("FLASH_SALE", () => IsOfferOpen("panic_buying"));
        SetRule("PAYMENT FEEDBACK", ZemActivityController.CheckStoredValueFeedbackUnlock);
        SetRule("MYSTERY_BIDDING",
            () => Player.GetString("mysteriousBiddingView.item_id") != "" && Now <= Player.GetInt("mysteriousBiddingView.show_time"));
    }

    /// <summary>An offer names what it sells and how long after the log-in.</summary>
    bool IsOfferOpen(string offer) => Player.GetString($"{offer}.pay_id") != "" && Player.GetString($"{offer}.last_time") != ""
        && Now < Player.GetInt($"{offer}.last_time") + TimeMgr.instance.LoginTime;

    /// <summary>The ancient realm is coming, or it is open.</summary>
    bool IsAncientRealmNear() => Player.GetInt("ancientView.ancient_kid") > 0
        && Now < Math.Max(Player.GetInt("ancientView.start_time"), Player.GetInt("ancientView.end_time"));

    /// <summary>Votes are cast at home, until their end; in the ancient realm as long as one is left.</summary>
    bool MayVote() => Player.GetInt("k") == Player.GetInt("lord.k") && Now < Player.GetInt("wonderVote.end_time")
        && !(GlobalManager.SELF_IN_ANCIENT && Player.GetSubJsonTree("wonderVote.vote_list") is { Count: > 0 } votes
            && votes.GetKeys().TrueForAll(wonder => votes.GetInt(wonder) > 0));
}
