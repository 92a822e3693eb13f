namespace Crownmere;

/// <summary>Chooses a talent from all that the hero doesn't have.</summary>
public sealed class UIHeroTalentSelect : XUI
{
    string m_hero_id = "", m_target_slot = "";

    public UIHeroTalentSelect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The chosen talent; empty when there is none to choose.</summary>
    public string selected_id { get; set; } = "";

    public static void Show(string heroId, string slot) => UIMgr.instance.ShowUI("HeroTalentSelectUI", JsonTree.Create("heroId", heroId, "slot", slot));

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn_cancle").SetListener(_ => CloseUI()); // sic
        xButton("btn_ok").SetListener(_ =>
        {
            if (selected_id != "")
                Talents.SelectSlotTalent(m_hero_id, m_target_slot, selected_id, null);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_hero_id, m_target_slot, selected_id) = (e.ps.GetString("heroId"), e.ps.GetString("slot"), "");
        UpdateUI();
        xWidget<ScrollView>("DownInfo").ResetPosition();
    }

    public void UpdateUI()
    {
        var has = HeroTalentController.SlotsOf(m_hero_id).Select(slot => HeroTalentController.HeroTalentIdBySlot(m_hero_id, slot)).ToHashSet();
        var others = (ConfigManager.GetConfig("hero_gift_odds") ?? JsonTree.Empty).GetKeys().FindAll(talent => !has.Contains(talent));
        if (selected_id == "" && others.Count > 0)
            selected_id = others[0];
        xWidget<XList>("DownInfo").Fill(others, (cell, talent) =>
        {
            TalentCell.ShowSlot(cell, m_hero_id, m_target_slot, talent);
            cell.GetWidget<Label>("label_buff_value").SetText(TalentCell.Percent(HeroTalentController.HeroTalentBuffValueBySlot(m_hero_id, m_target_slot)));
            cell.GetElement("btn_refresh").SetActive(false);
            cell.GetElement("bg_selected").SetActive(talent == selected_id);
            cell.GetElement("state_unlock").SetListener(_ =>
            {
                selected_id = talent;
                UpdateUI();
            });
        });
    }
}
