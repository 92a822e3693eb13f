namespace Crownmere;

/// <summary>A square of the city's land. The map moves it to where the player looks and gives it another picture.</summary>
public sealed class SceneBlock : Component
{
    public const int BLOCK_WIDTH = 512, BLOCK_HEIGHT = 512;

    /// <summary>
    /// The strip at the lower end of the map that never comes into view. It is narrow enough to lift the last fields above the
    /// main screen's bar.
    /// </summary>
    public const int BLOCK_BLACK_BORDER_HEIGHT = 200;

    public int x { get; private set; }

    public int y { get; private set; }

    public void SetPos(int column, int row)
    {
        (x, y) = (column, row);
        gameObject.LocalPosition = XMainCityMap.GridToLocalPos(column, row);
    }

    public bool IsVisible(int minX, int maxX, int minY, int maxY) => x >= minX && x <= maxX && y >= minY && y <= maxY;
}
