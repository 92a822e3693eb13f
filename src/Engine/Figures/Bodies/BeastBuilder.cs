/*
 * Shapes beasts and dragons out of lofts, balls and facets, each tied to a bone. PlaceJoints has
 * to run first, since Make and the methods it calls read the joints for their positions. Make then
 * adds trunk, legs, wings, head, spines and saddle to the shared mesh. Body decides between dragon
 * and beast, while Bulk, HeadSize, Face, Hat, Back, Hair and Outfit vary the parts. Positive z
 * points to the head, and side mirrors x.
 */
namespace Crownmere.Engine.Figures;

/// <summary>Everything on four legs. Arms of the rig are the forelegs. Beast and dragon differ only in these numbers.</summary>
sealed class BeastBuilder(MeshMaker mesh, FigureRow row, Skeleton joints)
{
    /// <summary>Heads that are larger belong to the young.</summary>
    const float Grown = 1.3f;

    readonly bool m_dragon = row.Body == Body.Dragon;
    /// <summary>
    /// Scales widths and depths of trunk and legs, but not their lengths. The head follows HeadSize
    /// instead, and a dragon's neck has a fixed thickness.
    /// </summary>
    readonly float m_fat = row.Bulk;

    /// <summary>
    /// Sets the middle joints and those of the L side. Make reads both sides through On(side), so
    /// the other side must be filled in before it runs.
    /// </summary>
    public static void PlaceJoints(Skeleton joints, FigureRow row)
    {
        var dragon = row.Body == Body.Dragon;
        // The same Bulk widens the trunk, so the legs move outward with it: 0.19 at a bulk of 1,
        // 0.285 at 1.5.
        var wide = 0.19f * row.Bulk;
        joints[Bone.Hips] = new(0, 0.72f, -0.38f);
        joints[Bone.Chest] = new(0, 0.76f, 0.05f);
        joints[Bone.Neck] = new(0, 0.90f, 0.36f);
        // A dragon carries its head 0.42 higher. Belly uses fixed points that match this height,
        // so change both together.
        joints[Bone.Head] = dragon ? new(0, 1.50f, 0.62f) : new(0, 1.08f, 0.56f);
        joints[Bone.Jaw] = dragon ? new(0, 1.44f, 0.68f) : new(0, 0.98f, 0.66f);
        joints[Bone.ArmL] = new(wide, 0.68f, 0.30f);
        joints[Bone.ForeL] = new(wide + 0.03f, 0.38f, 0.24f);
        joints[Bone.HandL] = new(wide + 0.03f, 0.09f, 0.30f);
        joints[Bone.LegL] = new(wide, 0.66f, -0.42f);
        joints[Bone.ShinL] = new(wide + 0.04f, 0.40f, -0.34f);
        joints[Bone.FootL] = new(wide + 0.04f, 0.09f, -0.46f);
        joints[Bone.TailA] = new(0, 0.74f, -0.66f);
        joints[Bone.TailB] = new(0, 0.62f, -1.0f);
        joints[Bone.TailC] = new(0, 0.52f, -1.35f);
        // Wing joints are set for any row; whether wings are built is decided in Make by row.Back.
        joints[Bone.WingL] = new(0.13f, 1.0f, 0.16f);
        joints[Bone.TipL] = new(0.72f, 1.62f, 0.0f);
    }

