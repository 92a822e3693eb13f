/*
 * Supplies what differs for the ancient set, while the base class runs the screen. The base draws
 * the tabs, grid, worn piece and details, and calls the overrides here for the pieces, red dots,
 * materials, attributes and the ways to the forge. Wearing and taking off end in the base's
 * OnChange, so both sets redraw in the same way.
 */
namespace Crownmere;

/// <summary>The bag of the lord's ancient equipment, which has stars and can be refined.</summary>
public sealed class UILordAncientEquipBag : UILordEquipBag
{
    protected override EquipController.EquipTypeEnum Set => EquipController.EquipTypeEnum.Ancient;

    protected override (string Worn, string Advance, string Materials) Dots =>
        ("lord.ancientEquip", "B22.ancient_can_advance", "B22.ancientMateial");

    protected override List<LordEquipData> Stored => Gear.GetLordAncientEquipBag(m_curSelectBagType, BestFirst);

    /// <summary>
    /// Hides the base's Show, so that a call through this class opens the ancient screen.
    /// </summary>
    public static new void Show(int bag, string open_from) => Open("LordAncientEquipBagUI", bag, open_from);

    public override void OnStart()
    {
        base.OnStart();
        // Refining has an event of its own, which the base does not listen to; without this the
        // refined values would stay old on an open screen.
        GlobalManager.eventService.SetEventListener(EquipController.Refined, this, _ => Refresh());
    }

    protected override LordEquipData WornAt(ELordEquipType place) => Gear.GetSingleLordAncientEquipOn(place);

    protected override bool IsOwnMaterial(string id) => Gear.AncientEqMateialList.Contains(id);

    protected override void ShowAttributes(LordEquipData piece, string panel)
    {
        // A piece without equipment data or without "inct.b" gives an empty tree, which hides the
        // refine panel and leaves its list without rows.
        var added = piece.EquipJt?.GetSubJsonTree("inct.b") ?? JsonTree.Empty;
        ShowEffects(xWidget<XList>(panel + "/Attribute"), piece.Effect,
            ZemItemController.GetLordEquipStarProp(piece.Id, piece.EquipJt?.GetInt("slv") ?? 0));
        xSubObject(panel + "/RefineInfo").SetActive(!added.IsEmpty());
        xWidget<XList>(panel + "/RefineInfo/RefineList").Fill(added.ValuesList<JsonTree>(), static (row, one) =>
        {
            // Gives both the percentage for the second value label and the colour of the whole
            // row.
            var percent = EquipController.GetBuffPercent(EquipController.EquipTypeEnum.Ancient, one!.GetString("id"),
                one.GetFloat("val"), out var colour);
            ShowEffect(row, one.GetString("id"), one.GetFloat("val"), percent);
            // The colour is wrapped round the text that a label already has, so this must follow
            // ShowEffect, which writes plain text.
            foreach (var label in new[] { "NameLbl", "ValueLbl", "ValueLbl2" })
                row.GetWidget<Label>(label).SetText($"{XColorTable.ColorToBBCode(colour)}{row.GetWidget<Label>(label).Text}[-]");
        });
    }

    protected override void Wear(LordEquipData piece)
    {
        UIMgr.instance.PlaySound("sound/Compose_4");
        // Sent directly, without the message box check that the base puts before a change of its
        // own set.
        Gear.SetLordAncientEquip(piece.Idu!, WhileOpen(_ => OnChange()), true);
    }

    protected override void TakeOff(LordEquipData piece)
    {
        UIMgr.instance.PlaySound("sound/gem_2");
        Gear.OffLordAncientEquip(piece.Site, piece.Idu!, WhileOpen(_ => OnChange()));
    }

    protected override void TakeApart(LordEquipData piece, int place) => Gear.AncientEquipDecompose(place, piece.Idu!, null, true);

    protected override void ShowWays(LordEquipData piece, Button upgrade, string strengthen)
    {
        // A grade equal to LastPlainGrade still counts as plain and leads to the advance view;
        // only a higher one leads to the star view.
        var isGrown = piece.AdvanceConfig.GetInt("grade") > GearRules.LastPlainGrade;
        upgrade.gameObject.GetWidget<Label>("Label").SetText(Localization.Get(isGrown ? "refineStarLevel" : "starLevelUp"));
        upgrade.SetListener(_ =>
        {
            UIMgr.instance.PlaySound("sound/Compose_2");
            UIForgeAncientEquip.Show(isGrown ? LordEquipViewType.Star : LordEquipViewType.Advance, piece);
        });
        upgrade.SetGuidePoint(CanAdvance(piece));
    }
}
