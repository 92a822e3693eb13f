namespace Crownmere;

/// <remarks>The frames for each quality.</remarks>
public abstract partial class ItemBox
{
    /// <summary>The frame for each item quality from 0, the empty box; 1 is also the frame of greyed items.</summary>
    public static readonly string[] s_itemQualityBg =
    [
        "image_80_hui", "image_80_hui", "image_80_lv", "image_80_lan", "image_80_zi", "image_80_huang", "image_80_hong", "image_80_zi",
    ];

    /// <summary>The frame for each hero quality from 0.</summary>
    public static readonly string[] s_heroQualityBorder = [.. Enumerable.Range(0, 7).Select(quality => $"hero_quality_border_{quality}")];
}
