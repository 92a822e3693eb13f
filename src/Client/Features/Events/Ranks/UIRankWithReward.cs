/*
 * Shows an event's ranking and leads on to the table of its prizes. The type given to Show picks a
 * Kind, which holds the text keys, the source of the prizes and the request to send. OnShow
 * empties the view and sends that request, and UpdateUI fills the view from the answer and keeps
 * it in m_data. The reward button reads m_data too, so it does nothing until an answer has come.
 */
namespace Crownmere;

/// <summary>The rankings of events that also show what the places bring.</summary>
public enum RankType { GreatInvasion = 1, FestivalCarnival }

/// <summary>The ranking of an event, with the player's own place and a way to the prizes.</summary>
public sealed class UIRankWithReward : XUI
{
    /// <summary>
    /// A new RankType needs an entry here, or OnShow sends no request and the view stays empty.
    /// Prizes is a function, so the configuration is read at each press of the button and not when
    /// this table is built.
    /// </summary>
    static readonly Dictionary<RankType, Kind> s_kinds = new()
    {
        [RankType.GreatInvasion] = new("invasionRanking", "invasion_ysjf",
            static () => ConfigManager.GetConfig("tolvar_monster_rank", "personal"), "invasionRankingResward",
            RankController.BigInvadeRank),
        [RankType.FestivalCarnival] = new("word_RANKING", "word_integral",
            static () => ConfigManager.GetConfig("festival_dragon_rank"), "word_rankingAward", RankController.FestivalCarnivalRank),
    };

    JsonTree? m_data;

    public UIRankWithReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="Score">What the places are for, as a text key.</param>
    /// <param name="Prizes">What they bring.</param>
    sealed record Kind(string Title, string Score, Func<JsonTree?> Prizes, string PrizesTitle, Action<UIEventCallback> Ask);

    /// <summary>
    /// Null for a type without an entry. It reads viewData, so it can only be used once the screen
    /// has been shown with its parameters.
    /// </summary>
    Kind? Here => s_kinds.GetValueOrDefault((RankType)viewData!.GetInt("type"));

    /// <param name="rankCb">Hears the player's own place.</param>
    public static void Show(RankType type, Action<int>? rankCb) =>
        UIMgr.instance.ShowUI("RankWithRewardUI", JsonTree.Create("type", (int)type, "rank_cb", rankCb));

    public override void OnStart()
    {
        xButton("BtnReward").SetListener(_ =>
        {
            if (m_data is not null && Here is { } kind)
                UIRankRewardBigFrame.Show(kind.PrizesTitle, kind.Prizes(), m_data.GetInt("my_rank"));
        });
    }

    public override void OnShow(XEvent e)
    {
        // Forgets the last answer, so that the button can't pair the place from one ranking with
        // the prizes of another.
        m_data = null;
        xSubObject("RankInfo").SetActive(false);
        xLabel("LblMyRank").SetText("");
        Here?.Ask(WhileOpen(UpdateUI));
    }

    /// <summary>
    /// Needs a type that has an entry in s_kinds, which holds for answers to OnShow's request. The
    /// callback for the own place runs last, and is passed over if Show was given none.
    /// </summary>
    internal void UpdateUI(JsonTree data)
    {
        m_data = data;
        var (rows, own) = (data.GetSubJsonTreeList("rank_list"), data.GetInt("my_rank"));
        xLabel("title").SetTextKey(Here!.Title);
        xLabel("SubTitle3").SetTextKey(Here.Score);
        xSubObject("RankInfo").SetActive(true);
        var list = xWidget<XScrollList>("rankList");
        // The callback holds the rows and the place of this answer, so each answer has to set it
        // anew. Placeholders are left alone, and rows is indexed for real rows only.
        list.SetUpdateItemCallback((i, row, isPlaceholder) =>
        {
            if (!isPlaceholder)
                row.GetComponent<XRankItem>()!.SetItem(rows[i], XRankItemProgress.IconType.Head,
                    XUtil.ToFormatString(rows[i].GetInt64("num"), 1), own, true);
        });
        list.Resize(rows.Count);
        xWidget<EmptyState>("nobody").Show(rows.Count == 0);
        xLabel("LblMyRank").SetText(Ranking.OwnPlace(own));
        (viewData!["rank_cb"] as Action<int>)?.Invoke(own);
    }
}
