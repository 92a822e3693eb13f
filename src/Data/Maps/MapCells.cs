using System.Numerics;

namespace Crownmere;

/// <summary>
/// The cells of the world maps. They are diamonds in staggered rows: y counts the rows, x half cells, so x + y is always even. Neighbours
/// that share an edge lie one further in both.
/// </summary>
public static class MapCells
{
    /// <summary>Who lives less than so far from the leader of his alliance lives among his allies.</summary>
    const int Village = 50;

    const int Bits = 20;
    const ulong Mask = (1 << Bits) - 1;

    public static ulong Key(int k, int x, int y) => ((ulong)k << (2 * Bits)) + ((ulong)x << Bits) + (ulong)y;

    public static (int K, int X, int Y) Place(ulong key) => ((int)(key >> (2 * Bits) & Mask), (int)(key >> Bits & Mask), (int)(key & Mask));

    /// <summary>Whether a city stands among those of an alliance, by the place of its leader.</summary>
    public static bool IsAmongAllies((int X, int Y) city, (int X, int Y) leader) =>
        Vector2.Distance(new(city.X, city.Y), new(leader.X, leader.Y)) < Village;

    /// <summary>
    /// The cells that a building covers or claims: (2 * size + 1) in each direction. They come in rings from the centre outwards.
    /// </summary>
    public static IEnumerable<(int X, int Y)> Footprint(int x, int y, int size)
    {
        for (var ring = 0; ring <= size; ring++)
            foreach (var cell in Ring(x, y, ring))
                yield return cell;
    }

    /// <summary>The cells that lie so many steps from the centre, from the left corner to the right one.</summary>
    public static IEnumerable<(int X, int Y)> Ring(int x, int y, int ring)
    {
        for (var dx = -2 * ring; dx <= 2 * ring; dx++)
        {
            var dy = 2 * ring - Math.Abs(dx);
            yield return (x + dx, y + dy);
            if (dy > 0)
                yield return (x + dx, y - dy);
        }
    }
}
