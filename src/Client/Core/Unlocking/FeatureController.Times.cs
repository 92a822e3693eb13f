/*
 * Turns a table of start and end paths into rules, for features whose only extra demand is that
 * the present lies between two times. AddOwnRules calls AddTimes while the controller wakes, and
 * each rule later asks IsNowIn, which the other rules and the entry buttons use too. These rules
 * don't decide alone, so the general conditions still have to hold.
 */
namespace Crownmere;

/// <remarks>Features that are there for a time, which the player's data tell.</remarks>
public sealed partial class FeatureController
{
    /// <summary>From when on a feature is there and when it is gone; some can still be entered in their last second.</summary>
    static readonly (string Id, string From, string Until, bool WithEnd)[] s_times =
    [
        ("UNION_BATTLE", "UnionBattle.times.league_st", "UnionBattle.times.league_et", false),
        ("GLAMOUR", "charmerView.times.start_time", "charmerView.times.prize_time", false),
        ("VARIETY", "varietyStore.st", "varietyStore.et", false),
        ("SIGNIN_DAILY", "daily_check.start_time", "daily_check.end_time", false),
        ("JOINT_OPS1", "jointOperationView.act_period_1.s_t", "jointOperationView.act_period_1.e_t", false),
        ("JOINT_OPS2", "jointOperationView.act_period_2.s_t", "jointOperationView.act_period_2.e_t", false),
        ("WEEK_CALL", "limit_call.st", "limit_call.et", false),
        ("WEEK_WABAO", "limit_treasure.st", "limit_treasure.et", false),
        ("BAKING", "bakeMasterView.set.start_time", "bakeMasterView.set.prize_time", true),
        ("ANCIENT_BAKING", "alchemistView.set.start_time", "alchemistView.set.prize_time", true),
        ("CARRY", "qTransportView.set.start_time", "qTransportView.set.prize_time", true),
        ("ANCIENT_CARRY", "wTransportView.set.start_time", "wTransportView.set.prize_time", true),
        ("RETURN", "playerReturnTask.s_t", "playerReturnTask.e_t", true),
        ("PIONEER1", "pioneerActivity.activity.start_time", "pioneerActivity.activity.end_time", true),
        ("PIONEER2", "pioneerActivity.activity.start_time", "pioneerActivity.activity.end_time", true),
        ("ANCIENT_PIONEER", "ancientPioneerActivity.activity.start_time", "ancientPioneerActivity.activity.end_time", true),
        ("HERO_PASS", "heroPassView.activity.start_time", "heroPassView.activity.end_time", true),
        ("NEW_HERO_PASS", "newHeroPassView.activity.start_time", "newHeroPassView.activity.end_time", true),
        ("SCORE_SHOP", "pointStoreView.set.start_time", "pointStoreView.set.end_time", true),
    ];

    void AddTimes()
    {
        // The lambda keeps the paths, not the times behind them, so times that reach the player's
        // data later count without registering again. The loop variables are new for each row, so
        // no two rules share them.
        foreach (var (id, from, until, withEnd) in s_times)
            SetRule(id, () => IsNowIn(from, until, withEnd));
    }

    /// <summary>
    /// The start is included. With an end at 1000, the last open second is 999, or 1000 when
    /// withEnd adds its one second. A start equal to the end therefore gives no open time at all,
    /// or exactly one second with withEnd.
    /// </summary>
    bool IsNowIn(string from, string until, bool withEnd = false) =>
        Player.GetInt(from) <= Now && Now < Player.GetInt(until) + (withEnd ? 1 : 0);
}
