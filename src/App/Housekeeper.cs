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

    float m_next;
    bool m_isTidy;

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
        if (OperatingSystem.IsLinux() && NativeLibrary.TryGetExport(NativeLibrary.GetMainProgramHandle(), "malloc_trim", out var trim))
            ((delegate* unmanaged<nint, int>)trim)(0);
    }
}
