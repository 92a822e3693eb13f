namespace Crownmere;

/// <summary>
/// What the owner of something on the world map is to the player, as a colour for his name. Alliances' buildings have a set of colours of
/// their own.
/// </summary>
static class MapRelations
{
    /// <summary>What the names of pictures end with that show it too.</summary>
    public const string Own = "_own", Ally = "_ally", Enemy = "_enemy";

    const string OwnColour = "14cd0b", AllyColour = "10bce1", EnemyColour = "BB0303", OtherColour = "d97821";

    const string OwnLand = "01a6c9", OtherLand = "e36d16";

    static string Gid => Alliance.gid;

    /// <summary>
    /// Where the player's lord came from before he moved to a kingdom of a war; 0 outside one, and in the mines, where all are rivals.
    /// </summary>
    static int HomeOfWar => GlobalManager.is_mine_war_map ? 0 : CrossWarController.GetPreKid();

    /// <summary>The kingdom from which the player came into the ancient realm; 0 outside it.</summary>
    static int HomeInRealm => GlobalManager.IS_ANCIENT ? WorldMap.GetSourceKidInAncient() : 0;

    /// <summary>A castle's owner.</summary>
    /// <param name="cell">The castle's record.</param>
    /// <param name="kingdom">The kingdom to name with him; 0 for none.</param>
    public static (string Colour, string Picture) OfLord(JsonTree cell, out int kingdom)
    {
        kingdom = 0;
        if (cell.GetString("uid") == ZemPropController.uidk)
            return (OwnColour, Own);
        if (IsOwn(cell.GetString("gid")))
            return (AllyColour, Ally);
        if (IsFromElsewhere(cell.GetInt("ancientPrePosKid")))
            return (EnemyColour, Enemy);
        if (HomeOfWar == 0 || cell.GetInt("k") != Lord.k)
            return (OtherColour, "");
        var source = cell.GetInt("info.crossKid") is not 0 and var cross ? cross : cell.GetInt("k");
        if (source == HomeOfWar)
            return (OtherColour, "");
        kingdom = source;
        return (EnemyColour, Enemy);
    }

    /// <summary>The alliance behind a building.</summary>
    public static string OfAlliance(string gid, int home = 0) => IsFromElsewhere(home) ? EnemyColour : IsOwn(gid) ? OwnLand : OtherLand;

    /// <summary>Who holds a wonder.</summary>
    public static string OfHolder(JsonTree cell)
    {
        var (gid, source) = (cell.GetString("gid"), cell.GetInt("info.crossKid"));
        if (GlobalManager.is_empire_map)
            return cell.GetString("uid") == ZemPropController.uidk ? OwnColour : IsOwn(gid) ? AllyColour : OtherColour;
        var isEnemy = !GlobalManager.IS_ANCIENT && source != 0
            && (source == cell.GetInt("k") ? HomeOfWar != Lord.k : source != HomeOfWar);
        return isEnemy ? EnemyColour : OfAlliance(gid, cell.GetInt("ancientPrePosKid"));
    }

    /// <summary>Whose army marches.</summary>
    /// <param name="march">Its record on the map.</param>
    /// <param name="owner">Its lord.</param>
    public static string OfMarch(JsonTree march, string owner) =>
        owner == ZemPropController.uidk ? OwnColour
        : IsOwn(march.GetString("gid")) ? AllyColour
        : IsOfEnemyKingdom(march) || IsFromElsewhere(march.GetInt("ancientPrePosKid")) ? EnemyColour : OtherColour;

    /// <summary>In a war of kingdoms, whether an army's lord comes from another one than the player.</summary>
    public static bool IsOfEnemyKingdom(JsonTree march) =>
        HomeOfWar != 0 && march.GetInt("crossKid") is not 0 and var home && home != HomeOfWar
        && (home != march.GetInt("kid") || Lord.k != HomeOfWar);

    /// <summary>Stands before the name of somebody who holds a wonder and comes from another kingdom than the player.</summary>
    /// <param name="gid">His alliance.</param>
    public static string KingdomMark(string gid, int kingdom) => IsOwn(gid) || kingdom == WorldMap.GetHomeKid() ? "" : $"#{kingdom}";

    public static bool IsOwn(string gid) => gid != "" && gid == Gid;

    static bool IsFromElsewhere(int home) => home >= 1 && HomeInRealm >= 1 && home != HomeInRealm;
}
