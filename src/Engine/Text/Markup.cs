using System.Text;

namespace Crownmere.Engine;

/// <summary>How markup dresses a letter.</summary>
readonly record struct LetterStyle(SKColor? Color = null, bool Underline = false, bool Italic = false, bool Strike = false,
    string? Link = null, string? Picture = null);

/// <summary>
/// The tags inside texts: [u], [i], [b], [s] up to their ends, "[RRGGBB]" and "[RRGGBBAA]" up to "[-]", and [url=…] up to "[/url]" or
/// "[-]", which ends the innermost link or colour. "{e7}" is the sprite "e7" among the letters.
/// Whatever is no tag shows as it stands, and tags without a partner do no harm.
/// </summary>
public static class Markup
{
    // An invisible character behind a bracket says that the bracket is only a bracket.
    const char Guard = '\u2060';

    /// <summary>Stands in a text for a picture.</summary>
    internal const char Picture = '\uFFFC';

    /// <summary>Stand for "{e0}" and those after it while somebody writes, so that a caret passes each in one step.</summary>
    const char FirstPacked = '\uE000', LastPacked = '\uE3E7';

    /// <summary>Makes a text from outside, a player's name say, show letter for letter. Once is enough, but twice does no harm.</summary>
    public static string Escape(string playerText) => playerText.Replace($"[{Guard}", "[").Replace("[", $"[{Guard}");

    /// <summary>The text without its tags.</summary>
    public static string Strip(string text) => text.Contains('[') ? Parse(text, default, [], withPictures: false) : text;

    /// <summary>Takes all tags out of what somebody has written, also those that only appear when others are gone.</summary>
    public static string Clean(string playerText)
    {
        var (text, less) = (playerText, Strip(playerText));
        while (less != text) (text, less) = (less, Strip(less));
        return text;
    }

    /// <summary>Makes a single character of each "{e7}".</summary>
    internal static string Pack(string text)
    {
        var packed = new StringBuilder(text.Length);
        for (var i = 0; i < text.Length; i++)
        {
            if (PictureAt(text, i) is { } picture)
            {
                packed.Append((char)(FirstPacked + int.Parse(picture.AsSpan(1))));
                i += picture.Length + 1;
            }
            else if (PackedPicture(text[i]) is null)
            {
                packed.Append(text[i]);
            }
        }
        return packed.ToString();
    }

    internal static string Unpack(string packed) => !HasPacked(packed) ? packed
        : string.Concat(packed.Select(static letter => PackedPicture(letter) is { } picture ? $"{{{picture}}}" : $"{letter}"));

    internal static bool HasPacked(string text) => text.AsSpan().ContainsAnyInRange(FirstPacked, LastPacked);

    /// <summary>The name of the sprite for which a character stands.</summary>
    internal static string? PackedPicture(char letter) => letter is >= FirstPacked and <= LastPacked ? $"e{letter - FirstPacked}" : null;

    /// <summary>Whether a text has anything to be parsed.</summary>
    internal static bool IsIn(string text) => text.Contains('[') || text.Contains("{e");

    /// <summary>Returns the text without tags and adds the style of each of its letters.</summary>
    internal static string Parse(string text, LetterStyle style, List<LetterStyle> styles, bool withPictures = true)
    {
        var plain = new StringBuilder(text.Length);
        var open = new List<LetterStyle>();
        for (var i = 0; i < text.Length; i++)
        {
            if (text[i] == '[' && text.IndexOf(']', i) is > 0 and var end && Apply(text, i + 1, ref end, ref style, open))
            {
                i = end;
                continue;
            }
            if (withPictures && PictureAt(text, i) is { } picture)
            {
                plain.Append(Picture);
                styles.Add(style with { Picture = picture });
                i += picture.Length + 1;
                continue;
            }
            plain.Append(text[i]);
            styles.Add(style);
            if (text[i] == '[' && i + 1 < text.Length && text[i + 1] == Guard) i++;
        }
        return plain.ToString();
    }

    /// <summary>The name of the sprite in "{e7}".</summary>
    static string? PictureAt(string text, int start)
    {
        const int longest = 5;
        if (text.AsSpan(start) is not ['{', 'e', ..] || text.IndexOf('}', start) - start is not (> 2 and <= longest and var length))
            return null;
        var name = text.Substring(start + 1, length - 1);
        return name[1..].All(char.IsAsciiDigit) && SpriteBook.Has(name) ? name : null;
    }

    /// <summary>Changes the style as the tag says; false if it is none. A quoted link may hold brackets, so the end can move.</summary>
    /// <param name="open">The styles before each colour and link that has no end yet.</param>
    static bool Apply(string text, int start, ref int end, ref LetterStyle style, List<LetterStyle> open)
    {
        var tag = text.AsSpan(start, end - start);
        if (tag.StartsWith("url=", StringComparison.OrdinalIgnoreCase))
        {
            var quoted = tag.Length > 4 && tag[4] is '"' or '\'';
            if (quoted && text.IndexOf(tag[4] + "]", start + 5, StringComparison.Ordinal) is > 0 and var close) end = close + 1;
            open.Add(style);
            style = style with { Link = text[(start + 4)..end].Trim('"', '\'') };
            return true;
        }
        if (tag.Length is 6 or 8 && uint.TryParse(tag, System.Globalization.NumberStyles.AllowHexSpecifier, null, out var value))
        {
            open.Add(style);
            style = style with { Color = tag.Length == 6 ? new SKColor(value | 0xFF000000) : new SKColor(value >> 8 | value << 24) };
            return true;
        }
        switch (tag)
        {
            case "-":
                if (open.Count == 0) return true;
                style = style with { Color = open[^1].Color, Link = open[^1].Link };
                open.RemoveAt(open.Count - 1);
                return true;
            case "u" or "U": style = style with { Underline = true }; return true;
            case "/u" or "/U": style = style with { Underline = false }; return true;
            case "i" or "I": style = style with { Italic = true }; return true;
            case "/i" or "/I": style = style with { Italic = false }; return true;
            case "s" or "S": style = style with { Strike = true }; return true;
            case "/s" or "/S": style = style with { Strike = false }; return true;
            case "/url" or "/URL":
                var link = style.Link;
                if (open.FindLastIndex(before => before.Link != link) is >= 0 and var opening) open.RemoveAt(opening);
                style = style with { Link = null };
                return true;
            // Both voices are bold already.
            case "b" or "B" or "/b" or "/B": return true;
            default: return false;
        }
    }
}
