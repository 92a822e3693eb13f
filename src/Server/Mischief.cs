using Microsoft.AspNetCore.Http;

namespace Crownmere.Server;

/// <summary>What can go wrong with a reply on its way.</summary>
public enum Trouble { None, Slow, Broken, Failed, Lost }

/// <summary>Spoils the next replies on purpose, so that the client's answers to a bad line can be seen and tested.</summary>
public sealed class Mischief
{
    readonly Lock m_lock = new();
    Trouble m_trouble;
    int m_left;
    TimeSpan m_delay;

    public void Plan(Trouble trouble, int replies = 1, TimeSpan delay = default)
    {
        lock (m_lock)
            (m_trouble, m_left, m_delay) = (trouble, replies, delay);
    }

    /// <summary>Sends the reply, or what is left of it.</summary>
    public async Task Spoil(HttpContext context, string reply, Func<HttpContext, string, Task> write)
    {
        switch (Next(out var delay))
        {
            case Trouble.Slow:
                await Task.Delay(delay);
                break;
            case Trouble.Broken:
                reply = "<html>This is no answer at all.</html>";
                break;
            case Trouble.Failed:
                context.Response.StatusCode = StatusCodes.Status500InternalServerError;
                return;
            case Trouble.Lost:
                context.Abort();
                return;
        }
        await write(context, reply);
    }

    Trouble Next(out TimeSpan delay)
    {
        lock (m_lock)
        {
            delay = m_delay;
            if (m_left == 0)
                return Trouble.None;
            m_left--;
            return m_trouble;
        }
    }
}
