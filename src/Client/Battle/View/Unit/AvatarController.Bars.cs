namespace Crownmere;

/// <remarks>The bars and the name over a unit.</remarks>
public sealed partial class AvatarController
{
    const string BarsWanted = "show_blood_bar", NameWanted = "show_name", OwnBar = "image_cao_lv", EnemyBar = "image_cao_hong";

    HudUIBehavior? m_hud;

    /// <summary>The unit has vanished, and its bars with it.</summary>
    bool m_isHidden;

    /// <summary>Seconds for which the bars still show.</summary>
    float m_combatBloodBarShowTime;

    CombatController Combat => gameObject.GetCombatController();

    /// <summary>Shows the bars over the unit for a while; 0 is the usual time.</summary>
    public void ShowCombatBloodBar(float show_time = 0)
    {
        if (GlobalManager.currentBattleState?.name == GlobalManager.SN_CITY)
            return;
        m_combatBloodBarShowTime = show_time != 0 ? show_time : ConfigManager.misc.GetFloat("combat_blood_bar_show_time");
        m_propCtrl.SetBool(BarsWanted, true, true);
    }

    public void HiddenCombatBloodBar() => m_propCtrl.SetBool(BarsWanted, false, true); // sic

    public bool IsShowBloodBar() => SettingMgr.showBattleBloodBar && m_propCtrl.GetBool(BarsWanted);

    public void RefreshName()
    {
        if (m_hud?.nameLbl is not { } label)
            return;
        label.Enabled = m_propCtrl.GetBool(NameWanted);
        label.SetTextKey(m_propCtrl.GetString("name"));
        label.Color = XColorTable.QualityToColor(m_propCtrl.GetInt("quality"));
    }

    void CreateHud()
    {
        if (!TakeHud(Share(Combat.GetHP(), Combat.GetMaxHP())))
            return;
        m_evtCtrl.SetEventListener("property_change.hp", this, OnHpChanged);
        m_evtCtrl.SetEventListener("property_change.rage", this, OnRageChanged);
        m_evtCtrl.SetEventListener("e_cp.max_hp", this, OnMaxHpChanged);
        m_evtCtrl.SetEventListener("property_change." + BarsWanted, this, RefreshBars);
        m_evtCtrl.SetEventListener("property_change.name", this, OnNameChanged);
        m_evtCtrl.SetEventListener("property_change." + NameWanted, this, OnNameWantedChanged);
        GlobalManager.battleEventService.SetEventListener(BarsWanted, this, RefreshBars);
        RefreshBars(XEvent.Empty);
        RefreshName();
    }

    /// <summary>The bars of a unit out of a record: the record says how full they are, and the player's settings don't count.</summary>
    void CreateViewHud()
    {
        if (!TakeHud(m_propCtrl.GetFloat("percent", 1)))
            return;
        m_evtCtrl.SetEventListener("property_change.hp", this, OnRecordedHp);
        m_evtCtrl.SetEventListener("property_change.rage", this, OnRecordedRage);
        m_evtCtrl.SetEventListener("property_change." + BarsWanted, this, RefreshBars);
        RefreshBars(XEvent.Empty);
        if (m_hud?.nameLbl is { } label)
            label.Enabled = false;
    }

    /// <summary>False without graphics.</summary>
    bool TakeHud(float life)
    {
        if (BattleMgr.isNoGraphics || XStyleMgr.AddWidget<HudUIBehavior>(GlobalManager.hudRoot, "Hud") is not { } hud)
            return false;
        m_hud = hud;
        hud.Init(gameObject);
        hud.bloodBar?.SetTargetValue(life, false);
        return true;
    }

    void OnHpChanged(XEvent e) => Glide(m_hud?.bloodBar, Share(Combat.GetHP(), Combat.GetMaxHP()));

    void OnRageChanged(XEvent e) => Glide(m_hud?.angerBar, Share(Combat.GetRage(), Combat.GetMaxRage()));

    void OnMaxHpChanged(XEvent e)
    {
        // After the battle the values go back to normal, which nobody should see.
        if (gameObject.GetBehaviorController()?.currentStateName is not ("Happy" or "CombatOver"))
            m_hud?.bloodBar?.SetTargetValue(Share(Combat.GetHP(), Combat.GetMaxHP()), false);
    }

    void OnNameChanged(XEvent e) => m_hud?.nameLbl?.SetTextKey(m_propCtrl.GetString("name"));

    void OnNameWantedChanged(XEvent e) => RefreshName();

    void OnRecordedHp(XEvent e) => Glide(m_hud?.bloodBar, e.ps.GetFloat("percent"));

    void OnRecordedRage(XEvent e) => Glide(m_hud?.angerBar, e.ps.GetFloat("percent"));

    void RefreshBars(XEvent e)
    {
        var isShown = !m_isHidden && (GlobalManager.isPlayback ? m_propCtrl.GetBool(BarsWanted) : IsShowBloodBar());
        m_hud?.bloodBar?.gameObject.SetActive(isShown);
        m_hud?.angerBar?.gameObject.SetActive(isShown);
    }

    void CountDownBars()
    {
        if (m_hud?.bloodBar?.gameObject.ActiveSelf != true && m_hud?.angerBar?.gameObject.ActiveSelf != true)
            return;
        m_combatBloodBarShowTime -= GlobalManager.battleTimeMgr.deltaTime;
        if (m_combatBloodBarShowTime <= 0)
            m_propCtrl.SetBool(BarsWanted, false, true);
    }

    /// <summary>A hidden bar stands still, so it would glide from an old value when it shows again.</summary>
    static void Glide(XMultiSmoothSlideBar? bar, float share) => bar?.SetTargetValue(share, bar.gameObject.Active);

    /// <summary>A unit without any life to lose has an empty bar.</summary>
    static float Share(float part, float whole) => whole > 0 ? part / whole : 0;
}
