namespace Crownmere;

/// <summary>The objects of a scene that was left, switched off and kept below the root until the player comes back.</summary>
public sealed class LevelCacheEntry(string levelName)
{
    static readonly string[] s_parts = ["Fx", "FX", "Static", "Battlefield", "HeroSpawnPoint", "OpponentSpawnPoint", "JieMiPortal",
        "JieMiCameraRefPos"];

    public string levelName { get; } = levelName;

    public double touchTime { get; } = Time.Now;

    /// <summary>False when the whole world has begun anew since.</summary>
    public bool IsThere => GlobalManager.root.Find(Holder) is not null;

    string Holder => "level_cache_" + levelName;

    /// <summary>Puts the objects back to the top level.</summary>
    public void Activate()
    {
        foreach (var part in GlobalManager.root.Find(Holder)?.Children.ToArray() ?? [])
        {
            part.SetParent(null, keepPlace: true);
            part.SetActive(true);
        }
    }

    /// <summary>Takes the present scene's objects away.</summary>
    public void Deactivate()
    {
        var holder = GlobalManager.root.CheckCreateChildObject(Holder);
        foreach (var name in s_parts.Append(levelName + "_logic"))
        {
            if (World.Find("/" + name) is not { } part)
                continue;
            part.SetActive(false);
            // Not by GameObjectEx, which would also change the layer: rays would find no ground any more.
            part.SetParent(holder, keepPlace: true);
        }
        World.Find("/EditorOnly")?.DestroyNow();
        GlobalManager.sceneRoot.Alive()?.DestroyNow();
    }

    public void Dispose()
    {
        GlobalManager.Log("destroy level cache " + levelName);
        GlobalManager.root.Find(Holder)?.DestroyNow();
    }
}
