namespace Crownmere;

/// <summary>What a player sees when he goes into the world.</summary>
sealed class WorldSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["WorldMapUI"] = static () => UIWorldMap.Show(),
    };
}
