using System.Collections;

namespace Crownmere;

/// <remarks>Measures the way to each server. Results are trees with "ping_val" in milliseconds.</remarks>
public sealed partial class NetworkCheckMgr
{
    const int Probes = 3;

    /// <summary>A failure gives an "error" in place of "ping_val".</summary>
    public IEnumerator CheckHttpDelayAsync(string httpUrl)
    {
        var start = Time.RealNow;
        GetResult? reply;
        var asking = GlobalManager.http.GetAsync(httpUrl);
        while (!asking.Result(out reply))
            yield return asking.Current;
        yield return reply.error == HttpController.Ok
            ? JsonTree.Create("ping_val", Milliseconds(Time.RealNow - start))
            : JsonTree.Create("error", reply.error);
    }

    /// <summary>A server that can't be reached gives -1.</summary>
    public IEnumerator CheckTcpDelayAsync(string tcpUrl) => new SocketCheckSpeed(tcpUrl).GetPingSpeedAsync(Probes);

    /// <summary>Tells the server how fast each of its addresses is from here; -1 stands for a failure.</summary>
    public void SendNetworkSpeed(List<string> httpUrls, List<int> httpSpeeds, List<string> tcpUrls, List<int> tcpSpeeds)
    {
        var speeds = new JsonTree();
        foreach (var (url, speed) in httpUrls.Zip(httpSpeeds).Concat(tcpUrls.Zip(tcpSpeeds)))
            speeds[ServerIn(url)] = speed;
        GlobalManager.requestMgr.Request("ClientAction2.setNetworkSpeed",
            new() { ["platform"] = XUtil.GetRefPlatform(), ["domain_speed"] = speeds });
    }

    internal static int Milliseconds(double seconds) => (int)Math.Round(seconds * 1000);
}
