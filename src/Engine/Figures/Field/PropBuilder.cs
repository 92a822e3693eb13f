/*
 * Builds the static props of a scene from lofted rings, balls and facets, written into a MeshMaker
 * that the caller owns. Make is the way in: it seeds one Random, and the shape methods draw their
 * variations from it in turn, so a seed repeats its shape as long as the number and order of draws
 * stay the same. Shapes are modelled upright around the origin; Scenery sets the mesh's Stand
 * before each call and seals the mesh after it.
 */
namespace Crownmere.Engine.Figures;

public enum Prop { Rock, Tree, Pine, Pillar, Stump, Banner, Brazier, Tuft, Bush, Gate, Stand, Palm, Cactus }

/// <summary>Things that stand around, made like the figures: same shapes, same colour slots.</summary>
sealed partial class PropBuilder(MeshMaker mesh, Random random)
{
    /// <summary>What is green in the sand, too.</summary>
    const Slot Evergreen = Slot.Skin;

    /// <summary>
    /// The switch has no default, so a new Prop without a case here adds nothing to the mesh and
    /// raises no error. Bush and banner also get the bare seed, because it picks a variant and not
    /// only chance offsets.
    /// </summary>
    public static void Make(MeshMaker mesh, Prop prop, int seed)
    {
        var make = new PropBuilder(mesh, new(seed));
        switch (prop)
        {
            case Prop.Tree: make.MakeTree(); break;
            case Prop.Pine: make.MakePine(); break;
            case Prop.Palm: make.MakePalm(); break;
            case Prop.Cactus: make.MakeCactus(); break;
            case Prop.Bush: make.MakeBush(seed); break;
            case Prop.Tuft: make.MakeTuft(); break;
            case Prop.Rock: make.MakeRock(); break;
            case Prop.Stump: make.MakeStump(); break;
            case Prop.Pillar: make.MakePillar(); break;
            case Prop.Banner: make.MakeBanner(seed); break;
            case Prop.Brazier: make.MakeBrazier(); break;
            case Prop.Gate: make.MakeGate(); break;
            case Prop.Stand: make.MakeStand(); break;
        }
    }

    static Ring R(float x, float y, float z, float wide, float deep, float square = 0) => new(x, y, z, wide, deep, Bone.Root, square);

    /// <summary>
    /// NextSingle stays below 1, so low can occur and high is only the limit. Each call moves the
    /// shared Random on, so an extra draw changes all later ones of the same prop.
    /// </summary>
    float Next(float low, float high) => low + (high - low) * random.NextSingle();

    void MakeTree()
    {
        mesh.Loft(Slot.Wood, 8, R(0, -0.1f, 0, 0.34f, 0.34f), R(0.03f, 0.25f, 0, 0.2f, 0.2f),
            R(0.1f, 1.1f, 0, 0.15f, 0.15f), R(0, 2.0f, 0, 0.1f, 0.1f));
        ReadOnlySpan<(float X, float Y, float Z, float Radius)> crowns =
        [
            (0, 2.3f, 0, 0.95f), (-0.75f, 1.95f, 0.25f, 0.62f), (0.72f, 2.05f, 0.15f, 0.66f), (0.1f, 2.0f, 0.7f, 0.62f),
            (-0.1f, 2.95f, 0.05f, 0.66f),
        ];
        foreach (var (x, y, z, r) in crowns)
            mesh.Ball(Slot.Leaf, Bone.Root, new(x + Next(-0.1f, 0.1f), y, z), new(r, r * 0.82f, r), 0.12f, 9);
    }

    void MakePine()
    {
        mesh.Loft(Slot.Wood, 7, R(0, -0.1f, 0, 0.2f, 0.2f), R(0, 0.8f, 0, 0.13f, 0.13f));
        for (var i = 0; i < 4; i++)
        {
            // Tiers rise by 0.62 but are 0.95 high, so each hides the tip of the one below: the
            // first spans 0.55 to 1.5, the last 2.41 to 3.36, while the radius shrinks from 0.95
            // to 0.35.
            float y = 0.55f + i * 0.62f, r = 0.95f - i * 0.2f;
            mesh.Loft(Slot.Leaf, 9, R(0, y + 0.06f, 0, r * 0.4f, r * 0.4f), R(0, y, 0, r, r),
                R(0, y + 0.35f, 0, r * 0.6f, r * 0.6f), R(0, y + 0.95f, 0, 0.03f, 0.03f));
        }
    }

