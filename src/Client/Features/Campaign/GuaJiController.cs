namespace Crownmere;

/// <summary>
/// What the heroes bring home by themselves: the server counts it from a start time on, and now and then sells or gives away some
/// hours at once.
/// </summary>
public sealed class GuaJiController : XActorBehaviour
{
    const string Record = "dungeonView", RedPoint = "guaji.hangup";

    /// <summary>The start of the present time; now, if it hasn't begun.</summary>
    public int hangUpTime
    {
        get => Player.GetInt(Record + ".gj_start_time") is not 0 and var start ? start : currentTimeStamp;
        set => Player.UpdatePropertySet(new() { [Record + ".gj_start_time"] = value });
    }

    /// <summary>Seconds since then.</summary>
    public int Elapsed => Math.Max(0, currentTimeStamp - hangUpTime);

    /// <summary>How often the player has taken hours at once in this period.</summary>
    public int get_gj_reward_times
    {
        get => Player.GetInt(Record + ".get_reward_times");
        set
        {
            Player.UpdatePropertySet(new() { [Record + ".get_reward_times"] = value });
            CheckHangUpRedPoint();
        }
    }

    /// <summary>How often he may in all.</summary>
    public int init__gj_reward_times => QuickFinds.Most(Tables, Player.GetInt("user_info.vip_lv"));

    public int remain_get_times => init__gj_reward_times - get_gj_reward_times;

    /// <summary>The next one's price in diamonds; 0 is free.</summary>
    public int gj_reward_price => QuickFinds.Price(Tables, get_gj_reward_times);

    /// <summary>If not, a new day has begun since the server told of it, or the heroes have never fought.</summary>
    public bool IsOfToday => Player.GetInt(Record + ".end_time") > Now && Player.GetInt(Record + ".gj_start_time") != 0;

    public static int currentTimeStamp => Now;

    static bool IsInCity => GlobalManager.currentBattleState?.name == GlobalManager.SN_CITY;

    public override void OnStart() => CheckHangUpRedPoint();

    /// <summary>Asks what waits to be taken.</summary>
    public void ShowHangUpReward(UIEventCallback? cb) => Request("viewGjBoxReward", info => cb?.Invoke(info));

    public void GetHangUpReward(UIEventCallback? cb) => Request("getGjBoxReward", info =>
    {
        UIMgr.instance.PlaySound("sound/click_finish");
        cb?.Invoke(info);
        FunnelManager.HangRewardTimes();
    });

    /// <summary>Takes some hours at once.</summary>
    public void GetQuickHangUpReward(UIEventCallback? cb) => Request("getGjReward", info =>
    {
        cb?.Invoke(info);
        Tasks.Count(Deed.QuickYield, 1);
    });

    /// <summary>Fetches the whole record anew, which also begins a new period when the old one is over.</summary>
    public void GetHangUpTime(UIEventCallback? cb) => Request("dungeonView", info =>
    {
        setGjChapter(info.GetString("chapter"));
        var changes = new JsonTree();
        foreach (var (key, value) in info)
            changes[$"{Record}.{key}"] = value;
        Player.UpdatePropertySet(changes);
        CheckHangUpRedPoint();
        cb?.Invoke(info);
    });

    /// <summary>Goes on to the next chapter.</summary>
    public void UpdateChapterFlag(UIEventCallback? cb) => Request("updateChapterFlag", info =>
    {
        setGjChapter(info.GetString("chapter"));
        cb?.Invoke(info);
    });

    public void setGjChapter(string chapter)
    {
        Campaign.s_cur_chapter = chapter;
        Player.UpdatePropertySet(new() { [Record + ".chapter"] = chapter });
    }

    public void CheckHangUpRedPoint() => Guide.SetHandleState(RedPoint, gj_reward_price == 0);

    /// <summary>Looks at the battle that goes on behind the city's screens.</summary>
    public static void SetBattleCamera()
    {
        if (!IsInCity)
            return;
        var view = ConfigManager.GetConfig("scene_camera", "guaji_side");
        GlobalManager.mainCamera.gameObject.CheckAddComponent<CameraController>()
            .GotoState("GuaJi", JsonTree.Create("target", World.Find("OpponentSpawnPoint"), "from", view, "to", view));
    }

    public static void PauseBattle()
    {
        if (IsInCity)
            GlobalManager.currentBattleState!.Pause();
    }

    public static void ResumeBattle()
    {
        SetBattleCamera();
        if (IsInCity)
            GlobalManager.currentBattleState!.Resume();
    }

    /// <summary>Lets the things of a reply fly to the lord.</summary>
    public static void PlayRewardAni(JsonTree? reply) => UITaskReward.ShowGetRewardsFlowToTopLeft(reply?.GetSubJsonTreeList("syncItem"));

    static void Request(string action, Action<JsonTree> take) =>
        Ask("AttackAction." + action, null, info => take(info));
}

public static partial class Game
{
    public static GuaJiController HangUp => GlobalManager.main_actor.GetComponent<GuaJiController>()!;
}
