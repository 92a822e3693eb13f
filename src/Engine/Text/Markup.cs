using System.Text;

namespace Crownmere.Engine;

/// <summary>How markup dresses a letter.</summary>
readonly record struct LetterStyle(SKColor? Color = null, bool Underline = false, bool Italic = false, bool Strike = false,
    string? Link = null);

/// <summary>
/// The tags inside texts: "[RRGGBB]" and "[RRGGBBAA]" up to "[-]", [u], [i], [b], [s] and [url=…] up to their ends.
/// Whatever is no tag shows as it stands, and tags without a partner do no harm.
/// </summary>
public static class Markup
{
    // An invisible character behind a bracket says that the bracket is only a bracket.
    const char Guard = '\u2060';

    /// <summary>Makes a text from outside, a player's name say, show letter for letter.</summary>
    public static string Escape(string playerText) => playerText.Replace("[", "[" + Guard);

    /// <summary>The text without its tags.</summary>
    public static string Strip(string text) => text.Contains('[') ? Parse(text, default, []) : text;

    /// <summary>Returns the text without tags and adds the style of each of its letters.</summary>
    internal static string Parse(string text, LetterStyle style, List<LetterStyle> styles)
    {
        var plain = new StringBuilder(text.Length);
        var colors = new Stack<SKColor?>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '[' && text.IndexOf(']', i) is > 0 and var end && Apply(text, i + 1, ref end, ref style, colors))
            {
                i = end;
                continue;
            }
            plain.Append(text[i]);
            styles.Add(style);
            if (text[i] == '[' && i + 1 < text.Length && text[i + 1] == Guard) i++;
        }
        return plain.ToString();
    }

    /// <summary>Changes the style as the tag says; false if it is none. A quoted link may hold brackets, so the end can move.</summary>
    static bool Apply(string text, int start, ref int end, ref LetterStyle style, Stack<SKColor?> colors)
    {
        var tag = text.AsSpan(start, end - start);
        if (tag.StartsWith("url=", StringComparison.OrdinalIgnoreCase))
        {
            var quoted = tag.Length > 4 && tag[4] is '"' or '\'';
            if (quoted && text.IndexOf(tag[4] + "]", start + 5, StringComparison.Ordinal) is > 0 and var close) end = close + 1;
            style = style with { Link = text[(start + 4)..end].Trim('"', '\'') };
            return true;
        }
        if (tag.Length is 6 or 8 && uint.TryParse(tag, System.Globalization.NumberStyles.AllowHexSpecifier, null, out var value))
        {
            colors.Push(style.Color);
            style = style with { Color = tag.Length == 6 ? new SKColor(value | 0xFF000000) : new SKColor(value >> 8 | value << 24) };
            return true;
        }
        switch (tag)
        {
            case "-":
                if (colors.TryPop(out var color)) style = style with { Color = color };
                return true;
            case "u" or "U": style = style with { Underline = true }; return true;
            case "/u" or "/U": style = style with { Underline = false }; return true;
            case "i" or "I": style = style with { Italic = true }; return true;
            case "/i" or "/I": style = style with { Italic = false }; return true;
            case "s" or "S": style = style with { Strike = true }; return true;
            case "/s" or "/S": style = style with { Strike = false }; return true;
            case "/url" or "/URL": style = style with { Link = null }; return true;
            // Both voices are bold already.
            case "b" or "B" or "/b" or "/B": return true;
            default: return false;
        }
    }
}
