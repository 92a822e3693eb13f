namespace Crownmere;

/// <remarks>
/// The outline of a building that an alliance wants to set up. It stays in the middle of the view while the map moves below it.
/// </remarks>
public sealed partial class XMapScroller
{
    /// <summary>How far the map draws back to show the land of a building.</summary>
    static readonly Dictionary<MAP_TP, float> s_overviews = new()
    {
        [MAP_TP.RES] = .5f, [MAP_TP.GUILD_FLAG] = .5f, [MAP_TP.GUILD_BASE] = .35f,
    };

    Template build_element = null!;
    XMapBuild? m_build;

    /// <summary>The cell on which the building would stand.</summary>
    public (int X, int Y) union_building_pos { get; private set; }

    /// <summary>How many rows below the middle that is.</summary>
    public int diffuse { get; private set; } = -2;

    /// <summary>Lets the player choose a place, beginning near a cell.</summary>
    /// <param name="x">The cell, which comes to the middle.</param>
    /// <param name="y">The cell.</param>
    /// <param name="type">What is built.</param>
    /// <param name="id">What it yields, for mines.</param>
    /// <param name="diffuse">How many rows below the middle the building stands.</param>
    public void ShowBuildRect(int x, int y, MAP_TP type, ResType id, int diffuse)
    {
        this.diffuse = diffuse;
        m_build ??= build_element.Build(gameObject).GetComponent<XMapBuild>()!;
        m_build.Info(type, id);
        if (s_overviews.TryGetValue(type, out var scale))
            ScaleTo(scale);
        var place = MapMgr.instance.MapItemWorldCoordToLocalPos(x, y);
        SetMapCenterMoveTo(-place.X, -place.Y, true);
        SetUnionBuildingPos(x, y);
    }

    public void CloseBuildRect()
    {
        m_build?.gameObject.Destroy();
        m_build = null;
    }

    /// <summary>Moves the outline, and tells all who wait for the choice.</summary>
    void SetUnionBuildingPos(int x, int y)
    {
        union_building_pos = (x, y + diffuse);
        m_build!.gameObject.LocalPosition = new(MapMgr.instance.MapItemWorldCoordToLocalPos(x, y + diffuse), 0);
        PlayerEvents.FireEvent(XMapBuild.Moved, JsonTree.Create("pos", new Vector2(x, y + diffuse)));
    }
}
