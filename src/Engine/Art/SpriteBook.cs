using System.Collections.Concurrent;
using System.Text.RegularExpressions;

namespace Crownmere.Engine;

/// <summary>
/// Knows how every sprite is painted, by its name. The recipes stand in small classes of their own, see
/// <see cref="IRecipes"/>; adding a picture means adding a line there, in this or any other assembly of the game.
/// </summary>
public static class SpriteBook
{
    static readonly Writer Book = Collect();

    static readonly ConcurrentDictionary<string, SpriteRecipe?> Matched = new();

    /// <summary>Takes down recipes, for one name or for all names of a pattern.</summary>
    public sealed class Writer
    {
        internal readonly Dictionary<string, Lazy<SpriteRecipe>> Names = [];
        internal readonly List<(Regex Pattern, Func<Match, SpriteRecipe?> Make)> Patterns = [];
        internal readonly List<string> Twice = [];

        /// <summary>For recipes that take time to make: that happens when the sprite is first asked for.</summary>
        public void AddLater(string name, Func<SpriteRecipe> make)
        {
            if (!Names.TryAdd(name, new(make))) Twice.Add(name);
        }

        public void Add(string name, SpriteRecipe recipe) => AddLater(name, () => recipe);

        public void Add(string name, float width, float height, Action<SKCanvas, SKRect> paint) => Add(name, new(width, height, paint));

        /// <summary>The pattern must fit the whole name. The maker gets its groups and may still decline with null.</summary>
        public void AddPattern(string pattern, Func<Match, SpriteRecipe?> make) =>
            Patterns.Add((new($"^(?:{pattern})$", RegexOptions.CultureInvariant), make));
    }

    /// <summary>Names that two recipes claim; the first one wins.</summary>
    public static IReadOnlyList<string> Twice => Book.Twice;

    /// <summary>The recipe of a sprite, or null if nobody wrote one.</summary>
    public static SpriteRecipe? Find(string name) =>
        Book.Names.GetValueOrDefault(name)?.Value ?? Matched.GetOrAdd(name, static name => Book.Patterns
        .Select(entry => entry.Pattern.Match(name) is { Success: true } match ? entry.Make(match) : null)
        .FirstOrDefault(recipe => recipe is not null));

    public static bool Has(string name) => Find(name) is not null;

    /// <summary>All names that begin so. Names that only fit a pattern can't be listed.</summary>
    public static IEnumerable<string> Names(string prefix) =>
        Book.Names.Keys.Where(name => name.StartsWith(prefix, StringComparison.Ordinal)).Order();

    /// <summary>Stands in for a sprite without a recipe: plain, and marked with the name that is missing.</summary>
    public static SpriteRecipe Placeholder(string name) => new(64, 64, (canvas, box) =>
    {
        Frames.Plate(canvas, box, Skin.Dent);
        canvas.Write(new(name, Voice.Sans, 11, Palette.Crimson), box.Inset(3));
    });

    static Writer Collect()
    {
        var book = new Writer();
        foreach (var recipes in AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => assembly.GetName().Name!.StartsWith("Crownmere", StringComparison.OrdinalIgnoreCase))
            .SelectMany(Classes.Make<IRecipes>)
            .OrderBy(recipes => recipes.GetType().FullName, StringComparer.Ordinal))
            recipes.Add(book);
        return book;
    }
}
