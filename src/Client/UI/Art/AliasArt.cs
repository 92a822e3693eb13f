namespace Crownmere;

/// <summary>
/// The table "picture": names that the game's code and tables have for what our kit calls otherwise. Under each of them a button also has
/// its looks.
/// </summary>
sealed class AliasArt : IRecipes
{
    /// <summary>A table of pictures: their names, and what they are in the kit.</summary>
    public static Dictionary<string, string> Read(string table) =>
        (ConfigManager.__LoadScript(table) ?? JsonTree.Empty).ToDictionary(static row => row.Key, static row => row.Value as string ?? "");

    /// <summary>What a table says that a picture is. If the kit lacks it, the name's words would be read, and may show another.</summary>
    public static SpriteRecipe? Find(string picture)
    {
        var recipe = SpriteBook.Find(picture);
        if (recipe is null)
            Misses.Note("sprite", picture);
        return recipe;
    }

    public void Add(SpriteBook.Writer book)
    {
        var pictures = Read("picture");
        foreach (var (name, picture) in pictures)
            book.AddLater(name, () => Find(picture)!);
        book.AddPattern("(.+?)" + Emblem.States, match => pictures.TryGetValue(match.Groups[1].Value, out var picture)
            // A sign without a ground looks the same under the finger.
            ? SpriteBook.Find(picture + match.Groups[2].Value) ?? SpriteBook.Find(picture) : null);
    }
}
