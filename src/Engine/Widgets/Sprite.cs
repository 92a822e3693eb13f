namespace Crownmere.Engine;

public enum SpriteType { Simple, Sliced, Tiled, Filled }

public enum FillDirection { Horizontal, Vertical, Radial90, Radial180, Radial360 }

[Flags]
public enum Flip { None = 0, Horizontally = 1, Vertically = 2 }

/// <summary>Shows a picture of the sprite book by its name, painted for the size of the widget.</summary>
public class Sprite : Widget
{
    string m_name = "";
    SpriteType m_type = SpriteType.Sliced;
    float m_fill = 1;
    Region? m_shown;

    public Atlas? Atlas { get; set; } = Atlas.All;

    public string SpriteName
    {
        get => m_name;
        set
        {
            value ??= "";
            var wasBright = IsBright;
            if (!Change(ref m_name, value)) return;
            if (IsBright != wasBright)
                foreach (var label in gameObject.GetComponentsInChildren<Label>(true)) label.Repaint();
            if (value is not ("" or "null") && !SpriteBook.Has(value)) Misses.Note("sprite", value, gameObject);
            MarkChanged();
        }
    }

    public SpriteType Type
    {
        get => m_type;
        set { m_type = value; MarkChanged(); }
    }

    /// <summary>How much of a filled sprite shows, from 0 to 1.</summary>
    public float FillAmount
    {
        get => m_fill;
        set { if (Change(ref m_fill, Math.Clamp(value, 0, 1))) MarkChanged(); }
    }

