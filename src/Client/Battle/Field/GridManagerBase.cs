namespace Crownmere;

/// <summary>A cell of the battlefield: x counts across it, z along the way in which side A attacks.</summary>
public readonly record struct XGridPos(int x, int z);

/// <summary>Says how large the field of a scene is; sits on the scene's spawn point.</summary>
public sealed class GridSetting : Component
{
    public int m_fieldWidth = 5;

    public int m_fieldLength = 90;
}

/// <summary>
/// The cells that lie over a battle scene. A cell is named by its coordinates or by one number, the grid id. The grid
/// turns with the scene's spawn point about the origin of the world.
/// </summary>
public abstract class GridManagerBase : XSmartBehaviour
{
    public const float GRID_SIZE_X = 2.6f;
    public const float GRID_SIZE_Z = 1.6f;

    GameObject? m_spawnPoint;
    int m_minX, m_minZ, m_maxX, m_maxZ;

    public int fieldWidth { get; private set; } = 5;

    public int fieldLength { get; private set; } = 90;

    public Vector3 m_xdir { get; private set; }

    public Vector3 m_ydir { get; private set; }

    /// <summary>The way in which side A attacks.</summary>
    public Vector3 m_zdir { get; private set; }

    /// <summary>The column of the spawn point.</summary>
    public int m_refPosGX { get; private set; }

    /// <summary>The row of the spawn point, where the field begins.</summary>
    public int m_refPosGZ { get; private set; }

    /// <summary>The spawn point's place, in the middle of its cell.</summary>
    protected Vector3 RefPos { get; private set; }

    /// <summary>The spawn point itself.</summary>
    public GameObject? GetRefTransform() => m_spawnPoint.Alive();

    public int GetRefPosGX() => m_refPosGX;

    public int GetRefPosGZ() => m_refPosGZ;

    /// <summary>Lays the grid along a spawn point, which is levelled and moved to the middle of its cell.</summary>
    public void SetRefObject(GameObject sp)
    {
        m_spawnPoint = sp;
        sp.Rotation = Maths.Look(sp.Forward with { Y = 0 });
        (m_xdir, m_ydir, m_zdir) = (Vector3.Transform(Vector3.UnitX, sp.Rotation), Vector3.UnitY, sp.Forward);
        sp.Position = RefPos = GetGridCenter(sp.Position);
        GetGridXZ(RefPos, out var x, out var z);
        (m_refPosGX, m_refPosGZ) = (x, z);
        if (sp.GetComponent<GridSetting>() is { } setting)
            (fieldWidth, fieldLength) = (setting.m_fieldWidth, setting.m_fieldLength);

        m_minX = x - fieldWidth / 2;
        m_maxX = m_minX + fieldWidth;
        m_minZ = z;
        m_maxZ = z + fieldLength;
    }

    public void GetGridXZ(Vector3 pos, out int x, out int z)
    {
        x = (int)MathF.Floor(Along(pos, m_xdir) / GRID_SIZE_X);
        z = (int)MathF.Floor(Along(pos, m_zdir) / GRID_SIZE_Z);
    }

    public void GetGridXZ(GameObject go, out int x, out int z) => GetGridXZ(go.Position, out x, out z);

    public void GetGridXZ(int grid_id, out int x, out int z)
    {
        (x, z) = (Decode(grid_id & 0xFFFF), Decode(grid_id >> 16 & 0xFFFF));

        static int Decode(int half) => half <= short.MaxValue ? half : half - ushort.MaxValue;
    }

    /// <summary>Puts a cell into one number: z above, x below. A coordinate below 0 counts down from 65535, so -1 never arises.</summary>
    public int ComposeGridID(int x, int z)
    {
        return (Encode(z) << 16) + Encode(x);

        static int Encode(int c) => c >= 0 ? c : ushort.MaxValue + c;
    }

    public int GetGridID(Vector3 pos)
    {
        GetGridXZ(pos, out var x, out var z);
        return ComposeGridID(x, z);
    }

    public int GetGridID(GameObject go) => GetGridID(go.Position);

    public XGridPos GetGridPos(Vector3 pos)
    {
        GetGridXZ(pos, out var x, out var z);
        return new(x, z);
    }

    public XGridPos ToGridCoord(Vector3 pos) => GetGridPos(pos);

    public Vector3 GetGridCenter(int x, int z) => GlobalManager.OnGround(GetPoint(x, z, GRID_SIZE_X / 2, GRID_SIZE_Z / 2));

    public Vector3 GetGridCenter(int grid_id)
    {
        GetGridXZ(grid_id, out var x, out var z);
        return GetGridCenter(x, z);
    }

    public Vector3 GetGridCenter(Vector3 pos)
    {
        GetGridXZ(pos, out var x, out var z);
        return GetGridCenter(x, z);
    }

    public Vector3 ToWorldCoord(XGridPos pos) => GetGridCenter(pos.x, pos.z);

    /// <summary>The centre of a cell at height 0.</summary>
    public Vector3 GetGridCenterXZ(int grid_id)
    {
        GetGridXZ(grid_id, out var x, out var z);
        return GetPoint(x, z, GRID_SIZE_X / 2, GRID_SIZE_Z / 2);
    }

    public Vector3 GetGridLeftBottom(int grid_id)
    {
        GetGridXZ(grid_id, out var x, out var z);
        return GlobalManager.OnGround(GetPoint(x, z, 0, 0));
    }

    /// <summary>Whether a cell lies on the field. Both ends count, so there is a column and a row more than the size says.</summary>
    public bool IsGridNavigable(int x, int z) => m_minX <= x && x <= m_maxX && m_minZ <= z && z <= m_maxZ;

    public bool IsGridNavigable(int grid_id)
    {
        GetGridXZ(grid_id, out var x, out var z);
        return IsGridNavigable(x, z);
    }

    /// <summary>The centre of the field's cell that is nearest to a point.</summary>
    public Vector3 ClipPositionInGrid(Vector3 pos)
    {
        GetGridXZ(pos, out var x, out var z);
        return GetGridCenter(Math.Clamp(x, m_minX, m_maxX), Math.Clamp(z, m_minZ, m_maxZ));
    }

    // Written out, since the library adds in an order that depends on the processor.
    static float Along(Vector3 pos, Vector3 direction) => pos.X * direction.X + pos.Y * direction.Y + pos.Z * direction.Z;

    Vector3 GetPoint(int x, int z, float right, float ahead)
    {
        var point = (x * GRID_SIZE_X + right) * m_xdir + (z * GRID_SIZE_Z + ahead) * m_zdir;
        return point with { Y = 0 };
    }
}
