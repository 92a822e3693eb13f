/*
 * Builds the made things of the battlefield, such as pillars, banners and gates, by adding simple
 * solids to the shared mesh. Each method puts one prop around the origin with the ground at height
 * 0, and most start at -0.1 so that no gap shows on uneven ground. Methods don't depend on each
 * other, but they share the mesh and its Place, so a method that changes Place has to set it back.
 */
namespace Crownmere.Engine.Figures;

partial class PropBuilder
{
    void MakePillar()
    {
        // Drawn once and kept, because the shaft and its top must agree on it.
        var high = Next(0.9f, 2.4f);
        mesh.Loft(Slot.Stone, 8, R(0, -0.1f, 0, 0.42f, 0.42f, 0.9f), R(0, 0.22f, 0, 0.42f, 0.42f, 0.9f), R(0, 0.22f, 0, 0.3f, 0.3f, 0.9f));
        mesh.Loft(Slot.Stone, 12, R(0, 0.2f, 0, 0.34f, 0.34f), R(0, 0.3f, 0, 0.29f, 0.29f), R(0, high, 0, 0.26f, 0.26f),
            R(0.03f, high + 0.12f, 0, 0.2f, 0.14f));
        mesh.Loft(Slot.Leaf, 9, R(0.08f, 0.2f, 0.1f, 0.3f, 0.3f), R(0.12f, 0.42f, 0.12f, 0.24f, 0.2f),
            R(0.14f, 0.55f, 0.14f, 0.02f, 0.02f));
    }

    void MakeBanner(int seed)
    {
        mesh.Loft(Slot.Wood, 7, R(0, -0.1f, 0, 0.06f, 0.06f), R(0, 3.1f, 0, 0.045f, 0.045f));
        mesh.Limb(Slot.Wood, new(-0.5f, 2.85f, 0.03f), new(0.5f, 2.85f, 0.03f), 0.035f, 0.035f, Bone.Root, Bone.Root, 6);
        mesh.Facets(Slot.Trim, 6, R(0, 3.05f, 0, 0.05f, 0.05f), R(0, 3.15f, 0, 0.11f, 0.11f), R(0, 3.42f, 0, 0.005f, 0.005f));
        // Even seeds hang an accent banner, odd ones plain cloth.
        mesh.Sheet(seed % 2 == 0 ? Slot.Accent : Slot.Cloth, 8, 7, (down, across) =>
        {
            // Turns 0 to 1 across the cloth into -1 to 1, with 0 in the middle.
            var x = (across - 0.5f) * 2;
            // The cloth hangs 1.75 down in the middle but only 1.4 at the sides, so it ends in a
            // point. The sine moves it back and forth in depth as it falls.
            return new(-x * 0.44f, 2.83f - down * (1.75f - 0.35f * MathF.Abs(x)), 0.07f + 0.08f * MathF.Sin(down * 5 + x));
        }, (_, _) => Bone.Root);
        // Sits on the cloth: at height 2.2 the wave above gives a depth of about 0.148 in the
        // middle. Changing the wave means moving this too.
        mesh.Ball(Slot.Trim, Bone.Root, new(0, 2.2f, 0.15f), new(0.19f, 0.19f, 0.03f), 0, 10);
    }

    void MakeBrazier()
    {
        mesh.Loft(Slot.Stone, 8, R(0, -0.1f, 0, 0.36f, 0.36f, 0.8f), R(0, 0.16f, 0, 0.33f, 0.33f, 0.8f),
            R(0, 0.16f, 0, 0.16f, 0.16f), R(0, 0.85f, 0, 0.13f, 0.13f));
        mesh.Loft(Slot.Metal, 12, R(0, 0.82f, 0, 0.12f, 0.12f), R(0, 0.95f, 0, 0.32f, 0.32f), R(0, 1.16f, 0, 0.42f, 0.42f),
            R(0, 1.16f, 0, 0.36f, 0.36f), R(0, 1.05f, 0, 0.3f, 0.3f));
        mesh.Loft(Slot.Trim, 12, R(0, 1.12f, 0, 0.4f, 0.4f), R(0, 1.12f, 0, 0.45f, 0.45f), R(0, 1.2f, 0, 0.45f, 0.45f),
            R(0, 1.2f, 0, 0.38f, 0.38f));
        // Flat embers, whose top at 1.2 is level with the rim.
        mesh.Ball(Slot.Glow, Bone.Root, new(0, 1.08f, 0), new(0.33f, 0.12f, 0.33f), 0, 9);
    }

    void MakeGate()
    {
        // The side only multiplies x, so both posts mirror each other.
        foreach (var side in Rig.Sides)
        {
            mesh.Facets(Slot.Stone, 4, R(side * 1.5f, -0.1f, 0, 0.75f, 0.75f), R(side * 1.5f, 0.4f, 0, 0.7f, 0.7f),
                R(side * 1.5f, 0.4f, 0, 0.55f, 0.55f), R(side * 1.45f, 3.0f, 0, 0.5f, 0.5f),
                R(side * 1.45f, 3.0f, 0, 0.66f, 0.66f), R(side * 1.45f, 3.3f, 0, 0.66f, 0.66f));
            mesh.Ball(Slot.Glow, Bone.Root, new(side * 1.46f, 2.2f, 0.38f), new(0.12f, 0.2f, 0.05f), 0, 8);
            mesh.Loft(Slot.Leaf, 8, R(side * 1.5f, 3.28f, 0.1f, 0.5f, 0.5f), R(side * 1.5f, 3.5f, 0.1f, 0.36f, 0.36f),
                R(side * 1.5f, 3.6f, 0.1f, 0.02f, 0.02f));
        }
        for (var i = 0; i < 7; i++)                                               // the arch: wedge stones
        {
            // The matrices apply from left to right: up by 1.5, turned around the origin, then up
            // by 2.9. The stones thus stand on a circle of radius 1.5; the first, turned by -1.26,
            // lies at about (1.43, 3.36), just above a post, and the fourth stands upright at 4.4.
            mesh.Place = Matrix4x4.CreateTranslation(0, 1.5f, 0) * Matrix4x4.CreateRotationZ((i - 3) * 0.42f)
                * Matrix4x4.CreateTranslation(0, 2.9f, 0);
            // The middle stone is the keystone, taller and in the trim colour.
            mesh.Facets(i == 3 ? Slot.Trim : Slot.Stone, 4, R(0, -0.28f, 0, 0.36f, 0.5f), R(0, i == 3 ? 0.42f : 0.26f, 0, 0.46f, 0.5f));
        }
        // Otherwise whatever is added to the mesh next would stand where the last wedge does.
        mesh.Place = Matrix4x4.Identity;
    }

    /// <summary>A low round stage for one figure; its top lies at 0.</summary>
    void MakeStand()
    {
        const int sides = 56;
        mesh.Loft(Slot.Stone, sides, R(0, -0.3f, 0, 0.98f, 0.98f), R(0, -0.16f, 0, 0.94f, 0.94f), R(0, -0.1f, 0, 0.84f, 0.84f));
        mesh.Loft(Slot.Trim, sides, R(0, -0.12f, 0, 0.8f, 0.8f), R(0, -0.12f, 0, 0.88f, 0.88f), R(0, -0.05f, 0, 0.88f, 0.88f),
            R(0, -0.05f, 0, 0.8f, 0.8f));
        // Starts below the top of the trim, so that no gap opens between them, and rises to 0,
        // where the figure stands.
        mesh.Loft(Slot.Dark, sides, R(0, -0.12f, 0, 0.8f, 0.8f), R(0, 0, 0, 0.78f, 0.78f));
    }
}
