namespace Crownmere;

/// <summary>Shows developers what went wrong, when the server's settings say "debug".</summary>
public sealed class UIShowException : XUI
{
    const string Name = "ShowExceptionUI";

    public UIShowException() => (m_uiType, m_modal) = (UI_TYPE.TOP, MODAL_TYPE.MODAL_WITH_DARK);

    /// <summary>The first failure stays until it is closed: those that follow mostly come from it.</summary>
    public static void Show(string error)
    {
        if (UIMgr.instance.Alive()?.IsUIActive(Name) == false)
            UIMgr.instance.ShowUI(Name, JsonTree.Create("error", error));
    }

    public override void OnShow(XEvent e)
    {
        xLabel("error").SetText(Markup.Escape(e.ps.GetString("error")));
    }
}
