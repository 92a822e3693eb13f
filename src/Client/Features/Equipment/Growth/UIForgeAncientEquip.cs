namespace Crownmere;

/// <summary>One ancient piece in the smith's hands: it becomes a better one, gets stars, or is refined.</summary>
public sealed class UIForgeAncientEquip : XUI
{
    LordEquipViewType m_view_type;
    LordEquipData m_equip_data;

    public UIForgeAncientEquip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    public static void Show(LordEquipViewType type, LordEquipData equip_data)
    {
        if (!Features.CheckFeatureIsUnlock("FORGING"))
            Features.ShowUnlockTip("FORGING", true);
        else if (IsOpen(type, equip_data))
            UIMgr.instance.ShowUI("ForgeAncientEquipUI",
                JsonTree.Create("type", type, "equip_data", equip_data, "id", equip_data.NextLvEquipId, "idu", equip_data.Idu));
    }

    public override void OnStart()
    {
        base.OnStart();
        Tabs.SetListener(OnToggle);
        xButton("DetailBtn").SetListener(_ => UIRule.Show(-1,
            Localization.Get(m_view_type == LordEquipViewType.Star ? "temperingRule3" : "temperingAn2"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_view_type = e.ps.GetEnum<LordEquipViewType>("type");
        m_equip_data = (LordEquipData)e.ps["equip_data"]!;
        Tabs.SetTab($"{(int)m_view_type}", false);
        UpdateUI();
    }

    /// <summary>Whether a piece allows a view; the player is told why not.</summary>
    static bool IsOpen(LordEquipViewType view, LordEquipData piece)
    {
        if (view != LordEquipViewType.Advance)
        {
            var isOpen = Features.CheckFeatureIsUnlock("REFINE");
            if (!isOpen)
                Features.ShowUnlockTip("REFINE", true);
            return isOpen;
        }
        if (piece.NextLvEquipId == "")
            UIMgr.instance.ShowMessage("castle_tipsB3");
        return piece.NextLvEquipId != "";
    }

    void OnToggle()
    {
        var wanted = (LordEquipViewType)int.Parse(Tabs.currentTab!.gameObject.Name);
        if (IsOpen(wanted, m_equip_data))
            m_view_type = wanted;
        else
            Tabs.SetTab($"{(int)m_view_type}", false);
        UpdateUI();
    }

    void UpdateUI()
    {
        foreach (var (view, part) in new[]
        {
            (LordEquipViewType.Advance, "InfoAdvacne"), (LordEquipViewType.Star, "InfoStar"),
            (LordEquipViewType.Refine, "InfoRefine"), // sic
        })
            xSubObject(part).SetActive(view == m_view_type);
        xSubObject("DetailBtn").SetActive(m_view_type != LordEquipViewType.Advance);
        var type = EquipController.GetEquipTypeEnum(m_equip_data.Id);
        switch (m_view_type)
        {
            case LordEquipViewType.Star:
                xWidget<XStarEquip>("InfoStar").Show(m_equip_data, type);
                break;
            case LordEquipViewType.Refine:
                xWidget<XRefineEquip>("InfoRefine").Show(m_equip_data, type);
                break;
            default:
                var forge = xWidget<XForgeEquip>("InfoAdvacne"); // sic
                forge.Init(m_equip_data.NextLvEquipId, m_equip_data.Idu ?? "", type, () => CloseUI());
                forge.UpdateUI(true);
                break;
        }
    }
}
