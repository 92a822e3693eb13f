namespace Crownmere.Server;

/// <summary>One of the world's kingdoms: what players have changed on its map. All else follows from its land and the time.</summary>
public sealed class Kingdom : Record
{
    /// <summary>The buildings of alliances, by the keys of their cells: "gid", "buildId" and "time", when each was set up.</summary>
    public JsonTree Buildings => State.GetSubJsonTree("buildings")!;

    /// <summary>Who holds each wonder: "gid", and "open" for a check point that was opened before its time.</summary>
    public JsonTree Wonders => State.GetSubJsonTree("wonders")!;

    /// <summary>What was taken from fields, monsters and lairs, by the keys of their cells.</summary>
    public JsonTree Wilds => State.GetSubJsonTree("wilds")!;

    public int Number => int.Parse(Id);
}

/// <summary>A part of a kingdom's map, around a cell.</summary>
public readonly record struct MapView(int K, int X, int Y, int Width, int Height)
{
    public bool Has(int x, int y) => Math.Abs(x - X) <= Width && Math.Abs(y - Y) <= Height;

    /// <summary>Whether it holds a building or some of the land around it. A single cell holds only what stands there.</summary>
    public bool Reaches(int x, int y, int size) =>
        (Width == 0 ? this : this with { Width = Width + 2 * size, Height = Height + 2 * size }).Has(x, y);
}
