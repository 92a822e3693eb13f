/*
 * Shows one ranking of an alliance's members, the viewer's own place in it and, where one applies,
 * the time left. One Show fetches the data first; the other takes data already at hand, as
 * UIStrongestUnionRankMain does. The ranking's id decides through GetRankPath and GetScorePath
 * which fields of a member are read, and OnShow filters, sorts and fills by them.
 */
namespace Crownmere;

/// <summary>The members of an alliance by their power, or by what else they have done.</summary>
public sealed class UIStrongestUnionPowerRank : XUI
{
    const string ByPower = "1";

    public UIStrongestUnionPowerRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="id">The ranking, a row of "union_rank_score".</param>
    public static void Show(string unionName, string gid, string id) =>
        Alliance.GetUnionMemberRank(gid, data => Show(data, unionName, id));

    public static void Show(JsonTree data, string unionName, string id) =>
        UIMgr.instance.ShowUI("StrongestUnionPowerRankUI", JsonTree.Create("unionName", unionName, "data", data, "id", id));

    /// <summary>
    /// Ranking "1" reads "rank" and "sword" from the member itself; another id such as "3" reads
    /// "dkp_rank.3" and "dkp_score.3".
    /// </summary>
    internal static string GetRankPath(string id) => id == ByPower ? "rank" : "dkp_rank." + id;

    static string GetScorePath(string id) => id == ByPower ? "sword" : "dkp_score." + id;

    public override void OnShow(XEvent e)
    {
        var (id, data) = (e.ps.GetString("id"), e.ps.GetSubJsonTree("data") ?? new());
        var kind = ConfigManager.GetConfig("union_rank_score", id) ?? new();
        xLabel("title").SetTextKey(kind.GetString("rank_name"));
        xLabel("titleInfo/Power").SetTextKey(kind.GetString("score_type"));
        xButton("DetailBtn").SetTip(() => UIRule.Show(0,
            Localization.Get(kind.GetString("rank_tips"), [.. kind.GetTree("score").Values.Select(static value => $"{value}")]),
            "word_ruleDescription"));

        var all = data.GetSubJsonTreeList("rank");
        // Looks in the unfiltered list, so that a member without a score still counts as one of
        // the alliance.
        m_audience = all.Exists(static member => member.GetString("uidk") == Lord.uidk) ? AUDIENCE.MEMBERS : AUDIENCE.EVERYBODY;
        // Whoever has no score is dropped. The place shown comes from the data, not from the
        // position in this list.
        var members = all.Where(member => member.GetInt64(GetScorePath(id)) > 0)
            .OrderBy(member => member.GetInt64(GetRankPath(id))).ToList();
        xWidget<XList>("list").Fill(members,
            (row, member) => ShowMember(row, member, member.GetInt(GetRankPath(id)), member.GetInt64(GetScorePath(id))));

        // Place 0 stands for none: the viewer is not in the list or was dropped for lack of a
        // score. A text then replaces the number.
        var place = members.Find(static member => member.GetString("uidk") == Lord.uidk)?.GetInt(GetRankPath(id)) ?? 0;
        xLabel("mrank/rank")
            .SetText($"{Localization.Get("island_myRank")}: {(place == 0 ? Localization.Get("guild_SK3_rankZHrank") : place)}");
        // Seconds until dkp_time: 1000 at a Now of 940 leaves 60. The power ranking has no end, so
        // it gets 0 and the time stays hidden.
        var left = id == ByPower ? 0 : data.GetInt("dkp_time") - Now;
        xSubObject("timeInfo").SetActive(left > 0);
        if (left > 0)
            xWidget<XCountdown>("countdown").StartCountdown(left, () => xSubObject("timeInfo").SetActive(false));
    }

    static void ShowMember(GameObject row, JsonTree member, int place, long score)
    {
        var uidk = member.GetString("uidk");
        var head = row.GetWidget<XLordHeadIcon>("LordHeadNew");
        row.Name = uidk;
        PlaceMark.Show(row, "rankSp", "no", place, place is >= 1 and <= 3, Localization.Get("place_no", place));
        row.GetWidget<Label>("name").SetText(Markup.Escape(member.GetString("name")));
        row.GetWidget<Label>("power").SetText(XUtil.ToFormatString(score, 1));
        head.SetHead(member);
        head.SetListener(_ =>
        {
            if (uidk == Lord.uidk)
                UILordInfo.Show();
            else
                UIViewLordInfo.Show(uidk);
        });
    }
}
