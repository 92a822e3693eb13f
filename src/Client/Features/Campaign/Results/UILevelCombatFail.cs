namespace Crownmere;

/// <summary>A level is lost: what would help, and another try.</summary>
public sealed partial class UILevelCombatFail : UILevelResult
{
    protected override (string Banner, string Sound) Outcome => ("image_lose", "sound/Battle_Lose");

    XCountdown Clock => xWidget<XCountdown>("AutoBattleTime");

    /// <param name="data">May hold "combatStat" and "late" in place of what is known of the battle just fought.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("LevelCombatFailUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("RetryBtn").SetListener(_ => Retry());
        Guide.SetEventListener("hero", this, OnHeroNews);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        ShowHero("Stun");
        xSubObject("Late").SetActive(Battle?.IsTimeUp == true || viewData?.GetInt(PlaybackRecorder.Late) > 0);
        m_isLed = LeadBeginner();
        UpdateGrowList();
        // A replay is watched again from its deeds.
        xSubObject("RetryBtn").SetActive(!GlobalManager.isReplay);
        xSubObject("buttons").LayRow(gap: 12);
        if (m_isLed)
            ArrowManager.ShowArrowAtObj(xSubObject("Close"), ArrowDirection.BUTTOM);
        StopClock();
        if (IsAuto && IsMainline)
            AutoStart.Begin(Clock, RetryLevel);
    }

    /// <summary>The player has seen enough and goes back.</summary>
    public override void CloseUI()
    {
        base.CloseUI();
        Leave();
    }

    /// <summary>Enters the city and opens the list of heroes there.</summary>
    public void RetureHeroListView() => GoHome(static () => UIAllHeroList.Show("")); // sic

    /// <summary>Enters the city and opens the formation.</summary>
    public void RetureFormationView() => GoToFormation(); // sic

    /// <summary>Fights the same battle again with the same team. The new battle closes this screen.</summary>
    void Retry()
    {
        StopClock();
        if (IsMainline)
            RetryLevel();
        else if (GlobalManager.currentState?.name == GlobalManager.SN_ARENA)
            Arena.RetryAttackPreInfo(UIDupTeam.GetTeam());
        else
            CloseUI();
    }

    static void RetryLevel() => Campaign.AttackPreInfo(FoughtLevel, (int)BattleMgr.enPkType.Mainline, 1, 1, Campaign.TeamByPlace,
        Battle?.context?.displayMode == BattleDisplayType.NoGraphics, null, IsAuto);

    void StopClock()
    {
        Clock.StopCountDown();
        Clock.Label.SetText("");
    }

    protected override void GoHome(Action open)
    {
        StopClock();
        base.GoHome(open);
    }
}
