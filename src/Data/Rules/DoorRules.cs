namespace Crownmere;

/// <summary>Who has come far enough for a feature, and so for what it takes.</summary>
public static class DoorRules
{
    /// <summary>Whether a player has built high enough for a feature, or had it before it asked for more.</summary>
    public static bool IsReached(ITables tables, JsonTree player, string feature)
    {
        var row = tables["f_funtion_unlock_h5"].GetTree(feature);
        return player.GetInt($"function_unlock.{feature}.kept") == 1
            || player.GetTree("maincity.building_list").Values.OfType<JsonTree>().Any(building =>
                building.GetString("build_id") == row.GetString("need_build") && building.GetInt("build_lv") >= row.GetInt("build_lv"));
    }

    /// <summary>
    /// Whether a player can use what a pack is for, the first of its goods. What comes along may be for later, and says so itself.
    /// </summary>
    public static bool IsOfUse(ITables tables, JsonTree player, JsonTree pack) => pack.GetTree("item").GetKeys() is not [var item, ..]
        || tables["item"].GetString(item + ".door") is var door && (door == "" || IsReached(tables, player, door));
}
