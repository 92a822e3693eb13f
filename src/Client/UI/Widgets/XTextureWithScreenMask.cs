using SkiaSharp;

namespace Crownmere;

/// <summary>A sheet over the screen with a soft hole, through which the player sees and touches what a guide points at.</summary>
public sealed class XTextureWithScreenMask : XSpriteTexture
{
    /// <summary>Radius from which the soft edge of a rectangle begins, in units.</summary>
    const float Edge = 8;

    Vector3 m_center;
    Vector2 m_half;
    HolePicture? m_hole;

    /// <summary>
    /// A round hole around a point of the world; outside the radius the sheet grows darker over the fading distance. Without a size
    /// there is no hole.
    /// </summary>
    public void SetMaskCenter(Vector2 center, float radius, float fadeRadius) => SetHole(center, new(radius + fadeRadius),
        radius + fadeRadius > 0 ? new(radius, radius + fadeRadius, IsRound: true) : null);

    /// <summary>A rectangular hole; its half sizes are parts of the screen's width and height.</summary>
    public void SetRectCenter(Vector2 center, float width, float height)
    {
        var half = new Vector2(width, height) * UIMgr.desktopFullSize;
        SetHole(center, half + new Vector2(Edge), new(half.X, half.Y, IsRound: false));
    }

    protected override void Fill(QuadMaker quads)
    {
        if (Bakery.Current is not { } bakery || bakery.Find(new SpritePicture("white", 4, 4), true) is not { } sheet)
            return;
        var (left, bottom, right, top) = Sides;
        if (m_hole is null || bakery.Find(m_hole, true) is not { } hole)
        {
            Cover(left, bottom, right, top);
            return;
        }
        var at = gameObject.ToLocal(m_center);
        var x0 = at.X - m_half.X;
        var x1 = at.X + m_half.X;
        var y0 = at.Y - m_half.Y;
        var y1 = at.Y + m_half.Y;
        quads.Add(hole, x0, y0, x1, y1, 0, 0, 1, 1);
        Cover(left, y1, right, top);
        Cover(left, bottom, right, y0);
        Cover(left, y0, x0, y1);
        Cover(x1, y0, right, y1);

        void Cover(float x0, float y0, float x1, float y1)
        {
            if (x1 > x0 && y1 > y0)
                quads.Add(sheet, x0, y0, x1, y1, 0.4f, 0.4f, 0.6f, 0.6f);
        }
    }

    void SetHole(Vector2 center, Vector2 half, HolePicture? hole)
    {
        HitTest ??= Covers;
        var place = new Vector3(center, 0);
        if ((m_center, m_half, m_hole) == (place, half, hole))
            return;
        (m_center, m_half, m_hole) = (place, half, hole);
        MarkChanged();
    }

    bool Covers(Vector3 world)
    {
        var away = gameObject.ToLocal(world) - gameObject.ToLocal(m_center);
        return m_hole is not { } hole || (hole.IsRound ? away.Length() > hole.A : Math.Abs(away.X) > hole.A || Math.Abs(away.Y) > hole.B);
    }

    /// <summary>White with a hole. A round one has two radii, a rectangular one its half width and height.</summary>
    sealed record HolePicture(float A, float B, bool IsRound) : Picture
    {
        public override SKSize Size => IsRound ? new(2 * B, 2 * B) : new(2 * (A + Edge), 2 * (B + Edge));

        public override void Paint(SKCanvas canvas)
        {
            var box = new SKRect(0, 0, Size.Width, Size.Height);
            using var paint = new SKPaint { Color = SKColors.White };
            if (IsRound)
            {
                using var ring = SKShader.CreateRadialGradient(new(B, B), B, [SKColors.White.WithAlpha(0), SKColors.White],
                    [A / B, 1], SKShaderTileMode.Clamp);
                paint.Shader = ring;
                canvas.DrawRect(box, paint);
                return;
            }
            canvas.SaveLayer(box, null);
            canvas.DrawRect(box, paint);
            using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Edge / 3);
            using var cut = new SKPaint { BlendMode = SKBlendMode.DstOut, MaskFilter = soft, IsAntialias = true };
            using var outline = Brush.Cut(box.Inset(Edge * 0.7f), 8);
            canvas.Draw(outline, cut);
            canvas.Restore();
        }
    }
}