    public void Make()
    {
        // Stays in force for what is added until it is set to null below. The range of a dragon
        // reaches higher, as its head does.
        mesh.Ramp = m_dragon ? (-0.1f, 1.75f) : (0.0f, 1.25f);
        Trunk();
        foreach (var side in Rig.Sides)
        {
            Leg(Bone.ArmL.On(side), Bone.ForeL.On(side), Bone.HandL.On(side), 0.13f * m_fat, false);
            Leg(Bone.LegL.On(side), Bone.ShinL.On(side), Bone.FootL.On(side), 0.155f * m_fat, true);
            // A head size above 1.3 gets skin wings at 0.8, others at 1.25; exactly 1.3 still
            // counts as grown. Feathers take no scale.
            if (row.Back is Back.SkinWings) BackBuilder.Membrane(mesh, side, joints, row.HeadSize > Grown ? 0.8f : 1.25f);
            if (row.Back is Back.FeatherWings) BackBuilder.Feathers(mesh, side, joints);
        }
        Head();
        // A dragon has spines whatever its Back says; a beast needs Back.Spikes.
        if (row.Back == Back.Spikes || m_dragon) Spines();
        // Must come before the saddle, which is built without the ramp of the body.
        mesh.Ramp = null;
        if (row.Outfit == Outfit.Plate) Saddle();
    }

    void Trunk()
    {
        var skin = m_dragon ? Slot.Cloth : Slot.Fur;
        float f = m_fat;
        // A ring on the middle plane. Only its radii grow with bulk, so a fat animal gets rounder
        // but not longer.
        Ring B(float y, float z, float wide, float deep, Bone bone) => new(0, y, z, wide * f, deep * f, bone, 0.1f);
        // Runs from the rump at z -0.74 to the breast at 0.56. The rings pass from Hips to Chest
        // between -0.1 and 0.14, and there the back bends.
        mesh.Loft(skin, 14, B(0.74f, -0.74f, 0.08f, 0.09f, Bone.Hips), B(0.73f, -0.66f, 0.19f, 0.2f, Bone.Hips),
            B(0.72f, -0.42f, 0.24f, 0.26f, Bone.Hips), B(0.72f, -0.1f, 0.22f, 0.24f, Bone.Hips), B(0.74f, 0.14f, 0.27f, 0.31f, Bone.Chest),
            B(0.78f, 0.34f, 0.26f, 0.31f, Bone.Chest), B(0.82f, 0.5f, 0.15f, 0.2f, Bone.Chest), B(0.83f, 0.56f, 0.04f, 0.05f, Bone.Chest));
        if (m_dragon) Belly();

        // Pushing the middle of a dragon's neck 0.08 forward makes it curve; a beast's neck runs
        // straight.
        Vector3 a = joints[Bone.Neck], b = joints[Bone.Head], middle = Vector3.Lerp(a, b, 0.5f) + new Vector3(0, 0, m_dragon ? 0.08f : 0);
        float thick = m_dragon ? 0.135f : 0.2f * f;
        // The first ring lies below and behind the neck joint, inside the chest, so that the seam
        // stays hidden when the neck moves.
        mesh.Loft(skin, 12, new(a - new Vector3(0, 0.14f, 0.1f), thick * 1.35f, thick * 1.45f, Bone.Chest),
            new(a, thick * 1.2f, thick * 1.25f, Bone.Neck), new(middle, thick, thick * 1.05f, Bone.Neck),
            new(b, thick * 0.85f, thick * 0.9f, Bone.Head));
        if (!m_dragon && row.Hair == Hair.Mane) Mane(a, b);

        Vector3 t0 = joints[Bone.TailA], t1 = joints[Bone.TailB], t2 = joints[Bone.TailC], end = t2 + new Vector3(0, 0.12f, -0.32f);
        // A dragon's tail tapers evenly and goes on past TailC to end, where a flat blade sits. A
        // beast's is bushy: it swells from 0.085 to 0.13 at TailB and closes at TailC, without
        // using end.
        if (m_dragon)
        {
            mesh.Loft(skin, 10, new(t0 + new Vector3(0, 0, 0.14f), 0.17f, 0.17f, Bone.Hips), new(t0, 0.14f, 0.14f, Bone.TailA),
                new(t1, 0.1f, 0.1f, Bone.TailB), new(t2, 0.065f, 0.065f, Bone.TailC), new(end, 0.01f, 0.01f, Bone.TailC));
            mesh.Facets(Slot.Accent, 4, new(end + new Vector3(0, -0.02f, 0.08f), 0.03f, 0.02f, Bone.TailC),
                new(end + new Vector3(0, 0.03f, -0.08f), 0.15f, 0.025f, Bone.TailC),
                new(end + new Vector3(0, 0.1f, -0.3f), 0.002f, 0.002f, Bone.TailC));
        }
        else mesh.Loft(skin, 9, new(t0 + new Vector3(0, 0.06f, 0.1f), 0.06f, 0.06f, Bone.Hips), new(t0, 0.085f, 0.085f, Bone.TailA),
            new(t1, 0.13f, 0.13f, Bone.TailB), new(Vector3.Lerp(t1, t2, 0.7f), 0.09f, 0.09f, Bone.TailC),
            new(t2, 0.005f, 0.005f, Bone.TailC));
    }

