using Crownmere.Engine.Figures;

namespace Crownmere;

/// <remarks>Directions on the battlefield and what lies under a point or a ray.</remarks>
public sealed partial class GlobalManager
{
    static readonly int s_terrain = Layers.Find(TAG_TERRAIN);

    /// <summary>The way in which side A attacks.</summary>
    public static Vector3 GetAttackDirection() => GridManager.instance.m_zdir;

    public static Vector3 GetRightDirection() => GridManager.instance.m_xdir;

    public static Vector3 GetUpDirection() => GridManager.instance.m_ydir;

    /// <summary>The way in which a unit faces, along the field.</summary>
    public static Vector3 GetAttackDirection(GameObject go) => Along(IsPositiveAttackDirection(go));

    /// <summary>The way from an attacker's row to another; in the same row the way of his camp.</summary>
    public static Vector3 GetAttackDirection(Vector3 attackerPos, Vector3 refPos, string attackerCamp)
    {
        var rows = GridManager.instance.GetGridPos(refPos).z - GridManager.instance.GetGridPos(attackerPos).z;
        return rows == 0 ? GetCampAttackDirection(attackerCamp) : Along(rows > 0);
    }

    public static bool IsPositiveAttackDirection(GameObject hero) => GridManager.instance.GetDirZFactor(hero) > 0;

    public static Vector3 GetCampAttackDirection(string camp) => Along(GetCampAttackDirFactor(camp) > 0);

    public static Vector3 GetCampAttackDirection(GameObject go) => Along(GetCampAttackDirFactor(go) > 0);

    /// <summary>1 for side A, -1 for side B.</summary>
    public static int GetCampAttackDirFactor(string camp) => camp == currentBattleState?.aPlayerCamp ? 1 : -1;

    public static int GetCampAttackDirFactor(GameObject go) => GetCampAttackDirFactor(go.GetPropController().GetString("camp"));

    /// <summary>Whether an enemy stands behind a unit.</summary>
    public static bool IsInMyRearArea(GameObject go, GameObject enemy) =>
        Vector3.Dot(GetAttackDirection(go), enemy.Position - go.Position) < 0;

    /// <summary>The place of the scene's spawn point.</summary>
    public static Vector3 GetMidLineOrigin() => GridManager.instance.GetRefPos();

    public static GameObject? RaycastLogicObject(SceneRay ray, out Vector3 hit) =>
        RayTarget.Find(Layers.Find(TAG_LOGIC_OBJECT), ray, out hit);

    public static GameObject? RaycastTerrain(SceneRay ray, out Vector3 hit) => RayTarget.Find(s_terrain, ray, out hit);

    /// <summary>The nearest object of a layer that a ray meets. Only objects with a <see cref="RayTarget"/> can be met.</summary>
    public static GameObject? Raycast(string layer_name, SceneRay ray, out Vector3 hit) =>
        RayTarget.Find(Layers.Find(layer_name), ray, out hit);

    /// <summary>What the main camera shows under the finger.</summary>
    public static GameObject? RaycastByScreenPos(string layer_name)
    {
        var (from, way) = mainCamera.Ray(new(Touches.Current.Position, 0));
        return Raycast(layer_name, new(from, way), out _);
    }

    /// <summary>The height at which things stand on the ground; 0 where there is none.</summary>
    public static float GetHeight(float x, float z) =>
        RaycastTerrain(new(new(x, 100, z), -Vector3.UnitY), out var hit) is null ? 0 : hit.Y + 0.01f;

    /// <summary>The point of the ground below or above a place.</summary>
    public static Vector3 OnGround(Vector3 place) => place with { Y = GetHeight(place.X, place.Z) };

    /// <summary>The place in pixels where the only finger, or else the mouse, went down in this frame.</summary>
    public static bool GetSingleTouch(out Vector3 pos)
    {
        const int Mouse = 0;
        var fingers = Touches.All.Where(t => t.Id != Mouse && t.IsDown).ToList();
        var touch = fingers.Count == 1 ? fingers[0] : Touches.All.FirstOrDefault(t => t.Id == Mouse && t.IsDown);
        var isNew = touch?.DownFrame == Time.Frame;
        pos = isNew ? new(touch!.Position, 0) : Vector3.Zero;
        return isNew;
    }

    static Vector3 Along(bool positive) => positive ? GridManager.instance.m_zdir : -GridManager.instance.m_zdir;
}
