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
            map.LocalPosition += new Vector3(x / 4, y / 4, 0);
            map.LocalScale = new(scale, scale, 1);
            Draw();
        }
        var followed = Draw();
        Panel.RedrawAll();
        Assert.Equal(Draw(), followed, static (one, other) => Vector2.Distance(one, other) < .01f);
        Assert.NotEmpty(followed);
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
