/*
 * Registers small overlays under fixed names: frames and gems for six qualities, stars, resource
 * icons, a dot and two lights. Add only stores painters, which run later when a sprite is drawn,
 * so what they capture must still hold the right value then. Some are handed to Frames, Icons or
 * Portraits, while the others build their shapes here from the box they get.
 */
namespace Crownmere.Engine;

/// <summary>Small marks that say something about the thing that they lie on: quality, stars, news, light.</summary>
sealed class MarkRecipes : IRecipes
{
    /// <summary>The resources always have these icons.</summary>
    static readonly (string Name, MaterialIconKind Icon, Finish Finish)[] Goods =
    [
        ("food", MaterialIconKind.Barley, Finish.Gold), ("wood", MaterialIconKind.PineTree, Finish.Leaf),
        ("stone", MaterialIconKind.Wall, Finish.Stone),
        ("iron", MaterialIconKind.Anvil, Finish.Steel), ("silver", MaterialIconKind.Coins, Finish.Steel),
        ("gold", MaterialIconKind.Coins, Finish.Copper),
        ("diamond", MaterialIconKind.DiamondStone, Finish.Water),
    ];

    public void Add(SpriteBook.Writer book)
    {
        for (var i = 1; i <= 6; i++)
        {
            // The painters run after the loop has ended, and a for loop has one counter for all
            // rounds. Without this copy they would all see 7.
            var quality = i;
            book.Add($"quality_{quality}", new(69, 69, margin: 10, (canvas, box) => Frames.Quality(canvas, box, quality)));
            book.Add($"gem_{quality}", 10, 10,
                (canvas, box) => Frames.Gem(canvas, box.MidX, box.MidY, box.Width * .4f, Palette.Quality(quality)));
        }
        book.Add("quality_chosen", new(69, 69, margin: 9, (canvas, box) =>
        {
            using var halo = Brush.Cut(box.Inset(-3), 11);
            // The wide, faint stroke goes down first and the narrow, full one gives it a bright
            // core. The path lies 3 outside the box and half of 8 adds 4, so the halo reaches 7
            // and stays within the margin of 9.
            canvas.Line(halo, Palette.Glow.Fade(.35f), 8);
            canvas.Line(halo, Palette.Glow, 4);
        }));
        book.Add("star_on", 24, 24, Star(Finish.Gold));
        book.Add("star_off", 24, 24, Star(new(Palette.Grape, Palette.Ink)));
        // Unlike the for counter above, these loop variables are new in each round, so the painter
        // may capture them directly.
        foreach (var (name, icon, finish) in Goods) book.Add($"res_{name}", 24, 24, (canvas, box) => Icons.Pin(canvas, icon, box, finish));

        // The red dot says that something waits here; a larger one carries a number.
        book.Add("dot", 17, 17, (canvas, box) =>
        {
            // The radius comes from the height, so a wider box gives a pill with round ends. At 17
            // by 17 it is 7, and the body is 14 high.
            var r = box.Height / 2 - 1.5f;
            using var body = Brush.Round(box.Inset(1.5f), r);
            // The rim is as large as the box but sits 1 lower, so ink shows .5 above the body and
            // 2.5 below it, like a small shadow.
            using var rim = Brush.Round(SKRect.Create(box.Left, box.Top + 1, box.Width, box.Height), r + 1.5f);
            canvas.Fill(rim, Palette.Ink);
            canvas.Fill(body, Palette.Crimson.Tone(.08f));
            // The shine lies up and to the left, and only its width follows the box: half of it is
            // 3.85 at 17 wide and 8.85 at 27.
            canvas.Oval(box.MidX - r * .2f, box.MidY - r * .4f, box.Width / 2 - r * .45f - 1.5f, r * .3f, Palette.Vellum.Fade(.45f));
        });
        // Whoever stands in a light stands on the ground behind it.
        book.Add("glow", new(96, 96,
            (canvas, box) => canvas.Glow(box.MidX, box.MidY, box.Width / 2, Palette.Glow, box.Height / box.Width))
        {
            Margin = 0, Floor = 0.01f,
        });
        book.Add("rays", new(160, 160, margin: 0, (canvas, box) =>
        {
            // They turn, so they stay round in any box.
            var reach = Math.Min(box.Width, box.Height) / 2;
            using var soft = new SKPaint();
            // The mask below must only touch the rays. Without a layer of their own it would also
            // fade whatever is already on the canvas.
            canvas.SaveLayer(soft);
            Portraits.Rays(canvas, box.MidX, box.MidY, reach, Palette.Glow);
            using var fade = SKShader.CreateRadialGradient(new(box.MidX, box.MidY), reach,
                [SKColors.White, SKColors.Transparent], SKShaderTileMode.Clamp);
            // DstIn keeps the rays only as far as the mask is opaque: fully at the centre, half at
            // half the reach, not at all from the reach outwards. Clamp carries that clear end on
            // into the corners of the box.
            using var mask = new SKPaint { Shader = fade, BlendMode = SKBlendMode.DstIn };
            canvas.DrawRect(box, mask);
            canvas.Restore();
        }));
    }

    static Action<SKCanvas, SKRect> Star(Finish finish) => (canvas, box) => Icons.Pin(canvas, MaterialIconKind.Star, box, finish);
}
