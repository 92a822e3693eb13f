/*
 * Registers one sprite for each number up to Count, drawn only when its delegate is called. Face
 * puts the faces together from an entry of s_eyes and one of s_mouths; the numbers after them take
 * a glyph from s_things. The tables are addressed by position, so their lengths and order decide
 * which picture a number stands for, and a change there alters what existing texts show.
 */
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// What lords put between their words, "e1" to "e104": 72 faces, each a pair of eyes with a mouth, then things. Wherever a text has "{e7}",
/// it shows this "e7".
/// </summary>
sealed class EmojiArt : IRecipes
{
    const int Count = ChatController.EMOJI_NUM;

    const float Size = 48;

    /// <summary>Drawn in a face of 40 units; what is closed is filled.</summary>
    static readonly string[] s_eyes =
    [
        "M13 13v5M27 13v5", "M10 17q3-5 6 0M24 17q3-5 6 0", "M10 14q3 4 6 0M24 14q3 4 6 0", "M13 13v5M24 16h6",
        "M8 13h11l-1 6h-8zM21 13h11l-2 6h-8z",
        "M13 20l-4-4q0-3 2-3l2 1 2-1q2 0 2 3zM27 20l-4-4q0-3 2-3l2 1 2-1q2 0 2 3z", "M9 11l7 3M31 11l-7 3M13 17v1M27 17v1",
        "M10 12l6 6M16 12l-6 6M24 12l6 6M30 12l-6 6", "M9 17q4-8 8 0q-4 5-8 0zM23 17q4-8 8 0q-4 5-8 0z", "M10 16h6M24 16h6",
        "M10 13l5 3-5 3M30 13l-5 3 5 3", "M9 14l6-3M31 14l-6-3M13 17v2M27 17v2",
    ];

    static readonly string[] s_mouths =
    [
        "M12 25q8 8 16 0", "M11 24h18q-2 10-9 10t-9-10z", "M12 30q8-8 16 0", "M13 28h14",
        "M17 28q0-4 3-4t3 4-3 4-3-4z", "M12 28l4-3 4 3 4-3 4 3",
    ];

    /// <summary>
    /// Must reach as far as Count: after the 72 faces, "e73" is the heart and "e104" the snowflake.
    /// </summary>
    static readonly (K Glyph, Finish Finish)[] s_things =
    [
        (K.Heart, Finish.Blood), (K.HeartBroken, Finish.Blood), (K.ThumbUp, Finish.Gold), (K.ThumbDown, Finish.Gold),
        (K.HandWave, Finish.Gold),
        (K.HandClap, Finish.Gold), (K.ArmFlex, Finish.Gold), (K.Handshake, Finish.Gold), (K.Crown, Finish.Gold), (K.Sword, Finish.Steel),
        (K.SwordCross, Finish.Steel), (K.Shield, Finish.Water), (K.Castle, Finish.Stone), (K.Flag, Finish.Blood), (K.Fire, Finish.Copper),
        (K.Flash, Finish.Gold), (K.Star, Finish.Gold), (K.Bomb, Finish.Steel), (K.Skull, Finish.Paper), (K.Ghost, Finish.Cream),
        (K.Gift, Finish.Magic), (K.Trophy, Finish.Gold), (K.GlassMugVariant, Finish.Gold), (K.Cake, Finish.Blood),
        (K.FlowerTulip, Finish.Blood),
        (K.Clover, Finish.Leaf), (K.Egg, Finish.Gold), (K.Horse, Finish.Leather), (K.Owl, Finish.Wood), (K.Cat, Finish.Copper),
        (K.Dog, Finish.Leather),
        (K.Snowflake, Finish.Water),
    ];

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 0; i < Count; i++)
        {
            // Copies for the lambdas, which would otherwise share the loop's i and see its last
            // value once the loop is over. For i = 72, thing is 72 - 12 * 6 = 0.
            var (face, thing) = (i, i - s_eyes.Length * s_mouths.Length);
            // Twelve pairs of eyes are a multiple of six mouths, so face % 6 alone would always
            // give the same eyes the same mouth. Adding face / 12 moves the mouth on: faces 0, 12
            // and 24 share the first eyes but get mouths 0, 1 and 2, and no pair comes twice.
            book.Add($"e{i + 1}", Size, Size, thing < 0
                ? (canvas, box) => Face(canvas, box,
                    s_eyes[face % s_eyes.Length], s_mouths[(face + face / s_eyes.Length) % s_mouths.Length])
                : (canvas, box) => Icons.Pin(canvas, s_things[thing].Glyph, box, s_things[thing].Finish));
        }
    }

    static void Face(SKCanvas canvas, SKRect box, params ReadOnlySpan<string> features)
    {
        const float middle = 20;
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        // A box of 48 scales the 40 units by 1.2, and the line widths with them.
        canvas.Scale(box.Width / (2 * middle), box.Height / (2 * middle));
        using var head = Brush.Ellipse(middle, middle, middle - 1, middle - 1);
        canvas.Fill(head, Palette.Glow, Palette.Amber);
        canvas.Line(head, Palette.Ink, 1.6f);
        foreach (var feature in features)
        {
            using var path = Brush.Svg(feature);
            if (feature.Contains('z'))
                canvas.Fill(path, Palette.Ink);
            canvas.Line(path, Palette.Ink, 2.4f);
        }
        canvas.Restore();
    }
}
