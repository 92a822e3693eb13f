/*
 * Logs counts of game objects, components and cached assets; PrintMem first unloads what is idle
 * and waits for the frame's end, while PrintMemoryUsage counts at once.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>Tells developers what fills the memory.</remarks>
public sealed partial class ResourceManager
{
    /// <summary>Lets go of what is unused, then counts the rest into the log.</summary>
    public void PrintMem() => StartRoutine(CleanAndPrint());

    public static void PrintMemoryUsage()
    {
        var objects = World.Roots.SelectMany(Below).ToList();
        GlobalManager.Log($"GameObjects {objects.Count} {objects.Count(go => go.Active)}");
        GlobalManager.Log($"Components {objects.Sum(go => go.GetComponents<Component>().Count())}");
        foreach (var kind in m_assetCache.Keys.CountBy(asset => asset.Kind.Name))
            GlobalManager.Log($"{kind.Key}s {kind.Value}");
        // Doesn't wait for a collection, so the number may still include garbage.
        GlobalManager.Log("gc memory " + GC.GetTotalMemory(false));
    }

    static IEnumerator CleanAndPrint()
    {
        UnloadUnusedResources(false, false);
        yield return EndOfFrame.Instance;
        PrintMemoryUsage();
    }

    /// <summary>
    /// Yields the object itself, then its descendants at every depth, switched off or not.
    /// </summary>
    static IEnumerable<GameObject> Below(GameObject go) => go.Children.SelectMany(Below).Prepend(go);
}
