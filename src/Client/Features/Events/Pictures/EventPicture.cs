using SkiaSharp;

namespace Crownmere;

/// <summary>
/// A picture of what an event or an offer is about: one subject, as high as the picture, in the middle of a plain land
/// in a light of its own.
/// </summary>
/// <param name="Sky">The light over it.</param>
/// <param name="Subject">Its pieces from back to front, made with <see cref="SubjectArt"/>.</param>
public sealed record EventPicture(string Name, SKColor Sky, SKColor Ground, params Action<SKCanvas>[] Subject)
{
    const float Width = 560, Height = 170, Land = 0.76f;

    /// <summary>Whether a fair is held around it. It shows where there is room, in place of one huge sign.</summary>
    public bool IsFeast { get; init; }

    public SpriteRecipe Recipe => new(Width, Height, margin: 0, Paint) { Floor = Land };

    void Paint(SKCanvas canvas, SKRect box)
    {
        using var frame = Brush.Round(box, 10 * Math.Min(1, box.Width / Width));
        canvas.Inside(frame, () =>
        {
            Backdrop(canvas, box);
            if (IsFeast && box.Height > box.Width / 2)
                Fair(canvas, box);
            else
                DrawSubject(canvas, box);
        });
        canvas.Line(frame, Palette.Brass, 2.5f * Math.Min(1, box.Width / Width));
    }

    /// <summary>The subject is whole in every shape of picture, and stands a little above the lower edge.</summary>
    void DrawSubject(SKCanvas canvas, SKRect box)
    {
        const float Above = 6, Below = 3;
        var unit = Math.Min(box.Height, box.Width * 0.7f) / (SubjectArt.Size + Above + Below);
        canvas.Save();
        canvas.Translate(box.MidX - SubjectArt.Size / 2 * unit, box.Bottom - (SubjectArt.Size + Below) * unit);
        canvas.Scale(unit);
        foreach (var piece in Subject)
            piece(canvas);
        canvas.Restore();
    }

    /// <summary>The subject stands between tents, under pennants.</summary>
    void Fair(SKCanvas canvas, SKRect box)
    {
        const float Share = 0.55f;
        FestivalArt.Garland(canvas, box, [Sky.Tone(-0.2f), Palette.Vellum, Palette.Crimson, Palette.Amber]);
        var low = box.Top + box.Height * (1 - Share);
        var unit = box.Height * Share / SubjectArt.Size;
        canvas.Save();
        canvas.Translate(box.MidX - SubjectArt.Size / 2 * unit, low - 8 * unit);
        canvas.Scale(unit);
        foreach (var (aside, y, scale) in (ReadOnlySpan<(float, float, float)>)[(68, 40, 0.4f), (50, 52, 0.6f)])
        {
            SubjectArt.House(BuildingKind.Tent, scale, SubjectArt.Size / 2 - aside, y)(canvas);
            SubjectArt.House(BuildingKind.Tent, scale, SubjectArt.Size / 2 + aside, y)(canvas);
        }
        canvas.Restore();
        DrawSubject(canvas, new(box.Left, low, box.Right, box.Bottom));
    }

    /// <summary>Rays behind the subject, a hill far away and the ground.</summary>
    void Backdrop(SKCanvas canvas, SKRect box)
    {
        const int Rays = 14;
        using var all = Brush.Rect(box);
        canvas.Fill(all, Sky.Tone(-0.3f), Sky.Tone(0.4f));
        var heart = new SKPoint(box.MidX, box.Top + box.Height * 0.62f);
        for (var i = 0; i < Rays; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / Rays + 0.1f);
            var (sin2, cos2) = MathF.SinCos((i + 0.45f) * MathF.Tau / Rays + 0.1f);
            using var ray = Brush.Poly(heart, new(heart.X + cos * box.Width, heart.Y + sin * box.Width),
                new(heart.X + cos2 * box.Width, heart.Y + sin2 * box.Width));
            canvas.Fill(ray, Palette.Vellum.Fade(0.1f));
        }
        canvas.Glow(heart.X, heart.Y, box.Height * 0.9f, Palette.Vellum.Fade(0.45f));
        Hill(0.2f, 0.78f, 0.55f, Ground.Mix(Sky, 0.45f));
        Hill(0.85f, Land, 0.5f, Ground.Mix(Sky, 0.3f).Tone(-0.08f));
        Hill(0.5f, 0.84f, 0.95f, Ground);
        canvas.Glow(box.MidX, box.Top + box.Height * 0.95f, box.Height * 0.75f, Palette.Ink.Fade(0.4f), 0.13f);

        void Hill(float x, float top, float radius, SKColor color)
        {
            var middle = box.Top + (top + 0.5f) * box.Height;
            using var hill = Brush.Ellipse(box.Left + x * box.Width, middle, radius * box.Width, box.Height / 2);
            canvas.Fill(hill, color.Tone(0.22f), color.Tone(-0.3f));
        }
    }
}
