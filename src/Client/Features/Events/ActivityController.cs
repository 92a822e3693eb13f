namespace Crownmere;

/// <summary>The calendar of events: which there are, when they take place, and whether the player may join in.</summary>
public sealed partial class ActivityController : XActorBehaviour
{
    internal const string Data = "activityCalendar.data";

    const string CastleLevel = "maincity.building_list.1.build_lv";

    const int OthersPause = 20;

    // The values of an entry's "open".
    const int Locked = 0, Open = 1, Paused = 2;

    /// <summary>Events whose button on the main screen shows for one round at a time, and where that round's times are kept.</summary>
    static readonly (string Key, string Place)[] s_weekly = [("WEEK_CALL", "limit_call"), ("WEEK_WABAO", "limit_treasure")];

    /// <summary>
    /// Events whose button or red dots follow from their view: where that is kept, what tells when the round is gone, and who has it.
    /// </summary>
    static readonly (string Key, string View, string Gone, string Action)[] s_seasons =
    [
        ("THEME_ACTIVITY", ZemActivityController.Theme, "reward_time", "FeedAction.themeActivity"),
        ("THEME_ACTIVITY", ZemActivityController.SignInPlace, "end_time", "ActivityAction.signInView"),
        ("AUTUMN_TREASURE", Autumn, "e_t", "TaskAction.getAutumnView"),
        (ZemActivityController.DivinationKey, ZemActivityController.Divination, "end_time", "EventAction.divineInfo"),
        ("SCORE_SHOP", ZemActivityController.PointStore, "set.end_time", "TaskAction.pointStoreDetail"),
        ("GLAMOUR", ZemActivityController.Charmer, "times.prize_time", "TaskAction.charmerView"),
    ];

    /// <summary>Other views that begin anew each day: whether the player has them now, and what fetches them.</summary>
    static readonly (Func<bool> IsOn, Action Fetch)[] s_daily =
    [
        (static () => true, static () => Activities.ViewAccumulateReward(null)),
        (static () => true, static () => Tavern.ViewLottery(null)),
        (static () => Friends.IsUnlock, static () => Friends.GetFriendList(null)),
        // Each level can be won so often a day.
        (static () => true, static () => HangUp.GetHangUpTime(null)),
        (static () => true, static () => ZemShopController.GetPaymentDailyByType("daily_res",
            static info => Player.SetString("res_pay_id", info.GetString("pay_id"), true))),
        // Four weeks follow the other without a pause.
        (static () => Player.GetSubJsonTree(SignIn) is not null, static () => Calendar.DailyCheckView(null)),
        (static () => Activities.SevenDayIsOpen(1), static () => Activities.SevenTaskView(1, null)),
        (static () => Activities.SevenDayIsOpen(2), static () => Activities.SevenTaskView(2, null)),
        (static () => Features.CheckFeatureIsUnlock("DWM"), static () => Activities.DwmPackView(null)),
        // After a season its view tells of the next one.
        (static () => Now >= Player.GetInt(ZemActivityController.Season + ".times.start_time"),
            static () => Activities.ReqBattleSeasonView(null)),
        (static () => Now >= Player.GetInt(JointOperation + ".act_period_1.e_t")
            || Now >= Player.GetInt(JointOperation + ".act_period_2.e_t"), static () => Calendar.GetJointOperationView(null)),
        (static () => Now < Player.GetInt(ZemActivityController.Divination + ".end_time"),
            static () => Activities.UpdateDivinationView(null)),
        (static () => IsCalendarSubActivityOpen("ARMS_RACE"), static () => Calendar.ArmsRaceView(null)),
        (static () => IsCalendarSubActivityOpen("STARGAZING"), static () => Activities.StarGazingView(null)),
        (static () => !IsCalendarSubActivityOpen("STARGAZING"), static () => ZemActivityController.StarGazingViewRedPoint(null)),
        (ZemActivityController.CheckIntegralStoreIsOpenByTime, static () => Activities.GetIntegralStoreDetail(null)),
        (static () => true, static () => KingdomActivities.UpdateKingdomActivityView(null)),
        (static () => true, static () => DailyEvents.UpdateDailyActivityView(null)),
        (static () => true, static () => WorldCup.WorldCupGuessView(static _ => WorldCup.CheckWorldCupShootRed())),
        (static () => true, static () => KingdomMerger.RequestKingdomServerMerge(null)),
        (static () => Game.WorldMap.IsOpenAncient(), static () => Game.WorldMap.RequestAncientDonateViewData(null)),
        (static () => Game.WorldMap.IsOpenAncient(), static () => Game.WorldMap.RequestAncientBigEventData(null)),
        (static () => MineWarData is not null && CheckMineWarActionIsOpen(), static () => Calendar.MineWarActionGetInfo(null)),
    ];

    /// <summary>The castle's level for which the events are known.</summary>
    int m_castle;

