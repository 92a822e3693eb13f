using System.Collections;

namespace Crownmere;

/// <summary>Brings a player whose account was let in into the world and the city, and everyone else back to the city.</summary>
public sealed partial class CityMgr : Manager<CityMgr>
{
    bool reNeedInitPaySDK;
    IEnumerator? m_way;

    /// <summary>The server is closed now.</summary>
    public bool maintenance { get; private set; }

    /// <summary>When the server closes and opens again, "stime" and "etime"; null when no end is in sight.</summary>
    public JsonTree? maintenanceInfo { get; private set; }

    /// <summary>The server closes soon, and the player has not said yet that he wants to enter all the same.</summary>
    public bool preMaintenanceWaitForEnter { get; set; }

    /// <summary>
    /// Fetches the player's state, builds his object and goes to the city. Whoever logs in anew meanwhile takes another way, and this one
    /// ends where it is.
    /// </summary>
    public IEnumerator MainActorLogin(string lordID)
    {
        var way = m_way = EnterAs(lordID);
        while (m_way == way && way.MoveNext())
            yield return way.Current;
    }

    /// <summary>Whoever is on his way in doesn't arrive any more, since somebody logs in anew.</summary>
    public void TurnBack() => m_way = null;

    IEnumerator EnterAs(string lordID)
    {
        GlobalManager.Log("main actor login start");
        GlobalManager.paying = false;
        (maintenanceInfo, maintenance, preMaintenanceWaitForEnter) = (null, false, false);

        var first = this.StartCoroutine<ReqResult>(GlobalManager.requestMgr.RequestAsync(
            "IndexAction.run", JsonTree.Create("lord", lordID), isHandleError: true));
        yield return first.coroutine;
        var (error, actor) = first.Value!;
        maintenance = error == "maintenace"; // sic
        maintenanceInfo = actor.GetSubJsonTree(maintenance ? "info.maintenace_info" : "maintenace_info");
        var pause = new ServerPause(maintenanceInfo ?? JsonTree.Empty);
        if (IsMaintenanceNear())
        {
            UIMaintenance.Show(maintenanceInfo!);
            preMaintenanceWaitForEnter = !maintenance;
            UIMgr.instance.CloseUI("PlatformLoginUI");
            UIMgr.instance.CloseUI("BriselLoginUI");
            if (maintenance)
            {
                UIMgr.instance.OnEvent("UpdateUI", "UpdateMaintenanceInfo");
                // By the server's clock: the game's own stands still while its window is minimised.
                while (!pause.IsOver)
                    yield return EndOfFrame.Instance;
                GlobalManager.GotoState(GlobalManager.SN_UPDATE);
                yield break;
            }
        }
        if (error != "ok")
        {
            Break("IndexAction.run", error, actor);
            yield break;
        }

        var second = this.StartCoroutine<ReqResult>(GlobalManager.requestMgr.RequestAsync(
            "ZovozirAction.run", isHandleError: true));
        yield return second.coroutine;
        if (second.Value!.error != "ok")
        {
            Break("ZovozirAction.run", second.Value.error, JsonTree.Empty);
            yield break;
        }
        actor.Merge(second.Value.res);
        // The data themselves are nobody's business.
        GlobalManager.Log("main actor login success " + actor.GetString("lord.uidk"));
        if (preMaintenanceWaitForEnter)
            UIMgr.instance.OnEvent("UpdateUI", "UpdateMaintenanceInfo");
        while (preMaintenanceWaitForEnter)
        {
            // Who waited through it has seen his way in close, and what he was to bring along is old.
            if (pause.IsOver)
            {
                GlobalManager.GotoState(GlobalManager.SN_UPDATE);
                yield break;
            }
            yield return EndOfFrame.Instance;
        }
        for (var rest = EnterWorld(actor); rest.MoveNext();)
            yield return rest.Current;
        // Who listens for new lords hears first that this one has arrived.
        yield return null;
    }

    public void EnterCity() => StartRoutine(EnterCityAsync(new()));

    /// <summary>Ends when the city is there.</summary>
    public IEnumerator EnterCityAsync(JsonTree cfg)
    {
        yield return StartRoutine(GlobalManager.GotoStateAsync(GlobalManager.SN_CITY, cfg));
    }

