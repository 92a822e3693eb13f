/*
 * Shows a notice with the countdown of a server pause. Show hands over the announcement, OnShow
 * keeps its times, and SmartUpdate rewrites the labels until the end has passed and then closes
 * the window.
 */
namespace Crownmere;

/// <summary>Counts down to the closing of the servers, then to their opening.</summary>
public sealed class UIMaintenance : XUI
{
    ServerPause m_pause;

    public UIMaintenance() => m_clickThrough = true;

    public static void Show(JsonTree maintenaceInfo) => // sic
        UIMgr.instance.ShowUI("MaintenanceUI", JsonTree.Create("maintenace_info", maintenaceInfo));

    public override void OnStart()
    {
        m_waitInterval = 0.5f;
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        var info = e.ps.GetTree("maintenace_info");
        m_pause = new(info);
        xLabel("Notice").SetText(Tints.Plain + Localization.Get(info.GetString("key")));
        // Fills the labels at once instead of at the next tick.
        SmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (m_pause.IsOver)
        {
            CloseUI();
            return;
        }
        // The end is ruled out above, so anything but now means before the start.
        var title = m_pause.IsNow ? "verify_client" : "update_title1";
        xLabel("label_title").SetTextKey(title);
        xLabel("Status").SetTextKey(title);
        xLabel("Time").SetText(m_pause.Countdown);
    }
}
