/*
 * Gives fixed string ids to kinds of buildings, so that code can compare them with ids read from
 * data, as the door rules compare a building's "build_id" with a feature's "need_build". They are
 * compile-time constants: code in another assembly keeps the old value until it is built again.
 */
namespace Crownmere;

/// <summary>Kinds of buildings, as the building table and the player's data name them.</summary>
public static class EnumBuildName
{
    public const string Castle = "B1";
    public const string Door = "B2";
    public const string Wood_plant = "B3";
    public const string Stone_plant = "B4";
    public const string Iron_plant = "B5";
    public const string Farmland = "B6";
    public const string Camp_infantry = "B7";
    public const string Camp_archer = "B8";
    public const string Camp_cavalry = "B9";
    /// <summary>
    /// The numbers aren't padded, so sorting these ids as text puts "B10" before "B2".
    /// </summary>
    public const string Camp_magic = "B10";
    public const string House = "B11";
    public const string Diamond_factory = "B12";
    public const string Watchtower = "B13";
    public const string War_chariot = "B14";
    public const string Tavern = "B15";
    public const string Altar = "B16";
    public const string Hospital = "B17";
    public const string Embassy = "B18";
    public const string Institute = "B19";
    public const string Warehouse = "B20";
    public const string Elf_tower = "B21";
    public const string Blacksmith = "B22";
    public const string Train = "B23";
    public const string Marching_Tent = "B24";
    public const string Prison = "B25";
    /// <summary>
    /// B26 has no constant, so don't work out an id from a constant's position in the list.
    /// </summary>
    public const string Mass_Hall = "B27";
    public const string Boat = "B28";
    public const string TransormLab = "B29"; // sic
    public const string PORTAL = "B30";
    public const string Soldiers_Cave = "B31";
    public const string Star_Tower = "B32";
    public const string Manor = "B33";
    /// <summary>
    /// The ids jump here from B33 to B38, and B39 is left out below.
    /// </summary>
    public const string Church = "B38";
    public const string Dragon_Roost = "B40";
    public const string Mushroom_House = "B41";
}
