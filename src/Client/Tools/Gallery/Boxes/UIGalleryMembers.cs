/*
 * Fills a gallery page with sample membership offers, a yearly panel and one reward panel for each
 * level. OnStart does it all in one pass from the two tables and a few fixed values.
 */
namespace Crownmere;

/// <summary>Shows what members of the Ambermark are offered: single things, a year, and each level.</summary>
public sealed class UIGalleryMembers : XUI
{
    static readonly (string Item, int Count, bool IsMember)[] s_offers = [("SPDA4", 5, true), ("EN1", 3, true), ("TRUCE_1", 1, false)];

    /// <summary>
    /// Each row is one level's rewards, as item and count in turn: the first gives 4 of RW3 and 5
    /// of SPDA3. Row 0 becomes ambermark_level_1, so a new row adds a level without further
    /// changes.
    /// </summary>
    static readonly string[][] s_levels = [["RW3", "4", "SPDA3", "5"], ["RG3", "4", "SPDA4", "3", "EN1", "1"],
        ["RG4", "2", "SPDA5", "1", "EN2", "1", "EXP3", "8"]];

    public override void OnStart()
    {
        xWidget<XList>("offers").Fill(s_offers, static (cell, offer) =>
        {
            var panel = cell.GetComponent<XAmbermarkPanel>()!;
            panel.vip = offer.IsMember;
            panel.SetItem(offer.Item, offer.Count);
        });
        var year = xWidget<XAmbermarkPanel>("whole");
        year.payPage = "http://localhost/";
        year.yearInfo = JsonTree.Create("rewards", new List<string> { "SPDA5", "2", "EN2", "3", "RG4", "5", "TRUCE_2", "1" });
        year.SetYearItem(openYear: false);
        xWidget<XList>("levels").Fill([.. Enumerable.Range(0, s_levels.Length)],
            static (cell, level) => cell.GetComponent<XAmbermarkRewardPanel>()!.info =
            JsonTree.Create("level", $"ambermark_level_{level + 1}", "reward", s_levels[level].ToList()));
    }
}
