/*
 * Builds the figures with the body of an object, with row.Right choosing the shape. PlaceJoints
 * sets the joints and Make adds the surfaces that hang on them, so both need the same row. Parts
 * bound to Root, Chest, Head or Cord can move apart from each other. Shapes that set mesh.Place
 * return it to Identity before they add parts in plain coordinates.
 */
namespace Crownmere.Engine.Figures;

/// <summary>
/// Things that don't walk. What they would hold decides which: a bow makes a ballista, an orb a rune stone, a shield a grave, a mace a
/// mine, a tome a chest, a staff a gate and claws a pit.
/// </summary>
static partial class ObjectBuilder
{
    public static void PlaceJoints(Skeleton joints, FigureRow row)
    {
        joints[Bone.Chest] = new(0, 0.7f, 0);
        joints[Bone.Head] = new(0, 1.25f, 0);
        joints[Bone.HandR] = new(0, 1.0f, 0.5f);
        // The same point as the middle of the bowstring in MakeBallista. Change both together, or
        // the string and bolt will turn about a point beside them.
        if (row.Right == Arm.Bow) joints[Bone.Cord] = new(0, 0.88f, -0.3f);
    }

    public static void Make(MeshMaker mesh, FigureRow row)
    {
        switch (row.Right)
        {
            case Arm.Bow: MakeBallista(mesh); break;
            case Arm.Orb: MakeRuneStone(mesh); break;
            case Arm.Shield: MakeGrave(mesh); break;
            case Arm.Mace: MakeMine(mesh); break;
            case Arm.Tome: MakeChest(mesh); break;
            case Arm.Staff: MakeGate(mesh); break;
            case Arm.Claws: MakePit(mesh); break;
            // Whatever has no case of its own becomes a totem, so a new Arm value needs a case
            // here to look different.
            default: MakeTotem(mesh); break;
        }
    }

    /// <summary>
    /// Two eight-sided steps. The upper one starts at 0.16, just under the lower one's top at 0.17,
    /// so no gap opens. The top lies at 0.34 and is 0.6 of wide; what stands on it starts at 0.3,
    /// sunk in a little.
    /// </summary>
    static void MakePlinth(MeshMaker mesh, float wide)
    {
        mesh.Facets(Slot.Stone, 8, new(0, 0, 0, wide, wide, Bone.Root), new(0, 0.12f, 0, wide, wide, Bone.Root),
            new(0, 0.17f, 0, wide * 0.9f, wide * 0.9f, Bone.Root));
        mesh.Facets(Slot.Stone, 8, new(0, 0.16f, 0, wide * 0.78f, wide * 0.78f, Bone.Root),
            new(0, 0.3f, 0, wide * 0.74f, wide * 0.74f, Bone.Root), new(0, 0.34f, 0, wide * 0.6f, wide * 0.6f, Bone.Root));
    }

