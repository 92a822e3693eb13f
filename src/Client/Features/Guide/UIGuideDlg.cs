namespace Crownmere;

/// <summary>Somebody tells the newcomer what comes next. Pop-ups that were there before are read first.</summary>
public sealed class UIGuideDlg : GuideTalk
{
    public const string Name = "GuideDlgUI";

    public static void Show(GuideObj guide) => UIShowQueueMgr.instance!.ShowUI(Name, JsonTree.Create("guide", guide));

    public override void OnShow(XEvent e)
    {
        BatteryMgr.instance.OnShowGuideDialog(true);
        ArrowManager.RemoveArrow();
        base.OnShow(e);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        BatteryMgr.instance.OnShowGuideDialog(false);
        GuideManager.Tell("ExitView", nameof(UIGuideDlg));
        GlobalManager.main_actor.Alive()?.GetEventController().FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
    }

    protected override GameObject Side(JsonTree talk) => xSubObject("ui");
}
