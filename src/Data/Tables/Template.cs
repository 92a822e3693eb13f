using System.Globalization;
using System.Text;

namespace Crownmere;

/// <summary>A text of a configuration table with places to fill in: "{id}", a column's name or a formula.</summary>
sealed class Template
{
    readonly List<(string Before, string Place, Formula? Formula)> m_pieces = [];
    readonly string m_rest;

    Template(string text)
    {
        var done = 0;
        for (var open = NextPlace(text, 0); open >= 0; open = NextPlace(text, done))
        {
            var close = text.IndexOf('}', open);
            if (close < 0)
                break;
            var place = text[(open + 1)..close];
            m_pieces.Add((text[done..open], place, place == "id" ? null : new Formula(place)));
            done = close + 1;
        }
        m_rest = text[done..];
    }

    /// <summary>Null when the text has no place to fill in; "{0}" is left to whoever formats the text later.</summary>
    public static Template? Parse(string text) => NextPlace(text, 0) >= 0 ? new Template(text) : null;

    public string Fill(RowScope scope)
    {
        var text = new StringBuilder();
        foreach (var (before, place, formula) in m_pieces)
            text.Append(before).Append(formula == null ? scope.Id : scope.Find(place) as string ?? Text(formula.Value(scope)));
        return text.Append(m_rest).ToString();
    }

    static string? Text(object number) => Convert.ToString(number, CultureInfo.InvariantCulture);

    static int NextPlace(string text, int from)
    {
        for (var open = text.IndexOf('{', from); open >= 0 && open + 1 < text.Length; open = text.IndexOf('{', open + 1))
            if (char.IsAsciiLetter(text[open + 1]) || text[open + 1] is '_' or '(')
                return open;
        return -1;
    }
}
