namespace Crownmere;

/// <summary>The pioneers: a pass whose levels the player chooses among two plans, and gifts for all when many lords take part.</summary>
public sealed class UIEmpirePioneer() : HubPage(UICelebration.Screen)
{
    internal const string Screen = "EmpirePioneerUI";

    public static void Show(JsonTree data) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("data", data));

    public override void OnStart()
    {
        xWidget<PioneerPages>("pioneers").Begin(OnEscape);
        RefreshOn(EventPass.Pioneer.Place);
    }

    public override void OnShow(XEvent e) => xWidget<PioneerPages>("pioneers").Open(EventPass.Pioneer);

    protected override void Refresh() => xWidget<PioneerPages>("pioneers").Show(EventPass.Pioneer);
}
