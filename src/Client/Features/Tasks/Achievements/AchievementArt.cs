/*
 * Draws the medal sprites on demand: a name such as achievement_3 matches the pattern, and its
 * number picks the colour and sign that Draw puts on a square canvas.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The medals of the lord's achievements.</summary>
sealed class AchievementArt : IRecipes
{
    const float Size = 90;

    /// <summary>
    /// The order is the rule: achievement id n takes entry n - 1, so a new medal goes at the end.
    /// </summary>
    static readonly (SKColor Color, K Sign)[] s_medals =
    [
        (Palette.Sky, K.Hammer), (Palette.Violet, K.BookOpenVariant), (Palette.Crimson, K.ShieldSword), (Palette.Amber, K.MapMarkerPath),
        (Palette.Iron, K.Skull), (Palette.Leaf, K.Barley), (Palette.Amber, K.TreasureChest), (Palette.Teal, K.Clover),
        (Palette.Sky, K.Handshake), (Palette.Crimson, K.FlagVariant),
    ];

    public void Add(SpriteBook.Writer book) => book.AddPattern(@"achievement_(\d+)", static match =>
    {
        var id = int.Parse(match.Groups[1].Value);
        // Ids count from 1; with ten medals, 0 and 11 give null instead of an index out of range.
        return id > 0 && id <= s_medals.Length
            ? new(Size, Size, margin: 8, (canvas, box) => Draw(canvas, box, s_medals[id - 1])) : null;
    });

    static void Draw(SKCanvas canvas, SKRect box, (SKColor Color, K Sign) medal)
    {
        Frames.Plate(canvas, box, Skin.Enamel(medal.Color) with { Cut = box.Width * 0.3f });
        Icons.Pin(canvas, medal.Sign, box.Inset(box.Width * 0.2f), Finish.Gold);
    }
}
