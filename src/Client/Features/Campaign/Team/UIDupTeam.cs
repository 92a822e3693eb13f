/*
 * Runs the screen on which the player forms his team. OnStart wires the buttons and events once;
 * OnShow copies the opener's parameters into the fields and then draws from them, so that order
 * matters. The two callbacks decide what the screen is for: m_saveCB brings up Save, and without
 * it m_okCB brings up OK. Tabs, taps, drags and scrolling end in GiveTime, which starts the
 * countdown anew while m_isAuto is set. When the countdown ends, it takes the same way as a tap on
 * OK.
 */
namespace Crownmere;

/// <summary>Picks the heroes for a battle and their places, opposite the enemy.</summary>
public sealed partial class UIDupTeam : XUI
{
    const string AllTroops = "all";

    /// <summary>From the player's side of the screen to its middle.</summary>
    const int Aside = 175;

    TeamInfo m_enemies = new(null, 0);
    int m_teamCountLimit;
    UIEventCallback? m_okCB;
    StdCallbackFunc? m_saveCB;
    enBattleType m_battleType;
    /// <summary>
    /// Whether the countdown is in use. It also goes back to the opener through m_okCB, and a
    /// skipped battle clears it.
    /// </summary>
    bool m_isAuto;

    /// <summary>The kind of troops that the list shows.</summary>
    string m_filter = AllTroops;

    public UIDupTeam() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TeamField Field => xWidget<TeamField>("MyTeamBg");

    bool IsDefence => m_battleType is enBattleType.wall_define or enBattleType.arena_define;

    public override void OnStart()
    {
        foreach (var tab in xSubObject("HeroFilterTab").Children)
            tab.SetListener(OnTab);
        xButton("OK").SetListener(_ => OkBtnCallback(false));
        xButton("SkipBattle").SetListener(_ => OkBtnCallback(true));
        xButton("Save").SetListener(_ => Save());
        xWidget<ScrollView>("heros_panel").Panel.OnClipMove += _ => GiveTime();
        PlayerEvents.SetEventListener("LookAt_Hero", this, OnLookAtHero);
        PlayerEvents.SetEventListener(nameof(XDragItem.DragGroup.TeamDrag), this, OnDrag);
    }

    public override void OnShow(XEvent e)
    {
        lastParams = e.ps;
        s_teamInfo = (TeamInfo)e.ps.GetObject("aTeam")!;
        m_enemies = (TeamInfo)e.ps.GetObject("bTeam")!;
        m_teamCountLimit = e.ps.GetInt("teamCountLimit", TEAM_HERO_COUNT_MAX);
        // A missing value, or one of another type, becomes none, which has an empty title and no
        // skip button.
        m_battleType = e.ps.GetObject("battle_type") as enBattleType? ?? enBattleType.none;
        (m_okCB, m_saveCB) = (e.ps.GetUIEventCallback("okCB"), e.ps.GetObject("saveCB") as StdCallbackFunc);
        Field.SetLevel(e.ps.GetString("level"));

        xSubObject("Save").SetActive(m_saveCB is not null);
        // Save wins when both callbacks are given; with neither, both buttons stay hidden.
        xSubObject("OK").SetActive(m_saveCB is null && m_okCB is not null);
        xSubObject("SkipBattle").SetActive(m_saveCB is null && m_battleType == enBattleType.mainLine
            && Campaign.IsPassLevel(ConfigManager.rules.GetString("barrier_skip")));
        xSubObject("buttons").LayRow(gap: 12);
        ShowHeads();
        ShowTabs();
        // Needs the team, the limit and the filter from above: ShowHero ticks the members, and
        // ShowTotals sets their number against the limit.
        ShowHeroes();
        ShowSides();
        if (m_okCB is not null)
            ShowAutoBattle(e.ps.GetBool("is_auto_battle"));
        TellGuide();
    }

    /// <summary>While heroes fight, the way out is the battle's own.</summary>
    public override void OnEscape()
    {
        if (GlobalManager.currentState is not GeneralBattleState)
            base.OnEscape();
    }