    public override void OnStart()
    {
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE, this, OnAllianceActSync);
        WatchDots();
        UpdateMainEntryData(Player.GetSubJsonTree(Data));
        TellOfOthers();
        AtMidnight(XUI.NewDay, 1, static () => Player.FirePropertyChangeEvent(XUI.NewDay));
        // Rounds begin and end then. The calendar is fetched a little later, and not by all players at once.
        AtMidnight(nameof(Renew), GlobalManager.random.Next(2, 13), Renew);
        m_castle = Player.GetInt(CastleLevel);
        // While the city is read anew, a level that is still being built counts for a moment.
        Player.SetPropertyChangeEventListener(CastleLevel, this, _ => TimerMgr.instance.SetDelayTimer(this, nameof(Grow), 1, Grow));
        // The player's other features are ready then.
        NextFrame(_ => WatchMineWar());
    }

    /// <summary>Asks for an event's view, and keeps it in the player's data, where screens and red dots find it.</summary>
    /// <param name="place">Where.</param>
    internal static void AskFor(string place, string action, JsonTree? request, UIEventCallback? cb) => Ask(action, request, info =>
    {
        Player.UpdatePropertySet(new() { [place] = info });
        cb?.Invoke(info);
    });

    /// <summary>Asks for something in an event, and takes over what the answer says of some parts of its view.</summary>
    internal static void AskIn(string place, string action, JsonTree? request, UIEventCallback? cb, params string[] parts) =>
        Ask(action, request, info =>
        {
            var changes = new JsonTree();
            foreach (var part in parts)
                changes[$"{place}.{part}"] = info[part];
            Player.UpdatePropertySet(changes);
            cb?.Invoke(info);
        });

    /// <summary>Chooses one of the plans of rewards that an event has.</summary>
    /// <param name="request">What else the server has to know.</param>
    internal static void ChoosePlan(string place, string action, int plan, UIEventCallback? cb, JsonTree? request = null)
    {
        request ??= new();
        request["abtype"] = plan;
        Ask(action, request, info =>
        {
            Player.UpdatePropertySet(new() { [place + ".ab_state"] = plan });
            cb?.Invoke(info);
        });
    }

    /// <summary>Fetches the calendar. The callback gets it as "data".</summary>
    public void ActivityCalendar(UIEventCallback? cb) => Ask("AttackAction.activityCalendar", null, info =>
    {
        Player.UpdatePropertySet(new() { [Data] = info.GetSubJsonTree("data") ?? new() });
        Tavern.CheckMythicHeroRedPoint();
        cb?.Invoke(info);
        UpdateMainEntryData(info.GetSubJsonTree("data"));
        ZemBridge.Quietly(FetchNewSeasons);
    });

    /// <summary>Fetches what goes on now, as a list.</summary>
    public void ActivityViewInfo(UIEventCallback? cb) => Ask("AttackAction.activityView", null, cb);

    /// <summary>The player has seen what is new about an event.</summary>
    public void UpdateCalendarRedTips(string id, int startTime, string key, UIEventCallback? cb) =>
        Ask("UserAction.updateCalendarRedTips", JsonTree.Create("id", id, "startTime", startTime), info =>
        {
            Player.SetInt($"{Data}.{id}.redTip", 0, true);
            if (key == "CROSS_EMPIRE")
                Player.UpdatePropertySet(new() { ["empireView.redTip"] = 0 });
            cb?.Invoke(info);
        });

    /// <summary>An event as the calendar has it; none when it isn't planned.</summary>
    public static JsonTree? GetActivityCalendarData(string key) => GetActivityCalendarData(key, out _);

    /// <param name="id">Under which name the calendar has it.</param>
    public static JsonTree? GetActivityCalendarData(string key, out string id)
    {
        var entries = Player.GetTree(Data);
        id = key == "" ? "" : entries.GetKeys().FindLast(id => entries.GetString(id + ".key") == key) ?? "";
        return id == "" ? null : entries.GetSubJsonTree(id) is { Count: > 0 } entry ? entry : null;
    }

    /// <summary>Whether an event takes place now, by its times.</summary>
    public static bool CheckCalendarActivityIsOpen(string key) => GetActivityCalendarData(key) is { } entry
        && (IsPermanent(entry) || entry.GetSubJsonTreeList("activityTime")
            .Exists(static time => time.GetInt("startTime") <= Now && Now < time.GetInt("endTime")));

    /// <summary>Whether the player can take part in an event now, as the server says.</summary>
    public static bool IsCalendarSubActivityOpen(string key) => GetActivityCalendarData(key) is { } entry
        && (IsPermanent(entry) && entry.GetInt("open") == Open || FirstTime(entry).GetInt("status") == 1 && CheckUnlock(entry, out _));

    /// <summary>Whether the player has come far enough for an event.</summary>
    /// <param name="tip">What he waits for, in words.</param>
    public static bool CheckUnlock(JsonTree entry, out string tip)
    {
        var (open, lord, castle) = (entry.GetInt("open"), entry.GetInt("unLockLevel"), entry.GetInt("unLockBuildLv"));
        tip = Now < LockedUntil(entry) ? Localization.Get("Maincity_498")
            : Lord.lordLv < lord ? Localization.Get("needs_lord_level", lord)
            : City.castleLevel < castle ? Localization.Get("Maincity_259", Localization.Get("build_name_B1"), castle)
            : open == Locked ? Localization.Get("word_locked")
            : open == Paused ? Localization.Get("Maincity_170") : "";
        return tip == "";
    }

    /// <summary>Until when a player has to wait who has moved to another kingdom.</summary>
    internal static int LockedUntil(JsonTree entry) => entry.GetInt(IsDaily(entry.GetString("key")) ? "cross_k_locked" : "exp_time");

    internal static bool IsDaily(string key) => key.Contains("daily_activity");

    internal static bool IsPermanent(JsonTree entry) => entry.GetInt("permanent") == 1;

    /// <summary>The times of the round that goes on, or of the next one.</summary>
    internal static JsonTree FirstTime(JsonTree entry) =>
        entry.GetSubJsonTreeList("activityTime") is [var first, ..] ? first : JsonTree.Empty;

    /// <summary>The times of an event's round that goes on, or of its next one; nothing when the calendar doesn't have it.</summary>
    internal static JsonTree FirstTime(string key) => FirstTime(GetActivityCalendarData(key) ?? JsonTree.Empty);

    /// <summary>Whether a round of an event has begun and isn't over.</summary>
    /// <param name="end">What counts as its end: "endTime", or "showEndTime" when its prizes may still wait.</param>
    internal static bool IsRoundOn(string key, string end)
    {
        var time = FirstTime(key);
        return time.GetInt("startTime") <= Now && Now < time.GetInt(end);
    }

    /// <summary>Lets pages ask again that show what other lords bid or win.</summary>
    void TellOfOthers() => TimerMgr.instance.SetDelayTimer(this, XUI.OthersDeeds, OthersPause, () =>
    {
        Player.FirePropertyChangeEvent(XUI.OthersDeeds);
        TellOfOthers();
    });

    /// <summary>Runs something so many seconds after each midnight. After a long rest of the game it still runs once.</summary>
    void AtMidnight(string name, int later, Action then) => TimerMgr.instance.SetDelayTimer(this, name,
        TimeMgr.instance.GetNextDayStartTimeStamp() - Now + later, () =>
        {
            then();
            AtMidnight(name, later, then);
        });

    /// <summary>Builds that only begin tell of the castle too, and the player needn't wait for all those answers then.</summary>
    void Grow()
    {
        if (m_castle == Player.GetInt(CastleLevel))
            return;
        m_castle = Player.GetInt(CastleLevel);
        Renew();
    }

    /// <summary>A new day or a higher castle brings new events.</summary>
    void Renew() => ZemBridge.Quietly(() => ActivityCalendar(_ =>
    {
        CheckActCalendarRed();
        ZemBridge.Quietly(RenewDailyTasks);
    }));

    /// <summary>Events whose tasks and gifts come anew each day show the new ones, in their open screens too.</summary>
    static void RenewDailyTasks()
    {
        foreach (var (_, fetch) in s_daily.Where(static view => view.IsOn()))
            fetch();
        foreach (var one in ((IEnumerable<EventView>)[.. EventPass.All, .. TransportCart.All, BakeMaster.Alchemist, BakeMaster.Ancient])
            .Where(static one => Now < Math.Max(one.View.GetInt("activity.end_time"), one.View.GetInt("set.prize_time"))))
            one.Fetch(null);
        if (CheckHeroFightIsOpenByShowEndTime() && Player.GetSubJsonTree(HeroFighter) is not null)
            HeroFighterView(null);
    }

    /// <summary>A round that has begun since the log-in needs its button too.</summary>
    static void FetchNewSeasons()
    {
        foreach (var (key, view, gone, action) in s_seasons)
            if (Now >= Player.GetInt($"{view}.{gone}") && IsCalendarSubActivityOpen(key))
                AskFor(view, action, null, null);
    }

    /// <summary>Keeps the times of weekly events for their buttons; a round that still goes on stays.</summary>
    void UpdateMainEntryData(JsonTree? calendar)
    {
        foreach (var entry in calendar?.Values.OfType<JsonTree>() ?? [])
            foreach (var (key, place) in s_weekly.Where(weekly => weekly.Key == entry.GetString("key")))
            {
                var time = FirstTime(entry);
                if (!IsNow(Player.GetInt(place + ".st"), Player.GetInt(place + ".et"))
                    && IsNow(time.GetInt("startTime"), time.GetInt("endTime")))
                {
                    var round = JsonTree.Create("id", 1, "st", time.GetInt("startTime"), "et", time.GetInt("endTime"));
                    Player.UpdatePropertySet(new() { [place] = round });
                }
            }

        static bool IsNow(int start, int end) => start <= Now && Now < end;
    }
}

public static partial class Game
{
    public static ActivityController Calendar => GlobalManager.main_actor.GetActivityController();
}

public static partial class GameObjectComponentEx
{
    public static ActivityController GetActivityController(this GameObject go) => go.GetComponent<ActivityController>()!;
}
