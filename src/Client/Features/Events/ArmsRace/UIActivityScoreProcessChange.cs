namespace Crownmere;

/// <summary>
/// Lets the player see for a moment how a deed has brought an event's boxes nearer. Once the last box of a day was reached, it comes
/// no more till midnight.
/// </summary>
public sealed class UIActivityScoreProcessChange : XUI
{
    const string Widget = "ArmsRaceRewardScoreProcess";

    public enum enActivityScoreProcessChangeType { UnionBattle, ArmsRace }

    /// <summary>What each event's bar comes to in the end.</summary>
    static long GetMaxScore(enActivityScoreProcessChangeType type) =>
        type == enActivityScoreProcessChangeType.ArmsRace ? ActivityController.GetArmsRaceMaxPoint() : 0;

    public static void ShowUI(int oldScore, int newScore, enActivityScoreProcessChangeType type)
    {
        if (Remember(type, newScore) < GetMaxScore(type))
            UIMgr.instance.ShowUI("ActivityScoreProcessChangeUI", JsonTree.Create("old", oldScore, "new", newScore));
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton(Widget).SetListener(static _ =>
        {
            if (ActivityController.IsCalendarSubActivityOpen("ARMS_RACE"))
                UIArmsRace.Show();
        });
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xSubObject(Widget).SetActive(true);
        xWidget<XArmsRaceProcessChange>(Widget)!.Show(e.ps.GetInt("old"), e.ps.GetInt("new"));
    }

    public override void SmartUpdate()
    {
        if (!xSubObject(Widget).ActiveSelf)
            CloseUI();
    }

    /// <summary>Notes a score, and gives the one that was seen last on this day.</summary>
    static long Remember(enActivityScoreProcessChangeType type, int score)
    {
        var key = Lord.uidk + ".activity_score_max_score";
        var scores = JsonTree.Parse(PlayerPrefs.GetString(key)) ?? new();
        var last = TimeMgr.instance.GetPassedServerDays(scores.GetInt64($"{type}.time"), Now) > 0 ? 0 : scores.GetInt64($"{type}.score");
        scores[$"{type}"] = JsonTree.Create("time", Now, "score", score);
        PlayerPrefs.SetString(key, scores.ToString());
        return last;
    }
}
