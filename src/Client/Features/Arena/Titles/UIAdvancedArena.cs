/*
 * Shows the season's ranking, the player's own row, his coins and a countdown. ShowUI asks the
 * controller for the view and opens the screen with the answer, which OnShow hands to UpdateUI. A
 * restored screen and a countdown that has run out ask for a new view through AskAgain, while
 * Refresh draws the held one again. UpdateUI is where these paths meet, and it rebuilds the list
 * and the clock only for a view it hasn't drawn yet.
 */
namespace Crownmere;

/// <summary>The advanced arena: who leads the season, how the player does in it, and the ways to all that he can do there.</summary>
public sealed class UIAdvancedArena : XUI
{
    /// <summary>
    /// Shown is both how many places are asked for and the last place that ShowOwn gives as a
    /// number. Prizes is the value of fn at which the season counts as over.
    /// </summary>
    const int Shown = 200, Prizes = 2;

    /// <summary>
    /// The view drawn last. IsOver, ShowOwn and ShowClock read it, so it must be set before they
    /// are used.
    /// </summary>
    JsonTree m_data = JsonTree.Empty;

    /// <summary>The season is over, and its prizes wait.</summary>
    bool IsOver => m_data.GetInt("fn") == Prizes;

    public UIAdvancedArena()
    {
        (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("H_CROSS_ARENA"));
        (m_isNeedGoBack, isSupportRestore) = (true, true);
    }

    public static void ShowUI() => HighArena.GetArenaView(static view => UIMgr.instance.ShowUI("AdvancedArenaUI", view), Shown);

