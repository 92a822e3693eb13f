/*
 * Sends fifteen requests to each action and message and looks for three faults: a failure in the
 * log, a refusal that has changed the player, and a negative number in his state. The names of the
 * fields are read from the server's sources with a pattern, and Value makes up what is in them.
 * State and notes are compared as text before and after each request. Faults are gathered and
 * shown together at the end, so one doesn't hide those of later actions.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// Sends what no honest client would to every action and message there is, with some sense mixed in, so that it gets far. What needs
/// more than luck is tried in all journeys, see <see cref="Wire"/>.
/// </summary>
public sealed partial class RubbishTests : SavedWorldTest
{
    const int Tries = 15;

    /// <summary>
    /// Among these are the greatest int and a number too great for one, broken and empty JSON, and
    /// texts where a number is expected.
    /// </summary>
    internal static readonly string[] s_rubbish =
    [
        "", " ", "-1", "0", "1", "2", "3", "7", "99999999999", "1.5", "abc", "H1.skills", "..", "*", "null", "[]", "{}", "[1,2]",
        "{\"a\":{\"b\":-1}}", "\u0000", "'; --", $"{int.MaxValue}",
    ];

    /// <summary>Where the ids are that a field with such a name may mean.</summary>
    static readonly (string Name, string Path)[] s_places =
    [
        ("hero", "heroView.had"), ("soldier", "soldier_list"), ("cure", "soldier_list"), ("idu", "maincity.building_list"),
        ("index", "maincity.building_list"),
        ("item", "bagView.item_list"), ("buff", "bagView.item_list"), ("queue", "maincity.queue"), ("tech", "techView.tech"),
        ("trap", "wall_data.traps_list"),
    ];

    readonly Random m_chance;

    public RubbishTests() => m_chance = new(Luck.Of(this));

    [Fact]
    public void Whatever_clients_send_nothing_breaks_and_a_refusal_changes_nothing()
    {
        var server = Open(Usual with { Veterans = true });
        var entry = JsonTree.Parse(server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1")))!;
        var player = server.Sessions.ByToken(entry.GetString("info.access_token"))!.Player;
        server.Console.Run("neighbours");
        var faults = new SortedSet<string>();
        // Sorting keeps the order of names fixed, so that the same seed gives the same requests.
        foreach (var action in server.Actions.Names.Concat(server.Actions.Messages).Order(StringComparer.Ordinal))
        {
            var message = server.Actions.Message(action);
            var answer = message ?? server.Actions.Action(action)!;
            // A delegate may wrap another one, and then its target is that delegate and not the
            // object with the method. The inner target is needed, as its class name leads to the
            // source file.
            var fields = Fields((answer.Target as Delegate ?? answer).Target!.GetType());
            Clock.Advance(m_chance.Next(1000));
            // Taking the player before the first snapshot keeps what the moved clock changes in
            // him from being blamed on the first request.
            server.InTurn(() => server.Players.Take(player));
            var before = Everything();
            for (var i = 0; i < Tries; i++)
            {
                var request = new JsonTree();
                // Each field is missing one time in eight, so absent ones are tried too.
                foreach (var field in fields.Where(_ => m_chance.Next(8) > 0))
                    request[field] = Value(field, player);
                // The token is right in every request, since otherwise little more than the log-in
                // check would be tried.
                request["access_token"] = entry.GetString("info.access_token");
                Log.Clear();
                // A message has no reply of its own, so Try runs it and gives one with a "msg" as
                // for an action.
                var reply = message is null ? JsonTree.Parse(server.Answer(action, request))! : server.Try(action, () =>
                {
                    server.Hear(action, player, request);
                    return null;
                });
                var (failure, isDone) = (Log.Find(static line => line.Contains("failed:")), reply.GetString("msg") == "ok");
                // What it has set going at once is no mark of the next one.
                if (isDone)
                    server.InTurn(static () => { });
                var after = Everything();
                // Only the first fault that applies is noted. A failure comes first, as the marks
                // that it may leave are its consequence.
                if (failure is not null)
                    faults.Add($"{failure.Split('\n')[0]} {failure.Split('\n').ElementAtOrDefault(1)}, asked with {request}");
                else if (!isDone && !AreSame(before, after))
                    faults.Add($"{action} was refused and left its mark: {Difference(before, after)} {request}");
                else if (Negative("", player.State) is { } path)
                    faults.Add($"{path} is negative after {action} {request}");
                // What a successful request has changed belongs to the state with which the next
                // one is compared.
                before = after;
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        string Everything() => player.State.ToString() + player.Notes;
    }

    /// <summary>What was put back was read from a text, which changes fractions a little.</summary>
    static bool AreSame(string before, string after) => before == after || Fraction().Replace(before, "") == Fraction().Replace(after, "")
        && Numbers(before).Zip(Numbers(after)).All(static pair => Math.Abs(pair.First - pair.Second) < 0.00001);

    /// <summary>
    /// AreSame pairs these by their place, which works because it has found the text between them
    /// equal. A minus isn't part of a match, so a changed sign shows in that text.
    /// </summary>
    static IEnumerable<double> Numbers(string text) =>
        Fraction().Matches(text).Select(static number => double.Parse(number.Value, CultureInfo.InvariantCulture));

    /// <summary>The fields that a class reads from requests, by its sources.</summary>
    static List<string> Fields(Type group) =>
    [
        .. Directory.EnumerateFiles(Path.Combine(ContentFolder.Locate(".."), "src", "Server"), group.Name + "*.cs",
            SearchOption.AllDirectories)
            .Select(File.ReadAllText).SelectMany(static code => Field().Matches(code).Select(static match => match.Groups[1].Value)
                .Concat(code.Contains("PlaceIn(") ? ["k", "x", "y"] : [])).Distinct(),
    ];

    /// <summary>Rubbish now and then; else what the field's name suggests, or any id that the player has.</summary>
    string Value(string field, Player player)
    {
        if (m_chance.Next(5) == 0)
            return m_chance.Pick(s_rubbish);
        // This comes before the search for ids, so a field such as "item_num" gets 0 to 3 and no
        // item.
        if (Amount().IsMatch(field))
            return $"{m_chance.Next(4)}";
        // The first name that fits wins: "heroIndex" means a hero, as "hero" stands before
        // "index". Without any match the path is null.
        var path = s_places.FirstOrDefault(place => field.Contains(place.Name, StringComparison.OrdinalIgnoreCase)).Path;
        var parts = player.State.Values.OfType<JsonTree>().SelectMany(static part => part.Values.OfType<JsonTree>())
            .Where(static part => part.Count > 0);
        // Without a path, or with nothing at it, the id comes from any filled tree two levels down
        // in the state.
        var id = m_chance.Pick((path is null ? null : player.State.GetSubJsonTree(path)) is { Count: > 0 } place
            ? place.GetKeys()
            : m_chance.Pick([.. parts]).GetKeys());
        // One id in five is sent as a tree with an amount from -1 to 4, such as {"S26":3}, for
        // fields that take several things at once.
        return m_chance.Next(5) == 0 ? JsonTree.Create(id, m_chance.Next(-1, 5)).ToString() : id;
    }

    static string Difference(string before, string after)
    {
        // Counts the characters that are equal from the start, so that the excerpts begin shortly
        // before the first difference.
        var place = before.Zip(after).TakeWhile(static pair => pair.First == pair.Second).Count();
        return $"{before.AsSpan(Math.Max(0, place - 40), 80)} / {after.AsSpan(Math.Max(0, place - 40), 80)}";
    }

    /// <summary>
    /// Goes down into each inner tree and gives the path of the first negative number, or null.
    /// Numbers kept as text are not looked at.
    /// </summary>
    static string? Negative(string path, JsonTree tree)
    {
        foreach (var (key, value) in tree)
            if (value is JsonTree inner && Negative($"{path}.{key}", inner) is { } found)
                return found;
            // West of Greenwich the server's zone is.
            else if (key != "server_timezone" && value is int or long or float or double
                && Convert.ToDouble(value, CultureInfo.InvariantCulture) < 0)
                return $"{path}.{key}";
        return null;
    }

    /// <summary>
    /// Case counts, and "lv" must end the name: "num" fits "item_num" but not "itemNum".
    /// </summary>
    [GeneratedRegex("num|count|times|type|quick|lv$")]
    private static partial Regex Amount();

    [GeneratedRegex(@"\d+(?:\.\d+)?")]
    private static partial Regex Fraction();

    /// <summary>
    /// Only a plain name in quotes right after the bracket is found. A new method that reads fields
    /// must be added here, or its fields are never sent and no test tells.
    /// </summary>
    [GeneratedRegex(@"\.(?:Id|OptionalId|Ids|Count|Number|Text|Counts|Tree|GetString|GetInt)\(""(\w+)""")]
    private static partial Regex Field();
}
