/*
 * Works out from source text, data tables and layouts which screens nothing opens. The first
 * question runs the whole search, and later ones use its result. The search cuts the sources into
 * classes, notes who calls whom, then tests the screen of each layout. Since it only reads text, a
 * name put together at run time goes unnoticed.
 */
using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>
/// Knows the screens to which no way leads in the game, since only their samples open them. A screen counts as reached when anything
/// but its own class names it, or calls that class or one that it is made from. What these call of themselves doesn't count.
/// </summary>
static partial class ScreenDoors
{
    static readonly Lazy<HashSet<string>> s_missing = new(Find);

    public static bool AreMissingFor(string screen) => s_missing.Value.Contains(screen);

    static HashSet<string> Find()
    {
        var root = ContentFolder.Locate("..");
        var sources = Read(Path.Combine(root, "src"), "*.cs", "Samples", "Gallery", "obj")
            .SelectMany(static file => Class().Split(file)).Where(static code => !Sample().IsMatch(code))
            .Select(static code => (Class: Name().Match(code).Value, Code: code)).ToList();
        var tables = string.Join('\n', Read(ContentFolder.Locate("tables"), "*.json"));
        var callers = sources.SelectMany(static source => Call().Matches(source.Code)
            .Select(match => (Called: match.Groups["class"].Value, By: source.Class))).Distinct()
            .ToLookup(static it => it.Called, static it => it.By);
        var screens = typeof(XUI).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(XUI)))
            .ToDictionary(static type => type.Name);
        return [.. Read(Path.Combine(root, "src", "Client"), "*.xml", "Gallery").Select(static layout => Screen().Match(layout))
            .Where(match => match.Success && !IsReached(match.Groups["name"].Value, match.Groups["class"].Value))
            .Select(static match => match.Groups["name"].Value)];

        bool IsReached(string name, string its)
        {
            // A class that isn't found has no family, so only tables and quoted names can save its
            // screen.
            var family = Family(screens.GetValueOrDefault(its)).ToList();
            return family.SelectMany(one => callers[one]).Except(family).Any()
                || tables.Contains($"\"{name}\"")
                || sources.Exists(source => source.Class != its && source.Code.Contains($"\"{name}\""));
        }
    }

    static IEnumerable<string> Family(Type? type)
    {
        // XUI is left out, or one call to it from elsewhere would make all its screens count as
        // reached.
        for (; type is not null && type != typeof(XUI); type = type.BaseType)
            yield return type.Name;
    }

    /// <summary>
    /// The words in without may stand anywhere in the path below the folder, so "obj" also drops
    /// "objects".
    /// </summary>
    static List<string> Read(string folder, string files, params string[] without) =>
        [.. Directory.EnumerateFiles(folder, files, SearchOption.AllDirectories)
            .Where(file => !without.Any(Path.GetRelativePath(folder, file).Contains)).Select(File.ReadAllText)];

    /// <summary>
    /// Finds "ShopUI.Open" but not "shop.Open".
    /// </summary>
    [GeneratedRegex("""(?<!cref=")\b(?<class>[A-Z]\w+)\.[A-Z]""")]
    private static partial Regex Call();

    /// <summary>
    /// The lookahead keeps "class X" at the start of its piece, where Name and Sample look for it.
    /// Modifiers and doc comments before it end the previous piece.
    /// </summary>
    [GeneratedRegex(@"(?=\bclass [A-Z])")]
    private static partial Regex Class();

    [GeneratedRegex(@"^class [^{]*\bISamples\b")]
    private static partial Regex Sample();

    [GeneratedRegex(@"(?<=^class )\w+")]
    private static partial Regex Name();

    /// <summary>
    /// A layout whose class doesn't directly follow its name isn't matched, and so never counts as
    /// missing.
    /// </summary>
    [GeneratedRegex("""<screen name="(?<name>[^"]+)" class="(?<class>\w+)""")]
    private static partial Regex Screen();
}
