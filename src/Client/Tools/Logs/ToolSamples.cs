/*
 * Pairs the names of tool screens with actions that open them, and nothing opens until an action
 * is called.
 */
namespace Crownmere;

/// <summary>The tools for finding a fault, as whoever looks for one sees them.</summary>
sealed class ToolSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["LogViewerUI"] = UILogViewer.Show,
        ["ShowWebLogUI"] = static () =>
        {
            var log = GlobalManager.main_actor.GetComponent<ZemSocketController>()!.log;
            // This is the running game's own log: its lines give way to three samples, which a
            // second opening would otherwise double.
            log.Clear();
            log.AddRange(["send:1029 data:{\"k\":1,\"x\":40,\"y\":72}  10:42:07", "get:1032 data:{\"mapCellData\":[]}  10:42:07",
                "get:1116 data:{\"info\":{\"id\":\"2701\"}}  10:42:31"]);
            UIShowWebLog.Show();
        },
        ["GMPayTestUI"] = UIGMPayTest.Show,
        ["LevelDebugUI"] = static () => UILevelDebug.ShowUI("BR1_4"),
        ["DebugInfoUI"] = static () => UIMgr.instance.ShowUI("DebugInfoUI"),
    };
}
