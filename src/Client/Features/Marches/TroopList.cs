namespace Crownmere;

/// <summary>A list of soldiers by their kinds. Its elements are "troop_row".</summary>
static class TroopList
{
    public const int RowHeight = 60;

    /// <param name="list">The list.</param>
    /// <param name="soldiers">How many ("v") of which kind ("k").</param>
    public static void Show(XList list, List<JsonTree> soldiers) => list.Fill(soldiers, static (row, kind) =>
    {
        var id = kind.GetString("k");
        row.GetWidget<Sprite>("Icon").SetSpriteName("Mini" + id);
        row.GetWidget<Label>("SoldierName").SetTextKey(ConfigManager.GetTable("soldier").GetString(id + ".name"));
        row.GetWidget<Label>("SoldierNum").SetText(XUtil.ToFormatString(kind.GetInt64("v"), 1));
    });

    public static string Sum(List<JsonTree> soldiers) => XUtil.ToFormatString(soldiers.Sum(static kind => kind.GetInt64("v")), 1);
}
