/*
 * Fills the store page and shares m_list, m_select and the panel with the imprint page. OpenStock
 * starts it with the full list; each click on a filter, and each Refresh while the page is open,
 * runs ShowStock again. Stock gathers the entries, ShowStock draws them, and UpdateImprintSelect
 * then shows the chosen one.
 */
namespace Crownmere;

/// <remarks>The store: all imprints and materials that the player has, or only those of one kind.</remarks>
public sealed partial class UIDragonImprint
{
    /// <summary>
    /// Positions start at 1, so these two can't be taken for one.
    /// </summary>
    const int All = 0, Materials = -1;

    /// <summary>The position whose imprints show, or one of the two above.</summary>
    int m_filter;

    void OpenStock()
    {
        m_filter = All;
        m_select = 0;
        ShowStock();
    }

    void ShowStock()
    {
        xWidget<XList>("filter").Fill([All, Materials, .. Enumerable.Range(1, ImprintName.Places)], (cell, kind) =>
        {
            cell.GetWidget<Label>("text").SetTextKey(kind switch { All => "word_all", Materials => "dragon_materials", _ => "" });
            cell.GetElement("icon").SetActive(kind > 0);
            if (kind > 0)
                cell.GetWidget<Sprite>("icon").SetSpriteName($"SEAL{kind}_2");
            cell.GetElement("selected").SetActive(kind == m_filter);
            cell.SetListener(_ =>
            {
                (m_filter, m_select) = (kind, 0);
                ShowStock();
            });
        });
        m_list = Stock();
        // Here the choice is kept by place: if 5 entries remain, place 7 becomes 4. An empty list
        // gives -1, which hides the panel.
        m_select = Math.Min(m_select, m_list.Count - 1);
        xWidget<XList>("stock").Fill(m_list.Index(), (cell, entry) =>
        {
            var (place, imprint) = entry;
            var box = cell.GetComponent<XZemViewBox>()!;
            if (imprint.Pos > 0)
                imprint.ShowIn(box);
            else
            {
                box.SetItem(imprint.Item, 1);
                box.SetTLLblText("");
                box.SetLblText(Bag.GetItemCount64(imprint.Item).ToString());
            }
            Choosable(cell, place);
        });
        UpdateImprintSelect();
    }

    /// <summary>Imprints come before materials, and what the dragon wears comes first.</summary>
    List<Imprint> Stock()
    {
        // Worn gives null for an empty place, and OfType drops it.
        var imprints = Enumerable.Range(1, ImprintName.Places).Select(Imprint.Worn).OfType<Imprint>().Concat(Imprint.Stored())
            .Where(imprint => m_filter == All || imprint.Pos == m_filter)
            .OrderByDescending(static imprint => imprint.IsWorn).ThenByDescending(static imprint => imprint.Grade)
            .ThenBy(static imprint => imprint.Pos).ThenByDescending(static imprint => imprint.Lv);
        // A filter above 0 names a position, so materials are left out; they show for All and for
        // Materials, as long as the bag holds some.
        var materials = m_filter > All ? []
            : Imprint.AllMaterials().Where(static item => Bag.GetItemCount64(item) > 0).Select(static item => new Imprint(item, 0));
        return [.. imprints, .. materials];
    }
}
