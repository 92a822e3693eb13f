using Crownmere.Engine.Figures;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// What the subjects of <see cref="EventPictures"/> are made of. Each gives a piece that is drawn on a square of 64 units: its middle is at
/// 32, and it stands on 61.
/// </summary>
static partial class SubjectArt
{
    public const float Size = 64;

    const float Middle = Size / 2, Floor = 61, Edge = 0.55f;

    /// <summary>Pixels of a painted figure's side.</summary>
    const int Detail = 560;

    /// <summary>An enamelled shape.</summary>
    public static Action<SKCanvas> Shape(Finish finish, string outline) => canvas =>
    {
        using var path = Brush.Svg(outline);
        Icons.Emboss(canvas, path, finish, Edge);
    };

    public static Action<SKCanvas> Disc(Finish finish, float x, float y, float radius) => Oval(finish, x, y, radius, radius);

    public static Action<SKCanvas> Oval(Finish finish, float x, float y, float rx, float ry) => canvas =>
    {
        using var path = Brush.Ellipse(x, y, rx, ry);
        Icons.Emboss(canvas, path, finish, Edge);
    };

    public static Action<SKCanvas> Block(Finish finish, float x, float y, float width, float height, float round = 1) => canvas =>
    {
        using var path = Brush.Round(Brush.Box(x, y, width, height), round);
        Icons.Emboss(canvas, path, finish, Edge);
    };

    /// <summary>Poles, ropes and ribbons: a line with an outline.</summary>
    public static Action<SKCanvas> Line(SKColor color, float width, string way) => canvas =>
    {
        using var path = Brush.Svg(way);
        canvas.Line(path, Palette.Ink, width + 2.2f);
        canvas.Line(path, color, width);
        canvas.Save();
        canvas.Translate(-width * 0.12f, -width * 0.2f);
        canvas.Line(path, color.Tone(0.35f), width * 0.35f);
        canvas.Restore();
    };

    /// <summary>A line without an outline, for what is written or carved.</summary>
    public static Action<SKCanvas> Trace(SKColor color, float width, string way) => canvas =>
    {
        using var path = Brush.Svg(way);
        canvas.Line(path, color, width);
    };

    /// <summary>Mountains far away, which stand on the horizon.</summary>
    public static Action<SKCanvas> Peaks(SKColor rock, params (float X, float Height)[] peaks) => canvas =>
    {
        const float Foot = 54;
        foreach (var (x, height) in peaks)
            At(x + Size / 2 * height / 100, Foot + Size / 2 * height / 100, height / 100, 0, peak =>
            {
                using var body = Brush.Svg("M-92 0 L-58 -44 L-44 -40 L-4 -100 L18 -70 L32 -74 L68 -22 L94 0 Z");
                using var shade = Brush.Svg("M-4 -100 L18 -70 L32 -74 L68 -22 L94 0 L10 0 L24 -28 L2 -50 L12 -72 Z");
                using var cap = Brush.Svg("M-60 -110 L60 -110 L60 -58 L34 -50 L22 -62 L10 -48 L-4 -62 L-16 -48 L-30 -58 L-60 -50 Z");
                peak.Fill(body, rock.Tone(0.3f), rock.Tone(0.1f));
                peak.Fill(shade, rock.Tone(-0.1f), rock.Tone(0));
                peak.Inside(body, () => peak.Fill(cap, Palette.Snow));
                peak.Inside(shade, () => peak.Fill(cap, Palette.Snow.Mix(Palette.Slate, 0.3f)));
            })(canvas);
    };

    /// <summary>A flat colour that lets through what is behind it, if it is faint.</summary>
    public static Action<SKCanvas> Tint(SKColor color, string outline) => canvas =>
    {
        using var path = Brush.Svg(outline);
        canvas.Fill(path, color);
    };

    public static Action<SKCanvas> Shine(SKColor color, float x, float y, float radius) => canvas => canvas.Glow(x, y, radius, color);

    /// <summary>A sign of the icons as an enamelled pin.</summary>
    public static Action<SKCanvas> Pin(K glyph, Finish finish, float size = 60, float x = Middle, float y = Middle,
        float turn = 0) => canvas => Turned(canvas, x, y, turn, () =>
        {
            using var path = Icons.Scaled(glyph, Brush.Box(-size / 2, -size / 2, size, size));
            Icons.Emboss(canvas, path, finish, Edge);
        });

    /// <summary>Any picture of the game.</summary>
    public static Action<SKCanvas> Thing(string sprite, float size = 60, float x = Middle, float y = Middle, float turn = 0) => canvas =>
    {
        var recipe = SpriteBook.Find(sprite)!;
        Turned(canvas, x, y, turn, () =>
        {
            // In its own size, since frames and outlines don't shrink with the box.
            canvas.Scale(size / recipe.Height);
            recipe.Paint(canvas, Brush.Box(-recipe.Width / 2, -recipe.Height / 2, recipe.Width, recipe.Height));
        });
    };

