namespace Crownmere;

/// <summary>
/// What lies over a battle: both sides and the time above, the player's heroes and the switches below. Whatever he does here is written
/// down for the next tick, so that a record of the battle does the same.
/// </summary>
public sealed partial class UICombatMain : CombatScreen
{
    const int AdvancedArena = (int)BattleMgr.enPkType.AdvancedArena;

    public UICombatMain() => m_waitInterval = 0.4f;

    static BattleUserInputMgr Inputs => BattleMgr.instance.battleUserInputMgr;

    static int Tick => GlobalManager.battleTimeMgr.m_frameCount;

    public override void OnStart()
    {
        base.OnStart();
        xSubObject("TimeScale").SetListener(_ => NextSpeed());
        xButton("AutoBattle").SetListener(_ => SwitchAuto());
        xButton("SkipBtn").SetListener(static _ => HighArena.isNoGraphics = true);
        Actor?.GetGuideController()?.SetEventListener("hero", this, OnHeroNews);
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        ForgetGuideTargets();
        base.OnShow(e);
        UpdateLevelInfo();
        CheckShowAdvancedArenaTip();
    }

    /// <summary>Offers the hero whose skill is ready; asked for now and then, since it depends on much.</summary>
    public override void SmartUpdate()
    {
        foreach (var button in m_skillBtnList)
            if (button.m_heroObj.Alive() is { } hero)
                button.SetCanUseSkill(hero.GetActiveSkillController().IsCanUseActiveSkill());
    }

    protected override void InitUI()
    {
        InitSpeed();
        InitAuto();
        xSubObject("SkipBtn").SetActive(Battle.context?.pkType == AdvancedArena);
        base.InitUI();
    }

    void UpdateLevelInfo()
    {
        var level = Battle.context?.level_id ?? "";
        xSubObject("LevelInfo").SetActive(level != "");
        if (level != "")
            xLabel("levelNum").SetText(Localization.Get("chapter_index", MainlineController.GetSortByBarrierId(level)));
    }

    static void CheckShowAdvancedArenaTip()
    {
        if (Battle.context?.pkType == AdvancedArena)
            UIMgr.instance.ShowMessage(Localization.Get("round" + HighArena.battleRound));
    }
}
