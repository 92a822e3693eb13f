namespace Crownmere;

/// <remarks>Choosing a place for a building of the player's alliance.</remarks>
public sealed partial class UIWorldMap
{
    /// <summary>The building begins so many rows above the cell, where no finger covers it.</summary>
    const int AboveFinger = -2;

    /// <summary>Shows the outline of a building: "type" and, for mines, what it yields as "id".</summary>
    public void ShowBuildRect(JsonTree ps) =>
        m_mapScoller.ShowBuildRect(ps.GetInt("x"), ps.GetInt("y"), ps.GetEnum<MAP_TP>("type"), ps.GetEnum<ResType>("id"), AboveFinger);

    /// <summary>Lets the player choose where to build near a cell, or ends the choice.</summary>
    /// <param name="buildId">A row of "union_build"; "" for nothing any more.</param>
    /// <param name="xx">The cell.</param>
    /// <param name="yy">The cell.</param>
    /// <param name="diffuse">How many rows below it the building begins.</param>
    void OpenUnionBuildingView(string buildId, int xx, int yy, int diffuse = AboveFinger)
    {
        if (ConfigManager.GetConfig("union_build", buildId) is not { } row)
        {
            UITerritoryBuilding.CloseView();
            return;
        }
        UITerritoryBuilding.Show(buildId, xx, yy + diffuse);
        m_mapScoller.ShowBuildRect(xx, yy, row.GetEnum<MAP_TP>("map_type"), row.GetEnum<ResType>("p_type"), diffuse);
        TouchTipHide();
    }
}
