namespace Crownmere;

/// <summary>The land that a building of the player's alliance would take: light where it can stand, and red where it can't.</summary>
public sealed class XMapBuild : XUIBehaviour
{
    public const string Moved = "UpdateUnionBuildingPos";

    const int HalfWidth = XMapBlock.BLOCK_WIDTH / 2, HalfHeight = XMapBlock.BLOCK_HEIGHT / 2;

    /// <summary>The building's row.</summary>
    public JsonTree buildInfo { get; private set; } = new();

    /// <summary>What is wrong with the place.</summary>
    public BuildError error { get; private set; }

    public Vector2 building_pos { get; private set; }

    public override void OnStart() => PlayerEvents.SetEventListener(Moved, this, OnUpdateUnionBuildingPos);

    /// <summary>Shows a building and how far its land reaches.</summary>
    public void Info(MAP_TP type, ResType resType)
    {
        buildInfo = ConfigManager.GetConfig("union_build", ZemUnionController.GetUnionBuildingId((int)type, resType) ?? "") ?? new();
        ShowBuilding(type == MAP_TP.GUILD_FLAG ? "map_flag" : $"{MapMgr.instance.GetTileIdByBuildType((int)type, (int)resType, 1)}");
        var (reach, color) = (2 * buildInfo.GetInt("size") + 1, LandColor);
        // Each edge lies between two corners of the diamond.
        foreach (var (edge, right, up) in new[] { ("1", -1, 1), ("2", 1, 1), ("3", 1, -1), ("4", -1, -1) })
        {
            var line = xWidget<Sprite>(edge);
            (line.Width, line.Height, line.Color) = (HalfWidth * reach, HalfHeight * reach, color);
            line.gameObject.LocalPosition = new(right * HalfWidth * reach / 2f, up * HalfHeight * reach / 2f, 0);
        }
        foreach (var land in (ReadOnlySpan<string>)["free", "bg"])
            (xWidget<Sprite>(land).Width, xWidget<Sprite>(land).Height) = (2 * HalfWidth * reach, 2 * HalfHeight * reach);
    }

    /// <summary>The map draws back for the choice, so the building shows larger than what stands there.</summary>
    void ShowBuilding(string picture)
    {
        const float Scale = 1.8f;
        var building = xWidget<Sprite>("res");
        building.SetSpriteNameAndAdjust(picture);
        (building.Width, building.Height) = ((int)(building.Width * Scale), (int)(building.Height * Scale));
        building.gameObject.LocalPosition = new(0, building.Height / 2f - MapThingArt.Foot * Scale, 0);
    }

    static Color LandColor => GlobalManager.IS_ANCIENT && WorldMap.GetAncientUnifiedColorId() is > 0 and var id
        && MapMgr.instance.GetAncientHonorColour($"{id}", out var chosen, false) ? chosen
        : MapMgr.instance.flagColor.GetValueOrDefault(Alliance.gImg, Color.White);

    void OnUpdateUnionBuildingPos(XEvent e)
    {
        building_pos = (Vector2)e.ps["pos"]!;
        error = WorldMap.CheckBuild((int)building_pos.X, (int)building_pos.Y, buildInfo);
        xSubObject("bg").SetActive(error != BuildError.Normal);
        xSubObject("free").SetActive(error == BuildError.Normal);
    }
}
