/*
 * Turns one effect at one moment into a handful of quads. The public Add picks a branch by recipe:
 * short recipes are put together on the spot from Face, Flat and Stretch, longer ones go to their
 * own method, and the quads land in m_quads. Begin has to run first, because Face, Stretch and the
 * slash read the camera vectors it sets. Sizes and alphas are worked out afresh from Time, so a
 * recipe must not remember anything between calls.
 */
namespace Crownmere.Engine.Figures;

partial class EffectQuads
{
    public void Add(in SceneEffect effect)
    {
        var (at, s, c, t) = (effect.To, effect.Size, effect.Color, effect.Time);
        switch (effect.Recipe)
        {
            case Recipe.Slash: AddSlash(effect); break;
            case Recipe.Impact:
                Face(Shape.Glow, at, s * 1.5f, c, 0.55f * Bell(t * 0.7f + 0.3f));
                // 1 - t * t holds the light longer than 1 - t would: at t = 0.5 it is still 0.75.
                // At t = 1 it is 0, and the private Add drops quads without alpha.
                Face(Shape.Star, at, s * (0.45f + 0.5f * Rise(t)), c, 1 - t * t, t + 0.4f);
                Face(Shape.Ring, at, s * (0.3f + 0.8f * Rise(t)), c, 0.8f * (1 - t));
                AddSparks(at, s, c, t, 12, 1.2f);
                break;
            case Recipe.Arrow: AddArrow(effect); break;
            case Recipe.Orb: AddOrb(effect); break;
            case Recipe.Beam: AddBeam(effect); break;
            case Recipe.Aura:
                Flat(Shape.Rune, at, s * 1.15f, c, 0.95f * Bell(t), t * 2);
                Flat(Shape.Glow, at, s * 1.7f, c, 0.4f * Bell(t));
                AddMotes(Shape.Glow, at, s, c, t, 14, 0.07f);
                break;
            case Recipe.Heal:
                Flat(Shape.Ring, at, s * (0.5f + 0.7f * t), c, 1 - t);
                Flat(Shape.Glow, at, s * 1.5f, c, 0.6f * Bell(t));
                Stretch(Shape.Streak, at - Vector3.UnitY * 0.4f, at + Vector3.UnitY * 2.6f * s, 1.1f * s, c, 0.35f * Bell(t));
                AddMotes(Shape.Plus, at, s, c, t, 7, 0.15f);
                break;
            case Recipe.Shield:
                Face(Shape.Bubble, at + Vector3.UnitY * 0.85f * s, s * 1.12f * (0.9f + 0.1f * Rise(t)), c, 0.34f + 0.1f * Bell(t), 0, 0.9f);
                Flat(Shape.Ring, at, s * 0.95f, c, 0.7f);
                break;
            case Recipe.Crack:
                Flat(Shape.Glow, at, s * 1.9f, Palette.Plum, 0.5f * (1 - t));
                // Tripling t opens the crack within the first third; the Min then holds it fully
                // open while the alpha fades.
                Flat(Shape.Crack, at, s * 1.5f * Rise(MathF.Min(1, t * 3)), c, 1 - t * t, 0.6f);
                AddChunks(at, s, t);
                AddPuffs(at, s, Palette.Sand, t, 9);
                break;
            case Recipe.Meteor: AddMeteor(effect); break;
            case Recipe.Ice: AddIce(at, s, c, t); break;
            case Recipe.BuffUp: AddChevrons(at, s, c, t, 1); break;
            case Recipe.BuffDown: AddChevrons(at, s, c, t, -1); break;
            case Recipe.Stun:
                // 1.57 is about a quarter turn, so the four are evenly spaced, and t * Tau takes
                // them round once in the whole effect.
                for (var i = 0; i < 4; i++)
                    Face(Shape.Dizzy, at + Around(t * MathF.Tau + i * 1.57f) * 0.42f * s, 0.15f * s, c, 1, t * 9 + i, 0.2f);
                Flat(Shape.Ring, at, 0.42f * s, c, 0.4f);
                break;
            case Recipe.Dust: AddPuffs(at, s, c, t, 6); break;
            case Recipe.Fire: AddFire(at, s, c, t); break;
            case Recipe.Rays: AddRays(at, s, c, t); break;
            case Recipe.Confetti: AddConfetti(at, s, c, t); break;
            case Recipe.Spot: Flat(Shape.Ring, at, s * 0.62f, c, 0.7f); break;
        }
    }

    void AddSlash(in SceneEffect effect)
    {
        var (at, s, c, t) = (effect.To, effect.Size, effect.Color, effect.Time);
        var turn = effect.Heading * MathF.PI / 180;
        Vector3 ahead = Around(turn), side = Around(turn + MathF.PI / 2), tilt = Vector3.Normalize(ahead + m_up);   // leans to the viewer
        // Built directly and not with Face, because the blow must keep the attacker's heading
        // instead of turning wholly to the camera.
        Add(Shape.Slash, at, side * s * (0.75f + 0.35f * Rise(t)), tilt * s * (0.8f + 0.4f * Rise(t)), c, 1 - t * t);
        AddSparks(at + ahead * 0.5f * s, s * 0.7f, c, t, 7, 0.9f);
    }

