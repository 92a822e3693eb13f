namespace Crownmere;

/// <remarks>The battle of the alliances: its state "UnionBattle", the league "leagueView", and the moves for the raid.</remarks>
public sealed partial class ZemUnionController
{
    const string Battle = "UnionBattle";
    const string BattleDot = "union_battle", NoTip = "no_show_union_battle_tip";

    const int RaidEve = 5;

    /// <summary>The end of the day whose view came too late.</summary>
    int m_renewedDay;

    /// <summary>The tasks of the raid.</summary>
    const int RaidTask = 13;

    /// <summary>Where the player's city is when it is away from home.</summary>
    public enum CrossServerType { NoCrossServer, ANCIENT, CrossWar, Empire, UnionBattle }

    /// <summary>The battle of the alliances, for which a city may move to another kingdom.</summary>
    public JsonTree? unionBattleView => Player.GetSubJsonTree(Battle);

    public JsonTree? leagueView => Player.GetSubJsonTree(nameof(leagueView));

    /// <summary>The boxes of today.</summary>
    public static JsonTree? BattleBoxes =>
        ConfigManager.GetConfig("union_battle_reward", Player.GetInt("UnionBattle.times.weekNumber"));

    public bool isUnionBattleLeagueStartNeedWater50Percent => IsLeagueTime && BattleDay is BattleRules.RaidDay or BattleRules.RestDay;

    int BattleDay => Player.GetInt("UnionBattle.times.weekNumber");

    int LeagueStart => Player.GetInt("UnionBattle.times.league_st");

    int LeagueEnd => Player.GetInt("UnionBattle.times.league_et");

    bool IsLeagueTime => LeagueStart <= Now && Now < LeagueEnd;

    public void GetUnionBattleView(UIEventCallback? cb) => Keep(Battle, "UnionBattleAction.view", cb);

    public void GetUnionLmBattleView(UIEventCallback? cb) => Keep(nameof(leagueView), "UnionBattleAction.leagueView", cb);

    /// <param name="type">1 for today, 2 for the week.</param>
    public void GetUnionBattleRank(int type, UIEventCallback? cb) => Ask("UnionBattleAction.rank", JsonTree.Create("type", type), cb);

    /// <summary>Opens the box that was tapped, and with it all others that wait.</summary>
    public void OpenUnionBattleBox(int index, UIEventCallback? cb) =>
        Ask("UnionBattleAction.openBox", JsonTree.Create("index", BattleRules.AllBoxes), info =>
    {
        Player.UpdatePropertySet(new() { [Battle + ".get_box"] = info.GetSubJsonTree("get_box") });
        UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
        cb?.Invoke(info);
    });

    /// <summary>Moves the city to the opponents' kingdom.</summary>
    public void MoveToOtherCountry(int k, int x, int y, string itemId, Action<JsonTree>? cb) =>
        Move(ZemMsgNo.REQ_MOVE_IN_UNION_BATTLE, k, x, y, reply =>
        {
            UIWorldMap.isViewUnionBattleOtherCountry = false;
            cb?.Invoke(reply);
        });

    /// <summary>Moves the city back to where it came from.</summary>
    public void MoveOutOtherCountry(int k, int x, int y, Action? cb) =>
        Move(ZemMsgNo.REQ_MOVE_OUT_UNION_BATTLE, k, x, y, _ => cb?.Invoke());

    public bool IsUnionBattleBoxOpen(int index) => Player.GetInt($"UnionBattle.get_box.{index}") == 1;

    /// <summary>The points that the last box of today asks for.</summary>
    public static long GetUnionBattleMaxPoint() => BattleBoxes is { Count: > 0 } boxes ? boxes.GetInt64($"{boxes.Count}.point") : 0;

    /// <summary>What brings points on a day.</summary>
    /// <param name="hideTask13">Without the tasks of the raid.</param>
    public static List<JsonTree> GetTaskList(int day, bool hideTask13) =>
        [.. ConfigManager.GetTable("union_battle_task").Values.OfType<JsonTree>()
            .Where(task => task.GetInt("task_group") == day && !(hideTask13 && task.GetInt("type") == RaidTask))
            .OrderBy(static task => task.GetInt("sort"))];

    /// <summary>Whether a page of boxes is open to the player, the first being 0.</summary>
    public static bool IsUnlockPageReward(int page)
    {
        var key = BattleRules.KeyOf(page);
        return key == "" || City.IsStudyTech(key);
    }