    public override void OnStart()
    {
        // The purse can change while the screen is open, and ShowOwn shows it against its limit.
        RefreshOn("user_info.score.HCOIN");
        Guide.SetEventListener(AdvancedArenaController.RewardDot, this, _ => UpdateRedPoint());
        Guide.SetEventListener(AdvancedArenaController.AttackDot, this, _ => UpdateRedPoint());
        xButton("btn_defence_team").SetListener(static _ => UIAdvancedArenaDefineTeam.ShowUI());
        xButton("btn_detail").SetListener(static _ => UIRule.Show((int)UIRule.RULE_TYPE.ADVANCED_ARENA, "", "word_ruleDescription"));
        xButton("btn_shop").SetListener(static _ => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.AdvancedArenaShop));
        xButton("btn_reward").SetListener(static _ => UIAdvancedArenaRankReward.Show());
        xButton("btn_rank").SetListener(static _ => UIRank.Show("World", RankingRules.Titles));
        xButton("btn_report").SetListener(static _ => UIArenaReport.Show(UIArenaReport.Advanced));
        xButton("btn_score").SetListener(static _ =>
            UITip.ShowTextTip(Localization.Get("chaCoinTips", AdvancedArenaController.MoneyLimit())));
        xButton("btn_matching").SetListener(static _ =>
        {
            // Asked at the tap, because the season can end while the screen is open. It stays true
            // after the prize is taken, since GetRankReward sets the value to 2 and not to 0.
            if (AdvancedArenaController.isStartGetReward)
                UIMgr.instance.ShowMessage("msg_event_end");
            else
                UIAdvancedArenaMatching.ShowUI();
        });
        xSubObject("other_btns").LayRow(gap: 6);
    }

    public override void OnShow(XEvent e) => UpdateUI(e.ps);

    /// <summary>
    /// Places, score and attempts may have changed while another screen was in front, so the old
    /// view isn't relied on.
    /// </summary>
    public override void OnRestore(XEvent e)
    {
        base.OnRestore(e);
        AskAgain();
    }

    /// <summary>
    /// Passes the held view, so UpdateUI finds nothing new and leaves the list and the countdown
    /// alone.
    /// </summary>
    protected override void Refresh() => UpdateUI(m_data);

    void AskAgain() => HighArena.GetArenaView(WhileOpen(UpdateUI), Shown);

    void UpdateRedPoint()
    {
        xSubObject("btn_reward/point").SetActive(Guide.IsNeedHandle(AdvancedArenaController.RewardDot));
        xSubObject("btn_matching/point").SetActive(Guide.IsNeedHandle(AdvancedArenaController.AttackDot));
    }

    void UpdateUI(JsonTree view)
    {
        // Compared before m_data is overwritten; after that the two would always be equal.
        var isNew = m_data != view;
        m_data = view;
        UpdateRedPoint();
        xSubObject("btn_matching").SetPossible(!AdvancedArenaController.isStartGetReward);
        if (isNew)
        {
            // The list has no places of its own to read here: a lord's place is his position in
            // rank_list plus 1.
            xWidget<XList>("xlist_opponent").Fill(view.GetSubJsonTreeList("rank_list").Index(),
                static (row, lord) => ShowLord(row, lord.Index + 1, lord.Item));
            ShowClock();
        }
        ShowOwn();
    }

    static void ShowLord(GameObject row, int place, JsonTree lord)
    {
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", place);
        RankEntry.ShowFace(row, lord, name: "MyLordHead");
        row.GetWidget<XPlayerName>("MyPlayerName").SetName(RankEntry.NameOf(lord));
        row.GetWidget<Label>("label_lv").SetText(BuildingStars.Level(lord.GetInt("lv")));
        ShowScore(row, lord.GetInt64("score"), "{0}");
    }

    /// <summary>
    /// Serves the rows of the ranking and the player's own, which name their widgets alike. The
    /// format must hold {0} for the number. A score below the first title still gets the lowest
    /// badge and name.
    /// </summary>
    static void ShowScore(GameObject row, long score, string format)
    {
        row.GetWidget<Label>("label_power").SetText(NumberForms.Fill(format, XUtil.ToFormatString(score, 1)));
        row.GetWidget<Sprite>("Juewei").SetSpriteName(AdvancedArenaController.GetTitleIcon(score));
        row.GetWidget<Label>("JueweiName").SetText(AdvancedArenaController.GetTitleName(score));
    }

    void ShowOwn()
    {
        var row = xSubObject("MyRankInfo");
        var score = m_data.GetInt64("my_score");
        var place = m_data.GetInt("my_rank");
        // Place 2 sets the flag for the first three, 14 shows as a number, and 0 or 201 shows the
        // text for no ranking.
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", place, place is >= 1 and <= 3,
            place is >= 1 and <= Shown ? $"{place}" : Localization.Get("word_NoRanking"));
        row.GetWidget<XLordHeadIcon>("MyLordHead").SetSelfHead();
        row.GetWidget<XPlayerName>("MyPlayerName").SetName(Lord.lordName);
        row.GetWidget<Label>("label_lv").SetText(BuildingStars.Level(Lord.level));
        ShowScore(row, score, Localization.Get("meinPoint") + "{0}");

        var (coins, limit) = (Lord.hcoin, AdvancedArenaController.MoneyLimit());
        var held = XUtil.ToFormatString(coins, 1);
        // The coins change colour as soon as they reach the limit, not only above it.
        xLabel("score").SetText(
            $"{(coins >= limit ? $"{Tints.WorseOnDark}{held}[-]" : held)}/{XUtil.ToFormatString(limit, 1)}");
        // Titles bring coins only while lords fight for them.
        var perHour = IsOver ? 0 : AdvancedArenaController.GetMoneyPreHour(score);
        // A title with 2 coins shows 120 here, and a score below the first title shows 0.
        xLabel("scorePreHour").SetText($"{Tints.BetterOnDark}{perHour}[-]/{Localization.Get("word_hour")}");
        // In spite of its name this label carries Lord.sword; the season's score stands in
        // label_power of the player's row.
        xLabel("my_score").SetText(XUtil.ToFormatString(Lord.sword, 1));
    }

    /// <summary>
    /// Counts to the end of the season, and then to the end of its prizes. What the player hasn't collected by then comes by mail.
    /// </summary>
    void ShowClock()
    {
        // While the season runs, the end of the countdown calls AskAgain, and a view with fn 2
        // then switches to prize_time. The second countdown asks for nothing when it ends. A time
        // already past counts as 0.
        xLabel("rankEndTitle").SetTextKey(IsOver ? "activity_tips1" : "leftTimeSe");
        xWidget<XCountdown>("rankEndTime").StartCountdown(Math.Max(0, m_data.GetInt(IsOver ? "prize_time" : "end_time") - Now),
            XCountdown.MODE.D_H_M_S, IsOver ? null : AskAgain);
    }
}
