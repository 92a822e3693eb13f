/*
 * Shows the piece a hero wears in one place, with its strength, its bonuses and buttons to take it
 * off, change it or improve it. Show packs hero and place into the event, and OnShow unpacks them
 * into the two fields. The button listeners read those fields when clicked, so they act on the
 * piece shown last.
 */
namespace Crownmere;

/// <summary>What a hero wears in a place: what it adds, and what can be done with it.</summary>
public sealed class UIEquipInfo : XUI
{
    string m_heroId = "";
    int m_pos;

    public UIEquipInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string hero_id, int slot) =>
        UIMgr.instance.ShowUI("EquipInfoUI", JsonTree.Create("hero_id", hero_id, "pos", slot));

    public override void OnStart()
    {
        xButton("TakeOffBtn").SetListener(_ => Heroes.DelEquip(m_heroId, m_pos, _ => CloseUI()));
        xButton("ChangeBtn").SetListener(_ => LeaveTo(UIEquipList.Show));
        xButton("EnhantBtn").SetListener(_ => LeaveTo(UIEnhanceEquip.Show));
    }

    public override void OnShow(XEvent e)
    {
        (m_heroId, m_pos) = (e.ps.GetString("hero_id"), e.ps.GetInt("pos"));
        // An empty place closes the window before anything is drawn, so the code below can count
        // on a piece.
        if (Heroes.GetHeroEquip(m_heroId, m_pos) is not { } equip)
        {
            CloseUI();
            return;
        }
        GearText.ShowHead(xSubObject("CurEquip"), Heroes.GetHeroByID(m_heroId)!, m_pos, equip);
        xLabel("power/value").SetText($"+{XUtil.ToFormatString(ZemItemController.GetEquipStrength(equip), 1)}");

        var values = ZemItemController.GetEquipCp(equip) ?? JsonTree.Empty;
        xWidget<XList>("ncpList").Fill(values.GetKeysArray(), (row, key) =>
        {
            row.GetWidget<Label>("name").SetTextKey(key);
            row.GetWidget<Label>("value").SetText("+" + PropertyFormatMgr.FormatPropValue(key, values.GetFloat(key)));
        });
        // At the highest level the button goes: level 9 of 10 still shows it, 10 of 10 doesn't.
        xSubObject("EnhantBtn").SetActive(HeroController.GetHeroEquipLv(equip) < HeroController.GetHeroEquipMaxLv(equip.GetString("id")));
        xSubObject("EnhantBtn").SetGuidePoint(Guide.IsNeedHandle($"strength_hero.{m_heroId}.strength.{m_pos}"));
    }

    void LeaveTo(Action<string, int> show)
    {
        show(m_heroId, m_pos);
        CloseUI();
    }
}
