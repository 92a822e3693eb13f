using System.Collections;

namespace Crownmere;

/// <remarks>Renews the servers' settings, chooses the region to play in, and measures how far the servers are.</remarks>
public sealed partial class ResourceManager
{
    /// <summary>Lays the settings that the server has now over those that came with the program. Without them the game goes on.</summary>
    public IEnumerator CheckUpdateServerConfig(bool retry)
    {
        if (serverConfig.GetString("server_update_url") is not { Length: > 0 } update)
            yield break;
        UINetworkLoading.Show("");
        GlobalManager.Log("check update server.json");
        var file = DownloadFile($"{update}/{VersionNo.core_version_string}/server.json?n={XUtil.GetUnixTimeStamp()}");
        GlobalManager.Log("try  update server url " + file.resourceDownUrl);
        while (!file.isLoadOver)
            yield return null;
        if (file.state == IWaitForLoad.STATE.ERROR)
            GlobalManager.Log(file.error);
        else if (JsonTree.Parse(file.text) is { } settings)
        {
            GlobalManager.Log("updating server config");
            ParseServerJson(settings, clientConfig.GetString("channel"));
            SetCurrentServerConfig(settings);
        }
        UINetworkLoading.Hide("");
    }

    /// <summary>Lays the settings of a region over the others. Of several the player chooses one.</summary>
    public static IEnumerator SelectRegion()
    {
        var regions = GetRegionServerList();
        if (regions.Count > 1)
        {
            var isChosen = false;
            UIRegionSelect.Show(regions, () => isChosen = true);
            while (!isChosen)
                yield return null;
            UIMgr.instance.CloseUI(UIRegionSelect.Name);
        }
        if ((regions.Count > 1 ? UIRegionSelect.selected : regions.FirstOrDefault()) is { } region)
            SetCurrentServerConfig(region);
    }

    /// <summary>The regions that this device may see.</summary>
    public static List<JsonTree> GetRegionServerList()
    {
        var regions = serverConfig.GetSubJsonTreeList("regions");
        var isTester = PlayerPrefs.GetInt("test_device") >= 1 || serverConfig.GetStringList("test_devices").Contains(Device.Id);
        return isTester ? regions : [.. regions.Where(IsVisible)];
    }

    public static JsonTree GetTestServer() =>
        serverConfig.GetSubJsonTreeList("regions").FindLast(region => region.GetBool("test_region")) ?? JsonTree.Empty;

    /// <summary>Goes over to the test region. Ends with "ok", or without a result when there is none.</summary>
    public IEnumerator GoToTestServer()
    {
        var region = GetTestServer();
        if (region.IsEmpty())
            yield break;
        m_state = STATE.IDLE;
        SetCurrentServerConfig(region);
        yield return StartRoutine(ChooseLoginPlatform());
        UserPlatformMgr.instance.ForceInit();
        var platform = this.StartCoroutine<string>(UserPlatformMgr.instance.Init());
        yield return platform.coroutine;
        SetStarted();
        yield return Result(platform);
    }

    /// <summary>Measures how long a server takes to answer and writes that into the region's "ping_val"; -1 for none.</summary>
    public static void StartPing(string ping_url, JsonTree region)
    {
        var start = Time.RealNow;
        GlobalManager.http.Get(ping_url, (url, error, _) =>
        {
            region.SetInt("ping_val", error == HttpController.Ok ? MillisecondsSince(start) : -1);
            GlobalManager.Log($"{url} ping val {region.GetInt("ping_val")}");
        });
    }

    public IEnumerator InitRtt()
    {
        var start = Time.RealNow;
        yield return StartRoutine(GlobalManager.http.GetAsync("/ping"));
        rtt = MillisecondsSince(start);
        GlobalManager.Log("ping" + rtt);
    }

    IEnumerator ChooseLoginPlatform()
    {
        if (serverConfig.GetSubJsonTreeList("login_platform_list").Count == 0)
            yield break;
        var choice = this.StartCoroutine<string>(UIMgr.instance.ShowLoginPlatformAsync());
        yield return choice.coroutine;
        serverConfig["login_platform"] = choice.Value;
        UIMgr.instance.CloseUI(UISelectLoginPlatform.Name);
    }

    static int MillisecondsSince(double start) => (int)Math.Round((Time.RealNow - start) * 1000);

    static bool IsVisible(JsonTree region) => !region.GetBool("test_region")
        && (region.GetStringList("filter.lang") is not { Count: > 0 } languages
            || languages.Contains(LocalizationMgr.GetSystemCurrentLanguage()));
}
