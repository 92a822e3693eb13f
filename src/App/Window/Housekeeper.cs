using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>
/// Gives room back to the system that the game needed once and holds no longer. The game stands still for a moment meanwhile, so this
/// waits until the player rests.
/// </summary>
sealed unsafe class Housekeeper
{
    public const float RestSeconds = 20;

    const long WorthIt = 32L << 20;

    /// <summary>How Linux deals out room, and what it is told.</summary>
    static readonly (int Setting, int Value)[] s_rules =
    [
        // Large pictures get room of their own, which goes back to the system with them. Otherwise they leave holes of some hundred megabytes.
        (-3, 256 << 10),
        // What each frame needs for a moment stays for the next one. Given back and asked for again, it makes frames three times as slow.
        (-1, 16 << 20),
        // Otherwise each of the threads that paint keeps room of its own, mostly unused.
        (-8, 2),
    ];

    double m_next;
    bool m_isTidy;

    /// <summary>Call it before all else.</summary>
    public static void MoveIn()
    {
        if (OperatingSystem.IsLinux() && Find("mallopt") is not 0 and var set)
            foreach (var (setting, value) in s_rules) _ = ((delegate* unmanaged<int, int, int>)set)(setting, value);
    }

    /// <summary>Called once before each frame.</summary>
    public void Update()
    {
        if (Touches.QuietSeconds < RestSeconds)
        {
            m_isTidy = false;
            return;
        }
        if (Time.RealNow < m_next) return;
        m_next = Time.RealNow + RestSeconds;
        // Nobody knows how much the painted pictures left behind, so each rest begins with this, whatever the runtime has to spare.
        if (m_isTidy && GC.GetGCMemoryInfo().TotalCommittedBytes - GC.GetTotalMemory(forceFullCollection: false) <= WorthIt) return;
        m_isTidy = true;
        GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        // Linux keeps the room of small things that were needed to paint, unless it is asked.
        GC.WaitForPendingFinalizers();
        if (OperatingSystem.IsLinux() && Find("malloc_trim") is not 0 and var trim) _ = ((delegate* unmanaged<nint, int>)trim)(0);
    }

    /// <summary>A function of the system's own library; 0 where that is another one.</summary>
    static nint Find(string function) =>
        NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), function, out var found) ? found : 0;
}
