namespace Crownmere.Engine.Figures;

/// <summary>Something that stands around, with the seed of its chance shapes.</summary>
public readonly record struct PlacedProp(Prop Prop, int Seed, Matrix4x4 Stand);

/// <summary>
/// All that stands around in a scene and never moves. It becomes one mesh, so fill it before it is first shown; scenes that show the
/// same place share it.
/// </summary>
public sealed class Scenery(SKColor leaves)
{
    readonly List<PlacedProp> m_props = [];

    /// <summary>Where flames burn.</summary>
    public IEnumerable<Vector3> Fires =>
        m_props.Where(prop => prop.Prop == Prop.Brazier).Select(prop => Vector3.Transform(Vector3.UnitY * 1.1f, prop.Stand));

    /// <summary>One set of colours for all: palms, leaves in the colour of the grass, banners of both armies.</summary>
    public FigureRow Row => new("scenery", Body.Object, new(Palette.Forest.Mix(Palette.Leaf, 0.5f), leaves, Palette.Crimson, Dyes.Royal, Palette.Slate, Dyes.Orange));

    /// <summary>The surroundings of a battle. They are alike on all sides, because the camera turns.</summary>
    /// <param name="theme">Its colours and its floor.</param>
    /// <param name="clear">Radius of what stays free, where that is more than the floor.</param>
    public static Scenery Arena(Theme theme, float clear = 7.3f)
    {
        const int trees = 36;
        var more = Math.Max(theme.Stones, clear) - 7.3f;                               // larger floors push everything outwards
        var scenery = new Scenery(theme.Grass);
        var random = new Random(theme.Seed);
        var (tree, pine) = theme.IsDry ? (Prop.Palm, Prop.Cactus) : (Prop.Tree, Prop.Pine);
        // Before the player's last row, at 0 degrees, nothing high may stand.
        for (var i = 0; i < trees; i++)
            scenery.AddAround(i == 0 || i % 5 == 4 ? Prop.Bush : i % 5 < 2 ? pine : tree, i * 137.5f + random.Next(-6, 7),
                more + 10.6f + 6.5f * i / trees, 1 + 0.1f * random.Next(5), i % 3);
        if (theme.Around == Surroundings.Wild)
            for (var i = 0; i < 12; i++)
                scenery.AddAround(i % 3 == 0 ? Prop.Stump : i % 3 == 1 ? pine : Prop.Rock, i * 30 + 14, more + 8.4f, 1.1f, i);
        else if (theme.Around == Surroundings.Ruins)
            for (var i = 0; i < 14; i++)
                scenery.AddAround(i % 5 == 4 || i is 0 or 13 ? Prop.Rock : Prop.Pillar, i * 25.7f + 13, more + 8, 1 + 0.25f * (i % 3), i);
        else
            for (var i = 0; i < 8; i++)
                scenery.AddAround(i == 0 ? Prop.Rock : i % 2 == 0 ? Prop.Pillar : Prop.Brazier, i * 45 + 22, more + 8, 1, i);
        for (var i = 0; i < 14; i++)
            scenery.AddAround(i % 3 == 0 ? Prop.Rock : Prop.Bush, i * 25.7f + 9, more + 8.9f + i % 2 * 0.7f, 0.7f + 0.1f * (i % 4), i % 4);
        for (var i = 0; i < 40; i++) scenery.AddAround(Prop.Tuft, i * 137.5f, more + 7.8f + i * 0.07f, 1.2f, i % 4);
        if (theme.Around != Surroundings.Wild) scenery.Add(Prop.Gate, 0, -9.2f - more, 0, 1.1f);
        if (theme.Around != Surroundings.Arena) return scenery;
        // The last rows of both sides stand between them.
        foreach (var side in Rig.Sides)
        {
            scenery.Add(Prop.Banner, side * 5.4f, -7.2f - more);
            scenery.Add(Prop.Banner, side * 5.4f, 7.2f + more, 180, seed: 2);
        }
        return scenery;
    }

    public void Add(Prop prop, float x, float z, float turn = 0, float scale = 1, int seed = 1) =>
        m_props.Add(new(prop, seed,
            Matrix4x4.CreateScale(scale) * Matrix4x4.CreateRotationY(turn * MathF.PI / 180) * Matrix4x4.CreateTranslation(x, 0, z)));

    public FigureMesh MakeMesh()
    {
        var mesh = new MeshMaker(0.7f);
        foreach (var (prop, seed, stand) in m_props)
        {
            mesh.Stand = stand;
            PropBuilder.Make(mesh, prop, seed);
            mesh.Seal();
        }
        return mesh.Build();
    }

    void AddAround(Prop prop, float angle, float far, float scale, int seed)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        Add(prop, sin * far, cos * far, angle + 180, scale, seed);
    }
}
