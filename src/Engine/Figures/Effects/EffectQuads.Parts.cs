/*
 * Building blocks for magic effects: each method places a group of quads around a point through
 * Face, Flat and Stretch, scaled by s, for a moment t that runs from 0 to 1. No particle is
 * stored. Dice gives the same number for the same particle on each call, so a whole effect follows
 * from t alone and can be drawn at any moment.
 */
namespace Crownmere.Engine.Figures;

partial class EffectQuads
{
    /// <summary>A fixed random number from 0 to 1 for particle i.</summary>
    static float Dice(int i, int salt = 0)
    {
        // The products wrap around on overflow, which helps to scatter the bits. The low 16 bits
        // are divided by 65535, so both 0 and 1 can come out. Another salt gives the same particle
        // a further number.
        var hash = (uint)(i * 374761393 + salt * 668265263 + 974711);
        hash = (hash ^ (hash >> 13)) * 1274126177;
        return ((hash ^ (hash >> 16)) & 0xFFFF) / 65535f;
    }

    /// <summary>
    /// Fast at first, then slowing down: 0.5 gives 0.75.
    /// </summary>
    static float Rise(float t) => 1 - (1 - t) * (1 - t);

    /// <summary>
    /// Zero at both ends and 1 in the middle. Used as opacity, it hides the moment when a particle
    /// starts anew.
    /// </summary>
    static float Bell(float t) => MathF.Sin(Math.Clamp(t, 0, 1) * MathF.PI);

    static Vector3 Around(float angle, float y = 0) => new(MathF.Sin(angle), y, MathF.Cos(angle));

    void AddSparks(Vector3 at, float s, SKColor c, float t, int count, float reach)
    {
        var fall = -Vector3.UnitY * t * t * 0.6f * s;
        for (var i = 0; i < count; i++)
        {
            // Steps of 2.4 radians, about 137.5 degrees, keep neighbouring particles apart for any
            // count.
            var way = Vector3.Normalize(Around(i * 2.4f, Dice(i) * 1.8f - 0.5f)) * (0.5f + 0.5f * Dice(i, 1)) * reach * s;
            // The streak shrinks from 0.4 to 0.05 of its way as the spark slows down.
            Stretch(Shape.Streak, at + way * Rise(t) * 0.75f + fall,
                at + way * (Rise(t) * 0.75f + 0.35f * (1 - t) + 0.05f) + fall, 0.1f * s, i % 3 == 0 ? Dyes.Gold : c, 1 - t * t);
        }
    }

    void AddMotes(Shape shape, Vector3 at, float s, SKColor c, float t, int count, float size)
    {
        for (var i = 0; i < count; i++)
        {
            // Each mote has its own phase and wraps from 1 to 0, where Bell makes it invisible. At
            // t = 1 the phases are those of t = 0, so the effect can repeat.
            var k = (t + Dice(i)) % 1;
            Face(shape, at + (Around(i * 2.4f + k) * (0.35f + 0.5f * Dice(i, 1)) + Vector3.UnitY * (0.1f + 1.7f * k)) * s,
                size * s * (0.7f + 0.6f * Dice(i, 2)), c, Bell(k));
        }
    }

    void AddPuffs(Vector3 at, float s, SKColor c, float t, int count)
    {
        for (var i = 0; i < count; i++)
            Face(Shape.Smoke, at + (Around(i * 2.4f) * (0.4f + 0.8f * Rise(t)) + Vector3.UnitY * (0.1f + 0.35f * t * Dice(i))) * s,
                s * (0.2f + 0.3f * t + 0.1f * Dice(i, 1)), c, 0.6f * (1 - t), Dice(i, 2) * 6);
    }

    void AddChunks(Vector3 at, float s, float t)
    {
        for (var i = 0; i < 9; i++)
        {
            // Rise carries the chunks outwards, while Bell throws them up and brings them down
            // again.
            var way = Around(i * 2.4f) * (0.5f + Dice(i)) * Rise(t) + Vector3.UnitY * (Bell(t) * (0.5f + 0.9f * Dice(i, 1)));
            Face(Shape.Shard, at + way * s, (0.1f + 0.1f * Dice(i, 2)) * s, Palette.Slate, 1 - t * t * t, i + t * 5);
        }
    }

