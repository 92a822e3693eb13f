using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Picks one value out of a JSON text without reading all of it. It knows neither escapes nor nesting.</summary>
public static class TovrinParser
{
    /// <summary>The value behind the first mention of a name in any case; "" when there is none.</summary>
    public static string ExtractFieldFromJson(string json, string fieldName) => Regex.Match(json,
        $$"""
        "{{Regex.Escape(fieldName)}}":\s*(?:"(?<value>[^"]*)"|(?!")(?<value>[^,} ]*)[,} ]|)
        """, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant).Groups["value"].Value.Trim('\t', '\r', '\n');

    /// <summary>-1 when the text tells of no event.</summary>
    public static int ExtractEventTypeFromJson(string json) =>
        ExtractFieldFromJson(json, "eventType") is { Length: > 0 } type ? int.Parse(type) : -1;
}
