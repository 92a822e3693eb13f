using System.Collections;
using System.Text.RegularExpressions;

namespace Crownmere;

/// <remarks>The servers' settings and the addresses that follow from them.</remarks>
public sealed partial class ResourceManager
{
    /// <summary>Settings that no log may show.</summary>
    const string SecretKeys = "secret_key|pay_order_key|xdebug_key|facebookClientToken";

    /// <summary>Which of the game server's addresses is in use.</summary>
    public static int serverUrlIndex { get; private set; }

    /// <summary>Which servers to talk to, and many switches. Later settings are laid over earlier ones.</summary>
    public static JsonTree serverConfig { get; set; } = new();

    /// <summary>What was settled when this client was built, such as the shop it is sold in.</summary>
    public static JsonTree clientConfig { get; set; } = new();

    public static JsonTree battleServerConfig { get; set; } = new();

    /// <summary>The game server's base address.</summary>
    public static string serverUrl { get; private set; } = "";

    public static string downRootUrl { get; private set; } = "";

    public static string bundleDownRootUrl { get; private set; } = "";

    public static string playerDownRootUrl { get; private set; } = "";

    public static string serverNoticeUrl { get; private set; } = "";

    /// <summary>The address of players' pictures, with a place for the player.</summary>
    public static string picUrl { get; private set; } = "";

    /// <summary>The last measured way to the game server and back, in milliseconds.</summary>
    public int rtt { get; set; }

    /// <summary>Picks the regions of one sales channel out of a settings file. A single one is laid over the settings at once.</summary>
    public static void ParseServerJson(JsonTree data, string clientID)
    {
        GlobalManager.Log("parse server json, client id:" + clientID);
        if (!data.IsSubJsonTree("regions"))
        {
            GlobalManager.Log("old version server.json ??????????????????");
            return;
        }
        var regions = data.GetSubJsonTreeList("regions." + clientID);
        if (regions.Count == 0)
        {
            GlobalManager.LogError("server json config error: client id not exist " + HideSecrets(data.ToString()));
            return;
        }
        if (regions is [var only])
            data.Replace(only);
        data["regions"] = regions;
        GlobalManager.Log("parse server json finish:" + HideSecrets(data.ToString()));
    }

    public static void SetCurrentServerConfig(JsonTree cfg)
    {
        GlobalManager.Log("SetCurrentServerConfig");
        serverConfig.Replace(cfg);
        RefreshServerUrl();
    }

    public static void RefreshServerUrl()
    {
        GlobalManager.Log("RefreshServerUrl ");
        foreach (var key in serverConfig.GetKeysArray().Where(key => key != "regions"))
            GlobalManager.Log($"{key}:{(SecretKeys.Split('|').Contains(key) ? "***" : HideSecrets(serverConfig.ToJsonString(key)))}");
        InitServerUrl();
        downRootUrl = Addresses("down_url") is { } roots ? roots.FirstOrDefault("") : serverConfig.GetString("down_url");
        bundleDownRootUrl = $"{downRootUrl}/{GetBundleType()}/bundles";
        playerDownRootUrl = $"{downRootUrl}/{GetBundleType()}/{VersionNo.core_version_string}";
        if (serverConfig.GetString("server_update_url") is { Length: > 0 } update)
        {
            serverNoticeUrl = $"{update}/{VersionNo.core_version_string}";
            GlobalManager.Log("notice url " + serverNoticeUrl);
        }
        GlobalManager.Log("m_serverNodeUrl" + serverUrl);
        GlobalManager.Log("m_downRootUrl" + downRootUrl);
    }

    /// <summary>
    /// Chooses the game server: the address that proved fastest, else the first. An empty list leaves the last one in use.
    /// </summary>
    public static void InitServerUrl()
    {
        serverUrlIndex = 0;
        if (Addresses("server_url") is not { } urls)
            serverUrl = serverConfig.GetString("server_url");
        else if (NetworkCheckMgr.instace?.GetSaveFasterHttpUrl() is { Length: > 0 } faster && urls.Contains(faster))
        {
            serverUrl = faster;
            GlobalManager.Log($"found save faster http url:{faster}, use it");
        }
        else if (urls.Count > 0)
            serverUrl = urls[0];
    }

    /// <summary>Goes to another address of the game server; -1 stands for the next one.</summary>
    public static void ChangeServerUrl(int index)
    {
        if (index == serverUrlIndex)
        {
            GlobalManager.Log("http url not need change :" + serverUrl);
            return;
        }
        if (Addresses("server_url") is not { } urls)
        {
            serverUrl = serverConfig.GetString("server_url");
            return;
        }
        if (urls.Count == 0)
            return;
        serverUrlIndex = Math.Min(index == -1 ? serverUrlIndex + 1 : index, urls.Count - 1);
        serverUrl = urls[serverUrlIndex];
        if (serverUrlIndex == 0)
            return;
        GlobalManager.Log("change http to:" + serverUrl);
        NetworkCheckMgr.instace?.SaveFasterHttpUrl(serverUrl);
    }

    /// <summary>Goes back from the addresses that the last log-in gave to the configured ones.</summary>
    public static void ResetUrl()
    {
        if (!serverConfig.ContainsKey("old_server_url"))
            return;
        serverConfig["server_url"] = serverConfig["old_server_url"];
        InitServerUrl();
    }

    /// <summary>Takes over the addresses that a log-in gave.</summary>
    public static void SetServerUrl(JsonTree jst)
    {
        if (!jst.ContainsKey("http_server_url"))
            return;
        var kind = clientConfig.GetString("channel") == "google_test" ? "gs_" : "";
        serverConfig["old_server_url"] = serverConfig["server_url"];
        serverConfig["old_socket_server_url"] = serverConfig["socket_server_url"];
        serverConfig["server_url"] = jst.GetStringList(kind + "http_server_url");
        serverConfig["socket_server_url"] = jst.GetStringList(kind + "ws_server_url");
        picUrl = jst.GetString("pic_server_url");
        InitServerUrl();
        GlobalManager.IS_NEW_MAP = jst.GetInt("is_new_map") == 1;
    }

    /// <summary>All addresses of a setting that has a list of them, which may be empty; null for a plain one.</summary>
    public static List<string>? Addresses(string key) =>
        serverConfig.GetObject(key) is ICollection ? serverConfig.GetStringList(key) : null;

    static string HideSecrets(string json) => Secret().Replace(json, "$1\"***\"");

    [GeneratedRegex("(\"(?:" + SecretKeys + ")\":)\"(?:[^\"\\\\]|\\\\.)*\"")]
    private static partial Regex Secret();
}
