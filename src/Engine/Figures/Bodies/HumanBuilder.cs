/*
 * Builds a whole two-legged figure into the mesh, placing each shape at the positions in joints
 * and binding it to a bone. Make runs the steps: torso, clothes, both arms and legs, then the
 * head, the gear of each hand and the back in their own builders. Torso shapes use T, which reads
 * heights between hip and shoulder and sizes as shares of the build; limbs run from joint to joint
 * and take their thickness from Limbs. The outfit decides both the material slots and which extra
 * pieces are drawn.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Puts together everything on two legs: body and clothes here; head, gear and back in their own builders.</summary>
sealed partial class HumanBuilder(MeshMaker mesh, FigureRow row, Skeleton joints)
{
    readonly Proportions m_build = Proportions.Of(row);

    /// <summary>
    /// The square root softens the build's thickness: 1.44 makes the limbs only 1.2 times as thick.
    /// </summary>
    float Limbs => MathF.Sqrt(m_build.Thick) * (m_build.Giant ? 1.2f : 1) * (row.Outfit == Outfit.Bones ? 0.62f : 1);

    Slot Top => row.Outfit switch
    {
        Outfit.Bare or Outfit.Fur => Slot.Skin,
        Outfit.Bones => Slot.Bone,
        Outfit.Rock => Slot.Stone,
        Outfit.Plate => Slot.Metal,
        _ => Slot.Cloth,
    };

    Slot Sleeve => row.Outfit switch { Outfit.Plate => Slot.Cloth, Outfit.Jerkin => Slot.Accent, _ => Top };

    Slot Trousers => row.Outfit switch { Outfit.Bones => Slot.Bone, Outfit.Rock => Slot.Stone, _ => Slot.Dark };

    public void Make()
    {
        // Set once before the first shape, so it holds for head, gear and back as well. It is
        // assigned for other outfits too, which clears a value left by an earlier figure on the
        // same mesh.
        mesh.Flat = row.Outfit == Outfit.Rock;
        MakeTorso();
        MakeClothes();
        foreach (var side in Rig.Sides)
        {
            MakeArm(side);
            MakeLeg(side);
        }
        HeadBuilder.Make(mesh, row, m_build);
        GearBuilder.Make(mesh, row, Bone.HandR, joints);
        GearBuilder.Make(mesh, row, Bone.HandL, joints);
        BackBuilder.Make(mesh, row, m_build, joints);
    }

    /// <summary>A point of the torso's height: 0 = hip, 1 = shoulder.</summary>
    float Y(float k) => m_build.Hip + (m_build.Shoulder - m_build.Hip) * k;
    /// <summary>
    /// Wide and deep are shares of the build, but z is a plain distance that does not grow with it.
    /// </summary>
    Ring T(float k, float wide, float deep, Bone bone = Bone.Chest, float square = 0.25f, float z = 0)
        => new(0, Y(k), z, m_build.Wide * wide, m_build.Deep * deep, bone, square);

    void MakeTorso()
    {
        // Giants are broadest at the belly, 1.06 against 0.78 at the top; others widen upward from
        // 0.8 to 1.02.
        float belly = m_build.Giant ? 1.06f : 0.8f, chest = m_build.Giant ? 0.95f : 1.04f, top = m_build.Giant ? 0.78f : 1.02f;
        mesh.Loft(Trousers, 12, T(-0.16f, 0.4f, 0.5f, Bone.Hips), T(-0.04f, 0.84f, 0.95f, Bone.Hips), T(0.16f, 0.85f, 1, Bone.Hips),
            T(0.36f, belly * 0.92f, 0.9f, Bone.Hips));
        // Bones keep the hip piece above but get a spine and ribs in place of the shirt, belt and
        // buckle.
        if (row.Outfit == Outfit.Bones)
        {
            MakeRibs();
            return;
        }
        mesh.Loft(Top, 14, T(0.2f, belly, 0.98f, Bone.Hips), T(0.45f, belly, m_build.Giant ? 1.2f : 1.02f, z: 0.01f),
            T(0.74f, chest, 1.14f, z: 0.015f), T(0.94f, top, 1.06f), T(1.08f, 0.68f, 0.8f), T(1.16f, 0.34f, 0.5f));
        var belt = row.Outfit == Outfit.Gown ? Slot.Accent : Slot.Leather;
        mesh.Loft(belt, 14, T(0.17f, belly, 1, Bone.Hips), T(0.17f, belly * 1.08f, 1.12f, Bone.Hips),
            T(0.34f, belly * 1.07f, 1.1f, Bone.Hips), T(0.34f, belly, 1, Bone.Hips));
        // Height 0.255 is the middle of the belt, which spans 0.17 to 0.34.
        mesh.Ball(Slot.Trim, Bone.Hips, new(0, Y(0.255f), m_build.Deep * 1.1f), new(0.055f, 0.05f, 0.025f), 0.7f, 8);
    }

    void MakeRibs()
    {
        mesh.Loft(Slot.Bone, 7, T(0, 0.2f, 0.3f, Bone.Hips), T(0.5f, 0.2f, 0.3f), T(1.15f, 0.22f, 0.34f));
        for (var i = 0; i < 4; i++)
        {
            // A hoop is 0.09 tall and the next starts 0.16 higher, so gaps of 0.07 stay open. The
            // hoops widen upward from 0.72 to 1.02.
            float k = 0.45f + i * 0.16f, wide = 0.72f + 0.1f * i;
            mesh.Loft(Slot.Bone, 12, T(k, wide * 0.8f, 0.8f), T(k, wide, 1), T(k + 0.09f, wide * 1.04f, 1.04f),
                T(k + 0.09f, wide * 0.8f, 0.8f));
        }
    }

    void MakeArm(int side)
    {
        Bone upper = Bone.ArmL.On(side), fore = Bone.ForeL.On(side), hand = Bone.HandL.On(side);
        Vector3 s = joints[upper], e = joints[fore], h = joints[hand];
        var t = Limbs;
        // The upper arm ends on the forearm's bone with the same 0.066 with which the forearm
        // starts, so the elbow stays joined when it bends.
        mesh.Limb(Sleeve, s, e, 0.08f * t, 0.066f * t, upper, fore, 9);
        // The sleeve stops at 85% of the forearm; the cuff, where there is one, covers its end and
        // runs on to 94%.
        mesh.Limb(Sleeve, e, Vector3.Lerp(e, h, 0.85f), 0.066f * t, 0.054f * t, fore, fore, 9);
        if (row.Outfit is not (Outfit.Bones or Outfit.Rock or Outfit.Bare)) Cuff(fore, e, h, t);
        if (row.Outfit is Outfit.Plate or Outfit.Bones or Outfit.Jerkin) Pauldron(side, s, t);
        if (row.Outfit == Outfit.Gown)
            mesh.Ball(Slot.Accent, upper, s + new Vector3(side * 0.012f, -0.01f, 0), new Vector3(0.125f, 0.11f, 0.125f) * t, 0, 10);
        if (row.Outfit == Outfit.Doublet) Puff(upper, s, e, t);
        if (row.Outfit == Outfit.Fur)
            mesh.Ball(Slot.Fur, upper, s + new Vector3(side * 0.01f, 0.03f, 0), new Vector3(0.13f, 0.1f, 0.13f) * t, 0, 9);
        if (row.Outfit == Outfit.Rock)
            mesh.Ball(Slot.Leaf, upper, s + new Vector3(0, 0.07f, 0), new Vector3(0.15f, 0.08f, 0.15f) * t, 0.3f, 8);

        var glove = row.Outfit switch
        {
            Outfit.Plate => Slot.Leather,
            Outfit.Bones => Slot.Bone,
            Outfit.Rock => Slot.Stone,
            _ => Slot.Skin,
        };
        mesh.Ball(glove, hand, h - new Vector3(0, 0.045f * t, 0), new Vector3(0.068f, 0.08f, 0.08f) * t, 0.35f, 9);
        // The thumb sits on the inner side of the hand, toward the body, and in front; -side
        // mirrors it for the other arm.
        mesh.Limb(glove, h + new Vector3(-side * 0.035f, -0.03f, 0.055f) * t, h + new Vector3(-side * 0.06f, -0.085f, 0.05f) * t,
            0.029f * t, 0.025f * t, hand, hand, 5);
        // With Fine off the condition fails at once and the palm stands for the whole hand.
        for (var i = 0; mesh.Fine && i < 4; i++)                                           // fingers, for close views only
            mesh.Ball(glove, hand, h + new Vector3(-side * 0.03f, -0.085f, -0.055f + 0.036f * i) * t,
                new Vector3(0.052f, 0.04f, 0.021f) * t, 0.2f, 5);
    }

    void Cuff(Bone fore, Vector3 elbow, Vector3 hand, float t)
    {
        var slot = row.Outfit switch
        {
            Outfit.Plate => Slot.Metal,
            Outfit.Robe or Outfit.Gown or Outfit.Court or Outfit.Coat or Outfit.Doublet => Slot.Cloth,
            _ => Slot.Leather,
        };
        var wide = row.Outfit switch { Outfit.Court => 2.1f, Outfit.Robe => 1.5f, Outfit.Coat => 1.4f, _ => 1.2f };
        var rim = row.Outfit is Outfit.Court or Outfit.Doublet ? Slot.Bone : Slot.Trim;
        // k runs from the elbow at 0 to the hand at 1. The factor wide acts only toward the hand,
        // so a court sleeve opens to 0.151 at the wrist but fits closely near the elbow.
        Ring At(float k, float thick) => new(Vector3.Lerp(elbow, hand, k), thick * t, thick * t, fore);
        mesh.Loft(slot, 10, At(0.25f, 0.05f), At(0.25f, 0.073f), At(0.6f, 0.064f * wide), At(0.92f, 0.072f * wide), At(0.92f, 0.045f));
        mesh.Loft(rim, 10, At(0.86f, 0.06f * wide), At(0.86f, 0.075f * wide), At(0.94f, 0.077f * wide), At(0.94f, 0.066f * wide));
        // The dark lining ends at 0.93, just inside the rim's 0.94, so a wide sleeve looks hollow.
        mesh.Loft(Slot.Shadow, 10, At(0.9f, 0.06f * wide), At(0.93f, 0.068f * wide));
    }

    /// <summary>Hangs on the chest: on the arm it would turn upside down with every raised sword.</summary>
    void Pauldron(int side, Vector3 s, float t)
    {
        // Rings are given around the origin, tilted so that the outer edge drops, and only then
        // moved to the shoulder. Place has to return to identity afterwards, because the shapes
        // that follow use model positions.
        mesh.Place = Matrix4x4.CreateRotationZ(-side * 0.38f) * Matrix4x4.CreateTranslation(s + new Vector3(side * 0.045f, 0.04f, 0));
        Ring R(float y, float wide, float deep) => new(0, y * t, 0, wide * t, deep * t, Bone.Chest, 0.15f);
        mesh.Loft(Top == Slot.Cloth ? Slot.Cloth : Slot.Metal, 11, R(-0.09f, 0.11f, 0.13f), R(-0.09f, 0.14f, 0.16f),
            R(-0.02f, 0.14f, 0.155f), R(0.05f, 0.1f, 0.115f), R(0.085f, 0.035f, 0.04f), R(0.09f, 0.004f, 0.004f));
        mesh.Loft(Slot.Trim, 11, R(-0.11f, 0.11f, 0.13f), R(-0.11f, 0.152f, 0.172f), R(-0.065f, 0.15f, 0.17f), R(-0.065f, 0.11f, 0.13f));
        mesh.Place = Matrix4x4.Identity;
    }

    void MakeLeg(int side)
    {
        Bone leg = Bone.LegL.On(side), shin = Bone.ShinL.On(side), foot = Bone.FootL.On(side);
        Vector3 h = joints[leg], k = joints[shin], a = joints[foot];
        var t = Limbs;
        mesh.Limb(Trousers, h, k, 0.1f * t, 0.078f * t, leg, shin, 9);
        var boot = row.Outfit switch
        {
            Outfit.Bones => Slot.Bone,
            Outfit.Rock => Slot.Stone,
            Outfit.Bare => Slot.Skin,
            Outfit.Plate => Slot.Metal,
            Outfit.Doublet => Slot.Bone,
            _ => Slot.Leather,
        };
        mesh.Limb(boot, k, a, 0.08f * t, 0.07f * t, shin, shin, 9);
        // Must be tested before boot changes for the doublet: its stocking is Slot.Bone here and
        // so gets no band below the knee, although the shoe is leather.
        if (boot is Slot.Leather or Slot.Metal)
        {
            Ring C(float y, float thick) => new(k.X, k.Y + y, k.Z, thick * t, thick * t, shin);
            mesh.Loft(boot == Slot.Metal ? Slot.Trim : Slot.Accent, 10, C(-0.07f, 0.07f), C(-0.07f, 0.1f), C(0, 0.108f), C(0, 0.07f));
        }
        if (row.Outfit == Outfit.Doublet)
        {
            // Only the foot turns to leather; the shin above has already been drawn as a stocking.
            boot = Slot.Leather;
            Puff(leg, h, k, t * 1.15f);
        }
        // x and z start at the ankle joint, but y is a height above the model's zero, so the sole
        // rests on the ground wherever the ankle is. The second ring has its middle at 0.078 and a
        // half height of 0.077, which leaves it 0.001 above zero, times t. The shift by side * z
        // turns the toes slightly outward.
        Ring F(float y, float z, float wide, float high) =>
            new(a.X + side * z * 0.1f, y * t, a.Z + z * t, wide * t, high * t, foot, 0.45f);
        mesh.Loft(boot, 9, F(0.078f, -0.095f, 0.03f, 0.04f), F(0.078f, -0.065f, 0.073f, 0.077f), F(0.074f, 0.045f, 0.082f, 0.073f),
            F(0.06f, 0.14f, 0.088f, 0.059f), F(0.052f, 0.195f, 0.072f, 0.05f), F(0.047f, 0.222f, 0.045f, 0.034f),
            F(0.045f, 0.232f, 0.004f, 0.004f));
    }
}
