namespace Crownmere;

/// <remarks>What hallows do.</remarks>
public sealed partial class HallowController
{
    /// <summary>The effects of a hallow; each has "effect", "target_f" and "extra_effect".</summary>
    public static JsonTree getHallowEffectConfig(string hallow_id) =>
        ConfigManager.GetConfig("hallows_effect", hallow_id) ?? JsonTree.Empty;
}
