/*
 * Opens the guide's dialogues, mask and arrow by name, the first four with steps and hints given
 * directly instead of through GuideManager. Meant uses the keys of Screens.
 */
namespace Crownmere;

/// <summary>The guide's screens with something to say.</summary>
sealed class GuideSamples : ISamples
{
    /// <summary>
    /// Serves both dialogues: without "actionParam3D", GuideObj reads its lines from "actionParam".
    /// Only UIGuideHeroDlg heeds "dir".
    /// </summary>
    static readonly GuideObj s_talk = new("", JsonTree.Create("actionParam", new List<JsonTree>
    {
        JsonTree.Create("id", "cassio", "dir", "left", "content", "guide_welcome_1"),
        JsonTree.Create("id", "H1", "dir", "right", "content", "guide_road_1"),
    }));

    /// <summary>
    /// The mask's step has one parameter, "task_rend", which becomes its Target; as Param(1) is
    /// then "" and not "2", the hole is a rectangle.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["GuideDlgUI"] = static () => UIGuideDlg.Show(s_talk),
        ["GuideHeroDlgUI"] = static () => UIGuideHeroDlg.Show(s_talk),
        ["WeakGuideDialogUI"] = static () => WeakGuideManager.excuteGuide(WeakGuideManager.GetGuideByID("MG56")!),
        ["ScreenMaskUI"] = static () => UIScreenMask.Show(new("", JsonTree.Create("actionParam", new List<string> { "task_rend" }))),
        // The buttons come a frame after the screen.
        ["UIMainUI arrow"] = static () =>
        {
            UIMgr.instance.ShowUI(UIMain.Name);
            UIMgr.instance.NextFrame(static _ => ArrowManager.ShowArrowAtObj(
                GuideActionManager.GetClickRect("btn_PACK"), ArrowDirection.NONE, Localization.Get("word_goTo"), 1));
        },
    };

    // Only what the arrow shows can be tapped.
    public Dictionary<string, string[]> Meant => new()
    {
        ["UIMainUI arrow"] = ["empty list ", "bg lies over it", CitySamples.DrawerInFront],
    };
}
