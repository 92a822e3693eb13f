/*
 * Gives named actions that open the equipment and forge screens with sample arguments. Screens
 * maps a label to a call of a window's own static Show method, and a word after the name tells
 * apart several labels for the same window. The sample pieces are read from Gear when an action
 * runs, so what appears depends on what the lord has at that moment.
 */
namespace Crownmere;

/// <summary>The lord's equipment and the materials it is made of.</summary>
sealed class EquipmentSamples : ISamples
{
    /// <summary>
    /// Asks Gear anew at each use, so a piece put on or changed since the last opening is picked
    /// up.
    /// </summary>
    static LordEquipData Weapon => Gear.GetSingleLordEquipOn(ELordEquipType.WEAPON);

    /// <summary>So strong that it adds to its gems.</summary>
    static LordEquipData Ring => Gear.GetSingleLordEquipOn(ELordEquipType.RING);

    static LordEquipData Ancient => Gear.GetSingleLordAncientEquipOn(ELordEquipType.ARMOR);

    /// <summary>
    /// Each read builds a new dictionary. With index initialisers a repeated label would silently
    /// replace the earlier entry, so labels have to differ. The entry checks of the windows still
    /// apply: while the Blacksmith is locked, the UIForgeEquip, UIForgeAllSpecialEquip and
    /// UIForgeBuildingEntry samples show a message instead of a window.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["LordEquipBagNewUI"] = static () => UILordEquipBagNew.Show((int)ELordEquipType.WEAPON, "lord"),
        ["LordEquipBagNewUI materials"] = static () => UILordEquipBagNew.Show(7, "forge"),
        ["LordEquipBagUI"] = static () => UILordEquipBag.Show((int)ELordEquipType.WEAPON, "lord"),
        ["LordAncientEquipBagUI"] = static () => UILordAncientEquipBag.Show((int)ELordEquipType.WEAPON, "lord"),
        ["ForgeBuildingEntryUI"] = static () => UIForgeBuildingEntry.Show(),
        ["ForgeAllEquipUI"] = static () => UIForgeAllEquip.Show(),
        ["ForgeAllSpecialEquipUI"] = static () => UIForgeAllSpecialEquip.Show(0),
        ["EffectSelectWinUI"] = static () => UIEffectSelectWin.Show(["1_atk_a", "2_atk_a", "10_spd_march"], "2_atk_a", static _ => { }),
        ["ForgeEquipUI"] = static () => UIForgeEquip.ShowAdvance(Weapon, "", EquipController.EquipTypeEnum.General),
        ["ForgeEquipUI new"] = static () => UIForgeEquip.ShowForge("HEQ2_1", "", EquipController.EquipTypeEnum.General),
        ["LordEquipOperationUI"] = static () => UILordEquipOperation.Show(LordEquipViewType.Strength, Weapon),
        ["LordEquipOperationUI change"] = static () => UILordEquipOperation.Show(LordEquipViewType.ChangeLv, Weapon),
        ["LordEquipStrengthenSuccessUI"] = static () => UILordEquipStrengthenSuccess.Show(Ring, 10),
        ["DuanZaoShiBuyUI"] = static () => UIDuanZaoShiBuy.Show(90),
        ["ForgeAncientEquipUI"] = static () => UIForgeAncientEquip.Show(LordEquipViewType.Star, Ancient),
        ["ForgeAncientEquipUI refine"] = static () => UIForgeAncientEquip.Show(LordEquipViewType.Refine, Ancient),
        ["QuickEquipUI"] = static () => UIQuickEquip.Show(0, null),
        ["QuickEquipUI march"] = static () => UIQuickEquip.Show(1, static _ => { }),
        ["LordAncientEquipBagUI refined"] = static () => UILordAncientEquipBag.Show((int)ELordEquipType.ARMOR, "forge"),
        ["EquipDecomposeMessageBox"] = static () => UIEquipDecomposeMessageBox.Show(Localization.Get("Forging_disassemble_tips1"),
            Localization.Get("destroyYourEqiDesc1", 7), null, null, false),
        ["EquipMaterialUI"] = static () => UIEquipMaterial.Show("MAT_ORE2", UIEquipMaterial.Type.Synthetic),
        ["SyntheticLordEqMaterialBox"] = static () => UISyntheticLordEqMaterial.Show(JsonTree.Create("MAT_ORE1", 12, "MAT_ORE2", 1), null),
    };
}
