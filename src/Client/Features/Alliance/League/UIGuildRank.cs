/*
 * Two windows: the ranking of the alliances, and the rewards for its places. UIGuildRank requests
 * its data on every opening and draws it in ShowRanking when the reply comes, while
 * UIGuildRankReward needs no request and reads the configuration. They use different levels: the
 * ranking shows groupLevel, the rewards follow groupNewLevel.
 */
namespace Crownmere;

/// <summary>How the alliances do with their tasks.</summary>
public sealed class UIGuildRank : XUI
{
    /// <summary>
    /// The number of entries asked for; page 1 is the one page requested.
    /// </summary>
    const int m_rank_page_num = 50;

    public UIGuildRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("GuildRankUI");

    public override void OnStart()
    {
        xButton("Rank").SetListener(static _ => UIGuildRankReward.Show());
        xButton("Members").SetListener(static _ => UIGuildContributionRank.Show());
    }

    public override void OnShow(XEvent e)
    {
        var level = Player.GetInt("groupActivity.groupLevel");
        xWidget<Sprite>("Level").SetSpriteName(ActivityController.LevelToName(level));
        xLabel("tfLevel").SetTextKey($"clan_Leaguematches_{level}");
        // Hidden until the reply tells whether the alliance has a place.
        xSubObject("mrank").SetActive(false);
        ActivityController.GetGuildRankData(1, m_rank_page_num, WhileOpen(ShowRanking));
    }

    void ShowRanking(JsonTree ranking)
    {
        xWidget<XList>("list").Fill(ranking.GetSubJsonTreeList("rank_list"), static (row, entry) =>
        {
            // Held in a local of this call, so the row's listener opens the alliance drawn in that
            // row.
            var gid = entry.GetString("gid");
            row.Name = gid;
            PlaceMark.Show(row, "rankSp", "no", entry.GetInt("rank"));
            row.GetWidget<Sprite>("banner").SetSpriteName(entry.GetString("g_img"));
            row.GetWidget<Label>("name").SetText(RankEntry.WithTag(entry, entry.GetString("g_name")));
            row.GetWidget<Label>("scores").SetText(XUtil.ToFormatString(entry.GetInt64("score"), 1));
            row.GetElement("bg").SetActive(gid == Alliance.gid);
            row.SetListener(_ => UIOthersStrongestUnion.Show(gid, false, false));
        });
        var own = ranking.GetTree("my_rank");
        // Rank 0 means no place; the labels below are still set, but stay hidden.
        xSubObject("mrank").SetActive(own.GetInt("rank") != 0);
        xLabel("mrank/rank").SetText($"{Localization.Get("rankingList_tips3")}: {own.GetInt("rank")}");
        xLabel("mrank/scores").SetText($"{Localization.Get("activity_clan_point")}: {XUtil.ToFormatString(own.GetInt64("score"), 1)}");
        // Without a banner name the icon keeps the sprite it has.
        if (own.GetString("img") is { Length: > 0 } banner)
            xWidget<Sprite>("mrank/Icon").SetSpriteName(banner);
    }
}

/// <summary>What each place among the alliances brings, in the league that the alliance will reach.</summary>
public sealed class UIGuildRankReward : XUI
{
    public UIGuildRankReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("GuildRankRewardUI");

    public override void OnShow(XEvent e)
    {
        // If no row exists for that level, the list is left as it is.
        if (ConfigManager.GetConfig("union_match", Player.GetString("groupActivity.groupNewLevel")) is not { } places)
            return;
        // Values of the row that are not trees are skipped before the numbering, so they do not
        // shift the places. Index counts from 0, hence the 1 added below. The places must stand in
        // the row in their order.
        xWidget<XList>("list").Fill(places.Values.OfType<JsonTree>().Index(), static (row, place) =>
        {
            PlaceMark.Show(row, "RankNoIcon", "RankNoLabel", place.Index + 1);
            XListEx.UpdateReward(row.GetWidget<XList>("Rewards"), JsonTree.ToID_CountArray(place.Item.GetTree("reward")));
        });
    }
}
