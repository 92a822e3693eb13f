namespace Crownmere;

/// <summary>Records what goes over the socket while its switch is on, and writes it into a text file.</summary>
public sealed class UIShowWebLog : XUI
{
    const int MostShown = 40;

    public UIShowWebLog() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Where the files go: beside the settings, as all that the game writes down for its makers.</summary>
    public static string Folder { get; set; } = Path.GetDirectoryName(CrashFile.Name)!;

    static ZemSocketController Socket => GlobalManager.main_actor!.GetComponent<ZemSocketController>()!;

    public static void Show() => UIMgr.instance.ShowUI("ShowWebLogUI");

    public override void OnStart()
    {
        xWidget<Switch>("startLog").SetListener(on =>
        {
            Socket.saveLog = on;
            Refresh();
        });
        xButton("save").SetListener(_ => Save());
        StartSmartUpdate();
    }

    public override void SmartUpdate() => Refresh();

    protected override void Refresh()
    {
        var log = Socket.log;
        xWidget<Switch>("startLog").IsOn = Socket.saveLog;
        xLabel("count").SetText(Localization.Get("socket_log_count", log.Count));
        xLabel("lines").SetText(Markup.Escape(string.Join('\n', log.TakeLast(MostShown).Reverse())));
        xSubObject("empty").SetActive(log.Count == 0);
        xSubObject("save").SetPossible(log.Count > 0);
    }

    /// <summary>What is written down is taken out of memory.</summary>
    void Save()
    {
        var log = Socket.log;
        if (log.Count == 0)
        {
            UIMgr.instance.ShowMessage("socket_log_empty");
            return;
        }
        var file = Path.Combine(Folder, $"socket-{DeviceClock.Now:yyyyMMdd-HHmmss}.txt");
        try
        {
            Directory.CreateDirectory(Folder);
            File.WriteAllLines(file, log);
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            UIMgr.instance.ShowMessage(Localization.Get("socket_log_failed", ex.Message));
            return;
        }
        log.Clear();
        Refresh();
        UIMgr.instance.ShowMessage(Localization.Get("socket_log_saved", file));
    }
}
