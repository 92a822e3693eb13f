namespace Crownmere;

/// <summary>
/// The war between kingdoms, in which the player's city may stand in an enemy's land for a time. "crossWarView" of his data tells when,
/// and who fights.
/// </summary>
public sealed partial class CrossWarController : XActorBehaviour
{
    const string View = "crossWarView", CROSS_WAR_END_TIP = "CROSS_WAR_END_TIP";

    /// <summary>How long before the end the player is told of it.</summary>
    const int LastSeconds = 3;

    bool m_isJoined;

    public static JsonTree GetCrossWarViewData() => Player.GetSubJsonTree(View) ?? new();

    public static CrossStatus GetCrossWarStatus() => GetCrossWarViewData().GetEnum<CrossStatus>("status");

    public static bool isOpenCrossWar() => GetCrossWarStatus() is CrossStatus.ACT_STATE_OPENING or CrossStatus.ACT_STATE_AWARD;

    /// <summary>The kingdoms that fight each other, the player's own first. None without a war.</summary>
    public static List<string> GetCrossWarKingdomList()
    {
        var (home, all) = ($"{GetPreKid()}", GetCrossWarViewData().GetStringList("pk_arr"));
        return all.Count == 0 ? [] : [home, .. all.Where(k => k != home)];
    }

    /// <summary>The kingdom that the player fights for.</summary>
    public static int GetPreKid() => Time("pre_kid");

    public static void SetPreKid(int k) => GetCrossWarViewData().SetInt("pre_kid", k);

    public static int GetPreTime() => Time("pre_time");

    public static int GetOpenTime() => Time("open_time");

    public static int GetEndTime() => Time("end_time");

    /// <summary>When every city that is abroad must go home.</summary>
    public static int GetBackTime() => Time("back_time");

    public static int GetTotalOpenTime() => Time("total_open_time");

    public static int GetTotalEndTime() => Time("total_end_time");

    /// <summary>Until when the player may not move into an enemy's land again.</summary>
    public static int GetCrossWarBackCD() => Time("back_cd");

    public static bool isCrossWarPreTime() => GetPreTime() <= Now && Now < GetOpenTime();

    /// <summary>The kingdoms fight now.</summary>
    public static bool isCrossWarTime() => GetOpenTime() <= Now && Now < GetEndTime();

    /// <summary>Until when the fallen can be brought back to life.</summary>
    public static int GetRecoveryEnd() => GetEndTime() + ConfigManager.rules.GetInt("cross_recovery_time");

    /// <summary>They fight, or bring their fallen back to life.</summary>
    public static bool isCrossWarAndResurrectionTime() => GetOpenTime() <= Now && Now < GetRecoveryEnd();

    public static bool isCrossWarTotalTime() => GetPreTime() <= Now && Now < GetTotalEndTime();

    /// <summary>Whether an island lies in the middle, for which they fight.</summary>
    public static bool IsCrossWarArea(string id) => GetCrossWarViewData().GetStringList("centre_area_ids").Contains(id);

    public static void RequestCrossWarPersonalInfo(UIEventCallback? cb) => Ask("CrossWarAction.crossPersonalAct", then: cb);

    public static void RequestCrossWarUnionInfo(UIEventCallback? cb) => Ask("CrossWarAction.crossGroupAct", then: cb);

    /// <param name="k">Only lords of this kingdom; "" for all.</param>
    public static void RequestCrossWarRank(string type, UIEventCallback? cb, string k)
    {
        var request = JsonTree.Create("page_num", 200, "type", type, "page", 1);
        if (k != "")
            request["k"] = k;
        Ask("CrossWarAction.rankCrossList", request, cb);
    }

    /// <summary>Asks how the war stands.</summary>
    public void RequestCrossWarInfo(UIEventCallback? cb = null) => Ask("CrossWarAction.infoView", then: info =>
    {
        if (info is not { Count: > 0 })
            return;
        Player.UpdatePropertySet(new() { [View] = info });
        cb?.Invoke(info);
        CheckCrossWarEndTip();
    });

    /// <summary>Whether the player's city stands in an enemy's land.</summary>
    /// <param name="needUpdate">Finds it out anew. Else it is as it was when the city last moved.</param>
    public bool IsJoinCrossWar(bool needUpdate = false)
    {
        if (needUpdate)
            m_isJoined = GetPreKid() != 0 && Lord.k != GetPreKid() && GetCrossWarKingdomList().Contains($"{Lord.k}");
        return m_isJoined;
    }

    /// <summary>The player's city has moved, or he has just logged in.</summary>
    /// <param name="updateTime">Asks the server too.</param>
    public void UpdateCrossWarState(bool updateTime)
    {
        IsJoinCrossWar(true);
        PlayerEvents.FireEvent(CommonEventName.UpdateCrossWarUI);
        if (updateTime)
            RequestCrossWarInfo(static _ => PlayerEvents.FireEvent(CommonEventName.UpdateCrossWarUI));
        CheckCrossWarEndTip();
    }

    /// <summary>Says when the war is about to end, to those who are abroad.</summary>
    public void CheckCrossWarEndTip()
    {
        var back = GetBackTime();
        TimerMgr.instance.RemoveTimer(CROSS_WAR_END_TIP);
        if (m_isJoined && GetOpenTime() <= Now && Now < back)
            TimerMgr.instance.SetEndTimeTimer(this, CROSS_WAR_END_TIP, Math.Max(Now + 1, back - LastSeconds),
                static () => UICrossWarEndTip.Show(LastSeconds));
    }

    static int Time(string name) => Player.GetInt($"{View}.{name}");
}

public static partial class Game
{
    public static CrossWarController CrossWar => GlobalManager.main_actor.GetComponent<CrossWarController>()!;
}
