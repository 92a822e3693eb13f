/*
 * Bakes the whole stock of cakes with one press. The number comes from the bag at each use, and
 * the screen redraws when the fair's data or that number changes.
 */
namespace Crownmere;

/// <summary>Bakes the player's cakes into points.</summary>
public abstract class AlchemistCakes : XUI
{
    public const string CAKE_ID = ItemIds.HoneyCake;

    readonly BakeMaster m_fair;

    protected AlchemistCakes(BakeMaster fair) => (m_fair, m_modal) = (fair, MODAL_TYPE.MODAL_WITH_DARK);

    /// <summary>All that he has; the button stays there for one when he has none.</summary>
    static int Cakes => Math.Max(1, Bag.GetItemCount(CAKE_ID));

    public static void Open(BakeMaster fair) => UIMgr.instance.ShowUI(fair.Screens + "MessageBox");

    public override void OnStart()
    {
        xButton("btn2").SetListener(_ =>
        {
            // As Cakes is at least 1, this holds just for an empty bag: 0 < 1 gives the message,
            // while with 24 cakes 24 < 24 fails and all 24 are baked.
            if (Bag.GetItemCount(CAKE_ID) < Cakes)
                UIMgr.instance.ShowMessage("no_enough_item");
            else
                m_fair.Cook(Cakes, null);
        });
        RefreshOn(m_fair.Place, "bagView.item_list." + CAKE_ID);
    }

    protected override void Refresh()
    {
        // Shared with the main screen, so this prefab needs the same ProgressInfo widgets.
        AlchemistScreen.ShowProgress(this, m_fair);
        var box = xWidget<XZemViewBox>("vb");
        box.SetItem(CAKE_ID, Bag.GetItemCount(CAKE_ID));
        xSubObject("btn2").SetPossible(Bag.GetItemCount(CAKE_ID) > 0);
        xLabel("btn2/Text").SetText(Localization.Get("alchemieAwake1", Cakes));
    }
}

/// <summary>For the kingdom's fair.</summary>
public sealed class UIAlchemistMessageBox() : AlchemistCakes(BakeMaster.Alchemist);
