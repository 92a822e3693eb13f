using System.Collections;

namespace Crownmere;

/// <remarks>Short ways to objects and assets, wherever they lie.</remarks>
public sealed partial class GlobalManager
{
    /// <summary>Lists that say which asset stands behind a key, by the name of their file.</summary>
    static readonly Dictionary<string, JsonTree> s_nameMaps = [];

    /// <summary>Makes an object from a template: a layout, or one that a feature builds in code.</summary>
    public static GameObject? CreatePrefab(GameObject? parent, string path)
    {
        if (ResourceManager.Load<Template>(path)?.Build(parent) is { } go)
            return go;
        LogError("fail to find prefab " + path);
        return null;
    }

    /// <summary>Makes an object from a template at a place of the world; without any place it stands where its parent does.</summary>
    public static GameObject? CreatePrefab(GameObject? parent, string path, Vector3 pos, Quaternion orient)
    {
        if (CreatePrefab(null, path) is not { } go)
            return null;
        (go.Position, go.Rotation) = (pos, orient);
        if (parent is not null)
            GameObjectEx.SetParent(go, parent, Maths.Near(pos, Vector3.Zero) && orient.IsIdentity);
        return go;
    }

    /// <summary>Makes an object from a template at its parent's place, or else where the template stands in the world.</summary>
    public static GameObject? CreatePrefab(GameObject? parent, string path, bool resetLocal)
    {
        var go = CreatePrefab(null, path);
        if (go is not null)
            GameObjectEx.SetParent(go, parent, resetLocal);
        return go;
    }

    public static GameObject CreateEmptyObject(GameObject? parent, string name)
    {
        var go = new GameObject(name);
        GameObjectEx.SetParent(go, parent);
        return go;
    }

    public static void DestoryAllChildren(GameObject go) => go.DestroyAllChildren(); // sic

    /// <summary>Hands over an asset, at once when it is there. False when it comes later, or as null when it can't be had.</summary>
    public static bool LoadBundleAsset<T>(string name, Action<T?>? callBack) where T : class
    {
        if (name != "" && ResourceManager.Load<T>(name, true) is { } known)
        {
            callBack?.Invoke(known);
            return true;
        }
        if (name != "")
            instance.StartRoutine(Fetch());
        return false;

        IEnumerator Fetch()
        {
            yield return instance.StartCoroutine<T>(ResourceManager.LoadAssetAsync<T>(name)).coroutine;
            callBack?.Invoke(ResourceManager.Load<T>(name));
        }
    }

    /// <summary>Hands over an asset whose name stands in a list.</summary>
    public static bool LoadBundleConfigAsset<T>(string name, string configName, Action<T?>? callBack) where T : class
    {
        if (s_nameMaps.TryGetValue(configName, out var known))
            return known.ContainsKey(name) && LoadBundleAsset(known.GetString(name), callBack);
        var (isNow, result) = (true, false);
        LoadBundleAsset<TextAsset>(configName, list =>
        {
            if (list is null)
                LogError($"Bundle'ConfigName:{configName} is null,error from LoadBundleConfigAsset");
            else if ((s_nameMaps[configName] = JsonTree.Parse(list.text) ?? new()).ContainsKey(name))
                result = LoadBundleAsset(s_nameMaps[configName].GetString(name), callBack) && isNow;
        });
        isNow = false;
        return result;
    }

    public static void LoadBundleTexture(PictureBox uiTexture, string name, string defName) =>
        LoadBundleTexture(uiTexture, name, defName, Color.White, Color.White);

    /// <summary>Shows a picture, and another one until it comes or when it can't be had.</summary>
    public static void LoadBundleTexture(PictureBox uiTexture, string name, string defName, Color color, Color defColor)
    {
        var isThere = LoadBundleAsset<Texture>(name, found =>
        {
            if (found is null)
                LogError($"Texture:{name} not find,error from GlobalManager.ThemeActivityLoadTexture");
            else if (uiTexture.IsAlive())
                (uiTexture.Texture, uiTexture.Color) = (found, color);
        });
        if (!isThere && defName != "")
            (uiTexture.Texture, uiTexture.Color) = (ResourceManager.LoadTexture(defName), defColor);
    }
}
