using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>A class that adds assets to those that come with the program. Every such class is found by itself.</summary>
public interface IBuiltIns
{
    void Add();
}

/// <summary>
/// The assets that come with the program, by kind and resource path. Screens, pictures, texts and sounds are found by name; what a
/// feature builds in code it adds in a class of its own, see <see cref="IBuiltIns"/>.
/// </summary>
public static class BuiltIn
{
    static readonly Dictionary<(Type Kind, string Path), Func<object?>> s_assets = [];
    static readonly List<(Type Kind, Regex Pattern, Func<Match, object?> Make)> s_patterns = [];

    static BuiltIn()
    {
        foreach (var assets in Classes.Make<IBuiltIns>(typeof(BuiltIn).Assembly))
            assets.Add();
    }

    public static void Add<T>(string path, Func<T?> make) where T : class => s_assets[(typeof(T), path)] = make;

    /// <summary>Takes back what was added, so that the path means again what its name says.</summary>
    public static void Remove<T>(string path) => s_assets.Remove((typeof(T), path));

    /// <summary>For families of paths. The pattern must fit the whole path; the maker may still decline with null.</summary>
    public static void AddPattern<T>(string pattern, Func<Match, T?> make) where T : class =>
        s_patterns.Add((typeof(T), new($"^(?:{pattern})$", RegexOptions.CultureInvariant), make));

    /// <summary>
    /// Lays settings over a text that comes with the program, such as the addresses of a server that runs beside the game.
    /// </summary>
    public static void Change(string path, JsonTree settings)
    {
        var whole = JsonTree.Parse(Find<TextAsset>(path)?.text) ?? new();
        whole.Replace(settings);
        Add(path, () => new TextAsset(whole.ToString()));
    }

    public static T? Find<T>(string path) where T : class
    {
        if (s_assets.TryGetValue((typeof(T), path), out var make))
            return (T?)make();
        foreach (var (kind, pattern, match) in s_patterns)
            if (kind == typeof(T) && pattern.Match(path) is { Success: true } found && match(found) is T asset)
                return asset;
        return Path.GetFileNameWithoutExtension(path) switch
        {
            "" => null,
            var name when typeof(T) == typeof(Template) => Layouts.Find(name) as T,
            var name when typeof(T) == typeof(Texture) => FindTexture(path, name) as T,
            var name when typeof(T) == typeof(TextAsset) => TextAsset.Find(name) as T,
            _ when typeof(T) == typeof(AudioClip) && Synth.Knows(path) => new AudioClip(path) as T,
            _ => null,
        };
    }

    static Texture? FindTexture(string path, string name)
    {
        var sprite = SpriteBook.Find(path) is not null ? path : name;
        return SpriteBook.Find(sprite) is { } recipe ? new(path, new SpritePicture(sprite, recipe.Width, recipe.Height)) : null;
    }
}
