/*
 * Shows how the day's mine war stands for the player and lets him sign up, change his round or
 * enter the battle. UpdateUI takes a new war, from Show, from a sign-up or at the change of day,
 * and UpdateMainBodyUI works out the stage from its times and shows the panel for it. Count then
 * runs the clock to the end of that stage and calls UpdateMainBodyUI again, so the page moves on
 * by itself. EnterBattle goes back to a round already joined, or else checks the city and has it
 * moved to the mines.
 */
namespace Crownmere;

/// <summary>The front page of the mine war: how far it is for the player, and the way into it.</summary>
public sealed class UIMiningArea : XUI
{
    /// <summary>Told with the player's mine war when he has signed up, and when he has taken a reward.</summary>
    public const string EVENT_MINE_WAR_UPDATE_UI = "EVENT_MINE_WAR_UPDATE_UI", EVENT_MINE_WAR_RED_POINT_UI = "EVENT_MINE_WAR_RED_POINT_UI";

    /// <summary>Whoever has just come to the mines is shown the guide.</summary>
    public static bool ShowGuide;

    /// <summary>
    /// The numbers are part of names: the panels stage1 to stage4 and the texts mine_clock_1 to
    /// mine_clock_4. A changed order must be matched there.
    /// </summary>
    enum Stage { SignUp = 1, Waiting, Battle, Result }

    JsonTree m_data = JsonTree.Empty;

    /// <summary>When matching begins, the player can't change his mind any more; 0 when that doesn't matter.</summary>
    int m_refreshTime;

    public static void Show() =>
        Game.Calendar.MineWarActionGetInfo(static data => UIMgr.instance.ShowUI("MiningAreaUI", JsonTree.Create("data", data)));

    /// <summary>
    /// The round that the player signed up for; null when the list has no round of that number, as
    /// before he signs up.
    /// </summary>
    JsonTree? Signed => m_data.GetSubJsonTree("times_list." + m_data.GetString("sign_times_no"));

    /// <summary>
    /// The round that he has really entered, which may be missing although he signed up.
    /// </summary>
    JsonTree? Joined => m_data.GetSubJsonTree("times_list." + m_data.GetString("join_times_no"));

    public override void OnStart()
    {
        xButton("ruleBtn").SetListener(static _ => UIMiningAreaRule.Show());
        xButton("rewardBtn").SetListener(_ => UIMiningAreaReward.Show(m_data));
        xButton("guideBtn").SetListener(static _ => UIMiningAreaGuide.Show());
        xButton("rankBtn").SetListener(static _ => UIMiningAreaRecordsRank.Show());
        xButton("SignUpBtn").SetListener(_ => UIMiningAreaSignUpTime.Show(m_data));
        xButton("ChangeSignUpBtn").SetListener(_ => UIMiningAreaSignUpTime.Show(m_data));
        xButton("EnterBattleBtn").SetListener(_ => EnterBattle());
        UIMgr.instance.eventService.SetEventListener(EVENT_MINE_WAR_UPDATE_UI, this, OnSigned);
        UIMgr.instance.eventService.SetEventListener(EVENT_MINE_WAR_RED_POINT_UI, this, OnRewardTaken);
        // At midnight today's war is over, and the rounds of the next one are open.
        RenewOn(() => Game.Calendar.MineWarActionGetInfo(WhileOpen(UpdateUI)), NewDay);
    }

    public override void OnShow(XEvent e) => UpdateUI(e.ps.GetTree("data"));

    public void UpdateUI(JsonTree data)
    {
        m_data = data;
        UpdateMainBodyUI();
        UpdatePickRewardRedPoint();
    }

    void OnSigned(XEvent e) => UpdateUI(e.ps);

    void OnRewardTaken(XEvent e) => UpdatePickRewardRedPoint();

    void UpdatePickRewardRedPoint() => xSubObject("rewardBtn/Point").SetActive(ActivityController.HasMineWarReward(m_data));

    void UpdateMainBodyUI()
    {
        var (stage, end) = StageNow();
        foreach (var one in Enum.GetValues<Stage>())
            xSubObject($"stage{(int)one}").SetActive(one == stage);
        // Cleared first, so that just a waiting player who can still change his round sets it
        // again. It must be right before Count, whose clock reads it.
        m_refreshTime = 0;
        // Whoever signed up before and missed his round sees another text than one who never did.
        xButton("SignUpBtn").SetTextKey(m_data.GetInt("sign_times_no") == 0 ? "wold_diggings_baoming2" : "wold_diggings_baoming3");
        if (stage == Stage.Waiting)
            ShowWaiting();
        else if (stage == Stage.Result)
            ShowResult();
        Count(stage, end);
        XListEx.UpdateReward(xWidget<XList>("RewardList"), ConfigManager.GetConfig("mine_war_rank", "1")?.GetSubJsonTree("reward"));
    }

