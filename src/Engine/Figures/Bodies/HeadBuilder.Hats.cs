/*
 * Draws what a figure wears on its head, on top of the skull and hair that are already in the
 * mesh. MakeHat picks the pieces by row.Hat, and several hats share them: Dome carries the plume
 * and the horns, Circlet the antlers, Feather both soft hats. Shapes are given in head units. P
 * and R convert points and rings, and Spike scales its own thickness and bend, but mesh.Ball takes
 * final sizes, so these need the factor S. Tilted alone changes mesh.Place, and it restores
 * identity after its hat is drawn.
 */
namespace Crownmere.Engine.Figures;

partial class HeadBuilder
{
    void MakeHat()
    {
        switch (row.Hat)
        {
            case Hat.Helm: Dome(Slot.Metal); break;
            case Hat.Plume: Dome(Slot.Metal); Plume(); break;
            case Hat.Horns:
                Dome(Slot.Metal);
                foreach (var side in Rig.Sides)
                    Spike(Slot.Bone, P(side * 0.9f, 0.5f, 0), P(side * 1.55f, 1.45f, 0.25f), 0.25f, new(side * 0.42f, -0.15f, 0), 9);
                break;
            case Hat.Hood: Hood(); break;
            case Hat.Wizard: WizardHat(); break;
            case Hat.Crown: Crown(); break;
            case Hat.Halo: Circlet(); break;
            case Hat.Antlers:
                Circlet();
                foreach (var side in Rig.Sides)
                {
                    Spike(Slot.Wood, P(side * 0.5f, 0.8f, 0), P(side * 1.3f, 2.0f, -0.1f), 0.14f, new(side * 0.25f, 0, 0));
                    Spike(Slot.Wood, P(side * 0.95f, 1.25f, 0), P(side * 1.65f, 1.45f, 0.3f), 0.1f);
                    Spike(Slot.Wood, P(side * 0.85f, 1.2f, 0), P(side * 0.6f, 1.95f, 0.25f), 0.09f);
                }
                break;
            case Hat.Beret: Tilted(-0.16f, Beret); break;
            case Hat.Brim: Tilted(0.1f, Brim); break;
            case Hat.Mask:
                // Two balls, centred at 0.32 and -0.66, wrap the top of the head and the jaw and
                // leave a strip of face between them for the eyes. Make draws no hair under this
                // hat, so nothing pokes through the cloth.
                mesh.Ball(Slot.Cloth, Bone.Head, P(0, 0.32f, -0.1f), new Vector3(1.13f, 1.0f, 1.1f) * S, 0, 16);
                mesh.Ball(Slot.Cloth, Bone.Head, P(0, -0.66f, 0.08f), new Vector3(0.98f, 0.5f, 1.06f) * S, 0, 14);
                Spike(Slot.Accent, P(0.5f, 0.1f, -0.95f), P(1.1f, -0.7f, -1.7f), 0.2f);
                Spike(Slot.Accent, P(0.5f, 0.1f, -0.95f), P(0.3f, -0.9f, -1.5f), 0.2f);
                break;
        }
    }

    void Dome(Slot slot)
    {
        // At 1.17 wide the shell is a little larger than the hair cap of 1.12, which MakeHair
        // leaves out under a helmet. The band's inner rings of 1.1 and 1.05 lie inside the shell
        // and hide its open edges.
        mesh.Ball(slot, Bone.Head, P(0, 0.24f, -0.12f), new Vector3(1.17f, 1.0f, 1.15f) * S, 0, 18);
        mesh.Loft(Slot.Trim, 18, R(0, 0.18f, -0.06f, 1.1f, 1.1f), R(0, 0.18f, -0.06f, 1.24f, 1.24f), R(0, 0.4f, -0.08f, 1.2f, 1.22f),
            R(0, 0.4f, -0.08f, 1.05f, 1.05f));
        foreach (var side in Rig.Sides)
            mesh.Ball(slot, Bone.Head, P(side * 0.9f, -0.35f, 0.22f), new Vector3(0.2f, 0.55f, 0.42f) * S, 0.4f, 9);
        mesh.Ball(slot, Bone.Head, P(0, -0.4f, -0.5f), new Vector3(1.0f, 0.62f, 0.72f) * S, 0.1f, 14);
        Spike(Slot.Trim, P(0, 0.35f, 1.1f), P(0, -0.3f, 1.18f), 0.12f);
    }

