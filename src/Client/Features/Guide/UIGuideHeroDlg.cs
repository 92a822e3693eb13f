namespace Crownmere;

/// <summary>People talk with each other, one from the left and one from the right, while a battle waits.</summary>
public sealed class UIGuideHeroDlg : GuideTalk
{
    const string Name = "GuideHeroDlgUI";

    public static void Show(GuideObj guide) => UIMgr.instance.ShowUI(Name, JsonTree.Create("guide", guide));

    protected override string FigureOf(string who) => ConfigManager.GetConfig("hero", who)?.GetString("res_path") ?? base.FigureOf(who);

    protected override GameObject Side(JsonTree talk) =>
        WidgetEx.MutualActivate(xSubObject("ui"), talk.GetString("dir") == "left" ? "left" : "right")!;
}
