using Crownmere.App;
using SkiaSharp;

namespace Crownmere.Tests.App;

public sealed class ChangesTests
{
    static readonly SKRect s_land = new(0, 0, 640, 1000), s_man = new(100, 100, 140, 160), s_sign = new(400, 700, 500, 740);

    readonly Changes m_changes = new();

    public ChangesTests() => Show(s_land, s_man, s_sign);

    [Fact]
    public void Only_what_moved_came_or_went_is_drawn_anew()
    {
        Assert.Empty(Show(s_land, s_man, s_sign));
        Assert.Equal([new SKRect(100, 100, 142, 160)], Show(s_land, s_man with { Left = 102, Right = 142 }, s_sign));
        Assert.Equal([new SKRect(300, 0, 310, 10), new SKRect(100, 100, 142, 160)], Show(s_land, new(300, 0, 310, 10), s_man, s_sign));
        Assert.Equal([new SKRect(300, 0, 310, 10)], Show(s_land, s_man, s_sign));
    }

    [Fact]
    public void What_moves_behind_a_page_is_not()
    {
        var page = new SKRect(50, 50, 600, 600);
        Assert.NotEmpty(ShowBehind(page, s_land, s_man, s_sign));

        Assert.Empty(ShowBehind(page, s_land, s_man with { Left = 110 }, s_sign));
        Assert.Single(ShowBehind(page, s_land, s_man with { Left = 110 }, s_sign with { Left = 410 }));
    }

    IReadOnlyList<SKRect> Show(params SKRect[] boxes) => ShowBehind(SKRect.Empty, boxes);

    /// <param name="page">Lies in front of all boxes.</param>
    IReadOnlyList<SKRect> ShowBehind(SKRect page, params SKRect[] boxes)
    {
        var list = new DrawList();
        foreach (var box in page.IsEmpty ? boxes : [.. boxes, page])
        {
            if (box == page) list.Covers.Add((list.VertexCount, page));
            list.Add([new(box.Left, box.Top, 0, 0, 1), new(box.Right, box.Top, 1, 0, 1), new(box.Right, box.Bottom, 1, 1, 1),
                new(box.Left, box.Bottom, 0, 1, 1)], 0, Blend.Normal, DrawList.NoClip, 0);
        }
        return m_changes.Find(list);
    }
}
