namespace Crownmere;

/// <remarks>The fight itself: the server lets the team in and hears how it went.</remarks>
public sealed partial class ArenaController
{
    const float Rest = 3;

    /// <summary>Whom the player has attacked last, and where.</summary>
    int m_rank, m_anera_type = ArenaRules.Arena;
    string m_foe = "";

    JsonTree heroList = new();
    double reqAttackPreInfoTime = -Rest;

    /// <summary>The player's best place before the last attack.</summary>
    public int history_rank { get; set; }

    /// <summary>The arena's screen has not told yet how the last attack ended.</summary>
    public bool needPopupHighestUI { get; set; }

    /// <summary>Attacks the lord on a place. A second tap does nothing.</summary>
    /// <param name="team">The heroes by their places; each as "heroidu" and "hero_pos".</param>
    /// <param name="foe">The lord whom the player has seen there. It is he who is meant, even when he has lost that place.</param>
    public void AttackPreInfo(int rank, JsonTree team, int ancient, string foe = "")
    {
        if (Time.RealNow < reqAttackPreInfoTime + Rest)
            return;
        (m_rank, m_foe, m_anera_type, reqAttackPreInfoTime) = (rank, foe, ancient, Time.RealNow);
        Ask("AttackAction.attackPreInfo", JsonTree.Create("pk_type", (int)BattleMgr.enPkType.Arena, "rank", rank,
            "foe", foe, "form_json", team.ToString(), "ancient", ancient), info =>
            {
                Tasks.Count(Deed.Arena, 1);
                heroList = info.GetSubJsonTree("hero_list") ?? new();
                ArenaBattleMgr.instance.StartArenaBattle(info, RequestLeaveLevel, 0, 0, (int)BattleMgr.enPkType.Arena,
                    SkipsBattle ? BattleDisplayType.NoGraphics : BattleDisplayType.Normal);
            });
    }

    /// <summary>The player only wants to see how it ends.</summary>
    public bool SkipsBattle { get; set; }

    /// <summary>Attacks the same lord again.</summary>
    public void RetryAttackPreInfo(JsonTree team) => AttackPreInfo(m_rank, team, m_anera_type, m_foe);

    public void RequestLeaveLevel(XEvent e) => AttackArenaOver(e.ps.GetString("result") == "success", m_rank,
        e.ps.GetSubJsonTree("replay") ?? new(), m_anera_type);

    void AttackArenaOver(bool isWin, int rank, JsonTree replay, int ancient) => BattleResult.Send(isWin, replay,
        JsonTree.Create("pk_type", $"{(int)BattleMgr.enPkType.Arena}", "rank", rank, "ancient", ancient), info =>
        {
            var (isWon, fight) = (info.GetInt("win") == 1, info.GetSubJsonTree("log"));
            return new(() =>
            {
                if (!isWon)
                {
                    UILevelCombatFail.Show([]);
                    return;
                }
                UILevelCombatSuccess.ShowUI(JsonTree.Create("hero_list",
                    heroList.ValuesList<JsonTree>().ConvertAll(static hero => HeroController.GetHeroProp(hero!))));
                if (fight is not null)
                    UIMgr.instance.ShowMessage(UIArenaReport.getMyLogDec(fight));
            }, () =>
            {
                needPopupHighestUI = true;
                if (isWon)
                    TaskController.Reach(Deed.ArenaPlace, rank);
            }, fight is null ? null : () => BattleResult.TellAtHome(UIArenaReport.getMyLogDec(fight)));
        });
}
