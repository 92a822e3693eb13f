namespace Crownmere;

/// <summary>
/// One piece of the lord's equipment in the smith's hands: it becomes a better one, gets stronger, or hands its strength on.
/// </summary>
public sealed class UILordEquipOperation : XUI
{
    LordEquipViewType m_view_type;
    LordEquipData m_equip_data;

    public UILordEquipOperation() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("ContainerToggle");

    /// <summary>
    /// Opens the view that a piece allows: what can't become better gets stronger, and what can't do that hands its strength on.
    /// </summary>
    public static void Show(LordEquipViewType type, LordEquipData equip_data)
    {
        var next = equip_data.NextLvEquipId;
        if (type == LordEquipViewType.Strength || type == LordEquipViewType.Advance && next == "")
        {
            if (!CanGrow(equip_data))
            {
                UIMgr.instance.ShowMessage("canntBeSt");
                return;
            }
            type = Features.CheckLordEquipUnlock() && !EquipController.IsMaxLv(equip_data)
                ? LordEquipViewType.Strength : LordEquipViewType.ChangeLv;
        }
        Open(type, equip_data, next);
    }

    public static void ShowAdvance(LordEquipData equip, string open_from)
    {
        if (!Features.CheckFeatureIsUnlock("FORGING"))
            Features.ShowUnlockTip("FORGING", true);
        else if (equip.NextLvEquipId == "")
            UIMgr.instance.ShowMessage("castle_tipsB3");
        else
            Open(LordEquipViewType.Advance, equip, equip.NextLvEquipId);
    }

    public static void ShowStrength(LordEquipData equip)
    {
        if (EquipController.IsMaxLv(equip))
            UIMgr.instance.ShowMessage("equipmentUpDesc3");
        else
            Show(LordEquipViewType.Strength, equip);
    }

    public override void OnStart()
    {
        base.OnStart();
        Tabs.SetListener(OnTab);
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0,
            Localization.Get(m_view_type == LordEquipViewType.Strength ? "eqiStrDesc" : "changeEqiDesc1"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_view_type = e.ps.GetEnum<LordEquipViewType>("type");
        m_equip_data = (LordEquipData)e.ps["equip_data"]!;
        Tabs.SetTab($"{(int)m_view_type}", false);
        UpdateUI();
    }

    static bool CanGrow(LordEquipData equip) => EquipController.KindRow(equip.EquipKind).GetInt("upgrade") != 0;

    static void Open(LordEquipViewType type, LordEquipData equip, string next) =>
        UIMgr.instance.ShowUI("LordEquipOperationUI", JsonTree.Create("type", type, "equip_data", equip, "id", next, "idu", equip.Idu));

    void OnTab()
    {
        var wanted = (LordEquipViewType)int.Parse(Tabs.currentTab!.gameObject.Name);
        if (wanted == LordEquipViewType.Strength)
            UIMgr.instance.PlaySound("sound/Compose_3");
        if (IsOpen(wanted))
            m_view_type = wanted;
        else
            Tabs.SetTab($"{(int)m_view_type}", false);
        UpdateUI();
    }

    /// <summary>Whether a piece allows a view; the player is told why not.</summary>
    bool IsOpen(LordEquipViewType view)
    {
        var refusal = view switch
        {
            LordEquipViewType.Advance => m_equip_data.NextLvEquipId == "" ? "castle_tipsB3" : "",
            LordEquipViewType.Strength => !CanGrow(m_equip_data) ? "canntBeSt"
                : EquipController.IsMaxLv(m_equip_data) ? "equipmentUpDesc3" : "",
            _ => CanGrow(m_equip_data) ? "" : "canntBeTr",
        };
        if (refusal != "")
            UIMgr.instance.ShowMessage(refusal);
        return refusal == "" && (view != LordEquipViewType.Strength || Features.CheckLordEquipUnlock());
    }

    void UpdateUI()
    {
        foreach (var (view, part) in new[]
        {
            (LordEquipViewType.Advance, "InfoAdvacne"), (LordEquipViewType.Strength, "InfoStrength"),
            (LordEquipViewType.ChangeLv, "InfoChange"), // sic
        })
            xSubObject(part).SetActive(view == m_view_type);
        xSubObject("DetailBtn").SetActive(m_view_type != LordEquipViewType.Advance);
        switch (m_view_type)
        {
            case LordEquipViewType.Advance:
                var forge = xWidget<XForgeEquip>("InfoAdvacne"); // sic
                forge.Init(m_equip_data.NextLvEquipId, m_equip_data.Idu ?? "", EquipController.GetEquipTypeEnum(m_equip_data.Id),
                    () => CloseUI());
                forge.UpdateUI(true);
                break;
            case LordEquipViewType.Strength:
                xWidget<XLordEquipStrengthen>("InfoStrength").Show(m_equip_data);
                break;
            case LordEquipViewType.ChangeLv:
                xWidget<XLordEquipLvChange>("InfoChange").Show(m_equip_data);
                break;
        }
    }
}
