namespace Crownmere.Engine;

/// <summary>A named set of sprites. The pictures themselves come from the sprite book; the set says which names it holds.</summary>
public sealed class Atlas(string name, Func<string, bool> holds)
{
    /// <summary>The set that holds every sprite the game can draw.</summary>
    public static readonly Atlas All = new("all", SpriteBook.Has);

    public string Name => name;

    public bool Has(string? sprite) => !string.IsNullOrEmpty(sprite) && holds(sprite);

    /// <summary>The sprite's natural width and height, or none.</summary>
    public Vector2? SizeOf(string? sprite) =>
        Has(sprite) && SpriteBook.Find(sprite!) is { } recipe ? new Vector2(recipe.Width, recipe.Height) : null;

    public override string ToString() => name;
}