    void Plume()
    {
        for (var i = 0; i < 6; i++)
        {
            // The angle is measured from straight up, positive toward the face, and runs from 0.95
            // to -1.45, so the tufts go from the forehead over the crown to the back. Their roots
            // lie inside the dome. Tips use an angle 0.4 smaller and therefore trail behind their
            // roots.
            var a = 0.95f - i * 0.48f;
            Spike(Slot.Accent, P(0, 0.2f + MathF.Cos(a) * 0.95f, -0.1f + MathF.Sin(a) * 1.0f),
                P(0, 0.45f + MathF.Cos(a - 0.4f) * 1.62f, -0.35f + MathF.Sin(a - 0.4f) * 1.6f), 0.3f, new(0, 0.12f, 0));
        }
    }

    void Hood()
    {
        mesh.Loft(Slot.Cloth, 18, R(0, -1.15f, -0.12f, 1.0f, 0.95f), R(0, -0.75f, -0.2f, 1.08f, 0.95f), R(0, -0.1f, -0.3f, 1.2f, 1.05f),
            R(0, 0.5f, -0.25f, 1.14f, 1.12f), R(0, 0.95f, -0.25f, 0.8f, 0.9f), R(0, 1.25f, -0.5f, 0.34f, 0.4f),
            R(0, 1.3f, -0.85f, 0.04f, 0.04f));
        const int parts = 13;                                                          // the rolled edge around the face
        Span<Ring> edge = stackalloc Ring[parts];
        for (var i = 0; i < parts; i++)
        {
            // Dividing by parts - 1 makes the first and last ring land exactly on -2.35 and 2.35.
            // The arc starts at the left and right of the chin, passes the top of the face at i =
            // 6, where x is 0 and y is 1.0, and stays open below.
            var a = -2.35f + 4.7f * i / (parts - 1);
            edge[i] = R(MathF.Sin(a) * 0.95f, 0.02f + MathF.Cos(a) * 0.98f, 0.62f + 0.12f * MathF.Cos(a), 0.15f, 0.15f);
        }
        mesh.Loft(Slot.Accent, 7, edge);
    }

    void WizardHat()
    {
        // The second ring lies lower than the first, which forms the underside of the brim. The
        // last rings shift to +X and far back, so the tip flops over instead of standing upright.
        mesh.Loft(Slot.Cloth, 20, R(0, 0.46f, -0.05f, 0.9f, 0.9f), R(0, 0.36f, -0.05f, 1.72f, 1.68f), R(0, 0.43f, -0.05f, 1.76f, 1.72f),
            R(0, 0.56f, -0.05f, 1.12f, 1.12f), R(0, 1.1f, -0.1f, 0.78f, 0.78f), R(0.05f, 1.7f, -0.3f, 0.45f, 0.45f),
            R(0.2f, 2.15f, -0.68f, 0.24f, 0.24f), R(0.42f, 2.2f, -1.1f, 0.03f, 0.03f));
        mesh.Loft(Slot.Trim, 18, R(0, 0.5f, -0.05f, 1.0f, 1.0f), R(0, 0.5f, -0.05f, 1.17f, 1.17f), R(0, 0.74f, -0.07f, 1.05f, 1.05f),
            R(0, 0.74f, -0.07f, 0.9f, 0.9f));
        mesh.Ball(Slot.Glow, Bone.Head, P(0, 0.64f, 1.08f), new Vector3(0.17f, 0.17f, 0.1f) * S, 0, 8);
    }

    /// <summary>Hats that sit aslant, and over the hair.</summary>
    void Tilted(float angle, Action make)
    {
        var middle = P(0, 0.4f, 0);
        // Moving the middle to the origin first makes the hat grow and turn about a point inside
        // the head; otherwise the turn would swing it around the model's origin. The factor 1.09
        // lifts it clear of the hair: the beret's band of 1.18 becomes 1.29, against a hair cap of
        // 1.12.
        mesh.Place = Matrix4x4.CreateTranslation(-middle) * Matrix4x4.CreateScale(1.09f) * Matrix4x4.CreateRotationZ(angle)
            * Matrix4x4.CreateTranslation(middle);
        // Whatever make draws takes this Place, so the feather leans with its hat. A piece that
        // sets Place itself would undo the tilt for the rest.
        make();
        mesh.Place = Matrix4x4.Identity;
    }

