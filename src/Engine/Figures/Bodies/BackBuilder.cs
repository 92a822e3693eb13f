/*
 * Builds what a figure carries or grows on its back and adds it to the shared mesh. Make picks one
 * kind by row.Back, and a value without a case adds nothing. Cape, quiver, pack and spikes are
 * sized from the shoulder height, width and depth of the build, with negative z behind the body.
 * Wings start from skeleton joints instead, so the joints must be placed first, and BeastBuilder
 * can call Feathers and Membrane for its own bodies.
 */
namespace Crownmere.Engine.Figures;

/// <summary>What hangs on the back: cape, quiver, wings.</summary>
static class BackBuilder
{
    public static void Make(MeshMaker mesh, FigureRow row, Proportions build, Skeleton joints)
    {
        float w = build.Wide, top = build.Shoulder, d = build.Deep;
        switch (row.Back)
        {
            // The length is the shoulder height less 0.16, so the hem ends at top + 0.06 - (top -
            // 0.16) = 0.22 for a figure of any height.
            case Back.Cape: Cape(mesh, w, top, d, top - 0.16f); break;
            case Back.Quiver: Quiver(mesh, top, d); break;
            case Back.Pack: Pack(mesh, w, top, d); break;
            case Back.FeatherWings:
                foreach (var side in Rig.Sides) Feathers(mesh, side, joints);
                break;
            case Back.SkinWings:
                foreach (var side in Rig.Sides) Membrane(mesh, side, joints, 1);
                break;
            // Four spikes, 0.14 apart going down. The roots sit at 0.9 of the depth, sunk into the
            // back so that no gap shows; lower ones stick out 0.03 less and every second tip leans
            // 0.03 aside.
            case Back.Spikes:
                for (var i = 0; i < 4; i++)
                    mesh.Facets(Slot.Glow, 5, new(0, top + 0.05f - i * 0.14f, -d * 0.9f, 0.07f, 0.07f, Bone.Chest),
                        new(0.03f * (i % 2), top + 0.2f - i * 0.14f, -d - 0.26f + 0.03f * i, 0.002f, 0.002f, Bone.Chest));
                break;
        }
    }

    static void Cape(MeshMaker mesh, float w, float top, float d, float length)
    {
        // Down runs from 0 at the shoulders to 1 at the hem, across from 0 to 1 between the side
        // edges. Half the width grows from 0.95 w to 2 w.
        Vector3 Point(float down, float across)
        {
            var a = (across - 0.5f) * 2;
            var wide = w * (0.95f + 1.05f * down);
            // Three and a half waves end on zero at both edges, and the factor down keeps the
            // cloth smooth at the shoulders.
            var fold = 0.045f * down * MathF.Sin(across * MathF.Tau * 3.5f);
            var wrap = (1 - down) * 0.1f * a * a;                                     // lies over the shoulders
            return new(-a * wide, top + 0.06f - 0.05f * a * a * (1 - down) - length * down, -d - 0.045f - 0.17f * down + wrap + fold);
        }
        // Bones change with the way down, so the upper 12 percent stays fixed to the chest while
        // the rest can swing in three parts.
        mesh.Sheet(Slot.Cloth, 9, 15, Point,
            (down, _) => down < 0.12f ? Bone.Chest : down < 0.4f ? Bone.CapeA : down < 0.72f ? Bone.CapeB : Bone.CapeC);
        foreach (var side in Rig.Sides)
            mesh.Ball(Slot.Trim, Bone.Chest, new(side * w * 0.62f, top + 0.055f, d * 0.75f), new(0.045f, 0.035f, 0.03f), 0, 8);
    }

    static void Quiver(MeshMaker mesh, float top, float d)
    {
        // Pieces are modelled upright round the origin, then tilted by 0.5 radians and moved
        // behind the back. The turn must come first in the product, or it would swing the offset
        // too.
        mesh.Place = Matrix4x4.CreateRotationZ(0.5f) * Matrix4x4.CreateTranslation(0, top - 0.12f, -d - 0.07f);
        Ring R(float y, float r, float x = 0) => new(x, y, 0, r, r, Bone.Chest);
        // The last ring repeats the height 0.22 with a smaller radius, which turns the rim inward
        // and gives the wall some thickness.
        mesh.Loft(Slot.Leather, 10, R(-0.3f, 0.045f), R(0.22f, 0.07f), R(0.22f, 0.05f));
        mesh.Loft(Slot.Trim, 10, R(0.15f, 0.05f), R(0.15f, 0.078f), R(0.2f, 0.08f), R(0.2f, 0.05f));
        for (var i = 0; i < 3; i++)
        {
            mesh.Loft(Slot.Wood, 5, R(0.1f, 0.008f, i * 0.04f - 0.04f), R(0.36f, 0.008f, i * 0.05f - 0.05f));
            mesh.Facets(Slot.Accent, 4, R(0.28f, 0.004f, i * 0.05f - 0.05f), R(0.33f, 0.035f, i * 0.05f - 0.05f),
                R(0.43f, 0.03f, i * 0.05f - 0.05f), R(0.46f, 0.002f, i * 0.05f - 0.05f));
        }
        // Place holds for whatever is added next, so it must be reset or later parts would be
        // tilted along with the quiver.
        mesh.Place = Matrix4x4.Identity;
    }