    void AddIce(Vector3 at, float s, SKColor c, float t)
    {
        // The ice is fully grown at 0.25 and fades from 0.7 to the end.
        float grow = Rise(MathF.Min(1, t * 4)), gone = 1 - MathF.Max(0, t - 0.7f) / 0.3f;
        Flat(Shape.Glow, at, s * 1.7f, c, 0.7f * gone);
        Flat(Shape.Crack, at, s * 1.25f, c, 0.8f * gone, 1);
        for (var i = 0; i < 10; i++)
        {
            var way = Around(i * 0.628f + 0.3f);
            var root = at + way * (0.5f + 0.35f * Dice(i)) * s;
            var tip = root + (way * 0.35f + Vector3.UnitY * (0.55f + 0.75f * Dice(i, 1))) * s * grow;
            Stretch(Shape.Shard, root - Vector3.UnitY * 0.1f, tip, 0.42f * s, c, gone);
        }
        AddMotes(Shape.Star, at, s, Palette.Snow, t, 8, 0.08f);
    }

    /// <summary>Arrow heads that rise (1) or sink (-1).</summary>
    void AddChevrons(Vector3 at, float s, SKColor c, float t, int way)
    {
        Flat(Shape.Ring, at, s * 0.8f, c, Bell(t));
        for (var i = 0; i < 3; i++)
        {
            // The three arrows run a third of a cycle apart. Sinking ones take the height
            // backwards and are turned by half a circle.
            var k = (t + i / 3f) % 1;
            var high = 0.3f + 1.6f * (way > 0 ? k : 1 - k);
            Face(Shape.Chevron, at + new Vector3((i - 1) * 0.42f, high, 0) * s, 0.24f * s, c, Bell(k), way > 0 ? 0 : MathF.PI);
        }
    }

    void AddFire(Vector3 at, float s, SKColor c, float t)
    {
        Face(Shape.Glow, at + Vector3.UnitY * 0.3f * s, 1.5f * s, c, 0.55f);
        for (var i = 0; i < 9; i++)
        {
            // Two rounds for each run of t. Flames start at about 0.59 opacity, since Bell begins
            // at 0.2, and shrink while they fade to nothing.
            var k = (t * 2 + Dice(i)) % 1;
            Face(Shape.Flame, at + new Vector3((Dice(i, 1) - 0.5f) * 0.5f, k * 0.75f, (Dice(i, 2) - 0.5f) * 0.3f) * s,
                (0.36f - 0.26f * k) * s, i % 3 == 0 ? Dyes.Gold : c, Bell(k * 0.8f + 0.2f), (Dice(i, 3) - 0.5f) * 0.6f);
        }
    }

    /// <summary>Light that breaks out behind a winner.</summary>
    void AddRays(Vector3 at, float s, SKColor c, float t)
    {
        // Holds for all quads added until it is cleared below, so a return in between would leave
        // it set for later ones.
        m_isBacklight = true;
        Face(Shape.Glow, at, 3.2f * s, c, 0.6f, 0, 0);
        for (var i = 0; i < 18; i++)
        {
            // Beams stand 20 degrees apart and turn by 40 while t runs to 1. That is two beams, so
            // long ones land on long ones and the loop has no seam.
            var (sin, cos) = MathF.SinCos((i + t * 2) * MathF.Tau / 18);
            var way = (m_right * sin + m_up * cos) * (i % 2 == 0 ? 4.6f : 3.4f) * s;
            Stretch(Shape.Streak, at - way * 0.9f, at + way, (i % 2 == 0 ? 1.5f : 0.9f) * s, Dyes.Gold, 0.13f);
        }
        m_isBacklight = false;
    }

    void AddConfetti(Vector3 at, float s, SKColor c, float t)
    {
        ReadOnlySpan<SKColor> colors = [Dyes.Gold, Palette.Crimson, Dyes.Azure, c];
        for (var i = 0; i < 46; i++)
        {
            var fall = (Dice(i) + t * (1 + i % 2)) % 1;                                     // whole rounds: the end meets the beginning
            var place = new Vector3(MathF.Sin(i * 12.9f) * 1.7f, 3.2f - fall * 3.4f, MathF.Cos(i * 7.3f) * 1.2f);
            Face(i % 3 == 0 ? Shape.Star : Shape.Shard, at + place * s, 0.075f * s, colors[i % 4], 0.9f, i + t * MathF.Tau, 0);
        }
    }
}
