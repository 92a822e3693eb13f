namespace Crownmere;

/// <summary>A time at which the servers are closed, as they have announced it.</summary>
public readonly record struct ServerPause(int Start, int End)
{
    public ServerPause(JsonTree info) : this(info.GetInt("stime"), info.GetInt("etime")) { }

    public bool IsNow => Now >= Start && Now < End;

    public bool IsOver => Now >= End;

    /// <summary>So near that players should finish what they are doing.</summary>
    public bool IsNear => Now < Start && Start - Now <= ConfigManager.rules.GetInt("maintain_frame_early");

    /// <summary>The time to the beginning, then to the end.</summary>
    public string Countdown =>
        Localization.Get("wold_maintain_time", XCountdown.GetTimeString(XCountdown.MODE.H_M_S, (Now < Start ? Start : End) - Now));
}
