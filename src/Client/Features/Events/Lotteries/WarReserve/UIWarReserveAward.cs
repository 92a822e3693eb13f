/*
 * Lists the rows of lottery_arms_reward by rising rank. UIWarReserve lends the tier names and the
 * drawing of a prize, so both windows show prizes alike.
 */
namespace Crownmere;

/// <summary>All prizes of the war reserve, the best ones first.</summary>
public sealed class UIWarReserveAward : XUI
{
    public UIWarReserveAward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("WarReserveAwardUI");

    public override void OnShow(XEvent e)
    {
        // The sort is stable: prizes of one rank keep the table's order.
        var prizes = ConfigManager.GetTable("lottery_arms_reward").Values.OfType<JsonTree>().OrderBy(static prize => prize.GetInt("rank"));
        xWidget<XList>("Prizes").Fill(prizes, static (cell, prize) =>
        {
            cell.GetWidget<Label>("Tier").SetText(UIWarReserve.TierOf(prize.GetInt("rank")));
            UIWarReserve.ShowPrize(cell, prize);
        });
    }
}
