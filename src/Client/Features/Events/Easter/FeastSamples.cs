/*
 * Opens the screens of both hunts on prepared data. Those of the egg hunt get theirs from View,
 * whole or as its act_info, while the beast is sought on the map through calls to Activities. The
 * treasure hunt's view is put into the player's data and handed to the screen as well.
 */
namespace Crownmere;

/// <summary>The egg hunt of an alliance that has come half way, and a treasure hunt with some heaps searched.</summary>
sealed class FeastSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["EasterCelebrationUI"] = static () => Samples.Show(ZemActivityController.Easter, UIEasterCelebration.Screen, View()),
        ["EasterCelebrationUI beast"] = static () =>
        {
            Samples.Show(ZemActivityController.Easter, UIEasterCelebration.Screen, View());
            Samples.Choose(UIEasterCelebration.Screen, "Toggle", "Summon");
        },
        ["EasterCelebrationMessageBox"] = static () => Samples.Show(ZemActivityController.Easter, "EasterCelebrationMessageBox", View()),
        ["EasterCelebrationAwardUI"] = static () => Samples.Show(ZemActivityController.Easter, "EasterCelebrationAwardUI", View()),
        ["EasterCelebrationAwardUI over"] = static () =>
        {
            var view = View();
            // Puts the end a day back while reward_time is still ahead, so the sample stands
            // between the two.
            view.SetInt("act_info.end_time", Now - Span.Day);
            Samples.Show(ZemActivityController.Easter, "EasterCelebrationAwardUI", view);
        },
        ["EasterCelebrationRankUI"] = static () => UIEasterCelebrationRank.Show(View().GetSubJsonTree("act_info")!),
        ["EasterCelebrationRankRewardUI"] = static () => UIEasterCelebrationRankReward.Show(View().GetSubJsonTree("act_info")!),
        ["EasterMonsterUI"] = static () => Activities.GetEasterInfo(static view =>
        {
            // A beast already called is used again. Otherwise the eggs must be given before the
            // call, and the call answered before the map is searched, hence the nesting.
            if (view.GetSubJsonTree("boss_pos") is { Count: > 0 })
                GoToBeast();
            else
                Activities.EasterDonate(400, static _ => Activities.EasterCallBoss(static _ => GoToBeast()));
        }),
        ["AutumnTreasureHuntUI"] = static () =>
        {
            var view = JsonTree.Create("fn", 1, "e_t", Now + 3 * Span.Day, "score", 270, "item_num", 14, "find_score", 7,
                "box", JsonTree.Create("1", 1),
                "reward", JsonTree.Create("2", 1, "7", 1, "11", 1, "12", 1, "16", 1));
            Player.UpdatePropertySet(new() { [ActivityController.Autumn] = view });
            UIMgr.instance.ShowUI("AutumnTreasureHuntUI", JsonTree.Create("data", view));
        },
    };

    static void GoToBeast() => CellSamples.OnMap(static cell => cell.GetString("info.id") == "33", UIEasterMonster.Show);

    /// <summary>
    /// Builds a new tree at each call, so the changed end_time above stays with its own sample. At
    /// 200 eggs to a call, the score of 460 shows as 60 of 200 on the beast's tab.
    /// </summary>
    static JsonTree View() => JsonTree.Create(
        "act_info", JsonTree.Create("end_time", Now + 3 * Span.Day, "reward_time", Now + 5 * Span.Day),
        "group_score", 460, "has_num", 1, "payment", 0, "stage", JsonTree.Create("1", 1, "2", 1));
}
