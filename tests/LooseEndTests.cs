using System.Reflection;
using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>
/// Client and tables name screens, controllers, actions and messages in strings, which no compiler checks. Each must be there.
/// </summary>
public sealed partial class LooseEndTests
{
    static readonly Assembly s_client = typeof(GlobalManager).Assembly, s_server = typeof(Crownmere.Server.GameServer).Assembly;

    static readonly string s_root = FindRoot();

    static readonly HashSet<string> s_clientMethods = [.. s_client.GetTypes().SelectMany(static type =>
        type.GetMethods(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance)).Select(static method => method.Name)];

    static readonly string s_serverCode = string.Join('\n', Lines("src/Server", "*.cs").Select(static line => line.Text));

    /// <summary>How things are named, and how one sees that they are there.</summary>
    static readonly (Regex Mention, Func<string, bool> Exists)[] s_kinds =
    [
        (Screen(), static name => TypeOf(name) is not null),
        (Layout(), Layouts.Has),
        (Controller(), static name => TypeOf(name) is not null),
        (Action(), static name => IsAnswered(name.Split('.', '/'))),
        (SocketMessage(), s_serverCode.Contains),
        (ScreenMessage(), s_clientMethods.Contains),
    ];

    [Fact]
    public void What_is_named_is_there()
    {
        Layouts.AddAssembly(s_client);
        var faults = from line in Lines("src/Client", "*.cs").Concat(Lines("content/tables", "*.json"))
            from kind in s_kinds
            from name in kind.Mention.Matches(line.Text).Select(static match => match.Groups[1].Value)
            where !kind.Exists(name)
            select $"{name} isn't there, and {line.File}:{line.Number} needs it";
        Assert.Empty(faults);
    }

    [Fact]
    public void What_the_server_tells_is_heard()
    {
        var client = string.Join('\n', Lines("src/Client", "*.cs").Select(static line => line.Text));
        var heard = News().Matches(client).Select(static match => match.Value);
        Assert.Empty(News().Matches(s_serverCode).Select(static match => match.Value).Except(heard));
    }

    static Type? TypeOf(string name) => s_client.GetType("Crownmere." + name);

    static bool IsAnswered(string[] action) => s_server.GetTypes().Any(type => type.GetMethod(action[1]) is not null
        && (type.Name == action[0] || type.GetCustomAttributesData()
            .Any(mark => mark.ConstructorArguments is [{ Value: string group }] && group == action[0])));

    /// <summary>The lines of a folder's files, without comments.</summary>
    static IEnumerable<(string File, int Number, string Text)> Lines(string folder, string files) =>
        from file in Directory.EnumerateFiles(Path.Combine(s_root, folder), files, SearchOption.AllDirectories)
        where !file.Contains("/obj/")
        from line in File.ReadLines(file).Select(static (text, i) => (Text: text.TrimStart(), Number: i + 1))
        // What the log says of builds looks like actions.
        where !line.Text.StartsWith("//", StringComparison.Ordinal) && !line.Text.StartsWith("SetBuildQueueLog", StringComparison.Ordinal)
        select (Path.GetRelativePath(s_root, file), line.Number, line.Text);

    static string FindRoot()
    {
        var folder = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(folder.FullName, "Crownmere.slnx")))
            folder = folder.Parent!;
        return folder.FullName;
    }

    [GeneratedRegex(@"""(UI[A-Z][a-zA-Z0-9]*)(?<!UI)(?:\.\w+)?""")]
    private static partial Regex Screen();

    [GeneratedRegex(@"""((?!Refresh|Update|BackTo)[A-Z][a-z]\w*UI)""")]
    private static partial Regex Layout();

    [GeneratedRegex(@"""(\w+(?:Controller|Manager|Mgr))""")]
    private static partial Regex Controller();

    /// <summary>What stands behind such a group with an underscore is a part of the player's data.</summary>
    [GeneratedRegex(@"""(\w+Action2?[./][a-zA-Z0-9]+)""")]
    private static partial Regex Action();

    [GeneratedRegex(@"\b(REQ_[A-Z0-9_]+)\b")]
    private static partial Regex SocketMessage();

    [GeneratedRegex(@"\bZemMsgNo\.ACK_[A-Z0-9_]+\b")]
    private static partial Regex News();

    /// <summary>What an open screen is asked to do by whoever doesn't know its class.</summary>
    [GeneratedRegex(@"\.OnEvent\([^,()]+, ""(\w+)""")]
    private static partial Regex ScreenMessage();
}