    public static Action<SKCanvas> Vessel(Vessel vessel, Finish finish, float size = 60, float x = Middle, float y = Middle,
        float turn = 0) => canvas => Turned(canvas, x, y, turn, () =>
            Vessels.Draw(canvas, vessel, Brush.Box(-size / 2, -size / 2, size, size), finish));

    /// <summary>A whole figure, that stands on the ground.</summary>
    /// <param name="isTurned">Looks to the other side.</param>
    public static Action<SKCanvas> Figure(string name, float height = 62, float x = Middle, float foot = Floor, bool isTurned = false) =>
        Whole(FigureTable.Find(name)!, height, x, foot, isTurned);

    /// <summary>A whole figure with its foot at the origin, as things stand on the maps.</summary>
    public static Action<SKCanvas> Standing(FigureRow figure, float height) => Whole(figure, height, 0, 0, false);

    /// <summary>A hero's likeness in gold.</summary>
    public static Action<SKCanvas> Statue(string name, float height, float foot)
    {
        var (light, dark) = (Palette.Amber.Tone(0.3f), Palette.Amber.Tone(-0.1f));
        return Whole(FigureTable.Find(name)! with { Paint = new(light, dark, light, dark, light, light) }, height, Middle, foot, false);
    }

    /// <summary>Head and shoulders.</summary>
    public static Action<SKCanvas> Bust(string name, float size, float x, float foot, bool isTurned = false)
    {
        var row = FigureTable.Find(name)!;
        return canvas => Draw(canvas, Painted(row, 1, 0), SKRect.Create(Detail, Detail), size, x, foot, isTurned);
    }

    static Action<SKCanvas> Whole(FigureRow row, float height, float x, float foot, bool isTurned)
    {
        const float Air = 0.4f;
        var reach = row.Body == Body.Object ? 1.4f : 3.2f;
        var seen = new Lazy<SKRect>(() => Seen(Painted(row, reach, Air)));
        return canvas => Draw(canvas, Painted(row, reach, Air), seen.Value, height, x, foot, isTurned);
    }

    static SKImage Painted(FigureRow row, float reach, float air) => Likenesses.Find(row, Detail, Detail, reach, air);

    /// <summary>The part of a picture that isn't clear.</summary>
    static SKRect Seen(SKImage image)
    {
        const byte Clear = 8;
        using var bitmap = SKBitmap.FromImage(image);
        var pixels = bitmap.GetPixelSpan();
        var (left, top, right, bottom) = (image.Width, image.Height, 0, 0);
        for (var i = 0; i < image.Width * image.Height; i++)
            if (pixels[i * 4 + 3] > Clear)
            {
                var (y, x) = Math.DivRem(i, image.Width);
                (left, top, right, bottom) = (Math.Min(left, x), Math.Min(top, y), Math.Max(right, x + 1), Math.Max(bottom, y + 1));
            }
        return new(left, top, right, bottom);
    }

    static void Draw(SKCanvas canvas, SKImage image, SKRect part, float height, float x, float foot, bool isTurned)
    {
        var width = height * part.Width / part.Height;
        canvas.Save();
        canvas.Translate(x, foot);
        canvas.Scale(isTurned ? -1 : 1, 1);
        canvas.DrawLikeness(image, Brush.Box(-width / 2, -height, width, height), part);
        canvas.Restore();
    }

    /// <summary>A building or a prop of the land, on its own ground.</summary>
    public static Action<SKCanvas> Made(Action<Kit> build, float scale, float x = Middle, float y = 50) => canvas =>
    {
        var scene = new Landscape();
        scene.Add(x, y, scale, build);
        scene.Draw(canvas, 0.9f);
    };

    public static Action<SKCanvas> House(BuildingKind building, float scale = 0.6f, float x = Middle, float y = 46, int look = 3) =>
        Made(kit => kit.Build(building, look: look), scale, x, y);

    /// <summary>Several pieces as one.</summary>
    public static Action<SKCanvas> All(params Action<SKCanvas>[] pieces) => canvas =>
    {
        foreach (var piece in pieces)
            piece(canvas);
    };

    /// <summary>The pieces as in a mirror.</summary>
    public static Action<SKCanvas> Flip(params Action<SKCanvas>[] pieces) => canvas =>
    {
        canvas.Save();
        canvas.Translate(Size, 0);
        canvas.Scale(-1, 1);
        foreach (var piece in pieces)
            piece(canvas);
        canvas.Restore();
    };

    /// <summary>The pieces once more, smaller or larger, turned, and elsewhere.</summary>
    public static Action<SKCanvas> At(float x, float y, float scale, float turn, params Action<SKCanvas>[] pieces) => canvas =>
        Turned(canvas, x, y, turn, () =>
        {
            canvas.Scale(scale);
            canvas.Translate(-Middle, -Middle);
            foreach (var piece in pieces)
                piece(canvas);
        });

    static void Turned(SKCanvas canvas, float x, float y, float turn, Action draw)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        draw();
        canvas.Restore();
    }
}
