/*
 * Counts down to the raid and offers two ways to get ready: a shield, or a city nearer to the
 * allies. Show hands the end of the day to the queue, OnShow keeps it in m_raid, and SmartUpdate
 * redraws from it and closes the window at zero. The toggle is read in OnClose, so it counts
 * however the window was closed.
 */
namespace Crownmere;

/// <summary>On the eve of the raid: how long it is till then, and how to get ready.</summary>
public sealed class UIUnionBattleTip : XUI
{
    const string Name = "UnionBattleTipUI";
    const int QuietFor = 30 * Span.Day, Shields = 1;

    const string Raid = "raid";

    /// <summary>When the raid begins.</summary>
    int m_raid;

    public UIUnionBattleTip() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Waits for its turn among all that greets the player. The raid may have begun by then.</summary>
    public static void Show() =>
        UIShowQueueMgr.instance!.ShowUI(Name, JsonTree.Create(Raid, Player.GetInt("UnionBattle.times.day_et")));

    public override void OnStart()
    {
        xButton("GotoOpenShield").SetListener(static _ => UICastleBuildingIncrease.Show(Shields));
        xButton("MoveCastle").SetListener(_ => GoToAllies());
        StartSmartUpdate();
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Toggle>("NoShowTip").Value = false;
        m_raid = viewData!.GetInt(Raid);
        SmartUpdate();
    }

    public override void SmartUpdate()
    {
        // Held at 0, so a raid that began while the tip was queued closes it on the first update.
        var left = TimeSpan.FromSeconds(Math.Max(0, m_raid - Now));
        // TotalHours keeps whole days in the count: 26 hours and 5 minutes show as 26 and 05,
        // where Hours would give 02.
        xLabel("Hours").SetText($"{(int)left.TotalHours:00}");
        xLabel("Minutes").SetText($"{left.Minutes:00}");
        xLabel("Seconds").SetText($"{left.Seconds:00}");
        if (left == default)
            CloseUI();
    }

    public override void OnClose(XEvent e)
    {
        if (xWidget<Toggle>("NoShowTip").Value)
            ZemUnionController.MuteBattleTip(QuietFor);
    }

    void GoToAllies()
    {
        // The known meeting place serves if it lies in the lord's present kingdom; otherwise the
        // alliance centre is asked for, and WhileOpen ties the reply to this window.
        var place = Player.GetTree("group.center_message.pos");
        if (place.GetInt("k") == Lord.k)
            Go(place);
        else
            Alliance.GetUnionCenterPos(WhileOpen(reply => Go(reply.GetTree("pos"))));
    }

    void Go(JsonTree place)
    {
        if (place.GetInt("k") != Lord.k)
            GlobalManager.LogError("not in the same kingdom");
        UIWorldMap.ShowAndMove(place.GetInt("x"), place.GetInt("y"), k: place.GetInt("k"));
        CloseUI();
    }
}
