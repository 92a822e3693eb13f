/*
 * Opens the forging window for one piece and hosts the panel that does the work. ShowForge is
 * given the kind to be made, whereas ShowAdvance is given the kind that the lord has and looks up
 * the next of its line. Both end in Open, and OnShow hands the parameters on to XForgeEquip.
 */
namespace Crownmere;

/// <summary>The smith makes a piece of the lord's equipment, or a better one out of it.</summary>
public sealed class UIForgeEquip : XUI
{
    public UIForgeEquip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// An empty id is dropped without a word, before IsOpen could show its message.
    /// </summary>
    public static void ShowForge(string id, string open_from, EquipController.EquipTypeEnum equip_type)
    {
        if (id != "" && IsOpen())
            Open(id, "", open_from, equip_type);
    }

    public static void ShowAdvance(LordEquipData equip, string open_from, EquipController.EquipTypeEnum equip_type) =>
        ShowAdvance(equip.Id, equip.Idu ?? "", open_from, equip_type);

    /// <param name="id">The kind of a piece, which shall become the next of its line.</param>
    /// <param name="idu">The piece.</param>
    public static void ShowAdvance(string id, string idu, string open_from, EquipController.EquipTypeEnum equip_type)
    {
        if (!IsOpen())
            return;
        // A missing row and an empty link both become "", the end of the line. A missing building
        // is reported before that.
        var next = EquipController.AdvanceRow(id)?.GetString("advance_eq_id") ?? "";
        if (City.GetBuildIduById(EnumBuildName.Blacksmith) == "")
            UIMgr.instance.ShowMessage("msg_forging_tips1");
        else if (next == "")
            UIMgr.instance.ShowMessage("castle_tipsB3");
        else
            Open(next, idu, open_from, equip_type);
    }

    public override void OnStart() => RefreshOn("update_buff");

    public override void OnShow(XEvent e)
    {
        var panel = xWidget<XForgeEquip>("panel");
        // Set before UpdateUI, which passes it on to the progress bar.
        panel.Hurried = WhileOpen(_ => CloseUI());
        panel.Init(e.ps.GetString("id"), e.ps.GetString("idu"),
            e.ps.GetEnum("equip_type", EquipController.EquipTypeEnum.General), () => CloseUI());
        // Needs Init first, as the panel draws nothing without an id. The way is filled here only;
        // Refresh leaves it alone.
        panel.UpdateUI(true);
    }

    /// <summary>The smith works faster or more slowly now.</summary>
    protected override void Refresh() => xWidget<XForgeEquip>("panel").UpdateUI(false);

    /// <summary>
    /// Tells the player the reason itself, so callers simply stop on false.
    /// </summary>
    static bool IsOpen()
    {
        var isOpen = Features.CheckFeatureIsUnlock(EnumBuildName.Blacksmith);
        if (!isOpen)
            UIMgr.instance.ShowMessage(Features.GetUnlockTip(EnumBuildName.Blacksmith));
        return isOpen;
    }

    static void Open(string id, string idu, string open_from, EquipController.EquipTypeEnum equip_type) =>
        UIMgr.instance.ShowUI("ForgeEquipUI", JsonTree.Create("id", id, "idu", idu, "open_from", open_from, "equip_type", equip_type));
}
