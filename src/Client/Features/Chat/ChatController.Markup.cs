using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Crownmere;

/// <remarks>The colours and links in what is said.</remarks>
public sealed partial class ChatController
{
    const string Words = Tints.Plain, Place = Tints.Link, End = "[-]";

    /// <summary>Whether nobody could read anything in a text: blanks, signs without a shape, and what fields don't take.</summary>
    public static bool SaysNothing(string text) => text.EnumerateRunes().All(static sign =>
        Letters.IsBlank(sign) || Letters.IsDeviceEmoji(sign) || Rune.GetUnicodeCategory(sign) is UnicodeCategory.NonSpacingMark);

    /// <summary>
    /// Dresses what a player has typed for sending: a place in it becomes a link that leads there. The only place of a line takes the
    /// whole line, since that is easier to hit.
    /// </summary>
    public static string GetChatMsg(string text)
    {
        if (!Link().IsMatch(text) && HasManyPlaces(text))
            return Words + MapPlace.Anywhere().Replace(text,
                static place => MapPlace.In(place.Value, farAway: true)!.Value.Link + Place + place.Value + End + End) + End;
        var line = MapPlace.Anywhere().Replace(text, Place + "$0" + End);
        if (!Link().IsMatch(line) && MapPlace.In(text, farAway: true) is { } place)
            line = place.Link + Words + line + End + End;
        return Words + line + End;
    }

    /// <summary>
    /// Makes what the player has typed ready to be sent, so that all of it shows. A text that was copied from the chat has its link again.
    /// </summary>
    /// <param name="parts">The text that stood in the field before he began, as <see cref="GetBBCodeStruct"/> gave it; none for a new
    /// line.</param>
    public static string Dress(JsonTree? parts, string typed)
    {
        if (OtherManager.getInstance().s_translatObj is { } copied && copied.GetString("content") == typed && copied.GetString("url") != "")
            parts = copied;
        return GetBBCodeString(parts, typed == parts?.GetString("content") ? typed : Markup.Escape(typed));
    }

    /// <summary>Takes a line apart: its link as "url", if it has one, and its bare words as "content".</summary>
    public static JsonTree GetBBCodeStruct(string text)
    {
        var parts = JsonTree.Create("content", ColorCode().Replace(Link().Replace(text, ""), ""));
        // Each of several places gets its own link again.
        if (Link().Matches(text) is [var link])
            parts["url"] = link.Value;
        return parts;
    }

    /// <summary>Puts a line together again after its words were edited.</summary>
    /// <param name="parts">What <see cref="GetBBCodeStruct"/> gave; none for a new line.</param>
    public static string GetBBCodeString(JsonTree? parts, string text)
    {
        var url = parts?.GetString("url") ?? "";
        if (text.Length > 0 && text == parts?.GetString("content"))
            return url.Length > 0 ? url + text + End : HasManyPlaces(text) ? GetChatMsg(text) : text;
        // Cities stand on cells whose numbers are both even or both odd.
        var led = url.StartsWith($"[url='event:{MapPlace.Command},", StringComparison.Ordinal) ? MapPlace.In(text) : null;
        return led is { } place && (place.X + place.Y) % 2 == 0 ? place.Link + text + End : GetChatMsg(text);
    }

    static bool HasManyPlaces(string text) => MapPlace.Anywhere().Count(text) > 1;

    [GeneratedRegex(@"\[url='[^']*'\]")]
    private static partial Regex Link();

    [GeneratedRegex(@"\[(?:-|[0-9A-Z]{6})\]")]
    private static partial Regex ColorCode();
}
