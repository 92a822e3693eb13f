/*
 * Shows the opponents of the common or the ancient arena and leads into attack, defence and
 * reward. OnShow sets m_anera_type, which decides the arena asked for; Refresh fetches a view into
 * m_data and UpdateUI draws it. The chosen opponent is held twice: SelectedCell for the cell on
 * screen and m_opponent for his uid, which outlasts a redraw. Attack stores the old best place
 * before the fight, and a later Refresh compares it with the new place to decide on the popup.
 */
namespace Crownmere;

/// <summary>The arena: whom the player may attack, what his place is worth, and who defends it.</summary>
public sealed class UIArenaNew : ArenaScreen
{
    /// <summary>The number by which the team of the ancient realm is asked for.</summary>
    const int AncientTeam = 8;

    GameObject? m_selected_cell;
    string m_opponent = "";

    /// <summary>The opponent whom the player has chosen.</summary>
    public GameObject? SelectedCell
    {
        get => m_selected_cell.Alive();
        set
        {
            // Must run before the field changes, because the getter still returns the old cell
            // here. A null value thus only clears the mark.
            SelectedCell?.GetElement("selectedbg").SetActive(false);
            m_selected_cell = value;
            value?.GetElement("selectedbg").SetActive(true);
        }
    }

    /// <param name="anera_type">1, or 2 for the arena of the ancient realm.</param>
    public static void Show(int anera_type)
    {
        if (IsOpen())
            UIMgr.instance.ShowUI("ArenaNewUI", JsonTree.Create("anera_type", anera_type));
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_report").SetListener(_ => UIArenaReport.Show(m_anera_type));
        xButton("btn_receive").SetListener(_ => ShowReward());
        xButton("btn_pk").SetListener(_ => Attack());
        xButton("btn_reward").SetListener(static _ => UIArenaRankReward.Show());
        xButton("btn_rank").SetListener(_ =>
            UIRank.Show("Local", m_anera_type == ArenaRules.Ancient ? RankingRules.AncientArena : RankingRules.Arena));
        xButton("btn_refresh").SetListener(_ => ChangeOpponents());
        xButton("btn_challengetimes").SetListener(_ => BuyTimes());
        xButton("btn_defence_team").SetListener(_ => ChooseDefenders());
    }

    public override void OnShow(XEvent e)
    {
        // Must be known before Refresh, which sends it. Without a value the common arena is taken.
        m_anera_type = e.ps.GetInt("anera_type", ArenaRules.Arena);
        xLabel("title").SetTextKey(m_anera_type == ArenaRules.Ancient ? "arena_ancient" : "word_ARENA");
        Refresh();
    }

    protected override void Refresh() => ArenaController.GetArenaView(WhileOpen(view =>
    {
        // A view with close_time stands for a closed arena: nothing of it is kept, and the screen
        // closes after the message.
        if (view.ContainsKey("close_time"))
        {
            UIMgr.instance.ShowOKMessageBox(Localization.Get("arena_tips16"), null);
            CloseUI();
            return;
        }
        m_data = view;
        xWidget<XCountdown>("LabelCountDown").StartCountdown(view.GetInt("rank_time"), Refresh);
        UpdateUI();
        if (!Arena.needPopupHighestUI)
            return;
        // Cleared before the comparison, so one fight is judged once, whether or not a popup
        // follows. A smaller number is better: 42 after a best of 50 shows it, 50 does not.
        Arena.needPopupHighestUI = false;
        if (Own.GetInt("rank") < Arena.history_rank)
            UIArenaHighestRank.Show(JsonTree.Create("rank", Own.GetInt("rank"), "history_rank", Arena.history_rank,
                "arena_type", m_anera_type));
    }), m_anera_type);

    protected override void UpdateUI()
    {
        var (attempts, rest) = (Own.GetInt("attack_num"), m_data.GetInt("refresh_time"));
        xLabel("label_fight_times").SetText($"{attempts}");
        xSubObject("btn_pk/point").SetActive(attempts > 0);
        xLabel("label_last_rank").SetText(PaidPlace);
        xLabel("label_my_rank").SetText(Own.GetString("rank"));
        xSubObject("refreshCountdown").SetActive(rest > 0);
        if (rest > 0)
            xWidget<XCountdown>("refreshCountdown").StartCountdown(rest, () =>
            {
                // Keeps a later redraw of the same view from starting the countdown again.
                m_data["refresh_time"] = 0;
                xSubObject("refreshCountdown").SetActive(false);
            });
        xSubObject("btn_receive").SetActive(ArenaController.HasReward(m_anera_type));
        xSubObject("other_btns").LayRow(gap: 8);

        var list = xWidget<XList>("xlist_opponent");
        // The mark is taken off before the cells are filled again, since a cell may then show
        // another opponent.
        SelectedCell = null;
        list.Fill(Opponents, ShowOpponent);
        // If the former opponent is gone, -1 becomes 0 and the first cell is marked. m_opponent
        // keeps the old uid until a press, but Attack goes by the cell.
        SelectedCell = list.count > 0 ? list[Math.Max(0, Opponents.FindIndex(lord => lord.GetString("uid") == m_opponent))].gameObject : null;
    }

