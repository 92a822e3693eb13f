/*
 * Coroutines that load assets and yield until the archives have delivered them. Each builds a wait
 * object, hands it to ScheduleWaitForRequest to be started, then passes its steps on to whoever
 * runs the coroutine. Single loads go through the asset cache first, while the battle preload
 * gathers paths from several systems into one request kept in m_preLoadAsync.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>Loads that wait for archives. The asset is the last thing that they yield.</remarks>
public sealed partial class ResourceManager
{
    WaitForPreLoadAssets? m_preLoadAsync;

    public bool isPreloading => m_preLoadAsync is { isLoadOver: false };

    /// <summary>
    /// A cached asset is yielded at once and no request is made. Otherwise the result is fetched
    /// and cached only after the last step, and before the request is disposed.
    /// </summary>
    public static IEnumerator LoadAssetAsync<T>(string res_path) where T : class
    {
        if (__LoadFromCache<T>(res_path) is { } known)
        {
            yield return known;
            yield break;
        }
        var load = new WaitForLoadAsset<T>(res_path);
        ScheduleWaitForRequest(load);
        foreach (var step in load)
            yield return step;
        var found = load.GetObject();
        __AddToAssetCache(res_path, found);
        load.Dispose();
        yield return found;
    }

    /// <summary>Loads several assets into the cache.</summary>
    public static IEnumerator LoadAssetsAsync<T>(HashSet<string> assets) where T : class
    {
        var load = new WaitForLoadAssets<T>([.. assets]);
        ScheduleWaitForRequest(load);
        foreach (var step in load)
            yield return step;
    }

    /// <summary>
    /// True for an empty list, as there is nothing left to load.
    /// </summary>
    public static bool IsAllXObjectCache(List<JsonTree> xoDatas) =>
        xoDatas.TrueForAll(unit => IsAssetCache<Template>(unit.GetString("res_path")));

    /// <summary>Loads what some units of a battle will need.</summary>
    /// <param name="xoDatas">The units.</param>
    /// <param name="beforeBattlePreload">Lets a preload that is running do.</param>
    public IEnumerator PreloadAsync(List<JsonTree> xoDatas, bool beforeBattlePreload)
    {
        // Without the flag, a new preload begins even while another is running.
        if (isPreloading && beforeBattlePreload)
            yield break;
        var assets = new Dictionary<string, WaitForLoadLevel.enProloadTypes>();
        foreach (var unit in xoDatas)
        {
            // TryAdd keeps the first entry, so three units with the same res_path add it once.
            assets.TryAdd(unit.GetString("res_path"), WaitForLoadLevel.enProloadTypes.Template);
            PreloadController.GetPreLoadSkillFxResources(assets, unit);
        }
        if (ConfigManager.misc.GetString("bgm_battle") is { Length: > 0 } music)
            assets[music] = WaitForLoadLevel.enProloadTypes.Sound;
        AvatarController.GetPreLoadResource(assets, xoDatas.Count);
        HudMgr.GetPreLoadResource(assets);
        ObjectBuilder.GetPreLoadResource(assets);

        if (m_preLoadAsync is { isLoadOver: true })
            m_preLoadAsync.Dispose();
        m_preLoadAsync = new(assets);
        ScheduleWaitForRequest(m_preLoadAsync);
        // The loop takes the field's value once, so it stays with this request even if a later
        // call replaces the field.
        foreach (var step in m_preLoadAsync)
            yield return step;
    }
}
