namespace Crownmere;

/// <remarks>
/// A match: team fights against team, round after round, as long as both sides have one for the next. The server hears of its end, and
/// when it is decided before.
/// </remarks>
public sealed partial class AdvancedArenaController
{
    const int LastRound = 3;
    const float Rest = 3;

    double reqAttackPreInfoTime = -Rest;
    int aTeamWinNum, bTeamWinNum;
    JsonTree attackPreInfo = [];
    bool _isNoGraphics;

    /// <summary>The round that is fought, from 1.</summary>
    public int battleRound { get; private set; } = 1;

    /// <summary>The record of each round by its number, until the next match begins.</summary>
    public JsonTree replays { get; private set; } = [];

    /// <summary>The player only wants to see how the match ends.</summary>
    public bool isNoGraphics
    {
        get => _isNoGraphics;
        set
        {
            _isNoGraphics = value;
            BattleMgr.instance.SetNoWinnerAni(battleRound < LastRound);
            BattleMgr.instance.SetIsNoGraphics(value);
        }
    }

    /// <summary>Nobody can turn the match any more.</summary>
    public bool IsDecided => Math.Max(aTeamWinNum, bTeamWinNum) * 2 > LastRound;

    /// <summary>Attacks a lord. A second tap does nothing.</summary>
    /// <param name="teams">Three teams, each by the places of its heroes.</param>
    public void GetAttackInfo(string uidk, JsonTree teams)
    {
        if (Time.RealNow < reqAttackPreInfoTime + Rest)
            return;
        reqAttackPreInfoTime = Time.RealNow;
        Ask("AttackAction.attackPreInfo",
            JsonTree.Create("pk_type", (int)BattleMgr.enPkType.AdvancedArena, "fuidk", uidk, "form_json", teams.ToString()), info =>
            {
                Player.UpdatePropertySet(new() { [Attempts] = Player.GetInt(Attempts) - 1 });
                Tasks.Count(Deed.Arena, 1);
                StartBattle(info);
            });
    }

    /// <param name="match">Both sides as the server has let them in.</param>
    public void StartBattle(JsonTree match)
    {
        (battleRound, aTeamWinNum, bTeamWinNum, replays) = (1, 0, 0, []);
        isNoGraphics = false;
        attackPreInfo = match;
        StartRound(BattleDisplayType.Normal);
    }

    /// <summary>Pretends that a match was fought, for the gallery.</summary>
    internal void ShowSample(int score, JsonTree rounds) => (this.score, replays) = (score, rounds);

    void StartRound(BattleDisplayType display) => ArenaBattleMgr.instance.StartArenaBattle(attackPreInfo, RequestLeaveLevel,
        battleRound, battleRound, (int)BattleMgr.enPkType.AdvancedArena, display);

    void RequestLeaveLevel(XEvent e)
    {
        var won = e.ps.GetString("result") == "success";
        replays[$"{battleRound}"] = e.ps.GetSubJsonTree("replay");
        GlobalManager.Log($"arena: battle round:{battleRound} result:{won}");
        if (won)
            aTeamWinNum++;
        else
            bTeamWinNum++;
        battleRound++;
        if (HasTeam(1) && HasTeam(2))
        {
            if (IsDecided)
                ZemBridge.Quietly(() => Ask("HighArenaAction.decided",
                    JsonTree.Create("param2", BattleResult.Seal(aTeamWinNum > bTeamWinNum, []))));
            BattleState.AfterCheers(GlobalManager.currentBattleState?.context, new(() => StartRound(!isNoGraphics ? BattleDisplayType.Normal
                : battleRound < LastRound ? BattleDisplayType.NoGraphicsNoWinnerAni : BattleDisplayType.NoGraphics)));
        }
        else
        {
            CombatOver();
        }
    }

    bool HasTeam(int camp) =>
        BattleHelper.GetPlayerData(camp, attackPreInfo, battleRound).GetSubJsonTree(BattleConst.Heros) is { Count: > 0 };

    /// <summary>Tells the server how the match has ended. A draw is the defender's.</summary>
    internal void CombatOver()
    {
        var isWon = aTeamWinNum > bTeamWinNum;
        GlobalManager.Log($"arena: battle finish;result:{isWon}");
        var foe = attackPreInfo.GetTree("lord.2");
        BattleResult.Send(isWon, replays,
            JsonTree.Create("pk_type", $"{(int)BattleMgr.enPkType.AdvancedArena}", "fuidk", foe.GetString("uidk")), info => new(() =>
            {
                var result = JsonTree.Create("coin_get_increase", info.GetInt("money"));
                result.Merge(info);
                result.Merge(attackPreInfo);
                UIAdvancedArenaCombatResult.ShowUI(result);
            }, () =>
            {
                score = Math.Max(0, score + info.GetInt("score"));
                Player.UpdatePropertySet(new() { [View + "my_score"] = score });
                UpdateTitleLevel();
            }, () => BattleResult.TellAtHome(UIArenaReport.GetAdvancedArenaMyLog(
                JsonTree.Create("win", info["win"], "defensive", foe, "score_change", info["score"])))));
    }
}
