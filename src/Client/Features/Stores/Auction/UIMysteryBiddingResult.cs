/*
 * Fetches the ranking of the auction first, then opens the screen and lists the bidders in the
 * order received.
 */
namespace Crownmere;

/// <summary>Who has bid how much in the auction of the day.</summary>
public sealed class UIMysteryBiddingResult : XUI
{
    public UIMysteryBiddingResult() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() =>
        Shop.GetMysteriousBiddingRank(static ranking => UIMgr.instance.ShowUI("MysteryBiddingResultUI", JsonTree.Create("data", ranking)));

    public override void OnShow(XEvent e)
    {
        var bidders = e.ps.GetSubJsonTreeList("data.rank_list");
        xWidget<EmptyState>("Hint").Show(bidders.Count == 0);
        xWidget<XList>("list").Fill(bidders.Index(), static (row, bidder) =>
        {
            // Index counts from 0, so the first bidder gets 1. The rank is written into the
            // bidder's own tree before SetRank receives it.
            bidder.Item["rank"] = bidder.Index + 1;
            row.GetComponent<XRankBoxLord>()!.SetRank(bidder.Item, bidder.Item.GetInt64("price"));
        });
    }
}
