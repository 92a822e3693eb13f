using ZemPb3;
using static Crownmere.ZemRedPointController;

namespace Crownmere;

/// <summary>The activities of the player's whole kingdom.</summary>
public sealed class ZemKingdomActivityController() : PeriodActivities(Place, ZemMsgNo.ACK_KINGDOM_ACTIVITY_DATA)
{
    internal const string Place = "kingdomActivity";

    public override void OnStart()
    {
        base.OnStart();
        CheckActivityRedPoint();
    }

    /// <summary>Marks each activity in which something waits, now and whenever the player gets on.</summary>
    public void CheckActivityRedPoint()
    {
        // Also those that begin later.
        Player.SetPropertyChangeEventListener(UserPath, this, ShowDots);
        ShowDots(null);
    }

    /// <summary>Whether an activity needs a look: it has begun and wasn't opened yet, or a reward waits.</summary>
    public bool GetActivityRedPoint(string type) =>
        m_periodActivityData.GetSubJsonTree(type) is { } period && m_userActivityData.ContainsKey(type) && IsInTime(period)
        && (Instance.GetFirstClickUidkRed(RedPointType.kingdomActivity, MarkOf(period)) || HasReward(type));

    public void ResetRedPoint(string activity_id) =>
        gameObject.GetGuideController()?.SetHandleState($"{Place}.{activity_id}", GetActivityRedPoint(activity_id));

    /// <summary>The player has looked at an activity; its next period will be news again.</summary>
    public void NoteOpened(string activity_id)
    {
        if (m_periodActivityData.GetSubJsonTree(activity_id) is not { } period
            || !Instance.GetFirstClickUidkRed(RedPointType.kingdomActivity, MarkOf(period)))
            return;
        Instance.SetUidkInt(RedPointType.kingdomActivity, MarkOf(period), 0);
        ResetRedPoint(activity_id);
    }

    public void UpdateKingdomActivityView(UIEventCallback? cb) => Ask("FeedAction.kingdomActivity", null, info =>
    {
        var before = m_periodActivityData.GetKeys();
        UpdateData(info, true);
        // Those that are over keep no dot.
        before.ForEach(ResetRedPoint);
        cb?.Invoke(info);
    });

    public void GetActivityReward(string type, int index, UIEventCallback? cb) =>
        Ask("FeedAction.getKingdomReward", JsonTree.Create("activityId", type, "index", index), info =>
        {
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            Change(type, entry => entry.GetInt("index") == index, static entry => (entry["status"], entry["can"]) = (1, 0));
            cb?.Invoke(info);
        });

    /// <param name="kid">The kingdom whose ranking it is.</param>
    public static void GetActivityRankInfo(int activityId, int kid, UIEventCallback? cb) =>
        Ask("RankingAction.kingdomActivityView", JsonTree.Create("activityId", $"{activityId}", "kid", kid), cb);

    protected override IEnumerable<JsonTree> News(JsonTree message) =>
        message["info"] is not ACK_KINGDOM_ACTIVITY_DATA encoded ? base.News(message)
            : encoded.List.Select(static one =>
                JsonTree.Create("activityId", one.ActivityId, "index", one.Index, "hasnum", one.Hasnum, "can", one.Can));

    static string MarkOf(JsonTree period) => $"{period.GetString("activity_id")}.{period.GetInt("period.start_time")}";

    void ShowDots(XEvent? e) => m_periodActivityData.GetKeys().ForEach(ResetRedPoint);
}

public static partial class Game
{
    public static ZemKingdomActivityController KingdomActivities => GlobalManager.main_actor.GetComponent<ZemKingdomActivityController>()!;
}
