namespace Crownmere;

/// <summary>
/// The campaign: the land of the present chapter, the battle that the heroes fight there by themselves, all levels in a strip, and the
/// button that starts the next one.
/// </summary>
public sealed partial class UILevel : XUI
{
    // States of the bar at the foot.
    const int LevelView = 2, FromWorld = 3;

    const float ArrowSeconds = 15;

    const string FirstChapter = "CP1";

    /// <summary>Before this door opens nobody is offered a bargain.</summary>
    const string Deals = "DWM";

    /// <summary>What marks a level on the road; set by the layout.</summary>
    Template m_station = null!;

    /// <summary>The chapter whose land shows.</summary>
    string m_chapter = FirstChapter;

    public UILevel() => (m_uiType, m_isNeedGoBack, m_waitInterval) = (UI_TYPE.FULL_SCREEN, true, ArrowSeconds);

    /// <summary>The chapter that the player is in.</summary>
    static string chapterID => Player.GetString("dungeonView.chapter");

    public static void ShowLatest() =>
        UIMgr.instance.ShowUI("LevelUI", JsonTree.Create("enterType", UIMgr.instance.IsUIActive("WorldMapUI") ? FromWorld : 0));

    public override void OnStart()
    {
        Guide.SetEventListener("guaji.hangup", this, _ => UpdateQuickHangup());
        Player.SetPropertyChangeEventListener("dungeonView.boss_reward", this, _ => UpdateLevelList());
        // The server may count a victory when its winner is here already.
        RefreshOn("dungeonView.dungeon", "maincity.building_list.1.build_lv");
        PlayerEvents.SetEventListener(CommonEventName.Show_Level_Arrow, this, ShowArrwo);
        // The clouds through which the player came hide the arrow until they are gone.
        PlayerEvents.SetEventListener(CommonEventName.CloseUI, this, _ => CheckShowArrow());
        Player.SetPropertyChangeEventListener("group", this, _ => UpdateUnionHelp());
        PlayerEvents.SetEventListener("update_union_mail_num", this, _ => UpdateUnionHelp());
        GlobalManager.eventService.SetEventListener("GuaJiMonsterDie", this, OnLoot);
        GuideActionManager.ForceAddClickRect("btn_dup_battle", xSubObject("battleBtn"));
        xButton("battleBtn").SetListener(_ => StartBattle());
        xButton("autoBattleBtn").SetListener(_ => SwitchAuto());
        xButton("quickHangupBtn").SetListener(_ => OpenQuickHangup());
        xButton("HeroRaiseBtn").SetListener(static _ => UIHeroRaise.Show(UIHeroRaise.Const.SelectedPack));
        xButton("baoxiang").SetListener(_ => UIHangup.ShowUI(_ => UpdateMiJingPile()));
        xButton("Detail").SetListener(static _ => UIRule.Show((int)UIRule.RULE_TYPE.Level, "", "word_ruleDescription"));
        xButton("unionHelp").SetListener(static _ => Alliance.HelpAll(null));
        xButton("Debug/Pre").SetListener(_ => Browse(-1));
        xButton("Debug/Next").SetListener(_ => Browse(1));
        InitLevelList();
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        xWidget<XLordMainInfo>("LordMainInfo").UpdateUI();
        xWidget<XMainUIButtom>("MainUIButtom").UpdateBottomButton(LevelView, e.ps.GetInt("enterType"));
        UpdateLevelMap();
        UpdateQuickHangup();
        UpdateUnionHelp();
        xSubObject("Debug").SetActive(ResourceManager.serverConfig.GetBool("level_debug"));
        xSubObject("HeroRaiseBtn").SetActive(Features.CheckFeatureIsUnlock(Deals));
        UpdateAutoBattle(Features.CheckFeatureIsUnlock(AutoBattle) && Campaign.is_auto_battle);
        Campaign.is_auto_battle = false;
        CheckShowArrow();
        GuideManager.Tell("EnterView", "view_level");
        CatchUpOnNews();
        // The map doesn't wait for it: it would come later than what the player opens over the map.
        if (!HangUp.IsOfToday)
            ZemBridge.Quietly(() => HangUp.GetHangUpTime(WhileOpen(_ => UpdateLevelMap())));
    }

    public override void OnClose(XEvent e) => WeakGuideManager.guideHero.Clear();

    public override void SmartUpdate() => CheckShowArrow();

    public override void CloseUI() => UICloudLoading.Show(true, static _ => UIOpenRecordMgr.instance.BackToLastUI());

