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
    public static Camera mainCamera => m_mainCamera.Alive() ?? (m_mainCamera = FindMainCamera())!;

    /// <summary>Set when the game has begun to end; nothing is announced any more.</summary>
    public static bool m_isQuiting { get; set; } // sic

    public static bool isQuitting => m_isQuiting;

    /// <summary>Finds the camera by its tag; one that lost it gets it back, and the loss is reported.</summary>
    static Camera? FindMainCamera()
    {
        const string Tag = "MainCamera";
        if (World.FindTagged(Tag).FirstOrDefault()?.GetComponent<Camera>() is { } camera)
            return camera;
        var lost = World.Find("/MainCameraContainer/" + Tag);
        LogException(new InvalidOperationException("can't find MainCameraTag |"
            + (lost is null ? "lose MainCamera gameObj" : $"MainCamera tag:{lost.Tag}--visible:{lost.ActiveSelf}")));
        if (lost is null)
            return null;
        lost.Tag = Tag;
        lost.SetActive(true);
        return lost.GetComponent<Camera>();
    }
}
