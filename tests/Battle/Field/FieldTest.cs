namespace Crownmere.Tests;

/// <summary>An empty battlefield: flat ground, and a spawn point in the cell (0, 0).</summary>
public abstract class FieldTest : CoreTest
{
    protected FieldTest()
    {
        Grid = Root.AddComponent<GridManager>();
        new GameObject("Ground") { Layer = Layers.Find("Terrain") }.AddComponent<RayTarget>();
        SpawnPoint = new GameObject("HeroSpawnPoint") { Position = new(0.5f, 3, 0.5f) };
        Grid.Reset();
    }

    protected GridManager Grid { get; }

    protected GameObject SpawnPoint { get; }

    /// <summary>Something that stands in a cell and looks along the field.</summary>
    protected GameObject Put(int x, int z)
    {
        var unit = new GameObject($"unit {x} {z}");
        unit.AddComponent<EventController>();
        unit.AddComponent<PropController>().SetInt("init_x", x, false);
        unit.SetPositionByGrid(x, z);
        Grid.SetStandPos(unit);
        return unit;
    }
}
