namespace Crownmere;

/// <summary>How likely each box of the jungle is: from a party, and from others that are fused.</summary>
public sealed class UIProbability : XUI
{
    public UIProbability() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("ProbabilityUI");

    public override void OnShow(XEvent e) => UpdateUI();

    void UpdateUI()
    {
        var (explored, fused) = (new List<Line>(), new List<Line>());
        foreach (var (id, row) in ConfigManager.GetTable("jungle_lottery").Rows)
        {
            explored.Add(new("", id, row.GetDouble("explore_odds")));
            var made = row.GetTree("exchange");
            fused.AddRange(made.GetKeys().Select(box => new Line(id, box, made.GetDouble(box) / 100)));
        }
        Fill("Explored", "exploreOne", explored);
        Fill("Fused", "fusionOne", fused);
    }

    void Fill(string list, string prefix, List<Line> lines) => xWidget<XList>(list).Fill(
        lines.Where(static line => line.Chance > 0 && ZemItemController.GetItemCfg(line.Box) is { Count: > 0 }), (cell, line) =>
        {
            var (box, from) = (ZemItemController.GetItemName(line.Box), ZemItemController.GetItemName(line.From));
            cell.GetWidget<Label>("Name").SetText(Localization.Get(prefix, box, from));
            cell.GetWidget<Label>("Chance").SetText(XUtil.ToFullPercent(line.Chance));
        });

    /// <summary>A box, how likely it is, and which boxes are fused for it.</summary>
    readonly record struct Line(string From, string Box, double Chance);
}
