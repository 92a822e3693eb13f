namespace Crownmere.Engine.Figures;

partial class HumanBuilder
{
    (float Hem, float Tight, float Flare) m_skirt = (-0.5f, 0.9f, 1);

    void MakeClothes()
    {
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
            case Outfit.Bones:
                Flap(Slot.Cloth, 1, -0.8f, 0.6f);
                Flap(Slot.Cloth, -1, -0.8f, 0.6f);
                break;
        }
    }

    Ring Hang(float y, float grow)
    {
        var k = (0.24f - y) / (0.24f - m_skirt.Hem);
        return T(y, (m_skirt.Tight + (m_skirt.Flare - m_skirt.Tight) * k) * 0.93f * grow,
            (m_skirt.Tight + (m_skirt.Flare * 1.2f - m_skirt.Tight) * k) * grow, Bone.Hips, 0.12f);
    }

    void Skirt(Slot slot, float hem, float tight, float flare)
    {
        m_skirt = (hem, tight, flare);
        Ring At(float k, float grow = 1) => Hang(0.24f + (hem - 0.24f) * k, grow);
        mesh.Loft(slot, 16, At(0), At(0.35f), At(0.7f), At(0.92f), At(0.92f, 0.86f));
        mesh.Loft(slot == Slot.Fur ? Slot.Leather : Slot.Trim, 16, At(0.88f, 0.98f), At(0.88f, 1.05f), At(1, 1.05f), At(1, 0.9f));
    }

    /// <summary>A strip of cloth that hangs from the belt over the skirt, before (1) or behind (-1).</summary>
    void Flap(Slot slot, int front, float hem, float wide)
    {
        Ring At(float k, float grow = 1, float thick = 0.014f)
        {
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
            float k = i / 5f, x = 0.72f - 1.45f * k;
            rings[i] = new(m_build.Wide * x, Y(1.02f - 0.75f * k),
                m_build.Deep * (m_build.Giant ? 1.27f : 1.17f) * MathF.Sqrt(1 - x * x * 0.62f), 0.035f * Limbs, 0.018f, Bone.Chest, 0.6f);
        }
        mesh.Loft(Slot.Leather, 6, rings);
    }
}
