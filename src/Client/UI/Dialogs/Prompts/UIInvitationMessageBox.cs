namespace Crownmere;

/// <summary>Tells of an invitation.</summary>
public sealed class UIInvitationMessageBox : XUI
{
    public UIInvitationMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">The ready texts "tip", the title, and "message".</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("InvitationMessageBoxUI", JsonTree.Create("data", data));

    public override void OnStart() => xButton("btn").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        xLabel("tip").SetText(e.ps.GetString("data.tip"));
        xLabel("Message").SetText(e.ps.GetString("data.message"));
    }
}
