namespace Crownmere;

/// <summary>The pioneers: a pass whose levels the player chooses among two plans, and gifts for all when many lords take part.</summary>
public sealed class UIEmpirePioneer : HubPage
{
    internal const string Screen = "EmpirePioneerUI";

    public UIEmpirePioneer() : base(UICelebration.Screen) => m_event = EventPass.Pioneer;

    public static void Show(JsonTree data) => UIMgr.instance.ShowUI(Screen, JsonTree.Create("data", data));

    public override void OnStart() => xWidget<PioneerPages>("pioneers").Begin(OnEscape);

    public override void OnShow(XEvent e) => xWidget<PioneerPages>("pioneers").Open(EventPass.Pioneer);

    protected override void Refresh() => xWidget<PioneerPages>("pioneers").Show(EventPass.Pioneer);
}
