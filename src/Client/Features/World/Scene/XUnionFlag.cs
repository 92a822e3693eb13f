namespace Crownmere;

/// <summary>On the screens of cells: whose land it is, with an explanation. Its child "flag" is a button.</summary>
public sealed class XUnionFlag : XUIBehaviour
{
    const string Alliances = "6";

    /// <summary>Shows the flag of a cell's land.</summary>
    /// <param name="k">The kingdom.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="mapTp">On fields the tip says what the land adds to gathering.</param>
    /// <returns>The alliance; empty for free land.</returns>
    public string UpdateFlagStatus(int k, int x, int y, MAP_TP mapTp)
    {
        var (flag, land) = (xSubObject("flag"), WorldMap.GetGirdTerritoryInfo(k, x, y));
        flag.SetActive(land is not null);
        if (land is null)
            return "";
        var isOwn = MapRelations.IsOwn(land.gid);
        xButton("flag").SetButtonSpriteName(isOwn ? "icon_wofangziyuanqizhi" : "icon_feiwofangziyuanqizhi");
        flag.SetListener(_ =>
        {
            var text = Localization.Get("owner_territory", $"[{Markup.Escape(land.info[land.flagId].createGSName)}]");
            if (isOwn && mapTp == MAP_TP.RES && WorldMap.GetMapGridData(k, x, y)?.GetString("info.id") != Alliances)
            {
                var gain = XUtil.ToPercent(ConfigManager.rules.GetFloat("collect_bonus"));
                text += "\n" + Localization.Get("collect_res_buff", gain);
            }
            UITip.ShowTextTip(text);
        });
        return land.gid;
    }
}
