/*
 * Checks the geometry of a scene: camera and rays, the place and shadow of a figure, and the quads
 * of effects. A SceneView joins a camera to a box on the screen; ToScreen leads from the world
 * into that box and RayThrough leads back. Look tells whether a scene has changed, and Place where
 * in the box it shows. Effects are listed into EffectQuads and judged by count, alpha and finite
 * corners.
 */
using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere.Tests.Engine.Figures;

public sealed class SceneTests
{
    static readonly SKRect Box = new(40, 100, 600, 1100);

    public static TheoryData<SceneCamera> Cameras =>
        [SceneCamera.Around(new(0, 0, -0.8f), -28, 42, 30), new(new(3, 9, -7), new(1, 0, 2), 12, true)];

    [Theory, MemberData(nameof(Cameras))]
    public void A_point_on_the_ground_is_found_where_it_shows(SceneCamera camera)
    {
        var scene = new SceneView { Camera = camera, Box = Box };
        foreach (var point in (Vector3[])[new(2.5f, 0, -3.1f), new(-1, 0, 4), default])
        {
            // The point goes to the screen and comes back as a ray. It lies at height 0, so the
            // ray must meet the ground at the same point.
            var found = scene.RayThrough(scene.ToScreen(point)).HitGround();

            Assert.NotNull(found);
            Assert.InRange(Vector3.Distance(point, found.Value), 0, 0.001f);
        }
        var middle = scene.ToScreen(camera.Target);
        Assert.InRange(Vector2.Distance(new(Box.MidX, Box.MidY), middle), 0, 0.01f);
        // Screen Y grows downwards, so what is higher in the world has the smaller Y.
        Assert.True(scene.ToScreen(camera.Target + Vector3.UnitY).Y < middle.Y, "up is not up");
    }

    [Theory, MemberData(nameof(Cameras))]
    public void A_larger_picture_shows_the_same_at_the_same_place(SceneCamera camera)
    {
        // Each box encloses the one before it. Widening twice must leave a point where it showed
        // in the first box, just as widening once does.
        SKRect larger = new(10, 20, 640, 1110), largest = new(-20, 20, 660, 1300);
        var widened = camera.Widen(Box, larger);
        foreach (var point in (Vector3[])[new(2.5f, 0, -3.1f), new(-1, 2, 4), default])
        {
            var place = camera.ToScreen(point, Box);
            Assert.InRange(Vector3.Distance(place, widened.ToScreen(point, larger)), 0, 0.1f);
            Assert.InRange(Vector3.Distance(place, widened.Widen(larger, largest).ToScreen(point, largest)), 0, 0.1f);
        }
    }

    [Fact]
    public void A_ray_hits_the_ball_around_a_unit()
    {
        var ray = new SceneRay(new(0, 1, 10), -Vector3.UnitZ);

        // The ball around (0, 1, 0) is met at z = 1, on the side the ray comes from. A ray that
        // begins inside a ball hits at its own start; one that passes 1.1 away, or has the ball
        // behind it, misses.
        Assert.Equal(new(0, 1, 1), ray.HitBall(Vector3.UnitY, 1));
        Assert.Equal(ray.From, ray.HitBall(ray.From, 1));
        Assert.Null(ray.HitBall(new(1.1f, 1, 0), 1));
        Assert.Null(ray.HitBall(new(0, 1, 20), 1));
        Assert.Null(ray.HitGround());
        Assert.Null(new SceneRay(Vector3.UnitY, Vector3.UnitY).HitGround());
    }

    [Fact]
    public void An_unchanged_scene_keeps_its_look()
    {
        var scene = SampleScenes.Battle(Theme.Meadow, Box);
        var look = scene.Look;
        scene.Box = Box with { Left = 0 };
        Assert.Equal(look, scene.Look);

        scene.Figures[3].Heading += 1;
        Assert.NotEqual(look, scene.Look);
    }

    /// <summary>Where a scene says that it is clear, nobody looks whether it changed.</summary>
    [Theory]
    [InlineData("duelist", 30, 1f)]
    [InlineData("lair_model3", 40, 0.7f)]
    public void A_figure_never_leaves_the_place_where_its_scene_shows(string id, float heading, float size)
    {
        var figure = new SceneFigure(FigureTable.Find(id)!) { Heading = heading, Scale = size, Position = new(0.3f, 0, 0) };
        var scene = new SceneView { Camera = SceneCamera.Around(new(0, 1, 0), 0, 10, 20), Box = Box };
        scene.Figures.Add(figure);
        // Until the figure has its Reach, the whole box counts as its place.
        Assert.Equal(Box, scene.Place);

        var mesh = FigureMesh.Of(figure.Row, 0.6f);
        figure.Reach = mesh.FindReach();
        foreach (var clip in (Clip[])[Clip.Idle, Clip.Attack, Clip.Win, Clip.Death])
        {
            (figure.Clip, figure.Time) = (clip, 0.4f);
            var (place, shadow, world) = (scene.Place, figure.Shadow, figure.World);
            // Without this limit, a place as large as the box would pass the check below.
            Assert.True(place.Width < Box.Width * 0.8f, $"{clip}: {place}");
            foreach (var vertex in mesh.Vertices)
            {
                var point = Vector3.Transform(vertex.At, figure.Skin[(int)vertex.Bone] * world);
                // Going back along the light by y / Light.Y brings a point down to height 0, where
                // its shadow falls. Points beneath the ground stay where they are.
                var (at, dark) = (scene.ToScreen(point), point - SceneView.Light * MathF.Max(point.Y, 0) / SceneView.Light.Y);
                Assert.True(place.Contains(at.X, at.Y) || !Box.Contains(at.X, at.Y), $"{clip}: {at} is outside {place}");
                Assert.True(shadow.Contains(dark.X, dark.Z), $"{clip}: a shadow at {dark} is outside {shadow}");
            }
        }
    }

    [Fact]
    public void Many_explosions_at_one_place_are_no_brighter_than_two()
    {
        Assert.InRange(Light(12), Light(2) * 0.9, Light(2) * 1.1);
        // One explosion gives about half the light of two, so the limit takes hold only above two.
        Assert.InRange(Light(1), Light(2) * 0.4, Light(2) * 0.6);

        static double Light(int explosions)
        {
            var (scene, quads) = (new SceneView { Camera = SceneCamera.Around(default, 0, 42, 30) }, new EffectQuads());
            for (var i = 0; i < explosions; i++)
                scene.Effects.Add(new(Recipe.Impact, default, default, Dyes.Orange, Time: 0.3f));
            scene.ListEffects(quads);
            return quads.All.Sum(static quad => (double)quad.Color.Alpha);
        }
    }

    [Fact]
    public void Every_effect_lists_sound_quads_at_every_moment()
    {
        var quads = new EffectQuads();
        // Steps of 0.125 are exact in a float, so time ends at exactly 1 and can be told from the
        // moments between, when something must show.
        foreach (var recipe in Enum.GetValues<Recipe>())
            for (var time = 0f; time <= 1; time += 0.125f)
            {
                quads.Begin(SceneCamera.Around(default, 0, 42, 30));
                quads.Add(new(recipe, new(-2, 1, 0), new(2, 1, 0), Dyes.Azure, 1, 30, time));

                Assert.True(time is 0 or 1 || quads.All.Count > 0, $"{recipe} shows nothing at {time}");
                Assert.All(quads.All, quad => Assert.True(float.IsFinite((quad.At + quad.X + quad.Y).Length()), $"{recipe} at {time}"));
            }
    }
}
