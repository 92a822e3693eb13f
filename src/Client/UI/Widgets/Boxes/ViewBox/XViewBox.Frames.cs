/*
 * Maps qualities and levels to the sprite names of frames. Table numbers a list of names from a
 * given first key, so the order of the names decides which quality gets which frame. The Get
 * methods hand a name to callers, while ShowFrame puts it on the border of this box. Some tables
 * start at 0 and others at 1, so a key from one can't be used in another unchecked.
 */
namespace Crownmere;

/// <remarks>The frames for each quality or level. A quality without one shows none.</remarks>
public sealed partial class XViewBox
{
    /// <summary>
    /// Static fields are set in the order of the text, so the two name lists must stand above the
    /// tables built from them.
    /// </summary>
    static readonly string[] s_colors = ["white", "green", "blue", "purple", "orange", "red"];

    static readonly string[] s_itemSteps =
    [
        "white", "green", "blue", "blue_uncommon", "purple", "purple_uncommon", "orange", "orange_uncommon", "red", "red_uncommon",
    ];

    /// <summary>White has one step, green two and so on: 21 in all, from 1.</summary>
    public static readonly IReadOnlyDictionary<int, string> s_heroQualityBorders =
        Table(1, s_colors.SelectMany(static (color, i) => Enumerable.Range(1, i + 1).Select(step => $"hero_quality_{color}_{step}")));

    public static readonly IReadOnlyDictionary<int, string> s_heroQualityCircleBorders = Table(0,
    [
        .. new[] { "gray", "green", "blue", "purple", "orange", "red" }.Select(static color => $"hero_circle_quality_{color}_1"),
        "hero_circle_quality_qianzise",
    ]);

    /// <summary>
    /// Keys run from 1 to 10, and from blue on each colour takes two: 3 is blue, 4 is
    /// blue_uncommon, 5 is purple.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, string> s_itemQualityBorders =
        Table(1, s_itemSteps.Select(static step => "item_frame_" + step));

    public static readonly IReadOnlyDictionary<int, string> s_fragmentQualityBorders =
        Table(1, s_itemSteps.Select(static step => "fragment_frame_" + step));

    public static readonly IReadOnlyDictionary<int, string> s_skillQualityBorders =
        Table(1, s_colors.Select(static color => "skill_quality_" + color));

    /// <summary>
    /// Ten qualities share six colours: 1 is white, 2 is green, and then each pair shares one, so 3
    /// and 4 both give index 2, blue, and 9 and 10 give index 5, red.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, string> s_findingQualityBorders =
        Table(1, Enumerable.Range(1, 10).Select(static quality =>
            "skill_quality_" + s_colors[quality < 3 ? quality - 1 : (quality + 1) / 2]));

    /// <summary>
    /// Gray takes key 0, which moves white to 1 and red to 6.
    /// </summary>
    public static readonly IReadOnlyDictionary<int, string> s_soulEquipQualityBorders =
        Table(0, s_colors.Prepend("gray").Select(static color => "sequip_quality_" + color));

    /// <summary>The stars of each five levels of enchantment.</summary>
    public static readonly IReadOnlyDictionary<int, string> s_soulEquipEnchatStar = // sic
        Table(0, s_colors.Select(static color => "enchant_level_" + color));

    public static readonly IReadOnlyDictionary<int, string> s_artifactQualityBorders =
        Table(0, s_colors.Select(static color => $"hero_quality_{color}_1"));

    /// <summary>
    /// Levels above the last key, 21, keep the last red frame; 0 and below find nothing and give
    /// null.
    /// </summary>
    public static string? GetHeroQualityBorder(int index) =>
        s_heroQualityBorders.GetValueOrDefault(Math.Min(index, s_heroQualityBorders.Count));

    public static string? GetItemQualityBorder(int quality) => s_itemQualityBorders.GetValueOrDefault(quality);

    public static string? GetFragmentQualityBorder(int quality) => s_fragmentQualityBorders.GetValueOrDefault(quality);

    public static string? GetSoulEquipQualityBorder(int star_level) => s_soulEquipQualityBorders.GetValueOrDefault(star_level);

    public static string? GetSkillQualityBoder(int quality) => s_skillQualityBorders.GetValueOrDefault(quality); // sic

    static Dictionary<int, string> Table(int first, IEnumerable<string> frames) =>
        frames.Select((frame, i) => (frame, i)).ToDictionary(pair => pair.i + first, static pair => pair.frame);

    /// <summary>
    /// An unknown quality leaves the border as it is, which after Clear means hidden.
    /// </summary>
    void ShowFrame(IReadOnlyDictionary<int, string> frames, int quality)
    {
        if (frames.TryGetValue(quality, out var frame))
            SetBorder(frame);
    }
}
