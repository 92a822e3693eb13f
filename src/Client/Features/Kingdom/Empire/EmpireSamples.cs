/*
 * Opens the empire's screens with made-up data, each under a name in Screens. During writes the
 * times of a war into the player's data and then runs the given action, so a screen that reads
 * those times finds them in place. Cell, Detail, Titles and Rewards build a tree by hand and give
 * it to the screen as its argument, while the other entries go through the screen's own Show
 * method.
 */
namespace Crownmere;

/// <summary>The empire in war and peace: its places, its emperors, its stores and its rankings.</summary>
sealed class EmpireSamples : ISamples
{
    const string Fortress = "302";

    /// <summary>
    /// The table is built anew at each reading, and nothing opens until one of its actions is run.
    /// An entry that doesn't go through During leaves the empire's times as they are, so it may
    /// show those of the sample run before it.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["EmpireRuinUI"] = static () => During(2, static () => UIMgr.instance.ShowUI("EmpireRuinUI")),
        ["EmpireRuinUI peace"] = static () => During(-9, static () => UIMgr.instance.ShowUI("EmpireRuinUI")),
        ["EmpireWarUI"] = static () => During(2, UIEmpireWar.Show),
        ["EmpireWarUI near"] = static () => During(-.5f, UIEmpireWar.Show),
        ["EmpireWonderUI"] = static () => Cell(Fortress, isContested: true, "Vespera"),
        ["EmpireWonderUI peace"] = static () => Cell(WonderRules.Capital, isContested: false, "Theobald"),
        ["EmpireWonderDetailUI"] = static () => During(-9, static () => Detail(WonderRules.Capital, 0)),
        ["EmpireWonderDetailUI fortress"] = static () => Detail(Fortress, 1),
        ["EmpireTitleUI"] = static () => Titles(""),
        ["EmpireTitleUI emperor"] = static () => During(-9, static () => Titles("3")),
        ["EmperorRecordUI"] = static () => UIEmperorRecord.Show("1"),
        ["EmpireRankMainUI"] = static () => UIEmpireRankMain.Show("1"),
        ["EmpireRankUI"] = static () => UIEmpireRank.Show("1", Fortress),
        ["EmpireRewardUI"] = static () => UIEmpireReward.Show("1"),
        ["EmpireAdmireUI"] = static () => UIEmpireAdmire.Show("1"),
        ["EmpireAdmireRuleUI"] = UIEmpireAdmireRule.Show,
        ["EmpireStoreUI"] = static () => During(2, UIEmpireStore.Show),
        ["EmpireScoreRewardUI"] = static () => During(-9, static () => Rewards()),
        ["EmpireScoreRewardUI war"] = static () => During(2, static () => Rewards()),
    };

    /// <param name="day">Days since the war began; below 0 before it.</param>
    static void During(float day, Action show)
    {
        // The cast comes after the multiplication, so that half days count. A day of 2 puts the
        // start two days back and the end three days ahead; -.5 puts the start half a day ahead,
        // with the time of preparation already half a day old; -9 puts even the preparation eight
        // days ahead, which is peace.
        var start = Now - (int)(day * Span.Day);
        Player.SetObject("empireView", JsonTree.Create("pre_time", start - Span.Day, "start_time", start, "end_time", start + 5 * Span.Day,
            "notice_time", start - 3 * Span.Day, "bound", 2, "empire_id", "1",
            "pos", JsonTree.Create("k", 91, "x", 262, "y", 518), "kids", new List<string> { "1", "2", "3", "4", "5" }), false);
        // This must come after the times are set, since screens read them while they open.
        show();
    }

    /// <summary>
    /// The id must be in the table of wonders, because its type is read from there without a check
    /// for null.
    /// </summary>
    static void Cell(string id, bool isContested, string holder)
    {
        var place = JsonTree.Create("k", Lord.k, "x", Lord.x + 4, "y", Lord.y + 4);
        // The details go into a copy, because they are then hung into the place itself; with one
        // tree for both it would contain itself.
        var detail = place.Clone();
        detail.Merge(JsonTree.Create("tp", (int)MAP_TP.WONDER, "mapWonderDetail", JsonTree.Create(
            "id", id, "type", WorldController.GetWonderCfg(id)!.GetInt("type"), "state", isContested ? 1 : 0,
            "pkEndTime", Now + 3 * Span.Day, "nextOpenTime", Now + 4 * Span.Day, "kid", Lord.k, "gid", "106", "gSName", "EMB",
            "gFName", "Emberforge", "gImg", "BAN6", "name", holder)));
        place["detail"] = detail;
        CellSamples.OnMap(static _ => true, _ => UIMgr.instance.ShowUI("EmpireWonderUI", place));
    }

    /// <summary>
    /// Both times are given whatever the status is, three and four days ahead, so one tree serves
    /// the capital and the fortress alike.
    /// </summary>
    static void Detail(string id, int status) => UIMgr.instance.ShowUI("EmpireWonderDetailUI", JsonTree.Create("wonderId", id, "curKid", 91,
        "data", JsonTree.Create("name", "Jessamy", "head", "H8", "gSName", "EMB", "gName", "Emberforge", "gImg", "BAN6", "status", status,
            "k", 91, "x", 262, "y", 518, "pkEndTime", Now + 3 * Span.Day, "nextOpenTime", Now + 4 * Span.Day)));

    static void Titles(string kid)
    {
        var emperor = JsonTree.Create("name", "Jessamy", "gSName", "EMB", "uid", "GU_2_560", "head", "H8");
        // Three cases of a title: "1" belongs to another kingdom, "3" to none and has a time 52000
        // seconds ahead (14:26:40), and "4" belongs to the player's own kingdom, whose number is
        // written as text like the others.
        var titles = JsonTree.Create("1", JsonTree.Create("kid", "5", "cd", 0), "3", JsonTree.Create("kid", "", "cd", Now + 52000),
            "4", JsonTree.Create("kid", $"{Lord.k}", "cd", 0));
        UIMgr.instance.ShowUI("EmpireTitleUI", JsonTree.Create("kid", kid, "data", JsonTree.Create("owner", emperor, "titles", titles)));
    }

    /// <summary>
    /// UIEmpireScoreReward takes a 1 under "list" as a prize already received, so stages 1 and 2
    /// are shown as taken and come last.
    /// </summary>
    static void Rewards() => UIMgr.instance.ShowUI("EmpireScoreRewardUI",
        JsonTree.Create("score", 17300, "list", JsonTree.Create("1", 1, "2", 1)));
}
