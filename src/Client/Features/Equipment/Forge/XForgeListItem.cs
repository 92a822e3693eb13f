namespace Crownmere;

/// <summary>A kind of equipment in the forge's lists: what it adds, whether the lord has it, and what he still needs for it.</summary>
public sealed class XForgeListItem : XUIBehaviour
{
    const int Missing = 1, Met = 2, Conditions = 4;

    public void SetEquip(LordEquipData equip)
    {
        xWidget<XZemViewBox>("vb").SetItem(equip.ItemCfg);
        UILordEquipBag.UpdateEquipAttr(equip, xWidget<XList>("prop"));
        var owned = Gear.CheckCanEquipForging(equip.Id);
        xSubObject("Condition").SetActive(owned == 0);
        xSubObject("foegeBtn").SetActive(owned == 0); // sic
        xLabel("label_isHave").SetText(owned switch
        {
            0 => "",
            1 => Localization.Get("wk_mount_1"),
            _ => $"{Tints.Better}{Localization.Get("own_better_equipement")}[-]", // sic
        });
        Compare(equip);
        xLabel("name").SetText(equip.LocalizationName + (owned == 0 ? "" : Place(equip)));
        if (owned == 0)
            OfferToForge(equip);
    }

    /// <returns>Whether nothing is missing.</returns>
    public static bool UpdateConditionState(GameObject conditionWg, List<int> state)
    {
        var isReady = !state.Contains(Missing);
        conditionWg.GetElement("dui").SetActive(isReady);
        for (var i = 1; i <= Conditions; i++)
        {
            var need = conditionWg.GetElement($"{i}");
            need.SetActive(!isReady && state[i - 1] != 0);
            need.GetElement("val").SetActive(state[i - 1] == Met);
        }
        return isReady;
    }

    /// <summary>An arrow tells whether it is better or worse than what the lord wears in its place.</summary>
    void Compare(LordEquipData equip)
    {
        var worn = WornFor(equip);
        var (isBetter, isWorse) = (equip > worn, worn > equip);
        xSubObject("better").SetActive(isBetter);
        xSubObject("worse").SetActive(isWorse);
    }

    void OfferToForge(LordEquipData equip)
    {
        foreach (var (material, i) in equip.AdvanceConfig.GetTree("need_item").Keys.Take(Conditions)
            .Select(static (id, i) => (id, i)))
            xWidget<Sprite>($"Condition/{i + 1}").SetSpriteName(ZemItemController.GetItemIcon(material));
        UpdateConditionState(xSubObject("Condition"), equip.GetConditionState());
        var set = EquipController.GetEquipTypeEnum(equip.Id);
        xButton("foegeBtn").SetListener(_ => UIForgeEquip.ShowForge(equip.Id, EnumBuildName.Blacksmith, set)); // sic
        xButton("foegeBtn").SetGuidePoint(equip.LastLvEquipId == "" // sic
            ? Gear.CheckEquipCanUpgrade(equip.Id, out _, EquipController.WithGold, false, false)
            : Gear.CheckEquipCanUpgrade(equip.LastLvEquipId, out _, EquipController.WithGold, true, false));
    }

    /// <summary>Whether the lord wears what he has of a kind, or keeps it in his bag.</summary>
    static string Place(LordEquipData equip)
    {
        var worn = WornFor(equip);
        return !worn.IsEmpty() && worn.EquipKind == equip.EquipKind
            && worn.AdvanceConfig.GetInt("grade") == equip.AdvanceConfig.GetInt("grade")
            ? $" {Tints.Better}({Localization.Get("gem_state_01")})[-]"
            : Gear.HasEquip(equip.Id) ? $" ({Localization.Get("gem_state_02")})" : "";
    }

    static LordEquipData WornFor(LordEquipData equip)
    {
        var place = (ELordEquipType)equip.AdvanceConfig.GetInt("pos");
        return EquipController.CheckIsAncientEq(equip.Id) ? Gear.GetSingleLordAncientEquipOn(place) : Gear.GetSingleLordEquipOn(place);
    }
}
