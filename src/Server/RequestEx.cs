using System.Globalization;

namespace Crownmere.Server;

/// <summary>
/// Reads the fields of a request or a socket message, which may hold anything. What makes no sense is refused, so an action gets only
/// what it can work with.
/// </summary>
public static class RequestEx
{
    const int LongestId = 64, LongestText = 1000;

    /// <summary>An id, of which a path can be made: letters, digits, "_" and "-".</summary>
    public static string Id(this JsonTree request, string name)
    {
        var id = request.GetString(name);
        return IsId(id) ? id : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>An id of which a path can be made, or "" where a request may name nothing.</summary>
    public static string OptionalId(this JsonTree request, string name) => request.GetString(name).Length == 0 ? "" : request.Id(name);

    /// <summary>How many: at least one.</summary>
    public static long Count(this JsonTree request, string name) => request.Number(name, 1);

    /// <summary>A whole number within bounds. A missing one is 0.</summary>
    public static int Number(this JsonTree request, string name, int least = 0, int most = int.MaxValue)
    {
        var number = ReadNumber(request.GetString(name));
        return number >= least && number <= most ? (int)number : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>An amount of goods, which players count by the billion.</summary>
    public static long Amount(this JsonTree request, string name) =>
        ReadNumber(request.GetString(name)) is >= 0 and var amount ? amount : throw new Refusal(Refusal.BadRequest);

    /// <summary>
    /// Refuses a deed when something else has come into the place of what the player was shown. A request that names only a place or a
    /// price says in "shown" what he saw there.
    /// </summary>
    public static void CheckShown(this JsonTree request, string present, string code = Refusal.Gone)
    {
        if (request.GetString("shown") is { Length: > 0 } shown && shown != present)
            throw new Refusal(code);
    }

    /// <summary>What a player has written. Longer texts are refused.</summary>
    public static string Text(this JsonTree request, string name, int longest = LongestText)
    {
        var text = request.GetString(name);
        return text.Length <= longest ? text : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>How many of each: a tree of ids and counts. Those of which there are none are left out, but not all may be.</summary>
    public static JsonTree Counts(this JsonTree request, string name)
    {
        var (sent, counts) = (request.Tree(name), new JsonTree());
        foreach (var id in sent.GetKeys())
            if (!IsId(id))
                throw new Refusal(Refusal.BadRequest);
            else if (sent.Number(id) is > 0 and var count)
                counts[id] = (long)count;
        return counts.IsEmpty() ? throw new Refusal(Refusal.BadRequest) : counts;
    }

    /// <summary>A list of ids, written as "3,7" or "[3,7]".</summary>
    public static List<string> Ids(this JsonTree request, string name)
    {
        var ids = request.GetString(name).Trim('[', ']').Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(static id => id.Trim('"')).Distinct().ToList();
        return ids.TrueForAll(IsId) ? ids : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>
    /// A nested tree, which a form holds as JSON text; empty when there is none. What is in it must be read as carefully.
    /// </summary>
    public static JsonTree Tree(this JsonTree request, string name) => request.GetObject(name) switch
    {
        JsonTree tree => tree,
        null or "" => new(),
        var text => JsonTree.Parse($"{text}") ?? throw new Refusal(Refusal.BadRequest),
    };

    static bool IsId(string text) =>
        text.Length is > 0 and <= LongestId && text.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');

    static long ReadNumber(string text) =>
        text.Length == 0 ? 0 : long.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var number)
            ? number
            : long.MinValue;
}
