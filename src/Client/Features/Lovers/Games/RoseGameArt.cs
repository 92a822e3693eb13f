/*
 * Registers three pictures with a sprite book under fixed names: a goblet, a table top and a round
 * glow. Add only hands over the painters; each is given the box it has to fill. Cup draws on a
 * fixed grid and scales it to the box, while Table works out its places as shares of the box.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>What the rose game is played with: three cups on a table.</summary>
sealed class RoseGameArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        // The same 130 by 150 as the grid in Cup, so the drawing keeps its proportions.
        book.Add("rose_cup", 130, 150, Cup);
        book.Add("rose_table", new(640, 430, margin: 0, Table));
        book.Add("rose_glow", 200, 200, static (canvas, box) => canvas.Glow(box.MidX, box.MidY, box.Width / 2, Palette.Glow.Fade(.9f)));
    }

    /// <summary>A goblet that stands on its rim.</summary>
    static void Cup(SKCanvas canvas, SKRect box)
    {
        canvas.Save();
        // What follows is drawn on a grid of 130 by 150; a box of 260 by 300 doubles it. The move
        // comes before the scaling, or the box's own offset would be scaled as well.
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / 130, box.Height / 150);
        canvas.Oval(65, 138, 62, 11, Palette.Ink.Fade(.35f));
        using var bowl = Brush.Svg("M 40 22 C 22 50 14 96 8 130 Q 65 150 122 130 C 116 96 108 50 90 22 Z");
        canvas.Fill(bowl, Palette.BrassLight, Palette.Brass.Tone(-.25f), across: true);
        // Light on the left and shade on the right; both ovals reach past the bowl.
        canvas.Inside(bowl, () =>
        {
            canvas.Oval(36, 84, 9, 52, Palette.Vellum.Fade(.55f));
            canvas.Oval(104, 92, 16, 60, Palette.Umber.Fade(.3f));
        });
        using var band = Brush.Svg("M 17 88 Q 65 104 113 88 L 116 104 Q 65 121 13 104 Z");
        canvas.Fill(band, Palette.Crimson, Palette.Crimson.Tone(-.35f), across: true);
        canvas.Line(band, Palette.Umber, 1.6f);
        // Beads at x = 35, 65 and 95. The outer two sit 4 higher, at 99 instead of 103, to follow
        // the sag of the band.
        for (var i = -1; i <= 1; i++)
            canvas.Dot(65 + i * 30, 103 - Math.Abs(i) * 4, 5, Palette.Glow);
        // Follows the band, to cover its ends.
        canvas.Line(bowl, Palette.Ink, 3);
        canvas.Oval(65, 20, 27, 8, Palette.Brass.Tone(.1f));
        using var foot = Brush.Ellipse(65, 14, 30, 9);
        canvas.Fill(foot, Palette.BrassLight, Palette.Brass);
        canvas.Line(foot, Palette.Ink, 2.4f);
        canvas.Restore();
    }

    static void Table(SKCanvas canvas, SKRect box)
    {
        using var wood = Brush.Rect(box);
        canvas.Fill(wood, Palette.Wood.Tone(.08f), Palette.Wood.Tone(-.5f));
        // Five seams part the height into six planks, each dropping by 3 towards the right.
        for (var i = 1; i < 6; i++)
            canvas.Line(box.Left, box.Top + box.Height * i / 6, box.Right, box.Top + box.Height * i / 6 + 3,
                Palette.Umber.Fade(.45f), 2.5f);
        // Narrower at the far edge, inset by 7% against 1% at the near one, so that the table
        // seems to recede. In a box 640 wide the far edge is about 550 long and the near one 627.
        using var cloth = Brush.Poly(new(box.Left + box.Width * .07f, box.Top + 12), new(box.Right - box.Width * .07f, box.Top + 12),
            new(box.Right - box.Width * .01f, box.Top + box.Height * .56f), new(box.Left + box.Width * .01f, box.Top + box.Height * .56f));
        canvas.Shadow(cloth, 4, 8);
        canvas.Fill(cloth, Palette.Teal.Tone(-.1f), Palette.Teal.Tone(-.35f));
        canvas.Line(cloth, Palette.BrassLight, 4);
        SubjectArt.At(box.Left + box.Width * .35f, box.Top + 62, .95f, -16,
            SubjectArt.Card(MaterialIconKind.CardsHeart, Finish.Blood))(canvas);
        SubjectArt.Rose(box.Left + box.Width * .65f, box.Top + 62, 58)(canvas);
        canvas.Line(box.Left, box.Top + 2, box.Right, box.Top + 2, Palette.BrassLight.Fade(.7f), 4);
    }
}
