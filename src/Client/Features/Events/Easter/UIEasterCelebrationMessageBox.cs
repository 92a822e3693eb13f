/*
 * Offers one button for a single egg and one for all in the bag, and sends the chosen number to
 * the server.
 */
namespace Crownmere;

/// <summary>Hands in the eggs that the player has found, one or all.</summary>
public sealed class UIEasterCelebrationMessageBox : XUI
{
    public UIEasterCelebrationMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("EasterCelebrationMessageBox");

    public override void OnStart() => RefreshOn(ZemActivityController.Easter.Place);

    protected override void Refresh()
    {
        UIEasterCelebration.ShowLevel(this, ZemActivityController.Easter.View.GetInt("group_score"));
        var eggs = Bag.GetItemCount(UIEasterCelebration.Egg);
        xWidget<XZemViewBox>("vb").SetItem(UIEasterCelebration.Egg, eggs);
        foreach (var (button, count) in (ReadOnlySpan<(string, int)>)[("btn1", 1), ("btn2", eggs)])
        {
            // With an empty bag the second tag still shows a price of 1, while its button passes
            // 0.
            xWidget<PriceTag>(button).Show(UIEasterCelebration.Egg, Math.Max(1, count));
            xButton(button).SetListener(_ => CookCake(count));
        }
    }

    static void CookCake(int num)
    {
        // The bag is counted again, as the number dates from the last refresh. Zero needs its own
        // test: without eggs 0 < 0 is false, and a donation of nothing would be sent.
        if (num < 1 || Bag.GetItemCount(UIEasterCelebration.Egg) < num)
            UIMgr.instance.ShowMessage("no_enough_item");
        else
            Activities.EasterDonate(num, null);
    }
}
