/*
 * Opens the screens for shared goals and tasks on made-up data, each under a name in Screens.
 * Round builds the tree that the player's data holds under "groupActivity", with Slot and Task for
 * the tasks in it, and Over moves that tree into the time of prizes. Open stores such a tree and
 * then shows a screen, while the message boxes are handed their task directly. What a sample
 * stores stays in the player's data until something replaces it.
 */
namespace Crownmere;

/// <summary>Goals and tasks that allies share, in every state, and what they bring.</summary>
sealed class AllianceTaskSamples : ISamples
{
    /// <summary>
    /// The key has to match a name in Screens, here the round with change_flag 1.
    /// </summary>
    public Dictionary<string, string[]> Meant => new() { ["AllianceActivityMainUI elsewhere"] = ["empty list xlist"] };

    public string[] OnlyHere => ["AllianceActivityTaskUI"];

    /// <summary>
    /// Words after a screen's name, as in "AllianceActivityMainUI done", tell further states of one
    /// screen apart. Rounds are built inside the actions, so Now is read when a sample opens and
    /// its countdowns start in full.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["StrongestUnionStoreUI"] = static () =>
        {
            Player.UpdatePropertySet(new() { ["group.group_gold"] = 36_500 });
            UIStrongestUnionStore.Show();
        },
        ["UnionGrowthTaskUI"] = static () =>
        {
            var tasks = JsonTree.Create(
                "task_state", JsonTree.Create("1", 0, "2", 3_812_400L, "3", 7, "4", 1),
                "task_get", JsonTree.Create("1", 1, "2", 1, "3", 1));
            Player.UpdatePropertySet(new() { ["groupGrowthTaskView"] = tasks });
            UIMgr.instance.ShowUI("UnionGrowthTaskUI");
        },
        ["AllianceActivityMainUI"] = static () => Open("AllianceActivityMainUI", Round("myTask", Task("HUNT2", 1, 4, 0))),
        ["AllianceActivityMainUI done"] = static () => Open("AllianceActivityMainUI", Round("myTask", Task("HELP2", 6, 6, 1))),
        ["AllianceActivityMainUI elsewhere"] = static () => Open("AllianceActivityMainUI", Round("change_flag", 1)),
        ["AllianceActivityMessageBoxUI"] = static () => UIAllianceActivityMessageBox.Show(AllianceTask.All(Round())[1]),
        ["AllianceActivityMessageBoxUI held"] = static () => UIAllianceActivityMessageBox.Show(new(Round("myTask",
            Task("GATHER2", 9000, 25000, 0)))),
        ["AllianceActivityMessageBoxUI waiting"] = static () => UIAllianceActivityMessageBox.Show(AllianceTask.All(Round())[2]),
        ["AllianceActivityTaskUI"] = static () => UIAllianceActivityTask.Show("1", "TRAIN3", 2, null),
        ["GuildContributionRankUI"] = UIGuildContributionRank.Show,
        ["UnionLandmarkRewardUI"] = static () => Open("UnionLandmarkRewardUI", Round()),
        ["UnionLandmarkRewardUI chest"] = static () =>
        {
            // ChestOf opens the chest only once the share of the last milestone is taken, so marks
            // 1 to 5 count as taken both for the alliance (g) and for the member (p). A league
            // with more than five milestones would need a higher bound.
            var taken = new JsonTree();
            for (var mark = 1; mark <= 5; mark++)
                taken[$"{mark}"] = 1;
            Open("UnionLandmarkRewardUI",
                Round("groupScore", 15_300, "my_score", 1840, "landmarkReward", JsonTree.Create("g", taken, "p", taken.Clone(), "b", 0)));
        },
        ["AllianceActivityContributionUI"] = static () => Calendar.sendHttpMemberRank(static ranking =>
        {
            var members = ranking.GetSubJsonTreeList("rank_list");
            // Moves the player to second place: [A, B, own, C] becomes [A, own, B, C]. His score
            // is 10 above that of members[1], which must be read before the list is rebuilt. This
            // needs him in the list, behind the first.
            var own = members.Find(static member => member.GetString("uidk") == Lord.uidk)!;
            own.Merge(JsonTree.Create("score", members[1].GetInt("score") + 10, "finish_num", 12, "accept_num", 14));
            members = [members[0], own, .. members.Skip(1).Where(member => member != own)];
            // Ranks are numbered anew from 1 after the move, because the screen looks for the
            // player's row by the rank in "my_rank".
            foreach (var (i, member) in members.Index())
                member["rank"] = i + 1;
            ranking.SetSubJsonTreeList("rank_list", members);
            ranking["my_rank"] = own;
            UIMgr.instance.ShowUI("AllianceActivityContributionUI", ranking);
        }),
        ["AllianceActivityContributionUI newcomer"] = UIAllianceActivityContribute.ShowUI,
        ["GuildActivityRuleInfoUI"] = static () => Open("GuildActivityRuleInfoUI", Round()),
        ["GuildRankUI"] = static () => Open("GuildRankUI", Round()),
        ["GuildRankRewardUI"] = static () => Open("GuildRankRewardUI", Round()),
        ["AllianceActivityReceiveRewardUI"] = static () => Open("AllianceActivityReceiveRewardUI", Over()),
        ["AllianceActivityReceiveRewardUI alliance"] = static () =>
        {
            // ShowAlliance takes no round, so the data has to be in place before the call.
            Player.UpdatePropertySet(new() { ["groupActivity"] = Over() });
            UIAllianceAvtivityReceiveReward.ShowAlliance();
        },
        ["AllianceActivityFinishedUI"] = static () => Open("AllianceActivityFinishedUI", Over()),
    };

    static void Open(string screen, JsonTree round)
    {
        // Stored first, because screens read the round from the player's data;
        // UIAllianceActivityFinished, for one, closes when it is empty.
        Player.UpdatePropertySet(new() { ["groupActivity"] = round });
        UIMgr.instance.ShowUI(screen);
    }

    /// <summary>
    /// With reward_time an hour back and act_end_time 20 hours ahead, GetState gives 1. The new
    /// league 3 stands above the old league 2, so the alliance rises.
    /// </summary>
    static JsonTree Over()
    {
        var round = Round("groupNewLevel", 3);
        (round["reward_time"], round["act_end_time"]) = (Now - Span.Hour, Now + 20 * Span.Hour);
        return round;
    }

    /// <summary>A round in its fifth day.</summary>
    static JsonTree Round(params ReadOnlySpan<object?> more)
    {
        // AllianceTask.All puts the held task at 0, then the own places, and samples pick by that
        // position: 1 is TRAIN3, ready to take, and 2 is DRAW1, which waits 2400 seconds.
        // CountExclusive gives 4 + 2 = 6 here, as tasks at 100 percent don't count. Without
        // "myTask" the player holds no task.
        var round = JsonTree.Create(
            "reward_time", Now + 4 * Span.Day, "act_end_time", Now + 5 * Span.Day, "groupScore", 6240, "my_score", 480, "groupLevel", 2,
            "groupNewLevel", 2, "groupRank", "3",
            "actNUm", 14, "taskNum", 12, "finish_rate_list_100", JsonTree.Create("100", 6, "120", 4, "200", 2),
            "landmarkReward", JsonTree.Create("g", JsonTree.Create("1", 1), "p", JsonTree.Create("1", 1)),
            "user_task", JsonTree.Create("list", JsonTree.Create("1", Slot("1", "TRAIN3", 2, 0), "2", Slot("2", "DRAW1", 1.2f, 2400),
            "3", Slot("3", "HARVEST3", 1.2f, 0))),
            "taskList", JsonTree.Create("HELP1", 0, "GATHER3", 0, "BUILD1", Now + 400, "DONATE2", 0, "TRAP2", 0,
            "HUNT1", 0, "GATHER1", 0, "TRAIN1", 0));
        // Merged last, so that a caller's pairs win over the values above.
        round.Merge(JsonTree.Create(more));
        return round;
    }

    /// <summary>
    /// The wait is in seconds but cd_time is a moment: 2400 becomes Now + 2400, and 0 stays 0.
    /// </summary>
    static JsonTree Slot(string id, string task, float rate, int wait) =>
        JsonTree.Create("id", id, "task_id", task, "ref_time", 0, "cd_time", wait == 0 ? 0 : Now + wait, "rate", rate, "times", 2);

    /// <summary>
    /// Status 1 makes the task FINISHED, whatever the counts say; with 0, the end two hours ahead
    /// makes it ACCEPTED.
    /// </summary>
    static JsonTree Task(string id, int reached, int target, int status) => JsonTree.Create(
        "taskId", id, "status", status, "endTime", Now + 2 * Span.Hour, "task_rate", 1, "task_index", 0, "currNum", reached,
        "targetNum", target);
}
