/*
 * Fills the screens of the lottery, the heroes' expedition and the lucky star with made-up data,
 * so that each can be opened by its name. The lottery reads the player's data, so ShowLotto writes
 * them before it opens a screen. The expedition's screens are handed the tree that Expedition
 * builds anew for each call.
 */
namespace Crownmere;

/// <summary>Wheels and boards of prizes in full swing.</summary>
sealed class WheelSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["TimeLotteryUI"] = static () => ShowLotto(UITimeLottery.Screen),
        ["TimeLotteryTaskUI"] = static () => ShowLotto("TimeLotteryTaskUI"),
        ["HeroExpeditionUI"] = static () => UIMgr.instance.ShowUI(UIHeroExpedition.Screen, JsonTree.Create("data", Expedition())),
        ["HeroExpeditionUI chests"] = static () =>
        {
            // The screen must be up before Samples.Choose can pick one of its tabs.
            UIMgr.instance.ShowUI(UIHeroExpedition.Screen, JsonTree.Create("data", Expedition()));
            Samples.Choose(UIHeroExpedition.Screen, "Tabs", "box");
        },
        ["HeroExpeditionUI soon"] = static () => UIMgr.instance.ShowUI(UIHeroExpedition.Screen,
            JsonTree.Create("data", JsonTree.Create("start_time", Now + Span.Day))),
        ["HeroExpeditionShowRewardsUI"] = static () => UIHeroExpeditionShowRewards.Show(Expedition(),
        [
            .. new[] { ("RW3", 2), ("SPDA3", 4), ("CALL_SEAL", 2), ("EXP2", 2), ("RW3", 2), ("CHEST4", 1), ("TRAIN_DAN", 2), ("RS3", 1),
                ("SPDA3", 4), ("HERO_MEDAL", 2) }
                .Select(static prize => JsonTree.Create(prize.Item1, prize.Item2)),
        ]),
        ["HeroExpeditionOptionalUI"] = static () => UIHeroExpeditionOptional.Show(Expedition(), 2, 5),
        ["HeroExpeditionProbUI"] = static () => UIHeroExpeditionProb.Show(Expedition()),
        ["HeroExpeditionAdvancedUI"] = static () => UIHeroExpeditionAdvanced.Show(2, 34, 80),
        ["LuckyStarUI"] = static () => UIMgr.instance.ShowUI("LuckyStarUI", JsonTree.Create("flower", 27, "star", 340,
            "set", JsonTree.Create("end_time", Now + 3 * Span.Day), "boxes", JsonTree.Create("1", 1, "2", 1, "3", 1),
            "reward", JsonTree.Create("2", 4, "3", 7, "4", 1, "6", 3, "7", 2, "9", 5, "11", 2))),
    };

    /// <summary>
    /// Both lottery screens share this state: the calendar entry says that the event runs, and the
    /// tree under Lotto holds what the wheel's view would.
    /// </summary>
    static void ShowLotto(string screen)
    {
        // The times hang on Now, so the event is a day old whenever the sample is opened; its
        // display ends a day after the event itself.
        Player.UpdatePropertySet(new()
        {
            ["activityCalendar.data.BIG_LOTTO"] = JsonTree.Create("key", "BIG_LOTTO", "activityTime", new List<JsonTree>
            {
                JsonTree.Create("startTime", Now - Span.Day, "endTime", Now + 3 * Span.Day, "showEndTime", Now + 4 * Span.Day),
            }),
            [ZemActivityController.Lotto] = JsonTree.Create("box_diamond", 6180, "box_times", 10,
                "box_reward", new List<string> { "1", "2" }),
        });
        UIMgr.instance.ShowUI(screen);
    }

    /// <summary>
    /// All times are relative to Now, which keeps the expedition running; the "soon" sample does
    /// without this tree and gives only a start that lies ahead. In "user_change" each key holds a
    /// tree of one item and its count.
    /// </summary>
    static JsonTree Expedition() =>
        JsonTree.Create("fn", 1, "start_time", Now - Span.Day, "end_time", Now + 3 * Span.Day, "day_roll", 14, "free_roll", 0,
            "all_roll", 34, "rate1_roll", 34, "rate2_roll", 34, "box_reward", JsonTree.Create("1", 1, "2", 1),
            "user_change", JsonTree.Create(
                "1", JsonTree.Create("CALL_STAR", 5), "3", JsonTree.Create("CHEST4", 1), "5", JsonTree.Create("CALL_SEAL", 6),
                "7", JsonTree.Create("GEM_BOX2", 3), "11", JsonTree.Create("H5S", 6)));
}
