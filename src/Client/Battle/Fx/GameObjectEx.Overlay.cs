namespace Crownmere;

public static partial class GameObjectEx
{
    /// <summary>Shows everything below an object in front of the darkened scene, or back in its place.</summary>
    public static void SetOverlay(this GameObject go, bool on)
    {
        foreach (var shown in go.GetComponentsInChildren<SceneRenderer>(inactiveToo: true))
            shown.Overlay = on;
    }
}
