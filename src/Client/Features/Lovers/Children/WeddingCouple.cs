/*
 * Fills the labels and figures of both partners on a given screen, which must have the same
 * elements twice, under the prefixes "my" and "tar".
 */
using System.Globalization;

namespace Crownmere;

/// <summary>The two who marry, as both screens of a wedding show them.</summary>
static class WeddingCouple
{
    /// <param name="lord">The parent of the first one.</param>
    public static void Show(XUI screen, JsonTree child, string lord)
    {
        // Without a partner an empty tree stands in, so the reads below need no null checks.
        var partner = ChildSkills.PartnerOf(child) ?? JsonTree.Empty;
        screen.xLabel("dateLab").SetText(
            TimeMgr.instance.UnixTimeStampToDateTime(partner.GetInt("MarriageTime")).ToString("d", CultureInfo.CurrentCulture));
        screen.xLabel("powerLab").SetText($"{Localization.Get("word_fightingF")}: +{Lovers.GetCouplePower(child)}");
        Show("my", child, lord);
        // The partner's tree carries its parent's name, while the first one's has to be passed in.
        Show("tar", partner, partner.GetString("parentName"));

        void Show(string side, JsonTree one, string parent)
        {
            screen.xLabel(side + "Lord").SetText(Markup.Escape(parent));
            screen.xLabel(side + "ChildName").SetText(Markup.Escape(one.GetString("OffspringName")));
            screen.xLabel(side + "Effect").SetText(LoverController.GetChildSKillString(one));
            screen.xWidget<XModelPreviewer>(side + "Figure").PreviewModel(LoverController.FigureOfChild(one), 1);
        }
    }
}