    /// <summary>Pale plates from under the jaw down to the hind legs.</summary>
    void Belly()
    {
        (float Y, float Z, float Wide, Bone Bone)[] path =
        [
            (1.4f, 0.69f, 0.07f, Bone.Neck), (1.2f, 0.64f, 0.09f, Bone.Neck), (1.0f, 0.57f, 0.12f, Bone.Neck),
            (0.82f, 0.53f, 0.15f, Bone.Chest), (0.62f, 0.49f, 0.18f, Bone.Chest), (0.48f, 0.32f, 0.19f, Bone.Chest),
            (0.46f, 0.08f, 0.17f, Bone.Chest), (0.50f, -0.2f, 0.14f, Bone.Hips),
        ];
        // Eight points give seven plates. Each stops 12 percent short of the next point and ends
        // wider than the next one begins, which makes a step between them: the first runs from
        // height 1.4 to 1.224 and ends 0.097 wide, the second starts at 0.086 (bulk 1).
        for (var i = 0; i < path.Length - 1; i++)
        {
            var (p, q) = (path[i], path[i + 1]);
            mesh.Loft(Slot.Bone, 9, new(0, p.Y, p.Z, p.Wide * 0.95f * m_fat, 0.07f, p.Bone, 0.3f),
                new(0, q.Y + (p.Y - q.Y) * 0.12f, q.Z + (p.Z - q.Z) * 0.12f, q.Wide * 1.08f * m_fat, 0.088f, q.Bone, 0.3f));
        }
    }

    void Mane(Vector3 a, Vector3 b)
    {
        for (var ring = 0; ring < 3; ring++)
            for (var i = 0; i < 9; i++)
            {
                // Zero points straight up. Nine tufts from -2.5 to 2.5 leave about 1.3 radians
                // free under the throat.
                var angle = -2.5f + i * 5f / 8;
                var root = Vector3.Lerp(a, b, 0.15f + ring * 0.42f);
                var way = new Vector3(MathF.Sin(angle), MathF.Cos(angle) * 0.95f, -0.1f);
                // Tufts start 0.13 from the middle of the neck, less than its radius of 0.2 at
                // bulk 1, so their roots are hidden. Their reach grows with bulk, and the tips
                // fall down and back.
                Vector3 from = root + way * 0.13f, to = root + way * (0.36f * m_fat) + new Vector3(0, -0.05f, -0.2f);
                mesh.Loft(Slot.Hair, 5, new(from, 0.09f, 0.07f, Bone.Neck),
                    new(Vector3.Lerp(from, to, 0.5f) + way * 0.05f, 0.085f, 0.06f, Bone.Neck), new(to, 0.004f, 0.004f, Bone.Neck));
            }
    }

