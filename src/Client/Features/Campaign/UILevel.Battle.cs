namespace Crownmere;

/// <remarks>The way into the next level: by a tap, or by itself after a countdown.</remarks>
public sealed partial class UILevel
{
    /// <summary>The feature that lets levels begin by themselves.</summary>
    const string AutoBattle = "FUBEN";

    /// <summary>A level for which no castle is large enough yet.</summary>
    const int Closed = 99;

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

    /// <summary>What keeps the player from going on; null when nothing does. Another chapter is open to everybody.</summary>
    static string? WhyNot()
    {
        var castle = IsAtEnd ? Closed : have_unPass ? MainlineController.GetLevelCfg(Campaign.GetLatestLevel())!.GetInt("lord_lv") : 0;
        return City.castleLevel >= castle ? null
            : castle == Closed ? "msg_barrier_locked" : Localization.Get("msg_unlock_castleLv", castle);
    }

    /// <summary>Shows what the button does. Where nothing can go on by itself, the player learns why.</summary>
    void UpdateAutoBattle(bool isOn)
    {
        var obstacle = WhyNot();
        m_is_auto_battle = isOn && obstacle is null;
        xSubObject("autoBattleBtn").SetActive(!IsAtEnd);
        xSubObject("autoBattleBtn/dui").SetActive(m_is_auto_battle);
        BattleLabel.StopCountDown();
        xLabel("battleBtn/Label").SetTextKey(IsAtEnd ? "levels_all_won" : have_unPass ? "word_StartBattle" : "word_nextChapter");
        xSubObject("battleBtn").SetPossible(obstacle is null);
        if (!isOn)
            return;
        if (obstacle is null)
            AutoStart.Begin(BattleLabel, StartBattle);
        else
            UIMgr.instance.ShowMessage(obstacle);
    }

    void StartBattle()
    {
        if (WhyNot() is { } obstacle)
            UIMgr.instance.ShowMessage(obstacle);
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
