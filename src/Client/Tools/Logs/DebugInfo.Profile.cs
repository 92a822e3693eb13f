namespace Crownmere;

/// <remarks>How much the game has to do just now, for whoever looks for what slows it down.</remarks>
public static partial class DebugInfo
{
    const string Overlay = "DebugInfoUI";

    static (int Frame, double Time) s_lastLook;

    /// <summary>Keeps a few numbers in a corner of the screen.</summary>
    public static bool showDebug
    {
        get => UIMgr.instance.IsUIActive(Overlay);
        set
        {
            if (value)
                UIMgr.instance.ShowUI(Overlay);
            else
                UIMgr.instance.CloseUI(Overlay);
        }
    }

    /// <summary>The frame rate is that since the last look.</summary>
    public static string GetProfilerInfo()
    {
        var (frames, seconds) = (Time.Frame - s_lastLook.Frame, Time.RealNow - s_lastLook.Time);
        s_lastLook = (Time.Frame, Time.RealNow);
        var (received, length, sent) = (socketLastMinuteNum, socketLastMinuteAvgSize, socketLastMinuteSent);
        return $"""
            {(seconds > 0 ? frames / seconds : 0):F0} fps, {Environment.WorkingSet >> 20} MB, {GC.CollectionCount(0)} collections
            socket: {received} messages a minute, {length:F0} bytes each, {sent} sent, {GlobalManager.averageTcpPing} ms
            """;
    }

    /// <summary>Writes into the log what there is in memory: all components by their kind, and the screens.</summary>
    public static void DumpResourceInfo()
    {
        var objects = World.Roots.SelectMany(Below).ToList();
        var kinds = objects.SelectMany(static thing => thing.GetComponents<Component>()).CountBy(static part => part.GetType().Name)
            .OrderByDescending(static kind => kind.Value).Select(static kind => $"{kind.Value} {kind.Key}");
        GlobalManager.Log($"{objects.Count} objects: {string.Join(", ", kinds)}");
        GlobalManager.Log("screens: " + string.Join(", ", GlobalManager.uiRoot.Children
            .Where(static screen => screen.GetComponent<XUI>() is not null)
            .Select(static screen => screen.Active ? screen.Name + " (open)" : screen.Name)));
    }

    static IEnumerable<GameObject> Below(GameObject at) => at.Children.SelectMany(Below).Prepend(at);
}
