using System.Collections.Concurrent;

namespace Crownmere;

/// <summary>The bridge between threads: starts work beside the game and brings results back into its loop.</summary>
public sealed class ThreadManager : Component
{
    static readonly ConcurrentQueue<(Action<object?> Action, object? Param)> s_backlog = new();
    static ThreadManager? _instance;

    /// <summary>Makes the object that brings results back, unless it is there.</summary>
    public static void Initialize()
    {
        if (!_instance.IsAlive())
            _instance = new GameObject(nameof(ThreadManager)) { Persistent = true }.AddComponent<ThreadManager>();
    }

    public static void RunAsync(Action action) => ThreadPool.QueueUserWorkItem(_ => Guard(_ => action(), null, false));

    public static void RunAsync(Action<object?> action, object? state) => ThreadPool.QueueUserWorkItem(_ => Guard(action, state, false));

    /// <summary>From any thread: calls back in the next frame, in the order of the requests.</summary>
    public static void RunOnMainThread(Action<object?> action, object? param = null) => s_backlog.Enqueue((action, param));

    protected override void Update()
    {
        // Work that is queued meanwhile waits for the next frame.
        for (var left = s_backlog.Count; left > 0 && s_backlog.TryDequeue(out var work); left--)
            Guard(work.Action, work.Param, true);
    }

    static void Guard(Action<object?> action, object? param, bool isMainThread)
    {
        try
        {
            action(param);
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex, isMainThread: isMainThread);
        }
    }
}
