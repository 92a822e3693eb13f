namespace Crownmere;

/// <summary>The server no longer takes the code that was mailed to the player: he asks for a new one, or plays as a guest.</summary>
public sealed class UIEmailLoginError : XUI
{
    public UIEmailLoginError() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="title">Text key.</param>
    /// <param name="content">Text key of the message.</param>
    /// <param name="cb">Told when the player goes on as a guest.</param>
    public static void ShowUI(string title, string content, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("EmailLoginErrorUI", JsonTree.Create("title", title, "content", content, "callback", cb));

    public override void OnStart()
    {
        xButton("btnGuest").SetListener(_ => Leave(viewData?.GetUIEventCallback("callback")));
        xButton("btnEmail").SetListener(_ => Leave(static _ => UISwitchMailLogin.Show(false)));
        xWidget<UIGridEx>("Grid").Reposition();
    }

    public override void OnShow(XEvent e)
    {
        xLabel("title").SetTextKey(e.ps.GetString("title"));
        xLabel("content").SetTextKey(e.ps.GetString("content"));
    }

    // Only the buttons lead on.
    public override void OnEscape() { }

    void Leave(UIEventCallback? then)
    {
        CloseUI();
        then?.Invoke(JsonTree.Empty);
    }
}
