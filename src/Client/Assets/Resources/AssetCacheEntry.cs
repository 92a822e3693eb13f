namespace Crownmere;

/// <summary>A loaded asset and the game time at which it was last asked for.</summary>
sealed class AssetCacheEntry(object? asset)
{
    /// <summary>None when it was destroyed meanwhile.</summary>
    public object? obj => asset is IAlive { Destroyed: true } ? null : asset;

    public double touchTime { get; set; } = Time.Now;
}
