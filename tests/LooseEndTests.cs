using System.Reflection;
using System.Text.RegularExpressions;

namespace Crownmere.Tests;

/// <summary>
/// Client and tables name screens, controllers, actions and messages in strings, which no compiler checks. Each must be there.
/// </summary>
public sealed partial class LooseEndTests
{
    /// <summary>The server tells what stands in a player's State without these messages.</summary>
    const string StateTellsItself = "the player's State tells itself";

    static readonly Assembly s_client = typeof(GlobalManager).Assembly, s_server = typeof(Crownmere.Server.GameServer).Assembly;

    static readonly string s_root = FindRoot();

    static readonly HashSet<string> s_clientMethods = [.. s_client.GetTypes().SelectMany(static type =>
        type.GetMethods(BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance)).Select(static method => method.Name)];

    static readonly string s_serverCode = string.Join('\n', Lines("src/Server", "*.cs").Select(static line => line.Text));

    /// <summary>What the client knows and the server never sends in ordinary play, with the reason.</summary>
    static readonly Dictionary<string, string> s_neverSent = new()
    {
        ["MailKind.Lines"] = "the staff's", ["MailKind.Countdown"] = "the staff's", ["MailKind.Moments"] = "the staff's",
        ["MailKind.ServerMoments"] = "the staff's", ["MailKind.WebShop"] = "the shop on the web is the publisher's",
        ["MailKind.OnThePhone"] = "there is no game for phones",
        ["MailKind.Credited"] = "gifts lie in their mails until somebody takes them", ["MailKind.Thanks"] = "the same",
        ["MailKind.AuctionEnd"] = "plain mails tell who has won", ["MailKind.Wonder"] = "plain mails name wonders too",
        ["NoticeKind.Text"] = "each notice has its row",
        ["ZemMsgNo.ACK_GATE_USER_LOGIN_TICK"] = "only the staff sends somebody away",
        ["ZemMsgNo.ACK_ITEM_DATA_SYNC"] = StateTellsItself, ["ZemMsgNo.ACK_CHURCH_SOUL_LIST"] = StateTellsItself,
        ["ZemMsgNo.ACK_EFFECT"] = StateTellsItself, ["ZemMsgNo.ACK_SYNC_SWORD"] = StateTellsItself,
        ["ZemMsgNo.ACK_EFFECT_ITEM"] = "all bonuses come anew", ["ZemMsgNo.ACK_GROUP_TECH_UPDATE"] = "all bonuses come anew",
        ["ZemMsgNo.ACK_GROUP_BUILD_DATA_SYNC"] = "the whole garrison comes anew",
        ["ZemMsgNo.ACK_GROUP_BUILD_DEL_MARCH"] = "the whole garrison comes anew",
        ["ZemMsgNo.ACK_JSON_NOTICE_MESSAGE"] = "all bonuses come anew", ["ZemMsgNo.ACK_SYSTEM_NOTICE"] = "a refusal shows a line too",
    };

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
        var faults =
            from line in Lines("src/Client", "*.cs").Concat(Lines("content/tables", "*.json"))
            from kind in s_kinds
            from name in kind.Mention.Matches(line.Text).Select(static match => match.Groups[1].Value)
            where !kind.Exists(name)
            select $"{name} isn't there, and {line.File}:{line.Number} needs it";
        Assert.Empty(faults);
    }

    /// <summary>Tables ask for deeds by their numbers. What nobody counts is never done, and what has no place leads nowhere.</summary>
    [Fact]
    public void What_tasks_ask_for_counts_and_has_its_place()
    {
        var tables = new Crownmere.Server.GameTables(ContentFolder.Locate("tables"), Assert.Fail);
        var asked = Directory.EnumerateFiles(ContentFolder.Locate("tables"), "*.json")
            .SelectMany(file => Rows(tables[Path.GetFileNameWithoutExtension(file)])).Select(static row => (Deed)row.GetInt("deed"))
            .Concat(Types("task_daily", "type").Select(DeedNumbers.Daily.DeedOf))
            .Concat(Types("payment_sevenday_task", "task_type").Select(DeedNumbers.FirstWeeks.DeedOf))
            .Concat(Types("arms_race_task", "type").Select(static type => (Deed)type))
            .Where(static deed => deed != Deed.None).Distinct().ToList();
        // New days come by themselves, and time can be saved everywhere.
        Assert.Equal([Deed.Visit, Deed.Haste], asked.Where(static deed => !TaskManager.HasPlace(deed)).Order());
        Assert.DoesNotContain(asked, static deed =>
            !Regex.IsMatch(s_serverCode, $@"\b(Report|Count\w*)\(.*\bDeed\.{deed}\b|\bDeed\.{deed}\b.*=>"));

        IEnumerable<int> Types(string table, string column) =>
            Rows(tables[table]).Where(row => row.ContainsKey(column)).Select(row => row.GetInt(column));

        static IEnumerable<JsonTree> Rows(JsonTree tree) =>
            tree.Values.OfType<JsonTree>().SelectMany(static row => Rows(row).Prepend(row));
    }

    /// <summary>
    /// Both sides share the names of mails, notices, cards and messages. What the client can show, the server sends without a command of
    /// the console, and not only to lords who begin late in the game.
    /// </summary>
    [Fact]
    public void What_the_client_knows_the_server_sends()
    {
        var code = string.Join('\n', Directory.EnumerateFiles(Path.Combine(s_root, "src/Server"), "*.cs", SearchOption.AllDirectories)
            .Where(static file => !file.Contains("/obj/")).Select(static file => Extraordinary().Replace(File.ReadAllText(file), "")));
        var names = new[] { typeof(MailKind), typeof(NoticeKind) }
            .SelectMany(static kind => Enum.GetNames(kind).Select(name => $"{kind.Name}.{name}"))
            .Concat(typeof(ChatCard).GetFields().Select(static card => $"{nameof(ChatCard)}.{card.Name}"))
            .Concat(Answers("src/Client"));
        var missing = names.Distinct().Where(name => !Regex.IsMatch(code, $@"\b{Regex.Escape(name)}\b"));
        Assert.Equal(s_neverSent.Keys.Order(), missing.Order());
    }

    [Fact]
    public void What_the_server_tells_is_heard() => Assert.Empty(Answers("src/Server").Except(Answers("src/Client")));

    /// <summary>Whoever knows where a feature's screens are finds its rules and its tests under the same name.</summary>
    [Theory]
    [InlineData("src/Server/Features")]
    [InlineData("tests/Client/Features")]
    public void A_feature_has_one_name_everywhere(string folder) => Assert.DoesNotContain(
        Directory.EnumerateFiles(Path.Combine(s_root, folder), "*.cs", SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(Path.Combine(s_root, folder), Path.GetDirectoryName(file)!)),
        static feature => !Directory.Exists(Path.Combine(s_root, "src/Client/Features", feature)));

    /// <summary>The server's messages that a folder's code names.</summary>
    static IEnumerable<string> Answers(string folder) =>
        Lines(folder, "*.cs").SelectMany(static line => Answer().Matches(line.Text)).Select(static name => name.Value);

    static Type? TypeOf(string name) => s_client.GetType("Crownmere." + name);

    static bool IsAnswered(string[] action) => s_server.GetTypes().Any(type => type.GetMethod(action[1]) is not null
        && (type.Name == action[0] || type.GetCustomAttributesData()
            .Any(mark => mark.ConstructorArguments is [{ Value: string group }] && group == action[0])));

    /// <summary>The lines of a folder's files, without comments.</summary>
    static IEnumerable<(string File, int Number, string Text)> Lines(string folder, string files) =>
        from file in Directory.EnumerateFiles(Path.Combine(s_root, folder), files, SearchOption.AllDirectories)
        where !file.Contains("/obj/")
        from line in File.ReadLines(file).Select(static (text, i) => (Text: text.TrimStart(), Number: i + 1))
        where !line.Text.StartsWith("//", StringComparison.Ordinal)
            // What the log says of builds looks like actions.
            && !line.Text.StartsWith("SetBuildQueueLog", StringComparison.Ordinal)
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

    [GeneratedRegex(@"\bZemMsgNo\.ACK_[A-Z0-9_]+")]
    private static partial Regex Answer();

    /// <summary>The methods of the console, and those that make a lord late in the game.</summary>
    [GeneratedRegex(@"^    (?:\[Command\(.*?\)\]\n    public (?:string|void)|public override void MakeVeteran)[^\n]*(?:\n    \{\n.*?\n    \}|.*?;)$",
        RegexOptions.Singleline | RegexOptions.Multiline)]
    private static partial Regex Extraordinary();

    [GeneratedRegex(@"\b(REQ_[A-Z0-9_]+)\b")]
    private static partial Regex SocketMessage();

    /// <summary>What an open screen is asked to do by whoever doesn't know its class.</summary>
    [GeneratedRegex(@"\.OnEvent\([^,()]+, ""(\w+)""")]
    private static partial Regex ScreenMessage();
}
