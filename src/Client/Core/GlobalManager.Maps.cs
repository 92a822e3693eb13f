namespace Crownmere;

/// <remarks>Which variant of the game runs, which of the world's maps is shown, and on which the player's castle stands.</remarks>
public sealed partial class GlobalManager
{
    public const string PLATFORM_NAME_FB = "FB";
    public const string PLATFORM_NAME_VK = "VK";

    const int EmpireMap = 4;
    const int MineWarMap = 7;

    /// <summary>The kind of kingdom that holds the empire.</summary>
    internal const int EmpireServer = 5;

    public static string PLATFORM_NAME { get; set; } = PLATFORM_NAME_FB;

    /// <summary>Whether the present world map is in use, not the first one.</summary>
    public static bool IS_NEW_MAP { get; set; }

    /// <summary>The world map that is loaded; 4 is the empire's, 7 that of the mine war.</summary>
    public static int MAP_ID { get; set; } = 1;

    /// <summary>The present scene: "scene_name" and, once it is in place, "loaded".</summary>
    public static JsonTree currentScene { get; set; } = new();

    /// <summary>3 while the world map is open, else 0.</summary>
    public static int Scene_State { get; set; }

    /// <summary>The ancient realm is shown.</summary>
    public static bool IS_ANCIENT { get; set; }

    /// <summary>The player's castle stands in the ancient realm.</summary>
    public static bool SELF_IN_ANCIENT { get; set; }

    public static bool is_empire_map => MAP_ID == EmpireMap;

    public static bool is_mine_war_map => MAP_ID == MineWarMap;

    public static bool is_lord_in_empire_map => LordServer?.GetInt("map_id") == EmpireMap;

    public static bool is_lord_in_mine_war_map => LordServer?.GetInt("map_id") == MineWarMap;

    /// <summary>The server's record of the kingdom in which the player's castle stands.</summary>
    static JsonTree? LordServer => main_actor is null ? null : ServerListController.GetServerInfo(Player.GetInt("lord.k"));
}