    void MakePalm()
    {
        // Drawn once and used for trunk, leaves and fruit alike, or the crown would not sit on the
        // trunk's top at height 2.7.
        var lean = Next(0.3f, 0.6f);
        mesh.Loft(Slot.Wood, 8, R(0, -0.1f, 0, 0.26f, 0.26f), R(lean * 0.15f, 0.5f, 0, 0.17f, 0.17f),
            R(lean * 0.5f, 1.6f, 0, 0.13f, 0.13f), R(lean, 2.7f, 0, 0.12f, 0.12f));
        for (var i = 0; i < 8; i++)
        {
            // Leaves are 0.785 radians apart and each strays by 0.2 at most, so neighbours keep at
            // least 0.385 between them.
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 8 + Next(-0.2f, 0.2f));
            Ring Leaf(float far, float high, float wide) => R(lean + sin * far, 2.7f + high, cos * far, wide, 0.05f);
            mesh.Loft(Evergreen, 6, Leaf(0, 0, 0.08f), Leaf(0.45f, 0.3f, 0.24f), Leaf(0.95f, 0.2f, 0.26f), Leaf(1.35f, -0.25f, 0.16f),
                Leaf(1.5f, -0.65f, 0.01f));
        }
        foreach (var side in Rig.Sides)
            mesh.Ball(Slot.Accent, Bone.Root, new(lean + side * 0.14f, 2.58f, 0.14f), new(0.12f, 0.13f, 0.12f), 0, 7);
    }

    void MakeCactus()
    {
        mesh.Loft(Evergreen, 9, R(0, -0.1f, 0, 0.26f, 0.26f), R(0, 0.7f, 0, 0.3f, 0.3f), R(0, 1.9f, 0, 0.26f, 0.26f),
            R(0, 2.15f, 0, 0.14f, 0.14f), R(0, 2.2f, 0, 0.01f, 0.01f));
        foreach (var side in Rig.Sides)
        {
            // High is at least 0.5 above low, which keeps the ring at low + 0.25 beneath the one
            // at high and the arm from folding back.
            float low = Next(0.7f, 1.2f), high = low + Next(0.5f, 0.8f);
            mesh.Loft(Evergreen, 8, R(side * 0.1f, low, 0, 0.15f, 0.15f), R(side * 0.5f, low + 0.05f, 0, 0.16f, 0.16f),
                R(side * 0.64f, low + 0.25f, 0, 0.16f, 0.16f), R(side * 0.64f, high, 0, 0.13f, 0.13f),
                R(side * 0.64f, high + 0.12f, 0, 0.01f, 0.01f));
        }
    }

    void MakeBush(int seed)
    {
        ReadOnlySpan<(float X, float Z, float Radius)> heaps =
            [(0, 0, 0.55f), (-0.5f, 0.1f, 0.4f), (0.48f, 0.12f, 0.42f), (0.05f, 0.42f, 0.36f)];
        foreach (var (x, z, r) in heaps)
            mesh.Ball(Slot.Leaf, Bone.Root, new(x, r * 0.55f, z), new(r, r * 0.8f, r), 0.1f, 8);
        // The parity test sits in the loop condition, so an odd seed ends the loop before the
        // first draw.
        for (var i = 0; seed % 2 == 0 && i < 7; i++)           // berries
            mesh.Ball(Slot.Accent, Bone.Root, new(Next(-0.6f, 0.6f), Next(0.4f, 0.75f), Next(0.25f, 0.6f)), new(0.06f, 0.06f, 0.06f), 0, 5);
    }

    void MakeTuft()
    {
        for (var i = 0; i < 7; i++)
        {
            float a = Next(0, 6.28f), lean = Next(0.08f, 0.26f), x = MathF.Cos(a), z = MathF.Sin(a), h = Next(0.2f, 0.42f);
            mesh.Facets(Slot.Leaf, 4, R(x * 0.05f, -0.03f, z * 0.05f, 0.035f, 0.02f),
                R(x * lean * 0.6f, h * 0.6f, z * lean * 0.6f, 0.03f, 0.015f),
                R(x * lean * 1.3f, h, z * lean * 1.3f, 0.002f, 0.002f));
        }
    }

    void MakeRock()
    {
        for (var i = 0; i < 3; i++)
        {
            float x = i * 0.42f - 0.3f, z = Next(-0.2f, 0.2f), r = Next(0.28f, 0.5f) * (i == 0 ? 1.35f : 0.85f),
                h = r * Next(1.1f, 1.7f);
            mesh.Facets(Slot.Stone, 7, R(x, -0.1f, z, r * 1.05f, r), R(x + 0.02f, h * 0.4f, z, r, r * 0.95f),
                R(x - 0.05f, h * 0.85f, z - 0.04f, r * 0.66f, r * 0.6f), R(x - 0.06f, h, z - 0.05f, r * 0.3f, r * 0.26f));
            // The cap starts just below the stone's upper ring and is a little wider, 0.7 r
            // against 0.66 r, and so encloses the top instead of cutting into it.
            mesh.Facets(Slot.Leaf, 7, R(x - 0.05f, h * 0.82f, z - 0.04f, r * 0.7f, r * 0.64f),
                R(x - 0.06f, h * 1.02f, z - 0.05f, r * 0.4f, r * 0.36f), R(x - 0.06f, h * 1.05f, z - 0.05f, 0.01f, 0.01f));
        }
    }

    void MakeStump()
    {
        // The last two rings share the height 0.42 and differ only in width, which makes a flat
        // rim around the cut face.
        mesh.Loft(Slot.Wood, 9, R(0, -0.1f, 0, 0.42f, 0.4f), R(0, 0.15f, 0, 0.3f, 0.29f), R(0, 0.42f, 0, 0.27f, 0.26f),
            R(0, 0.42f, 0, 0.25f, 0.24f));
        mesh.Loft(Slot.Bone, 9, R(0, 0.4f, 0, 0.23f, 0.22f), R(0, 0.43f, 0, 0.22f, 0.21f));
    }
}
