/*
 * Keeps a list of lines and draws them all in one Fill, each as a turned quad of the same small
 * sprite. Add and Clear mark the widget as changed whenever they alter the list.
 */
namespace Crownmere;

/// <summary>Many thin lines in one widget.</summary>
public sealed class MiniMapLines : Widget
{
    const string Picture = "minimap_line";

    const float Thick = 2.4f, Shade = 5, Dash = 5;

    readonly List<(Vector2 From, Vector2 To, Color Color, bool IsDashed)> m_lines = [];

    SpritePicture? m_picture;

    public void Add(Vector2 from, Vector2 to, Color color, bool isDashed)
    {
        m_lines.Add((from, to, color, isDashed));
        MarkChanged();
    }

    public void Clear()
    {
        m_lines.Clear();
        MarkChanged();
    }

    protected override void Fill(QuadMaker quads)
    {
        if (quads.Find(m_picture ??= new(Picture, 8, 8), urgent: true) is not { } region)
            return;
        // First all shades, so that no line is covered by its neighbour's.
        foreach (var (from, to, _, _) in m_lines)
            Draw(from, to, Shade, Color.Black with { A = .35f });
        foreach (var (from, to, color, isDashed) in m_lines)
        {
            var way = to - from;
            // The count is made odd, so that a line both begins and ends with a dash. A length of
            // 32 gives 6, then 7 pieces, of which 0, 2, 4 and 6 are drawn.
            var dashes = isDashed ? Math.Max(1, (int)(way.Length() / Dash) | 1) : 1;
            for (var i = 0; i < dashes; i += 2)
                Draw(from + way * i / dashes, from + way * (i + 1) / dashes, Thick, color);
        }

        void Draw(Vector2 from, Vector2 to, float width, Color color)
        {
            // The two ends must differ, since a way of length zero has no direction.
            var along = Vector2.Normalize(to - from);
            // Both ends reach out by half the width, which closes the corner where two lines meet.
            var aside = new Vector2(-along.Y, along.X) * width / 2;
            (from, to) = (from - along * width / 2, to + along * width / 2);
            quads.Add(region, from + aside, to + aside, to - aside, from - aside, 0, 0, 1, 1, color);
        }
    }
}
