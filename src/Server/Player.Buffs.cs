namespace Crownmere.Server;

/// <summary>The player's bonuses, by keys such as "10_spd_build".</summary>
public sealed partial class Player
{
    /// <summary>The permanent bonus and those that run for a time, as a fraction.</summary>
    public float Buff(string key, long now) => State.GetFloat("update_buff." + key)
        + State.GetSubJsonTreeList("time_buff." + key).Where(buff => buff.GetInt64("endTime") > now).Sum(buff => buff.GetFloat("add"));

    /// <summary>A time shortened by a bonus, rounded as the client shows it.</summary>
    public long Shorten(double seconds, string key, long now) => (long)MathF.Round((float)seconds / (1 + Buff(key, now)));
}
