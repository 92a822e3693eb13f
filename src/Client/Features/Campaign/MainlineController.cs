namespace Crownmere;

public static partial class GameObjectComponentEx
{
    public static MainlineController GetMainlineController(this GameObject go) => go.GetComponent<MainlineController>()!;
}

/// <summary>The campaign: a chain of levels in chapters, each fought by a team of heroes against monsters.</summary>
public sealed partial class MainlineController : XActorBehaviour
{
    /// <summary>The heroes who fight on while the player is at home, and their places.</summary>
    public JsonTree teamCacheForGuaji { get; } = [];

    /// <summary>Replaces the factors of all monsters while a developer tries levels out.</summary>
    public JsonTree levelDebugWaveFactor { get; } = [];
}
