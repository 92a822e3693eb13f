namespace Crownmere;

/// <summary>
/// The table "picture": names that the game's code and tables have for what our kit calls otherwise. Under each of them a button also has
/// its looks.
/// </summary>
sealed class AliasArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        Dictionary<string, string> kit = [];
        foreach (var (name, picture) in ConfigManager.__LoadScript("picture") ?? JsonTree.Empty)
        {
            var own = kit[name] = picture as string ?? "";
            book.AddLater(name, () => SpriteBook.Find(own)!);
        }
        book.AddPattern("(.+?)" + Emblem.States, match =>
            kit.TryGetValue(match.Groups[1].Value, out var own) ? SpriteBook.Find(own + match.Groups[2].Value) : null);
    }
}
