/*
 * Adds the strengthening and level exchange views to the forge screen of UIBaseForge. The static
 * methods decide which view a piece may open with, and may turn one request into another; once the
 * screen is open, IsOpen judges each change of tab and refuses instead of choosing another view.
 * Both rest on CanGrow, which asks the piece's kind whether it can be upgraded.
 */
namespace Crownmere;

/// <summary>
/// One piece of the lord's equipment in the smith's hands: it becomes a better one, gets stronger, or hands its strength on.
/// </summary>
public sealed class UILordEquipOperation : UIBaseForge
{
    const string Screen = "LordEquipOperationUI";

    protected override UIToggleEx Tabs => xWidget<UIToggleEx>("ContainerToggle");

    protected override (LordEquipViewType View, string Part)[] Views =>
        [(LordEquipViewType.Strength, "InfoStrength"), (LordEquipViewType.ChangeLv, "InfoChange")];

    /// <summary>
    /// Opens the view that a piece allows: what can't become better gets stronger, and what can't do that hands its strength on.
    /// </summary>
    public static void Show(LordEquipViewType type, LordEquipData equip_data)
    {
        // A piece asked to advance that has no next one is treated as if strength had been asked
        // for. If it is at its highest level, or strengthening is still locked, it lands in
        // ChangeLv. A request for ChangeLv itself, or for Advance with a next piece, passes
        // through unchanged.
        if (type == LordEquipViewType.Strength || type == LordEquipViewType.Advance && equip_data.NextLvEquipId == "")
        {
            if (!CanGrow(equip_data))
            {
                UIMgr.instance.ShowMessage("canntBeSt");
                return;
            }
            type = Features.CheckLordEquipUnlock() && !EquipController.IsMaxLv(equip_data)
                ? LordEquipViewType.Strength : LordEquipViewType.ChangeLv;
        }
        Open(Screen, type, equip_data);
    }

    public static void ShowAdvance(LordEquipData equip, string open_from)
    {
        if (!Features.CheckFeatureIsUnlock("FORGING"))
            Features.ShowUnlockTip("FORGING", true);
        else if (CanAdvance(equip))
            Open(Screen, LordEquipViewType.Advance, equip);
    }

    public static void ShowStrength(LordEquipData equip)
    {
        // Checked here because Show wouldn't refuse a piece at its highest level, but would open
        // ChangeLv for it.
        if (EquipController.IsMaxLv(equip))
            UIMgr.instance.ShowMessage("equipmentUpDesc3");
        else
            Show(LordEquipViewType.Strength, equip);
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0,
            Localization.Get(m_view_type == LordEquipViewType.Strength ? "eqiStrDesc" : "changeEqiDesc1"), "word_ruleDescription"));
    }

    protected override void OnToggle()
    {
        // Comes before the base judges the tab, so the sound is heard even when the view is
        // refused.
        if (Wanted == LordEquipViewType.Strength)
            UIMgr.instance.PlaySound("sound/Compose_3");
        base.OnToggle();
    }

    protected override bool IsOpen(LordEquipViewType view)
    {
        if (view == LordEquipViewType.Advance)
            return CanAdvance(m_equip_data);
        var isStrength = view == LordEquipViewType.Strength;
        // The kind is asked first, so a piece that can't be upgraded gets that reason even at its
        // highest level. The highest level bars only Strength: such a piece can still exchange its
        // level.
        var refusal = !CanGrow(m_equip_data) ? isStrength ? "canntBeSt" : "canntBeTr"
            : isStrength && EquipController.IsMaxLv(m_equip_data) ? "equipmentUpDesc3" : "";
        if (refusal != "")
            UIMgr.instance.ShowMessage(refusal);
        return refusal == "" && (!isStrength || Features.CheckLordEquipUnlock());
    }

    protected override void ShowView()
    {
        if (m_view_type == LordEquipViewType.Strength)
            xWidget<XLordEquipStrengthen>("InfoStrength").Show(m_equip_data);
        else
            xWidget<XLordEquipLvChange>("InfoChange").Show(m_equip_data);
    }

    static bool CanGrow(LordEquipData equip) => EquipController.KindRow(equip.EquipKind).GetInt("upgrade") != 0;
}
