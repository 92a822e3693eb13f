/*
 * Builds the head of one figure: skull and neck, then hair, then headgear, all bound to Bone.Head.
 * Make creates a builder that keeps the mesh, the row and the head's centre and size, and the
 * methods share these. Shapes are written in head units and pass through P and R, which scale by S
 * and add the centre. Spike and Strand make the curved pieces for ears, hair and horns. Skull also
 * sets mesh.Face and mesh.Ramp for some of its shapes and must clear them before other pieces
 * follow.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Head, ears, hair and headgear. All sizes are in head units: 1 = half a head wide, y 0 = middle of the head.</summary>
sealed partial class HeadBuilder(MeshMaker mesh, FigureRow row, Vector3 centre, Vector3 size)
{
    public static void Make(MeshMaker mesh, FigureRow row, Proportions build)
    {
        var head = new HeadBuilder(mesh, row, build.HeadAt, build.HeadSize);
        head.Skull();
        // A hood or mask leaves out the whole hair step, and so the beard too.
        if (row.Hat is not (Hat.Hood or Hat.Mask)) head.MakeHair();
        head.MakeHat();
    }

    /// <summary>
    /// The x size serves as the unit on all three axes, so the other two components of size have no
    /// effect here.
    /// </summary>
    float S => size.X;
    Vector3 P(float x, float y, float z) => centre + new Vector3(x, y, z) * S;
    Ring R(float x, float y, float z, float wide, float deep, float square = 0) =>
        new(centre.X + x * S, centre.Y + y * S, centre.Z + z * S, wide * S, deep * S, Bone.Head, square);

    void Skull()
    {
        var skin = row.Face switch { Face.Skull => Slot.Bone, Face.Shade => Slot.Shadow, Face.Stone => Slot.Stone, _ => Slot.Skin };
        mesh.Loft(skin, 10, R(0, -1.45f, -0.12f, 0.36f, 0.36f), R(0, -0.8f, -0.05f, 0.34f, 0.36f));     // neck
        // Face is on for the head loft alone, so the neck before it and the nose and ears after it
        // are not marked as face.
        mesh.Face = true;
        // The factor acts on the widths of the lower rings only, up to y -0.5, and leaves the
        // cranium alone. That ring of 0.86 becomes 1.0 for a brute and 0.69 for a skull.
        var jaw = row.Face switch { Face.Brute or Face.Stone => 1.16f, Face.Keen => 0.86f, Face.Skull => 0.8f, _ => 1 };
        mesh.Loft(skin, 18, R(0, -1.06f, 0.2f, 0.05f, 0.05f), R(0, -1.03f, 0.2f, 0.3f * jaw, 0.3f),
            R(0, -0.86f, 0.12f, 0.6f * jaw, 0.66f, 0.1f), R(0, -0.5f, 0.03f, 0.86f * jaw, 0.92f, 0.1f), R(0, -0.05f, 0, 0.99f, 1),
            R(0, 0.4f, 0, 0.97f, 0.98f), R(0, 0.78f, 0, 0.72f, 0.74f), R(0, 0.98f, 0, 0.36f, 0.38f), R(0, 1.04f, 0, 0.004f, 0.004f));
        mesh.Face = false;
        // These two faces get no nose or ears. The return has to come after Face is cleared and
        // before Ramp is set, or one of them would stay on for the hair and hat.
        if (row.Face is Face.Shade or Face.Skull) return;
        mesh.Ramp = (centre.Y - 1.2f * S, centre.Y + 0.9f * S);                          // nose and ears keep the tone of the face
        mesh.Ball(skin, Bone.Head, P(0, -0.27f, 0.96f), new Vector3(0.1f, 0.12f, 0.11f) * S * (row.Face == Face.Brute ? 1.6f : 1), 0, 8);
        foreach (var side in Rig.Sides)
        {
            if (row.Face is Face.Keen or Face.Brute) Spike(skin, P(side * 0.92f, -0.12f, 0), P(side * 1.55f, 0.18f, -0.25f), 0.17f);
            else mesh.Ball(skin, Bone.Head, P(side * 0.98f, -0.15f, -0.02f), new Vector3(0.1f, 0.19f, 0.14f) * S, 0, 8);
            if (row.Face == Face.Brute) Spike(Slot.Bone, P(side * 0.3f, -0.82f, 0.74f), P(side * 0.3f, -0.5f, 0.98f), 0.08f);
        }
        mesh.Ramp = null;
    }

    /// <summary>A pointed tuft or horn from a to b.</summary>
    void Spike(Slot slot, Vector3 a, Vector3 b, float thick, Vector3 bend = default, int sides = 7)
    {
        // The ends must already have gone through P, while thick and bend are still in head units
        // and are scaled here. The curve passes through middle, so bend is the full sideways shift
        // at half length. Thickness peaks before the middle and falls to 0.02 of thick at b, which
        // makes the point.
        var middle = Vector3.Lerp(a, b, 0.5f) + bend * S;
        Ring At(Vector3 p, float t) => new(p, thick * t * S, thick * t * S, Bone.Head);
        mesh.Loft(slot, sides, At(a, 0.8f), At(Vector3.Lerp(a, middle, 0.6f), 1), At(middle, 0.8f),
            At(Vector3.Lerp(middle, b, 0.55f), 0.45f), At(b, 0.02f));
    }

    /// <summary>A flat lock that lies on the hair from the crown down to the forehead; across is the angle from the middle.</summary>
    void Strand(float across, float sweep, float low)
    {
        Span<Ring> rings = stackalloc Ring[6];
        for (var i = 0; i < 6; i++)
        {
            // k runs from 0 at the crown to 1 at the forehead, and up falls from 1.35 radians to
            // low. The centre and radii below repeat those of the hair cap in MakeHair, and grow
            // lifts the lock 3 to 8 percent above it; change both together, or the locks sink in
            // or float.
            float k = i / 5f, up = 1.35f + (low - 1.35f) * k, turn = across * (0.6f + 0.4f * k) + sweep * k * k,
                grow = 1.03f + 0.05f * MathF.Sin(k * 3);
            var (sin, cos) = MathF.SinCos(turn);
            rings[i] = R(sin * MathF.Cos(up) * 1.12f * grow, 0.3f + MathF.Sin(up) * grow, -0.1f + cos * MathF.Cos(up) * 1.09f * grow,
                0.02f + 0.25f * MathF.Sin(0.12f + k * 2.95f), 0.015f + 0.06f * MathF.Sin(0.1f + k * 2.95f));
        }
        mesh.Loft(Slot.Hair, 7, rings);
    }

    void MakeHair()
    {
        if (row.Hair == Hair.None) return;
        // Under these hats the cap and the strands are left out, but the pieces of the chosen
        // style below are still drawn.
        var covered = row.Hat is Hat.Helm or Hat.Plume or Hat.Horns or Hat.Wizard;
        if (row.Hair != Hair.Beard && !covered)
        {
            mesh.Ball(Slot.Hair, Bone.Head, P(0, 0.3f, -0.1f), new Vector3(1.12f, 1.0f, 1.09f) * S, 0, 16);
            // The six locks spread evenly from -0.95 to 0.95, and the alternating low ends give a
            // ragged fringe.
            for (var i = 0; i < 6; i++) Strand(-0.95f + i * 0.38f, 0.3f, i % 2 == 0 ? 0.16f : 0.02f);
        }
        switch (row.Hair)
        {
            case Hair.Spikes:
                for (var i = 0; i < 9; i++)
                {
                    float a = i * 0.7f - 2.8f, back = i % 2 == 0 ? -0.25f : -0.75f;
                    Spike(Slot.Hair, P(MathF.Sin(a) * 0.6f, 0.65f, back),
                        P(MathF.Sin(a) * 1.35f, 1.25f + 0.25f * MathF.Cos(a * 1.7f), back * 1.9f), 0.34f);
                }
                break;
            case Hair.Long:
                // The square of i treats both sides alike: the middle lock hangs to -1.75, the
                // outer ones only to -0.85, and their roots move forward around the head.
                for (var i = -3; i <= 3; i++)
                    Spike(Slot.Hair, P(i * 0.27f, 0.3f, -0.72f + 0.05f * i * i),
                        P(i * 0.33f, -1.75f + 0.1f * i * i, -0.95f + 0.06f * i * i), 0.34f, new(0, 0, -0.2f));
                foreach (var side in Rig.Sides)
                    Spike(Slot.Hair, P(side * 0.93f, 0.35f, 0.3f), P(side * 0.92f, -1.15f, 0.38f), 0.2f, new(side * 0.15f, 0, 0));
                break;
            case Hair.Tail:
                mesh.Ball(Slot.Trim, Bone.Head, P(0, 0.75f, -1.0f), new Vector3(0.26f, 0.2f, 0.22f) * S, 0, 8);
                Spike(Slot.Hair, P(0, 0.8f, -1.0f), P(0.15f, -1.1f, -1.75f), 0.4f, new(0, 0.5f, -0.6f), 9);
                break;
            case Hair.Braids:
                foreach (var side in Rig.Sides)
                    for (var i = 0; i < 5; i++)
                        mesh.Ball(i == 4 ? Slot.Trim : Slot.Hair, Bone.Head,
                            P(side * (0.95f + 0.04f * i), -0.3f - i * 0.3f, 0.15f + 0.08f * i),
                            new Vector3(0.2f - 0.02f * i, 0.2f, 0.2f - 0.02f * i) * S, 0, 7);
                break;
            case Hair.Beard:
            case Hair.Mane:
                Beard(row.Hair == Hair.Mane ? 0.8f : 1.25f);
                break;
        }
    }

    void Beard(float length)
    {
        // Roots rise and move back with the square of i, following the jaw. Tips stand closer
        // together than roots, 0.16 against 0.29 per step, so the beard narrows to a point: with
        // length 1.25 the middle ends at -2.0 and the sides at -1.01.
        for (var i = -3; i <= 3; i++)
            Spike(Slot.Hair, P(i * 0.29f, -0.42f + 0.035f * i * i, 0.82f - 0.075f * i * i),
                P(i * 0.16f, -0.75f - length + 0.11f * i * i, 0.82f - 0.03f * i * i), 0.27f, new(i * 0.05f, 0, 0.15f));
        foreach (var side in Rig.Sides)                              // moustache
            Spike(Slot.Hair, P(0, -0.42f, 1.0f), P(side * 0.62f, -0.78f, 0.85f), 0.14f, new(0, 0.05f, 0.1f));
    }
}
