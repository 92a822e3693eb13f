/*
 * Draws sprites for the two hunts in code. Add enters them in the sprite book: Nest and Heap are
 * callbacks that get a canvas and a box to fill, and the third is a map figure built from a
 * standing hatchling. Nest scales a design 230 wide, so at 460 its offset of 58 becomes 116, and
 * Heap takes its measures from the box.
 */
using Crownmere.Engine.Figures;
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The pictures of the egg hunt and of the treasure hunt: their land, the nest and its beast, and heaps of leaves.</summary>
sealed class FeastArt : IRecipes
{
    /// <summary>Where the eggs lie in the nest, how large they are, and what they are made of.</summary>
    static readonly (float X, float Y, float Size, Finish Finish)[] s_eggs =
        [(-58, -18, 78, Finish.Water), (58, -18, 78, Finish.Gold), (0, -34, 104, Finish.Magic), (-30, 10, 66, Finish.Blood),
         (34, 10, 66, Finish.Leaf)];

    static readonly SKColor[] s_leaves = [Palette.Umber, Palette.Amber, Palette.Crimson, Palette.Tile, Palette.Brass];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("easter_nest", new SpriteRecipe(230, 230, Nest));
        book.Add("leaf_heap", new SpriteRecipe(128, 104, Heap));
        var hatchling = SubjectArt.Standing(FigureTable.Find("baby_dragon2")!, 54);
        book.Add("BS33_stand_01", MapThingArt.Standing(180, 165, 2.1f, kit => kit.Shade(0, 0, 30).Prop(0, 0, 0, hatchling)));
    }

    static void Nest(SKCanvas canvas, SKRect box)
    {
        var x = box.MidX;
        var y = box.MidY + box.Height * 0.12f;
        var scale = box.Width / 230;
        canvas.Glow(x, y - 30 * scale, 110 * scale, Palette.Glow.Fade(0.6f));
        canvas.Oval(x, y + 36 * scale, 104 * scale, 38 * scale, Palette.Ink);
        canvas.Oval(x, y + 34 * scale, 100 * scale, 34 * scale, Palette.Wood);
        // dx and dy mark the middle of an egg, hence the half size. The listed order is the
        // drawing order, so the small eggs lie in front.
        foreach (var (dx, dy, size, finish) in s_eggs)
            Icons.Pin(canvas, K.EggEaster,
                SKRect.Create(x + (dx - size / 2) * scale, y + (dy - size / 2) * scale, size * scale, size * scale), finish);
        // Drawn last, so the twigs lie over the eggs where they meet. Their starts follow the
        // curve of the rim: 34 below y for i = 0, 52 for i = 9.
        for (var i = 0; i < 18; i++)
        {
            var (from, to) = ((i - 9) * 8 * scale, (i % 5 - 2) * 10 * scale);
            canvas.Line(x + from, y + (52 - MathF.Abs(i - 9) * 2) * scale, x + from + to, y + (62 - MathF.Abs(i - 9) * 3) * scale,
                i % 2 == 0 ? Palette.Wood.Tone(0.3f) : Palette.Brass, 5 * scale);
        }
    }

    /// <summary>Leaves in all colours, lower at the sides.</summary>
    static void Heap(SKCanvas canvas, SKRect box)
    {
        const int Leaves = 46;
        // The fixed seed gives the same heap at each drawing; adding or moving a call of dice
        // changes the picture.
        var dice = new Random(7);
        for (var i = 0; i < Leaves; i++)
        {
            var (across, size) = (dice.NextSingle() * 2 - 1, box.Height * 0.22f);
            // A leaf in the middle can lie up to 0.6 of the height above the bottom row, one at
            // the edge not at all; across 0.5 allows 0.45.
            var y = box.Bottom - size - (1 - across * across) * dice.NextSingle() * box.Height * 0.6f;
            var x = box.MidX + across * (box.Width / 2 - size);
            var color = s_leaves[i % s_leaves.Length].Tone(-0.2f + dice.NextSingle() * 0.2f);
            canvas.Oval(x, y, size * 0.95f, size * 0.6f, Palette.Ink.Fade(0.5f));
            canvas.Oval(x, y - 1, size * 0.85f, size * 0.5f, color);
        }
    }
}
