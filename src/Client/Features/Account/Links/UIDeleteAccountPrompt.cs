namespace Crownmere;

/// <summary>Stands in place of the game when the account was deleted, and says where help can be had.</summary>
public sealed class UIDeleteAccountPrompt : XUI
{
    public UIDeleteAccountPrompt() => (m_uiType, m_modal) = (UI_TYPE.TOP, MODAL_TYPE.MODAL_WITH_DARK);

    /// <param name="uid">The account that was refused.</param>
    /// <param name="content">Text key of the message; empty for the usual one.</param>
    /// <param name="code">Text key of a second line.</param>
    /// <param name="show_server">The player may go on in another kingdom.</param>
    public static void Show(string uid, string content, string code, bool show_server) =>
        UIMgr.instance.ShowUI("DeleteAccountPromptUI",
            JsonTree.Create("uid", uid, "content", content, "code", code, "show_server", show_server));

    public override void OnStart()
    {
        xButton("btn_help").SetListener(static _ => AIHelpMgr.ShowConversation());
        xButton("btn_server").SetListener(_ => UISelectServer.Show(viewData!.GetString("uid")));
        xButton("btn_mail").SetListener(_ =>
        {
            CloseUI();
            UISwitchMailLogin.Show(false);
        });
        xButton("btn_exit").SetListener(static _ => GlobalManager.instance.Quit());
    }

    public override void OnShow(XEvent e)
    {
        var (uid, content) = (e.ps.GetString("uid"), e.ps.GetString("content"));
        xLabel("Message").SetText(Localization.Get(content == "" ? "deleteCanGet" : content, uid == "" ? "" : $"({Markup.Escape(uid)})"));
        xLabel("Message2").SetTextKey(e.ps.GetString("code"));
        var buttons = xWidget<UIGridEx>("Grid");
        buttons.gameObject.GetElement("btn_help").SetActive(AIHelpMgr.IsOffered);
        buttons.gameObject.GetElement("btn_mail").SetActive(!e.ps.GetBool("show_server"));
        buttons.gameObject.GetElement("btn_server").SetActive(e.ps.GetBool("show_server"));
        buttons.Reposition();
    }

    // There is no game behind it.
    public override void OnEscape() { }
}
