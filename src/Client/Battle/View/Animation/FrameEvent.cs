/*
 * Pairs a callback with a frame; XAnimationState polls it in its logic tick and returns it to a
 * pool once triggered.
 */
namespace Crownmere;

/// <summary>A call that waits for a frame of an animation.</summary>
public sealed class FrameEvent : IResetable
{
    CsCallbackFunc? handler;

    public int ntime { get; private set; }

    public bool triggered { get; private set; }

    public FrameEvent Init(int frame, CsCallbackFunc? callback)
    {
        (ntime, handler, triggered) = (frame, callback, false);
        return this;
    }

    /// <summary>
    /// Later frames count too, so a jump from 9 to 11 still meets 10.
    /// </summary>
    public bool IsInRange(float now) => now >= ntime;

    public void OnCall(XEvent e)
    {
        handler?.Invoke(e);
        triggered = true;
    }

    public void Reset() => Init(0, null);
}
