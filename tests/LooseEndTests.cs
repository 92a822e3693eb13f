using System.Reflection;
using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>
/// The client names screens, controllers, actions and messages in strings before they are built. Each that isn't there yet has a line
/// in LooseEnds.txt, sorted as LC_ALL=C does. Whoever builds it takes the line away and lets the callers call it directly.
/// </summary>
public sealed partial class LooseEndTests
{
    static readonly Assembly s_client = typeof(GlobalManager).Assembly, s_server = typeof(Crownmere.Server.GameServer).Assembly;

    static readonly string s_root = FindRoot();

    static readonly List<(string File, int Number, string Text)> s_lines = [.. Lines("src/Client", "*.cs"), .. Lines("content/tables", "*.json")];

    static readonly HashSet<string> s_clientMethods = [.. s_client.GetTypes().SelectMany(static type =>
        type.GetMethods(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static)).Select(static method => method.Name)];

    static readonly string s_serverCode = string.Join('\n', Lines("src/Server", "*.cs").Select(static line => line.Text));

    /// <summary>How things are named, by what they are called in the list and how one sees that they are there.</summary>
    static readonly (Regex Mention, Func<string, string> Name, Func<string, bool> Exists)[] s_kinds =
    [
        (Screen(), static name => name, static name => TypeOf(name) is not null),
        (Layout(), static name => "UI" + name[..^2], Layouts.Has),
        (Controller(), static name => name, static name => TypeOf(name) is not null),
        (Action(), static name => name.Replace('/', '.'), static name => IsAnswered(name.Split('.', '/'))),
        (SocketMessage(), static name => name, static name => s_serverCode.Contains(name)),
        (ObjectMessage(), static name => "Send " + name, s_clientMethods.Contains),
        (Link(), static name => "FeatureLinks." + name, static name => s_lines.Exists(line => line.Text.Contains($"FeatureLinks.{name} ="))),
    ];

    [Fact]
    public void What_is_named_but_not_built_is_listed()
    {
        Layouts.AddAssembly(s_client);
        var gaps = new SortedDictionary<string, string>(StringComparer.Ordinal);
        List<string> faults = [];
        foreach (var (file, number, text) in s_lines)
        {
            foreach (var (mention, nameOf, exists) in s_kinds)
            {
                foreach (var name in mention.Matches(text).Select(static match => match.Groups[1].Value))
                {
                    if (!exists(name))
                        gaps.TryAdd(nameOf(name), $"{file}:{number}");
                    else if (file.EndsWith(".cs", StringComparison.Ordinal) && TypeOf(name)?.IsSubclassOf(typeof(XUI)) == true)
                        faults.Add($"{name} is built; call it directly in {file}:{number}");
                }
            }
        }
        var listed = File.ReadAllLines(Path.Combine(s_root, "tests", "LooseEnds.txt"));
        faults.AddRange(gaps.Where(gap => !listed.Contains(gap.Key)).Select(static gap => $"{gap.Key} isn't built, and not listed; see {gap.Value}"));
        faults.AddRange(listed.Where(name => !gaps.ContainsKey(name)).Select(static name => $"{name} is listed and no longer missing"));
        faults.AddRange(listed.Zip(listed.Skip(1)).Where(static pair => StringComparer.Ordinal.Compare(pair.First, pair.Second) >= 0)
            .Select(static pair => $"{pair.Second} stands in the wrong place of the list"));
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    static Type? TypeOf(string name) => s_client.GetType("Crownmere." + name);

    static bool IsAnswered(string[] action) => s_server.GetTypes().Any(type => type.GetMethod(action[1]) is not null
        && (type.Name == action[0] || type.GetCustomAttributesData().Any(mark => mark.ConstructorArguments is [{ Value: string group }] && group == action[0])));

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

    [GeneratedRegex(@"\.Send\(""(\w+)""")]
    private static partial Regex ObjectMessage();

    [GeneratedRegex(@"FeatureLinks\.(\w+)(?! =)\b")]
    private static partial Regex Link();
}
