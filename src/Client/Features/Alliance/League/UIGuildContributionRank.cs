/*
 * Asks for the ranking of the members each time the window opens and fills the list from the
 * reply. The player's own line comes from "my_rank" in the same reply and is hidden until then.
 */
namespace Crownmere;

/// <summary>The members of the alliance by what they have done for it: points, and tasks handed in of those taken.</summary>
public sealed class UIGuildContributionRank : XUI
{
    public UIGuildContributionRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("GuildContributionRankUI");

    public override void OnShow(XEvent e)
    {
        xSubObject("mrank").SetActive(false);
        // WhileOpen ties the reply to the open window, since ShowRanking writes to its widgets.
        Calendar.sendHttpMemberRank(WhileOpen(ShowRanking));
    }

    void ShowRanking(JsonTree ranking)
    {
        xWidget<XList>("list").Fill(ranking.GetSubJsonTreeList("rank_list"), static (row, member) =>
        {
            PlaceMark.Show(row, "Icon", "Rank", member.GetInt("rank"));
            // Players choose their names, so markup in them is escaped and shown as plain text.
            row.GetWidget<Label>("Name").SetText(Markup.Escape(member.GetString("name")));
            row.GetWidget<Label>("Scores").SetText(XUtil.ToFormatString(member.GetInt64("score"), 1));
            // Someone who took 5 tasks and handed in 3 reads "3/5".
            row.GetWidget<Label>("Contribution").SetText($"{member.GetInt("finish_num")}/{member.GetInt("accept_num")}");
            row.GetElement("own").SetActive(member.GetString("uidk") == Lord.uidk);
        });
        var own = ranking.GetTree("my_rank");
        // Rank 0 means that the player has no place, and both his line and the foot are hidden.
        xSubObject("mrank").SetActive(own.GetInt("rank") != 0);
        xSubObject("page").ShowFoot(own.GetInt("rank") != 0);
        xWidget<XLordHeadIcon>("head").SetHead2(Player.GetString("lord.head"), Lord.uidk, Player.GetInt("lord.p_head"), "", "");
        xLabel("mrank/rank").SetText(Localization.Get("clan_function_57", own.GetInt("rank")));
        xLabel("mrank/scores").SetText($"{Localization.Get("personal_activity_11")}{XUtil.ToFormatString(own.GetInt64("score"), 1)}");
    }
}
