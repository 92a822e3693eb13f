/*
 * Fills lists of several kinds with sample goods, all in OnStart. The slots can grow and shrink by
 * button, the others are filled once, and the long list asks its callback for the content of a row
 * by index.
 */
namespace Crownmere;

/// <summary>Lists at work.</summary>
public sealed class UIGalleryLists : XUI
{
    static readonly string[] s_goods = ["item_speedup", "item_chest_steel", "item_sack_food", "item_book_stars", "item_crystal_sun"];

    XList m_slots = null!;

    public override void OnStart()
    {
        m_slots = xWidget<XList>("slots");
        m_slots.Generate();
        // The count is read after the new slot was added, so a fifth slot shows s_goods[0] and a
        // sixth s_goods[1]. When no slot comes back, no picture is set.
        xButton("add").SetListener(_ =>
            m_slots.AddElementTween(0.2f)?.gameObject.GetWidget<Sprite>("Icon").SetSpriteName(s_goods[m_slots.count % s_goods.Length]));
        xButton("remove").SetListener(_ => m_slots.RemoveElement(1));
        xWidget<XArcList>("arc").Fill(s_goods, static (slot, name) => slot.GetWidget<Sprite>("Icon").SetSpriteName(name));
        xWidget<XSoldierSquare>("ranks").Adjust();
        xWidget<XList>("trees").Fill(["First army", "Second army", "Garrison"],
            static (row, name) => row.GetWidget<Label>("name").SetText(name));
        var many = xWidget<XScrollList>("many");
        // Fills a row from its index alone: index 5 becomes "Parcel 6" with the first picture
        // again. It is set before Resize, so that rows can be filled from the start.
        many.SetUpdateItemCallback(static (index, row, _) =>
        {
            row.GetWidget<Label>("name").SetText($"Parcel {index + 1:N0}");
            row.GetWidget<Sprite>("Icon").SetSpriteName(s_goods[index % s_goods.Length]);
        });
        many.Resize(10_000);
    }
}
