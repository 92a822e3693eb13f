/*
 * Shows a fair's ranking from the reply to one request. Open asks the BakeMaster for it and passes
 * the reply to the screen, where OnShow reads it as the event's properties. Nothing is kept or
 * refreshed, so newer places need another Open.
 */
namespace Crownmere;

/// <summary>The lords at a fair by their points, and what their places bring.</summary>
public abstract class AlchemistRanking : XUI
{
    readonly BakeMaster m_fair;

    protected AlchemistRanking(BakeMaster fair) => (m_fair, m_modal) = (fair, MODAL_TYPE.MODAL_WITH_DARK);

    public static void Open(BakeMaster fair) => fair.Rank(reply => UIMgr.instance.ShowUI($"{fair.Screens}LevelRankUI", reply));

    public override void OnShow(XEvent e)
    {
        xLabel("BgBottom/NumLbl").SetText(XUtil.ToFormatString(e.ps.GetInt64("my_num"), 1));
        xLabel("BgBottom/NameLbl").SetText(Markup.Escape(Lord.lordName));
        // A rank of 0 means that the player has no place, and a text stands there instead of a
        // number.
        xLabel("BgBottom/StateLbl").SetText(e.ps.GetInt("my_rank") is > 0 and var place
            ? $"{place}"
            : Localization.Get("rankingList_tips2"));
        xWidget<XList>("list").Fill(e.ps.GetSubJsonTreeList("rank_list"), (row, lord) =>
        {
            PlaceMark.Show(row, "RankIcon", "RankLbl", lord.GetInt("rank"));
            row.GetWidget<Label>("NameLbl").SetText(Markup.Escape(lord.GetString("name")));
            row.GetWidget<Label>("NumLbl").SetText(XUtil.ToFormatString(lord.GetInt64("num"), 1));
            XListEx.UpdateReward(row.GetWidget<XList>("RewardsList"), GetReward(lord.GetInt("rank")));
        });
    }

    /// <summary>
    /// Looks the rank up in the fair's own rank table. Without a matching row the result is null,
    /// and UpdateReward is called with that.
    /// </summary>
    JsonTree? GetReward(int rank) =>
        Steps.RowAt(ConfigManager.GetTable(m_fair.Tables + "_rank"), rank)?.GetSubJsonTree("reward");
}

/// <summary>Those at the kingdom's fair.</summary>
public sealed class UIAlchemistLevelRank() : AlchemistRanking(BakeMaster.Alchemist);
