using System.Text.Json;
using System.Text.RegularExpressions;
using Crownmere.Server;

namespace Crownmere.Tests.Data;

/// <summary>The texts that are shipped: each key once, and one for every key that the sources name.</summary>
public sealed partial class GameTextsTests
{
    static readonly string s_sources = Path.Combine(ContentFolder.Locate(".."), "src");

    public static JsonTree English { get; } = Read("English");

    public static TheoryData<string> Languages =>
        [.. Directory.GetDirectories(ContentFolder.Locate("texts")).Select(folder => Path.GetFileName(folder))];

    [Theory]
    [MemberData(nameof(Languages))]
    public void A_language_says_each_thing_once_with_the_places_and_marks_of_English(string language)
    {
        foreach (var (key, text) in Read(language))
            Assert.Equal((key, Marks(English.GetString(key))), (key, Marks((string)text!)));

        // A number may rule a noun and a verb, and so stand twice.
        static string Marks(string text) => string.Join(' ', Place().Matches(text).Select(place => place.Groups["place"].Value).Distinct()
            .Concat(Mark().Matches(text).Select(mark => mark.Value)).Order());
    }

    /// <remarks>The page beside the texts says what each of these is called instead.</remarks>
    [Theory]
    [InlineData("English",
        @"\b(storehouse|foot soldier|den|resource|equipment|speed-up|soul stone|evasion|tap|bidding|my lord|saved on)s?\b|\bactivit")]
    [InlineData("German", @"\b(Lord|Armee|Fußsoldat|Gefährtin|Rohstoff|Ressource|Shop|verknüpf|mein Fürst|gespart bei)")]
    public void One_thing_has_one_name(string language, string others) =>
        Assert.DoesNotContain(Read(language), text => Regex.IsMatch((string)text.Value!, others, RegexOptions.IgnoreCase));

    /// <summary>A grouped number, as in "KINGDOM_POS,3,1,020", would lead elsewhere.</summary>
    [Theory]
    [MemberData(nameof(Languages))]
    public void Numbers_in_links_stay_plain(string language) =>
        Assert.DoesNotContain(Read(language), static text => Regex.IsMatch((string)text.Value!, @"event:[^']*\{\d\}"));

    /// <remarks>A language that is still being translated may lack some, which show in English.</remarks>
    [Fact]
    public void German_lacks_nothing() => Assert.Empty(English.GetKeys().Except(Read("German").GetKeys()));

    /// <remarks>A task that changes in its table needs another text, in each language.</remarks>
    [Theory]
    [MemberData(nameof(Languages))]
    public void A_task_says_what_to_build_and_how_many(string language)
    {
        var (tables, texts) = (new GameTables(ContentFolder.Locate("tables"), Assert.Fail), Read(language));
        var tasks = tables["task_growth"].Rows.Concat(tables["task_main"].Rows)
            .Where(task => tables["building"].ContainsKey(task.Row.GetString("target")));
        Assert.All(tasks, task =>
        {
            var kind = task.Row.GetString("target");
            var (text, building) = (texts.GetString("task_desc_" + task.Id), texts.GetString("build_name_" + kind));
            Assert.Contains(building.Split(' ')[^1], text, StringComparison.OrdinalIgnoreCase);
            Assert.Equal(task.Row.GetInt("target_num") > 1, text.Contains("{0"));
            var (level, first) = (task.Row.GetString("target_state"), tables["building"].GetTree(kind).Keys.First());
            Assert.Contains(level == first ? "" : level, text);
        });
    }

    [Fact]
    public void Every_key_that_a_layout_names_has_a_text()
    {
        var named = Sources("Client", "*.xml").SelectMany(layout => LayoutKey().Matches(layout))
            .Select(match => match.Groups["key"].Value).ToHashSet();
        Assert.True(named.Count > 400, "The layouts name hardly any texts: the pattern no longer fits them.");
        Assert.Empty(named.Where(IsMissing).Order());
    }

    /// <remarks>Keys may be put together, and come from methods that say why something can't be done.</remarks>
    [Fact]
    public void Every_key_that_code_can_show_has_a_text()
    {
        // No creature talks in the game's own tables. The others tell how a log-in went, and that a place has no rules.
        string[] others = ["creeps_name_{}", "event_mode", "ok", "undefined"];
        var shown = new TextFlow(typeof(LocalizationMgr).GetMethod(nameof(LocalizationMgr.Get))!).Words()
            .Where(static one => ShownKey().IsMatch(one.Words)).ToLookup(static one => one.Words, static one => one.Where);
        Assert.True(shown.Count(static one => English.ContainsKey(one.Key)) > 2500, "The way to most texts is no longer found.");
        Assert.Empty(shown.Where(one => !HasText(one.Key) && !others.Contains(one.Key))
            .Select(static one => $"{one.Key}, from {string.Join(" and ", one)}"));

        static bool HasText(string key) => English.ContainsKey(key)
            || key.Contains("{}") && new Regex($"^{key.Replace("{}", ".+")}$") is var fitting && English.Keys.Any(fitting.IsMatch);
    }

