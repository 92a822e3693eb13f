namespace Crownmere.Server;

/// <summary>The player's bonuses, by keys such as "10_spd_build".</summary>
public sealed partial class Player
{
    /// <summary>The permanent bonus and those that run for a time, as a fraction.</summary>
    public float Buff(string key, long now) => State.GetFloat("update_buff." + key)
        + State.GetSubJsonTreeList("time_buff." + key).Where(buff => buff.GetInt64("endTime") > now).Sum(buff => buff.GetFloat("add"));

    /// <summary>
    /// What a bonus was worth from one time to another, on average. The permanent one hasn't changed since whatever comes by the hour was
    /// booked; see <see cref="ActionGroup.BookGains"/>.
    /// </summary>
    public double Buff(string key, long from, long to) => State.GetFloat("update_buff." + key)
        + State.GetSubJsonTreeList("time_buff." + key).Sum(buff => buff.GetFloat("add") / Math.Max(1.0, to - from)
            * Math.Max(0, Math.Min(to, buff.GetInt64("endTime")) - Math.Max(from, buff.GetInt64("startTime"))));
}
