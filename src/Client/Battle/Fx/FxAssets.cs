/*
 * Registers two path patterns and builds a template or material from the words of a matching path.
 * Visual checks all parts before it makes a template, whose builder then adds one FxPicture for
 * each part to a single object; ColorOf and Number read the words for both kinds.
 */
using System.Globalization;
using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Makes what effects show from paths that say it all: "fx/Impact Amber 1.2, Dust Sand" shows two recipes with their colours and sizes,
/// "material/Frost 0.6" lays a colour over a unit.
/// </summary>
sealed class FxAssets : IBuiltIns
{
    public void Add()
    {
        BuiltIn.AddPattern<Template>("fx/(.+)", static path => Visual(path.Value, path.Groups[1].Value.Split(", ")));
        BuiltIn.AddPattern<Material>("material/(.+)", static path => Coat(path.Value, path.Groups[1].Value.Split(' ')));
    }

    static Material? Coat(string path, string[] words) =>
        ColorOf(words[0]) is { } color ? new(path, color.Fade(Number(words, 1))) : null;

    /// <summary>
    /// One part with an unknown recipe, no colour or an unknown colour makes the whole path yield
    /// null, so the builder can parse without checks.
    /// </summary>
    static Template? Visual(string path, string[] parts)
    {
        var recipes = parts.Select(static part => part.Split(' ')).ToArray();
        return Array.Exists(recipes, static words =>
            !Enum.IsDefined(typeof(Recipe), words[0]) || words.Length < 2 || ColorOf(words[1]) is null)
            ? null : Template.From(path, 0, 0, parent =>
            {
                var go = new GameObject(path, parent);
                foreach (var words in recipes)
                {
                    var picture = go.AddComponent<FxPicture>();
                    picture.Recipe = Enum.Parse<Recipe>(words[0]);
                    picture.Color = ColorOf(words[1])!.Value;
                    picture.Size = Number(words, 2);
                }
                return go;
            });
    }

    /// <summary>
    /// A missing word counts as 1: "Impact Amber 1.2, Dust Sand" gives sizes 1.2 and 1. A word that
    /// is no number throws.
    /// </summary>
    static float Number(string[] words, int index) => words.Length > index ? float.Parse(words[index], CultureInfo.InvariantCulture) : 1;

    /// <summary>
    /// A field of Dyes wins over a Palette entry of the same name.
    /// </summary>
    static SKColor? ColorOf(string name) => typeof(Dyes).GetField(name)?.GetValue(null) as SKColor? ?? Palette.Find(name);
}
