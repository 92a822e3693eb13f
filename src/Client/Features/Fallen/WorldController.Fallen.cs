namespace Crownmere;

/// <remarks>Those who fall in the ancient realm.</remarks>
public sealed partial class WorldController
{
    /// <summary>Asks which fallen soldiers the goddess of war would wake up.</summary>
    public static void GetAncientWarGoddessView(UIEventCallback? cb) => Ask("AncientAction.warGoddessView", then: cb);

    public static void AncientWakeUpSoldier(UIEventCallback? cb) => Ask("AncientAction.wakeUpSoldier", then: cb);
}
