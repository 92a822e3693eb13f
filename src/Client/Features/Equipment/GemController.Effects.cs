/*
 * Adds up what a gem's row in "tolvar_gem" gives.
 */
namespace Crownmere;

/// <remarks>What gems do.</remarks>
public sealed partial class GemController
{
    public static JsonTree GetGemEffect(string id) => Effects.Sum(ConfigManager.GetConfig("tolvar_gem", id));
}
