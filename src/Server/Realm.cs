namespace Crownmere.Server;

/// <summary>What concerns the whole world.</summary>
public sealed class Realm : Record
{
    /// <summary>When the world began. Heroes and buildings that come later count the days from it.</summary>
    public long Born => State.GetInt64("born");

    /// <summary>The seconds by which its calendar is ahead of universal time. Its days begin with those of whoever began it.</summary>
    public int Zone => State.GetInt("zone");

    /// <summary>How far the world's time is ahead of the machine's.</summary>
    public long Ahead => State.GetInt64("ahead");
}
