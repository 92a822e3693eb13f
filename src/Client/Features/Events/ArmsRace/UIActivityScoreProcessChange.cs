namespace Crownmere;

/// <summary>
/// Lets the player see for a moment how a deed has brought an event's boxes nearer. Once the last box of a day was reached, it comes
/// no more till midnight.
/// </summary>
public sealed class UIActivityScoreProcessChange : XOverlayUI
{
    const string Screen = "ActivityScoreProcessChangeUI", ArmsRace = "ArmsRaceRewardScoreProcess",
        UnionBattle = "UnionBattleRewardScoreProcess";

    public enum enActivityScoreProcessChangeType { UnionBattle, ArmsRace }

    /// <summary>What has changed and wasn't shown yet.</summary>
    static readonly List<(enActivityScoreProcessChangeType Type, int Old, int New)> s_list = [];

    /// <summary>What each event's bar comes to in the end.</summary>
    static long GetMaxScore(enActivityScoreProcessChangeType type) => type == enActivityScoreProcessChangeType.ArmsRace
        ? ActivityController.GetArmsRaceMaxPoint() : ZemUnionController.GetUnionBattleMaxPoint();

    public static void ShowUI(int oldScore, int newScore, enActivityScoreProcessChangeType type)
    {
        if (Remember(type, newScore) >= GetMaxScore(type))
            return;
        s_list.Add((type, oldScore, newScore));
        // In a fight it would lie over the victory.
        CityMgr.instance.DoAfterFight(static () => UIMgr.instance.ShowUI(Screen));
    }

    public override void OnStart()
    {
        xSubObject(ArmsRace).SetActive(false);
        xSubObject(UnionBattle).SetActive(false);
        xButton(ArmsRace).SetListener(static _ =>
        {
            if (ActivityController.IsCalendarSubActivityOpen("ARMS_RACE"))
                UIArmsRace.Show();
        });
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        foreach (var (type, old, now) in s_list)
            if (type == enActivityScoreProcessChangeType.ArmsRace)
                Start<XArmsRaceProcessChange>(ArmsRace).Show(old, now);
            else
                Start<XUnionBattleProcessChange>(UnionBattle).Show(old, now);
        s_list.Clear();
        xWidget<UIGridEx>("bars").Reposition();
    }

    /// <summary>A bar that another page has cut short doesn't come back with the next one.</summary>
    public override void OnClose(XEvent e)
    {
        xSubObject(ArmsRace).SetActive(false);
        xSubObject(UnionBattle).SetActive(false);
    }

    public override void SmartUpdate()
    {
        if (!xSubObject(ArmsRace).ActiveSelf && !xSubObject(UnionBattle).ActiveSelf)
            CloseUI();
    }

    T Start<T>(string widget) where T : Component
    {
        xSubObject(widget).SetActive(true);
        return xWidget<T>(widget);
    }

    /// <summary>Notes a score, and gives the one that was seen last on this day.</summary>
    static long Remember(enActivityScoreProcessChangeType type, int score)
    {
        var key = Lord.uidk + ".activity_score_max_score";
        var scores = JsonTree.Parse(PlayerPrefs.GetString(key)) ?? new();
        var last = TimeMgr.instance.IsBeforeToday(scores.GetInt64($"{type}.time")) ? 0 : scores.GetInt64($"{type}.score");
        scores[$"{type}"] = JsonTree.Create("time", Now, "score", score);
        PlayerPrefs.SetString(key, scores.ToString());
        return last;
    }
}
