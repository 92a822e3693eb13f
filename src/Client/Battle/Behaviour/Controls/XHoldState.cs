namespace Crownmere;

/// <summary>A control that only keeps the unit from acting, for a time. Of two of a kind the longer lasts.</summary>
public abstract class XHoldState(string control, BehaviorController ctrl) : XCompatibleState(control, ctrl)
{
    /// <summary>When it is over; never for a time of 0.</summary>
    protected float EndTime { get; private set; }

    public override void Start(JsonTree cfg) => EndTime = Now + LengthOf(cfg);

    /// <summary>Whether it holds at least as long as the same control would that begins now.</summary>
    public bool Outlasts(JsonTree cfg) => EndTime >= Now + LengthOf(cfg);

    protected virtual float LengthOf(JsonTree cfg) => cfg.GetFloat("keep_time", 3) is > 0 and var time ? time : float.PositiveInfinity;
}
