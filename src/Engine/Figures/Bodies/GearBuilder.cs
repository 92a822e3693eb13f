/*
 * Builds the weapon or shield that a figure holds in one hand. Make reads the item from the row,
 * sets mesh.Place so that shapes can be given relative to the fist, draws them with its local
 * functions and sets Place back to identity. Shield runs inside that span and puts its own turn in
 * front of the Place it finds. SecondGrip answers in the same unscaled units along Z, so its
 * numbers must stay on the shafts that Make draws.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Weapons, built along +Z from the fist: an arm that hangs down carries them forward, a bent arm carries them upright.</summary>
static class GearBuilder
{
    public static float ScaleFor(FigureRow row) => row.Body == Body.Giant ? 1.5f : 1;

    /// <summary>
    /// Serves one hand per call: HandR reads row.Right, and a different hand reads row.Left.
    /// Arm.None has no case and adds nothing.
    /// </summary>
    public static void Make(MeshMaker mesh, FigureRow row, Bone hand, Skeleton joints)
    {
        var (arm, scale) = (hand == Bone.HandR ? row.Right : row.Left, ScaleFor(row));
        // The matrices apply from left to right, so the gear grows about its own origin before it
        // moves to the fist, and the grip stays in the hand at either scale. The drop below the
        // joint grows too, from 0.045 to 0.0675 for a giant.
        mesh.Place = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateTranslation(joints[hand] - new Vector3(0, 0.045f * scale, 0));
        Ring R(float x, float y, float z, float wide, float deep, float square = 0) => new(x, y, z, wide, deep, hand, square);
        // A negative from reaches back behind the fist at z 0. SecondGrip has to fall between from
        // and to: the spear's 0.22 lies on a shaft of -0.75 to 0.85.
        void Grip(float from, float to, Slot slot = Slot.Leather, float thick = 0.02f)
            => mesh.Loft(slot, 8, R(0, 0, from, thick, thick), R(0, 0, to, thick, thick));
        switch (arm)
        {
            case Arm.Sword: Blade(0.82f, 0.07f, 0.24f); break;
            case Arm.GreatSword: Blade(1.2f, 0.11f, 0.34f, 0.3f); break;
            case Arm.Daggers: Blade(0.46f, 0.055f, 0.14f); break;
            case Arm.Axe:
                Grip(-0.32f, 0.72f, Slot.Wood, 0.024f);
                // Toward the edge the rings thin from 0.03 to 0.002 and deepen from 0.07 to 0.24,
                // which fans the blade out. The side flips y, so the second blade mirrors the
                // first.
                foreach (var side in Rig.Sides)
                    mesh.Facets(Slot.Metal, 4, R(0, side * 0.02f, 0.56f, 0.03f, 0.07f), R(0, side * 0.14f, 0.56f, 0.02f, 0.11f),
                        R(0, side * 0.26f, 0.54f, 0.002f, 0.24f));
                mesh.Ball(Slot.Trim, hand, new(0, 0, 0.56f), new(0.045f, 0.05f, 0.09f), 0.5f, 8);
                break;
            case Arm.Mace:
                Grip(-0.25f, 0.62f, Slot.Wood, 0.026f);
                mesh.Ball(Slot.Metal, hand, new(0, 0, 0.7f), new(0.13f, 0.13f, 0.14f), 0.1f, 10);
                for (var i = 0; i < 8; i++)
                {
                    var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
                    mesh.Facets(Slot.Trim, 4, R(cos * 0.11f, sin * 0.11f, 0.7f, 0.035f, 0.035f),
                        R(cos * 0.21f, sin * 0.21f, 0.7f + 0.03f * (i % 2), 0.002f, 0.002f));
                }
                break;
            case Arm.Spear:
                Grip(-0.75f, 0.85f, Slot.Wood, 0.021f);
                mesh.Facets(Slot.Metal, 4, R(0, 0, 0.82f, 0.02f, 0.03f), R(0, 0, 0.92f, 0.022f, 0.075f), R(0, 0, 1.2f, 0.002f, 0.002f));
                mesh.Loft(Slot.Accent, 8, R(0, 0, 0.84f, 0.03f, 0.03f), R(0, -0.02f, 0.76f, 0.06f, 0.06f),
                    R(0, -0.03f, 0.68f, 0.02f, 0.02f));
                break;
            case Arm.Staff:
                mesh.Loft(Slot.Wood, 8, R(0, 0, -0.8f, 0.018f, 0.018f), R(0, 0.01f, 0, 0.024f, 0.024f), R(0, 0, 0.62f, 0.026f, 0.026f),
                    R(0, 0.06f, 0.74f, 0.028f, 0.028f), R(0, 0.15f, 0.86f, 0.026f, 0.026f), R(0, 0.12f, 1.0f, 0.02f, 0.02f),
                    R(0, 0.01f, 1.05f, 0.006f, 0.006f));
                mesh.Facets(Slot.Glow, 6, R(0, 0.03f, 0.76f, 0.01f, 0.01f), R(0, 0.03f, 0.85f, 0.068f, 0.068f),
                    R(0, 0.03f, 0.99f, 0.004f, 0.004f));
                // Two rings at one height make a flat end. The inner width of 0.02 lies inside the
                // wood, so the band closes against the staff without a gap.
                mesh.Loft(Slot.Trim, 8, R(0, 0, 0.58f, 0.02f, 0.02f), R(0, 0, 0.58f, 0.042f, 0.042f), R(0, 0, 0.64f, 0.042f, 0.042f),
                    R(0, 0, 0.64f, 0.02f, 0.02f));
                break;
            case Arm.Bow:
                mesh.Loft(Slot.Wood, 8, R(0, 0.2f, -0.66f, 0.006f, 0.006f), R(0, 0.11f, -0.56f, 0.018f, 0.018f),
                    R(0, -0.03f, -0.3f, 0.028f, 0.026f), R(0, 0, 0, 0.026f, 0.03f), R(0, -0.03f, 0.3f, 0.028f, 0.026f),
                    R(0, 0.11f, 0.56f, 0.018f, 0.018f), R(0, 0.2f, 0.66f, 0.006f, 0.006f));
                mesh.Loft(Slot.Trim, 8, R(0, 0, -0.07f, 0.036f, 0.038f), R(0, 0, 0.07f, 0.036f, 0.038f));
                // The middle ring hangs on Bone.Cord and the ends on the hand, so the string bends
                // in the middle when that bone moves. R would bind it to the hand, hence the plain
                // new.
                mesh.Loft(Slot.Bone, 4, R(0, 0.17f, -0.62f, 0.005f, 0.005f), new(0, 0.17f, 0, 0.005f, 0.005f, Bone.Cord),
                    R(0, 0.17f, 0.62f, 0.005f, 0.005f));
                break;
            case Arm.Orb:
                mesh.Ball(Slot.Glow, hand, new(0, -0.18f, 0.02f), new(0.1f, 0.1f, 0.1f), 0, 12);
                break;
            case Arm.Tome:
                mesh.Ball(Slot.Accent, hand, new(0, -0.06f, 0.04f), new(0.045f, 0.15f, 0.12f), 0.95f, 8);
                mesh.Ball(Slot.Bone, hand, new(0, -0.06f, 0.05f), new(0.036f, 0.135f, 0.12f), 0.95f, 8);
                break;
            case Arm.Claws:
                for (var i = -1; i <= 1; i++)
                    mesh.Loft(Slot.Metal, 6, R(i * 0.035f, 0, 0.03f, 0.018f, 0.018f), R(i * 0.045f, 0.01f, 0.16f, 0.015f, 0.018f),
                        R(i * 0.05f, -0.04f, 0.3f, 0.001f, 0.001f));
                break;
            case Arm.Shield: Shield(mesh, hand == Bone.HandL ? Bone.ForeL : Bone.ForeR, hand == Bone.HandL ? 1 : -1); break;
        }
        mesh.Place = Matrix4x4.Identity;

        void Blade(float length, float wide, float guard, float grip = 0.12f)
        {
            Grip(-grip, 0.08f);
            mesh.Ball(Slot.Trim, hand, new(0, 0, -grip - 0.02f), new(0.034f, 0.034f, 0.034f), 0, 8);
            mesh.Loft(Slot.Trim, 7, R(0, -guard * 0.6f, 0.13f, 0.012f, 0.012f), R(0, -guard * 0.5f, 0.1f, 0.028f, 0.028f),
                R(0, 0, 0.08f, 0.034f, 0.034f), R(0, guard * 0.5f, 0.1f, 0.028f, 0.028f), R(0, guard * 0.6f, 0.13f, 0.012f, 0.012f));
            // Lengths count from the guard at z 0.08, so a sword of 0.82 ends at 0.9. The blade is
            // narrowed at 30% of its length and broadest at 78%, which is z 0.72 for that sword.
            mesh.Facets(Slot.Metal, 4, R(0, 0, 0.08f, 0.02f, wide * 0.85f), R(0, 0, 0.08f + length * 0.3f, 0.019f, wide * 0.8f),
                R(0, 0, 0.08f + length * 0.78f, 0.016f, wide), R(0, 0, 0.08f + length, 0.002f, 0.002f));
        }
    }

    /// <summary>Where the free hand holds a two-handed weapon, measured along it from the first fist. None = one hand is enough.</summary>
    public static float? SecondGrip(FigureRow row) => row.Right switch
    {
        Arm.GreatSword => -0.17f,
        Arm.Spear => 0.22f,
        Arm.Mace or Arm.Axe when row.Left == Arm.None => -0.2f,
        _ => null,
    };

    /// <summary>A kite shield on the outside of the forearm.</summary>
    static void Shield(MeshMaker mesh, Bone fore, int side)
    {
        // The shield is modelled with its face toward +Y; the turn brings the face to +X for side
        // 1 and to -X for side -1. The shift of 0.1 then moves it from the fist up the forearm.
        // Because both stand in front of the old Place, a giant's scale covers them as well.
        mesh.Place = Matrix4x4.CreateRotationZ(-side * MathF.PI / 2) * Matrix4x4.CreateTranslation(0, 0.1f, 0) * mesh.Place;
        // After the turn the ring's x axis runs vertically, which is why the height is passed
        // before the width.
        Ring R(float y, float high, float wide, float square = 0.1f) => new(0, y, 0, high, wide, fore, square);
        mesh.Loft(Slot.Trim, 20, R(0.07f, 0.1f, 0.1f), R(0.075f, 0.37f, 0.31f), R(0.11f, 0.37f, 0.31f), R(0.125f, 0.33f, 0.27f));
        mesh.Loft(Slot.Accent, 20, R(0.115f, 0.335f, 0.275f), R(0.145f, 0.2f, 0.17f), R(0.155f, 0.1f, 0.09f), R(0.158f, 0.01f, 0.01f));
        mesh.Loft(Slot.Metal, 12, R(0.13f, 0.11f, 0.11f), R(0.17f, 0.1f, 0.1f), R(0.2f, 0.06f, 0.06f), R(0.21f, 0.004f, 0.004f));
        foreach (var a in (ReadOnlySpan<float>)[0, 1, 2, 3])
        {
            var (sin, cos) = MathF.SinCos(a * MathF.PI / 2);
            mesh.Ball(Slot.Trim, fore, new(cos * 0.23f, 0.14f, sin * 0.19f), new(0.06f, 0.015f, 0.03f), 0, 8);
        }
    }
}
