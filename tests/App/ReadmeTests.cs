/*
 * Takes the play commands, test filters and code examples out of the README pages and checks them
 * against the game. Find runs one of the patterns below over all those pages and gives each
 * distinct match once. Commands are parsed and, if they name a screen, played by Follow; filters
 * must match a test or sample; and what examples add must not exist yet. The checks that a list
 * isn't empty keep a pattern that finds nothing from passing as success.
 */
using System.Text.RegularExpressions;
using Crownmere.App;
using Crownmere.Server;

namespace Crownmere.Tests.App;

/// <summary>What the pages of this project tell people to type does something.</summary>
public sealed partial class ReadmeTests : GameTest
{
    [Fact]
    public void What_a_page_lets_play_can_be_played()
    {
        // Splits a command much as a shell does and drops the quotes. Parse throws on words it
        // doesn't know, so this step is already a check.
        var lines = Find(Play()).Select(static command => Word().Matches(command).Select(static word => word.Value.Trim('"')).ToList())
            .Select(CommandLine.Parse).ToList();

        Assert.Empty(lines.Select(NameCheck.Complain).OfType<string>());
        Assert.Contains(lines, static line => line.Steps.Count > 0);
        foreach (var line in lines.Where(static line => line.Screen is not null))
            Follow(line);
    }

    [Fact]
    public void What_a_page_lets_test_is_a_test()
    {
        var tests = typeof(ReadmeTests).Assembly.GetTypes().Select(static type => type.Name).Concat(Samples.Names).ToList();
        // Keeps what follows the last ~ of each part: A~Hero&B~Well gives Hero and Well.
        var chosen = Find(Filter()).SelectMany(static filter => filter.Split('&')).Select(static part => part.Split('~')[^1]).ToList();

        Assert.NotEmpty(chosen);
        // Part of a name is enough, as it is for the ~ of a test filter.
        Assert.All(chosen, name => Assert.Contains(tests, test => test.Contains(name)));
    }

    /// <summary>Whoever follows an example would else find two of its classes, actions or rows.</summary>
    [Fact]
    public void What_an_example_adds_is_not_there_yet()
    {
        var examples = Find(Example()).ToList();
        var known = new[] { typeof(GameServer), typeof(Samples) }.SelectMany(static one => one.Assembly.GetTypes())
            .Select(static type => type.Name).ToHashSet();
        // All tables become one text, in which rows are searched for as they are written.
        var tables = string.Concat(Directory.EnumerateFiles(ContentFolder.Locate("tables"), "*.json", SearchOption.AllDirectories)
            .Select(File.ReadAllText));
        var added = examples.SelectMany(static example => NewClass().Matches(example)).Select(static match => match.Value).ToList();
        var rows = examples.Select(static example => NewRow().Match(example)).Where(static row => row.Success).ToList();

        Assert.NotEmpty(added);
        Assert.DoesNotContain(added, known.Contains);
        Assert.NotEmpty(rows);
        // Compares the quoted name with its colon and brace, so the same word used as a mere value
        // doesn't count.
        Assert.DoesNotContain(rows, row => tables.Contains(row.Groups[1].Value));
        // Only an example that names its group with Answers can be checked, as an action is looked
        // up by group and name.
        foreach (var example in examples)
            if (Group().Match(example) is { Success: true } group)
                Assert.DoesNotContain(NewAction().Matches(example), action => Server.Actions.Action($"{group.Value}.{action.Value}") is not null);
    }

    /// <summary>Opens the screen and does the steps on it, but for those that need a window.</summary>
    void Follow(CommandLine line)
    {
        // Starts from home, so that a screen left open by the command before can't pass for this
        // one.
        GoHome();
        if (line.With.IsEmpty()) Samples.Open(line.Screen!);
        else Screens.ShowUI(line.Screen!, line.With);
        Settle();
        // The typed name may be that of a sample, so it is turned into the screen's name first.
        Assert.True(Screens.IsUIActive(Samples.ScreenOf(line.Screen!)), $"{line.Screen} did not open");
        // A server step must not get the same reply as "?" does. Steps that fit none of the cases,
        // such as a tap at coordinates, are passed over.
        foreach (var step in line.Steps)
        {
            if (step is { Verb: "tap", Numbers: [] }) Tap(step.Rest);
            else if (step.Verb == "server") Assert.NotEqual(Server.Console.Run("?"), Server.Console.Run(step.Rest));
            else if (step is { Verb: "wait", Numbers: [var seconds] }) Step(seconds);
        }
    }

    static IEnumerable<string> Find(Regex what) =>
        new[] { "src", "content" }.Select(static folder => ContentFolder.Locate("../" + folder))
            .SelectMany(static folder => Directory.EnumerateFiles(folder, "README.md", SearchOption.AllDirectories))
            .Append(ContentFolder.Locate("../README.md"))
            .SelectMany(page => what.Matches(File.ReadAllText(page))).Select(static match => match.Value.Trim()).Distinct();

    /// <summary>
    /// Stops at a backtick, a line's end or a sign that ends the command: "./play --gallery # all"
    /// gives --gallery once trimmed.
    /// </summary>
    [GeneratedRegex(@"(?<=\./play )[^`\n#&|]*")]
    private static partial Regex Play();

    [GeneratedRegex(@"(?<=--filter ""?)[\w~&]+")]
    private static partial Regex Filter();

    /// <summary>
    /// Singleline lets the dot cross lines, and the lazy star stops at the first closing fence, so
    /// that two examples don't become one.
    /// </summary>
    [GeneratedRegex(@"(?<=```(csharp|json)\n).*?(?=```)", RegexOptions.Singleline)]
    private static partial Regex Example();

    [GeneratedRegex(@"(?<= class )\w+")]
    private static partial Regex NewClass();

    /// <summary>
    /// Without the multiline option ^ is the start of the example, so only a row that opens it is
    /// found.
    /// </summary>
    [GeneratedRegex(@"^\{? ?(""\w+"": \{)")]
    private static partial Regex NewRow();

    [GeneratedRegex(@"(?<=Answers\("")\w+")]
    private static partial Regex Group();

    [GeneratedRegex(@"(?<=public JsonTree\? )\w+")]
    private static partial Regex NewAction();

    /// <summary>
    /// The quoted form comes first; otherwise "tap A; wait 1" would be cut at its blanks.
    /// </summary>
    [GeneratedRegex("""
        "[^"]*"|\S+
        """)]
    private static partial Regex Word();
}
