using ZemPb3;

namespace Crownmere.Server;

/// <summary>A feature that puts something on the world map. Any action group may; they are found by themselves.</summary>
public interface IMapCells
{
    /// <summary>What it has in a part of the map, as clients are told.</summary>
    IEnumerable<MapCellData> In(Kingdom kingdom, MapView area);

    /// <summary>More about one of its cells, for a player who taps it.</summary>
    void Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail) { }

    /// <summary>What only this player sees of a cell that he taps.</summary>
    /// <returns>The army there that he is told of; "" for none.</returns>
    string Describe(Player player, MapCellData cell, ACK_MAP_GRID_DETAIL detail) => cell.MarchId;

    /// <summary>Who receives armies at one of its cells; null where nobody has anything to do.</summary>
    ITarget? Target(MapCellData cell) => this as ITarget;
}
