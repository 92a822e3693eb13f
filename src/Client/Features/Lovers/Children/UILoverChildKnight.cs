/*
 * Shows the figure and title of one child and, on a tap, closes and runs the callback it was
 * given.
 */
namespace Crownmere;

/// <summary>Cheers a child who has just been knighted.</summary>
public sealed class UILoverChildKnight : XUI
{
    Action? m_cb;

    /// <param name="cb">What comes when the player has seen enough.</param>
    public static void Show(string id, Action? cb) => UIMgr.instance.ShowUI("LoverChildKnightUI", JsonTree.Create("id", id, "cb", cb));

    public override void OnStart()
    {
        xSubObject("ui").SetListener(_ =>
        {
            // Closed first, so that the callback can open the next screen after this one has gone.
            CloseUI();
            m_cb?.Invoke();
        });
    }

    public override void OnShow(XEvent e)
    {
        m_cb = e.ps.GetObject("cb") as Action;
        // An unknown id leaves the figure and text as they are, but m_cb is already stored, so a
        // tap still leads on.
        if (Lovers.GetChildInfo(e.ps.GetString("id")) is not { } child)
            return;
        xWidget<XModelPreviewer>("figure").PreviewModel(LoverController.FigureOfChild(child), 1);
        xLabel("desc").SetText(Localization.Get(LoverController.StageOf(child).GetString("frist_seal.0.key"),
            Markup.Escape(child.GetString("OffspringName")), Localization.Get(child.GetString("OffspringType"))));
    }
}
