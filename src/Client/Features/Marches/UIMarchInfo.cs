/*
 * Lists the player's marches as cards whose buttons depend on the kind, direction and remaining
 * time of each march. OnShow asks the server for the queue and draws at once what is known
 * already; UpdateUI draws everything again when a march changes or a countdown ends. Fill wraps
 * each record in an OwnMarch, which answers what may be done with it, and hands the buttons to
 * Wire. Actions that lead elsewhere go through Leave, which closes this window first.
 */
namespace Crownmere;

/// <summary>All marches of the player. From here he finds them on the map, makes them faster or calls them home.</summary>
public sealed class UIMarchInfo : XUI
{
    const int CardHeight = 184;

    public UIMarchInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void ShowUI() => UIMgr.instance.ShowUI("MarchInfoUI");

    public override void OnStart()
    {
        xWidget<EmptyState>("noMarch").SetNext(() =>
        {
            CloseUI();
            UIWorldMap.Show();
        });
    }

    public override void OnShow(XEvent e)
    {
        WorldMap.ReqMarchQueueData();
        UpdateUI();
    }

    /// <summary>Others call this by its name when a march has changed.</summary>
    public void UpdateUI()
    {
        var marches = WorldMap.GetShowMarchQueueList();
        xWidget<XList>("MarchList").Fill(marches, Fill);
        // The window is fitted to it, so it shows until then.
        xSubObject("MarchList").SetActive(true);
        xWidget<EmptyState>("noMarch").Show(marches.Count == 0);
        // Two marches ask for 368; with none the height is 0 and the empty state's room is added
        // instead.
        topFrame!.FitTo(xWidget<ScrollView>("MarchList"), marches.Count * CardHeight, marches.Count > 0 ? 0 : EmptyState.RoomWithStep);
        xSubObject("MarchList").SetActive(marches.Count > 0);
    }

    void Fill(GameObject row, JsonTree record)
    {
        var march = new OwnMarch(record);
        row.Name = march.Id;
        row.GetWidget<Sprite>("Icon").SetSpriteName(march.Icon);
        row.GetWidget<Label>("MarchStateLabel").SetText(march.State);
        row.GetWidget<Label>("UnionInfo").SetText(march.Soldiers > 0
            ? Localization.Get("Watchtower_43", XUtil.ToFormatString(march.Soldiers, 1))
            : "");
        var target = row.GetWidget<Label>("Target");
        target.SetText(march.Target);
        target.SetListener(_ => Leave(march.ShowTarget));

        // With a start of 900, an end of 1000 and the time at 940, 60 of 100 seconds are left. The
        // countdown starts only from one second up, so a march that is already due doesn't call
        // UpdateUI again from here.
        var left = march.End - Now;
        row.GetElement("TimeProcess").SetActive(left >= 1);
        if (left >= 1)
        {
            row.GetWidget<XProgressSlideBar>("TimeProcess").StartProgress(left, march.End - march.Start, false);
            row.GetWidget<XCountdown>("TimeLeft").StartCountdown(left, UpdateUI);
        }

        // Only a march whose time has run out can count as fighting; it then offers neither
        // "Accelerate" nor "FuncBtn".
        var isFighting = left < 1 && WorldController.CheckShowRefByMarchTP(march.Kind, march.To);
        Wire(row, "GoTo", march.Kind != MARCH_TP.MARCH_TYPE_SHELTER, () => Leave(march.Find));
        Wire(row, "Detail", march.Soldiers > 0 && march.Kind != MARCH_TP.MARCH_TP_LORD_BACK, () => UIMarchDetailInfo.ShowUI(record));
        Wire(row, "Accelerate", march.CanHurry && !isFighting && march.Kind != MARCH_TP.MARCH_TP_LORD_BACK,
            () => UISpeedMarch.Show(march.Id));
        Wire(row, "FuncBtn", march.CanReturn && !isFighting, () => Leave(march.Return));
        // This one keeps the window open, as do the details, the speed-up and the rally.
        Wire(row, "Disband", march.CanDisband, () => WorldMap.DissolveMass(march.MassId));
        Wire(row, "Rally", march.IsRally && march.To != MarchTo.MARCH_TO_BACK, () => UIRallyShow.Show(march.MassId));
        row.GetWidget<UIGridEx>("buttons").Reposition();
    }

    void Leave(Action then)
    {
        CloseUI();
        then();
    }

    /// <summary>
    /// Each fill gives the button a new action bound to the current record, even while it is
    /// hidden.
    /// </summary>
    static void Wire(GameObject row, string button, bool isShown, Action act)
    {
        row.GetElement(button).SetActive(isShown);
        row.GetElement(button).SetListener(_ => act());
    }
}
