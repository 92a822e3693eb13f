namespace Crownmere;

/// <remarks>Places on the battlefield grid. A grid id of -1 means no cell.</remarks>
public static partial class GameObjectEx
{
    public static void SetPositionByGrid(this GameObject go, int x, int z) => go.Position = GridManager.instance.GetGridCenter(x, z);

    /// <summary>The centre of the cell in which a unit stands.</summary>
    public static Vector3 GetGridPosition(this GameObject go) => GridManager.instance.GetGridCenter(go.Position);

    /// <summary>The centre of the cell in which a unit stands, at height 0.</summary>
    public static Vector3 GetGridPositionXZ(this GameObject go) =>
        GridManager.instance.GetGridCenterXZ(GridManager.instance.GetGridID(go));

    public static int GetFrontGrid(this GameObject go, int d) => GridManager.instance.GetFrontGrid(go, d);

    public static int GetRearGrid(this GameObject go, int d) => GridManager.instance.GetRearGrid(go, d);

    public static Vector3? GetFrontGridPosition(this GameObject go, int d) => Center(go.GetFrontGrid(d));

    public static Vector3? GetRearGridPosition(this GameObject go, int d) => Center(go.GetRearGrid(d));

    /// <summary>Turns towards the ground under or above a point.</summary>
    public static void LookAtGroundPosition(this GameObject go, Vector3 pos)
    {
        if (!Maths.Near(pos, go.Position))
            go.SetForward(GlobalManager.OnGround(pos) - go.Position);
    }

    /// <summary>Lets an object and all on it be drawn over the rest of the scene, or within it again.</summary>
    public static void SetOverlay(this GameObject go, bool on) =>
        go.GetComponentsInChildren<SceneRenderer>(inactiveToo: true).ForEach(shown => shown.Overlay = on);

    static Vector3? Center(int grid_id) => grid_id == -1 ? null : GridManager.instance.GetGridCenter(grid_id);
}
