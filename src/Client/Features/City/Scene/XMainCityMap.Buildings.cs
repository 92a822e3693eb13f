namespace Crownmere;

/// <remarks>An item for each place of the city.</remarks>
public sealed partial class XMainCityMap
{
    /// <summary>Room between the parts of two items in the drawing order.</summary>
    const int DepthStep = 10;

    const int FirstOutside = 61;

    /// <summary>Places whose kind doesn't follow from where their number lies.</summary>
    static readonly Dictionary<int, SCENE_ITEM_TYPE> s_kinds = new()
    {
        [1] = SCENE_ITEM_TYPE.CASTLE, [2] = SCENE_ITEM_TYPE.WALL, [3] = SCENE_ITEM_TYPE.WATCHTOWER, [5] = SCENE_ITEM_TYPE.TRANSFER,
        [6] = SCENE_ITEM_TYPE.PUB, [8] = SCENE_ITEM_TYPE.CHURCH, [10] = SCENE_ITEM_TYPE.ALCHEMY, [20] = SCENE_ITEM_TYPE.FUNCTION,
        [21] = SCENE_ITEM_TYPE.FUNCTION, [22] = SCENE_ITEM_TYPE.FUNCTION, [23] = SCENE_ITEM_TYPE.WAREHOUSE, [24] = SCENE_ITEM_TYPE.FUNCTION,
        [25] = SCENE_ITEM_TYPE.FUNCTION, [26] = SCENE_ITEM_TYPE.FUNCTION, [27] = SCENE_ITEM_TYPE.TREASURE, [28] = SCENE_ITEM_TYPE.FUNCTION,
        [29] = SCENE_ITEM_TYPE.HERORESET, [41] = SCENE_ITEM_TYPE.BARRACK, [42] = SCENE_ITEM_TYPE.BARRACK, [43] = SCENE_ITEM_TYPE.BARRACK,
        [44] = SCENE_ITEM_TYPE.BARRACK, [45] = SCENE_ITEM_TYPE.HOUSE, [46] = SCENE_ITEM_TYPE.HOUSE, [47] = SCENE_ITEM_TYPE.HOUSE,
        [48] = SCENE_ITEM_TYPE.HOUSE, [49] = SCENE_ITEM_TYPE.DRAGON, [88] = SCENE_ITEM_TYPE.MUSHROOM,
    };

    /// <summary>What the items of each kind are made from, in the order of the kinds; set by the layout.</summary>
    List<Template> m_templates = [];

    public static SCENE_ITEM_TYPE GetSceneItemType(string k)
    {
        var place = int.Parse(k);
        return s_kinds.GetValueOrDefault(place, place < FirstOutside ? SCENE_ITEM_TYPE.OTHERS : SCENE_ITEM_TYPE.RESOURCES);
    }

    public GameObject? GetBuildByIdu(string idu) => m_scenePanel.Find(idu);

    /// <summary>Shows all places anew.</summary>
    /// <param name="buildings">The records of the buildings by their places.</param>
    public void LoadSceneItem(JsonTree? buildings)
    {
        foreach (var (k, row) in ConfigManager.GetTable("building_pos").Rows)
        {
            var item = m_scenePanel.Find(k)?.GetComponent<SceneItem>() ?? newItem(k, row);
            GlobalManager.Guard(() => item.SetBuild(buildings?.GetSubJsonTree(k)), JsonTree.Create("place", k));
        }
        UpdateFigures();
    }

    SceneItem newItem(string k, JsonTree row)
    {
        var go = m_templates[(int)GetSceneItemType(k) - 1].Build(m_scenePanel);
        go.Name = k;
        var item = go.GetComponent<SceneItem>()!;
        item.SetPos(row.GetInt("pos.x"), row.GetInt("pos.y"));
        item.SetDepth(DepthStep * Plots.GetBuildingPosSortIndex(k));
        GuideActionManager.ForceAddClickRect("CityGrid_" + k, go);
        return item;
    }
}
