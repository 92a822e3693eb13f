namespace Crownmere;

/// <summary>The battle stands still, and its music too, until the player goes on or leaves.</summary>
public sealed class UIBattlePause : XUI
{
    public UIBattlePause() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static BattleState? Battle => GlobalManager.currentBattleState;

    /// <summary>In the arenas it counts as a defeat when somebody leaves, unless all is decided.</summary>
    static bool IsForPlace => Battle?.name == GlobalManager.SN_ARENA && !GlobalManager.isReplay && !IsDecided;

    static bool IsDecided => !GlobalManager.isReplay && HighArena.IsDecided
        && Battle?.context?.pkType == (int)BattleMgr.enPkType.AdvancedArena;

    static bool IsLoud =>
        SettingMgr.sound_on && OtherManager.getInstance().GetVoiceOnOff(OtherManager.Voice_Sound) == OtherManager.State_On;

    /// <summary>Only a battle that runs can pause, and the newcomer's guide doesn't wait.</summary>
    public static void Show()
    {
        if (GlobalManager.isBattleStart && !GuideManager.IsGuiding)
            UIMgr.instance.ShowUI("BattlePauseUI");
    }

    public override void OnStart()
    {
        xButton("ContinueBtn").SetListener(_ => OnContinue());
        xButton("ExitBtn").SetListener(_ =>
        {
            if (IsForPlace)
                UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("arena_give_up"), OnExit);
            else
                OnExit();
        });
        xButton("SettingSounds").SetListener(static _ => UIVoiceSet.Show());
    }

    public override void OnShow(XEvent e)
    {
        if (Battle is { } battle)
            battle.Pause();
        else
            GlobalManager.LogError("ui battle pause:currentBattleState is null");
        GlobalManager.main_actor.Alive()?.GetEventController()?.SetEventListener(CommonEventName.CloseUI, this, OnSettingsClosed);
        UpdateUI();
    }

    public override void OnClose(XEvent e)
    {
        GlobalManager.PauseBackGroundMusic(false);
        // Earlier games stored the silence of a pause.
        SettingMgr.bgm_sound_on = true;
    }

    public override void OnEscape() => OnContinue();

    public void OnContinue()
    {
        Battle?.Resume();
        CloseUI();
    }

    /// <summary>Gives the battle up: it ends without a winner.</summary>
    public void OnExit()
    {
        var (battle, isDecided) = (Battle, IsDecided);
        battle?.Resume();
        battle?.ForceLeaveBattlefield();
        GlobalManager.ResumeBackGroundMusic();
        CloseUI();
        if (isDecided)
            HighArena.CombatOver();
        battle?.ReturnToLastUI();
    }

    public void UpdateUI()
    {
        var button = xButton("SettingSounds");
        button?.SetState(IsLoud ? ButtonState.Normal : ButtonState.Pressed, true);
        xLabel("SettingSounds/XLabel").SetTextKey(IsLoud ? "s_mute_on" : "s_mute_off");
        GlobalManager.PauseBackGroundMusic(true);
        xButton("ContinueBtn").SetTextKey(GlobalManager.isReplay ? "replay_continue" : "battle_continue");
        xButton("ExitBtn").SetTextKey(GlobalManager.isReplay ? "replay_leave" : "battle_leave");
        xSubObject("ExitBtn").SetActive(!GuideManager.IsGuiding);
    }

    void OnSettingsClosed(XEvent e)
    {
        if (e.ps.GetString("uiName") == "VoiceSetUI")
            UpdateUI();
    }
}