    static void MakeRuneStone(MeshMaker mesh)
    {
        MakePlinth(mesh, 0.5f);
        for (var i = 0; i < 4; i++)
        {
            // The order matters: lean the claw outwards, move it 0.3 from the middle, then swing
            // it round the middle. With the swing before the move, the four would stand on one
            // spot. The 0.78 is about an eighth of a turn, which puts them on the diagonals; their
            // tips end about 0.41 out and 0.84 high.
            mesh.Place = Matrix4x4.CreateRotationX(0.28f) * Matrix4x4.CreateTranslation(0, 0.3f, 0.3f)
                * Matrix4x4.CreateRotationY(i * MathF.PI / 2 + 0.78f);
            mesh.Loft(Slot.Trim, 6, new(0, 0, 0, 0.06f, 0.05f, Bone.Root), new(0, 0.3f, 0.05f, 0.045f, 0.04f, Bone.Root),
                new(0, 0.55f, -0.04f, 0.004f, 0.004f, Bone.Root));
        }
        mesh.Place = Matrix4x4.Identity;
        // The crystal starts at 0.5, clear of the plinth's top at 0.34, and hangs on Chest while
        // the plinth stays on Root, so it can float by itself.
        mesh.Facets(Slot.Glow, 6, new(0, 0.5f, 0, 0.004f, 0.004f, Bone.Chest), new(0, 0.86f, 0, 0.2f, 0.2f, Bone.Chest),
            new(0, 1.3f, 0, 0.17f, 0.17f, Bone.Chest), new(0, 1.75f, 0, 0.004f, 0.004f, Bone.Chest));
        // Five splinters circle the crystal on the Head bone, apart from its own. Odd ones sit
        // 0.12 higher; as five is odd, the neighbours 4 and 0 are both low.
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 5);
            mesh.Facets(Slot.Accent, 5, new(sin * 0.4f, 0.85f + 0.12f * (i % 2), cos * 0.4f, 0.004f, 0.004f, Bone.Head),
                new(sin * 0.4f, 0.98f + 0.12f * (i % 2), cos * 0.4f, 0.055f, 0.055f, Bone.Head),
                new(sin * 0.4f, 1.16f + 0.12f * (i % 2), cos * 0.4f, 0.004f, 0.004f, Bone.Head));
        }
    }

    static void MakeTotem(MeshMaker mesh)
    {
        MakePlinth(mesh, 0.42f);
        mesh.Loft(Slot.Wood, 10, new(0, 0.3f, 0, 0.25f, 0.24f, Bone.Chest, 0.5f), new(0, 0.8f, 0, 0.27f, 0.25f, Bone.Chest, 0.5f),
            new(0, 0.8f, 0, 0.22f, 0.2f, Bone.Chest, 0.5f));
        mesh.Loft(Slot.Accent, 10, new(0, 0.8f, 0, 0.3f, 0.28f, Bone.Chest, 0.5f), new(0, 1.3f, 0, 0.28f, 0.26f, Bone.Chest, 0.5f),
            new(0, 1.36f, 0, 0.2f, 0.2f, Bone.Chest, 0.5f));
        // Two faces, one above the other, made by the same steps: all heights are offsets from y,
        // and side mirrors x. A change to one face changes both.
        foreach (var (y, slot) in (ReadOnlySpan<(float, Slot)>)[(0.58f, Slot.Bone), (1.1f, Slot.Glow)])
            foreach (var side in Rig.Sides)
            {
                mesh.Ball(slot, Bone.Chest, new(side * 0.11f, y, 0.25f), new(0.06f, 0.05f, 0.04f), 0.4f, 8);
                // The pupil reaches z = 0.305, past the eyeball's 0.29, or it would be hidden
                // inside it.
                mesh.Ball(Slot.Shadow, Bone.Chest, new(side * 0.1f, y, 0.285f), new(0.022f, 0.026f, 0.02f), 0, 6);
                // The brow drops from y + 0.07 at its outer end to y + 0.03 near the nose, which
                // makes the face frown.
                mesh.Loft(Slot.Trim, 6, new(side * 0.2f, y + 0.07f, 0.24f, 0.022f, 0.022f, Bone.Chest),
                    new(side * 0.03f, y + 0.03f, 0.28f, 0.03f, 0.03f, Bone.Chest));
                mesh.Loft(Slot.Bone, 6, new(side * 0.07f, y - 0.14f, 0.26f, 0.025f, 0.025f, Bone.Chest),
                    new(side * 0.08f, y - 0.03f, 0.33f, 0.003f, 0.003f, Bone.Chest));
                // Each lower board is shorter and rises less: the tips lie at x = 0.8, 0.66 and
                // 0.52, and at y + 0.3, + 0.12 and - 0.06. The step of 0.02 in z keeps overlapping
                // boards from sharing a surface.
                for (var i = 0; i < 3; i++)                                                // wings of painted boards
                    mesh.Loft(i == 1 ? Slot.Trim : Slot.Cloth, 6,
                        new(side * 0.2f, y - i * 0.11f, -0.02f * i, 0.05f, 0.03f, Bone.Chest, 0.5f),
                        new(side * (0.5f - 0.08f * i), y + 0.12f - i * 0.13f, -0.02f * i, 0.065f, 0.03f, Bone.Chest, 0.5f),
                        new(side * (0.8f - 0.14f * i), y + 0.3f - i * 0.18f, -0.02f * i, 0.01f, 0.01f, Bone.Chest));
            }
        mesh.Loft(Slot.Trim, 6, new(0, 1.3f, 0.2f, 0.05f, 0.05f, Bone.Chest), new(0, 1.52f, 0.22f, 0.04f, 0.04f, Bone.Chest),
            new(0, 1.8f, 0.12f, 0.003f, 0.003f, Bone.Chest));
    }

    static void MakeBallista(MeshMaker mesh)
    {
        foreach (var side in Rig.Sides)
        {
            // Lays the wheel's axle along X and lifts its middle to 0.3, the wooden wheel's
            // radius, so it stands on the ground. The hub below sits at zero because it is placed
            // by the same matrix.
            mesh.Place = Matrix4x4.CreateRotationZ(MathF.PI / 2) * Matrix4x4.CreateTranslation(side * 0.36f, 0.3f, -0.15f);
            mesh.Loft(Slot.Wood, 14, new(0, -0.05f, 0, 0.3f, 0.3f, Bone.Root), new(0, 0.05f, 0, 0.3f, 0.3f, Bone.Root));
            mesh.Loft(Slot.Metal, 14, new(0, -0.06f, 0, 0.26f, 0.26f, Bone.Root), new(0, -0.06f, 0, 0.315f, 0.315f, Bone.Root),
                new(0, 0.06f, 0, 0.315f, 0.315f, Bone.Root), new(0, 0.06f, 0, 0.26f, 0.26f, Bone.Root));
            mesh.Ball(Slot.Trim, Bone.Root, Vector3.Zero, new(0.09f, 0.1f, 0.09f), 0, 8);
            // The struts already carry side in their own coordinates, so the wheel's placement
            // must end here.
            mesh.Place = Matrix4x4.Identity;
            mesh.Limb(Slot.Wood, new(side * 0.16f, 0.32f, -0.5f), new(side * 0.1f, 0.78f, 0.02f), 0.05f, 0.05f, Bone.Root, Bone.Root, 6);
            mesh.Limb(Slot.Wood, new(side * 0.16f, 0.32f, 0.3f), new(side * 0.1f, 0.78f, 0.02f), 0.05f, 0.05f, Bone.Root, Bone.Root, 6);
        }
        mesh.Limb(Slot.Metal, new(-0.4f, 0.3f, -0.15f), new(0.4f, 0.3f, -0.15f), 0.045f, 0.045f, Bone.Root, Bone.Root, 7);
        mesh.Loft(Slot.Accent, 8, new(0, 0.32f, -0.6f, 0.2f, 0.05f, Bone.Root, 0.9f), new(0, 0.32f, 0.42f, 0.2f, 0.05f, Bone.Root, 0.9f));
        mesh.Loft(Slot.Wood, 8, new(0, 0.72f, -0.75f, 0.08f, 0.07f, Bone.Chest, 0.8f), new(0, 0.92f, 0.6f, 0.09f, 0.08f, Bone.Chest, 0.8f));
        Span<Ring> bow = stackalloc Ring[7];
        for (var i = 0; i < 7; i++)
        {
            // k runs from -1 to 1 along the bow, and k * k bends it back and thins it towards the
            // tips. The middle (i = 3, k = 0) lies at z = 0.5 and is 0.07 wide; a tip (i = 6, k =
            // 1) lies at x = 0.82, z = 0.12 and is 0.03 wide.
            var k = (i - 3) / 3f;
            bow[i] = new(k * 0.82f, 0.95f - 0.05f * k * k, 0.5f - 0.38f * k * k, 0.03f + 0.04f * (1 - k * k),
                0.03f + 0.03f * (1 - k * k), Bone.Head);
        }
        mesh.Loft(Slot.Accent, 8, bow);
        // The ends hang on Head like the bow, and the middle on Cord, so moving Cord alone draws
        // the string. The ends repeat the bow's tips by hand; change the curve above and these
        // must follow.
        mesh.Loft(Slot.Bone, 4, new(0.8f, 0.9f, 0.13f, 0.01f, 0.01f, Bone.Head), new(0, 0.88f, -0.3f, 0.01f, 0.01f, Bone.Cord),
            new(-0.8f, 0.9f, 0.13f, 0.01f, 0.01f, Bone.Head));
        // Shaft and point are bound to Cord too, so the bolt goes back with the string. It starts
        // at z = -0.34, just behind the string's -0.3.
        mesh.Loft(Slot.Wood, 6, new(0, 0.88f, -0.34f, 0.022f, 0.022f, Bone.Cord), new(0, 1.0f, 0.75f, 0.022f, 0.022f, Bone.Cord));
        mesh.Facets(Slot.Metal, 4, new(0, 1.0f, 0.72f, 0.03f, 0.03f, Bone.Cord), new(0, 1.01f, 0.8f, 0.06f, 0.05f, Bone.Cord),
            new(0, 1.04f, 1.05f, 0.002f, 0.002f, Bone.Cord));
        mesh.Facets(Slot.Trim, 6, new(0, 0.98f, 0.44f, 0.07f, 0.07f, Bone.Chest), new(0, 1.06f, 0.44f, 0.05f, 0.05f, Bone.Chest));
    }
}
