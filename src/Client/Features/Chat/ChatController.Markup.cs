using System.Text.RegularExpressions;

namespace Crownmere;

/// <remarks>The colours and links in what is said.</remarks>
public sealed partial class ChatController
{
    /// <summary>Takes a line apart: its link as "url", if it has one, and its bare words as "content".</summary>
    public static JsonTree GetBBCodeStruct(string text)
    {
        var parts = JsonTree.Create("content", ColorCode().Replace(Link().Replace(text, ""), ""));
        if (Link().Match(text) is { Success: true } link)
            parts["url"] = link.Value;
        return parts;
    }

    [GeneratedRegex(@"\[url='.*'\]")]
    private static partial Regex Link();

    [GeneratedRegex(@"\[(?:-|[0-9A-Z]{6})\]")]
    private static partial Regex ColorCode();
}
