namespace Crownmere;

/// <summary>Keeps the archive of an object's template open as long as the object lives.</summary>
public sealed class AssetBundleRef : Component
{
    IWaitForLoadAssetBundle? m_reqAssetBundle;

    protected override void OnDestroy() => m_reqAssetBundle?.DecRef();

    public void Init(string res_path)
    {
        m_reqAssetBundle?.DecRef();
        var name = ResourceManager.GetBundleNameByResPath(res_path);
        m_reqAssetBundle = name == "" ? null : AssetBundleManager.instance.LoadAssetBundleAsync(name, false);
        m_reqAssetBundle?.IncRef();
    }
}
