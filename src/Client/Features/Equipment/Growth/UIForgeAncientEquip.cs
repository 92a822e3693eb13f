/*
 * Adds the star and refine views to the forge screen of UIBaseForge, which handles the advance
 * view itself. The static Show checks the features and the piece before it opens the screen, and a
 * later change of tab goes through the same static IsOpen, so both ways in follow one set of
 * rules.
 */
namespace Crownmere;

/// <summary>One ancient piece in the smith's hands: it becomes a better one, gets stars, or is refined.</summary>
public sealed class UIForgeAncientEquip : UIBaseForge
{
    protected override UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    protected override (LordEquipViewType View, string Part)[] Views =>
        [(LordEquipViewType.Star, "InfoStar"), (LordEquipViewType.Refine, "InfoRefine")];

    public static void Show(LordEquipViewType type, LordEquipData equip_data)
    {
        if (!Features.CheckFeatureIsUnlock("FORGING"))
            Features.ShowUnlockTip("FORGING", true);
        else if (IsOpen(type, equip_data))
            Open("ForgeAncientEquipUI", type, equip_data);
    }

    public override void OnStart()
    {
        base.OnStart();
        // Reads m_view_type at the click, so one listener serves both views. The base hides this
        // button in the advance view.
        xButton("DetailBtn").SetListener(_ => UIRule.Show(-1,
            Localization.Get(m_view_type == LordEquipViewType.Star ? "temperingRule3" : "temperingAn2"), "word_ruleDescription"));
    }

    protected override bool IsOpen(LordEquipViewType view) => IsOpen(view, m_equip_data);

    /// <summary>
    /// The base calls this only for views other than Advance, so whatever isn't Star here is
    /// Refine.
    /// </summary>
    protected override void ShowView()
    {
        var type = EquipController.GetEquipTypeEnum(m_equip_data.Id);
        if (m_view_type == LordEquipViewType.Star)
            xWidget<XStarEquip>("InfoStar").Show(m_equip_data, type);
        else
            xWidget<XRefineEquip>("InfoRefine").Show(m_equip_data, type);
    }

    static bool IsOpen(LordEquipViewType view, LordEquipData piece)
    {
        // Advancing depends on the piece alone, which must have a next one; the other views depend
        // on the REFINE feature alone.
        if (view == LordEquipViewType.Advance)
            return CanAdvance(piece);
        var isOpen = Features.CheckFeatureIsUnlock("REFINE");
        if (!isOpen)
            Features.ShowUnlockTip("REFINE", true);
        return isOpen;
    }
}
