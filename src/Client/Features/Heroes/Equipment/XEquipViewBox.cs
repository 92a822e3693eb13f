namespace Crownmere;

/// <summary>A place where a hero can wear something. A click leads to the piece, or to what would fit there.</summary>
public sealed class XEquipViewBox : XZemViewBox
{
    JsonTree m_hero = JsonTree.Empty;

    int m_slot;

    /// <param name="red_point">Tells when the piece could learn.</param>
    public void SetHeroAndSlot(JsonTree hero, int slot, bool red_point)
    {
        (m_hero, m_slot, showTip) = (hero, slot, false);
        var equip = HeroController.GetHeroEquip(hero, slot);
        if (equip is null)
            Clear();
        else
        {
            SetItem(equip);
            SetStar(HeroController.GetHeroEquipLv(equip));
        }
        gameObject.SetListener(_ => Open());

        var id = hero.GetString("id");
        var canWear = Guide.IsSet($"hero.{id}.equip.{slot}");
        var canLearn = Guide.IsNeedHandle($"strength_hero.{id}.strength.{slot}");
        var add = gameObject.GetElement("add");
        add.SetActive(equip is null);
        add.GetComponent<Widget>().SetGrey(!canWear);
        SetRedPoint(red_point && canLearn);
    }

    void Open()
    {
        var id = m_hero.GetString("id");
        if (Heroes.GetHeroEquip(id, m_slot) is null)
            UIEquipList.Show(id, m_slot);
        else
            UIEquipInfo.Show(id, m_slot);
    }
}
