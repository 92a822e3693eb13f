/*
 * Fills the game with an invented war so that its screens can be opened at a chosen moment. Bring
 * writes a whole "crossWarView" into the player's data, and the screens read it back through
 * CrossWarController as they would a server's answer. Open and ShowScore therefore call Bring
 * before ShowUI, since the screens read the times while they are being shown.
 */
namespace Crownmere;

/// <summary>The war between kingdoms in full swing, and what comes before and after it.</summary>
sealed class CrossWarSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["CrossWarInfoUI"] = static () => Open(-20 * Span.Hour),
        ["CrossWarInfoUI three kingdoms"] = static () => Open(-20 * Span.Hour, "5"),
        ["CrossWarInfoUI before"] = static () => Open(3 * Span.Hour),
        ["CrossWarInfoUI over"] = static () => Open(-40 * Span.Hour),
        ["CrossWarInfoUI own deeds"] = static () =>
        {
            Open(-20 * Span.Hour);
            // The screen's own OnShow picks the war tab, so this switch has to come after Open. It
            // makes OnTab ask for the player's deeds, which Bring does not supply.
            Samples.Then("CrossWarInfoUI", static screen => screen.GetComponentInChildren<UIToggleEx>()!.SetTab("CrossPersonal", true));
        },
        ["CrossWarEndTipUI"] = static () => UICrossWarEndTip.Show(90),
        ["CrossWarMessageBox"] = static () => UICrossWarMessageBox.Show(0, static _ => { }),
        ["CrossWarMessageBox resting"] = static () => UICrossWarMessageBox.Show(Now + 2400, null),
        ["CrossWarTipsUI"] = static () =>
        {
            Bring(-20 * Span.Hour);
            UICrossWarTips.Show();
        },
        ["CrossWarRuleUI"] = static () => UICrossWarRule.Show(),
        ["CrossWarRewardPreviewUI"] = static () => UICrossWarRewardPreview.Show(),
        ["CrossWarRewardInfoUI"] = static () => ShowScore("personal", 1240),
        ["CrossWarRewardInfoUI alliance"] = static () => ShowScore("union", 23600),
        ["CrossWarRankRewardUI"] = static () => UICrossWarRankReward.Show("personal"),
        ["CrossWarStoreUI"] = static () =>
        {
            Bring(-20 * Span.Hour);
            Player.SetInt("bagView.item_list.CC", 740, true);
            // These are the keys that UICrossWarStore reads: goods 1 and 3 count as bought 10 and
            // 4 times, and 3 packs left keep its coin button usable.
            UIMgr.instance.ShowUI("CrossWarStoreUI", JsonTree.Create("config", ConfigManager.GetConfig("cross_war_store"),
                "honor_store", JsonTree.Create("1", 10, "3", 4), "honor_pack_num", 3));
        },
        ["CrossKLockedMessageBox"] = static () => UIMgr.instance.ShowCrossKLockedMessageBox("notice_immigrate_attend", Now + 7 * Span.Hour),
    };

    static void Open(int opening, params string[] more)
    {
        Bring(opening, more);
        UIMgr.instance.ShowUI("CrossWarInfoUI");
    }

    /// <summary>
    /// Goes straight to the screen, past the request and the alliance check of
    /// UICrossWarRewardInfo.Show, so "union" works without an alliance.
    /// </summary>
    static void ShowScore(string type, int score)
    {
        Bring(-20 * Span.Hour);
        UIMgr.instance.ShowUI("CrossWarRewardInfoUI", JsonTree.Create("type", type, "data", JsonTree.Create("score", score)));
    }

    /// <param name="opening">When the fighting begins, in seconds from now.</param>
    /// <param name="more">Other kingdoms that fight too.</param>
    internal static void Bring(int opening, params string[] more)
    {
        var (home, open) = ($"{Lord.k}", Now + opening);
        // With 36 hours of fighting, an opening of -20 hours leaves 16 to go, and -40 hours lies 4
        // hours past the end but still inside the whole course. An opening in 3 hours falls into
        // the 12 hours of preparation.
        var end = open + 36 * Span.Hour;
        Player.UpdatePropertySet(new()
        {
            ["crossWarView"] = JsonTree.Create("status", 2, "pre_kid", Lord.k, "pk_arr", new List<string>([home, "3", .. more]),
                "pre_time", open - 12 * Span.Hour,
                "open_time", open, "end_time", end, "back_time", end + Span.Hour,
                "total_open_time", open - 12 * Span.Hour, "total_end_time", end + Span.Day,
                "section", 1, "pk_stat", open > Now ? new JsonTree() : JsonTree.Create(
                    home, JsonTree.Create("score", 86400, "win", end < Now ? 1 : 0, "wonder_big", 1, "wonder_middle", 3,
                        "wonder_temple", 1, "kill", 604800),
                    "3", JsonTree.Create("score", 71250, "wonder_middle", 2, "kill", 498750))),
        });
    }
}
