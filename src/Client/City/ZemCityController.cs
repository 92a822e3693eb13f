namespace Crownmere;

/// <summary>The player's city: its buildings and what they allow.</summary>
public sealed partial class ZemCityController : XActorBehaviour
{
    const string Castle = "B1";

    public JsonTree? BuildingList => gameObject.GetPropController().GetSubJsonTree("maincity.building_list");

    /// <summary>How many soldiers the castle can lead.</summary>
    public int maxArmySize => ConfigManager.GetConfig("building", Castle)?.GetInt(GetBuildLv(Castle) + ".effect.soldier_limit") ?? 0;

    /// <summary>The level of the first building of a kind; 1 for one that the city lacks.</summary>
    public int GetBuildLv(string build_id) => (BuildingList ?? JsonTree.Empty).Values.OfType<JsonTree>()
        .FirstOrDefault(building => building.GetString("build_id") == build_id)?.GetInt("build_lv") ?? 1;
}

public static partial class GameObjectComponentEx
{
    public static ZemCityController GetZemCityController(this GameObject go) => go.GetComponent<ZemCityController>()!;
}
