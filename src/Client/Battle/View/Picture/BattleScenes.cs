using Crownmere.Engine.Figures;

namespace Crownmere;

/// <summary>
/// The battlefields by the names of their scenes: "jingjichang" is the arena, the levels' maps are the others. Two sides line up on a
/// field of 5 x 14 cells, three rows apart.
/// </summary>
sealed class BattleScenes : IBuiltIns
{
    const string Preview = "skillpreview", Riddles = "ruins";

    const float HeroRow = -6.5f, OpponentRow = 6.5f;
    const int Columns = 4, Rows = 13;

    /// <summary>Radius of the stone floor: all cells lie on it but the corners.</summary>
    const float Floor = 9.6f;

    static readonly (string Name, Theme Theme)[] s_fields =
    [
        ("jingjichang", Theme.Meadow with { Stones = Floor }), (Preview, Theme.Meadow with { Stones = 0 }),
        ("meadow", Theme.Meadow with { Stones = Floor }), ("glade", Theme.Glade), ("autumn", Theme.Autumn with { Stones = Floor }),
        ("ruins", Theme.Ruins with { Stones = Floor }), ("dunes", Theme.Desert with { Stones = 0, Around = Surroundings.Wild }),
        ("frozenwood", Theme.Snow with { Stones = 0, Around = Surroundings.Wild }),
        ("snowfield", Theme.Snow with { Stones = Floor }),
        ("desert", Theme.Desert with { Stones = Floor }), ("underworld", Theme.Underworld with { Stones = Floor }),
    ];

    public void Add()
    {
        foreach (var (name, theme) in s_fields)
            BuiltIn.Add<Scene>(name, () => new(() => Build(name, theme)));
    }

    /// <summary>What a field looks like, by its name.</summary>
    public static Theme ThemeOf(string field) => Array.Find(s_fields, known => known.Name == field).Theme;

    /// <summary>The ground and the places where the sides begin, without a picture.</summary>
    public static GameObject BuildField()
    {
        var field = new GameObject("Battlefield") { Layer = Layers.Find("Terrain") };
        field.AddComponent<RayTarget>();
        var hero = Place("HeroSpawnPoint", HeroRow, 0);
        var cells = hero.AddComponent<GridSetting>();
        (cells.m_fieldWidth, cells.m_fieldLength) = (Columns, Rows);
        Place("OpponentSpawnPoint", OpponentRow, 180);
        return field;

        static GameObject Place(string name, float row, float turn) => new(name)
        {
            Position = new(GridManagerBase.GRID_SIZE_X / 2, 0, row * GridManagerBase.GRID_SIZE_Z), LocalAngles = new(0, turn, 0),
        };
    }

    static void Build(string name, Theme theme)
    {
        var picture = BuildField().AddComponent<BattlePicture>();
        (picture.Theme, picture.Scenery) = (theme, Scenery.Arena(theme, Floor));
        if (name == Riddles)
            RiddleGate.Build();
    }
}
