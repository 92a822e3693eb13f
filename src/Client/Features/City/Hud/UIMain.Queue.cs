namespace Crownmere;

/// <remarks>All work that runs against the clock, a row for each. The list is made anew whenever something ends or begins.</remarks>
public sealed partial class UIMain
{
    /// <summary>The rows in their order. On the world map what happens at home doesn't show.</summary>
    static readonly (bool AtHomeOnly, Action<UIMain, XList> Add)[] s_rows =
    [
        (true, static (ui, list) => ui.UpdateBuilding(list)),
        (true, static (_, list) => UpdateInstituteData(list)),
        (true, static (ui, list) => ui.UpdateRepairData(list)),
        (true, static (ui, list) => ui.UpdateWallInfo(list)),
        (true, static (ui, list) => ui.UpdateTrapDataList(list)),
        (true, static (ui, list) => ui.ShowSoldiersList(list)),
        (true, static (ui, list) => ui.UpdateShelterQueue(list)),
        (false, static (ui, list) => ui.UpdateTreatHurtProgress(list)),
        (false, static (ui, list) => ui.ShowCombineDiamond(list)),
        (false, static (ui, list) => ui.ShowMarchList(list)),
        (false, static (ui, list) => ui.UpdateAllianceActivityTask(list)),
        (false, static (ui, list) => ui.UpdateForgingQueue(list)),
        (false, static (ui, list) => ui.UpdateAlchemyQueue(list)),
    ];

    bool m_openQueue = true;
    bool on_update_queue_list;

    /// <summary>Folds the list away or brings it back.</summary>
    public void ShowQueueList(bool visible)
    {
        m_openQueue = visible;
        xSubObject("queue/widget").LocalScale = new(1, visible ? 1 : 0, 1);
        xSubObject("queue/flag").LocalAngles = new(0, visible ? 0 : 180, 0);
        FitLeftColumn();
    }

    /// <summary>A row that asks for a new list while it is made gets it in the next frame.</summary>
    public void UpdateQueueList()
    {
        // An answer may come when the player has gone on and this screen was let go.
        if (Destroyed)
            return;
        if (on_update_queue_list)
        {
            NextFrameOnce(nameof(UpdateQueueList), _ => UpdateQueueList());
            return;
        }
        var list = Part<XList>("BuildQueueList");
        // What a map hides is shown anew when it comes back.
        if (!list.gameObject.Active)
            return;
        on_update_queue_list = true;
        try
        {
            list.Clear();
            // A row that fails must not take the others along.
            foreach (var (atHomeOnly, add) in s_rows)
            {
                if (!atHomeOnly || m_uiState != WorldView)
                    GlobalManager.Guard(() => add(this, list));
            }
        }
        finally
        {
            on_update_queue_list = false;
        }
        list.Layout(false);
        FitLeftColumn();
    }

    void ShowQueueView(XEvent e) => ShowQueueList(e.ps.GetBool("isShow"));

    /// <summary>Both build queues, or one row for builders who wait.</summary>
    void UpdateBuilding(XList list)
    {
        var isBusy = false;
        foreach (var queue in City.BuildingQueueList.Values.OfType<JsonTree>().ToArray())
        {
            if (!ZemCityController.BuildOnUpgrade(queue))
                City.CheckBuildUpgradeOver();
            else if (City.GetBuildByIdu(queue.GetString("build_idu")) is { } building)
            {
                AddRow<XQueueItemBuilding>(list).data = JsonTree.Create("buildQueue", queue, "building", building);
                isBusy = true;
            }
        }
        if (isBusy)
            Guide.SetHandleState("queue.build", false);
        else
            AddRow<XQueueItemBuilding>(list).data = null;
    }

    /// <summary>Without an institute, and as long as there is no place for one, nobody waits for studies.</summary>
    static void UpdateInstituteData(XList list)
    {
        if (City.FindBuild(EnumBuildName.Institute, false) != "")
            AddRow<XQueueItemTech>(list).data = null;
    }

    static T AddRow<T>(XList list) where T : Component, new() => list.AddElement(false)!.gameObject.GetOrAdd<T>();

    /// <summary>Adds a row for work that has an end. Work that is over shows no time and waits for a tap.</summary>
    /// <param name="kind">Names the picture of the work.</param>
    /// <param name="button">The sprite that tells what a tap does; null for speeding the work up.</param>
    GameObject AddRow(XList list, string kind, string title, int seconds, string? button, Action tap, StdCallbackFunc? atEnd = null)
    {
        var row = list.AddElement(false)!.gameObject;
        row.GetWidget<Sprite>("kind").SetSpriteName("work_" + kind);
        row.GetWidget<Label>("name").SetText(title);
        if (seconds >= 1)
        {
            row.GetWidget<XCountdown>("time").StartCountdown(seconds, atEnd ?? UpdateQueueList);
            row.GetWidget<XCountdown>("time").KeepStep();
        }
        else
            XQueueItemBase.ShowTitleAlone(row, title);
        if (button is not null)
            row.GetWidget<Sprite>("Btn_Queue_Cell").SetSpriteNameAndAdjust(button);
        XQueueItemBase.AnswerTaps(row, tap);
        return row;
    }
}
