namespace Crownmere;

/// <summary>The advanced arena, where lords of all kingdoms fight for titles.</summary>
public sealed class AdvancedArenaController : XActorBehaviour
{
    /// <summary>The badge of each title, the lowest first.</summary>
    static readonly string[] s_titleIcons = ["icon_nanjue", "icon_zijue", "icon_bojue", "icon_houjue", "icon_gongjue"];

    /// <summary>The badge of the title that a score brings.</summary>
    public static string GetTitleIcon(int score) =>
        s_titleIcons[Math.Max(0, (ConfigManager.GetConfig("h_arena_level") ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Count(title => title.Values.OfType<JsonTree>().First().GetInt("need") <= score) - 1)];
}