    public FillDirection FillDirection
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    }

    /// <summary>Fills from the right or from the top.</summary>
    public bool InvertFill
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    }

    public Flip Flip
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    }

    /// <summary>
    /// So far below the upper edge the ground of a place begins, because of somebody who stands there. The picture moves up or down, and
    /// shows larger, so that it still fills the widget.
    /// </summary>
    public float? FloorAt
    {
        get;
        set { if (Change(ref field, value)) MarkChanged(); }
    }

    /// <summary>How far below the upper edge the ground begins, if this is the picture of a place.</summary>
    public float? Floor => SpriteBook.Find(m_name) is { Floor: > 0 } place ? FloorAt ?? place.Floor * Height : null;

    internal bool IsBright => SpriteBook.Find(m_name) is { IsBright: true };

    /// <summary>The sprite's own size, or none when there is no such sprite.</summary>
    public Vector2? NaturalSize => Atlas?.SizeOf(m_name);

    public override void MakePixelPerfect()
    {
        if (NaturalSize is not { } size) return;
        Width = (int)size.X;
        Height = (int)size.Y;
    }

    protected internal override void Fill(QuadMaker quads)
    {
        // "null" is the game's name for a sprite that shows nothing.
        if (m_name is "" or "null" || Bakery.Current is null) return;
        var recipe = SpriteBook.Find(m_name) ?? SpriteBook.Placeholder(m_name);
        if (recipe.Floor > 0 && FloorAt is { } floor)
        {
            FillFrom(quads, recipe, floor);
            return;
        }
        var (left, bottom, right, top) = Sides;
        var stretch = recipe.StretchLeft + recipe.StretchRight;
        var narrow = m_type == SpriteType.Sliced && stretch > 0 && Width > stretch + 8;
        var width = narrow ? stretch + 4 : Width;
        var region = quads.Find(SpritePicture.Of(m_name, width, Height), Width * Height < 20_000);
        if (region is null && m_shown is null) return;
        m_shown = region ??= m_shown!;
        var margin = region.Margin;
        // The picture turns over with its margin.
        if ((Flip & Flip.Horizontally) != 0) (left, right) = (right + 2 * margin, left - 2 * margin);
        if (narrow)
        {
            var whole = width + 2 * margin;
            var a = (margin + recipe.StretchLeft) / whole;
            var b = (margin + width - recipe.StretchRight) / whole;
            var (inner, outer) = (left + recipe.StretchLeft, right - recipe.StretchRight);
            quads.Add(region, left - margin, bottom - margin, inner, top + margin, 0, 0, a, 1);
            quads.Add(region, inner, bottom - margin, outer, top + margin, a, 0, b, 1);
            quads.Add(region, outer, bottom - margin, right + margin, top + margin, b, 0, 1, 1);
        }
        else if (m_type == SpriteType.Filled && m_fill < 1) FillPart(quads, region, left, bottom, right, top);
        else if ((Flip & Flip.Vertically) != 0)
            quads.Add(region, left - margin, top + margin, right + margin, bottom - margin, 0, 0, 1, 1);
        else if (recipe.Edge > 0) FillEdge(quads, region, recipe.Edge, left - margin, bottom - margin, right + margin, top + margin);
        else quads.Add(region, left - margin, bottom - margin, right + margin, top + margin, 0, 0, 1, 1);
    }

    static void FillEdge(QuadMaker quads, Region region, float edge, float left, float bottom, float right, float top)
    {
        edge = Math.Min(edge + region.Margin, Math.Min(right - left, top - bottom) / 2);
        var (u, v) = (edge / (right - left), edge / (top - bottom));
        quads.Add(region, left, top - edge, right, top, 0, 0, 1, v);
        quads.Add(region, left, bottom + edge, left + edge, top - edge, 0, v, u, 1 - v);
        quads.Add(region, right - edge, bottom + edge, right, top - edge, 1 - u, v, 1, 1 - v);
        quads.Add(region, left, bottom, right, bottom + edge, 0, 1 - v, 1, 1);
    }

    /// <summary>Shows as much of a place as there is room for, with its ground where it has to begin.</summary>
    void FillFrom(QuadMaker quads, SpriteRecipe place, float floor)
    {
        // Few sizes, so that a figure that grows doesn't have its room painted again and again.
        const float Sizes = 16;
        var sky = place.Floor * place.Height;
        var scale = MathF.Ceiling(Sizes * Math.Max(Width / place.Width,
            Math.Max(floor / sky, (Height - floor) / (place.Height - sky)))) / Sizes;
        if (quads.Find(SpritePicture.Of(m_name, place.Width * scale, place.Height * scale)) is not { } region) return;
        var (wide, high) = (place.Width * scale + 2 * region.Margin, place.Height * scale + 2 * region.Margin);
        var (u, v) = ((1 - Width / wide) / 2, (region.Margin + sky * scale - floor) / high);
        var (left, bottom, right, top) = Sides;
        quads.Add(region, left, bottom, right, top, u, v, 1 - u, v + Height / high);
    }

    void FillPart(QuadMaker quads, Region region, float left, float bottom, float right, float top)
    {
        if (m_fill <= 0.001f) return;
        var margin = region.Margin;
        (left, bottom, right, top) = (left - margin, bottom - margin, right + margin, top + margin);
        if (FillDirection == FillDirection.Horizontal)
        {
            var (from, to) = InvertFill ? (1 - m_fill, 1f) : (0f, m_fill);
            quads.Add(region, Maths.Lerp(left, right, from), bottom, Maths.Lerp(left, right, to), top, from, 0, to, 1);
        }
        else if (FillDirection == FillDirection.Vertical)
        {
            var (from, to) = InvertFill ? (0f, m_fill) : (1 - m_fill, 1f);
            quads.Add(region, left, Maths.Lerp(top, bottom, to), right, Maths.Lerp(top, bottom, from), 0, from, 1, to);
        }
        else FillSweep(quads, region, new((left + right) / 2, (bottom + top) / 2), new((right - left) / 2, (top - bottom) / 2));
    }

    /// <summary>A clock hand's sweep from the top, in triangles (quads with two equal corners) cut at the corners of the box.</summary>
    void FillSweep(QuadMaker quads, Region region, Vector2 center, Vector2 half)
    {
        const int steps = 16;
        var last = Edge(0);
        for (var i = 1; i <= steps; i++)
        {
            var next = Edge(Math.Min(m_fill, (float)i / steps));
            Wedge(last, next);
            last = next;
            if ((float)i / steps >= m_fill) break;
        }

        Vector2 Edge(float part)
        {
            var (sin, cos) = MathF.SinCos(part * 2 * MathF.PI * (InvertFill ? -1 : 1));
            return new Vector2(sin, cos) / Math.Max(Math.Abs(sin), Math.Abs(cos));
        }

        // Texture coordinates follow the box, so each wedge is a patch of the whole picture.
        void Wedge(Vector2 a, Vector2 b) =>
            quads.AddPatch(region, center, center + a * half, center + b * half, center, center - half, half * 2);
    }
}
