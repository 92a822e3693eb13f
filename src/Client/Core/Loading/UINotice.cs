namespace Crownmere;

/// <summary>What the server wants to say before the log-in. After a notice that closes the game there is only the way out.</summary>
public sealed class UINotice : XUI
{
    const int LeastHeight = 84;

    public UINotice() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(JsonTree notice) => UIMgr.instance.ShowUI("NoticeUI", notice);

    public override void OnShow(XEvent e)
    {
        var isOpen = e.ps.GetString("status", "ok") == "ok";
        xLabel("report_title").SetText(e.ps.GetString("title"));
        xLabel("report").SetText(e.ps.GetString("content"));
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xLabel("report").Height, LeastHeight);
        xButton("ok").SetTextKey(isOpen ? "s_ok" : "s_exit_game");
        xButton("ok").SetListener(_ =>
        {
            if (isOpen)
                GlobalManager.GotoState(GlobalManager.SN_PLATFORM_LOGIN, new());
            else
                GlobalManager.instance.Quit();
        });
    }

    // Only the button leads on.
    public override void OnEscape() { }
}
