namespace Crownmere;

/// <remarks>The way into an enemy's land and home, and how its tasks are explained.</remarks>
public sealed partial class CrossWarController
{
    const string Ticket = "TRANSFER_RANDOM";

    /// <summary>Where the settings keep, with the lord's key, that he doesn't want to be told of the rest after a war.</summary>
    const string KnowsRest = "CrossWarBackKingdomFlag_";

    /// <summary>How the player gets to a kingdom while they fight: into an enemy's land, or home. Null when there is no way.</summary>
    public Action? WayTo(int k)
    {
        if (!isCrossWarTime() || GetPreKid() <= 0 || k == Lord.k || !GetCrossWarKingdomList().Contains($"{k}"))
            return null;
        return k == GetPreKid() ? RequestMoveOutCrossWarKingdom : () => RequestMoveInCrossWarKingdom(k);
    }

    /// <summary>Moves the city into an enemy's land, as soon as it has rested from the last time, and for an item.</summary>
    public void RequestMoveInCrossWarKingdom(int targetK)
    {
        // From one enemy's land he may go on to another's.
        if (IsJoinCrossWar() || WorldMap.CheckIsHome())
            UICrossWarMessageBox.Show(GetCrossWarBackCD(), _ =>
                UIResetLordGenius.Show(Ticket, "", () => WorldMap.SendMove(ZemMsgNo.REQ_MOVE_RAND_IN_BATTLE_K,
                    JsonTree.Create("k", targetK, "itemId", Ticket), ShowCity), 1));
    }

    /// <summary>Moves it home, when the player still wants to after he has heard what that means.</summary>
    public void RequestMoveOutCrossWarKingdom() => UIMgr.instance.AskDaily(KnowsRest + Lord.uidk, static answer =>
        UITipsMessageBox.Show(Localization.Get("crossWarCD"), answer, false, "mine_go_home"), AskToLeave);

    /// <summary>What brings points in the war: a line for each step of a task, and one for steps that bring the same.</summary>
    public static string GetTaskTipsKey(string type)
    {
        if (ConfigManager.GetConfig("cross_war_task", type) is not { } task || task.GetSubJsonTree("score") is not { } score
            || task.GetString("tips_key") is not { Length: > 0 } key)
            return "";
        var steps = score.GetKeys();
        return type switch
        {
            "5" => Localization.Get(key),
            "4" => string.Join('\n', Runs(score).Select(run => Localization.Get(key, run.Levels, run.Points))),
            "1" or "2" or "8" or "9" => string.Join('\n', steps.Select(step => Localization.Get(key, score.GetInt(step)))),
            "3" or "6" or "7" => string.Join('\n', steps.Select(step => Localization.Get(key, step, score.GetInt(step)))),
            "10" => string.Join('\n', steps.Select(step => Localization.Get(key, step, score.GetString(step)))),
            _ => string.Join('\n', steps.Select(static _ => "")),
        };
    }

    void AskToLeave() =>
        UIMgr.instance.ShowMessageBox("crossbattle_tips2", MessageBoxMode.CUSTOM_CLOSE, UIMgr.S_BtnKeys_OK_CANCLE, answer =>
        {
            if (answer.GetInt("btnIndex") == 1)
                Buffs.StartRoutine(Buffs.CheckTip(_ => WorldMap.SendMove(ZemMsgNo.REQ_MOVE_OUT_BATTLE_K, new(), ShowCity)));
        });

    /// <summary>Behind clouds the map opens where the city stands now.</summary>
    static void ShowCity(JsonTree move) => UICloudLoading.Show(true, static _ => UIWorldMap.Show());

    /// <summary>Levels that follow each other and bring the same, as "3-5".</summary>
    static IEnumerable<(string Levels, string Points)> Runs(JsonTree score)
    {
        var levels = score.GetKeys().ConvertAll(static key => int.Parse(key));
        for (int first = 0, next; first < levels.Count; first = next)
        {
            var points = score.GetString($"{levels[first]}");
            for (next = first + 1; next < levels.Count && levels[next] == levels[next - 1] + 1
                && score.GetString($"{levels[next]}") == points;)
                next++;
            yield return (next - first > 1 ? $"{levels[first]}-{levels[next - 1]}" : $"{levels[first]}", points);
        }
    }
}
