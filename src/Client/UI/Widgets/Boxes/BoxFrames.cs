namespace Crownmere;

/// <summary>The grey frame and the outline of the icon for each kind of box.</summary>
static class BoxFrames
{
    static readonly Dictionary<string, (string Gray, string? Mask)> s_kinds = new()
    {
        ["hero"] = ("hero_quality_gray", "hero_mask"),
        ["item"] = ("item_frame_gray", "item_frame_mask"),
        ["fragment"] = ("fragment_frame_gray", "fragment_mask"),
        ["hero_memory"] = ("fragment_frame_gray", "fragment_mask"),
        ["finding"] = ("skill_quality_gray", null),
        ["hero_circle"] = ("hero_circle_quality_gray", "hero_circle_mask"),
        ["sequip"] = ("sequip_quality_gray", "sequip_mask"),
    };

    public static string? GrayOf(string kind) => s_kinds.TryGetValue(kind, out var frame) ? frame.Gray : null;

    /// <summary>The outline as a resource path; icons of a kind without one keep the outline that they had.</summary>
    public static string? MaskOf(string kind, string? itemId = null) =>
        kind == "item" && itemId == "TRAIN_DAN" ? "texture/mask/black"
        : s_kinds.TryGetValue(kind, out var frame) && frame.Mask is { } mask ? "texture/mask/" + mask
        : null;
}
