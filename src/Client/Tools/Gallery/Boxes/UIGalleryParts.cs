/*
 * Fills a gallery page with prices, amounts, before-and-after rows, a switch and an empty list,
 * all from fixed sample data. OnStart sets everything up; only the switch's answer and the list of
 * letters change later, through their callbacks.
 */
namespace Crownmere;

/// <summary>Shows the common parts with things to try.</summary>
public sealed class UIGalleryParts : XUI
{
    static readonly (string Id, long Amount)[] s_prices = [("D", 20), ("G", 1_200_000), ("W", 255), ("R", 90_000), ("EN1", 2)];

    /// <summary>
    /// Covers a gain, no change, a loss, and a fall that is good: seconds going from 50 to 40 count
    /// as better because LessIsBetter is set.
    /// </summary>
    static readonly (string Icon, string Name, double Before, double After, bool LessIsBetter)[] s_changes =
    [
        ("icon_SwordCross@Steel", "Power", 1900, 2595, false), ("icon_AccountGroup@Copper", "Marches", 3, 3, false),
        ("icon_Shield@Water", "Defence", 18, 10, false), ("icon_TimerSand@Wood", "Seconds", 50, 40, true),
    ];

    public override void OnStart()
    {
        xWidget<Costs>("costs").Show(s_prices);
        xWidget<Cost>("one").Show("HEP", 100);
        xWidget<Cost>("two").Show("M", 0);
        foreach (var name in (ReadOnlySpan<string>)["wood", "coins"])
            xWidget<Amount>(name).ShowOwned();
        xWidget<Amount>("chests").Show(3, "+");
        xWidget<XList>("changes").Fill(s_changes, static (row, change) =>
        {
            row.GetWidget<Sprite>("icon").SetSpriteName(change.Icon);
            row.GetComponent<Change>()!.Show(change.Name, change.Before, change.After,
                static n => XUtil.ToFormatString((long)n, 1), change.LessIsBetter);
        });
        var answer = xLabel("answer");
        xWidget<Switch>("ask").SetListener(on => answer.SetText(on ? "Every time" : "Never"));
        // "letters" stays empty until this callback gives it its one row. GallerySamples declares
        // that empty list as meant, so both must keep the same name.
        xWidget<EmptyState>("none").SetNext(() =>
            xWidget<XList>("letters").Fill([("W", 1L)], static (at, one) => at.GetComponent<Amount>()!.Show(one.Item1, one.Item2)));
    }
}
