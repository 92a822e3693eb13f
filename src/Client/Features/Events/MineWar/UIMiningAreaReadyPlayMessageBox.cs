namespace Crownmere;

/// <summary>Reminds the player that his round of the mine war is about to begin, without getting in his way.</summary>
public sealed class UIMiningAreaReadyPlayMessageBox : XUI
{
    const string Screen = "MiningAreaReadyPlayMessageBox";

    Action? m_cb;

    /// <param name="cb">Runs when the player closes it.</param>
    public static void Show(Action cb) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("cb", cb));

    /// <summary>Reminds the player once nothing else is in front of him.</summary>
    public static void ShowInQueue(Action cb) => UIShowQueueMgr.instance!.ShowMainWorldOpenUI(Screen, JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        xButton("Bg").SetListener(static _ => UIMiningArea.Show());
        xButton("CloseBtn").SetListener(_ =>
        {
            m_cb?.Invoke();
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        m_cb = e.ps.GetObject("cb") as Action;
        var war = ActivityController.MineWarData;
        var start = war?.GetInt($"times_list.{war.GetString("sign_times_no")}.times_start_time") ?? 0;
        if (war is null || war.GetInt("join_times_no") > 0 || start < Now)
        {
            CloseUI();
            return;
        }
        var clock = xWidget<XCountdown>("Message");
        clock.stringFormatStr = Localization.Get("wold_diggings_Open");
        clock.StartCountdown(start - Now, CloseUI, false);
    }
}
