/*
 * Reads colour and step out of sprite names and answers with a recipe. Add joins the keys of
 * s_colors into one list of alternatives for its patterns, so a captured colour can be looked up
 * without a check, and a new colour needs only a new key. From there Frame, Round, Badge or Pin
 * makes the recipe; Stepped stands between for names that may end in a step. The painting happens
 * later, inside the delegates, in the box given then.
 */
using System.Text.RegularExpressions;
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// The frames that tell a quality, by the game's names for them: "image_80_lv", "item_frame_blue", "hero_quality_red_3". All
/// are the kit's quality frame in the colour that the name says; the gems on the lower edge count the steps.
/// </summary>
sealed class FrameArt : IRecipes
{
    const int Side = 76;

    /// <summary>Colours in English and Chinese, with the steps that they stand for.</summary>
    static readonly Dictionary<string, (SKColor Color, int Gems)> s_colors = new()
    {
        ["gray"] = (Palette.Iron.Tone(-0.35f), 0), ["hui"] = (Palette.Iron.Tone(-0.1f), 0),
        ["white"] = (Palette.Iron, 1), ["bai"] = (Palette.Iron, 1),
        ["green"] = (Palette.Leaf, 2), ["lv"] = (Palette.Leaf, 2),
        ["blue"] = (Palette.Sky, 3), ["lan"] = (Palette.Sky, 3),
        ["purple"] = (Palette.Violet, 4), ["zi"] = (Palette.Violet, 4),
        ["orange"] = (Palette.Amber, 5), ["huang"] = (Palette.Amber, 5), ["cheng"] = (Palette.Amber, 5),
        ["red"] = (Palette.Crimson, 6), ["hong"] = (Palette.Crimson, 6),
        ["qianzise"] = (Palette.Violet.Tone(0.4f), 6),
    };

    public void Add(SpriteBook.Writer book)
    {
        var colors = string.Join('|', s_colors.Keys);
        book.AddPattern($"image_80_({colors})(_hover|_pressed)?", match =>
        {
            var (color, gems) = s_colors[match.Groups[1].Value];
            return Frame(match.Groups[2].Value switch { "_hover" => color.Tone(0.2f), "_pressed" => color.Tone(-0.3f), _ => color }, gems);
        });
        book.AddPattern($"(?:item_frame|fragment_frame|skill_quality|hero_quality|sequip_quality)_({colors})(?:_(uncommon|\\d))?", Stepped);
        // A number at the end is let through but not read: the circle has no gems.
        book.AddPattern($"hero_circle_quality_({colors})(?:_\\d)?", match => Round(s_colors[match.Groups[1].Value].Color));
        book.AddPattern(@"hero_quality_border_(\d)", match => Frame(Palette.Quality(Number(match, 1)), Number(match, 1)));
        book.AddPattern($"enchant_level_({colors})", match =>
            Pin(MaterialIconKind.Star, Finish.Of(s_colors[match.Groups[1].Value].Color), 24));
        book.AddPattern(@"military_(\d)_border", match => Frame(Palette.Quality(Number(match, 1)), Number(match, 1)));
        book.AddPattern(@"military_(\d)_bg", match => Badge(Palette.Quality(Number(match, 1))));
        // 0 and 1 give one chevron, 2 gives two, 3 to 9 give three.
        book.AddPattern(@"military_lv_(\d)", match => Pin(Number(match, 1) switch
        {
            < 2 => MaterialIconKind.ChevronUp,
            2 => MaterialIconKind.ChevronDoubleUp,
            _ => MaterialIconKind.ChevronTripleUp,
        }, Finish.Gold, 20));
        book.Add("fragment_bg", Frame(Palette.Grape, 0));
        book.Add("sequip_bg", Frame(Palette.Grape, 0));
        book.Add("image_80fang", Frame(Palette.Heather, 0));
        book.Add("sale_badge", Badge(Palette.Crimson));
        // How long an item may be used: a time, or forever.
        book.Add("cai_lvse", Badge(Palette.Leaf));
        book.Add("cai_yongjiu", Badge(Palette.Amber, MaterialIconKind.Infinity));
    }

    /// <summary>A number in the name counts the gems; without one the colour does.</summary>
    static SpriteRecipe Stepped(Match match)
    {
        var (color, gems) = s_colors[match.Groups[1].Value];
        // An optional group that took no part has the value "", so "item_frame_blue" keeps the 3
        // gems of its colour. "hero_quality_red_3" is crimson with 3 gems instead of 6, and
        // "uncommon" changes the tone but not the count.
        return match.Groups[2].Value switch
        {
            "" => Frame(color, gems),
            "uncommon" => Frame(color.Tone(0.18f), gems),
            _ => Frame(color, Number(match, 2)),
        };
    }

    /// <summary>
    /// For groups that hold a digit: an empty one would make int.Parse throw, so Stepped deals with
    /// "" first.
    /// </summary>
    static int Number(Match match, int group) => int.Parse(match.Groups[group].ValueSpan);

    /// <summary>
    /// Below a width of 40 the gems are left out, and the colour alone tells the quality.
    /// </summary>
    static SpriteRecipe Frame(SKColor color, int gems) =>
        new(Side, Side, margin: 10, (canvas, box) => Frames.Quality(canvas, box, color, box.Width < 40 ? 0 : gems));

    static SpriteRecipe Round(SKColor color) => new(Side, Side, margin: 4, (canvas, box) =>
    {
        // Discs from large to small, each leaving a ring of the one before: in a box of 76 the
        // radii are 38, 36 and 32.5, so the ink shows 2 wide and the colour 3.5.
        var radius = Math.Min(box.Width, box.Height) / 2;
        canvas.Dot(box.MidX, box.MidY, radius, Palette.Ink);
        canvas.Dot(box.MidX, box.MidY, radius - 2, color.Tone(0.2f));
        canvas.Dot(box.MidX, box.MidY, radius - 5.5f, color.Tone(-0.5f));
    });

    static SpriteRecipe Badge(SKColor color, MaterialIconKind? glyph = null) => new(34, 18, margin: 7, (canvas, box) =>
    {
        Frames.Plate(canvas, box, Skin.Enamel(color) with { Cut = 5, RimWidth = 1.5f, Lip = 0, Drop = 1.5f });
        if (glyph is { } kind)
            Icons.Pin(canvas, kind, box.Inset(1), Finish.Cream);
    });

    static SpriteRecipe Pin(MaterialIconKind kind, Finish finish, int side) =>
        new(side, side, (canvas, box) => Icons.Pin(canvas, kind, box, finish));
}