    void Leg(Bone upper, Bone lower, Bone paw, float thick, bool hind)
    {
        var skin = m_dragon ? Slot.Cloth : Slot.Fur;
        Vector3 a = joints[upper], b = joints[lower], c = joints[paw];
        // Starts 0.14 above the joint to sink into the trunk. Hind legs get a deeper thigh, 1.45
        // against 1.15 of the thickness. From the ring at b on, the lower bone takes over, so the
        // leg bends just above that joint.
        mesh.Loft(skin, 10, new(a + new Vector3(0, 0.14f, 0), thick * 0.5f, thick * 0.7f, upper),
            new(a, thick, thick * (hind ? 1.45f : 1.15f), upper),
            new(Vector3.Lerp(a, b, 0.6f), thick * 0.8f, thick * (hind ? 1.0f : 0.85f), upper), new(b, thick * 0.62f, thick * 0.66f, lower),
            new(c + new Vector3(0, 0.06f, 0), thick * 0.5f, thick * 0.55f, lower), new(c, thick * 0.5f, thick * 0.5f, lower));
        // With the paw joint at 0.09, the underside comes to 0.09 - 0.02 - 0.075 = -0.005, so the
        // paw stands at about height 0. Raising the joint would lift the animal off it.
        mesh.Ball(skin, paw, c + new Vector3(0, -0.02f, 0.04f), new(thick * 0.78f, 0.075f, thick * 1.05f), 0.4f, 9);
        for (var i = -1; i <= 1; i++)
            mesh.Loft(m_dragon ? Slot.Bone : Slot.Dark, 5,
                new(c + new Vector3(i * thick * 0.42f, -0.035f, 0.04f + thick * 0.85f), 0.026f, 0.026f, paw),
                new(c + new Vector3(i * thick * 0.48f, -0.075f, 0.14f + thick * 0.9f), 0.003f, 0.003f, paw));
    }

    void Head()
    {
        var skin = m_dragon ? Slot.Cloth : Slot.Fur;
        // Crest starts from the same offset; move both or the crest comes off the skull.
        var h = joints[Bone.Head] + new Vector3(0, 0.03f, 0.04f);
        // Snout stretches just the z values of the front of the muzzle: the last ring lies at 0.45
        // * 1.15 = 0.52, or at 0.41 for a brute.
        float s = row.HeadSize * (m_dragon ? 0.95f : 1.1f), snout = row.Face == Face.Brute ? 0.9f : 1.15f;
        // Turns head units into a place: distances from h grow with s, so the features keep their
        // spots on a head of another size.
        Vector3 P(float x, float y, float z) => h + new Vector3(x, y, z) * s;
        Ring H(float y, float z, float wide, float deep, Bone bone = Bone.Head) => new(P(0, y, z), wide * s, deep * s, bone, 0.2f);
        mesh.Loft(skin, 12, H(0.02f, -0.2f, 0.06f, 0.06f), H(0.03f, -0.14f, 0.17f, 0.16f), H(0.03f, 0.04f, 0.2f, 0.18f),
            H(-0.01f, 0.17f, 0.135f, 0.12f), H(-0.03f, 0.32f * snout, 0.105f, 0.085f), H(-0.03f, 0.42f * snout, 0.08f, 0.06f),
            H(-0.03f, 0.45f * snout, 0.01f, 0.01f));
        // Hangs on the Jaw bone apart from the skull, so that the mouth can open. It shares the
        // snout factor to stay as long as the upper half.
        mesh.Loft(m_dragon ? Slot.Bone : Slot.Fur, 10, H(-0.13f, 0.0f, 0.1f, 0.05f, Bone.Jaw), H(-0.14f, 0.2f, 0.1f, 0.045f, Bone.Jaw),
            H(-0.12f, 0.38f * snout, 0.065f, 0.035f, Bone.Jaw), H(-0.11f, 0.41f * snout, 0.005f, 0.005f, Bone.Jaw));
        mesh.Ball(Slot.Dark, Bone.Head, P(0, 0.015f, 0.43f * snout), new Vector3(0.05f, 0.035f, 0.035f) * s, 0.2f, 7);
        foreach (var side in Rig.Sides)
        {
            mesh.Ball(Slot.Glow, Bone.Head, P(side * 0.135f, 0.055f, 0.13f), new Vector3(0.042f, 0.042f, 0.05f) * s, 0, 8);
            // A narrow upright pupil, shifted outward and forward from the eye's middle so that it
            // breaks through the surface.
            mesh.Ball(Slot.Shadow, Bone.Head, P(side * 0.157f, 0.055f, 0.158f), new Vector3(0.016f, 0.034f, 0.02f) * s, 0, 6);
            Horn(skin, P(side * 0.05f, 0.08f, 0.22f), P(side * 0.19f, 0.15f, 0.02f), 0.05f * s);                 // brow
            // The fangs belong to the upper half and follow the snout. A brute's tusks rise from
            // below and are tied to Jaw, so they move with it.
            Horn(Slot.Bone, P(side * 0.065f, -0.08f, 0.37f * snout), P(side * 0.07f, -0.17f, 0.39f * snout), 0.02f * s);
            if (row.Face == Face.Brute)
                Horn(Slot.Bone, P(side * 0.1f, -0.12f, 0.28f), P(side * 0.2f, 0.12f, 0.44f), 0.045f * s, Bone.Jaw);
            if (row.Hat == Hat.Horns || m_dragon)
                Horn(Slot.Bone, P(side * 0.11f, 0.13f, -0.04f), P(side * 0.24f, 0.34f, -0.36f), 0.06f * s);
            // Ears for a beast, a spike behind the cheek for a dragon.
            if (!m_dragon) Horn(Slot.Hair, P(side * 0.12f, 0.11f, -0.05f), P(side * 0.19f, 0.38f, -0.1f), 0.085f * s);
            else Horn(Slot.Accent, P(side * 0.16f, -0.02f, -0.08f), P(side * 0.34f, 0.02f, -0.26f), 0.05f * s);
            if (m_dragon) Crest(side);
        }
    }

