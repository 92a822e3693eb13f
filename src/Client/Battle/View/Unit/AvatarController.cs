using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>The looks of a unit in battle: its bars, texts and effects, and how it shows, shines and fades.</summary>
public sealed partial class AvatarController : XBattleSmartBehaviour
{
    const float HitSeconds = 0.4f;

    /// <summary>Texts that wait before a battle: so many for each unit, but not fewer and not more than these.</summary>
    const int TextsForUnit = 6, FewestTexts = 20, MostTexts = 80;

    PropController m_propCtrl = null!;
    EventController m_evtCtrl = null!;

    /// <summary>Seconds for which the unit still stands out after a hit.</summary>
    float m_beHitFlashTime;

    /// <summary>The unit shows before everything else.</summary>
    bool m_overlay;

    /// <summary>The figures that are the unit's body.</summary>
    public List<FigureModel> meshRenderers { get; private set; } = [];

    public override void OnStart()
    {
        (m_propCtrl, m_evtCtrl) = (gameObject.GetPropController(), gameObject.GetEventController());
        meshRenderers = gameObject.GetComponentsInChildren<FigureModel>();
        if (GlobalManager.isPlayback)
            CreateViewHud();
        else
            CreateHud();
        ShowSide(XEvent.Empty);
        m_evtCtrl.SetEventListener("property_change.camp", this, ShowSide);
        CombatFreezeManager.instance.SetListener(this, CheckFreeze);
    }

    public override void OnLogicFrameUpdate()
    {
        if (BattleMgr.isNoGraphics)
            return;
        CountDownBars();
        if (!m_overlay)
            return;
        m_beHitFlashTime -= GlobalManager.battleTimeMgr.deltaTime;
        if (m_beHitFlashTime <= 0 && gameObject.GetActiveSkillController()?.IsActiveSkillState() != true)
            SetOverlay(false);
    }

    protected override void OnEnable() => m_hud.Alive()?.gameObject.SetActive(true);

    protected override void OnDisable()
    {
        if (GlobalManager.isQuitting)
            return;
        m_hud.Alive()?.gameObject.SetActive(false);
    }

    protected override void OnDestroy()
    {
        if (GlobalManager.isQuitting)
            return;
        CombatFreezeManager.instance.Alive()?.RemoveListener(this, CheckFreeze);
        if (m_hud.Alive() is { } hud)
            XStyleMgr.DestroyWidget(hud.gameObject);
        m_hud = null;
    }

    /// <summary>Lets the unit stand out for a moment after a hit.</summary>
    public void ShowBeHitFlash()
    {
        if (BattleMgr.isNoGraphics)
            return;
        m_beHitFlashTime = HitSeconds;
        SetOverlay(true);
        meshRenderers.ForEach(static figure => figure.Strike());
    }

    /// <summary>Lets the unit's body feel a blow.</summary>
    public void Flinch()
    {
        if (!BattleMgr.isNoGraphics)
            meshRenderers.ForEach(static figure => figure.Flinch());
    }

    public void SetOverlay(bool b)
    {
        if (m_overlay == b)
            return;
        m_overlay = b;
        RefreshOverlay();
    }

    /// <summary>Brings what was attached since into the same order as the unit.</summary>
    public void RefreshOverlay() => gameObject.SetOverlay(m_overlay);

    public bool SetVisible(bool b)
    {
        foreach (var shown in gameObject.GetComponentsInChildren<SceneRenderer>())
            shown.Enabled = b;
        m_isHidden = !b;
        RefreshBars(XEvent.Empty);
        return true;
    }

    /// <summary>Lets the unit vanish in seconds of battle time.</summary>
    public void FadeOut(float time)
    {
        if (BattleMgr.isNoGraphics)
            return;
        StartRoutine(Fade(time));
        DelayCall(time, _ =>
        {
            if (!Destroyed)
                SetVisible(false);
        });
    }

    /// <summary>Grows or shrinks the unit. Answers the uid by which the change is taken back.</summary>
    public string Scale(float scale, float speed, string uid)
    {
        uid = gameObject.CheckAddComponent<ModifierController>().AddScaleModifier(scale, speed, uid);
        GlobalManager.playbackRecorder.RecordScale(gameObject, scale, speed, uid);
        return uid;
    }

    public void CancelScale(string uid)
    {
        gameObject.CheckAddComponent<ModifierController>().CancelScaleModifier(uid);
        GlobalManager.playbackRecorder.RecordCancelScale(gameObject, uid);
    }

    /// <summary>Adds what the views of so many units need to what is loaded before a battle.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, int xobjectCount)
    {
        preloads["cssRoot/flow_buf"] = preloads["cssRoot/Hud"] = WaitForLoadLevel.enProloadTypes.Template;
        UIObjectPool.instance.PreAllocate("cssRoot/flow_buf", Math.Clamp(TextsForUnit * xobjectCount, FewestTexts, MostTexts));
    }

    bool IsOwn => m_propCtrl.GetString("camp") == GlobalManager.main_combat_actor?.GetPropController().GetString("camp");

    /// <summary>A unit that rises from the dead for the other side shows whom it fights for now.</summary>
    void ShowSide(XEvent e)
    {
        meshRenderers.ForEach(figure => figure.Ring = IsOwn ? SceneFigure.Own : SceneFigure.Enemy);
        m_hud?.bloodBar?.SetBarForegroundSprite(IsOwn ? OwnBar : EnemyBar);
    }

    void CheckFreeze(XEvent e) => SetPaused(CombatFreezeManager.IsShouldBeFreeze(gameObject, ""));

    System.Collections.IEnumerator Fade(float time)
    {
        for (var start = GetTime(); GetTime() <= start + time;)
        {
            foreach (var figure in meshRenderers)
                figure.Fade = Math.Max(1 - (GetTime() - start) / time, 0);
            yield return null;
        }
    }
}
