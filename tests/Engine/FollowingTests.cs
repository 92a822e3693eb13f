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

    Vector2[] Draw()
    {
        Panel.DrawAll(m_list);
        return [.. m_list.Vertices.ToArray().Select(static corner => new Vector2(corner.X, corner.Y))];
    }

    /// <summary>Has every picture at once.</summary>
    sealed class PlainBakery : Bakery
    {
        public override float Scale { get; set; } = 1.125f;

        public override int Version => 0;

        public override Region? Find(Picture picture, bool urgent = false) => new(0, 0, 0, 1, 1, picture.Margin, new(0, 0, 1, 1));
    }
}
