/*
 * Shows the player beside one chosen opponent and leads into the attack or the change of the
 * defence team. Refresh fetches a view into m_data, and UpdateUI draws from it and chooses an
 * opponent, whose rank and uid UpdateOpponentTeam keeps for Attack. Both team buttons pass through
 * AskTeam, which loads the saved team first and drops heroes the player no longer owns.
 */
namespace Crownmere;

/// <summary>The arena as it once looked: the player and one opponent stand face to face.</summary>
public sealed class UIArena : ArenaScreen
{
    /// <summary>
    /// Set together with m_opponent, as Attack sends both. The uid also finds the opponent again
    /// after a redraw, when his rank may differ.
    /// </summary>
    int m_opRank;
    string m_opponent = "";

    public static void Show()
    {
        if (IsOpen())
            UIMgr.instance.ShowUI("ArenaUI");
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("reward").SetListener(static _ => UIArenaRankReward.Show());
        xButton("ways/rank").SetListener(static _ => UIRank.Show("Local", RankingRules.Arena));
        xButton("refresh").SetListener(_ => ChangeOpponents());
        xButton("buyChallengeTimes").SetListener(_ => BuyTimes());
        xButton("combat").SetListener(_ => Attack());
        xButton("team").SetListener(_ => AskTeam(static team => UIAdjustTeam.ShowAdjustTeamUIByHeroList(team, UIDupTeam.TEAM_HERO_COUNT_MAX,
            static () => ArenaController.SetFormaion(UIAdjustTeam.GetTeam(), static _ => UIMgr.instance.ShowMessage("word_saveComplete"),
                ArenaRules.Arena), null, enBattleType.arena_define, 0)));
    }

    protected override void Refresh() => ArenaController.GetArenaView(WhileOpen(view =>
    {
        m_data = view;
        // When the time runs out, the view is fetched again, which starts the next countdown.
        xWidget<XCountdown>("rankingSettlementTime/value").StartCountdown(view.GetInt("rank_time"), Refresh);
        UpdateUI();
    }), ArenaRules.Arena);

    protected override void UpdateUI()
    {
        // Here a span, not a moment; it goes into the countdown as it stands.
        var rest = m_data.GetInt("refresh_time");
        xLabel("challengeTime/value").SetText(Own.GetString("attack_num"));
        xLabel("previousRanking/value").SetText(PaidPlace);
        xSubObject("refreshCountdown").SetActive(rest > 0);
        if (rest > 0)
            xWidget<XCountdown>("refreshCountdown").StartCountdown(rest, () =>
            {
                // Without this, a later UpdateUI from the same m_data would start the countdown
                // again with the old span.
                m_data["refresh_time"] = 0;
                xSubObject("refreshCountdown").SetActive(false);
            });
        ShowLord("myTeam", Own, Lord.head);
        var list = xWidget<XList>("opponentList");
        list.Fill(Opponents, (cell, lord) =>
        {
            cell.GetWidget<Label>("level").SetText(BuildingStars.Level(lord.GetInt("lv")));
            cell.GetWidget<Label>("rank").SetText(Localization.Get("place_no", lord.GetInt("rank")));
            RankEntry.ShowFace(cell, lord, name: "headIcon");
            cell.SetListener(_ => UpdateOpponentTeam(lord, cell));
        });
        // Whom the player has chosen stays so, as long as he is there.
        var chosen = Opponents.FindIndex(lord => lord.GetString("uid") == m_opponent) is >= 0 and var place ? place : list.count - 1;
        // An opponent who is gone gives -1 from the search, and the last in the list is taken:
        // index 3 of 4. An empty list yields -1 as well, so nothing may be indexed then.
        if (list.count > 0)
            UpdateOpponentTeam(Opponents[chosen], list[chosen].gameObject);
    }

    void UpdateOpponentTeam(JsonTree lord, GameObject chosen)
    {
        (m_opRank, m_opponent) = (lord.GetInt("rank"), lord.GetString("uid"));
        // Visits all cells, so the earlier choice loses its highlight.
        foreach (var cell in xWidget<XList>("opponentList"))
            cell.gameObject.GetElement("highlight").SetActive(cell.gameObject == chosen);
        ShowLord("opponentTeam", lord, lord.GetString("head"));
    }

    void ShowLord(string panel, JsonTree lord, string head)
    {
        var side = xSubObject(panel);
        side.GetWidget<Label>("rank").SetText($"{Localization.Get("island_ranking")}: {lord.GetInt("rank")}");
        side.GetWidget<Label>("name").SetText(Markup.Escape(RankEntry.NameOf(lord)));
        side.GetWidget<Label>("combatPower").SetText(XUtil.ToFormatString(lord.GetInt64("sword"), 1));
        // A fashion with a model path comes first; without one the model follows from the head.
        var clothes = ConfigManager.GetRow("tolvar_fashion_FB", lord.GetString("fashion_id")).GetString("res_path");
        side.GetWidget<XModelPreviewer>("model").PreviewModel(
            clothes != "" ? clothes : MainActorController.GetLordModeResPathByHeadId(head), 1.1f,
            ZemMountController.GetMountResPath(lord.GetString("mounts_id")));
    }

    void Attack()
    {
        // The confirm callback below reads m_opRank and m_opponent when it runs, not when the team
        // screen opens.
        if (Own.GetInt("attack_num") == 0)
            BuyTimes();
        else
            AskTeam(team => UIAdjustTeam.ShowAdjustTeamUIByHeroList(team, UIDupTeam.TEAM_HERO_COUNT_MAX,
                () => Arena.AttackPreInfo(m_opRank, UIAdjustTeam.GetTeam(), ArenaRules.Arena, m_opponent),
                null, enBattleType.arena, m_opRank));
    }

    /// <summary>The saved team, as far as the player still has its heroes.</summary>
    void AskTeam(UIEventCallback then) => ArenaController.ViewFormation(1, WhileOpen(order =>
    {
        // The keys of the order are hero ids; their values are not used here.
        var team = new JsonTree();
        foreach (var id in order.GetKeys().Where(Heroes.IsOwnHero))
            team[id] = Heroes.GetHeroByID(id);
        then(team);
    }), ArenaRules.Arena);
}
