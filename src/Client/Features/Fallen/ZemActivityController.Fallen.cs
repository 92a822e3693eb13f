namespace Crownmere;

/// <remarks>Those who fell in the war for the empire.</remarks>
public sealed partial class ZemActivityController
{
    /// <summary>Asks which of them the goddess of war would wake up.</summary>
    public static void EmpireWarGoddessView(UIEventCallback? cb) => Ask("EmpireWarAction.warGoddessView", then: cb);

    public static void EmpireWakeUpSoldier(UIEventCallback? cb) => Ask("EmpireWarAction.wakeUpSoldier", then: cb);
}
