/*
 * Specialises the shared equipment bag for ordinary pieces through overrides that run along with
 * the base class. A toggle mirrors the stored hint setting: it is filled on each show and written
 * back on change. Putting on a piece goes through Wear, which may wait for the player's consent.
 */
namespace Crownmere;

/// <summary>The bag of the lord's ordinary equipment.</summary>
public sealed class UILordEquipBagNew : UILordEquipBag
{
    public static new void Show(int bag, string open_from) => Open("LordEquipBagNewUI", bag, open_from);

    public override void OnStart()
    {
        base.OnStart();
        xWidget<Toggle>("EquipHintBtn").OnChange.Add(_ =>
        {
            // Must be stored before the check below, which reads WantsHints to decide the
            // can_upgrade dots; can_equip dots ignore it.
            EquipController.WantsHints = xWidget<Toggle>("EquipHintBtn").Value;
            Gear.CheckLordEquipRedPoint();
        });
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Toggle>("EquipHintBtn").Value = EquipController.WantsHints;
        base.OnShow(e);
    }

    protected override bool IsOwnMaterial(string id) => true;

    protected override bool SaysEmpty(LordEquipData worn) => !worn.IsEmpty();

    protected override void ShowWays(LordEquipData piece, Button upgrade, string strengthen)
    {
        base.ShowWays(piece, upgrade, strengthen);
        xButton(strengthen).SetListener(_ =>
        {
            // Checked at the tap, not when the button is set up.
            if (Features.CheckLordEquipUnlock())
                UILordEquipOperation.Show(LordEquipViewType.Strength, piece);
        });
    }

    /// <summary>Asks before a better piece gives way.</summary>
    protected override void Wear(LordEquipData piece)
    {
        if (Worn > piece)
            UIMgr.instance.AskDaily(Lord.uidk + EquipController.SHOW_BETTER_EQUIP_BOX_KEY,
                Localization.Get("wold_Replacement_reminder3"), // sic
                () => base.Wear(piece));
        else
            base.Wear(piece);
    }
}
