namespace Crownmere;

/// <summary>Shows what the game has noted and asked lately, and leads to the other tools for finding a fault.</summary>
public sealed class UILogViewer : XUI
{
    /// <summary>So many lines can be drawn as one text.</summary>
    const int MostShown = 80;

    public UILogViewer() => (m_uiType, m_modal) = (UI_TYPE.TOP, MODAL_TYPE.MODAL_WITH_DARK);

    /// <summary>What the chosen tab says.</summary>
    List<string> Lines => xWidget<UIToggleEx>("tabs").currentTab.Alive()?.gameObject.Name switch
    {
        "errors" => LogMgr.Lines(onlyErrors: true),
        "requests" => LogStatisticsMgr.Summary(),
        "device" => [DebugInfo.GetHostInfo(), DebugInfo.GetProfilerInfo()],
        _ => LogMgr.Lines(onlyErrors: false),
    };

    public static void Show() => UIMgr.instance.ShowUI("LogViewerUI");

    public override void OnStart()
    {
        xWidget<UIToggleEx>("tabs").SetListener(Refresh);
        xButton("copy").SetListener(_ => OtherManager.getInstance().SetSystemCopyContent(string.Join('\n', Lines), true));
        xButton("socket").SetListener(_ => Leave(UIShowWebLog.Show));
        xButton("levels").SetListener(_ => Leave(static () => UILevelDebug.ShowUI(Campaign.GetLatestLevel())));
        xButton("payments").SetListener(_ => Leave(UIGMPayTest.Show));
    }

    protected override void Refresh()
    {
        var lines = Lines;
        xLabel("lines").SetText(Markup.Escape(string.Join('\n', lines.Take(MostShown))));
        xSubObject("empty").SetActive(lines.Count == 0);
        xWidget<ScrollView>("Panel").ResetPosition();
    }

    void Leave(Action open)
    {
        CloseUI();
        open();
    }
}
