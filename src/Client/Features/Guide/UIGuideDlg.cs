namespace Crownmere;

/// <summary>Somebody tells the newcomer what comes next. Pop-ups that were there before are read first.</summary>
public sealed class UIGuideDlg : GuideTalk
{
    public const string Name = "GuideDlgUI";

    /// <summary>The voice that speaks; the next one doesn't wait for its end.</summary>
    static int s_voice;

    public static void Show(GuideObj guide) => UIShowQueueMgr.instance!.ShowUI(Name, JsonTree.Create("guide", guide),
        about: guide.talks.FirstOrDefault()?.GetString("content") ?? "");

    public override void OnShow(XEvent e)
    {
        BatteryMgr.instance.OnShowGuideDialog(true);
        ArrowManager.RemoveArrow();
        UIMgr.instance.OnEvent(UIMain.Name, nameof(UIMain.PutOffInvitation));
        base.OnShow(e);
    }

    public override void OnClose(XEvent e)
    {
        BatteryMgr.instance.OnShowGuideDialog(false);
        GuideManager.Tell("ExitView", nameof(UIGuideDlg));
        GlobalManager.main_actor.Alive()?.GetEventController().FireEvent(CommonEventName.Show_Level_Arrow, JsonTree.Create("isShow", true));
    }

    /// <summary>Somebody else wants to be heard.</summary>
    public static void Hush()
    {
        if (s_voice != 0)
            Speaker.Current.Stop(s_voice);
        s_voice = 0;
    }

    protected override GameObject Side(JsonTree talk)
    {
        if (talk.GetString("sound") is { Length: > 0 } voice)
        {
            Hush();
            s_voice = UIMgr.instance.PlaySound("sound/dialog/" + voice, "Voice_Sound2");
        }
        return xSubObject("ui");
    }
}
