namespace Crownmere.App;

/// <summary>What the player or developer asked for at the start.</summary>
sealed record CommandLine
{
    /// <summary>What somebody types to start the game: it is part of the project, or was published.</summary>
    public static string Program => LayoutSources.Exist ? "./play" : Path.GetFileName(Environment.ProcessPath) ?? "crownmere";

    public static string Help => $"""
        Crownmere

          {Program}                          the game
          {Program} --as veteran             a lord who has played for years, with all that this brings
          {Program} --gallery                all screens, to browse and try
          {Program} --screen NAME            opens a screen after the log-in
          {Program} --screen NAME --with "build_idu=1 ..."    the same with what the screen wants to know
          {Program} --layout NAME            shows a layout at once, without the game behind it
          {Program} --battle "H1,H2 M1,M3"   lets heroes and monsters of these ids fight
          {Program} --shot FILE              saves a picture of the city or of that screen, and leaves
          {Program} --do "STEP; STEP; ..."   plays by itself
          {Program} --verify URL             fights the victories again that players reported to that server; needs no window
          {Program} --tour FOLDER [PATTERN]  saves a picture of every screen, or of those whose names fit, such as "Hero|Dragon",
                                          and sheets with all of them small

          --home DIR                      keeps saves and settings in that folder
          --size 720x1280                 the window's size in pixels
          --fps N                         frames per second, whatever the game asks for
          --server URL                    plays on another server than the built-in one
          --verbose                       tells the terminal all that goes into game.log, which lies beside the settings

        Steps. Places are design units from the upper left corner; the window is 640 wide.
          tap NAME | tap X Y              waits until the element shows; NAME may be a path, "Panel/Wish"
          drag X1 Y1 X2 Y2 [SECONDS]      type TEXT        key NAME        wheel N
          wait SECONDS | wait NAME        shot FILE        quit
          server COMMAND                  what others or time would do: "server skip 3600"; "server ?" lists all
          lowmemory                       lets go of all that is unused, as when memory runs out
        The program leaves after a last step that is a shot.

        Whatever opens a screen, takes a picture or plays by itself begins in a new city, which goes with the program, unless
        --home names a folder. Only --do alone begins with a newcomer's story; --screen MainCityUI --do "..." goes to the city.
        """;

    public string? Screen { get; init; }

    /// <summary>What that screen is opened with.</summary>
    public JsonTree With { get; init; } = JsonTree.Empty;

    public string? Layout { get; init; }

    /// <summary>The two sides of a test battle.</summary>
    public string? Battle { get; init; }

    public string? Server { get; init; }

    /// <summary>The terminal hears more than errors.</summary>
    public bool IsVerbose { get; init; }

    /// <summary>The server whose players' battles are to be fought again.</summary>
    public string? Verify { get; init; }

    /// <summary>The folder of saves and settings.</summary>
    public string? Home { get; init; }

    /// <summary>Whoever begins has played for years.</summary>
    public bool AsVeteran { get; init; }

    /// <summary>Whoever looks at all screens wants to see them filled, as only years of play fill them.</summary>
    public bool ShowsVeteran => AsVeteran || Tour is not null || Screen == "GalleryUI";

    /// <summary>Only something is to be looked at or tried, so no city of the player's is touched.</summary>
    public bool IsVisit =>
        Home is null && (AsVeteran || Tour is not null || (Screen ?? Layout ?? Battle ?? Shot) is not null || Steps.Count > 0);

    /// <summary>None: as many frames a second as the game wants.</summary>
    public int? Rate { get; init; }

    /// <summary>None: as large as the monitor allows.</summary>
    public (int Width, int Height)? Size { get; init; }

    /// <summary>Where the picture goes that is taken when all steps are done.</summary>
    public string? Shot { get; init; }

    /// <summary>Takes pictures of many screens.</summary>
    public Step? Tour { get; init; }

    public IReadOnlyList<Step> Steps { get; init; } = [];

