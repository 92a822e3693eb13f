/*
 * Shows the ranking of lords by points, for the day or the week. Show fetches the ranking before
 * it opens the screen, so OnShow can draw the reply at once; later tab changes ask through Ask,
 * and each answer passes through Take into m_data. The filter on the player's own alliance works
 * on m_data alone and needs no new request.
 */
namespace Crownmere;

/// <summary>The lords with the most points in the alliance battle, today or this week, of all alliances or the player's own.</summary>
public sealed class UIUnionBattleRank : XUI
{
    const string DailyReward = nameof(DailyReward);

    /// <summary>Null as long as the server hasn't answered.</summary>
    JsonTree? m_data;

    public UIUnionBattleRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">1 for today, 2 for the week.</param>
    public static void Show(int type) =>
        Alliance.GetUnionBattleRank(type, static reply => UIMgr.instance.ShowUI("UnionBattleRankUI", reply));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(() => AskAnew(Ask, Take));
        RenewOn(() => AskAgain(Ask, Take), NewDay);
        xWidget<XCheckBox>("filterMyUnion").SetListener(_ => UpdateUI());
        xButton("Info").SetListener(static _ => UIMgr.instance.ShowMessage("allianzBattleReset"));
    }

    public override void OnShow(XEvent e)
    {
        // The listener isn't wanted here, as the reply to draw is already in e.ps.
        xWidget<UIToggleEx>("Toggle").SetTab(DailyReward, false);
        Take(e.ps);
    }

    void Ask(UIEventCallback show) =>
        Alliance.GetUnionBattleRank(xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name == DailyReward ? 1 : 2, show);

    void Take(JsonTree? ranking)
    {
        m_data = ranking;
        UpdateUI();
    }

    void UpdateUI()
    {
        var (own, rows) = (m_data?.GetInt("my_rank"), m_data?.GetSubJsonTreeList("rank_list") ?? []);
        if (xWidget<XCheckBox>("filterMyUnion").isCheck)
        {
            // The rows are cloned because their ranks are overwritten next; m_data must keep the
            // places among all alliances for when the filter is taken off.
            rows = rows.FindAll(static lord => lord.GetString("gid") == Alliance.gid).ConvertAll(static lord => lord.Clone());
            // Counts places anew within the alliance: lords ranked 3, 8 and 20 become 1, 2 and 3.
            foreach (var (i, lord) in rows.Index())
                lord["rank"] = i + 1;
            // A player who isn't in the filtered list keeps the place the server gave.
            own = rows.Find(static lord => lord.GetString("uid") == Lord.uidk)?.GetInt("rank") ?? own;
        }
        xWidget<XList>("rankList").Fill(rows, (row, lord) =>
        {
            var item = row.GetComponent<XRankItem>()!;
            var score = XUtil.ToFormatString(lord.GetInt64("score"), 1);
            item.SetItem(lord, XRankItemProgress.IconType.Head, score, own ?? 0, true);
            item.SetLabInfo(RankEntry.KingdomMark(lord.GetInt("kid")) + Markup.Escape(lord.GetString("name")),
                XPlayerName.WithTag(lord.GetString("gSName"), lord.GetString("gName")), score, "", "");
        });
        // Null tells that no answer has come yet, which is different from an answer without rows.
        xWidget<EmptyState>("RankEmptyTip").Show(m_data is null ? null : rows.Count == 0);
        xLabel("MyRank").SetText(Ranking.OwnPlace(own));
    }
}
