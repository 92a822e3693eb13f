namespace Crownmere;

/// <remarks>The fixed objects of the scene. <see cref="StartScene"/> makes them.</remarks>
public sealed partial class GlobalManager
{
    static Camera? m_mainCamera;

    /// <summary>What floats over units and flies across the screen.</summary>
    public static GameObject hudRoot { get; set; } = null!;

    /// <summary>The flat camera of the interface: 2 units high.</summary>
    public static Camera uiCamera { get; set; } = null!;

    /// <summary>The camera that looks at the scene.</summary>
    public static Camera mainCamera => m_mainCamera.Alive()
        ?? (m_mainCamera = World.FindTagged("MainCamera").Select(o => o.GetComponent<Camera>()).FirstOrDefault())!;

    /// <summary>Set when the game has begun to end; nothing is announced any more.</summary>
    public static bool m_isQuiting { get; set; } // sic

    public static bool isQuitting => m_isQuiting;

    /// <summary>Makes an object from a template: a layout, or one that a feature builds in code.</summary>
    public static GameObject? CreatePrefab(GameObject? parent, string path)
    {
        if (ResourceManager.Load<Template>(path)?.Build(parent) is { } go)
            return go;
        LogError("fail to find prefab " + path);
        return null;
    }
}
