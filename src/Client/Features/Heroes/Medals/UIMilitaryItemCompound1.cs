/*
 * Adds the item's sources below the head that the base class draws, and fills both again when bag
 * or score change.
 */
namespace Crownmere;

/// <summary>Tells where a material comes from.</summary>
public sealed class UIMilitaryItemCompound1 : MilitaryItemScreen
{
    public static void Show(string hero_Id, string itemId, int position) => Show("MilitaryItemCompoundUI1", hero_Id, itemId, position);

    protected override void Refresh()
    {
        base.Refresh();
        MilitaryItem.ShowSource(xSubObject("source"), itemId);
    }
}