    /// <summary>How far the war is for the player, and when that ends.</summary>
    (Stage Stage, int End) StageNow()
    {
        // Sign-up is open until that of the last round closes. Without rounds this is 0, and the
        // sign-up stage can't come.
        var last = m_data.GetSubJsonTreeList("times_list").LastOrDefault()?.GetInt("sign_end_time") ?? 0;
        // And binds before or: he has missed it if he has no round, or if his round is over and he
        // joined none. Whoever signed up for round 2 and stayed away can so choose a later round
        // while round 4 runs.
        var isMissed = Signed is null || Signed.GetInt("times_end_time") <= Now && m_data.GetInt("join_times_no") == 0;
        // The order matters: a missed round leads back to sign-up before anything else is tested.
        // A comparison with null is false, so without a signed round the rest falls through to
        // Result. At the very second of the start the stage is Battle already.
        return Now < last && isMissed ? (Stage.SignUp, last)
            : Now < Signed?.GetInt("times_start_time") ? (Stage.Waiting, Signed.GetInt("times_start_time"))
            : Now < Signed?.GetInt("times_end_time") ? (Stage.Battle, Signed.GetInt("times_end_time"))
            : (Stage.Result, EndOfEvent());
    }

    /// <summary>
    /// The end of the event's period that contains this moment, its start included and its end not;
    /// 0 when there is none, which Count shows as ended.
    /// </summary>
    static int EndOfEvent() => ActivityController.GetActivityCalendarData("MINE_WAR")?.GetSubJsonTreeList("activityTime")
        .FindLast(static time => time.GetInt("startTime") <= Now && Now < time.GetInt("endTime"))?.GetInt("endTime") ?? 0;

    void ShowWaiting()
    {
        // Signed can't be null here, because the stage is Waiting just when its start time was
        // found to lie ahead.
        var canChange = Now < Signed!.GetInt("sign_end_time");
        xSubObject("ChangeSignUpBtn").SetActive(canChange);
        xSubObject("prepareLbl").SetActive(!canChange);
        // The clock runs on to the start of the round, so this time makes it draw the page once in
        // between. When sign-up ends as matching begins, that drawing finds canChange false and
        // sets 0, and it isn't repeated.
        m_refreshTime = canChange ? Signed.GetInt("matching_start_time") : 0;
    }

    void ShowResult()
    {
        var wasThere = m_data.GetInt("join_times_no") > 0;
        xLabel("battleState").SetTextKey(wasThere ? "wold_diggings_wancheng1" : "wold_diggings_wancheng4");
        xLabel("endTime").SetText(!wasThere ? "" : Localization.Get("wold_diggings_wancheng3",
            TimeMgr.instance.GetClientDateString(Joined?.GetInt("times_start_time") ?? 0, "HH:mm")));
    }

    void Count(Stage stage, int end)
    {
        var (clock, left) = (xWidget<XCountdown>("countdown"), end - Now);
        // A count from the stage before must not run on beside the new one.
        clock.StopCountDown();
        clock.before_string = Localization.Get($"mine_clock_{(int)stage}") + " ";
        // No timer is started for a time that has passed: its end would call UpdateMainBodyUI,
        // which comes back here.
        if (left <= 0)
        {
            xLabel("countdown").SetTextKey("msg_event_end");
            return;
        }
        // It calls at once for the first time, which must not begin anew.
        var isFirst = true;
        clock.StartCountdownTimer(left, XCountdown.GetModeBySeconds(left), 1, () =>
        {
            if (!isFirst && m_refreshTime >= 1 && Now > m_refreshTime)
                UpdateMainBodyUI();
            isFirst = false;
        }, UpdateMainBodyUI);
    }

    void EnterBattle()
    {
        // A player who has joined and whose round still runs goes straight to the map, without the
        // checks and the move below.
        if (Joined is { } round && round.GetInt("times_start_time") <= Now && Now < round.GetInt("times_end_time"))
        {
            UICloudLoading.Show(true, static _ => UIWorldMap.Show());
            CloseUI();
        }
        else if (WatchTower.NeedAlert(out var isAttack, true) && isAttack
            && !Buffs.IsPeaceState() && Buffs.GetCityShieldBuffEndTime() <= Now)
            UIMgr.instance.ShowMessage("allianzeBattleEnemyContact");
        else if (Alliance.unionBattleView?.ContainsKey("pre_pos") == true)
            UIMgr.instance.ShowMessage("wold_diggings_jinru3");
        else if (WorldMap.CheckIsHome())
            UIMgr.instance.ShowOKCancelMessageBox("wold_diggings_hudun", JoinBattle);
    }

    /// <summary>
    /// The steps wait for each other: the city moves to the kingdom matched for this war, then the
    /// war is asked for anew, and then the map opens and this page closes.
    /// </summary>
    void JoinBattle() => WorldMap.MoveToMineWar(m_data.GetInt("matching_kid"), _ => Game.Calendar.MineWarActionGetInfo(_ =>
    {
        // Set before the map opens, so that it is there to be read from the first moment.
        ShowGuide = true;
        if (UIMain.inWorld)
            UIWorldMap.Show();
        else
        {
            Player.SetInt(ActivityController.MineWar + ".join_times_no", m_data.GetInt("sign_times_no"), false);
            UICloudLoading.Show(true, static _ => UIWorldMap.Show());
        }
        CloseUI();
    }));
}
