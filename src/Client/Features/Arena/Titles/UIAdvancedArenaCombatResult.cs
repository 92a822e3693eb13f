/*
 * Shows the outcome of a match, with a panel for score and coins and another for the rounds.
 * CombatOver opens it with the server's answer merged with the data of the match, while the rounds
 * and the new total score are read from HighArena, so both must be in place before it is drawn.
 * The Detail button flips m_isShowingRounds, and UpdateUI then draws the head of the screen and
 * the chosen panel again.
 */
namespace Crownmere;

/// <summary>How a match in the advanced arena has ended: what it brought, or round by round who fought.</summary>
public sealed class UIAdvancedArenaCombatResult : XUI
{
    static readonly Color s_victory = new(229 / 255f, 183 / 255f, 2 / 255f), s_defeat = new(165 / 255f, 176 / 255f, 196 / 255f);

    bool m_isShowingRounds;
    JsonTree data = JsonTree.Empty;

    public UIAdvancedArenaCombatResult() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Built anew from the controller's replays at each read. Rounds without a record are left out,
    /// so they count neither for the tally nor in the list.
    /// </summary>
    static List<JsonTree> Rounds => HighArena.replays.ValuesList<JsonTree>().OfType<JsonTree>().ToList();

    public static void ShowUI(JsonTree data) => UIMgr.instance.ShowUI("AdvancedArenaCombatResultUI", data);

    public override void OnStart()
    {
        xButton("Detail").SetListener(_ =>
        {
            m_isShowingRounds = !m_isShowingRounds;
            UpdateUI();
        });
        xButton("NextBtn").SetListener(_ => CloseUI());
    }

    /// <summary>
    /// Each opening starts with the panel for score and coins, whichever was open last.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        (data, m_isShowingRounds) = (e.ps, false);
        UpdateUI();
    }

    /// <summary>The player goes back to his city.</summary>
    public override void OnClose(XEvent e)
    {
        if (IsLeft)
            CityMgr.instance.EnterCity();
    }

    void UpdateUI()
    {
        // The button names the panel that the next tap brings, not the one in view.
        xLabel("Detail/Label").SetTextKey(m_isShowingRounds ? "arena_gains" : "arena_rounds");
        xSubObject("vsDetailPanel").SetActive(m_isShowingRounds);
        xSubObject("scorePanel").SetActive(!m_isShowingRounds);
        UpdateResult();
        if (m_isShowingRounds)
            UpdateVsDetailPanel();
        else
            UpdateScorePanel();
    }

    void UpdateResult()
    {
        // The outcome comes from the match data, and the tally is counted from the records. Side 1
        // is the player, and each round he didn't win goes to the other side: winners 1, 2, 1 give
        // 2 : 1.
        var isWon = data.GetInt("win") == 1;
        var won = Rounds.Count(static round => round.GetInt("winner") == 1);
        xLabel("outcome").SetTextKey(isWon ? "arena_victory" : "arena_defeat");
        xLabel("outcome").Color = isWon ? s_victory : s_defeat;
        foreach (var side in (ReadOnlySpan<string>)["1", "2"])
        {
            var lord = data.GetTree("lord." + side);
            RankEntry.ShowFace(xSubObject("Head"), lord, name: "head" + side);
            // Labels read markup, so a name is escaped to show brackets as they are.
            xLabel($"head{side}Name").SetText(Markup.Escape(NameOf(lord)));
        }
        xLabel("result").SetText($"{won} : {Rounds.Count - won}");
    }

    void UpdateScorePanel()
    {
        var score = HighArena.score;
        // In this tree score is what the match changed, not the total. A loss brings its own minus
        // sign, and 0 is shown without a sign.
        var change = data.GetInt("score");
        var coins = data.GetInt("coin_get_increase");
        xLabel("score").SetText(change > 0 ? $"+{change}" : $"{change}");
        xWidget<Sprite>("badge").SetSpriteName(AdvancedArenaController.GetTitleIcon(score));
        xLabel("titleName").SetText(AdvancedArenaController.GetTitleName(score));
        // None after the last title: then the text is empty, the bar is full and the score is set
        // against itself. Otherwise, with a score of 2460 and a need of 3000, 540 are missing and
        // the bar stands at 0.82, measured from 0 and not from the present title.
        var need = AdvancedArenaController.GetNextCfg(score)?.GetInt("need");
        xLabel("nextScore").SetText(need is null ? "" : $"{Localization.Get("stillNeed")}: {need - score:N0}");
        xWidget<Slider>("ProgressBar").Value = need is null ? 1 : score / (float)need;
        xLabel("currentScore").SetText(XUtil.OutOf(score, need ?? score));
        xSubObject("hcoinIncrease").SetActive(coins > 0);
        xLabel("hcoinIncreaseNum").SetText($"+{coins}");
        // Laid out after the number is set, as its width depends on the text.
        xSubObject("hcoinIncrease").LayRow();
    }

    /// <summary>
    /// Round titles are numbered by position in Rounds, from 1. Lord and heroes come from each
    /// round's own record, so a row shows the team that fought in it.
    /// </summary>
    void UpdateVsDetailPanel() => xWidget<XList>("TeamList").Fill(Rounds.Index(), static (row, round) =>
    {
        row.GetWidget<Label>("title").SetTextKey($"round{round.Index + 1}");
        foreach (var side in (ReadOnlySpan<int>)[1, 2])
        {
            var team = row.GetElement($"team{side}");
            var lord = round.Item.GetTree($"playerdata.{side}");
            var isWon = round.Item.GetInt("winner") == side;
            RankEntry.ShowFace(team, lord);
            team.GetWidget<Label>("Name").SetText(Markup.Escape(NameOf(lord)));
            team.GetWidget<Label>("Result").SetText(isWon
                ? $"{Tints.Better}{Localization.Get("arena_victory")}[-]" : $"{Tints.Worse}{Localization.Get("arena_defeat")}[-]");
            // No number of places is given, so a smaller team gets no empty heads, and a record
            // without heroes gives an empty list.
            XHeads.Show(team.GetWidget<XList>("heroList"), XHeads.Of(lord.GetSubJsonTree("heros")));
        }
    });

    /// <summary>Records of fights have names of their own for who is a guard, and for the lord's name.</summary>
    internal static string NameOf(JsonTree lord) => lord.GetInt("is_npc") == 1 || lord.GetBool("isnpc") ? Localization.Get("Arena_NPC_6")
        : lord.GetString("names") is { Length: > 0 } name ? name : lord.GetString("name");
}
