namespace Crownmere;

/// <summary>Changes scenes for the game states and knows how far the present change has come.</summary>
public sealed class LoadingMgr : Manager<LoadingMgr>
{
    WaitForLoadLevel? m_asyncLoad;

    /// <param name="scene_name">The scene.</param>
    /// <param name="onCreateHeros">Fills the scene.</param>
    /// <param name="on_over">Runs when the scene is ready.</param>
    /// <param name="ps">See <see cref="ResourceManager.LoadLevelAsync"/>.</param>
    public void LoadScene(string scene_name, ILoadLevelCallback? onCreateHeros, LoadCallback? on_over, JsonTree? ps = null)
    {
        GlobalManager.Log("#loadlevel# " + scene_name);
        m_asyncLoad?.Abandon();
        m_asyncLoad = ResourceManager.LoadLevelAsync(scene_name, onCreateHeros, on_over, ps ?? JsonTree.Empty);
    }

    /// <summary>From 0 to 1; 1 when nothing loads.</summary>
    public float GetLoadProgress() => m_asyncLoad?.progress ?? 1;
}
