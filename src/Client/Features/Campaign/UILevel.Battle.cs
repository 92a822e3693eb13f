namespace Crownmere;

/// <remarks>The way into the next level: by a tap, or by itself after a countdown.</remarks>
public sealed partial class UILevel
{
    /// <summary>The feature that lets levels begin by themselves.</summary>
    const string AutoBattle = "FUBEN";

    /// <summary>A level for which no castle is large enough yet.</summary>
    const int Closed = 99;

    const string Castle = "1";

    bool m_is_auto_battle;

    /// <summary>The next level lies in the chapter that the player is in.</summary>
    static bool have_unPass => !Campaign.IsPassLevel(Campaign.GetLatestLevel());

    /// <summary>All levels that there are have been won.</summary>
    static bool IsAtEnd => MainlineController.GetLevelCfg(Campaign.GetCurrentLevel()) is { } last && last.GetString("next_id") == "";

    /// <summary>The castle that the next level asks for. Another chapter is open to everybody.</summary>
    static int CastleNeeded => IsAtEnd ? Closed
        : have_unPass ? MainlineController.GetLevelCfg(Campaign.GetLatestLevel())!.GetInt("lord_lv") : 0;

    static bool CanGoOn => City.GetBuildLvByIdu(Castle) >= CastleNeeded;

    XCountdown BattleLabel => xWidget<XCountdown>("battleBtn/Label");

    void SwitchAuto()
    {
        if (!Features.CheckFeatureIsUnlock(AutoBattle))
        {
            Features.ShowUnlockTip(AutoBattle, false);
            return;
        }
        UpdateAutoBattle(!m_is_auto_battle);
        CatchUpOnNews();
    }

    void UpdateAutoBattle(bool isOn)
    {
        m_is_auto_battle = isOn;
        xSubObject("autoBattleBtn").SetActive(!IsAtEnd);
        xSubObject("autoBattleBtn/dui").SetActive(isOn);
        BattleLabel.StopCountDown();
        xLabel("battleBtn/Label").SetTextKey(IsAtEnd ? "levels_all_won" : have_unPass ? "word_StartBattle" : "word_nextChapter");
        xSubObject("battleBtn").SetPossible(CanGoOn);
        if (!isOn || IsAtEnd)
            return;
        if (CanGoOn)
            AutoStart.Begin(BattleLabel, StartBattle);
        else
            StartBattle();
    }

    void StartBattle()
    {
        if (!CanGoOn)
        {
            UpdateAutoBattle(false);
            UIMgr.instance.ShowMessage(CastleNeeded == Closed
                ? Localization.Get("msg_barrier_locked")
                : Localization.Get("msg_unlock_castleLv", CastleNeeded));
        }
        else if (have_unPass)
            SelectTeam(Campaign.GetLatestLevel());
        else
            HangUp.UpdateChapterFlag(_ => HangUp.GetHangUpTime(WhileOpen(_ => UICloudLoading.Show(true, _ =>
            {
                UpdateLevelMap();
                UpdateAutoBattle(m_is_auto_battle);
            }))));
    }

    void SelectTeam(string level) => Campaign.ViewFormation(0, new(WhileOpen(team =>
    {
        Campaign.ShowTeam(team, level, m_is_auto_battle);
        UpdateAutoBattle(false);
        if (ResourceManager.serverConfig.GetBool("level_debug"))
            UILevelDebug.ShowUI(level);
    })), false);
}