    /// <summary>The player's city stands in the kingdom where the alliances fight, which isn't his own.</summary>
    public bool IsInUnionBattleOtherCountry() =>
        Player.GetInt("UnionBattle.def_kid") is > 0 and var kingdom && Lord.k == kingdom && kingdom != Player.GetInt("group.s_id");

    /// <summary>The player's city stands in the kingdom of his opponents.</summary>
    public bool IsMyCastleMoveInUnionBattleOtherCountry() =>
        unionBattleView?.GetSubJsonTree("pre_pos") is { } home && home.GetString("k") != unionBattleView.GetString("def_kid");

    public bool IsJoinUnionBattleLeague() => Player.GetInt("UnionBattle.def_gid") != 0;

    public bool IsUnionBattleLeagueOpen() => LeagueStart <= Now && Now < LeagueEnd
        && Player.GetInt("UnionBattle.times.league_open") == 1 && Player.GetInt("UnionBattle.times.battle_status") == 1;

    public bool IsUnionBattleLeagueOpenOrSettlement() => IsLeagueTime && BattleDay == BattleRules.RaidDay;

    public CrossServerType IsInOtherServer() => GlobalManager.SELF_IN_ANCIENT ? CrossServerType.ANCIENT
        : CrossWar.IsJoinCrossWar() ? CrossServerType.CrossWar : GlobalManager.is_lord_in_empire_map ? CrossServerType.Empire
        : unionBattleView?.GetSubJsonTree("pre_pos") is not null ? CrossServerType.UnionBattle : CrossServerType.NoCrossServer;

    /// <summary>A dot shows while a box waits that the player can open.</summary>
    public void UpdateUnionBattleRed()
    {
        var (boxes, score) = (BattleBoxes ?? JsonTree.Empty, Player.GetInt64(Battle + ".score"));
        Guide.SetHandleState(BattleDot, boxes.GetKeys().Exists(id => int.TryParse(id, out var box) && score >= boxes.GetInt64(id + ".point")
            && !IsUnionBattleBoxOpen(box) && IsUnlockPageReward(BattleRules.PageOf(box))));
    }

    /// <summary>On the eve of the raid the player is reminded when he comes in.</summary>
    public void CheckShowUnionBattleTip()
    {
        if (PlayerPrefsManager.GetInt(NoTip, 0) != 1
            && City.GetBuildLv(EnumBuildName.Castle) >= ConfigManager.rules.GetInt("union_battle_notice_lv")
            && BattleDay == RaidEve && LeagueStart <= Now && Now < LeagueEnd && Player.GetInt("UnionBattle.times.league_open") == 1)
            UIUnionBattleTip.Show();
    }

    /// <summary>The player doesn't want to be reminded for a while.</summary>
    public static void MuteBattleTip(int seconds) => PlayerPrefsManager.SetInt(NoTip, 1, seconds);

    static void Keep(string place, string action, UIEventCallback? cb) => ActivityController.AskFor(place, action, null, cb);

    void Move(short message, int k, int x, int y, Action<JsonTree> then) => gameObject.GetComponent<ZemSocketController>()?.SendMsg(
        message, JsonTree.Create("k", k, "x", x, "y", y), ZemMsgNo.ACK_MOVE_IN_IN_UNION_BATTLE, this, e =>
        {
            Player.UpdatePropertySet(new()
            {
                [Battle + ".pre_pos"] = e.ps.GetSubJsonTree("union_battle_pre_pos"),
                [Battle + ".cur_pos"] = e.ps.GetSubJsonTree("union_battle_cur_pos"),
            });
            then(e.ps);
            PlayerEvents.FireEvent(CommonEventName.UpdateUnionBattleUI);
        });

    void WatchBattle()
    {
        Player.SetPropertyChangeEventListenerNextFrameOnce(Battle, Battle, this, _ => OnBattleChanged());
        NextFrame(_ => OnBattleChanged());
    }

    /// <summary>Each day begins with no points and new tasks, so its view is fetched once when the day before has ended.</summary>
    void OnBattleChanged()
    {
        UpdateUnionBattleRed();
        var end = Player.GetInt("UnionBattle.times.day_et");
        if (end > 0 && !TimerMgr.instance.SetEndTimeTimer(this, Battle, end + 1, () => GetUnionBattleView(null)) && m_renewedDay != end)
        {
            // News of the old day came when it had just ended.
            m_renewedDay = end;
            GetUnionBattleView(null);
        }
    }
}
