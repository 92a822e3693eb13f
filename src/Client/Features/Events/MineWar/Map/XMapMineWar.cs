namespace Crownmere;

/// <summary>A building that lords fight over on the map of the mine war, such as the great smeltery.</summary>
public sealed class XMapMineWar : XMapContested
{
    const int Smeltery = 35;

    public override void SetItem(JsonTree? data)
    {
        if (data is null)
            return;
        var icon = xWidget<Sprite>("icon");
        icon.SetListener(data.GetInt("info.type") == Smeltery ? _ => UIWorldMap.OpenCell(data) : null);
        var row = WorldController.GetWonderCfg(data.GetString("info.id"));
        if (row is not null)
            icon.SetSpriteNameAndAdjust(row.GetString("pic_key"));
        ShowSigns(data, row is null ? xLabel("name").Text : Localization.Get(row.GetString("name_key")));
        UpdateSmallPWgUI(data.GetInt("info.state"));
    }

    /// <summary>The shield that lies over it until it opens.</summary>
    public void UpdateSmallPWgUI(int status) => xSubObject("smallP").SetActive(status == 0 && MineWar is not null);
}
