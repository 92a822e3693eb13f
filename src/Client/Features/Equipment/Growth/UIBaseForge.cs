namespace Crownmere;

/// <summary>One piece of equipment in the smith's hands, with a tab for each thing that he can do to it; he can always better it.</summary>
public abstract class UIBaseForge : XUI
{
    protected LordEquipViewType m_view_type;
    protected LordEquipData m_equip_data;

    protected UIBaseForge() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected abstract UIToggleEx Tabs { get; }

    protected LordEquipViewType Wanted => (LordEquipViewType)int.Parse(Tabs.currentTab!.gameObject.Name);

    /// <summary>The other views, with the part of the layout that shows each.</summary>
    protected abstract (LordEquipViewType View, string Part)[] Views { get; }

    public override void OnStart() => Tabs.SetListener(OnToggle);

    public override void OnShow(XEvent e)
    {
        m_view_type = e.ps.GetEnum<LordEquipViewType>("type");
        m_equip_data = (LordEquipData)e.ps["equip_data"]!;
        Tabs.SetTab($"{(int)m_view_type}", false);
        UpdateUI();
    }

    protected static void Open(string screen, LordEquipViewType type, LordEquipData equip_data) => UIMgr.instance.ShowUI(screen,
        JsonTree.Create("type", type, "equip_data", equip_data, "id", equip_data.NextLvEquipId, "idu", equip_data.Idu));

    /// <summary>Whether a piece can become a better one; the player is told if not.</summary>
    protected static bool CanAdvance(LordEquipData piece)
    {
        if (piece.NextLvEquipId == "")
            UIMgr.instance.ShowMessage("castle_tipsB3");
        return piece.NextLvEquipId != "";
    }

    protected virtual void OnToggle()
    {
        if (IsOpen(Wanted))
            m_view_type = Wanted;
        else
            Tabs.SetTab($"{(int)m_view_type}", false);
        UpdateUI();
    }

    /// <summary>Whether the piece allows a view; the player is told why not.</summary>
    protected abstract bool IsOpen(LordEquipViewType view);

    /// <summary>Fills the chosen one of <see cref="Views"/>.</summary>
    protected abstract void ShowView();

    void UpdateUI()
    {
        var isAdvance = m_view_type == LordEquipViewType.Advance;
        xSubObject("InfoAdvacne").SetActive(isAdvance); // sic
        foreach (var (view, part) in Views)
            xSubObject(part).SetActive(view == m_view_type);
        xSubObject("DetailBtn").SetActive(!isAdvance);
        if (!isAdvance)
        {
            ShowView();
            return;
        }
        var forge = xWidget<XForgeEquip>("InfoAdvacne"); // sic
        forge.Init(m_equip_data.NextLvEquipId, m_equip_data.Idu ?? "", EquipController.GetEquipTypeEnum(m_equip_data.Id), () => CloseUI());
        forge.UpdateUI(true);
    }
}