    /// <summary>Leads where the button below leads: home, or to the world for whom came from there.</summary>
    public override void OnEscape()
    {
        if (GlobalManager.currentState is not GeneralBattleState)
            xWidget<XMainUIButtom>("MainUIButtom").Switch();
    }

    protected override void Refresh()
    {
        UpdateLevelMap();
        UpdateAutoBattle(m_is_auto_battle);
    }

    /// <summary>
    /// A series doesn't wait for somebody who may not look: what his lord has reached meanwhile, and who has joined him, shows after it.
    /// </summary>
    void CatchUpOnNews()
    {
        if (!m_is_auto_battle)
            Lord.CatchUpOnNews();
    }

    void UpdateLevelMap()
    {
        // Who has finished a chapter still sees its land until he goes on.
        ShowLand(chapterID, Campaign.GetLatestLevel());
        UpdateMiJingPile();
        UpdateLevelList();
    }

    void ShowLand(string chapter, string firstLevel)
    {
        m_chapter = chapter;
        var level = MainlineController.GetLevelCfg(firstLevel)!;
        xWidget<AutoFillScreenTexture>("currentMap")
            .SetTexture(ResourceManager.LoadTexture("texture/MainLine2DMap/" + level.GetString("ui_bk")));
        xWidget<XGuaJiPreview>("guajiPreview").Init(level.GetString("map"));
        xLabel("chapterName").SetText(Localization.Get("chapter_name_" + chapter));
        ShowStations();
    }

    /// <summary>Developers look at the lands beside theirs.</summary>
    void Browse(int step)
    {
        var chapters = MainlineController.JudgeMode(MainlineController.Normal).GetKeys();
        if (chapters.ElementAtOrDefault(chapters.IndexOf(m_chapter) + step) is { } chapter)
            ShowLand(chapter, MainlineController.GetLevelIDs(chapter)[0]);
    }

    /// <summary>Marks the levels of the chapter along its road.</summary>
    void ShowStations()
    {
        var stations = xSubObject("stations");
        var scale = xWidget<AutoFillScreenTexture>("currentMap").Height / ChapterLand.Height;
        stations.DiscardChildren();
        foreach (var (index, level) in MainlineController.GetLevelIDs(m_chapter).Index())
        {
            var at = ChapterLand.Stations[index];
            var sort = MainlineController.GetSortByBarrierId(level);
            var station = m_station.Build(stations);
            station.LocalPosition = new Vector3(at.X - ChapterLand.Width / 2, ChapterLand.Height / 2 - at.Y, 0) * scale;
            station.GetElement("won").SetActive(sort < NextSort);
            station.GetElement("next").SetActive(sort == NextSort);
            station.GetElement("later").SetActive(sort > NextSort);
        }
    }

    void UpdateUnionHelp() => xSubObject("unionHelp").SetActive(
        Alliance.isJoinUnion && Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_HELP) > 0);

    void ShowArrwo(XEvent e) // sic
    {
        if (e.ps.GetBool("isShow"))
            CheckShowArrow();
        else
            ArrowManager.RemoveArrow();
    }

    /// <summary>
    /// Points newcomers, and whoever comes for a task, to the next fight, and everybody to a full chest. Whoever has lost is led on to
    /// what lets his hero rise, and to him.
    /// </summary>
    void CheckShowArrow()
    {
        if (!IsActive() || UIMgr.instance.CheckUIOpenExceptName("LevelUI", 0))
            return;
        var isLed = WeakGuideManager.IsLed;
        if (HangUp.Elapsed >= ConfigManager.rules.GetInt("limit_time_on") || isLed && HangUp.Elapsed >= FirstLoot)
            ArrowManager.ShowArrowAtObj(xSubObject("baoxiang"), ArrowDirection.BUTTOM, maskType: isLed ? 1 : 0);
        else if (isLed && WeakGuideManager.guideHero.GetString("type") != "")
            PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Btn_Arrow,
                JsonTree.Create("targetId", "HERO", "dir", ArrowDirection.BUTTOM));
        else if (isLed || chapterID == FirstChapter || TakeTask())
            ArrowManager.ShowArrowAtObj(xSubObject("battleBtn"), ArrowDirection.BUTTOM);
    }

    /// <summary>A task has led the player here; it does so once.</summary>
    static bool TakeTask()
    {
        if (TaskManager.instance.waitTask is not { type: TASK_SUB_TYPE.PASS_FB })
            return false;
        TaskManager.instance.waitTask = null;
        return true;
    }
}
