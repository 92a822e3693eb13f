/*
 * Fills a list from the trees of the lottery_heroevent table, with a percentage for the odds of
 * every row. The quality that UIHeroExpedition works out from the expedition's data and the row
 * decides whether a cell shows a coloured plate or an item.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>How likely each prize of the heroes' expedition is.</summary>
public sealed class UIHeroExpeditionProb : XUI
{
    /// <summary>The names of the colours, which begin at 1.</summary>
    static readonly string[] CELL_NAME = ["", "chengSe", "ziSe", "lanSe"];

    public UIHeroExpeditionProb() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("HeroExpeditionProbUI", JsonTree.Create("data", data));

    public override void OnShow(XEvent e)
    {
        var ring = ConfigManager.GetTable("lottery_heroevent").Values.OfType<JsonTree>();
        xWidget<XList>("List").Fill(ring, (cell, row) =>
        {
            var (tag, prize) = (UIHeroExpedition.QualityOf(e.ps.GetTree("data"), row), JsonTree.ToID_CountArray(row.GetTree("reward")));
            // A plate stands in for the item when the row has a quality or brings nothing. The
            // reads of prize[0] below depend on this test, as they would fail on an empty reward.
            var isChoice = tag != 0 || prize.Count == 0;
            cell.GetWidget<Label>("odds").SetText(Percent(row.GetString("odds")));
            cell.GetElement("vb").SetActive(!isChoice);
            cell.GetElement("plate").SetActive(isChoice);
            cell.GetWidget<Sprite>("plate").SetSpriteName(UIHeroExpedition.ColourOf(tag));
            // The clamp keeps the index inside the array: a tag of 5 reads entry 3, "lanSe".
            cell.GetWidget<Label>("name").SetText(isChoice ? Localization.Get(CELL_NAME[Math.Clamp(tag, 0, CELL_NAME.Length - 1)])
                : ZemItemController.GetItemName(prize[0].id));
            if (!isChoice)
                cell.GetWidget<XZemViewBox>("vb").SetItem(prize[0].id, prize[0].count);
        });
    }

    /// <summary>0.125 as 12.5%.</summary>
    static string Percent(string odds) =>
        (decimal.Parse(odds, NumberStyles.Float, CultureInfo.InvariantCulture) * 100).ToString("0.####", CultureInfo.CurrentCulture) + "%";
}