    void AddArrow(in SceneEffect effect)
    {
        // From and To must differ, since normalising a zero vector gives NaN.
        var way = Vector3.Normalize(effect.To - effect.From);
        var tip = Vector3.Lerp(effect.From, effect.To, effect.Time);
        // The trail is as long as the way flown so far, up to 2.2 sizes. With size 1 and 10 units
        // to fly it is 1 long at Time 0.1 and 2.2 from Time 0.22 on. The lower bound keeps Stretch
        // from getting two equal points at Time 0.
        Stretch(Shape.Streak, tip - way * Math.Clamp(Vector3.Distance(effect.From, tip), 0.05f, 2.2f * effect.Size), tip,
            0.14f * effect.Size, effect.Color, 0.7f);
        Stretch(Shape.Arrow, tip - way * 0.9f * effect.Size, tip + way * 0.1f, 0.5f * effect.Size, Palette.Plaster);
        Face(Shape.Glow, tip, 0.22f * effect.Size, effect.Color, 0.8f);
    }

    /// <summary>
    /// Takes the effect by value, unlike its neighbours, because the local function On captures it
    /// and C# forbids capturing an in parameter.
    /// </summary>
    void AddOrb(SceneEffect effect)
    {
        var (s, c, t) = (effect.Size, effect.Color, effect.Time);
        Vector3 On(float k) => Vector3.Lerp(effect.From, effect.To, k) + Vector3.UnitY * (0.7f * Bell(k));
        // The tail samples the same path at earlier moments, oldest first. From i = 1 to 14 the
        // size falls from 0.398 to 0.112 and the alpha from 0.705 to 0.12; with more than 16 steps
        // the alpha would drop below 0.
        for (var i = 14; i > 0; i--)
        {
            var k = t - i * 0.022f;
            // These moments lie before the launch: at t = 0.1 only the steps up to i = 4 are
            // drawn.
            if (k < 0) continue;
            var wobble = Around(i * 1.9f, MathF.Cos(i * 2.3f)) * 0.07f * s;
            Face(Shape.Glow, On(k) + wobble, s * (0.42f - 0.022f * i), c, 0.75f - i * 0.045f);
        }
        Face(Shape.Glow, On(t), s * 0.95f, c, 0.8f);
        Face(Shape.Star, On(t), s * 0.4f, c, 1, t * 7);
    }

    void AddBeam(in SceneEffect effect)
    {
        var (from, to, s, c, t) = (effect.From, effect.To, effect.Size, effect.Color, effect.Time);
        // A whole number, so the kinks hold still for a twelfth of the effect and then jump to new
        // places.
        var jump = (int)(t * 12);
        var last = from;
        for (var i = 1; i <= 6; i++)
        {
            var next = Vector3.Lerp(from, to, i / 6f);
            // The last point gets no offset, so that the beam ends exactly at its target.
            if (i < 6) next += new Vector3(Dice(i, jump) - 0.5f, Dice(i, 7 + jump) - 0.5f, 0) * 0.5f * s;
            Stretch(Shape.Bolt, last, next, 0.34f * s, c, Bell(t * 0.8f + 0.2f));
            Stretch(Shape.Streak, last, next, 0.5f * s, c, 0.5f);
            last = next;
        }
        Face(Shape.Star, from, 0.5f * s, c, 1, t);
        Face(Shape.Glow, to, s, c);
        AddSparks(to, s * 0.8f, c, t, 8, 1);
    }

    void AddMeteor(in SceneEffect effect)
    {
        const float hit = 0.5f;
        var (from, to, s, c, t) = (effect.From, effect.To, effect.Size, effect.Color, effect.Time);
        if (t < hit)
        {
            Vector3 head = Vector3.Lerp(from, to, t / hit), back = Vector3.Normalize(from - to);
            // The warning ring closes from 1.8 sizes to 1 at the moment of the hit.
            Flat(Shape.Ring, to, s * (1.8f - 1.6f * t), c, 0.9f);
            Stretch(Shape.Streak, head, head + back * 5.5f * s, 0.9f * s, c, 0.8f);
            for (var i = 0; i < 12; i++)
            {
                var smoke = i % 3 == 2;
                Face(smoke ? Shape.Smoke : Shape.Flame, head + back * (i * 0.3f * s) + Around(i * 2.1f) * 0.14f, s * (0.62f - 0.03f * i),
                    smoke ? Palette.Grape : i < 4 ? Dyes.Gold : c, 1 - i * 0.07f, MathF.PI + MathF.Atan2(back.X, back.Y));
            }
            Face(Shape.Glow, head, 1.5f * s, c, 0.9f);
            return;
        }
        // Restarts the clock for the burst: t = 0.5 gives 0 and t = 0.75 gives 0.5.
        var k = (t - hit) / (1 - hit);
        // Uses the overload without light on purpose: the other one would set m_light back to 1
        // and brighten the rest of a dimmed meteor.
        Add(new SceneEffect(Recipe.Crack, to, to, c, s * 1.1f, 0, k));
        Face(Shape.Glow, to + Vector3.UnitY * 0.4f, 2.6f * s, c, 1 - k);
        AddFire(to, s * (1.5f - k), c, k);
        AddSparks(to + Vector3.UnitY * 0.2f, s * 1.7f, c, k, 16, 1.4f);
    }
}
