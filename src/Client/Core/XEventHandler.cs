namespace Crownmere;

/// <summary>A callback with the component it belongs to: silent while that is switched off, gone when it is destroyed.</summary>
public sealed class XEventHandler(CsCallbackFunc? f, Component? behaviour = null, bool once = false)
{
    // An owner that was destroyed before it registered counts as none.
    readonly Component? m_behavior = behaviour.Alive();

    public Component? behavior => m_behavior;

    public CsCallbackFunc? csfunc { get; private set; } = f;

    public bool isOnce() => once;

    public void FlagDestroy() => csfunc = null;

    public bool IsDestroy() => csfunc is null || m_behavior is { Destroyed: true };

    public bool IsDisenable() => m_behavior is { IsActive: false }; // sic

    public bool IsInvalid() => IsDestroy() || IsDisenable();

    /// <summary>Calls back and reports what goes wrong there; false when there is nobody to call now.</summary>
    public bool OnCall(XEvent e)
    {
        if (IsInvalid())
            return false;
        var call = csfunc!;
        // Before the call, which may fire the same event again.
        if (once)
            csfunc = null;
        try
        {
            call(e);
        }
        catch (Exception ex)
        {
            if (once)
                csfunc = call;
            GlobalManager.LogException(ex);
        }
        return true;
    }

    public bool OnCall(string event_name, JsonTree ps) => OnCall(new XEvent { eventName = event_name, ps = ps });

    /// <summary>Whether registering the other handler would repeat this one.</summary>
    public bool IsSame(XEventHandler other) => (m_behavior is null || m_behavior == other.m_behavior) && csfunc == other.csfunc;
}
