using System.Runtime.InteropServices;
using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>Draws all effects of a scene at once: one sheet of shapes, and one way of mixing for glow and smoke alike.</summary>
sealed unsafe class EffectDrawer
{
    const int MostQuads = 8192;

    /// <summary>Light that fills the picture is painted so much smaller: it is all soft, and its many rays lie over each other.</summary>
    const int Smaller = 2;

    [StructLayout(LayoutKind.Sequential)]
    record struct Corner(Vector3 At, Vector2 Shape, uint Color);

    readonly ShaderProgram m_program = SceneShaders.Effects(), m_showBacklight = SceneShaders.Backlight();
    readonly Task<SKBitmap> m_sheet = Task.Run(ShapeSheet.Paint);
    readonly uint m_array, m_buffer;
    readonly Corner[] m_corners = new Corner[MostQuads * 4];
    SKRect[] m_filled = [];
    Texture2D m_shapes;

    /// <summary>The light behind a winner, and how far away it is.</summary>
    RenderTexture2D m_backlight;
    float m_depth;

    /// <summary>How many quads there are, and how many of them make that light: those come first.</summary>
    int m_count, m_backlights;

    public EffectDrawer()
    {
        m_array = Rlgl.LoadVertexArray();
        Rlgl.EnableVertexArray(m_array);
        m_buffer = Rlgl.LoadVertexBuffer(null, m_corners.Length * sizeof(Corner), true);
        Rlgl.SetVertexAttribute(0, 3, Rlgl.FLOAT, false, sizeof(Corner), 0);
        Rlgl.SetVertexAttribute(1, 2, Rlgl.FLOAT, false, sizeof(Corner), sizeof(Vector3));
        Rlgl.SetVertexAttribute(2, 4, Rlgl.UNSIGNED_BYTE, true, sizeof(Corner), sizeof(Vector3) + sizeof(Vector2));
        for (var i = 0u; i < 3; i++) Rlgl.EnableVertexAttribute(i);
        var indices = new ushort[MostQuads * 6];
        ReadOnlySpan<int> corners = [0, 1, 2, 0, 2, 3];
        for (var i = 0; i < indices.Length; i++) indices[i] = (ushort)(i / 6 * 4 + corners[i % 6]);
        fixed (ushort* data = indices) Rlgl.LoadVertexBufferElement(data, indices.Length * sizeof(ushort), false);
        Rlgl.DisableVertexArray();
    }

    /// <summary>Takes what is to be drawn, and paints the light behind it, before the picture itself begins.</summary>
    public void Prepare(IReadOnlyList<EffectQuad> quads, Matrix4x4 seen, int width, int height)
    {
        m_count = m_backlights = 0;
        if (quads.Count == 0) return;
        LoadShapes();
        foreach (var quad in quads)
            if (quad.IsBacklight) Add(quad);
        m_backlights = m_count;
        foreach (var quad in quads)
            if (!quad.IsBacklight) Add(quad);
        fixed (Corner* data = m_corners) Rlgl.UpdateVertexBuffer(m_buffer, data, m_count * 4 * sizeof(Corner), 0);
        if (m_backlights == 0) return;

        var heart = Vector4.Transform(new Vector4(quads.First(static quad => quad.IsBacklight).At, 1), seen);
        m_depth = heart.Z / heart.W;
        Textures.Fit(ref m_backlight, Math.Max(width / Smaller, 1), Math.Max(height / Smaller, 1));
        Rlgl.EnableFramebuffer(m_backlight.Id);
        Rlgl.Viewport(0, 0, m_backlight.Texture.Width, m_backlight.Texture.Height);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Rlgl.DisableDepthTest();
        DrawQuads(0, m_backlights, seen);
    }

    /// <summary>Draws it all between the figures and over them.</summary>
    public void Draw(Matrix4x4 seen)
    {
        Rlgl.DisableDepthMask();
        if (m_backlights > 0)
        {
            m_showBacklight.Use();
            m_showBacklight.Set("depth", m_depth);
            m_showBacklight.Set("picture", 0, m_backlight.Texture.Id);
            Rlgl.EnableVertexArray(m_array);
            Rlgl.DrawVertexArray(0, 3);
        }
        if (m_count > m_backlights) DrawQuads(m_backlights, m_count - m_backlights, seen);
        Rlgl.EnableDepthMask();
    }

    void LoadShapes()
    {
        if (m_shapes.Id != 0) return;
        using var sheet = m_sheet.Result;
        m_filled = [.. Enum.GetValues<Shape>().Select(shape => Filled(sheet, shape))];
        m_shapes = Textures.Load(sheet);
        // Trilinear would take twice as long, and shapes with soft edges look the same without it.
        Raylib.SetTextureFilter(m_shapes, TextureFilter.Bilinear);
    }

    void Add(in EffectQuad quad)
    {
        const float cell = 1f / ShapeSheet.Columns;
        if (m_count == MostQuads) return;
        var (shape, at, x, y, color, _) = quad;
        float left = (int)shape % ShapeSheet.Columns * cell, top = (int)shape / ShapeSheet.Columns * cell;
        var paint = (uint)(color.Red | color.Green << 8 | color.Blue << 16 | color.Alpha << 24);
        var filled = m_filled[(int)shape];
        // From the middle of the drawing to the sides of what is filled.
        Vector3 toLeft = x * (filled.Left * 2 - 1), toRight = x * (filled.Right * 2 - 1),
            up = y * (1 - filled.Top * 2), down = y * (1 - filled.Bottom * 2);
        var (right, bottom) = (left + filled.Right * cell, top + filled.Bottom * cell);
        (left, top) = (left + filled.Left * cell, top + filled.Top * cell);
        var corners = m_corners.AsSpan(m_count++ * 4);
        corners[0] = new(at + toLeft + up, new(left, top), paint);
        corners[1] = new(at + toLeft + down, new(left, bottom), paint);
        corners[2] = new(at + toRight + down, new(right, bottom), paint);
        corners[3] = new(at + toRight + up, new(right, top), paint);
    }

    void DrawQuads(int first, int count, Matrix4x4 seen)
    {
        m_program.Use();
        m_program.Set("seen", [seen]);
        m_program.Set("shapes", 0, m_shapes.Id);
        Rlgl.DisableBackfaceCulling();
        Rlgl.EnableVertexArray(m_array);
        Rlgl.DrawVertexArrayElements(first * 6, count * 6, null);
        Rlgl.EnableBackfaceCulling();
    }

    /// <summary>The part of a drawing that isn't clear, from 0 to 1: clear pixels cost as much as others, and a streak has many.</summary>
    static SKRect Filled(SKBitmap sheet, Shape shape)
    {
        const int faintest = 2, rim = 6;
        var size = sheet.Width / ShapeSheet.Columns;
        var left = (int)shape % ShapeSheet.Columns * size;
        var top = (int)shape / ShapeSheet.Columns * size;
        var pixels = sheet.GetPixelSpan();
        var (filled, whole) = (new SKRectI(size, size, 0, 0), SKRectI.Create(size, size));
        for (var row = 0; row < size; row++)
            for (var column = 0; column < size; column++)
                if (pixels[(top + row) * sheet.RowBytes + (left + column) * 4 + 3] > faintest)
                    filled.Union(SKRectI.Create(column, row, 1, 1));
        filled = SKRectI.Intersect(SKRectI.Inflate(filled, rim, rim), whole);
        return new((float)filled.Left / size, (float)filled.Top / size, (float)filled.Right / size, (float)filled.Bottom / size);
    }
}
