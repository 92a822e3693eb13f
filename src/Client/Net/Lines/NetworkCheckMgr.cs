namespace Crownmere;

/// <summary>Knows which of the game's servers answered fastest, from one start to the next.</summary>
public sealed partial class NetworkCheckMgr : XSmartBehaviour
{
    public const string SAVE_FASTER_HTTP_URL = "faster_http_url";
    public const string SAVE_FASTER_TCP_URL = "faster_tcp_url";

    static NetworkCheckMgr? _instance;

    public static NetworkCheckMgr instace => _instance.Alive()!; // sic

    protected override void Awake() => _instance = this;

    /// <summary>The HTTP address that was chosen last, if any.</summary>
    public string? GetSaveFasterHttpUrl() => Saved(SAVE_FASTER_HTTP_URL);

    public string? GetSaveFasterTcpUrl() => Saved(SAVE_FASTER_TCP_URL);

    public void SaveFasterHttpUrl(string httpUrl) => PlayerPrefsManager.SetString(SAVE_FASTER_HTTP_URL, httpUrl, 0);

    public void SaveFasterTcpUrl(string tcpUrl) => PlayerPrefsManager.SetString(SAVE_FASTER_TCP_URL, ServerIn(tcpUrl), 0);

    /// <summary>The server that an address names, without the key that the last log-in added. No file or report may hold that.</summary>
    public static string ServerIn(string url) => url.Split('?')[0];

    static string? Saved(string key) => PlayerPrefsManager.GetString(key, "") is { Length: > 0 } url ? url : null;
}
