/*
 * Shows the event pass of the ancient pioneers, with the widget "pioneers" doing the drawing. Both
 * static entries fetch the pass first and open the screen from the callback, either directly or
 * through the show queue. OnStart hands the widget OnEscape before OnShow opens the pass in it.
 */
namespace Crownmere;

/// <summary>The pioneers of the ancient realm.</summary>
public sealed class UIAncientEmpirePioneer : XUI
{
    const string Screen = "AncientEmpirePioneerUI";

    static readonly EventPass s_pass = EventPass.AncientPioneer;

    public UIAncientEmpirePioneer() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, s_pass);

    public static void Show() => s_pass.Fetch(static _ => UIMgr.instance.ShowUI(Screen));

    /// <summary>Shows it after all that wants to be seen before.</summary>
    public static void ShowInQueue() => s_pass.Fetch(static _ => UIShowQueueMgr.instance!.ShowUI(Screen, new()));

    public override void OnStart() => xWidget<PioneerPages>("pioneers").Begin(OnEscape);

    public override void OnShow(XEvent e) => xWidget<PioneerPages>("pioneers").Open(s_pass);

    protected override void Refresh() => xWidget<PioneerPages>("pioneers").Show(s_pass);
}
