namespace Crownmere;

/// <summary>What trees carry inside the client only: scene objects, callbacks and server times.</summary>
public static class JsonTreeObjects
{
    public static GameObject? GetGameObject(this JsonTree tree, string path) => (tree.GetObject(path) as GameObject).Alive();

    public static CsCallbackFunc? GetEventCallback(this JsonTree tree, string path) => tree.GetObject(path) as CsCallbackFunc;

    public static UIEventCallback? GetUIEventCallback(this JsonTree tree, string path) => tree.GetObject(path) as UIEventCallback;

    public static void SetEventCallback(this JsonTree tree, string path, CsCallbackFunc? value) => tree.SetObject(path, value);

    /// <summary>A device time in the tree as server time.</summary>
    public static int GetTimeInt(this JsonTree tree, string path, int def = 0) =>
        tree.GetObject(path) is null ? def : TimeMgr.instance.GetTimeStamp(tree.GetInt(path));
}
