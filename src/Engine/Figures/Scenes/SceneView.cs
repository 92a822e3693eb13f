namespace Crownmere.Engine.Figures;

/// <summary>
/// A picture with figures: a battle, or a hero beside a page. Add it to the <see cref="DrawList"/> and it shows between the widgets
/// around it; without a <see cref="Theme"/> its background is clear.
/// </summary>
public sealed class SceneView
{
    /// <summary>The one light of the whole game. It points to where it comes from: upper left, a little towards the viewer.</summary>
    public static readonly Vector3 Light = Vector3.Normalize(new(-0.62f, 0.95f, 0.42f));

    public SceneCamera Camera { get; set; }

    /// <summary>Where the picture shows, in design units.</summary>
    public SKRect Box { get; set; }

    /// <summary>
    /// The part of the <see cref="Box"/> where anything of it can show. Around figures alone the picture is clear, and what is clear
    /// needn't be seen.
    /// </summary>
    public SKRect Place => Effects.Count > 0 ? Box : PlaceOfFigures;

    /// <summary>The part of the <see cref="Box"/> where its figures can show, without the effects.</summary>
    public SKRect PlaceOfFigures
    {
        get
        {
            if (Theme is not null || Scenery is not null || Figures.Exists(static figure => figure.Reach is null))
                return Box;
            Vector2 first = new(float.PositiveInfinity), last = -first;
            var seen = Camera.View * Camera.Projection(Box.Width / Box.Height);
            foreach (var figure in Figures)
                if (!figure.Widen(seen, ref first, ref last)) return Box;
            var half = new Vector2(Box.Width, Box.Height) / 2;
            var place = new SKRect(Box.MidX + first.X * half.X, Box.MidY - last.Y * half.Y, Box.MidX + last.X * half.X,
                Box.MidY - first.Y * half.Y);
            place.Inflate(Outline + 1, Outline + 1);
            return SKRect.Intersect(place, Box);
        }
    }

    /// <summary>
    /// Seconds for which a figure beside a page that only breathes holds its pose. It moves by less than a pixel or two meanwhile, and a
    /// scene in which nothing has changed isn't drawn anew. The window sets it where the processor draws; else it is 0.
    /// </summary>
    public static float BreathStep { get; set; }

    /// <summary>The ground; none leaves the background clear.</summary>
    public Theme? Theme { get; set; }

    public Scenery? Scenery { get; set; }

    public List<SceneFigure> Figures { get; } = [];

    public List<SceneEffect> Effects { get; } = [];

    /// <summary>Seconds; moves what moves by itself, such as fires.</summary>
    public double Time { get; set; }

    /// <summary>
    /// Puts all but the figures in front out of focus: for the winner's close-up. What stands around doesn't show then, or a gate might
    /// pass close before the camera.
    /// </summary>
    public bool SoftBackground { get; set; }

    /// <summary>How dark everything is but the figures in front; 1 is night.</summary>
    public float Dim { get; set; }

    /// <summary>How fine the figures are: 0.6 in battles, else <see cref="DetailFor"/> the height in which they show.</summary>
    public float Detail { get; set; } = 0.6f;

    /// <summary>Width of the line around figures in design units. 0 saves a third of the time on weak machines.</summary>
    public float Outline { get; set; } = 1.2f;

    public float Alpha { get; set; } = 1;

    /// <summary>Equal numbers mean an equal picture, so that an unchanged scene isn't drawn anew. Box and Alpha only place it.</summary>
    public int Look
    {
        get
        {
            var look = new HashCode();
            look.Add((LookOfFigures, Time));
            foreach (var effect in Effects) look.Add(effect);
            return look.ToHashCode();
        }
    }

    /// <summary>Equal numbers mean that all that stands there looks alike, without the effects and what else moves by itself.</summary>
    public int LookOfFigures
    {
        get
        {
            var look = new HashCode();
            look.Add(Camera);
            look.Add((Theme, Scenery, Detail, Outline, SoftBackground, Dim));
            foreach (var figure in Figures) figure.AddTo(ref look);
            return look.ToHashCode();
        }
    }

    /// <summary>
    /// The detail that can still be told in a figure of this height, in design units. Triangles that are smaller than pixels take the most
    /// time and show nothing, so a larger window gets finer ones.
    /// </summary>
    public static float DetailFor(float height) => (height * (Bakery.Current?.Scale ?? 1)) switch { > 220 => 2, > 130 => 1.2f, _ => 0.6f };

    /// <summary>Where a point of the scene shows, in design units.</summary>
    public Vector2 ToScreen(Vector3 point)
    {
        var seen = Camera.ToScreen(point, Box);
        return new(seen.X, seen.Y);
    }

    /// <summary>The ray into the scene through a point in design units.</summary>
    public SceneRay RayThrough(Vector2 point) => Camera.RayThrough(point, Box);

    /// <summary>All quads that lie between and over the figures at this moment, from back to front as recipes give them.</summary>
    public void ListEffects(EffectQuads quads)
    {
        quads.Begin(Camera);
        foreach (var figure in Figures)
        {
            if (SoftBackground && !figure.InFront) continue;
            if (Theme == null) quads.Flat(Shape.Smoke, figure.Position, SceneFigure.Shade * figure.Size, Palette.Plum, 0.8f * figure.Fade);
            if (figure.Ring.Alpha > 0) quads.Flat(Shape.Ring, figure.Middle, 0.62f * figure.Size, figure.Ring, 0.9f * figure.Fade);
        }
        foreach (var effect in Effects) quads.Add(effect, LightOf(effect));
        foreach (var fire in SoftBackground ? [] : Scenery?.Fires ?? []) quads.Add(new(Recipe.Fire, fire, fire, Dyes.Orange, 0.95f, 0, (float)(Time % 1)));
    }

    /// <summary>Light adds up: what bursts and burns at one place shares it, so that nobody there fades into white.</summary>
    float LightOf(in SceneEffect effect)
    {
        const float most = 2, near = 1.5f;
        if (!IsBlaze(effect)) return 1;
        var blazes = 0;
        foreach (var other in Effects)
            if (IsBlaze(other) && Vector3.DistanceSquared(other.To, effect.To) < near * near) blazes++;
        return MathF.Min(1, most / blazes);

        static bool IsBlaze(in SceneEffect effect) => effect.Recipe is Recipe.Impact or Recipe.Meteor or Recipe.Crack or Recipe.Fire;
    }
}
