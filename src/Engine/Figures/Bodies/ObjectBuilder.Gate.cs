/*
 * Builds two shapes that fit together, a floor ringed by seven leaning stones and a pit laid on
 * top of it; they share the height Floor and the helper Disc.
 */
namespace Crownmere.Engine.Figures;

/// <remarks>A gate that leads down: a round floor between standing stones, and the pit that opens in it.</remarks>
static partial class ObjectBuilder
{
    const float Floor = 0.12f, Round = 1.15f;

    static void MakeGate(MeshMaker mesh)
    {
        mesh.Facets(Slot.Stone, 12, Disc(-0.4f, Round * 1.08f), Disc(0.04f, Round * 1.08f), Disc(0.04f, Round), Disc(Floor, Round * 0.97f));
        const int Stones = 7;
        // Angles run from -2.16 to 2.16 in steps of 0.72, which leaves a gap of about 1.96 round
        // -Z. The stone at +Z (i = 3, cos = 1) is 1.5 high; where cos is below 0, the height stays
        // at 0.75.
        for (var i = 0; i < Stones; i++)
        {
            // Open towards those who come.
            var (sin, cos) = MathF.SinCos((i - (Stones - 1) / 2f) * 0.72f);
            var x = sin * Round;
            var z = cos * Round;
            var high = 0.75f + 0.75f * MathF.Max(0, cos);
            mesh.Facets(Slot.Stone, 5, new(x, 0, z, 0.19f, 0.15f, Bone.Root),
                new(x * 0.98f, high * 0.7f, z * 0.98f, 0.16f, 0.13f, Bone.Root),
                new(x * 0.9f, high, z * 0.9f, 0.07f, 0.06f, Bone.Root));
            mesh.Facets(Slot.Glow, 4, new(x * 0.88f, high + 0.06f, z * 0.88f, 0.004f, 0.004f, Bone.Chest),
                new(x * 0.88f, high + 0.2f, z * 0.88f, 0.07f, 0.07f, Bone.Chest),
                new(x * 0.88f, high + 0.36f, z * 0.88f, 0.004f, 0.004f, Bone.Chest));
        }
    }

    static void MakePit(MeshMaker mesh)
    {
        mesh.Loft(Slot.Glow, 20, Disc(Floor, 0.8f), Disc(Floor + 0.015f, 0.78f));
        // Nothing is cut out of the floor: the dark shape ends at 0.15, above the glow's 0.135,
        // and is narrower, so a bright rim shows round it.
        mesh.Loft(Slot.Shadow, 20, Disc(Floor, 0.7f), Disc(Floor + 0.03f, 0.7f));
    }

    static Ring Disc(float high, float wide) => new(0, high, 0, wide, wide, Bone.Root);
}
