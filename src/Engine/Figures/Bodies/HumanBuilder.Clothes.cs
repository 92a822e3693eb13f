/*
 * Dresses the torso and hips with the pieces that belong to row.Outfit. Heights are torso heights
 * as in Y, so a negative hem lies below the hip. Skirt and Wrap store their shape in m_skirt, and
 * Hang turns it into a ring at a given height; Flap reads the same shape to lie on the cloth, so
 * it must come after the skirt it belongs to. Puff stands apart: the arms and legs call it while
 * they are being built.
 */
namespace Crownmere.Engine.Figures;

partial class HumanBuilder
{
    (float Hem, float Tight, float Flare) m_skirt = (-0.5f, 0.9f, 1);

    void MakeClothes()
    {
        // Outfit.Rock has no case and stays without clothes. Outfit.Bones draws flaps but no
        // skirt, so these follow the starting values of m_skirt.
        switch (row.Outfit)
        {
            case Outfit.Robe:
                Skirt(Slot.Cloth, -1.32f, 1.0f, 1.7f);
                Flap(Slot.Accent, 1, -1.2f, 0.34f);
                break;
            case Outfit.Gown:
                Skirt(Slot.Cloth, -1.36f, 0.95f, 2.45f);
                Skirt(Slot.Accent, -0.5f, 0.99f, 1.86f);
                Collar(Slot.Accent, 0.66f);
                mesh.Ball(Slot.Glow, Bone.Chest, new(0, Y(0.94f), m_build.Deep * 1.14f), new(0.036f, 0.042f, 0.02f), 0.1f, 8);
                break;
            case Outfit.Plate:
                Skirt(Slot.Metal, -0.22f, 1.02f, 1.26f);
                Flap(Slot.Accent, 1, -0.85f, 0.44f);
                Flap(Slot.Accent, -1, -0.85f, 0.44f);
                Collar(Slot.Trim, 0.6f);
                mesh.Ball(Slot.Glow, Bone.Chest, new(0, Y(0.78f), m_build.Deep * 1.17f), new(0.045f, 0.05f, 0.02f), 0.1f, 8);
                break;
            case Outfit.Leather:
                Skirt(Slot.Cloth, -0.5f, 1.0f, 1.42f);
                Collar(Slot.Accent, 0.82f);
                Strap();
                break;
            case Outfit.Fur or Outfit.Bare:
                Skirt(row.Outfit == Outfit.Fur ? Slot.Fur : Slot.Cloth, -0.42f, 1.02f, 1.36f);
                Flap(Slot.Accent, 1, m_build.Giant ? -0.36f : -0.62f, 0.42f);
                Strap();
                break;
            case Outfit.Coat:
                Skirt(Slot.Accent, -0.42f, 0.98f, 1.22f);
                Wrap(Slot.Cloth, -1.02f, 1.75f, 0.62f, 0);
                Mantle(Slot.Fur, Slot.Leather);
                break;
            case Outfit.Jerkin:
                Skirt(Slot.Accent, -0.5f, 1, 1.36f);
                Wrap(Slot.Cloth, -0.42f, 1.5f, 0, 9);
                Collar(Slot.Cloth, 0.74f);
                Strap();
                break;
            case Outfit.Court:
                Skirt(Slot.Cloth, -1.34f, 1, 2.05f, Slot.Bone);
                Flap(Slot.Accent, 1, -1.2f, 0.3f);
                Mantle(Slot.Bone, Slot.Trim);
                break;
            case Outfit.Doublet:
                Skirt(Slot.Cloth, -0.12f, 1.02f, 1.4f);
                mesh.Loft(Slot.Accent, 8, T(0.36f, 0.2f, 0.2f, z: 0.118f),
                    T(0.74f, 0.26f, 0.2f, z: 0.145f), T(1.02f, 0.2f, 0.2f, z: 0.11f));
                Ruff();
                break;
            case Outfit.Bones:
                Flap(Slot.Cloth, 1, -0.8f, 0.6f);
                Flap(Slot.Cloth, -1, -0.8f, 0.6f);
                break;
        }
    }

    Ring Hang(float y, float grow)
    {
        // k is 0 at the waist, y 0.24, and 1 at the hem, so a hem must not be 0.24 itself. Width
        // and depth go from Tight to Flare along it, with depth flaring 1.2 times as far. For the
        // starting values, y -0.5 gives k 1, width 0.93 and depth 1.2. Below the hem k exceeds 1
        // and the slope simply continues.
        var k = (0.24f - y) / (0.24f - m_skirt.Hem);
        return T(y, (m_skirt.Tight + (m_skirt.Flare - m_skirt.Tight) * k) * 0.93f * grow,
            (m_skirt.Tight + (m_skirt.Flare * 1.2f - m_skirt.Tight) * k) * grow, Bone.Hips, 0.12f);
    }

    void Skirt(Slot slot, float hem, float tight, float flare, Slot border = Slot.Trim)
    {
        // Replaces the shape of an earlier skirt, so with two skirts the later one counts for
        // Hang.
        m_skirt = (hem, tight, flare);
        Ring At(float k, float grow = 1) => Hang(0.24f + (hem - 0.24f) * k, grow);
        // The last ring turns inward at the same height to close the cloth. The border starts
        // above that edge, is 1.05 times as wide and reaches down to the true hem, so it covers
        // the seam.
        mesh.Loft(slot, 16, At(0), At(0.35f), At(0.7f), At(0.92f), At(0.92f, 0.86f));
        mesh.Loft(slot == Slot.Fur ? Slot.Leather : border, 16, At(0.88f, 0.98f), At(0.88f, 1.05f), At(1, 1.05f), At(1, 0.9f));
    }

