namespace Crownmere;

/// <summary>What a listener is told: the name that was fired and its data. Used again after the call, so nobody keeps it.</summary>
public sealed class XEvent : IResetable
{
    /// <summary>Passed to callbacks that have nothing to be told.</summary>
    public static readonly XEvent Empty = new();

    static readonly SimplePool<XEvent> s_evPool = new();

    public string eventName { get; set; } = "";

    public JsonTree ps { get; set; } = JsonTree.Empty;

    /// <summary>An event for a callback, with a tree made of alternating keys and values.</summary>
    public static XEvent Create(string name, params ReadOnlySpan<object?> args) => new() { eventName = name, ps = JsonTree.Create(args) };

    public static XEvent AllocateEvent() => s_evPool.Allocate();

    public static void FreeEvent(XEvent e) => s_evPool.Free(e);

    public void Reset() => (eventName, ps) = ("", JsonTree.Empty);
}