    /// <summary>All that the program does by itself. What is asked for one screen waits for that screen.</summary>
    public IReadOnlyList<Step> Plan =>
    [
        .. ShowsLayout || Screen is null && Tour is null && (Shot is null || Steps.Count > 0)
            ? Array.Empty<Step>()
            : [new("wait", Samples.ScreenOf(Screen ?? "MainCityUI"))],
        .. Steps,
        .. Tour is null ? Array.Empty<Step>() : [Tour],
        .. Shot is null ? Array.Empty<Step>() : [new("wait", "0.4"), new("shot", Shot)],
    ];

    /// <summary>Nothing of the game is needed.</summary>
    public bool ShowsLayout => Layout is not null;

    public bool ShowHelp { get; init; }

    /// <summary>
    /// Reads the words of the command line; what can't be understood throws a <see cref="FormatException"/> that says so.
    /// </summary>
    public static CommandLine Parse(IReadOnlyList<string> words)
    {
        var line = new CommandLine();
        for (var i = 0; i < words.Count; i++)
        {
            var option = words[i];
            line = option switch
            {
                "--verbose" => line with { IsVerbose = true },
                "--help" or "-h" => line with { ShowHelp = true },
                "--layout" => line with { Layout = Value() },
                "--gallery" => line with { Screen = "GalleryUI" },
                "--screen" => line with { Screen = Value() },
                "--with" => line with { With = ReadPairs(Value()) },
                "--battle" => line with { Battle = Value() },
                "--as" =>
                    line with { AsVeteran = Value() == "veteran" ? true : throw new FormatException($"Nobody plays as \"{words[i]}\".") },
                "--home" => line with { Home = Path.GetFullPath(Value()) },
                "--server" => line with { Server = Address(Value()) },
                "--verify" => line with { Verify = Address(Value()) },
                "--fps" => line with { Rate = Number(Value(), 1, 1000) },
                "--size" => line with { Size = ReadSize(Value()) },
                "--shot" => line with { Shot = Value() },
                "--tour" => line with { Tour = new("tour", Path.GetFullPath(Value())) { Pattern = More() } },
                "--do" => line with { Steps = [.. line.Steps, .. Step.Parse(Value())] },
                _ => throw new FormatException($"There is no option \"{option}\"; --help lists them."),
            };

            string More() => i + 1 < words.Count && !words[i + 1].StartsWith("--", StringComparison.Ordinal) ? words[++i] : "";

            string Value() => More() is { Length: > 0 } value ? value : throw new FormatException($"{option} wants a value.");
        }
        // Most screens show their best to somebody for whom everything is open.
        if (line is { Tour: not null, Server: null }) line = line with { AsVeteran = true };
        return line is { AsVeteran: true, Server: not null } ? throw new FormatException("Only the built-in server knows veterans.") : line;
    }

    static JsonTree ReadPairs(string text)
    {
        var tree = new JsonTree();
        foreach (var pair in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            tree[pair.Split('=')[0]] = pair.Split('=', 2) is [_, var value]
                ? value
                : throw new FormatException($"\"{pair}\" is no name=value.");
        return tree;
    }

    static (int, int) ReadSize(string text) => text.Split('x') is [var width, var height]
        ? (Number(width, 100, 8192), Number(height, 100, 8192))
        : throw new FormatException($"\"{text}\" is no size like 720x1280.");

    /// <summary>Most people leave "http://" out.</summary>
    static string Address(string text)
    {
        var address = text.Contains("://") ? text : "http://" + text;
        return Uri.TryCreate(address, UriKind.Absolute, out var place) && place.Scheme is "http" or "https"
            ? address : throw new FormatException($"\"{text}\" is no address like http://127.0.0.1:8080.");
    }

    static int Number(string text, int least, int most) =>
        text.ToInt() is { } number && number >= least && number <= most
            ? number : throw new FormatException($"\"{text}\" is no whole number from {least} to {most}.");
}
