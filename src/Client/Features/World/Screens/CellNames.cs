namespace Crownmere;

/// <summary>What a cell of the world map is called after the thing that stands there.</summary>
static class CellNames
{
    const string Rebels = "lair9_1";

    /// <param name="cell">The map's record; null when it holds none.</param>
    /// <param name="detail">What the server said about the cell; the buildings of alliances are known from it.</param>
    public static string Of(JsonTree? cell, JsonTree detail)
    {
        var (id, level) = (cell?.GetString("info.id") ?? "", cell?.GetInt("lv") ?? 0);
        return (cell?.GetEnum<MAP_TP>("tp") ?? MAP_TP.NULL) switch
        {
            MAP_TP.CITY or MAP_TP.HOLD => (cell!.GetString("gN") is { Length: > 0 } alliance ? $"[{alliance}]" : "") + cell.GetString("uN"),
            MAP_TP.RES when cell!.GetEnum<ResType>("info.id") is >= ResType.GR and <= ResType.GD => Localization.Get("res_point_" + id),
            MAP_TP.RES => WithLevel("res_point_" + id),
            // The kingdom's boss is one of a kind.
            MAP_TP.NPC when cell!.GetInt("info.type") == UIWorldMonster.Boss => Localization.Get(Monster() ?? ""),
            MAP_TP.NPC => WithLevel(Monster()),
            MAP_TP.BOSS => id == Rebels ? Localization.Get(id) : WithLevel(id),
            MAP_TP.WONDER or MAP_TP.MAP_TP_EVENT_BUILDING =>
                Localization.Get(WorldController.GetWonderCfg(id)?.GetString("name_key") ?? ""),
            MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG =>
                ZemUnionController.GetUnionBuildingName(detail.GetString("mapFlagDetail.buildId", cell!.GetString("info.buildId"))),
            MAP_TP.GUIDE_RES => Localization.Get("word_clan_mine"),
            MAP_TP.MONSTER_NEW => WithLevel(WorldController.GetNewMonsterCfg(cell!.GetString("info.npcId"))?.GetString("name_key")),
            _ => Localization.Get("map_type_0"),
        };

        string? Monster() => WorldController.GetMonsterCfg(cell.GetInt("info.type"), level)?.GetString("name_key");

        string WithLevel(string? key) => $"{Localization.Get(key ?? "")} {BuildingStars.Level(level)}";
    }
}
