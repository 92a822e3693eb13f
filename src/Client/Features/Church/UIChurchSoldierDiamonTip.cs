/*
 * Shows the limit, what is left of it and the price, and runs the callback only when the player
 * confirms; cancelling just closes the window. The figures come from the caller through Show, and
 * nothing is spent here.
 */
namespace Crownmere;

/// <summary>Asks before souls are called back for diamonds, and says how many may still be spent so today.</summary>
public sealed class UIChurchSoldierDiamonTip : XUI // sic
{
    const int OwnText = -1;

    public UIChurchSoldierDiamonTip() => m_modal = MODAL_TYPE.MODAL;

    public static void Show(long diamond_max_limit, long diamond_used, long total_need_diamond, UIEventCallback cb) =>
        UIMgr.instance.ShowUI("ChurchSoldierDiamonTipUI",
        JsonTree.Create("diamond_max_limit", diamond_max_limit, "diamond_used", diamond_used,
            "total_need_diamond", total_need_diamond, "cb", cb));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(OwnText, Localization.Get("diamond_treat_Rules"), "word_ruleDescription"));
        xButton("CancelBtn").SetListener(_ => CloseUI());
        xButton("OKBtn").SetListener(_ =>
        {
            var then = viewData!.GetUIEventCallback("cb");
            CloseUI();
            // The call itself is the player's yes, so the tree it carries is empty.
            then?.Invoke(JsonTree.Empty);
        });
    }

    public override void OnShow(XEvent e)
    {
        var (limit, need) = (e.ps.GetInt64("diamond_max_limit"), e.ps.GetInt64("total_need_diamond"));
        // With a limit of 100, 70 used and a price of 50, 30 are left: the price gets the worse
        // tint and the tip is the one for a part.
        var left = limit - e.ps.GetInt64("diamond_used");
        xLabel("1/DiamondNum").SetText(XUtil.ToFormatString(limit, 1));
        // Too little is left although the player has the diamonds.
        xLabel("2/DiamondNum").SetText($"{(left < need && Lord.diamond >= need ? Tints.Worse : "")}{XUtil.ToFormatString(left, 1)}");
        xLabel("3/DiamondNum").SetText($"{(left < need ? Tints.Worse : Tints.Better)}{XUtil.ToFormatString(need, 1)}[-]");
        xLabel("Tips").SetTextKey(left < need ? "church_diamonds_part" : "church_diamonds_all");
    }
}
