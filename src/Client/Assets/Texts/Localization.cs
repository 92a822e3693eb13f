namespace Crownmere;

/// <summary>The game's texts in the player's language.</summary>
public static class Localization
{
    /// <summary>The text of a key; the key itself when there is none.</summary>
    public static string Get(string key) => LocalizationMgr.Get(key);

    /// <summary>The text with its places {0}, {1} ... filled in.</summary>
    public static string Get(string key, params object?[]? args)
    {
        var text = LocalizationMgr.Get(key);
        if (args is null)
            return text;
        try
        {
            return NumberForms.Fill(text, args);
        }
        catch (FormatException)
        {
            Misses.Note("text with fitting places", key);
            return text;
        }
    }
}