    void ShowHeads()
    {
        xLabel("InfoContainer/Title").SetText(m_battleType switch
        {
            enBattleType.arena => Localization.Get("word_ARENA"),
            enBattleType.mainLine => Localization.Get("train_hero"),
            _ => "",
        });
        xSubObject("InfoContainer/Vs").SetActive(!IsDefence);
        xSubObject("InfoContainer/enemy").SetActive(!IsDefence);
        // Without an opponent the team has the middle.
        xSubObject("my_team").LocalPosition = new(IsDefence ? Aside : 0, 0, 0);
        // Both parts shift by the same 175 for a defence: my_team from 0 to 175, this one from
        // -175 to 0.
        xSubObject("mine/bg").LocalPosition = new(IsDefence ? 0 : -Aside, 0, 0);
    }

    void OnTab(GameObject tab)
    {
        // Tested before m_filter changes, so a kind of which the player has no hero leaves list,
        // tabs and countdown as they were. The tab's object name is itself the filter, so it must
        // be "all" or a value of soldier_type.
        if (Heroes.GetOwnHeros(hero => Fits(hero, tab.Name)).Count == 0)
        {
            UIMgr.instance.ShowMessage("msg_no_hero");
            return;
        }
        m_filter = tab.Name;
        ShowHeroes();
        ShowTabs();
        GiveTime();
    }

    void ShowTabs()
    {
        foreach (var tab in xSubObject("HeroFilterTab").Children)
            tab.GetElement("Select").SetActive(tab.Name == m_filter);
    }

    static bool Fits(JsonTree hero, string troops) => troops == AllTroops || hero.GetString("soldier_type") == troops;

    /// <summary>Starts the battle, or shows only its end.</summary>
    void OkBtnCallback(bool skip)
    {
        if (m_okCB is null || !HasHeroes("war_tips_1"))
            return;
        // Can switch the automatic start off but not on: skipping turns true into false, while a
        // plain start keeps the value as it is.
        m_isAuto &= !skip;
        m_okCB(JsonTree.Create("skip", skip, "is_auto_battle", m_isAuto));
    }

    void Save()
    {
        if (m_saveCB is not null && HasHeroes("formation_tips1"))
            m_saveCB();
    }

    /// <summary>
    /// Shows the hint itself when the team is empty, so callers test it last, after they know that
    /// there is a callback to run.
    /// </summary>
    static bool HasHeroes(string hint)
    {
        if (Members.Count == 0)
            UIMgr.instance.ShowMessage(hint);
        return Members.Count > 0;
    }

    void ShowAutoBattle(bool isAuto)
    {
        m_isAuto = isAuto;
        var clock = xLabel("OK/Label").gameObject.CheckAddComponent<XCountdown>();
        // Stopped in both cases, or a countdown from an earlier call would run on after the
        // automatic start has been turned off.
        clock.StopCountDown();
        if (isAuto)
            AutoStart.Begin(clock, () => OkBtnCallback(false));
        else
            clock.Label.SetTextKey("s_start_combat");
    }

    /// <summary>No battle begins by itself while the player is still changing his team.</summary>
    void GiveTime()
    {
        // The callback is tested too, because OnShow leaves m_isAuto untouched when it gets none,
        // and the value may stem from an earlier opening.
        if (m_isAuto && m_okCB is not null)
            ShowAutoBattle(true);
    }

    /// <summary>
    /// Comes last in OnShow, after the list and the field have been told to draw the heroes, whose
    /// click areas are registered there. The remaining news follows after a short delay.
    /// </summary>
    void TellGuide()
    {
        GuideActionManager.ForceAddClickRect("btn_warF_challenge", xSubObject("OK"));
        GuideManager.Tell("FormationCompleteChangeHero", "dupFormationChangeHero");
        CallLater(0.1f, static () =>
        {
            GuideManager.Tell("EnterView", "view_warF");
            GuideManager.Tell("RegisteredControl", "heroList");
            GuideManager.Tell("FormationComplete", "dupFormation");
        });
    }
}
