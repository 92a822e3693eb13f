namespace Crownmere;

/// <summary>
/// Leads a newcomer through his first minutes, step by step, as the table "guide_3d" says. The game tells it what happens; the steps
/// that wait for that begin, and each opens those that depend on it.
/// </summary>
public sealed partial class GuideManager : XSmartBehaviour
{
    const string GuideRecord = "_guideRecordId", NothingDone = "RecordId_0";

    /// <summary>Whoever has won this level knows enough.</summary>
    const string LastLevel = "BR1_4";

    readonly Dictionary<string, GuideObj> guideMap = [];

    /// <summary>The steps that may begin.</summary>
    readonly Dictionary<string, GuideObj> openDic = [];

    string? waitSendRecordId;

    public static GuideManager instance { get; private set; } = null!;

    /// <summary>Whoever only looks at a screen or a battle does without the guide.</summary>
    public static bool IsOff { get; set; }

    /// <summary>True while the guide leads the player by the hand; the back key is off then. At the log-in it leads nobody.</summary>
    public static bool IsGuiding => instance.IsAlive() && TaskController.isGuiding && GlobalManager.main_actor is not null;

    /// <summary>The last part of the guide that is done. It is kept here and on the server, so that a restart goes on from there.</summary>
    public string closeID { get; private set; } = NothingDone;

    /// <summary>The building that the next tap on a plot shall build.</summary>
    public string m_jumpBuildId { get; set; } = "";

    static string RecordKey => Player.GetString("lord.uidk") + GuideRecord;

    protected override void Awake()
    {
        instance = this;
        TaskController.isGuiding = false;
    }

    public override void OnStart()
    {
        m_waitInterval = 1;
        StartSmartUpdate();
    }

    /// <summary>Whether the guide is waiting for a tap on another place than this one.</summary>
    public static bool LeadsElsewhere(string idu) => IsGuiding && instance.m_jumpBuildId != "" && instance.m_jumpBuildId != idu;

    /// <summary>Tells the guide, if there is one, what has happened, such as "BuildComplete", and to what.</summary>
    public static void Tell(string type, string info) => instance.Alive()?.TriggerGuide(type, info);

    /// <summary>Takes up the guide where a player who has just logged in left it.</summary>
    public void InitGuide()
    {
        m_jumpBuildId = "";
        guideMap.Clear();
        foreach (var (id, row) in ConfigManager.GetTable("guide_3d").Rows)
            guideMap[id] = new(id, row);
        string[] known = [PlayerPrefs.GetString(RecordKey), Player.GetString("client_data.task"), NothingDone];
        closeID = known.Where(static record => record != "").MaxBy(GuideObj.NumberOf)!;
        m_tries = 0;
        UpdateGuiding();
        InitOpenGuide();
    }

    /// <summary>The guide leads a player until he has won some levels, or has nothing more to learn from it.</summary>
    public void UpdateGuiding() => TaskController.isGuiding = !IsOff && guideMap.Values.Any(step => !IsClose(step.recordId))
        && Campaign.GetCurLevelSort() < MainlineController.GetSortByBarrierId(LastLevel);

    public bool IsClose(string recordId) => GuideObj.NumberOf(closeID) >= GuideObj.NumberOf(recordId);

    /// <summary>Takes another part for the last one that is done, until the player logs in again.</summary>
    public void GoBackTo(string recordId) => closeID = recordId;

    public GuideObj? GetGuide(string key) => guideMap.GetValueOrDefault(key);

    /// <summary>Something has happened. The steps that wait for it begin in their order.</summary>
    /// <param name="type">What, such as "EnterView".</param>
    /// <param name="info">To what.</param>
    /// <param name="cb">Called when the first of these steps is done; at once without any.</param>
    public void TriggerGuide(string type, string info, Action? cb = null)
    {
        if (!TaskController.isGuiding)
        {
            cb?.Invoke();
            WeakGuideManager.OnTimer(type, info);
            return;
        }
        var waiting = openDic.Values.Where(step => step.IsFor(type, info));
        foreach (var step in waiting.OrderBy(static step => GuideObj.NumberOf(step.id)).ToList())
        {
            // A step before it may have closed it.
            if (!openDic.ContainsKey(step.id))
                continue;
            if (cb is not null)
                (step.m_callback, cb) = (cb, null);
            GuideActionManager.Run(step);
        }
        cb?.Invoke();
    }

    /// <summary>Ends a step and opens those that depend on it.</summary>
    /// <param name="sendEvent">They may begin at once.</param>
    public void CompleteGuideStep(GuideObj guide, bool sendEvent)
    {
        Battle?.Resume();
        var callback = guide.m_callback;
        guide.m_callback = null;
        callback?.Invoke();
        // Others may borrow a screen of the guide for a step of their own.
        if (guide.id == "")
            return;
        if (guide.isRecord)
            AddCloseGuide(guide.recordId);
        openDic.Remove(guide.id);
        AddOpenGuide(guide.id);
        if (sendEvent)
            TriggerGuide("GuideStepComplete", guide.id);
    }

    /// <summary>Notes that a part of the guide is done.</summary>
    void AddCloseGuide(string recordId)
    {
        closeID = waitSendRecordId = recordId;
        PlayerPrefs.SetString(RecordKey, recordId);
        foreach (var step in openDic.Values.Where(step => IsClose(step.recordId)).ToList())
            openDic.Remove(step.id);
        m_tries = 0;
        UpdateGuiding();
    }

    void AddOpenGuide(string id)
    {
        foreach (var step in guideMap.Values)
            if (step.depend.Contains(id) && !IsClose(step.recordId))
                openDic.TryAdd(step.id, step);
    }

    /// <summary>Opens what follows on the parts that are done.</summary>
    void InitOpenGuide()
    {
        openDic.Clear();
        AddOpenGuide("");
        foreach (var step in guideMap.Values.Where(step => IsClose(step.recordId)))
            AddOpenGuide(step.id);
        foreach (var step in openDic.Values.Where(static step => step.noInit).ToList())
            openDic.Remove(step.id);
    }

    /// <summary>Hands out the finished part that the server should know of, once.</summary>
    public string? TakeRecord()
    {
        var record = waitSendRecordId;
        waitSendRecordId = null;
        return record;
    }
}
