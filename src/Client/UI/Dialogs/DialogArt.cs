/*
 * Registers three sprites with the sprite book by name: the body of a tip's bubble, its pointer
 * and the band behind rewards. Add only hands over recipes with a size and a callback. The
 * callbacks paint later, from the box they get, and keep no state between them.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>What only dialogs show: the bubble of a tip and the band behind rewards.</summary>
sealed class DialogArt : IRecipes
{
    const float PointerWidth = 30, PointerHeight = 16;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("tip_panel", new SpriteRecipe(300, 100, margin: 24, static (canvas, box) =>
            Frames.Plate(canvas, box, Skin.Panel with { Cut = 12, Drop = 8 })));
        // Lies on the rim of the bubble, which it opens towards what the tip explains.
        book.Add("tip_pointer", new SpriteRecipe(PointerWidth, PointerHeight, margin: 4, static (canvas, box) =>
        {
            using var shape = Brush.Poly(new(box.Left, box.Top), new(box.MidX, box.Bottom), new(box.Right, box.Top));
            canvas.Fill(shape, Palette.Plum);
            // Just the two slanting sides get a rim. The top edge stays open, so that the bubble
            // and its pointer read as one shape.
            canvas.Line(box.Left, box.Top, box.MidX, box.Bottom, Palette.Brass, 2.5f);
            canvas.Line(box.MidX, box.Bottom, box.Right, box.Top, Palette.Brass, 2.5f);
        }));
        book.Add("reward_band", new SpriteRecipe(640, 160, margin: 0, static (canvas, box) =>
        {
            using var layer = new SKPaint();
            // The band is painted on a layer of its own, because the mask at the end works on all
            // that lies on its canvas.
            canvas.SaveLayer(layer);
            using var all = Brush.Rect(box);
            canvas.Fill(all, Palette.Grape.Fade(.92f), Palette.Plum.Fade(.92f));
            Frames.Lattice(canvas, box, 0, Palette.Heather.Fade(.25f));
            foreach (var y in new[] { box.Top + 2, box.Bottom - 2 })
                canvas.Line(box.Left, y, box.Right, y, Palette.BrassLight, 3);
            // The opacity rises from 0 to full over the first quarter and falls over the last: 160
            // units at each end of a band 640 wide.
            using var fade = SKShader.CreateLinearGradient(new(box.Left, 0), new(box.Right, 0),
                [SKColors.Transparent, SKColors.White, SKColors.White, SKColors.Transparent], [0, .25f, .75f, 1], SKShaderTileMode.Clamp);
            using var mask = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
            canvas.DrawRect(box, mask);
            canvas.Restore();
        }));
    }
}
