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
        if (!isOn || IsAtEnd)
            return;
        if (have_unPass && !IsCastleLargeEnough())
        {
            UpdateAutoBattle(false);
            return;
        }
        AutoStart.Begin(BattleLabel, StartBattle);
    }

    void StartBattle()
    {
        if (IsAtEnd)
        {
            UIMgr.instance.ShowMessage("msg_barrier_locked");
            return;
        }
        if (!have_unPass)
        {
            HangUp.UpdateChapterFlag(_ => HangUp.GetHangUpTime(WhileOpen(_ => UICloudLoading.Show(true, _ =>
            {
                UpdateLevelMap();
                UpdateAutoBattle(m_is_auto_battle);
            }))));
            return;
        }
        if (IsCastleLargeEnough())
            SelectTeam(Campaign.GetLatestLevel());
        else
            UpdateAutoBattle(false);
    }

    /// <summary>Whether the castle lets the player into the next level. If not, he is told what that takes.</summary>
    static bool IsCastleLargeEnough()
    {
        var castle = MainlineController.GetLevelCfg(Campaign.GetLatestLevel())!.GetInt("lord_lv");
        if (City.GetBuildLvByIdu(Castle) >= castle)
            return true;
        UIMgr.instance.ShowMessage(castle == Closed
            ? Localization.Get("msg_barrier_locked")
            : Localization.Get("msg_unlock_castleLv", castle));
        return false;
    }

    void SelectTeam(string level) => Campaign.ViewFormation(0, new(WhileOpen(team =>
    {
        Campaign.ShowTeam(team, level, m_is_auto_battle);
        UpdateAutoBattle(false);
        if (ResourceManager.serverConfig.GetBool("level_debug"))
            UILevelDebug.ShowUI(level);
    })), false);
}
