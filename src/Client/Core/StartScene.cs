/*
 * Sets up the layout and text hooks, then creates the root objects and hands them to
 * GlobalManager, where other code finds them. Build runs top to bottom: the root must exist before
 * the background and pool objects are hung under it, and the interface and main camera follow.
 */
namespace Crownmere;

/// <summary>Builds what is there before anything else: the root for managers, the surface of the interface and the cameras.</summary>
public static class StartScene
{
    public static void Build()
    {
        Layouts.AddAssembly(typeof(StartScene).Assembly);
        Layouts.Translate = static key => Localization.Get(key);
        TextInput.IsUnreadable = Letters.IsDeviceEmoji;
        GlobalManager.root = Root("Root");
        GlobalManager.sceneRoot = new GameObject("SceneRoot");
        _ = new GameObject("Bg2D", GlobalManager.root);
        GlobalManager.pool_node = new GameObject("pool", GlobalManager.root);
        BuildDesktop();
        BuildMainCamera();
    }

    static void BuildDesktop()
    {
        var desktop = Root("Desktop");
        // Set before the children are made, because the camera and hudRoot below copy the layer
        // from here.
        desktop.Layer = Layers.Find("UI");
        desktop.AddComponent<RootScaler>();
        desktop.AddComponent<Panel>();
        GlobalManager.uiRoot = desktop;

        var camera = new GameObject("Camera", desktop) { Layer = desktop.Layer, LocalPosition = new(0, 0, -10) };
        GlobalManager.uiCamera = camera.AddComponent<Camera>();
        GlobalManager.uiCamera.IsOrthographic = true;

        GlobalManager.hudRoot = new GameObject("hudRoot", desktop) { Layer = desktop.Layer };
        GlobalManager.hudRoot.AddComponent<Panel>().Depth = 1;
    }

    static void BuildMainCamera()
    {
        var camera = new GameObject("MainCamera", Root("MainCameraContainer")) { Tag = "MainCamera" };
        camera.AddComponent<Camera>();
    }

    /// <summary>
    /// Objects made here are marked Persistent; SceneRoot is created without this mark.
    /// </summary>
    static GameObject Root(string name) => new(name) { Persistent = true };
}
