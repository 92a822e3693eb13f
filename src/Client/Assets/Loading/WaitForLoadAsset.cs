using System.Collections;

namespace Crownmere;

/// <summary>Loads one asset, after the archive that holds it. A missing asset is no failure: the object is then none.</summary>
public sealed class WaitForLoadAsset<T>(string res_path) : IWaitForLoad, IDisposable where T : class
{
    IWaitForLoadAssetBundle? m_bundleAsync;
    T? m_obj;

    public string resPath => res_path;

    public override float progress => m_state switch
    {
        STATE.UNLOADED => 0,
        STATE.LOADING => (m_bundleAsync?.progress ?? 0) / 2,
        _ => 1,
    };

    internal override string WaitingPath => typeof(T) == typeof(Template) || typeof(T) == typeof(AudioClip) || typeof(T) == typeof(Material)
        || typeof(T) == typeof(Texture) || typeof(T) == typeof(object) ? res_path : "";

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        var bundle = ResourceManager.GetBundleNameByResPath(res_path);
        if (bundle != "")
        {
            // A list that names an archive without describing it leaves the copy that came with the program.
            m_bundleAsync = AssetBundleManager.instance.LoadAssetBundleAsync(bundle, false);
            m_bundleAsync?.IncRef();
            while (m_bundleAsync is { isLoadOver: false })
                yield return null;
        }
        m_obj = ResourceManager.Load<T>(res_path);
        m_state = STATE.LOADED;
    }

    public T? GetObject() => m_obj;

    public void Dispose()
    {
        m_bundleAsync?.DecRef();
        m_bundleAsync = null;
        m_obj = null;
    }
}