    /// <summary>A wide soft cap with a feather, for feasts.</summary>
    void Beret()
    {
        mesh.Loft(Slot.Cloth, 20, R(0, 0.6f, -0.08f, 1.1f, 1.1f), R(0, 0.72f, -0.1f, 1.5f, 1.46f), R(0, 0.95f, -0.12f, 1.58f, 1.52f),
            R(0, 1.3f, -0.14f, 1.3f, 1.26f), R(0, 1.48f, -0.16f, 0.7f, 0.7f), R(0, 1.5f, -0.16f, 0.01f, 0.01f));
        mesh.Loft(Slot.Trim, 18, R(0, 0.5f, -0.06f, 0.95f, 0.95f), R(0, 0.5f, -0.06f, 1.18f, 1.17f), R(0, 0.72f, -0.08f, 1.2f, 1.19f),
            R(0, 0.72f, -0.08f, 0.95f, 0.95f));
        Feather();
    }

    /// <summary>A hat against sun and rain, for the road.</summary>
    void Brim()
    {
        mesh.Loft(Slot.Cloth, 20, R(0, 0.5f, -0.05f, 0.9f, 0.9f), R(0, 0.5f, -0.05f, 1.95f, 1.8f), R(0, 0.6f, -0.05f, 1.98f, 1.83f),
            R(0, 0.66f, -0.05f, 1.16f, 1.16f), R(0, 1.3f, -0.08f, 1.06f, 1.08f),
            R(0, 1.52f, -0.08f, 0.78f, 0.84f), R(0, 1.5f, -0.08f, 0.01f, 0.01f));
        mesh.Loft(Slot.Accent, 18, R(0, 0.64f, -0.05f, 1, 1), R(0, 0.64f, -0.05f, 1.2f, 1.2f), R(0, 0.86f, -0.06f, 1.14f, 1.14f),
            R(0, 0.86f, -0.06f, 0.95f, 0.95f));
        Feather();
    }

    void Feather()
    {
        mesh.Ball(Slot.Glow, Bone.Head, P(0.95f, 0.72f, 0.72f), new Vector3(0.13f, 0.13f, 0.1f) * S, 0, 8);
        Spike(Slot.Accent, P(0.98f, 0.75f, 0.6f), P(1.5f, 1.75f, -1.5f), 0.27f, new(0.2f, 0.5f, 0), 8);
    }

    void Crown()
    {
        mesh.Loft(Slot.Trim, 18, R(0, 0.6f, -0.05f, 0.8f, 0.8f), R(0, 0.55f, -0.05f, 1.0f, 1.0f), R(0, 0.85f, -0.05f, 1.04f, 1.04f),
            R(0, 0.85f, -0.05f, 0.85f, 0.85f));
        for (var i = 0; i < 8; i++)
        {
            // Sine goes to x and cosine to z, so point 0 faces forward. Even points are taller,
            // 1.55 against 1.2, and carry a gem, which puts gems at the front, the back and both
            // sides.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8);
            Spike(Slot.Trim, P(sin * 0.95f, 0.75f, -0.05f + cos * 0.95f),
                P(sin * 1.12f, i % 2 == 0 ? 1.55f : 1.2f, -0.05f + cos * 1.12f), 0.17f);
            if (i % 2 == 0)
                mesh.Ball(Slot.Glow, Bone.Head, P(sin * 1.04f, 0.72f, -0.05f + cos * 1.04f), new Vector3(0.1f, 0.12f, 0.1f) * S, 0, 7);
        }
    }

    void Circlet()
    {
        mesh.Loft(Slot.Trim, 18, R(0, 0.42f, -0.06f, 0.95f, 0.95f), R(0, 0.42f, -0.06f, 1.14f, 1.12f), R(0, 0.56f, -0.06f, 1.13f, 1.11f),
            R(0, 0.56f, -0.06f, 0.9f, 0.9f));
        mesh.Ball(Slot.Glow, Bone.Head, P(0, 0.52f, 1.06f), new Vector3(0.13f, 0.17f, 0.09f) * S, 0, 8);
    }
}
