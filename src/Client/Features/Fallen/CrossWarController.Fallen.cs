namespace Crownmere;

/// <remarks>Those who fall in the war between kingdoms.</remarks>
public sealed partial class CrossWarController
{
    /// <summary>Asks which fallen soldiers the goddess of war would wake up.</summary>
    public static void GetWarGoddessView(UIEventCallback? cb) => Ask("CrossWarAction.warGoddessView", then: cb);

    public static void WakeUpSoldier(UIEventCallback? cb) => Ask("CrossWarAction.wakeUpSoldier", then: cb);
}
