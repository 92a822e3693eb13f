namespace Crownmere;

/// <summary>Makes identifiers that are unique on this device, for requests and objects of the client.</summary>
public static class LocalUIDGenerator
{
    static readonly DateTime s_start_time = new(2014, 1, 1);
    static int s_second_sn;
    static int s_last_second = CurrentSecond();

    public static string NextUID()
    {
        var second = CurrentSecond();
        // A clock that was set back must not bring old ones again: servers take those for requests that they have answered.
        if (second <= s_last_second)
            s_second_sn++;
        else
            (s_last_second, s_second_sn) = (second, 0);
        return $"c-{s_last_second}-{s_second_sn}";
    }

    static int CurrentSecond() => (int)(DeviceClock.UtcNow - s_start_time).TotalSeconds;
}
