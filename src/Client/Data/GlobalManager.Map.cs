namespace Crownmere;

/// <remarks>Which variant of the game runs, for which tables and pictures differ, and in which scene.</remarks>
public sealed partial class GlobalManager
{
    public const string PLATFORM_NAME_FB = "FB";
    public const string PLATFORM_NAME_VK = "VK";

    public static string PLATFORM_NAME { get; set; } = PLATFORM_NAME_FB;

    /// <summary>Whether the present world map is in use, not the first one.</summary>
    public static bool IS_NEW_MAP { get; set; }

    /// <summary>The world map that is loaded; 4 is the empire's, 7 that of the mine war.</summary>
    public static int MAP_ID { get; set; } = 1;

    /// <summary>The present scene: "scene_name" and, once it is in place, "loaded".</summary>
    public static JsonTree currentScene { get; set; } = new();
}