    /// <summary>A strip of cloth that hangs from the belt over the skirt, before (1) or behind (-1).</summary>
    void Flap(Slot slot, int front, float hem, float wide)
    {
        Ring At(float k, float grow = 1, float thick = 0.014f)
        {
            // The factor 1.07 keeps the strip just outside the skirt's border of 1.05. Plate has a
            // skirt to -0.22 but flaps to -0.85, and there Hang carries the slope on past the hem.
            var under = Hang(0.2f + (hem - 0.2f) * k, 1.07f);
            return new(0, under.Y, front * under.Depth, m_build.Wide * wide * (0.85f + 0.3f * k) * grow, thick, Bone.Hips, 0.9f);
        }
        mesh.Loft(slot, 10, At(0), At(0.5f), At(0.9f));
        mesh.Loft(Slot.Trim, 10, At(0.86f, 1.06f, 0.02f), At(0.97f, 1.06f, 0.02f));
    }

    void Collar(Slot slot, float wide) => mesh.Loft(slot, 14,
        T(1.0f, wide * 1.12f, 1.02f), T(1.1f, wide * 0.92f, 0.95f), T(1.2f, wide * 0.68f, 0.74f), T(1.14f, wide * 0.4f, 0.5f));

    /// <summary>A belt from the left shoulder to the right hip, laid on the chest.</summary>
    void Strap()
    {
        Span<Ring> rings = stackalloc Ring[6];
        for (var i = 0; i < 6; i++)
        {
            // x goes from 0.72 at the left shoulder to -0.73 at the right hip while the height
            // drops from 1.02 to 0.27. The root below bends the belt around the chest; x * x *
            // 0.62 stays under 0.34, so it is never taken of a negative number.
            float k = i / 5f, x = 0.72f - 1.45f * k;
            rings[i] = new(m_build.Wide * x, Y(1.02f - 0.75f * k),
                m_build.Deep * (m_build.Giant ? 1.27f : 1.17f) * MathF.Sqrt(1 - x * x * 0.62f), 0.035f * Limbs, 0.018f, Bone.Chest, 0.6f);
        }
        mesh.Loft(Slot.Leather, 6, rings);
    }

    /// <summary>A skirt that is open in front by an angle, or ends in points all around.</summary>
    void Wrap(Slot slot, float hem, float flare, float open, int points)
    {
        m_skirt = (hem, 1.04f, flare);
        mesh.Sheet(slot, 5, points > 0 ? points * 4 + 1 : 17, (down, across) =>
        {
            // Each arch of the sine makes one point, and points * 4 + 1 columns give it four
            // steps, so both tips and notches are hit. With hem -0.42 the tips reach -0.42 and the
            // notches stop at 0.55 of that, -0.23.
            var point = points > 0 ? MathF.Abs(MathF.Sin(across * points * MathF.PI)) : 1;
            var under = Hang(0.24f + (hem * (0.55f + 0.45f * point) - 0.24f) * down, 1.06f);
            // The gap is the angle left free on either side of the front and widens downward: an
            // open of 0.62 gives 0.31 radians at the waist and 0.93 at the hem. With open 0 the
            // sheet runs all the way round.
            var gap = open * (0.5f + down);
            var (sin, cos) = MathF.SinCos(gap + across * (MathF.Tau - 2 * gap));
            return new(sin * under.Width, under.Y, cos * under.Depth);
        }, static (_, _) => Bone.Hips);
    }

    /// <summary>A short cape that lies all around the shoulders.</summary>
    void Mantle(Slot slot, Slot border)
    {
        mesh.Loft(slot, 18, T(0.74f, 1.3f, 1.35f), T(0.74f, 1.5f, 1.55f), T(0.95f, 1.32f, 1.4f), T(1.1f, 0.9f, 1.02f),
            T(1.2f, 0.56f, 0.7f));
        mesh.Loft(border, 18, T(0.7f, 1.3f, 1.35f), T(0.7f, 1.55f, 1.6f), T(0.78f, 1.53f, 1.58f), T(0.78f, 1.3f, 1.35f));
    }

    /// <summary>A stiff white collar on which the head lies as on a plate.</summary>
    void Ruff() => mesh.Loft(Slot.Bone, 20,
        T(1.02f, 0.6f, 0.8f), T(1.06f, 1.1f, 1.6f, square: 0), T(1.14f, 1.16f, 1.7f, square: 0), T(1.2f, 0.6f, 0.8f));

    /// <summary>What is sewn too wide and gathered: upper sleeves and breeches, with slashes of the other colour.</summary>
    void Puff(Bone bone, Vector3 from, Vector3 to, float t)
    {
        var at = Vector3.Lerp(from, to, 0.36f);
        mesh.Ball(Slot.Cloth, bone, at, new Vector3(0.13f, 0.135f, 0.13f) * t, 0, 12);
        for (var i = 0; i < 4; i++)
        {
            // The half step puts the slashes on the diagonals. They reach 0.068 + 0.07 = 0.138
            // from the middle, just past the cloth's 0.13, so only their outer faces show.
            var (sin, cos) = MathF.SinCos((i + 0.5f) * MathF.PI / 2);
            mesh.Ball(Slot.Accent, bone, at + new Vector3(sin, 0, cos) * 0.068f * t, new Vector3(0.07f, 0.12f, 0.07f) * t, 0, 8);
        }
    }
}
