/*
 * Ranks lords, alliances or kingdoms by honour, kills or gifts. Control runs through two rows of
 * tabs: OnKind sets the kind and then a side tab, whose listener OnSide empties the list and asks
 * the server. The reply goes to Show, which stores the rows in m_rows and resizes the scroll list,
 * and ShowRow draws single rows from there by index.
 */
namespace Crownmere;

/// <summary>Who has won most honour, beaten most soldiers or given most in a season: lords, alliances or kingdoms.</summary>
public sealed class UIRankAncientHonor : XUI
{
    /// <summary>
    /// These are also the names of the tabs under "ToggleType", which OnKind parses, so the two
    /// must stay the same.
    /// </summary>
    internal const int Honor = 1, Kills = 2, Gifts = 3;

    /// <summary>
    /// Places outside 1 to 200 are shown as "200+".
    /// </summary>
    const int Longest = 200;

    /// <summary>What is ranked, and among whom; 0 before anything is chosen.</summary>
    int m_rank_type, m_task_type;

    List<JsonTree> m_rows = [];

    public UIRankAncientHonor() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Kinds => xWidget<UIToggleEx>("ToggleType");

    UIToggleEx Sides => xWidget<UIToggleEx>("Toggle");

    /// <summary>Gifts are ranked by lords in the second tab too.</summary>
    int Side => m_rank_type == Gifts ? m_task_type - 1 : m_task_type;

