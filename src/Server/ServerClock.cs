namespace Crownmere.Server;

/// <summary>The server's time in whole seconds. It follows this machine's clock or one that a test holds, and can be set ahead.</summary>
public sealed class ServerClock(Func<long>? source = null)
{
    readonly Func<long> m_source = source ?? (() => DateTimeOffset.UtcNow.ToUnixTimeSeconds());
    long m_ahead, m_held;

    public long Now => Interlocked.Read(ref m_held) is not 0 and var held ? held : m_source() + Interlocked.Read(ref m_ahead);

    /// <summary>Hours that this machine's time is ahead of universal time; the game's days begin with the player's own.</summary>
    public static int Zone => DateTimeOffset.Now.Offset.Hours;

    public long NextMidnight
    {
        get
        {
            const int Day = 24 * 60 * 60;
            var ahead = Zone * 60 * 60;
            return ((Now + ahead) / Day + 1) * Day - ahead;
        }
    }

    public void Skip(long seconds)
    {
        Interlocked.Add(ref m_ahead, seconds);
        if (m_held != 0)
            Interlocked.Add(ref m_held, seconds);
    }

    /// <summary>Runs a piece of work in which no second passes: work that ends "now" must have ended in the next line too.</summary>
    public T StandStill<T>(Func<T> work)
    {
        if (m_held != 0)
            return work();
        Interlocked.Exchange(ref m_held, Now);
        try
        {
            return work();
        }
        finally
        {
            Interlocked.Exchange(ref m_held, 0);
        }
    }
}
