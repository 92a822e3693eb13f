namespace Crownmere;

/// <summary>People talk with each other, one from the left and one from the right, while a battle waits.</summary>
public sealed class UIGuideHeroDlg : GuideTalk
{
    const string Name = "GuideHeroDlgUI";

    /// <summary>Just below the mask.</summary>
    const int Depth = UIMgr.FRONT_DEPTH - 2;

    public UIGuideHeroDlg() => (m_uiType, m_autoBringFront) = (UI_TYPE.TOP, false);

    public static void Show(GuideObj guide) => UIMgr.instance.ShowUI(Name, JsonTree.Create("guide", guide));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UIMgr.SetDepth(gameObject, Depth);
    }

    protected override GameObject Side(JsonTree talk) =>
        WidgetEx.MutualActivate(xSubObject("ui"), talk.GetString("dir") == "left" ? "left" : "right")!;
}
