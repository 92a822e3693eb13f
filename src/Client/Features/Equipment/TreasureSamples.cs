/*
 * Maps names to actions that open screens with fixed arguments. A word after a screen's name marks
 * a second sample of the same screen with other arguments.
 */
namespace Crownmere;

/// <summary>Gems, suits and the treasury.</summary>
sealed class TreasureSamples : ISamples
{
    /// <summary>
    /// Each read builds a new dictionary, and nothing opens until an action is run. The count of 14
    /// is passed in without a look at the bag, and shows 3 possible fusions.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["GemEquipListUI"] = static () => UIGemEquipList.Show("SetBtn"),
        ["GemEquipListUI gems"] = static () => UIGemEquipList.Show("SyntBtn"),
        ["GemSetBagUI"] = static () => UIGemSetBag.Show(Gear.GetSingleLordEquipOn(ELordEquipType.ARMOR).Idu!),
        ["GemComposeUI"] = static () => UIGemCompose.Show("GEM1_3"),
        ["BuyGemBoxUI"] = static () => UIBuyGemBox.Show(),
        ["LordSuitUI"] = static () => UILordSuit.Show(),
        ["LordSuitPartUI"] = static () => UILordSuitPart.Show("S1", "lord_suit_1"),
        ["LordSuitPartUI begun"] = static () => UILordSuitPart.Show("S2", "lord_suit_2"),
        ["EquipSuitEffectUI"] = static () => UIEquipSuitEffect.Show(),
        ["TreasureUI"] = static () => UITreasure.Show(null),
        ["SynthesisUI"] = static () => UISynthesis.Show("CSL1_3", 14),
    };
}
