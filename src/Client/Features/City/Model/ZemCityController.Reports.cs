namespace Crownmere;

/// <remarks>Reports of changed queues, which the server can ask for to find out why a player's times are wrong.</remarks>
public sealed partial class ZemCityController
{
    /// <param name="queue">The queue's record.</param>
    /// <param name="path">What changed it.</param>
    public static void SetBuildQueueLog(JsonTree? queue, string path)
    {
        queue ??= JsonTree.Empty;
        Report($"queue:{queue["queue"]} idu:{queue["build_idu"]} st:{queue["start_time"]} et:{queue["time"]}", path);
    }

    public static void SetTechQueueLog(string techId, int lv, int et, string path) => Report($"techId:{techId} lv:{lv} et:{et}", path);

    static void Report(string line, string path)
    {
        if (GlobalManager.main_actor?.GetPropController() is not { } player || player.GetInt("debug_time") != 1)
            return;
        line = $"{line} ct:{Now} path:{path}\n";
        var uidk = player.GetString("lord.uidk");
        ZemBridge.instance.Request("ClientAction2.setClientData", JsonTree.Create("error_msg", line, "error_level", 1,
            "platform", XUtil.GetRefPlatform(), "uidk", uidk, "uid", uidk, "version", VersionNo.core_version_string),
            showLoading: false, isHandleError: true, msg_block: false);
        GlobalManager.Log(line);
    }
}