    /// <summary>What a dragon's rank adds to its two horns.</summary>
    void Crest(int side)
    {
        var h = joints[Bone.Head] + new Vector3(0, 0.03f, 0.04f);
        // Mirrors x by side itself, so callers pass positive values. Distances follow HeadSize,
        // while the thicknesses given to Horn below are fixed.
        Vector3 P(float x, float y, float z) => h + new Vector3(side * x, y, z) * row.HeadSize;
        // Crown, antlers and plume add something; with any other hat a dragon keeps its plain
        // horns.
        switch (row.Hat)
        {
            case Hat.Crown:
                // Three spikes a side, each further out and back and with a lower tip than the one
                // before: 0.5, 0.43 and 0.36. The middle one glows.
                for (var i = 0; i < 3; i++)
                    Horn(i == 1 ? Slot.Glow : Slot.Bone, P(0.05f + 0.05f * i, 0.16f, 0.02f - 0.05f * i),
                        P(0.1f + 0.13f * i, 0.5f - 0.07f * i, -0.16f - 0.05f * i), 0.045f);
                break;
            case Hat.Antlers:
                var (root, fork, end) = (P(0.11f, 0.13f, -0.04f), P(0.24f, 0.4f, -0.2f), P(0.34f, 0.66f, -0.26f));
                Horn(Slot.Accent, root, fork, 0.05f);
                // Branches start at a point inside the stem, here at 0.8 of its length, so that no
                // gap opens at the fork.
                Horn(Slot.Accent, Vector3.Lerp(root, fork, 0.8f), end, 0.04f);
                Horn(Slot.Accent, Vector3.Lerp(root, fork, 0.7f), P(0.16f, 0.6f, -0.05f), 0.035f);
                Horn(Slot.Accent, Vector3.Lerp(fork, end, 0.3f), P(0.46f, 0.5f, -0.12f), 0.03f);
                break;
            case Hat.Plume:
                // At x 0.01 to 0.03 the spikes of both sides nearly touch and read as one row
                // along the middle of the head.
                for (var i = 0; i < 4; i++)
                    Horn(Slot.Accent, P(0.01f, 0.15f - 0.03f * i, 0.06f - 0.09f * i),
                        P(0.03f, 0.42f - 0.06f * i, -0.16f - 0.1f * i), 0.04f);
                break;
        }
    }

