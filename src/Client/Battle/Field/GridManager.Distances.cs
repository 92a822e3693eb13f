namespace Crownmere;

/// <remarks>Distances and directions. Distances are counted in cells unless they say otherwise.</remarks>
public sealed partial class GridManager
{
    public int GetGridDistanceSquare(int x1, int z1, int x2, int z2) => (x1 - x2) * (x1 - x2) + (z1 - z2) * (z1 - z2);

    public int GetGridDistanceSquare(int g1, int g2)
    {
        GetGridXZ(g1, out var x1, out var z1);
        GetGridXZ(g2, out var x2, out var z2);
        return GetGridDistanceSquare(x1, z1, x2, z2);
    }

    public int GetGridDistanceSquare(Vector3 pos1, Vector3 pos2) => GetGridDistanceSquare(GetGridID(pos1), GetGridID(pos2));

    public int GetGridDistance(int x1, int z1, int x2, int z2) => (int)MathF.Sqrt(GetGridDistanceSquare(x1, z1, x2, z2));

    public int GetGridDistance(int g1, int g2) => (int)MathF.Sqrt(GetGridDistanceSquare(g1, g2));

    public int GetGridDistance(Vector3 pos1, Vector3 pos2) => (int)MathF.Sqrt(GetGridDistanceSquare(pos1, pos2));

    /// <summary>Rows between two places.</summary>
    public int GetGridZDistance(Vector3 pos1, Vector3 pos2) => Math.Abs(GetGridPos(pos1).z - GetGridPos(pos2).z);

    /// <summary>The square of the level distance in the world.</summary>
    public float SqrDistanceXZ(Vector3 p1, Vector3 p2) => Vector2.DistanceSquared(new(p1.X, p1.Z), new(p2.X, p2.Z));

    public float DistanceXZ(Vector3 p1, Vector3 p2) => MathF.Sqrt(SqrDistanceXZ(p1, p2));

    public Vector3 GetForwardDirection() => m_zdir;

    public Vector3 GetRightDirection() => m_xdir;

    public Vector3 GetUpDirection() => m_ydir;

    /// <summary>The way in which a unit's side attacks.</summary>
    public Vector3 GetForwardDirection(GameObject go) => go.IsMainPlayerHero() ? m_zdir : -m_zdir;

    public Vector3 GetRightDirection(GameObject go) => go.IsMainPlayerHero() ? m_xdir : -m_xdir;

    /// <summary>1 for a unit that faces in side A's way, else -1.</summary>
    public int GetDirZFactor(GameObject hero) => Vector3.Dot(hero.Forward, m_zdir) > 0 ? 1 : -1;

    public int GetForwardFactor(GameObject hero) => GetDirZFactor(hero);

    /// <summary>Where the scene's spawn point stands.</summary>
    public Vector3 GetRefPos() => RefPos;
}
