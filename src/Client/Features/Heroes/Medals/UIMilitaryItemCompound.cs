/*
 * Shows how an item is made, or where it is found if it can't be made. Refresh chooses between the
 * two views, and the base class has it follow the bag and the score. Follow opens the next screen
 * for a tapped material.
 */
namespace Crownmere;

/// <summary>Makes an item for heroes out of others. A click on a material leads to where that comes from.</summary>
public sealed class UIMilitaryItemCompound : MilitaryItemScreen
{
    public static void Show(string hero_Id, string itemId, int position) => Show("MilitaryItemCompoundUI", hero_Id, itemId, position);

    public override void OnStart()
    {
        base.OnStart();
        xButton("CompoundBtn").SetListener(_ => Heroes.MilitaryCombine(itemId, 1,
            static _ => UIMgr.instance.ShowMessage("word_successfulS")));
    }

    /// <summary>
    /// Closing this screen also takes along the two related screens that may still be open.
    /// </summary>
    public override void OnClose(XEvent e)
    {
        UIMgr.instance.CloseUI("MilitaryItemInlayUI");
        UIMgr.instance.CloseUI("MilitaryItemCompoundUI1");
    }

    protected override void Refresh()
    {
        base.Refresh();
        var isMade = MilitaryItem.IsMade(itemId);
        var materials = MilitaryItem.Materials(itemId);
        var gold = MilitaryItem.Recipe(itemId).GetInt("need_gold");
        foreach (var part in (ReadOnlySpan<string>)["list", "price", "CompoundBtn"])
            xSubObject(part).SetActive(isMade);
        xSubObject("source").SetActive(!isMade);
        // The list, price and button are hidden in this case, so filling them is skipped.
        if (!isMade)
        {
            MilitaryItem.ShowSource(xSubObject("source"), itemId);
            return;
        }
        xWidget<XList>("list").Fill(materials.GetKeys(), (box, id) =>
        {
            box.GetComponent<XZemViewBox>()!.SetSuitPart(id, materials.GetInt(id), Bag.GetItemCount(id));
            box.SetListener(_ => Follow(id));
        });
        xWidget<Cost>("price").Show("G", gold);
        // Having exactly the price is enough: with need_gold 500, 500 owned enables the button if
        // the materials suffice too.
        xButton("CompoundBtn").IsEnabled = Bag.HasAll(materials)
            && Cost.Owned("G") >= gold;
    }

    void Follow(string material)
    {
        // A material with materials of its own opens this same screen for itself; one without gets
        // the plain source screen.
        if (MilitaryItem.Materials(material).IsEmpty())
            UIMilitaryItemCompound1.Show(hero_Id, material, position);
        else
            Show(hero_Id, material, position);
    }
}
