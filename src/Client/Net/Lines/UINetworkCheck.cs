/*
 * Opening the page starts one routine that tries the servers in turn, HTTP addresses before socket
 * ones, and writes each outcome into its row. Delays are added in the order of the addresses, so
 * one index names the same server in both lists. The OK button is disabled until the routine has
 * run through; a click then switches to the best of each kind, reports the delays if both kinds
 * had a server that answered, and closes the page.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Measures all lines to the game's servers, one after the other, and takes the fastest when the player agrees.</summary>
public sealed class UINetworkCheck : XUI
{
    /// <summary>
    /// In milliseconds, with -1 for a failure.
    /// </summary>
    readonly List<int> m_httpUrlDelays = [], m_tcpUrlDelays = [];
    List<string> m_httpUrls = [], m_tcpUrls = [];
    Routine? m_check;

    public static void Show() => UIMgr.instance.ShowUI("NetworkCheckUI");

    /// <summary>The place of the shortest delay; -1 when all failed.</summary>
    public static int SelectFastIndex(List<int> delays) =>
        delays.IndexOf(delays.Where(static delay => delay >= 0).DefaultIfEmpty(int.MinValue).Min());

    public override void OnStart() => xButton("OK").SetListener(_ => TakeFastest());

    public override void OnShow(XEvent e)
    {
        m_httpUrls = ResourceManager.Addresses("server_url") ?? [];
        m_tcpUrls = ResourceManager.Addresses("socket_server_url") ?? [];
        m_httpUrlDelays.Clear();
        m_tcpUrlDelays.Clear();
        // A run left from an earlier opening would add its delays to the lists just cleared and
        // shift them against the addresses.
        m_check?.Stop();
        m_check = StartRoutine(CheckAll());
    }

    public override void OnClose(XEvent e) => m_check?.Stop();

    static void ShowLine(XList list, int index, string text) =>
        list[index].gameObject.FindComponent<Label>()!.Text = Localization.Get("network_line", $"{index + 1}: {text}");

    XList ShowLines(string name, List<string> urls)
    {
        var list = xWidget<XList>(name);
        list.Resize(urls.Count);
        for (var i = 0; i < urls.Count; i++)
            ShowLine(list, i, "--");
        return list;
    }

    IEnumerator CheckAll()
    {
        xButton("OK").IsEnabled = false;
        var lines = NetworkCheckMgr.instace;
        (XList, List<string>, List<int>, Func<string, IEnumerator>)[] kinds =
        [
            (ShowLines("HttpCheckList", m_httpUrls), m_httpUrls, m_httpUrlDelays, lines.CheckHttpDelayAsync),
            (ShowLines("TcpCheckList", m_tcpUrls), m_tcpUrls, m_tcpUrlDelays, lines.CheckTcpDelayAsync),
        ];
        foreach (var (list, urls, delays, check) in kinds)
        {
            for (var i = 0; i < urls.Count; i++)
            {
                ShowLine(list, i, Localization.Get("in_test"));
                JsonTree? result;
                var checking = check(urls[i]);
                while (!checking.Result(out result))
                    yield return checking.Current;
                // A failed HTTP check has no "ping_val", so -1 is filled in. A failed socket check
                // gives -1 itself but no "error", hence the general text below.
                delays.Add(result.GetInt("ping_val", -1));
                var failure = result.GetString("error", Localization.Get("err_code_12"));
                ShowLine(list, i, delays[i] >= 0 ? delays[i] + "ms" : failure.ReplaceLineEndings(""));
            }
        }
        xButton("OK").IsEnabled = true;
    }

    void TakeFastest()
    {
        // Delays of 80, -1 and 45 give 2. With failures only, or no addresses, the search is for
        // int.MinValue, which isn't in the list, and gives -1.
        var (http, tcp) = (SelectFastIndex(m_httpUrlDelays), SelectFastIndex(m_tcpUrlDelays));
        if (http >= 0)
            ResourceManager.ChangeServerUrl(http);
        if (tcp >= 0)
            GlobalManager.main_actor?.GetComponent<ZemSocketController>()?.ChangeSocketUrl(tcp);
        NetLinks.ShowMessage(http >= 0 || tcp >= 0 ? "best_network_line" : "service_notice_1");
        if (http >= 0 && tcp >= 0)
            ZemBridge.Quietly(() =>
                NetworkCheckMgr.instace.SendNetworkSpeed(m_httpUrls, m_httpUrlDelays, m_tcpUrls, m_tcpUrlDelays));
        CloseUI();
    }
}
