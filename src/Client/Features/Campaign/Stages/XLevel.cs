/*
 * Fills one row of a stage list from a level's record. SetStage lets the level's type decide which
 * marks show, then fills the drops and the picture box. It clears the highlight but calls neither
 * SetGray nor SetEnable, so whoever reuses a row sets those again afterwards.
 */
namespace Crownmere;

/// <summary>
/// SetStage casts a level's "type" to these values, so their order is part of the data: 1 is
/// Common, 2 Boss and 3 Treasure.
/// </summary>
public enum MAINLINE_LEVEL_TYPE { Invalid, Common, Boss, Treasure }

/// <summary>
/// A row for one stage of a list: its picture, its stars, and what can be found there. Its layout is the part "stage_level".
/// </summary>
public sealed class XLevel : XUIBehaviour
{
    Label Name => xLabel("Name");

    XViewBox Box => xWidget<XViewBox>("Box");

    XList ItemList => xWidget<XList>("ItemList");

    /// <param name="levelID">A row of the table "levels".</param>
    public void SetStage(string levelID) => SetStage(ConfigManager.GetRow("levels", levelID), false);

    public void SetStage(JsonTree level, bool isShowGuideBtn)
    {
        var (type, stars, tries) = ((MAINLINE_LEVEL_TYPE)level.GetInt("type"), level.GetInt("star_level"), level.GetInt("free_times"));
        var (isBoss, isTreasure) = (type == MAINLINE_LEVEL_TYPE.Boss, type == MAINLINE_LEVEL_TYPE.Treasure);
        GetComponent<Sprite>().SetSpriteName(isTreasure ? "Group27" : "Group26");
        Name.SetTextKey(level.GetString("name"));
        Show("StarLevel", !isTreasure && stars != 0);
        xWidget<XStarLevel>("StarLevel").SetStarLevel(stars);
        Show("reset", isBoss);
        // Tries left of all tries: free_times 3 and cur_times 1 read "2/3". Only a boss shows it.
        xLabel("reset").SetText($"{tries - level.GetInt("cur_times")}/{tries}");
        Show("BossTag", isBoss);
        Show("Pass", isTreasure && level.GetBool("once"));
        Show("GuideBtn", isShowGuideBtn);
        SetHighlight(false);
        ItemList.Fill(level.GetStringList("drop_item_ids"), static (cell, item) =>
        {
            var box = cell.GetWidget<XViewBox>("item");
            box.showTip = false;
            box.SetItem(item);
        });
        Box.SetIcon(level.GetString("icon"));
        Box.SetBorder(XViewBox.s_findingQualityBorders.GetValueOrDefault(level.GetInt("border", 1)));
    }

    public void SetListener(JsonTree userdata, UIEventCallback cb) => gameObject.SetListener(_ => cb(userdata));

    /// <param name="b">False turns the row grey.</param>
    public void SetGray(bool b)
    {
        Box.SetGray(!b);
        // Reaches only the drops that are in the list now, so SetStage, which fills it, must come
        // first.
        foreach (var item in ItemList)
            item.gameObject.GetWidget<XViewBox>("item").SetGray(!b);
        Name.Color = XColorTable.NameToColor(b ? "white" : "gray");
    }

    public void SetEnable(bool b) => GetComponent<Button>()!.IsEnabled = b;

    public void SetHighlight(bool b) => Show("Highlight", b);

    void Show(string part, bool isShown) => xSubObject(part).SetActive(isShown);
}
