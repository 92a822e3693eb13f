namespace Crownmere;

/// <summary>Tells the server what went wrong in the game, so that its makers hear of it.</summary>
public static class ErrorReport
{
    static readonly TimeSpan s_quietTime = TimeSpan.FromSeconds(60);

    static readonly Lock s_lock = new();
    static DateTime s_lastReport;

    /// <summary>Reports a failure, from any thread.</summary>
    /// <param name="activelyReport">Also when there was another report a moment ago.</param>
    public static void SendExceptionToServer(Exception ex, JsonTree? ctx = null, bool activelyReport = false) =>
        SendToServer("except", ex.ToString(), ctx, activelyReport);

    public static void SendToServer(string type, string err_str, JsonTree? ctx = null, bool activelyReport = false)
    {
        var bridge = GlobalManager.requestMgr;
        if (GlobalManager.isQuitting || !bridge.IsAlive() || !MayReport(activelyReport))
            return;
        var (text, context) = (Secrets.Mask(err_str), Secrets.Mask(ctx?.ToString() ?? ""));
        ThreadManager.RunOnMainThread(_ => Send(bridge, type, text, context));
    }

    static bool MayReport(bool activelyReport)
    {
        lock (s_lock)
        {
            if (!activelyReport && DeviceClock.UtcNow - s_lastReport < s_quietTime)
                return false;
            s_lastReport = DeviceClock.UtcNow;
            return true;
        }
    }

    static void Send(ZemBridge bridge, string type, string text, string context)
    {
        if (!bridge.IsAlive() || GlobalManager.main_actor?.GetPropController() is not { } player)
            return;
        var platform = XUtil.GetRefPlatform();
        var report = JsonTree.Create("type", type, "client", $"{platform}_{LocalizationMgr.os_lang_short}_{VersionNo.core_version_string}",
            "device", Device.Model, "log", text, "ctx", context, "m", Environment.WorkingSet >> 20,
            "v", VersionNo.core_version_string, "p", platform);
        var uidk = player.GetString("lord.uidk");
        if (uidk != "")
            (report["actor_id"], report["actor_uid"], report["vip"]) = (player.GetString("id"), uidk, player.GetInt("user_info.vip_lv"));
        // Nobody waits for the answer, and a report that fails must not bring forth the next one.
        bridge.Request("ClientAction2.setClientData", JsonTree.Create("error_msg", report, "error_level", 1,
            "platform", platform, "uidk", uidk, "uid", uidk, "version", VersionNo.core_version_string),
            showLoading: false, isHandleError: true, msg_block: false);
    }
}
