namespace Crownmere;

/// <remarks>How fast the battle runs, and whether heroes use their active skills by themselves.</remarks>
public sealed partial class UICombatMain
{
    const string Unlock = "barrier_speed";

    static readonly List<float> s_speeds = GameValue.Speeds;

    bool m_isAuto;

    /// <summary>Where this device keeps the lord's choice.</summary>
    static string SpeedKey => Actor!.GetMainActorController().uidk + "_vip_time_scale";

    static float SavedSpeed => PlayerPrefs.GetFloat(SpeedKey, GameValue.Time_Scale_1);

    public static List<float> GetSpeedList() => s_speeds;

    /// <summary>The speed that a battle starts with: the last choice, or once the one that the player has just won.</summary>
    public float SetInitSpeed(MainlineController mainlineCtrl, string saveKey)
    {
        var (last, shownKey) = (mainlineCtrl.GetCurrentLevel(), saveKey + "_shown");
        var won = last == "" ? 0 : Array.FindIndex([2, 3], step => LevelFor(step) == last) + 1;
        if (won <= PlayerPrefs.GetInt(shownKey))
            return PlayerPrefs.GetFloat(saveKey, GameValue.Time_Scale_1);
        PlayerPrefs.SetInt(shownKey, won);
        PlayerPrefs.SetFloat(saveKey, s_speeds[won]);
        return s_speeds[won];
    }

    public void UpdateSpeedBtn(float speed) =>
        xWidget<XTextureWithMask>("TimeScale").SetTextureBySpriteName($"btn_x{Math.Max(s_speeds.IndexOf(speed), 0) + 1}");

    static string LevelFor(int step) => ConfigManager.rules.GetString(Unlock + step);

    static bool IsOpen(int step) => step == 1 || Actor!.GetMainlineController().IsPassLevel(LevelFor(step));

    void InitSpeed()
    {
        if (Actor is not { } player)
            return;
        var speed = SetInitSpeed(player.GetMainlineController(), SpeedKey);
        UpdateSpeedBtn(speed);
        Inputs.SetBattleTimeScale(Tick, speed);
        UIMgr.instance.eventService.SetEventListener("time_scale_change", this, OnSpeedChanged);
    }

    void OnSpeedChanged(XEvent e) => UpdateSpeedBtn(Time.Scale);

    /// <summary>Goes to the next speed. A locked second one is refused with the reason, a locked third one is passed over.</summary>
    void NextSpeed()
    {
        if (GlobalManager.isPlaybackBattle || Actor is null)
            return;
        var step = (s_speeds.IndexOf(SavedSpeed) + 1) % s_speeds.Count + 1;
        if (step == 2 && !IsOpen(step))
        {
            UIMgr.instance.ShowMessage(Localization.Get("msg_acc_raid", MainlineController.GetSortByBarrierId(LevelFor(step))));
            return;
        }
        var speed = s_speeds[IsOpen(step) ? step - 1 : 0];
        PlayerPrefs.SetFloat(SpeedKey, speed);
        Inputs.SetBattleTimeScale(Tick, speed);
        UpdateSpeedBtn(speed);
    }

    void InitAuto()
    {
        var button = xButton("AutoBattle");
        Elements.Find<Sprite>(gameObject, "Auto").SetLangSprite("btn_auto");
        button.SetButtonLangSpriteName("btn_auto");
        UIMgr.instance.eventService.SetEventListener("auto_use_active_change", this, OnAutoChanged);
        ShowAuto(Battle.IsTeamAutoUseActiveSkill());
        // Newcomers first learn to use skills themselves.
        if (Actor?.GetPropController() is { } player && player.ContainsKey("dungeonView"))
            xSubObject("AutoBattle").SetActive(player.GetString("dungeonView.dungeon") != "");
    }

    void OnAutoChanged(XEvent e) => ShowAuto(Battle.IsTeamAutoUseActiveSkill());

    void SwitchAuto()
    {
        if (GlobalManager.isPlaybackBattle)
            return;
        ShowAuto(!m_isAuto);
        Inputs.SetAutoUseActiveSkill(Tick, m_isAuto);
        Battle.SaveAutoBattleSetting(m_battleType, m_isAuto);
        // The dots ask the battle, which switches in its next tick.
        NextFrame(_ => UpdateUpdateSkillBtnPoint());
    }

    void ShowAuto(bool isAuto)
    {
        m_isAuto = isAuto;
        xSubObject("Auto").SetActive(isAuto);
    }
}
