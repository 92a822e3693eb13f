using System.Diagnostics.CodeAnalysis;

namespace Crownmere;

/// <summary>Finds, makes and places scene objects, and answers what an object is.</summary>
public static partial class GameObjectEx
{
    public static GameObject? FindSubObject(this GameObject go, string name) => go.Find(name);

    /// <summary>The nearest object of a name below this one; a direct child wins over all deeper ones.</summary>
    public static GameObject? FindSubObjectRecursive(this GameObject go, string name) => go.FindDeep(name);

    /// <summary>Searches for each name of a dotted path below the object found for the one before.</summary>
    public static GameObject? FindSubObjectRecursiveByPath(this GameObject go, string path)
    {
        GameObject? found = go;
        foreach (var name in path.Split('.'))
            found = found?.FindDeep(name);
        return found;
    }

    /// <summary>The direct children, also those that come while the caller walks over them.</summary>
    public static IEnumerable<GameObject> GetSubObjects(this GameObject go)
    {
        for (var i = 0; i < go.Children.Count; i++)
            yield return go.Children[i];
    }

    public static GameObject CheckCreateChildObject(this GameObject parent, string name) =>
        parent.Find(name) ?? new GameObject(name, parent);

    /// <summary>The child of this name, made from a template when there is none.</summary>
    public static GameObject? CheckCreateChildObject(this GameObject parent, string prefab, string name, bool resetTransform = true)
    {
        var child = parent.Find(name) ?? GlobalManager.CreatePrefab(parent, prefab, resetTransform);
        child?.Name = name;
        return child;
    }

    /// <summary>Destroys the children at the end of the frame; until then they are still there.</summary>
    public static void DestroyAllChildren(this GameObject go)
    {
        foreach (var child in go.Children)
            child.Destroy();
    }

    public static Vector3 GetPosition(this GameObject go) => go.Position;

    public static void SetPosition(this GameObject go, Vector3 pos) => go.Position = pos;

    public static Quaternion GetOrientation(this GameObject go) => go.Rotation;

    public static void SetOrientation(this GameObject go, Quaternion orient) => go.Rotation = orient;

    public static void SetScale(this GameObject go, Vector3 vector) => go.LocalScale = vector;

    public static void SetScale(this GameObject go, float scale) => go.LocalScale = new(scale);

    public static void SetForward(this GameObject go, Vector3 forward) => go.Rotation = Maths.Look(forward);

    public static void LookAt(this GameObject go, Vector3 pos)
    {
        if (!Maths.Near(pos, go.Position))
            go.SetForward(pos - go.Position);
    }

    /// <summary>Turns towards another object; towers don't turn.</summary>
    public static void LookAt(this GameObject go, GameObject? target)
    {
        if (target.IsAlive() && target != go && !go.IsTower())
            go.LookAt(target.Position);
    }

    /// <summary>
    /// Puts an object under another, in the same layer: at the parent's own place, or, without
    /// <paramref name="resetLocal"/>, where it stands in the world. Not an extension, since <see cref="GameObject"/> has
    /// a method of this name with another meaning.
    /// </summary>
    public static void SetParent(GameObject go, GameObject? parent, bool resetLocal = true)
    {
        go.SetParent(parent, keepPlace: !resetLocal);
        if (parent is not null)
            go.Layer = parent.Layer;
        if (resetLocal)
            go.ResetPlace();
    }

    public static void SyncTransform(this GameObject go, GameObject? target)
    {
        if (!target.IsAlive())
        {
            GlobalManager.LogError("target is null");
            return;
        }
        (go.Position, go.Rotation, go.LocalScale) = (target.Position, target.Rotation, target.LocalScale);
    }

    public static void SetLayerRecursively(this GameObject go, string layerName) => go.SetLayerDeep(Layers.Find(layerName));

    public static void SetLayerRecursively(this GameObject go, int layer) => go.SetLayerDeep(layer);

    public static bool IsNullOrNotActivate([NotNullWhen(false)] this GameObject? go) => go.Alive() is not { ActiveSelf: true };

    public static bool IsTower(this GameObject go) => Is(go, "is_tower");

    public static bool IsSummonMonster(this GameObject go) => Is(go, "is_summon");

    public static bool IsCaptive(this GameObject go) => Is(go, "is_captive");

    public static bool IsArtifact(this GameObject? go) => go.Alive()?.GetPropController()?.GetString("type") == "artifact";

    public static bool IsLogicObject(this GameObject go) => go.Tag == GlobalManager.TAG_LOGIC_OBJECT;

    public static bool IsCorpse(this GameObject go) => go.Tag == GlobalManager.TAG_CORPSE;

    public static bool IsStarted(this GameObject go) => go.GetPropController() is { isStarted: true };

    public static void FireEvent(this GameObject? go, string name, JsonTree? ps = null)
    {
        if (!go.IsAlive())
            GlobalManager.LogException(new InvalidOperationException("error FireEvent go is null"));
        else if (go.GetEventController() is { } events)
            events.FireEvent(name, ps);
        else
            GlobalManager.LogException(new InvalidOperationException("error FireEvent go EventController is null"));
    }

    static bool Is(GameObject go, string property) => go.GetPropController()?.GetBool(property) ?? false;
}