    /// <summary>
    /// Three rings: full thickness, three quarters at the middle and almost a point. Raising the
    /// middle by 0.4 of the thickness bends the horn slightly. One bone holds it, so it stays
    /// stiff.
    /// </summary>
    void Horn(Slot slot, Vector3 a, Vector3 b, float thick, Bone bone = Bone.Head) =>
        mesh.Loft(slot, 6, new(a, thick, thick, bone),
            new(Vector3.Lerp(a, b, 0.5f) + new Vector3(0, thick * 0.4f, 0), thick * 0.75f, thick * 0.75f, bone),
            new(b, 0.003f, 0.003f, bone));

    void Spines()
    {
        var slot = row.Back == Back.Spikes ? Slot.Glow : Slot.Accent;
        // The foot sits 0.03 below p, inside the body, and the tip leans back by 0.6 of the
        // height.
        void Fin(Vector3 p, float high, Bone bone) => mesh.Facets(slot, 4, new(p - new Vector3(0, 0.03f, 0), 0.03f, 0.08f, bone),
            new(p + new Vector3(0, high, -high * 0.6f), 0.002f, 0.002f, bone));
        // Five fins along the back from z -0.5 to 0.26, growing from 0.16 to 0.24. The first three
        // go with Hips and the others with Chest, which matches the change of bones in Trunk.
        for (var i = 0; i < 5; i++)
            Fin(new(0, (i < 2 ? 0.97f : 1.03f) * (0.9f + 0.1f * m_fat), -0.5f + i * 0.19f), 0.16f + 0.02f * i,
                i < 3 ? Bone.Hips : Bone.Chest);
        // A beast with spikes has them on its back alone; neck and tail fins are for dragons.
        if (!m_dragon) return;
        for (var i = 0; i < 3; i++)
            Fin(Vector3.Lerp(joints[Bone.Neck], joints[Bone.Head], 0.2f + i * 0.3f) + new Vector3(0, 0.02f, -0.1f), 0.15f, Bone.Neck);
        // One fin at TailA and one at 0.8 of the way to TailB, each tied to the nearer bone.
        for (var i = 0; i < 2; i++)
            Fin(Vector3.Lerp(joints[Bone.TailA], joints[Bone.TailB], i * 0.8f) + new Vector3(0, 0.1f, 0), 0.14f,
                i == 0 ? Bone.TailA : Bone.TailB);
    }

    void Saddle()
    {
        // Uses the trunk's bulk with larger radii, 0.29 against at most 0.27 wide, so that the
        // cloth lies outside the fur. If the trunk gets wider, this must grow too.
        Ring S(float z, float grow) => new(0, 0.77f, z, 0.29f * m_fat * grow, 0.33f * m_fat * grow, Bone.Chest, 0.1f);
        // First and last ring repeat a z value with a smaller radius, which folds the edges inward
        // and closes the gap to the body.
        mesh.Loft(Slot.Accent, 14, S(-0.1f, 0.9f), S(-0.1f, 1.0f), S(0.26f, 1.05f), S(0.26f, 0.9f));
        // The two trims stand out over the ends of the cloth: 1.09 against 1.05 in front, 1.03
        // against 1.0 behind.
        mesh.Loft(Slot.Trim, 14, S(0.23f, 0.95f), S(0.23f, 1.09f), S(0.29f, 1.09f), S(0.29f, 0.95f));
        mesh.Loft(Slot.Trim, 14, S(-0.13f, 0.9f), S(-0.13f, 1.03f), S(-0.08f, 1.04f), S(-0.08f, 0.9f));
    }
}
