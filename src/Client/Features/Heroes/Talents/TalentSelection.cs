/*
 * Lists the talents that a hero has in none of his slots and asks the controller to put the chosen
 * one into a given slot. Show passes hero and slot as arguments, OnShow stores them and clears the
 * last choice, and UpdateUI fills the list. A click on an entry just changes selected_id and draws
 * the list again; the request itself waits for btn_ok and the agreement to the price.
 */
namespace Crownmere;

/// <summary>Chooses a talent from all that somebody doesn't have.</summary>
public abstract class TalentSelection : XUI
{
    string m_hero_id = "", m_target_slot = "";

    protected TalentSelection() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The chosen talent; empty when there is none to choose.</summary>
    public string selected_id { get; set; } = "";

    protected abstract TalentController Owner { get; }

    public override void OnStart()
    {
        xButton("btn_cancle").SetListener(_ => CloseUI()); // sic
        xButton("btn_ok").SetListener(_ =>
        {
            if (selected_id != "")
                Agreement.To([("D", Owner.ChoicePrice)], () => Owner.SelectSlotTalent(m_hero_id, m_target_slot, selected_id, null));
            CloseUI();
        });
        // A new day brings new tries, and only who has none left may choose.
        RenewOn(CloseUI, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        (m_hero_id, m_target_slot, selected_id) = (e.ps.GetString("heroId"), e.ps.GetString("slot"), "");
        UpdateUI();
    }

    public static void Show(TalentController owner, string heroId, string slot) =>
        UIMgr.instance.ShowUI(owner.Screens.Choice, JsonTree.Create("heroId", heroId, "slot", slot));

    public void UpdateUI()
    {
        var others = GetTalentListCfg();
        // Only an empty choice falls back to the first talent, so drawing again after a click
        // keeps what the player picked.
        if (selected_id == "" && others.Count > 0)
            selected_id = others[0];
        xWidget<XList>("DownInfo").Fill(others, (cell, talent) =>
        {
            TalentCell.ShowSlot(cell, Owner, m_hero_id, m_target_slot, talent);
            // Each candidate is shown with the value that the target slot has now.
            cell.GetWidget<Label>("label_buff_value").SetText(TalentCell.Effect(Owner.GetTalentCfg(talent, m_hero_id),
                Owner.HeroTalentBuffValueBySlot(m_hero_id, m_target_slot)));
            cell.GetElement("btn_refresh").SetActive(false);
            cell.GetElement("bg_selected").SetActive(talent == selected_id);
            cell.GetElement("state_unlock").SetListener(_ =>
            {
                selected_id = talent;
                UpdateUI();
            });
        });
    }

    /// <summary>What there is to choose from.</summary>
    public List<string> GetTalentListCfg()
    {
        // The target slot's own talent is left out too: with CARTER in slot 1 and HUNTER in slot
        // 2, neither is offered for either slot.
        var has = Owner.SlotsOf(m_hero_id).Select(slot => Owner.HeroTalentIdBySlot(m_hero_id, slot)).ToHashSet();
        return ConfigManager.GetTable(Owner.Odds).GetKeys().FindAll(talent => !has.Contains(talent));
    }
}
