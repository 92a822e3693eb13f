/*
 * Checks that what Panel.DrawAll keeps from earlier draws equals what it makes anew. Two tests
 * draw, change the tree and draw again, then call Panel.RedrawAll and draw once more to compare;
 * the kept result has to be taken before RedrawAll. PlainBakery has a region for each picture, so
 * no result depends on when one is ready. The last test measures the area that a hollow picture
 * covers.
 */
namespace Crownmere.Tests.Engine;

/// <summary>What moves with the object above it is not made anew, and yet looks as if it were.</summary>
[Collection("World")]
public sealed class FollowingTests : IDisposable
{
    readonly DrawList m_list = new();

    public FollowingTests()
    {
        World.Reset();
        Bakery.Current = new PlainBakery();
    }

    public void Dispose()
    {
        Bakery.Current = null;
        World.Reset();
    }

    [Theory]
    [InlineData(3, 4, 1)]
    [InlineData(.37f, -300.2f, 1)]
    [InlineData(10, 10, 1.5f)]
    public void Moved_things_are_drawn_where_new_ones_would_be(float x, float y, float scale)
    {
        var root = new GameObject("root");
        root.AddComponent<RootScaler>();
        root.AddComponent<Panel>();
        var map = new GameObject("map", root);
        foreach (var place in new[] { new Vector3(-20.25f, 7, 0), new(40, 11.5f, 0) })
        {
            var sprite = new GameObject("thing", map) { LocalPosition = place }.AddComponent<Sprite>();
            (sprite.SpriteName, sprite.Width, sprite.Height) = ("white", 120, 130);
        }
        Draw();
        // Several small steps add up as one.
        for (var i = 0; i < 4; i++)
        {
            // Each step is drawn, so the next one starts from moved corners. For 3 and 4 that is
            // four times (0.75, 1); a scale other than 1 comes in with the first step.
            map.LocalPosition += new Vector3(x / 4, y / 4, 0);
            map.LocalScale = new(scale, scale, 1);
            Draw();
        }
        var followed = Draw();
        Panel.RedrawAll();
        Assert.Equal(Draw(), followed, static (one, other) => Vector2.Distance(one, other) < .01f);
        // Two empty lists would be equal too.
        Assert.NotEmpty(followed);
    }

    /// <summary>Each panel keeps what it showed, while others change in front of it and behind.</summary>
    [Fact]
    public void Panels_at_rest_are_drawn_as_new_ones_would_be()
    {
        var root = new GameObject("root");
        root.AddComponent<RootScaler>();
        var (panels, sprites) = (new List<Panel>(), new List<Sprite>());
        // Panel i owns sprites 2i and 2i + 1, so sprites[4] below is the white one of the last
        // panel. Each pair is shifted by (40, 30) and overlaps its neighbours.
        for (var i = 0; i < 3; i++)
        {
            panels.Add(new GameObject("panel", root).AddComponent<Panel>());
            panels[i].Depth = i;
            foreach (var name in new[] { "white", "dot" })
            {
                var sprite = new GameObject(name, panels[i].gameObject) { LocalPosition = new(i * 40, i * 30, 0) }.AddComponent<Sprite>();
                (sprite.SpriteName, sprite.Width, sprite.Height) = (name, 120, 130);
                sprites.Add(sprite);
            }
        }
        Draw();
        // The changes add up, so their order counts: sprites[0] is moved 5000 away and returns
        // only while panels[0] is switched off, and sprites[1] stays off to the end.
        Action[] changes =
        [
            () => sprites[0].gameObject.LocalPosition = new(5, 6, 0), () => sprites[1].gameObject.SetActive(false),
            () => sprites[0].gameObject.LocalPosition = new(5000, 0, 0), () => panels[1].Clipping = Clipping.Hard,
            () => panels[0].Depth = 7, () => panels[2].gameObject.LocalPosition = new(3, 0, 0), () => sprites[4].Depth = 9,
            () => panels[0].gameObject.SetActive(false), () => sprites[0].gameObject.LocalPosition = default,
            () => panels[0].gameObject.SetActive(true), () => panels[2].gameObject.SetParent(panels[1].gameObject),
        ];
        foreach (var change in changes)
        {
            change();
            var kept = Take();
            Panel.RedrawAll();
            Assert.Equal(Take(), kept);
        }

        // Besides corners and batches, this takes the answer of Covers.Leave for a unit square at
        // each corner, so what was kept about covering has to agree as well.
        List<object> Take()
        {
            var corners = Draw();
            return [.. corners, .. m_list.Batches,
                .. corners.Select((corner, i) => m_list.Covers.Leave(i, new(corner.X, corner.Y, corner.X + 1, corner.Y + 1)))];
        }
    }

    /// <summary>The warning glow pulses over the whole window, so its clear middle would have everything painted again and again.</summary>
    [Fact]
    public void Of_a_picture_that_is_only_an_edge_only_that_is_drawn()
    {
        var root = new GameObject("root");
        root.AddComponent<RootScaler>();
        root.AddComponent<Panel>();
        var glow = new GameObject("glow", root).AddComponent<Sprite>();
        (glow.SpriteName, glow.Width, glow.Height) = ("liaowangta_hongshan", 600, 1000);
        var corners = Draw();
        // Corners 0 and 2 of a quad lie opposite each other and give its area. The sum must be 600
        // by 1000 less a hole of 460 by 860, which makes 204400.
        var painted = corners.Chunk(4).Sum(static quad => (quad[2].X - quad[0].X) * (quad[2].Y - quad[0].Y));
        Assert.Equal(600 * 1000 - 460 * 860, painted, 1f);
        Assert.Equal(600, corners.Max(static at => at.X) - corners.Min(static at => at.X), .01f);
        Assert.Equal(1000, corners.Max(static at => at.Y) - corners.Min(static at => at.Y), .01f);
    }

    Vector2[] Draw()
    {
        Panel.DrawAll(m_list);
        return [.. m_list.Vertices.ToArray().Select(static corner => new Vector2(corner.X, corner.Y))];
    }
}
