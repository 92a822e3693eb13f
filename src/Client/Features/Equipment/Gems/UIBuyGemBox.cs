/*
 * Sells several kinds of gem boxes in one request. The choice is kept only in the sliders, as a
 * share of each box's limit; Count turns it into whole boxes, and Refresh derives labels, buttons
 * and total from that. Row numbers double as indexes into s_boxes, so the list must be filled in
 * that order.
 */
namespace Crownmere;

/// <summary>Sells boxes of gems: several kinds in one purchase.</summary>
public sealed class UIBuyGemBox : XUI
{
    static readonly string[] s_boxes = ["GEM_BOX1", "GEM_BOX2", "GEM_BOX3"];

    public UIBuyGemBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XList Rows => xWidget<XList>("list");

    /// <summary>
    /// A sum of money, not of boxes: two at 50 and one at 120 make 220.
    /// </summary>
    int TotalNum => Enumerable.Range(0, Rows.count).Sum(row => Count(row) * Price(s_boxes[row]));

    public static void Show() => UIMgr.instance.ShowUI("BuyGemBoxUI", JsonTree.Empty);

    public override void OnStart()
    {
        xButton("BuyBtn").SetListener(_ => Buy());
        RefreshOn("user_info.score.D");
    }

    public override void OnShow(XEvent e)
    {
        // ShowBox adds a listener to each slider, so a row kept from an earlier showing would
        // gather them.
        Rows.Clear();
        Rows.Fill(s_boxes, ShowBox);
        OnDrag(0);
    }

    public void OnDrag(float value)
    {
        foreach (var row in Rows)
            Bar(row).Value = value;
        // Brings the texts up to date even if no slider has reported a change.
        Refresh();
    }

    protected override void Refresh()
    {
        for (var i = 0; i < Rows.count; i++)
        {
            var row = Rows[i];
            var count = Count(i);
            var most = Most(s_boxes[i]);
            row.GetWidget<Label>("ItemCount").SetText($"{Localization.Get("word_number")}: {count}/{most}");
            // Move checks no bounds itself; these two switches keep it between 0 and the limit.
            row.GetWidget<Button>("Add").IsEnabled = count < most;
            row.GetWidget<Button>("Reduce").IsEnabled = count > 0;
        }
        xWidget<Cost>("NeedResNum").Show("D", TotalNum);
        xSubObject("BuyBtn").SetPossible(TotalNum > 0);
    }

    static Slider Bar(Widget row) => row.GetWidget<Slider>("progress");

    static int Price(string box) => EquipController.GetItemSellPrice(box)?.GetInt("D_purchase") ?? 0;

    /// <summary>
    /// A box without a price row gets the limit 0, so its count stays 0.
    /// </summary>
    static int Most(string box) => EquipController.GetItemSellPrice(box)?.GetInt("D_num_limit") ?? 0;

    /// <summary>
    /// Rounding makes up for the small errors of stored fractions. Halves go to the even number:
    /// .25 of a limit of 10 is 2.5 and counts as 2.
    /// </summary>
    int Count(int row) => (int)MathF.Round(Bar(Rows[row]).Value * Most(s_boxes[row]), MidpointRounding.ToEven);

    void ShowBox(GameObject row, string box)
    {
        var place = Array.IndexOf(s_boxes, box);
        row.GetWidget<XZemViewBox>("vb").SetItem(box, 0);
        row.GetWidget<Label>("name").SetText(Localization.Get(EquipController.GetZemConfigItemName(box)));
        row.GetWidget<Amount>("price").Show("D", Price(box));
        row.GetWidget<Slider>("progress").OnChange.Add(_ => Refresh());
        row.GetElement("Add").SetListener(_ => Move(1));
        row.GetElement("Reduce").SetListener(_ => Move(-1));

        // The cast keeps the fraction: from 2 to 3 of 10 must give .3, where whole division would
        // give 0.
        void Move(int step) => Bar(Rows[place]).Value = (float)(Count(place) + step) / Most(box);
    }

    void Buy()
    {
        // Boxes that weren't chosen are sent too, with the count "0".
        var chosen = new JsonTree();
        for (var i = 0; i < Rows.count; i++)
            chosen[s_boxes[i]] = $"{Count(i)}";
        if (TotalNum == 0)
            UIMgr.instance.ShowMessage("gem_shop_nothing");
        else
            GemController.BuyGemBox(chosen, WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("word_PS");
                OnDrag(0);
            }));
    }
}