    /// <summary>All that one needs on the road, with a blanket rolled on top.</summary>
    static void Pack(MeshMaker mesh, float w, float top, float d)
    {
        mesh.Ball(Slot.Leather, Bone.Chest, new(0, top - 0.2f, -d - 0.11f), new(w * 0.85f, 0.19f, 0.11f), 0.7f, 12);
        // Reaches back to -d - 0.245 where the bag below ends at -d - 0.22, so the flap stays
        // visible on top of it.
        mesh.Ball(Slot.Cloth, Bone.Chest, new(0, top - 0.1f, -d - 0.13f), new(w * 0.88f, 0.1f, 0.115f), 0.6f, 12);
        mesh.Ball(Slot.Trim, Bone.Chest, new(0, top - 0.2f, -d - 0.24f), new(0.035f, 0.035f, 0.02f), 0.5f, 8);
        // Here x counts in widths of the body: the roll spans -1.5 to 1.5, and the straps are
        // 0.088 thick against its 0.08 to lie outside it.
        Ring R(float x, float thick) => new(x * w, top + 0.05f, -d - 0.12f, thick, thick, Bone.Chest);
        mesh.Loft(Slot.Accent, 12, R(-1.5f, 0.02f), R(-1.5f, 0.08f), R(1.5f, 0.08f), R(1.5f, 0.02f));
        foreach (var side in Rig.Sides)
            mesh.Loft(Slot.Leather, 12, R(side * 0.75f - 0.12f, 0.088f), R(side * 0.75f + 0.12f, 0.088f));
    }

    /// <summary>Two rows of feathers fanned along the arm of the wing.</summary>
    public static void Feathers(MeshMaker mesh, int side, Skeleton joints)
    {
        Bone arm = Bone.WingL.On(side), tip = Bone.TipL.On(side);
        // The rig has no joint at the wing's outer end c, so the stretch from b to c moves stiffly
        // with the tip bone.
        Vector3 a = joints[arm], b = joints[tip], c = b + new Vector3(side * 0.42f, 0.12f, -0.05f);
        mesh.Limb(Slot.Bone, a, b, 0.05f, 0.045f, arm, tip, 8);
        mesh.Limb(Slot.Bone, b, c, 0.045f, 0.03f, tip, tip, 8);
        for (var layer = 0; layer < 2; layer++)
            for (var i = 0; i < 11; i++)
            {
                // Feathers lengthen outward: in the long row from 0.85 * 0.75 = 0.64 to 0.85 * 1.1
                // = 0.94.
                float k = i / 10f, length = (layer == 0 ? 0.85f : 0.46f) * (0.75f + 0.35f * k);
                var root = k < 0.5f ? Vector3.Lerp(a, b, k * 2) : Vector3.Lerp(b, c, k * 2 - 1);
                // Turns from -1.75, just past straight down, to 0, straight out. Squaring k keeps
                // the inner feathers hanging: halfway it is still -1.31.
                var angle = -1.75f + 1.75f * k * k + layer * 0.05f;
                var way = new Vector3(side * MathF.Cos(angle), MathF.Sin(angle), -0.12f);
                // Small steps in depth keep overlapping feathers and the two rows from lying in
                // the same plane.
                root.Z += (layer == 0 ? -0.03f : 0.015f) - 0.004f * i;
                var bone = k < 0.5f ? arm : tip;
                Ring R(float t, float wide) => new(root + way * (length * t), wide, 0.012f, bone);
                mesh.Loft(layer == 0 ? Slot.Bone : Slot.Accent, 6, R(0, 0.03f), R(0.35f, 0.075f), R(0.75f, 0.07f),
                    R(0.95f, 0.035f), R(1, 0.003f));
            }
    }

    /// <summary>A bat's or dragon's wing: one arm, three fingers, skin between them.</summary>
    public static void Membrane(MeshMaker mesh, int side, Skeleton joints, float scale)
    {
        Bone arm = Bone.WingL.On(side), tip = Bone.TipL.On(side);
        Vector3 a = joints[arm], b = joints[tip];
        Vector3 Way(float x, float y, float z) => new Vector3(side * x, y, z) * scale;
        // Three fingertips and, last, the point where the skin meets the body. The loop for
        // fingers stops before that one. Scale changes these offsets but not the joints a and b.
        Vector3[] ends = [b + Way(0.75f, 0.12f, -0.1f), b + Way(0.62f, -0.42f, -0.16f), b + Way(0.28f, -0.72f, -0.16f),
            a + Way(0.1f, -0.62f, -0.08f)];
        mesh.Limb(Slot.Accent, a, b, 0.05f * scale, 0.045f * scale, arm, tip, 8);
        for (var i = 0; i < 3; i++) mesh.Limb(Slot.Accent, b, ends[i], 0.032f * scale, 0.01f * scale, tip, tip, 7);
        mesh.Loft(Slot.Bone, 6, new(b.X, b.Y, b.Z, 0.035f * scale, 0.035f * scale, tip),
            new(b.X, b.Y + 0.16f * scale, b.Z + 0.05f * scale, 0.002f, 0.002f, tip));
        for (var i = 0; i < 3; i++)
        {
            Vector3 p = ends[i], q = ends[i + 1];
            mesh.Sheet(Slot.Cloth, 5, 5, (down, across) =>
            {
                // Mirroring x reverses the winding of the sheet; running across backwards restores
                // it. The bone choice below has to undo the same flip.
                if (side > 0) across = 1 - across;
                // The first two skins fan out from the wrist b; the third hangs along the whole
                // arm from b to a.
                var root = i == 2 ? Vector3.Lerp(b, a, across) : b;
                var edge = Vector3.Lerp(p, q, across);
                // Pulls the hem in by up to a fifth midway between two fingers and by nothing at
                // them, which gives the scalloped edge.
                var sag = MathF.Sin(across * MathF.PI) * 0.2f;
                return Vector3.Lerp(root, edge, down * (1 - sag)) + new Vector3(0, 0, -0.03f * scale * MathF.Sin(across * MathF.PI));
            }, (down, across) => i == 2 && (side > 0 ? 1 - across : across) > 0.13f ? arm : tip);
        }
    }
}
