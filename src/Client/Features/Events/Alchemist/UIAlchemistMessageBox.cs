namespace Crownmere;

/// <summary>Bakes the player's cakes into points.</summary>
public sealed class UIAlchemistMessageBox : XUI
{
    public const string CAKE_ID = "CAKE";

    public UIAlchemistMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>All that he has; the button stays there for one when he has none.</summary>
    static int Cakes => Math.Max(1, Bag.GetItemCount(CAKE_ID));

    public static void Show() => UIMgr.instance.ShowUI("AlchemistMessageBox");

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn2").SetListener(_ =>
        {
            if (Bag.GetItemCount(CAKE_ID) < Cakes)
                UIMgr.instance.ShowMessage("no_enough_item");
            else
                BakeMaster.Alchemist.Cook(Cakes, null);
        });
        RefreshOn(BakeMaster.Alchemist.Place, "bagView.item_list." + CAKE_ID);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
    }

    protected override void Refresh()
    {
        UIAlchemist.ShowProgress(this);
        var box = xWidget<XZemViewBox>("vb")!;
        box.SetItem(CAKE_ID, Bag.GetItemCount(CAKE_ID));
        xLabel("btn2/Text").SetText(Localization.Get("alchemieAwake1", Cakes));
    }
}
