namespace Crownmere;

/// <summary>A level is won: the best hero cheers, stars and rewards pop up, and the player goes on.</summary>
public sealed partial class UILevelCombatSuccess : UILevelResult
{
    /// <summary>Up to this level the player is led by the hand.</summary>
    const string LastLesson = "BR3_36";

    const string ConfirmTarget = "btn_battle_confirm";

    string levelIndex = "";

    protected override (string Banner, string Sound) Outcome => ("image_win", "sound/Battle_Win");

    static bool IsGrownUp => Campaign.IsPassLevel(LastLesson);

    /// <summary>A task waits in the city to be handed in.</summary>
    static bool IsTaskDone => Tasks.m_curTask?.m_fn == TASK_TYPE_FN.CAN_OVER;

    /// <param name="data">What the server said to the result; a replay has only "combatStat" or nothing.</param>
    public static void ShowUI(JsonTree data) => UIMgr.instance.ShowUI("LevelCombatSuccessUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("FuncBtns/OK").SetListener(_ => ClickCloseBtn());
        xButton("FuncBtns/Back").SetListener(_ => GoBack(true));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        levelIndex = e.ps.GetString("index");
        ShowHero("Win");
        // Fights that bring no goods show who has won them.
        var heroes = e.ps.ContainsKey("item_list") ? [] : e.ps.GetSubJsonTreeList("hero_list");
        xSubObject("HeroList").SetActive(heroes.Count > 0);
        XHeads.Show(xWidget<XList>("HeroList"), heroes);
        Unroll(e.ps);
        GuideActionManager.ForceAddClickRect(ConfirmTarget, xSubObject("FuncBtns/OK"));
        GuideManager.Tell("EnterView", "view_battle_win");
    }

    public override void OnEscape() => ClickCloseBtn();

    /// <summary>Whether a puzzle follows this level.</summary>
    public bool IsShowJieMiInterlude() => MainlineController.GetJieMiCfg(levelIndex)?.GetInt("show") == 1;

    public void ClickCloseBtn() => GoOn(isWatched: true);

    void GoOn(bool isWatched)
    {
        var goesOn = IsAuto && (IsGrownUp || !IsShowJieMiInterlude());
        if (goesOn)
            Campaign.is_auto_battle = true;
        // A reward in the city can wait for whoever wants to fight on.
        GoBack(!IsGrownUp && IsTaskDone && !goesOn, isWatched);
    }

    /// <summary>Leaves the battle for the map of levels, or for the city itself.</summary>
    void GoBack(bool toCity, bool isWatched = true)
    {
        // Whoever has joined in this battle introduces himself first. A series that goes on by itself doesn't wait for that.
        if (isWatched && GuideActionManager.s_add_hero_data.GetKeys() is [var hero, ..])
        {
            GuideActionManager.MeetHero(hero, _ => GoBack(toCity));
            return;
        }
        CloseUI();
        if (toCity)
            UIMgr.instance.CloseUI("LevelUI");
        if (IsRiddleNext)
            JieMiInterlude();
        else
            Leave();
    }

    void ShowButtons()
    {
        xSubObject("FuncBtns").SetActive(true);
        xSubObject("FuncBtns/Back").SetActive(IsGrownUp && IsTaskDone && IsMainline);
        xSubObject("FuncBtns").LayRow(gap: 12);
        var label = GlobalManager.isPlaybackBattle ? "word_return" : IsRiddleNext ? "word_continue" : IsGrownUp ? "word_CC" : "s_ok";
        var clock = xLabel("FuncBtns/OK/Label").gameObject.CheckAddComponent<XCountdown>();
        clock.StopCountDown();
        clock.Label.SetTextKey(label);
        if (IsAuto && !IsRiddleNext && !GlobalManager.isPlaybackBattle)
            AutoStart.Begin(clock, () => GoOn(isWatched: false));
        GuideManager.Tell("RegisteredControl", ConfirmTarget);
    }
}