    /// <param name="rank_type">0 for honour.</param>
    public static void Show(int rank_type) => UIMgr.instance.ShowUI("RankAncientHonorUI", JsonTree.Create("rank_type", rank_type));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(_ => UIAncientTaskRankReward.ShowHonorRankReward(m_task_type, m_rank_type));
        xWidget<XScrollList>("RankContent2").SetUpdateItemCallback(ShowRow);
        Kinds.SetListener(OnKind);
        Sides.SetListener(OnSide);
    }

    public override void OnShow(XEvent e)
    {
        (m_rank_type, m_task_type) = (0, 0);
        // Kind and side are reset to 0 before the tab is set below; otherwise OnKind would return
        // early for an unchanged kind, and an old ranking would stay.
        ShowTime();
        // A "rank_type" of 0 is raised to 1, which is honour.
        Kinds.SetTab($"{Math.Max(Honor, e.ps.GetInt("rank_type"))}", true);
    }

    public override void OnClose(XEvent e) => xWidget<XScrollList>("RankContent2").Clear();

    void ShowTime() => AncientTimes.Tell(xSubObject("ContainerRemainTime"), WorldMap.GetAncientRankStartTime(),
        WorldMap.GetAncientRankEndTime(), ShowTime);

    void OnKind()
    {
        if (!int.TryParse(Kinds.currentTab?.gameObject.Name, out var kind) || kind == m_rank_type)
            return;
        (m_rank_type, m_task_type) = (kind, 0);
        // Kills have no prizes or rule to show in UIAncientTaskRankReward.
        xSubObject("DetailBtn").SetActive(kind != Kills);
        var isOfGifts = kind == Gifts;
        foreach (var (tab, text) in (ReadOnlySpan<(string, string)>)[("1", isOfGifts ? "personalRangTage" : "personal_ancient"),
            ("2", isOfGifts ? "personalRangAll" : "word_UNION"), ("3", isOfGifts ? "allianzRang" : "exploit_tips_2")])
            xLabel($"Toggle/{tab}/Label").SetTextKey(text);
        // Gifts use only the tabs 2 and 3, so the first is hidden, the grid closes the gap, and
        // tab 2 becomes the starting one.
        xSubObject("Toggle/1").SetActive(!isOfGifts);
        Sides.GetComponent<UIGridEx>()?.Reposition();
        // The side was set to 0 above, so OnSide asks anew even if the same tab stays current, as
        // when going from honour's tab 2 to gifts.
        Sides.SetTab(isOfGifts ? "2" : "1", true);
    }

    void OnSide()
    {
        if (!int.TryParse(Sides.currentTab?.gameObject.Name, out var side) || side == m_task_type)
            return;
        m_task_type = side;
        xLabel("SubTitle3").SetTextKey(m_rank_type switch { Honor => "point_honor", Kills => "word_number", _ => "spendeValue" });
        // Removes the former rows before the request, so that they don't stand under the new
        // heading while the reply is awaited.
        Show([], null);
        // While the realm is closed the empty notice shows and no request is sent.
        xWidget<EmptyState>("label_no_rank").Show(!WorldMap.IsOpenAncient());
        if (!WorldMap.IsOpenAncient())
            return;
        var show = WhileOpen(reply =>
        {
            Show(reply.GetSubJsonTreeList("rank_list"), reply.GetInt("my_rank"));
            xWidget<EmptyState>("label_no_rank").Show(m_rows.Count == 0);
        });
        if (m_rank_type == Honor)
            WorldController.RequestHonorRank(side, show);
        else if (m_rank_type == Kills)
            WorldController.RequestAncientKillRank(side, show);
        else
            WorldController.RequestAncientDonateRank(side, show);
    }

    /// <param name="place">The player's own; none before the server has told it.</param>
    void Show(List<JsonTree> rows, int? place)
    {
        // Must be set before the list is resized, because ShowRow reads m_rows by index.
        m_rows = rows;
        var list = xWidget<XScrollList>("RankContent2");
        list.Resize(rows.Count);
        list.UpdateAllShowElement();
        // No place leaves the label blank, 37 reads "37", and both 0 and 201 read "200+".
        xLabel("MyRankingNo").SetText(place is null ? ""
            : Localization.Get("clan_function_57", place is >= 1 and <= Longest ? $"{place}" : $"{Longest}+"));
        xLabel("Tip").SetText(WorldMap.IsOpenAncient() ? Localization.Get("reclaim_reward_mail") : "");
    }

    void ShowRow(int i, GameObject row, bool isPlaceholder)
    {
        if (isPlaceholder)
            return;
        // Side is not always the tab: for gifts, tab 2 gives side 1 and is drawn as lords, and tab
        // 3 gives side 2 and is drawn as alliances.
        var (info, side) = (m_rows[i], Side);
        PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", info.GetInt("rank"));
        row.GetElement("LordHeadNew").SetActive(side < 3);
        row.GetElement("Icon_kingdom").SetActive(side == 3);
        RankEntry.ShowCountry(row, info);
        row.GetWidget<Label>("UnionCountry/lang").SetText(AllianceCard.Language(info.GetString("unionLang")));
        row.GetWidget<Label>("Info3").SetText(XUtil.ToFormatString(info.GetInt64("num"), 1));
        // Becomes the alliance for a lord and the leader for an alliance, if one is named. It
        // stays empty for a kingdom and is still written, which clears any earlier text in the
        // row.
        var line = "";
        if (side == 1)
        {
            RankEntry.ShowFace(row, info);
            RankEntry.ShowName(row, info);
            line = RankEntry.AllianceLineOf(info);
        }
        else if (side == 2)
        {
            RankEntry.ShowPicture(row, info.GetString("g_img"));
            row.GetWidget<XPlayerName>("XPlayerName")
                .SetName(RankEntry.AllianceOf(info), gs_name: RankEntry.TagOf(info), k: RankEntry.ForeignKingdomOf(info, "gKid"));
            line = info.GetString("cu_name") is { Length: > 0 } leader
                ? Localization.Get("clan_function_2", Markup.Escape(RankEntry.KingdomMark(info.GetInt("kid")) + leader)) : "";
        }
        else
        {
            row.GetWidget<Sprite>("Icon_kingdom").SetSpriteName("crest_" + info.GetString("kid"));
            row.GetWidget<XPlayerName>("XPlayerName").SetName(Localization.Get("globe_kingdom", info.GetInt("kid")));
        }
        row.GetWidget<Label>("Info2").SetText(line);
    }
}
