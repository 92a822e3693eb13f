namespace Crownmere;

/// <summary>The world map's fixed numbers and names: what the land is, what stands on it, and what marches there.</summary>
public static class EnumKingdom
{
    // What may be done with a piece of land: the "type" of its tile.
    public const int TITLE_normal = 0; // sic
    public const int TITLE_DISABLED = 1;
    public const int TITLE_WONDER_PROVINCE = 2;
    public const int TITLE_WONDER_LAND = 3;
    public const int TITLE_BOUNDARY = 4;
    public const int TITLE_BRIDGE = 5;
    public const int TITLE_WATER = 6;
    public const int TITLE_MOUNTAIN = 7;
    public const int TITLE_WATER_2 = 8;
    public const int TITLE_WATER_3 = 9;
    public const int TITLE_SAFE_AREA = 10;

    public const int WONDER_START_ID = 9000;

    public const string tile_castle = "castle";
    public const string tile_res = "Resources";
    public const string tile_mask = "mask";

    public const string LAYER_BG = "layer_bg";
    public const string LAYER_EFFECT = "layer_effects";
    public const string LAYER_RES = "layer_res";

    public const int TYPE_SPACE = 0;
    public const int TYPE_CASTLE = 1;
    public const int TYPE_CAMPSITE = 2;
    public const int TYPE_RES = 3;
    public const int TYPE_MONSTER = 4;
    public const int TYPE_NEST = 5;
    public const int TYPE_WONDER = 6;

    public const int RES_RICE = 1;
    public const int RES_WOOD = 2;
    public const int RES_STONE = 3;
    public const int RES_IRON = 4;
    public const int RES_GOLD = 5;
    public const int RES_DIAMOND = 6;

    public const int MARCH_TYPE_WONDER = 98;

    public const int RALLY_ATK = 1;
    public const int RALLY_DEF = 2;

    public const int MARCH_STATE_TO = 1;
    public const int MARCH_STATE_BACK = 2;
    public const int MARCH_STATE_END = 3;
    public const int MARCH_STATE_HOLD = 4;

    public const int WONDER_BIG = 1;
    public const int WONDER_SMALL = 2;

    /// <summary>The rim of the map, in tiles.</summary>
    public const int BOUNDARY_WIDTH = 3;
    public const int BOUNDARY_HEIGHT = 6;
}
