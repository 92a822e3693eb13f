namespace Crownmere;

/// <summary>Knows what is told of the monsters of the world map.</summary>
public sealed class ZemMonsterController : XActorBehaviour
{
    /// <param name="type">The kind, as on the map.</param>
    /// <returns>A text key.</returns>
    public static string GetMonsterDesc(int type) => $"monster_story_{type}";
}
