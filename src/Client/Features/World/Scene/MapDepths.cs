namespace Crownmere;

/// <summary>What lies in front of what on the world map, as depths of widgets. Things further down cover those above them.</summary>
static class MapDepths
{
    /// <summary>The meadow, what covers it, the borders of territories, and the mark on the cell that was tapped.</summary>
    public const int Meadow = 0, Ground = 1, Border = 2, Touched = 10;

    /// <summary>Trees and peaks: the first row's depth.</summary>
    public const int Growth = 100;

    /// <summary>The ways of marches lead over the woods, but behind all that stands there; armies pass before it, below its signs.</summary>
    public const int Ways = 1_400, Armies = 21_000;

    /// <summary>All that stands on the map: the first row's depth, and the room for the parts of one thing.</summary>
    public const int Things = 1_500, Row = 16;

    /// <summary>Layouts put signs, names and bookmark flags so far above the things they belong to.</summary>
    public const int Signs = 20_000;

    public const int Clouds = 50_000, Arrow = 60_000;

    public static int OfRow(int y) => Things + y * Row;
}
