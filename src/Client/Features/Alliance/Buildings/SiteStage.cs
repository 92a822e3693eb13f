namespace Crownmere;

/// <summary>Shows a building of an alliance where it stands.</summary>
public sealed class SiteStage : XUIBehaviour
{
    /// <param name="k">The building's cell.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="buildId">Its row in "union_build".</param>
    /// <param name="banner">Of those who hold it; it flies over flags only.</param>
    public void Show(int k, int x, int y, string buildId, string banner = "")
    {
        MapMgr.instance.InitMapData(MapMgr.enMapType.Pux);
        xWidget<CellView>("land").Show(k, x, y);
        var row = ZemUnionController.GetUnionBuildingCfgById(buildId) ?? JsonTree.Empty;
        var kind = row.GetInt("map_type");
        xWidget<Sprite>("building").SetSpriteNameAndAdjust(MapMgr.instance.GetTileIdByBuildType(kind, row.GetInt("p_type"), 1).ToString());
        xSubObject("banner").SetActive(kind == (int)MAP_TP.GUILD_FLAG && banner != "");
        xWidget<Sprite>("banner").SetSpriteName(banner);
        ComeNear(xSubObject("standing"), (MAP_TP)kind);
    }

    /// <summary>A flag would be lost on its lawn in the size in which a stronghold fills the picture.</summary>
    internal static void ComeNear(GameObject standing, MAP_TP kind)
    {
        var scale = kind == MAP_TP.GUILD_FLAG ? 1.4f : 1;
        standing.LocalScale = new(scale, scale, 1);
    }

    /// <summary>Lets it smoke or burn as on the map.</summary>
    public void ShowState(FlagState state)
    {
        var (fire, what) = (xWidget<SpriteAnimation>("Fire"), XMapItem.FireOf(state));
        fire.gameObject.SetActive(what != "");
        fire.NamePrefix = what;
    }
}
