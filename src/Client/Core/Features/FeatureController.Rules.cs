/*
 * Ties feature keys to conditions on the player's data, the server's time and, for some, the
 * log-in time. AddOwnRules only registers the conditions; each reads its data when it is run, so a
 * changed value counts at the next check. Times come in two kinds that must not be mixed: points
 * in time, compared with Now directly, and durations, added to LoginTime first.
 */
namespace Crownmere;

/// <remarks>Features that open for a time: what the player's data say about them.</remarks>
public sealed partial class FeatureController
{
    /// <summary>
    /// Only the end is checked, and it is included: with a show_time of 1000 this holds at 1000 and
    /// fails at 1001.
    /// </summary>
    public bool IsOpenInCombineService() => Player.GetInt("kingdom_merge_act.show_time") >= Now;

    public bool IsHeroPalaceOpen() => IsNowIn("hero_palace.st", "hero_palace.et");

    void AddOwnRules()
    {
        SetRule("MIGRATION", () => Now < Player.GetInt("migrate_ed_time"), decidesAlone: true);
        SetRule("ARENA", () => IsLordLvEnough(GetFeatureCfg("ARENA")!), decidesAlone: true);

        SetRule("UNION_BATTLE", () => IsNowIn("UnionBattle.times.league_st", "UnionBattle.times.league_et"));
        // With a show time from 100 to 200 and a wakeup at 150, a player without soldiers there
        // has it from 100 through 150, one with soldiers through 199.
        SetRule("WAR_HOSPITAL", () => IsNowIn("UnionBattle.times.hospital_show_st", "UnionBattle.times.hospital_show_et")
            && (Player.GetInt("UnionBattle.hospital_has_soldier") == 1 || Now <= Player.GetInt("UnionBattle.times.hospital_wakeup_st")));
        SetRule("GLAMOUR", () => IsNowIn("charmerView.times.start_time", "charmerView.times.prize_time"));
        SetRule("VARIETY", () => IsNowIn("varietyStore.st", "varietyStore.et"));
        SetRule("COMBINE_SERVER", IsOpenInCombineService);
        SetRule("IMGRANT_DISCOUNT", () => IsNowIn("Immigrant_time.start_time", "Immigrant_time.end_time") // sic
            && GlobalManager.LordServer?.GetInt("kid_type") == GlobalManager.EmpireServer);
        SetRule("Easter", () => Player.GetString("themeActivity.theme_id") == "EASTER");
        SetRule("FESTIVAL_ACTIVITY", () => IsNowIn("easterActivityView.times.start_time", "easterActivityView.times.prize_time")
            && Player.GetSubJsonTree("easterActivityView.subtask") is { Count: > 0 });
        // Reads the same activity as FESTIVAL_ACTIVITY but stops at end_time, while that one goes
        // on until prize_time.
        SetRule("FES_DAILY", () => IsNowIn("easterActivityView.times.start_time", "easterActivityView.times.end_time")
            && Player.GetString("easterActivityView.subtask.festival_gift") == "on");
        SetRule("UB_WAR_GODDESS", IsWarGoddessHere);
        SetRule("THEME_ACTIVITY", () => Now < Player.GetInt("themeActivity.reward_time"));

        SetRule("AVENGER", () => IsOfferOpen("revenge_pay"));
        SetRule("RESTORE", () => IsOfferOpen("restore_pay"));
        // Here last_time is a duration: 600 with a log-in at 10000 keeps the sale open through
        // 10599.
        SetRule("KINGDOM_SALE", () => Player.GetInt("kingdomSale.last_time") is >= 1 and var left && Now < left + TimeMgr.instance.LoginTime);
        // One running sale is enough, both of its ends count as open, and an empty list gives
        // false.
        SetRule("ROYAL_PRIVILEGE", () => Player.GetSubJsonTreeList("kingdomSpecialSale.list")
            .Exists(sale => sale.GetInt("s_t") <= Now && Now <= sale.GetInt("e_t")));
        // Unlike the last_time of the sale above, quick_last_time is a point in time.
        SetRule("GIFT", () => Player.GetInt("payment_first.quick_fn") == 0 && Now < Player.GetInt("payment_first.quick_last_time"));
        SetRule("H3", () => Player.GetInt("payment_first.ice_fn") == 0);
        SetRule("FLASH_SALE", () => Player.GetInt("panic_buying.last_time") >= 1);
    }

    /// <summary>From the one time on, until just before the other.</summary>
    bool IsNowIn(string from, string until) => Player.GetInt(from) <= Now && Now < Player.GetInt(until);

    /// <summary>An offer names what it sells and how long after the log-in.</summary>
    bool IsOfferOpen(string offer) => Player.GetString($"{offer}.pay_id") != "" && Player.GetString($"{offer}.last_time") != ""
        && Now < Player.GetInt($"{offer}.last_time") + TimeMgr.instance.LoginTime;

    /// <summary>Some time after a war for the empire she is there for all who took part, later only on the empire's map.</summary>
    bool IsWarGoddessHere()
    {
        var end = Player.GetInt("empireView.pk_end_time");
        var recovery = ConfigManager.GetConfig("tolvar_rule")?.GetInt("empire_recovery_time") ?? 0;
        // Being in the empire is needed in both cases. With an end of 5000 and a recovery of 600
        // she is there through 5600, afterwards only on the map; an end of 0 leaves only the map.
        return Player.GetBool("empireView.isInEmpire") && (end >= 1 && end + recovery >= Now || GlobalManager.is_lord_in_empire_map);
    }
}
