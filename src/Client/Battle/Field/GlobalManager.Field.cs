using Crownmere.Engine.Figures;

namespace Crownmere;

/// <remarks>Directions on the battlefield and what lies under a point or a ray.</remarks>
public sealed partial class GlobalManager
{
    static readonly int s_terrain = Layers.Find("Terrain");

    /// <summary>The way in which side A attacks.</summary>
    public static Vector3 GetAttackDirection() => throw new NotImplementedException();

    public static Vector3 GetRightDirection() => throw new NotImplementedException();

    public static Vector3 GetUpDirection() => throw new NotImplementedException();

    /// <summary>The way in which a unit faces, along the field.</summary>
    public static Vector3 GetAttackDirection(GameObject go) => throw new NotImplementedException();

    /// <summary>The way from an attacker's row to another; in the same row the way of his camp.</summary>
    public static Vector3 GetAttackDirection(Vector3 attackerPos, Vector3 refPos, string attackerCamp) => throw new NotImplementedException();

    public static bool IsPositiveAttackDirection(GameObject hero) => throw new NotImplementedException();

    public static Vector3 GetCampAttackDirection(string camp) => throw new NotImplementedException();

    public static Vector3 GetCampAttackDirection(GameObject go) => throw new NotImplementedException();

    /// <summary>1 for side A, -1 for side B.</summary>
    public static int GetCampAttackDirFactor(string camp) => throw new NotImplementedException();

    public static int GetCampAttackDirFactor(GameObject go) => throw new NotImplementedException();

    /// <summary>Whether an enemy stands behind a unit.</summary>
    public static bool IsInMyRearArea(GameObject go, GameObject enemy) => throw new NotImplementedException();

    /// <summary>The place of the scene's spawn point.</summary>
    public static Vector3 GetMidLineOrigin() => throw new NotImplementedException();

    public static GameObject? RaycastLogicObject(SceneRay ray, out Vector3 hit) => Raycast("XObject", ray, out hit);

    public static GameObject? RaycastTerrain(SceneRay ray, out Vector3 hit) => Raycast("Terrain", ray, out hit);

    /// <summary>The nearest object of a layer that a ray meets. Only objects with a <see cref="RayTarget"/> can be met.</summary>
    public static GameObject? Raycast(string layer_name, SceneRay ray, out Vector3 hit)
    {
        RayTarget.Find(Layers.Find(layer_name), ray, out var target, out hit);
        return target;
    }

    /// <summary>What lies under the finger.</summary>
    public static GameObject? RaycastByScreenPos(string layer_name) => throw new NotImplementedException();

    public static int GetLayerMask(string layer_name) => 1 << Layers.Find(layer_name);

    /// <summary>The height at which things stand on the ground.</summary>
    public static float GetHeight(float x, float z) => throw new NotImplementedException();

    /// <summary>The place in pixels where the only finger, or else the mouse, went down in this frame.</summary>
    public static bool GetSingleTouch(out Vector3 pos) => throw new NotImplementedException();
}
