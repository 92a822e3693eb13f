/*
 * Paints the skin of the globes, the light that lies over them, a pin and the sky behind. For the
 * skin, Way turns each point of the flat picture into a direction, Rise tells how far it is above
 * the sea, and KindAt picks the kind of land; ColorAt and Dress both ask these, so trees stand on
 * ground of their colour. GlobePicture bends the skin with the same Way, so a change to it moves
 * picture and globe together. Land comes from fixed arithmetic and is the same at each painting.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The skin of the globes, as a flat picture from pole to pole: land around each place of a kingdom, and sea between.</summary>
sealed class GlobeArt : IRecipes
{
    public const string Skin = "globe_skin", Light = "globe_light";

    /// <summary>
    /// Twice as wide as high, because the width spans a whole turn and the height only the half
    /// turn from pole to pole.
    /// </summary>
    public const int Width = 1600, Height = 800;

    /// <summary>
    /// Rise compares LandReach with a dot product; for directions of length 1 it is the cosine of
    /// about 14.5 degrees, the reach of land around an anchor. From 0 up to Coast lies the beach:
    /// painted as sand by s_shore, but still water to KindAt.
    /// </summary>
    const float LandReach = .968f, Coast = .006f;

    /// <summary>The bands from deep water to the land's middle.</summary>
    static readonly (float From, SKColor Color)[] s_shore =
    [
        (float.MinValue, Palette.Water.Tone(-.34f)), (-.035f, Palette.Water.Tone(-.14f)), (-.014f, Palette.Water.Tone(.2f)),
        (0, Palette.Dune),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(Skin, new SpriteRecipe(Width, Height, margin: 0, static (canvas, box) => PaintSkin(canvas, box)));
        // GlobePicture stretches this picture by its own DiscOfLight of 300 and MarginOfLight of
        // 40, so size and margin must change there as well.
        book.Add(Light, new SpriteRecipe(600, 600, margin: 40, static (canvas, box) => PaintLight(canvas, box)));
        book.Add("globe_pin", new SpriteRecipe(18, 18, static (canvas, box) =>
        {
            canvas.Oval(box.MidX, box.MidY, 9, 9, Palette.Ink);
            canvas.Oval(box.MidX, box.MidY, 6.5f, 6.5f, Palette.Glow);
        }));
        book.Add("globe_sky", new SpriteRecipe(640, 1138, margin: 0, static (canvas, box) => PaintSky(canvas, box)));
    }

    static void PaintSkin(SKCanvas canvas, SKRect box)
    {
        // Half as fine is enough for colours, and takes a quarter of the time.
        using var bitmap = new SKBitmap(Width / 2, Height / 2);
        for (var y = 0; y < bitmap.Height; y++)
            for (var x = 0; x < bitmap.Width; x++)
                bitmap.SetPixel(x, y, ColorAt(Way((x + .5f) / bitmap.Width, (y + .5f) / bitmap.Height)));
        using var image = SKImage.FromBitmap(bitmap);
        using var blur = SKImageFilter.CreateBlur(1.3f, 1.3f);
        using var paint = new SKPaint { ImageFilter = blur };
        canvas.DrawImage(image, box, new SKSamplingOptions(SKCubicResampler.Mitchell), paint);
        var scene = new Landscape();
        // After the blurred picture, so that trees and ridges stay sharp.
        Dress(scene);
        scene.Draw(canvas, .8f);
    }

    /// <summary>Woods, ridges and cacti. Towards the poles there are none, as the skin is pulled together there.</summary>
    static void Dress(Landscape scene)
    {
        // Polar leaves out a quarter of the height at either end, which is everything beyond 45
        // degrees. Rows start at 200 and the last at 584.
        const int StepX = 30, StepY = 24, Polar = 200;
        for (var row = 0; Polar + row * StepY < Height - Polar; row++)
            for (var x = row % 2 * StepX / 2 + StepX; x < Width - StepX; x += StepX)
            {
                // Scatter without chance: x and row alone give the shift down, 0 to 8, and a dice
                // of 0 to 6. The first spot, x 30 in row 0, gets y 203 and dice 6, which in a
                // forest means a tree and not a pine.
                var (y, dice) = (Polar + row * StepY + x * 7 % 9, (x * 31 + row * 17) % 7);
                var way = Way((float)x / Width, (float)y / Height);
                // Forests and mountains fill each spot, the others only those with a low dice.
                // Water matches no case and stays empty.
                switch (KindAt(way, Rise(way)))
                {
                    case Land.Forest: scene.Add(x, y, .5f, kit => { if (dice % 3 == 0) kit.Tree(0, 0, .9f); else kit.Pine(0, 0); }); break;
                    case Land.Mountain: scene.Add(x, y, .55f, static kit => kit.Mountain(0, 0)); break;
                    case Land.Snow when dice < 2: scene.Add(x, y, .5f, static kit => kit.Pine(0, 0, snow: true)); break;
                    case Land.Desert when dice == 0: scene.Add(x, y, .5f, static kit => kit.Cactus(0, 0)); break;
                    case Land.Grass when dice == 0: scene.Add(x, y, .5f, static kit => kit.Tree(0, 0, .9f)); break;
                }
            }
    }

    /// <summary>The way from the middle of the globe to a point of its skin, from 0 to 1 on both axes.</summary>
    public static Vector3 Way(float u, float v)
    {
        // The height v goes from 90 degrees up at 0, over the equator at .5, to 90 degrees down at
        // 1. At v .5, u 0 gives (1, 0, 0) and u .25 gives (0, 0, 1); u 1 meets u 0 again. The
        // result has length 1.
        var ((sin, cos), (up, aside)) = (MathF.SinCos(u * MathF.Tau), MathF.SinCos((.5f - v) * MathF.PI));
        return new(cos * aside, up, sin * aside);
    }

    static SKColor ColorAt(Vector3 way)
    {
        var land = Rise(way);
        if (land < Coast)
            return s_shore.Last(band => land >= band.From).Color;
        return KindAt(way, land) switch
        {
            Land.Snow => Palette.Snow,
            Land.Mountain => Palette.Rock.Mix(Palette.Grass, .45f),
            Land.Desert => Palette.Dune.Tone(.12f),
            Land.Forest => Palette.Forest.Mix(Palette.Grass, .45f),
            _ => Palette.Meadow.Mix(Palette.Grass, .6f),
        };
    }

    /// <summary>How far a point rises above the sea; below 0 it lies in it.</summary>
    static float Rise(Vector3 way)
    {
        var nearest = -1f;
        foreach (var anchor in GlobeShape.Anchors)
            nearest = MathF.Max(nearest, Vector3.Dot(way, anchor));
        // Closeness to the nearest anchor makes round lands; two layers of hills fray their
        // coasts, the wide one by up to .0425 and the fine one by up to .011 either way.
        return nearest - LandReach + (Hills(way * 2.6f) - .5f) * .085f + (Hills(way * 9 + new Vector3(7)) - .5f) * .022f;
    }

    static Land KindAt(Vector3 way, float rise)
    {
        // About 0 at the equator and 1 at the poles, with up to .1 of noise so that the snow has
        // no straight edge. The added vectors here and below read the hills elsewhere, to keep the
        // patterns apart.
        var cold = MathF.Abs(way.Y) + (Hills(way * 7) - .5f) * .2f;
        var wild = Hills(way * 4.2f + new Vector3(19));
        // The first match counts: snow goes before mountains, and desert before forest, so a warm
        // spot with wild .3 is a forest only if it isn't dry enough for desert.
        return rise < Coast ? Land.Water
            : cold > .76f ? Land.Snow
            : wild > .66f ? Land.Mountain
            : cold < .34f && Hills(way * 2 + new Vector3(41)) < .46f ? Land.Desert
            : wild < .4f ? Land.Forest
            : Land.Grass;
    }

    /// <summary>Hills and hollows from 0 to 1 that are about 1 wide.</summary>
    static float Hills(Vector3 at)
    {
        // Floor and not a bare cast, which rounds towards 0: -.3 must fall into cell -1 with .7
        // left over.
        var (x, y, z) = ((int)MathF.Floor(at.X), (int)MathF.Floor(at.Y), (int)MathF.Floor(at.Z));
        // Soft is level at 0 and 1, so neighbouring cells join without a crease.
        var (u, v, w) = (Soft(at.X - x), Soft(at.Y - y), Soft(at.Z - z));
        // Blends the heights of the cell's eight corners: along x in Row, then y, then z.
        return Maths.Lerp(Maths.Lerp(Row(0, 0), Row(1, 0), v), Maths.Lerp(Row(0, 1), Row(1, 1), v), w);

        float Row(int up, int deep) => Maths.Lerp(Height(x, y + up, z + deep), Height(x + 1, y + up, z + deep), u);

        static float Soft(float t) => t * t * (3 - 2 * t);

        static float Height(int x, int y, int z)
        {
            // The products are meant to overflow, hence unchecked. The same corner gives the same
            // height in each cell that shares it, or the land would tear at the borders. The
            // lowest 16 bits make the result 0 to 1, both included.
            var hash = unchecked((uint)(x * 374761393 + y * 668265263 + z * 1274126177));
            hash = unchecked((hash ^ hash >> 13) * 1274126177);
            return ((hash ^ hash >> 16) & 0xFFFF) / 65535f;
        }
    }

    /// <summary>Day on the upper left, dusk on the lower right, and air around. It lies over the turning skin.</summary>
    static void PaintLight(SKCanvas canvas, SKRect box)
    {
        var x = box.MidX;
        var y = box.MidY;
        var radius = box.Width / 2;
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 9);
        using var air = new SKPaint
        {
            Style = SKPaintStyle.Stroke, StrokeWidth = 16, Color = Palette.Sky.Tone(.5f).Fade(.5f), MaskFilter = soft,
        };
        // The ring of air reaches from 4 inside the edge to 12 outside, and its blur further into
        // the margin. Shade and rim come later and cover its inner part.
        canvas.DrawCircle(x, y, radius + 4, air);
        // The light's middle lies about .54 of the radius to the upper left, so the farthest edge
        // is 1.54 away. The gradient ends at 1.55, and full dusk is all but reached at the lower
        // right rim.
        using var shade = SKShader.CreateRadialGradient(new(x - radius * .36f, y - radius * .4f), radius * 1.55f,
            [Palette.Snow.Fade(.26f), Palette.Snow.Fade(0), Palette.Ink.Fade(.12f), Palette.Ink.Fade(.72f)],
            [0, .34f, .6f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawCircle(x, y, radius, paint);
        using var rim = Brush.Ellipse(x, y, radius, radius);
        canvas.Line(rim, Palette.Ink, 5);
    }

    static void PaintSky(SKCanvas canvas, SKRect box)
    {
        using (var whole = Brush.Rect(box))
            canvas.Fill(whole, Palette.Ink.Mix(Palette.Slate, .2f), Palette.Plum);
        canvas.Glow(box.Width * .8f, box.Height * .16f, 300, Palette.Heather.Fade(.4f), 0);
        canvas.Glow(box.Width * .1f, box.Height * .8f, 340, Palette.Water.Fade(.22f), 0);
        // A fixed seed puts the stars in the same places at each painting. They share one
        // sequence, so one more draw in the loop would move them all.
        var random = new Random(8);
        for (var i = 0; i < 210; i++)
        {
            // The product of two draws is mostly small: sizes go from .7 up to 2.9 but average
            // 1.25, so big stars are rare.
            var size = .7f + random.NextSingle() * random.NextSingle() * 2.2f;
            var (x, y) = (random.NextSingle() * box.Width, random.NextSingle() * box.Height);
            canvas.Dot(x, y, size, Palette.Snow.Fade(.3f + random.NextSingle() * .6f));
        }
    }
}
