using System.Collections;

namespace Crownmere;

/// <summary>A level is lost: what would help, and another try.</summary>
public sealed partial class UILevelCombatFail : UILevelResult
{
    protected override (string Banner, string Sound) Outcome => ("image_lose", "sound/Battle_Lose");

    XCountdown Clock => xWidget<XCountdown>("AutoBattleTime");

    /// <param name="data">May hold "combatStat" in place of the counts of the battle just fought.</param>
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
        UpdateGrowList();
        StopClock();
        if (IsAuto && IsMainline)
            StartClock(Clock, RetryLevel);
    }

    /// <summary>The player has seen enough and goes back.</summary>
    public override void CloseUI()
    {
        base.CloseUI();
        Leave();
    }

    /// <summary>Enters the city and opens the list of heroes there.</summary>
    public void RetureHeroListView() => GoHome(static () => UIAllHeroList.Show("")); // sic

    /// <summary>Enters the city and opens the formation as it was chosen for this battle; the saved one, if it was chosen elsewhere.</summary>
    public void RetureFormationView() => GoHome(static () => // sic
    {
        if (UIDupTeam.lastParams is { } last)
            UIMgr.instance.ShowUI("DupTeamUI", last, true);
        else
            Campaign.ChooseTeam(Campaign.GetLatestLevel(), enBattleType.mainLine);
    });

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

    static void RetryLevel()
    {
        var level = Battle?.context?.level_id is { Length: > 0 } fought ? fought : Campaign.GetLatestLevel();
        Campaign.AttackPreInfo(level, (int)BattleMgr.enPkType.Mainline, 1, 1, UIDupTeam.GetTeam(),
            Battle?.context?.displayMode == BattleDisplayType.NoGraphics, null, IsAuto);
    }

    void StopClock()
    {
        Clock.StopCountDown();
        Clock.Label.SetText("");
    }

    void GoHome(Action open)
    {
        StopClock();
        OnCustomClose();
        GlobalManager.instance.StartRoutine(Travel());

        IEnumerator Travel()
        {
            yield return GlobalManager.instance.StartRoutine(CityMgr.instance.EnterCityAsync(new()));
            open();
        }
    }
}
