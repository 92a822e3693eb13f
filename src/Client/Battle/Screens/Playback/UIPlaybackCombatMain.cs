namespace Crownmere;

/// <summary>What lies over a battle that is shown again. It only shows: the battle is decided.</summary>
public sealed class UIPlaybackCombatMain : CombatScreen
{
    static readonly List<float> s_speeds = [GameValue.Time_Scale_1, GameValue.Time_Scale_2];

    protected override string BattleType => Battle.context?.sceneName == "jingjichang" ? GlobalManager.SN_ARENA : GlobalManager.SN_MAINLINE;

    protected override bool IsOwnBattle => false;

    public static List<float> GetSpeedList() => s_speeds;

    public override void OnStart()
    {
        base.OnStart();
        xButton("SkipBattle").SetListener(static _ => PlaybackMgr.instance.SkipReplay());
        UIMgr.instance.eventService.SetEventListener("time_scale_change", this, OnSpeedChanged);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        SetTimeScale(1);
    }

    public static void SetTimeScale(float scale) => Time.Scale = scale;

    protected override void InitUI()
    {
        // Battles that developers try out have this screen too, and no result yet.
        xSubObject("SkipBattle").SetActive(GlobalManager.isReplay);
        base.InitUI();
    }

    protected override void ShowHero(XActiveSkillButtonNew button, GameObject hero) =>
        button.SetHeroJson(hero.GetPropController().__GetJsonTree());

    /// <summary>The sign for haste is dull while the battle runs at its plain speed.</summary>
    void OnSpeedChanged(XEvent e) => xWidget<Sprite>("TimeScale").SetGrey(Time.Scale == s_speeds[0]);
}