    void ShowOpponent(GameObject cell, JsonTree lord)
    {
        cell.GetWidget<XPlayerName>("XPlayerName").SetName(RankEntry.NameOf(lord));
        cell.GetWidget<Label>("label_level").SetText(BuildingStars.Level(lord.GetInt("lv")));
        cell.GetWidget<Label>("label_rank").SetText(lord.GetString("rank"));
        cell.GetWidget<Label>("label_power").SetText(XUtil.ToFormatString(lord.GetInt64("sword"), 1));
        RankEntry.ShowFace(cell, lord);
        cell.SetListener(chosen => (SelectedCell, m_opponent) = (chosen, lord.GetString("uid")));
    }

    void Attack()
    {
        // Cells stand in the order of Opponents, so the position of the cell gives the opponent.
        // Without a choice, or with a cell that is not in the list, nothing happens.
        if (SelectedCell is not { } cell
            || xWidget<XList>("xlist_opponent").children.FindIndex(row => row.gameObject == cell) is not (>= 0 and var index))
            return;
        if (Own.GetInt("attack_num") == 0)
        {
            BuyTimes();
            return;
        }
        // Taken now, because the replies come later and m_data or the choice may have changed by
        // then.
        var (rank, lord) = (Opponents[index].GetInt("rank"), Opponents[index].GetString("uid"));
        AskTeam(team => ArenaController.GetArenaOpponentHeroData(rank, WhileOpen(foe =>
        {
            var enemies = foe.GetSubJsonTreeList("heros").ConvertAll(static hero => new HeroInfo(hero, hero.GetInt("hero_pos")));
            UIDupTeam.ShowUI(new TeamInfo(team, 0), new TeamInfo(enemies, foe.GetInt("hsword")), UIDupTeam.TEAM_HERO_COUNT_MAX, start =>
            {
                // These must be set before AttackPreInfo leads into the fight; history_rank is the
                // best place so far, which Refresh compares afterwards.
                Arena.SkipsBattle = start.GetBool("skip");
                Arena.history_rank = Own.GetInt("history_rank");
                Arena.AttackPreInfo(rank, UIDupTeam.GetTeam(), m_anera_type, lord);
            }, null, enBattleType.arena, false);
        }), m_anera_type, lord));
    }

    void ChooseDefenders() => AskTeam(team => UIDupTeam.ShowUI(team, null, UIDupTeam.TEAM_HERO_COUNT_MAX, () =>
        ArenaController.SetFormaion(UIDupTeam.GetTeam(), static _ =>
        {
            UIMgr.instance.CloseUI("DupTeamUI");
            UIMgr.instance.ShowMessage("word_saveComplete");
        }, m_anera_type), enBattleType.arena_define));

    /// <summary>The saved team, as far as the player still has its heroes.</summary>
    void AskTeam(Action<List<HeroInfo>> then) =>
        ArenaController.ViewFormation(m_anera_type == ArenaRules.Ancient ? AncientTeam : 1, WhileOpen(order => then([.. order.GetKeys()
            .Where(Heroes.IsOwnHero).Select(id => new HeroInfo(Heroes.GetHeroByID(id)!, order.GetInt(id)))])), ArenaRules.Arena);

    void ShowReward()
    {
        var last = m_data.GetInt("last_rank");
        // Finds the band that holds last_rank: 7 lies in 4-10. Without a band nothing opens.
        if (Steps.RowAt(ConfigManager.GetTable("cross_arena_ranking_reward"), last, "start_rank", "end_rank") is not { } row)
            return;
        // Collects both parts in a new tree, so the row of the table is not written to.
        var items = new JsonTree();
        items.Merge(row.GetTree("reward"));
        items.Merge(row.GetTree("res"));
        UIReceiveRewards.Show(items, Localization.Get("personal_activity_4"), Localization.Get("Maincity_1_8", last),
            Localization.Get("word_receive"), () => ArenaController.reqReceiveReward(WhileOpen(reply =>
            {
                UIMgr.instance.PlayClaim();
                ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
                xSubObject("btn_receive").SetActive(ArenaController.HasReward(m_anera_type));
            }), m_anera_type));
    }
}
