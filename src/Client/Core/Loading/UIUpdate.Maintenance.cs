namespace Crownmere;

/// <remarks>The servers close soon, or are closed. Before that, the player may still enter.</remarks>
public sealed partial class UIUpdate
{
    static ServerPause Announced => new(CityMgr.instance.maintenanceInfo ?? JsonTree.Empty);

    /// <summary>Others call it by name when they learn of a pause.</summary>
    public void UpdateMaintenanceInfo()
    {
        var (pause, isPause) = (Announced, Announced.IsNow || Announced.IsNear);
        xSubObject("MaintenanceInfo").SetActive(isPause);
        ShowButtons(isPause);
        xSubObject("update_area").SetActive(!isPause && !m_isWaiting);
        xSubObject("tipDesc").SetActive(!isPause);
        if (!isPause)
            return;
        xLabel("MaintenanceBtn/Label").SetTextKey(pause.IsNow ? "quit_game" : "word_EG");
        xLabel("MaintenanceTime").SetText(pause.Countdown);
    }

    /// <summary>Only those that lead somewhere.</summary>
    void ShowButtons(bool isPause)
    {
        xSubObject("btnLogin").SetActive(Layouts.Has("SwitchUI"));
        xSubObject("btnKefu").SetActive(AIHelpMgr.IsOffered);
        xSubObject("btnNotice").SetActive(isPause);
        xWidget<UIGridEx>("buttons").Reposition();
    }

    void OnMaintenanceButton(GameObject button)
    {
        if (Announced.IsNow)
            OnEscape();
        else
            CityMgr.instance.preMaintenanceWaitForEnter = false;
    }
}
