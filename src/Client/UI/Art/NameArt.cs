namespace Crownmere;

/// <summary>
/// Reads the names that the game's code and tables have for their icons. They say in Chinese, written in Latin letters, what is
/// on the picture: "btn_zhanzhengkuangre" is a button with the fever of war. The longest word decides that the table "picture_word" knows.
/// </summary>
sealed class NameArt : IRecipes
{
    /// <summary>"lvdi" and its like name the ground that a glyph lies on.</summary>
    static readonly (string Ground, string Button)[] s_grounds =
        [("lvdi", "leaf"), ("hongdi", "crimson"), ("zidi", "violet"), ("landi", "sky"), ("huangdi", "amber")];

    /// <summary>The longest first, each with the colour of its button and its pin.</summary>
    (string Word, string[] Look)[] m_words = [];

    public void Add(SpriteBook.Writer book)
    {
        var words = AliasArt.Read("picture_word").SelectMany(static row => row.Key.Split(' ').Select(word => (word, row.Value.Split('_'))));
        m_words = [.. words.OrderByDescending(static entry => entry.word.Length)];
        book.AddPattern($"[Bb]tn_(\\w+?){Emblem.States}", match =>
        {
            var name = match.Groups[1].Value;
            if (Find(name) is not { } look)
                return null;
            var ground = s_grounds.FirstOrDefault(ground => name.StartsWith(ground.Ground, StringComparison.Ordinal)).Button;
            return AliasArt.Find($"emblem_{ground ?? look[0]}_{look[^1].Split('@')[0]}{match.Groups[2].Value}");
        });
        book.AddPattern(@"(?:[Ii]con|[Ii]mage|img|tb|build_fx)_(\w+)|(\w+)_(?:icon|biao)", match =>
            Find(match.Groups[1].Value + match.Groups[2].Value) is { } look ? AliasArt.Find("icon_" + look[^1]) : null);
    }

    string[]? Find(string name)
    {
        var parts = name.ToLowerInvariant().Split('_');
        // A short word would be found in many others, so it must stand alone.
        return Array.Find(m_words, entry => entry.Word.Length < 4
            ? parts.Contains(entry.Word) : name.Contains(entry.Word, StringComparison.OrdinalIgnoreCase)).Look;
    }
}
