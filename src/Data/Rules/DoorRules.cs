namespace Crownmere;

/// <summary>
/// Who has come far enough for a feature, and so for what it takes: an item's column "door" names the feature that it is for.
/// </summary>
public static class DoorRules
{
    /// <summary>Whether a player has all that a feature asks for. A castle that was high enough once stays so.</summary>
    public static bool IsReached(ITables tables, JsonTree player, string feature)
    {
        var row = tables["f_funtion_unlock_h5"].GetTree(feature);
        return (player.GetInt($"function_unlock.{feature}.kept") == 1
                || player.GetTree("maincity.building_list").Values.OfType<JsonTree>().Any(building =>
                    building.GetString("build_id") == row.GetString("need_build") && building.GetInt("build_lv") >= row.GetInt("build_lv")))
            && HasHero(tables, player, row) && HasRight(tables, player, row);
    }

    /// <summary>Whether one of the player's heroes finds talents, where a feature asks for one.</summary>
    public static bool HasHero(ITables tables, JsonTree player, JsonTree feature) => feature.GetInt("talented_hero") == 0
        || player.GetTree("heroView.had").Values.OfType<JsonTree>().Any(hero => HeroGrowth.FindsTalents(tables, hero));

    /// <summary>Whether the player's post in his alliance has the right that a feature asks for.</summary>
    public static bool HasRight(ITables tables, JsonTree player, JsonTree feature) => feature.GetString("alliance_right") is var right
        && (right == "" || player.GetInt("group.status") is > 0 and var post
            && tables["tolvar_clan_power_show"].GetString(right + ".need_g_lv").Contains($"{post}", StringComparison.Ordinal));

    /// <summary>Whether a player can use an item by now.</summary>
    public static bool IsOfUse(ITables tables, JsonTree player, string item) =>
        tables["item"].GetString(item + ".door") is var door && (door == "" || IsReached(tables, player, door));

    /// <summary>Whether he can use all that a pack or an offer brings.</summary>
    public static bool IsOfUse(ITables tables, JsonTree player, JsonTree pack) =>
        pack.GetTree("item").GetKeys().TrueForAll(item => IsOfUse(tables, player, item));
}
