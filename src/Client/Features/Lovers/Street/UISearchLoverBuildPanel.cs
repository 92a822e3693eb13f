/*
 * Lists the people of one house, whose id comes with the show event and also picks the title and
 * the picture. OnShow filters the table of girls by their building, and ShowPerson fills a cell
 * for each with her portrait, texts and acquaintance.
 */
namespace Crownmere;

/// <summary>Who lives in a house of the street.</summary>
public sealed class UISearchLoverBuildPanel : XUI
{
    const int Walls = 5;

    public static void Show(string id) => UIMgr.instance.ShowUI("SearchLoverBuildPanelUI", JsonTree.Create("id", id));

    public override void OnShow(XEvent e)
    {
        var house = e.ps.GetString("id");
        xLabel("title").SetTextKey("girl_" + house);
        xWidget<Sprite>("house").SetSpriteName("street_yard_" + house);
        var people = ConfigManager.GetTable("girls").Keys.Where(id => LoverController.GetRow(id).GetString("building") == house).Index();
        xWidget<XList>("list").Fill(people, static (cell, person) => ShowPerson(cell, person.Item, person.Index));
    }

    static void ShowPerson(GameObject cell, string id, int number)
    {
        var row = LoverController.GetRow(id);
        // The five wall pictures take turns: numbers 0 to 4 use walls 1 to 5, and number 5 begins
        // again with 1.
        cell.GetWidget<Sprite>("bg").SetSpriteName($"lover_wall_{number % Walls + 1}");
        cell.GetWidget<Sprite>("icon").SetSpriteName("bust_" + Lovers.FigureOf(id));
        cell.GetWidget<Label>("npcName").SetText(Lovers.NameOf(id));
        cell.GetWidget<Label>("npcDesc").SetTextKey(Lovers.KeyFor(id, row.GetString("desc_bg")));
        // Somebody without an entry counts as not known at all.
        var known = Lovers.GetGirlInfo(id)?.GetInt("D1") ?? 0;
        var needed = row.GetInt("acquaintance");
        var bar = cell.GetWidget<Slider>("known");
        bar.gameObject.SetActive(needed > 0 && !Lovers.IsMarried(id));
        // 7 of 20 fills the bar to 0.35, and more than is needed still stops at 1. When nothing is
        // needed the bar is hidden, and the division is skipped.
        bar.Value = needed > 0 ? Math.Min(1, known / (float)needed) : 0;
        cell.GetWidget<Label>("known/Label").SetText($"{Localization.Get("visit_10")} {XUtil.OutOf(known, needed)}");
    }
}
