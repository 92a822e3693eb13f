namespace Crownmere;

/// <summary>The kinds of places in the city. Each has a template of its own in the layout of the city.</summary>
public enum SCENE_ITEM_TYPE
{
    CASTLE = 1, WALL, TRANSFER, BARRACK, RESOURCES, FUNCTION, HOUSE, PUB, WAREHOUSE, WATCHTOWER, OTHERS, TREASURE, ALCHEMY, HERORESET,
    CHURCH, DRAGON, MUSHROOM,
}
