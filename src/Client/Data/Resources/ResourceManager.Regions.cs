using System.Collections;

namespace Crownmere;

/// <remarks>Renews the servers' settings, chooses the region to play in, and measures how far the servers are.</remarks>
public sealed partial class ResourceManager
{
    static int m_ping_ret_count;

    /// <summary>Lays the settings that the server has now over those that came with the program. Without them the game goes on.</summary>
    public IEnumerator CheckUpdateServerConfig(bool retry)
    {
        if (serverConfig.GetString("server_update_url") is not { Length: > 0 } update)
            yield break;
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
    }

    /// <summary>The regions that this device may see.</summary>
    public static List<JsonTree> GetRegionServerList()
    {
        var regions = serverConfig.GetSubJsonTreeList("regions");
        return PlayerPrefs.GetInt("test_device") >= 1 ? regions : [.. regions.Where(IsVisible)];
    }

    public static JsonTree GetTestServer() =>
        serverConfig.GetSubJsonTreeList("regions").FindLast(region => region.GetBool("test_region")) ?? JsonTree.Empty;

    /// <summary>Measures how long a server takes to answer and writes that into the region's "ping_val"; -1 for none.</summary>
    public static void StartPing(string ping_url, JsonTree region) => instance.StartRoutine(Ping(ping_url, milliseconds =>
    {
        m_ping_ret_count++;
        region.SetInt("ping_val", milliseconds);
    }));

    public IEnumerator InitRtt() => Ping(serverUrl + "/ping", milliseconds => rtt = milliseconds);

    static IEnumerator Ping(string url, Action<int> onAnswer)
    {
        var start = Time.ExactRealNow;
        var file = DownloadFile(url);
        while (!file.isLoadOver)
            yield return null;
        var time = (int)Math.Round((Time.ExactRealNow - start) * 1000);
        GlobalManager.Log($"{url} ping val {time}");
        onAnswer(file.state == IWaitForLoad.STATE.ERROR ? -1 : time);
    }

    static bool IsVisible(JsonTree region) => !region.GetBool("test_region")
        && (region.GetStringList("filter.lang") is not { Count: > 0 } languages || languages.Contains(LocalizationMgr.GetSystemCurrentLanguage()));
}