    /// <remarks>
    /// Many keys are put together: "pack_" and a number, or "{family}_task_{id}". Of these a beginning, middle or end must be named.
    /// </remarks>
    [Fact]
    public void Every_text_has_a_place()
    {
        var sources = string.Join('\n', Sources("", "*.cs").Concat(Sources("", "*.xml"))
            .Concat(Directory.EnumerateFiles(ContentFolder.Locate("tables"), "*.json", SearchOption.AllDirectories)
                .Select(File.ReadAllText)));
        var words = All(Word());
        var quoted = All(Quoted()).Select(static text => text.Replace("-", "")).ToHashSet();
        var (beginnings, middles, ends) = (All(Beginning()), All(Middle()), All(End()));
        Assert.False(IsNamed("nobody" + "sText"), "The patterns find everything.");
        Assert.Empty(English.GetKeys().Where(key => !IsNamed(key)).Order());

        HashSet<string> All(Regex part) => [.. part.Matches(sources).Select(static match => match.Groups["part"].Value)];

        bool IsNamed(string key) => words.Contains(key) || quoted.Contains(key) || quoted.Contains(Number().Replace(key, ""))
            || middles.Any(key.Contains) || key.EndsWith("_title") && IsNamed(key[..^"_title".Length])
            || Enumerable.Range(1, key.Length - 1).Any(i => beginnings.Contains(key[..i]) || ends.Contains(key[i..])
                || key[i - 1] == '_' && quoted.Contains(key[..i]));
    }

    [Fact]
    public void Every_refusal_tells_the_player_why()
    {
        // The client has a page of its own for these.
        string[] pages = ["maintenace", "err_login", "codeFlase", "del_account"];
        var code = string.Join('\n', Sources("Server", "*.cs"));
        var constants = Constant().Matches(code).ToLookup(match => match.Groups["name"].Value, match => match.Groups["value"].Value);
        var codes = RefusalCode().Matches(code).SelectMany(match => match.Groups["key"] is { Success: true } key ? [key.Value]
            : constants[match.Groups["name"].Value]).ToHashSet();
        Assert.True(codes.Count > 10, "The server hardly refuses anything: the pattern no longer fits it.");
        Assert.Empty(codes.Where(key => !English.ContainsKey(key)).Except(pages).Order());
    }

    /// <summary>Whether something looks like the key of a text, and there is none.</summary>
    internal static bool IsMissing(string text) => Key().IsMatch(text) && !English.ContainsKey(text);

    static JsonTree Read(string language)
    {
        var (texts, homes) = (new JsonTree(), new Dictionary<string, string>());
        foreach (var file in Directory.GetFiles(ContentFolder.Locate(Path.Combine("texts", language)), "*.json"))
        {
            using var json = JsonDocument.Parse(File.ReadAllBytes(file));
            foreach (var text in json.RootElement.EnumerateObject())
            {
                var home = $"{language}/{Path.GetFileName(file)}";
                Assert.True(homes.TryAdd(text.Name, home), $"\"{text.Name}\" stands in {homes[text.Name]} and again in {home}.");
                texts[text.Name] = text.Value.GetString();
            }
        }
        return texts;
    }

    static IEnumerable<string> Sources(string room, string files) =>
        Directory.EnumerateFiles(Path.Combine(s_sources, room), files, SearchOption.AllDirectories)
            .Where(static file => !file.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
            .Select(File.ReadAllText);

    /// <summary>A place to fill in, as {0}, or with forms for one and for many, as {0:one day|# days}.</summary>
    [GeneratedRegex(@"\{(?<place>\w+)(:[^{}|]+\|[^{}|]*#[^{}|]*)?\}")]
    private static partial Regex Place();

    /// <summary>A mark for colour, lines and links, as [u].</summary>
    [GeneratedRegex(@"\[[^\[\]]+\]")]
    private static partial Regex Mark();

    /// <summary>A key is one word with a seam; other texts are shown as they are.</summary>
    [GeneratedRegex(@"^[A-Za-z][a-z]*[_A-Z0-9]\w*$")]
    private static partial Regex Key();

    /// <summary>What isn't written out; "{}" stands for what only the running game knows.</summary>
    [GeneratedRegex(@"^(?=.*[A-Za-z]{2})[\w{}]+$")]
    private static partial Regex ShownKey();

    [GeneratedRegex("""\b(text|title)="(?<key>[^"]+)"[\s/>]""")]
    private static partial Regex LayoutKey();

    [GeneratedRegex(@"(?<part>\w+)")]
    private static partial Regex Word();

    [GeneratedRegex("""
        "(?<part>[^"\n]*)"
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Quoted();

    [GeneratedRegex("""
        "(?<part>[A-Za-z]\w+\ ?)(?=\{|"\ \+)
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex Beginning();

    [GeneratedRegex(@"\}(?<part>\w{5,})\{")]
    private static partial Regex Middle();

    [GeneratedRegex("""
        (\}|\+\ ")(?<part>\w{3,})"
        """, RegexOptions.IgnorePatternWhitespace)]
    private static partial Regex End();

    [GeneratedRegex(@"_?\d+$")]
    private static partial Regex Number();

    [GeneratedRegex("""\b(?<name>\w+) = "(?<value>[^"]*)"[,;]""")]
    private static partial Regex Constant();

    [GeneratedRegex("""new Refusal\(("(?<key>[^"]+)"|([A-Z]\w*\.)?(?<name>[A-Z]\w*))""")]
    private static partial Regex RefusalCode();
}
