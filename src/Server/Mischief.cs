using Microsoft.AspNetCore.Http;

namespace Crownmere.Server;

/// <summary>What can go wrong with a reply on its way.</summary>
public enum Trouble
{
    None,
    Slow,
    Failed,
    Lost,

    /// <summary>Somebody else's page.</summary>
    Page,
    Empty,

    /// <summary>Only its first half.</summary>
    Cut,

    /// <summary>A tree without anything in it.</summary>
    Hollow,

    /// <summary>It says that all went well, and not what.</summary>
    Bare,

    /// <summary>A list where each number was.</summary>
    Wrong,
}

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
        var trouble = Next(out var delay);
        if (trouble == Trouble.Failed)
            context.Response.StatusCode = StatusCodes.Status500InternalServerError;
        else if (trouble == Trouble.Lost)
            context.Abort();
        else
        {
            await Task.Delay(delay);
            await write(context, Damage(trouble, reply));
        }
    }

    /// <summary>What happens to the next reply.</summary>
    public Trouble Next(out TimeSpan delay)
    {
        lock (m_lock)
        {
            delay = default;
            if (m_left == 0)
                return Trouble.None;
            m_left--;
            delay = m_delay;
            return m_trouble;
        }
    }

    /// <summary>What a client reads in place of a reply.</summary>
    public static string Damage(Trouble trouble, string reply) => trouble switch
    {
        Trouble.Page => "<html>This is no answer at all.</html>",
        Trouble.Empty => "",
        Trouble.Cut => reply[..(reply.Length / 2)],
        Trouble.Hollow => "{}",
        Trouble.Bare => """{"msg":"ok"}""",
        Trouble.Wrong => Bend(reply),
        _ => reply,
    };

    static string Bend(string reply)
    {
        var tree = JsonTree.Parse(reply)!;
        Bend(tree.GetTree("info"));
        return tree.ToString();
    }

    static void Bend(JsonTree tree)
    {
        foreach (var (key, value) in tree.ToList())
            if (value is JsonTree below)
                Bend(below);
            else if (value is int or long or double)
                tree[key] = new List<object> { value };
            else if (value is IEnumerable<object> list)
                foreach (var entry in list.OfType<JsonTree>())
                    Bend(entry);
    }
}
