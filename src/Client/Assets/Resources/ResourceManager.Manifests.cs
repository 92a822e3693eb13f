using System.Collections;

namespace Crownmere;

/// <remarks>Fetches the lists of archives and the notice that is shown before the log-in.</remarks>
public sealed partial class ResourceManager
{
    /// <summary>Addresses that change every ten minutes, so that files in between may come from a cache.</summary>
    static long SlowTime => XUtil.GetUnixTimeStamp() / 600;

    /// <summary>"title" and "content"; empty without a notice in the player's language.</summary>
    public static JsonTree notice { get; private set; } = new();

    /// <summary>What the servers say to clients of this sales channel, such as that they are closed.</summary>
    public static JsonTree statusCfg { get; private set; } = new();

    static string BundleConfigUrl =>
        $"{playerDownRootUrl}/{VersionNo.core_version_string}_bundle.json?n={XUtil.GetUnixTimeStamp()}";

    public static string GetUpdateConfigUrl() => $"{playerDownRootUrl}/{VersionNo.core_version_string}_update.json?n={SlowTime}";

    /// <summary>Fetches both lists of archives, from the next server when one fails. Ends with "ok" or with what went wrong.</summary>
    public static IEnumerator DownloadUpdateConfig(bool retry)
    {
        var roots = Addresses("down_url") is { Count: > 1 } several ? several.ToArray() : [];
        for (var i = 0; ; i++)
        {
            if (roots.Length > 0)
            {
                serverConfig["down_url"] = roots[i];
                RefreshServerUrl();
                GlobalManager.Log("try downurl :" + roots[i]);
            }
            var isLast = i + 1 >= roots.Length;

            var update = DownloadFile(GetUpdateConfigUrl());
            m_curStartStage = update;
            GlobalManager.Log("DownloadUpdateConfig" + update.resourceDownUrl);
            while (!update.isLoadOver)
                yield return null;
            if (update.state == IWaitForLoad.STATE.ERROR)
            {
                m_loading_error = "download file error: " + update.resourceDownUrl;
                GlobalManager.Log(m_loading_error);
                if (!isLast)
                {
                    GlobalManager.Log("try next downurl");
                    continue;
                }
                GlobalManager.LogException(new IOException($"all download url error:{m_loading_error}  -\n{update.error}"));
                yield return update.error;
            }
            if (!ApplyManifest(update.text))
                yield return m_loading_error = "parse file error: " + update.resourceDownUrl;
            GlobalManager.Log("DownloadUpdateConfig ok" + update.resourceDownUrl);

            var bundles = DownloadFile(BundleConfigUrl);
            GlobalManager.Log(bundles.resourceDownUrl);
            while (!bundles.isLoadOver)
                yield return null;
            if (bundles.state == IWaitForLoad.STATE.ERROR)
            {
                if (!isLast)
                    continue;
                m_loading_error = "2download file error: " + bundles.resourceDownUrl;
                GlobalManager.Log(m_loading_error);
                GlobalManager.LogException(new IOException($"{m_loading_error}  -\n{bundles.error}"));
                yield return bundles.error;
            }
            if (!ApplyManifest(bundles.text))
                yield return m_loading_error = "parse file error: " + bundles.resourceDownUrl;
            // What an earlier server lacked doesn't matter any more.
            m_loading_error = "";
            GlobalManager.Log("bundle json:" + bundles.text);
            yield return "ok";
        }
    }

    /// <summary>Fetches the notice. Without one the game goes on.</summary>
    public static IEnumerator DownloadUpdateNotice()
    {
        if (serverNoticeUrl == "")
            yield return "ok";
        var file = DownloadFile($"{serverNoticeUrl}/notice.txt?n={SlowTime}");
        m_curStartStage = file;
        while (!file.isLoadOver)
            yield return null;
        if (file.state == IWaitForLoad.STATE.ERROR)
            yield return file.error;
        var news = ParseNotice([.. file.text.Split(["\r\n", "\n", "\r"], StringSplitOptions.None)]);
        notice = news.GetSubJsonTree("notice")!;
        statusCfg = news.GetSubJsonTree("statusCfg")!;
        yield return "ok";
    }

    /// <summary>
    /// Reads a notice file: lines in braces speak to clients of one sales channel, "---English" begins the text in a language.
    /// </summary>
    public static JsonTree ParseNotice(List<string> lines)
    {
        const string Mark = "---";
        var title = default(string);
        var content = "";
        var status = new JsonTree();
        var inside = false;
        foreach (var line in lines)
        {
            if (line.StartsWith('{'))
            {
                if (JsonTree.Parse(line) is { } news && news.GetString("channel") == clientConfig.GetString("channel"))
                    status = news;
            }
            else if (!inside)
                inside = line == Mark + LocalizationMgr.language;
            else if (line.StartsWith(Mark, StringComparison.Ordinal))
                break;
            else if (title is null)
                title = line;
            else
                content += line + "\n";
        }
        var notice = new JsonTree();
        if (title is not null)
            notice["title"] = title;
        if (content != "")
            notice["content"] = content;
        return new() { ["notice"] = notice, ["statusCfg"] = status };
    }

    /// <summary>Takes in the list of archives that lies beside a battle server.</summary>
    string LoadServerScriptUpdateJson() =>
        ApplyManifest(File.ReadAllText(ServerFile("update.json"))) ? "ok" : m_loading_error = "parse file error: ";

    static string ServerFile(string name) => Path.Combine(AppContext.BaseDirectory, "..", "scripts", name);
}
