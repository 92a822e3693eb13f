using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>
/// A title on its plate. In English its words begin with capitals, though a button or a label may have the same text without.
/// </summary>
public sealed partial class WindowTitle : Component
{
    /// <summary>A text as a title.</summary>
    public static string Of(string text) => LocalizationMgr.language == LocalizationMgr.DEFAULT_LANGUAGE
        ? MainWord().Replace(text, static letter => letter.Value.ToUpperInvariant()) : text;

    protected override void Awake()
    {
        if (gameObject.GetComponent<Label>() is { } label)
            label.Text = Of(label.Text);
    }

    /// <remarks>Small words stay small, but not at the end.</remarks>
    [GeneratedRegex(@"(?<=\s)(?!(a|an|and|as|at|by|for|from|in|into|of|on|or|the|to|with)\s)[a-z]")]
    private static partial Regex MainWord();
}
