namespace Crownmere;

/// <remarks>What the qualities of a lord's equipment are called.</remarks>
public sealed partial class EquipController
{
    /// <param name="with_color">In the colour of the quality.</param>
    /// <param name="with_zkh">In square brackets.</param>
    public static string GetEquipQualityName(int quality, bool with_color, bool with_zkh)
    {
        var name = Localization.Get("lordeq_quality_" + quality);
        if (with_zkh)
            name = $"[{name}]";
        return with_color ? $"{XColorTable.ItemQualityToBBCode(quality)}{name}[-]" : name;
    }
}
