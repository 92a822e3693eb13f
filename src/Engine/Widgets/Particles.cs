/*
 * Keeps a list of short-lived sprites in the widget's own space, so living ones move along with
 * its object. Update first emits what the rate has made due, then ages and moves the particles and
 * drops the dead; Fill only reads the list and turns it into quads. Both Emit and Update call
 * MarkChanged, since the finished quads would otherwise go on showing the old state.
 */
using System.Runtime.InteropServices;

namespace Crownmere.Engine;

/// <summary>A fountain of small sprites that lies between widgets like any other: sparks, smoke, confetti.</summary>
public sealed class Particles : Widget
{
    struct Particle
    {
        public Vector2 Place, Speed;
        public float Age, Life, Size, Turn, Spin;
    }

    const int Most = 500, PictureSize = 32;

    readonly List<Particle> m_particles = [];
    // Own generator: what sparks do must never change what the game draws by lot.
    readonly Random m_random = new(7);
    SpritePicture[] m_pictures = [new("glow", PictureSize, PictureSize)];
    /// <summary>
    /// Particles owed but not yet thrown out. The fraction carries over: a rate of 20 at 60 frames
    /// a second adds a third per frame, so one appears about every third frame.
    /// </summary>
    float m_due;

    /// <summary>The sprites to choose from, divided by blanks.</summary>
    public string Sprites
    {
        get;
        // The initial value goes straight to the backing field without running this setter, so
        // m_pictures starts with its own "glow".
        set => m_pictures = [.. (field = value).Split(' ').Select(name => new SpritePicture(name, PictureSize, PictureSize))];
    } = "glow";

    /// <summary>New particles a second; 0 for bursts only.</summary>
    public float Rate { get; set; } = 20;

    public float Life { get; set; } = 1;

    public float Size { get; set; } = 12;

    /// <summary>Share of the size that is left at the end.</summary>
    public float EndSize { get; set; } = 0.3f;

    /// <summary>Units a second.</summary>
    public float Speed { get; set; } = 60;

    /// <summary>Degrees from the right, against the clock, and how far particles stray from it.</summary>
    public float Direction { get; set; } = 90;

    public float Spread { get; set; } = 30;

    public float Gravity { get; set; }

    public float Spin { get; set; }

    public Color StartColor { get; set; } = Color.White;

    public Color EndColor { get; set; } = Color.Clear;

    public int Count => m_particles.Count;

    /// <summary>Throws out a number of particles at once.</summary>
    public void Emit(int count)
    {
        // What exceeds the limit is dropped, not saved for later.
        for (var i = 0; i < count && m_particles.Count < Most; i++)
        {
            var (left, bottom, right, top) = Sides;
            // The random term runs from -1 to 1, so direction 90 with spread 30 gives 60 to 120
            // degrees.
            var angle = (Direction + (Random() - .5f) * 2 * Spread) * MathF.PI / 180;
            m_particles.Add(new()
            {
                Place = new(Maths.Lerp(left, right, Random()), Maths.Lerp(bottom, top, Random())),
                Speed = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * Speed * (.7f + .6f * Random()),
                Life = Life * (.7f + .6f * Random()), Size = Size * (.7f + .6f * Random()),
                Turn = Random() * 360, Spin = Spin * (Random() - .5f) * 2,
            });
        }
        MarkChanged();
    }

    protected internal override void Update()
    {
        var delta = Time.Delta;
        m_due = Math.Min(m_due + Rate * delta, Most);
        if (m_due >= 1)
        {
            Emit((int)m_due);
            m_due -= (int)m_due;
        }
        if (m_particles.Count == 0) return;
        // Backwards, because a dead particle's slot is filled with the last one, which has already
        // had its step this frame.
        for (var i = m_particles.Count - 1; i >= 0; i--)
        {
            ref var particle = ref CollectionsMarshal.AsSpan(m_particles)[i];
            particle.Age += delta;
            if (particle.Age >= particle.Life)
            {
                m_particles[i] = m_particles[^1];
                m_particles.RemoveAt(m_particles.Count - 1);
                continue;
            }
            particle.Speed.Y -= Gravity * delta;
            particle.Place += particle.Speed * delta;
            particle.Turn += particle.Spin * delta;
        }
        // Reached even when the last particle has just died, so that it vanishes from the drawing.
        MarkChanged();
    }

    protected internal override void Fill(QuadMaker quads)
    {
        if (Bakery.Current is not { } bakery) return;
        var (last, region) = (default(SpritePicture), default(Region));
        foreach (ref readonly var particle in CollectionsMarshal.AsSpan(m_particles))
        {
            // Size stays fixed for life, so a particle keeps its picture: 12.345 gives 1234, which
            // with three pictures is index 1.
            var picture = m_pictures[(int)(particle.Size * 100) % m_pictures.Length];
            if (!ReferenceEquals(picture, last)) (last, region) = (picture, bakery.Find(picture));
            if (region is null) continue;
            var age = particle.Age / particle.Life;
            var half = particle.Size / 2 * Maths.Lerp(1, EndSize, age);
            var (sin, cos) = MathF.SinCos(particle.Turn * MathF.PI / 180);
            // Half the sprite's width and height as turned vectors; the corners below run from
            // upper left clockwise, as the texture coordinates expect.
            var (a, b) = (new Vector2(cos, sin) * half, new Vector2(-sin, cos) * half);
            quads.Add(region, particle.Place - a + b, particle.Place + a + b, particle.Place + a - b, particle.Place - a - b,
                0, 0, 1, 1, Color.Lerp(StartColor, EndColor, age));
        }
    }

    float Random() => (float)m_random.NextDouble();
}
