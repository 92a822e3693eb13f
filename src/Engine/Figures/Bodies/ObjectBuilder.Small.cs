/*
 * Builds a grave, a mine and a chest from a few balls, limbs and lofts in fixed coordinates, bound
 * to the root bone, so that each moves as one piece. Only the chest changes mesh.Place, and it
 * sets it back after each band.
 */
namespace Crownmere.Engine.Figures;

/// <remarks>Small things that lie on a battlefield. They turn their fronts to the viewer, who looks along +Z.</remarks>
static partial class ObjectBuilder
{
    /// <summary>A rounded stone behind a mound of earth.</summary>
    static void MakeGrave(MeshMaker mesh)
    {
        mesh.Ball(Slot.Wood, Bone.Root, new(0, 0, -0.25f), new(0.34f, 0.14f, 0.42f), 0.3f);
        mesh.Loft(Slot.Stone, 12, new(0, -0.05f, 0.2f, 0.34f, 0.1f, Bone.Root, 0.9f), new(0, 0.62f, 0.2f, 0.34f, 0.1f, Bone.Root, 0.9f),
            new(0, 0.84f, 0.2f, 0.27f, 0.09f, Bone.Root, 0.7f), new(0, 0.95f, 0.2f, 0.13f, 0.06f, Bone.Root, 0.4f),
            new(0, 0.97f, 0.2f, 0.01f, 0.01f, Bone.Root));
        // The stone's front lies at z = 0.1, so bars of radius 0.03 round z = 0.09 are half sunk
        // in it and leave no gap.
        mesh.Limb(Slot.Trim, new(0, 0.34f, 0.09f), new(0, 0.78f, 0.09f), 0.03f, 0.03f, Bone.Root, Bone.Root, 5);
        mesh.Limb(Slot.Trim, new(-0.13f, 0.63f, 0.09f), new(0.13f, 0.63f, 0.09f), 0.03f, 0.03f, Bone.Root, Bone.Root, 5);
    }

    /// <summary>A studded iron ball, half in the ground.</summary>
    static void MakeMine(MeshMaker mesh)
    {
        mesh.Ball(Slot.Metal, Bone.Root, new(0, 0.05f, 0), new(0.36f, 0.24f, 0.36f));
        mesh.Ball(Slot.Glow, Bone.Root, new(0, 0.27f, 0), new(0.11f, 0.08f, 0.11f), 0, 8);
        for (var i = 0; i < 6; i++)
        {
            // Six studs, 60 degrees apart. Each starts 0.27 from the middle, inside the ball's
            // 0.36, and ends in a point at 0.42.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            mesh.Loft(Slot.Trim, 5, new(sin * 0.27f, 0.14f, cos * 0.27f, 0.05f, 0.05f, Bone.Root),
                new(sin * 0.42f, 0.27f, cos * 0.42f, 0.004f, 0.004f, Bone.Root));
        }
    }

    /// <summary>A box with a round lid and three golden bands.</summary>
    static void MakeChest(MeshMaker mesh)
    {
        Band(Slot.Wood, 0, 0.42f, 0);
        // The bands repeat the shape of the box, 0.02 larger in depth and height, so they stand
        // out from the wood instead of sharing its surface.
        foreach (var x in (ReadOnlySpan<float>)[-0.3f, 0, 0.3f]) Band(Slot.Trim, x, 0.045f, 0.02f);
        mesh.Ball(Slot.Trim, Bone.Root, new(0, 0.3f, -0.3f), new(0.09f, 0.1f, 0.05f), 0.5f, 8);

        void Band(Slot slot, float x, float half, float more)
        {
            mesh.Loft(slot, 8, new(x, 0, 0, half, 0.26f + more, Bone.Root, 1), new(x, 0.32f, 0, half, 0.28f + more, Bone.Root, 1));
            // Turns the barrel's long axis from Y to X, then lifts it to 0.31. The turn must come
            // first, or it would swing the offset too. The lower half vanishes in the box, and the
            // lid ends at 0.31 + 0.22 = 0.53.
            mesh.Place = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(x, 0.31f, 0);
            mesh.Loft(slot, 14, new(0, -half, 0, 0.01f, 0.01f, Bone.Root), new(0, -half, 0, 0.22f + more, 0.28f + more, Bone.Root),
                new(0, half, 0, 0.22f + more, 0.28f + more, Bone.Root), new(0, half, 0, 0.01f, 0.01f, Bone.Root));
            // The next band's box and the lock are given in untilted coordinates and rely on this
            // reset.
            mesh.Place = Matrix4x4.Identity;
        }
    }
}
