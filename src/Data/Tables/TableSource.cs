/*
 * Turns parsed JSON into plain objects that TableRecord later merges. Read descends recursively,
 * and each object becomes a TableSource whose members keep their written order, repeated keys
 * included, because merging lets later ones win. Nothing is calculated here: formulas and
 * templates stay unevaluated as values.
 */
using System.Text.Json;

namespace Crownmere;

/// <summary>A record of a configuration table as it is written.</summary>
sealed class TableSource
{
    /// <summary>What all records beside it start from.</summary>
    public const string Shared = "*";

    /// <summary>Names the record that this one starts from.</summary>
    public const string Like = "like";

    public required List<Member> Members { get; init; }

    public string? LikeWhom { get; private set; }

    /// <summary>Reads a value; <paramref name="path"/> ends at the damaged place when it fails.</summary>
    public static object? Read(JsonElement json, List<string> path)
    {
        switch (json.ValueKind)
        {
            case JsonValueKind.Object:
                var record = new TableSource { Members = new(json.GetPropertyCount()) };
                foreach (var member in json.EnumerateObject())
                {
                    var name = member.Name;
                    // The key is taken off only after success, with no finally, so an exception
                    // leaves the path at the failing member for the error message. Array elements
                    // add no step.
                    path.Add(name);
                    record.Add(name, Read(member.Value, path));
                    path.RemoveAt(path.Count - 1);
                }
                return record;
            case JsonValueKind.Array:
                var list = new List<object?>(json.GetArrayLength());
                foreach (var element in json.EnumerateArray())
                    list.Add(Read(element, path));
                return list;
            case JsonValueKind.String:
                var text = json.GetString()!;
                return text.StartsWith('=') ? new Formula(text[1..]) : Template.Parse(text) ?? (object)text;
            case JsonValueKind.Number:
                // A number with a decimal point, such as 2.0, or one beyond 64 bits becomes a
                // double.
                return json.TryGetInt64(out var whole) ? JsonReader.Box(whole) : json.GetDouble();
            default:
                return json.ValueKind == JsonValueKind.Null ? null : json.GetBoolean();
        }
    }

    void Add(string key, object? value)
    {
        // A "like" that isn't text is kept as an ordinary member; of several texts, the last wins.
        if (key == Like && value is string whom)
            LikeWhom = whom;
        else
            Members.Add(new(key, KeyRange.Parse(key), value));
    }

    public sealed record Member(string Key, KeyRange? Range, object? Value);
}
