namespace Crownmere.Server;

/// <summary>What a server needs to know before it starts.</summary>
public sealed record ServerOptions
{
    /// <summary>The folder of the saves. One server at a time uses it.</summary>
    public string SaveFolder { get; init; } = Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify),
        "crownmere", "players");

    /// <summary>The folder of the configuration tables.</summary>
    public string TableFolder { get; init; } = ContentFolder.Locate("tables");

    /// <summary>The folder of archives that clients fetch: zip files of tables, texts or pictures.</summary>
    public string ArchiveFolder { get; init; } = ContentFolder.Locate("archives");

    /// <summary>The port on this machine; 0 lets the system choose a free one.</summary>
    public int Port { get; init; }

    /// <summary>The clock that the server's own follows. A new world takes its zone.</summary>
    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>The player is asked before the world lives through a leap of that clock, see <see cref="ServerClock.Leap"/>.</summary>
    public bool DoubtsLeaps { get; init; }

    /// <summary>The same one brings the same luck. Without it each start has luck of its own.</summary>
    public int? Seed { get; init; }

    /// <summary>Lets a developer enter the game as another player.</summary>
    public bool AllowAdminLogin { get; init; }

    /// <summary>Whoever begins here has played for years.</summary>
    public bool Veterans { get; init; }

    /// <summary>
    /// The server's lords answer, help and defend themselves, but begin nothing. So it is in tests, which wake them when they are about
    /// that.
    /// </summary>
    public bool DoNeighboursSleep { get; set; }

    /// <summary>Shows a code to whoever has the phone or the e-mail address; else only the console tells it.</summary>
    public Action<string, string> Deliver { get; init; } = (_, _) => { };

    /// <summary>Only the player himself plays here, so he may read where his saves lie.</summary>
    public bool ShowsFolder { get; init; }

    /// <summary>Hears what the server does. What strangers have sent can't pass for a line of its own there.</summary>
    public Action<string> Log { get; init => field = line => value(LogLine.From(line)); } = _ => { };

    /// <summary>Reads the words of a command line; what can't be understood throws a <see cref="FormatException"/> that says so.</summary>
    public static ServerOptions Parse(IReadOnlyList<string> words)
    {
        var options = new ServerOptions();
        for (var i = 0; i < words.Count; i += 2)
            options = (words[i], words.ElementAtOrDefault(i + 1)) switch
            {
                ("--port" or "--saves", null or "" or ['-', '-', ..]) => throw new FormatException($"{words[i]} wants a value."),
                ("--port", var text) => options with
                {
                    Port = text.ToInt() is { } port and >= 0 and <= ushort.MaxValue
                        ? port : throw new FormatException($"\"{text}\" is no port: these are numbers up to {ushort.MaxValue}."),
                },
                ("--saves", var folder) => options with { SaveFolder = folder },
                _ => throw new FormatException($"There is no option \"{words[i]}\"; --help lists them."),
            };
        return options;
    }
}