    /// <summary>Does something in the city; whoever has just fought goes home first.</summary>
    public void DoInCity(Action deed)
    {
        if (GlobalManager.IsFighting)
            StartRoutine(GoHome());
        else
            deed();

        IEnumerator GoHome()
        {
            var player = GlobalManager.main_actor;
            yield return StartRoutine(EnterCityAsync(new()));
            // Whoever has logged in meanwhile wanted nothing yet, and whoever fights again wants that.
            if (player.IsAlive() && !GlobalManager.IsFighting)
                deed();
        }
    }

    /// <summary>Does something that the player hasn't asked for, as soon as it takes him out of no fight.</summary>
    public void DoAfterFight(Action deed)
    {
        if (GlobalManager.IsFighting)
            StartRoutine(Wait());
        else
            deed();

        IEnumerator Wait()
        {
            var player = GlobalManager.main_actor;
            for (var fight = GlobalManager.FightOut(); fight.MoveNext();)
                yield return fight.Current;
            if (player.IsAlive())
                deed();
        }
    }

    /// <summary>Makes the player's object of the data of a log-in and ends with it, unless none can be made of them.</summary>
    public IEnumerator Arrive(JsonTree data)
    {
        if (data.GetString("lord.uidk") == "")
            yield break;
        // Hours, which needn't be whole: some countries are half an hour off.
        TimeMgr.instance.utcOffsetServer = (int)MathF.Round(data.GetFloat("server_timezone") * 60);
        GlobalManager.Log("server utc offset :" + TimeMgr.instance.utcOffsetServer);
        var building = this.StartCoroutine<GameObject>(ObjectBuilder.CreateMainPlayer(data));
        yield return building.coroutine;
        if (building.Value.Alive() is not { } actor)
            yield break;
        TakeOver(actor, data);
        yield return actor;
    }

    static void Break(string action, string error, JsonTree reply) =>
        GlobalManager.eventService.FireEvent(CommonEventName.Login_Process_Break,
            JsonTree.Create("Method", action, "error", error, "msgPop", reply.GetInt("msgPop"), "info", reply.GetSubJsonTree("info")));

    bool IsMaintenanceNear() =>
        maintenanceInfo is { } info && (maintenance || new ServerPause(info) is { IsNow: true } or { IsNear: true });

    IEnumerator EnterWorld(JsonTree data)
    {
        var arrival = this.StartCoroutine<GameObject>(Arrive(data));
        yield return arrival.coroutine;
        if (arrival.Value is not { } actor)
        {
            Break("IndexAction.run", "login_data_damaged", JsonTree.Create("msgPop", 1));
            yield break;
        }
        var gate = this.StartCoroutine<string>(actor.GetComponent<WorldLoginController>()!.LoginCheck(null));
        yield return gate.coroutine;
        if (gate.Error is not null)
            yield break;
        Lord.login_time = Now;
        // Another lord may have been at home there until now.
        IsArriving = true;
        yield return StartRoutine(GlobalManager.GotoStateAsync(GlobalManager.SN_CITY, new(), restartSame: true));
        IsArriving = false;
        // He may have left for the log-in while the city was loading.
        if (!actor.IsAlive())
            yield break;

        if (!GuideManager.IsGuiding && !IsVisit)
            LoginPopup();
        if (GlobalManager.openSwitch)
        {
            GlobalManager.openSwitch = false;
            UISwitch.Offer(static () => UIShowQueueMgr.instance!.ShowUI("SwitchUI"));
        }
        if (reNeedInitPaySDK)
            UserPlatformMgr.instance.m_payAdapter?.OnReInitPaySDK(
                XEvent.Create(CommonEventName.ReInitPaySDK, "msg", CommonEventName.ReInitPaySDK));
        reNeedInitPaySDK = true;
        LogStatisticsMgr.Init();
    }

    /// <summary>Lets the controllers that need all of the player's data at once have them, in this order.</summary>
    static void TakeOver(GameObject actor, JsonTree data)
    {
        actor.GetWorldController().UpdateBigEventEndTime();
        actor.GetWorldController().UpdateAncientState();
        actor.GetComponent<CrossWarController>()!.UpdateCrossWarState(false);
        actor.GetComponent<ZemPropController>()!.InitLoginProperty(data);
        actor.GetWorldController().CheckEmpireEndTip();
    }
}
