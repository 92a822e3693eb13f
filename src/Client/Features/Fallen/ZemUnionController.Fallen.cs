namespace Crownmere;

/// <remarks>Those who fell in the battle of the alliances.</remarks>
public sealed partial class ZemUnionController
{
    /// <summary>Asks which of them the goddess of war would wake up. When she is gone, her button goes too.</summary>
    public static void GetUnionBattleWarGoddessView(UIEventCallback? cb) =>
        Ask("UnionBattleAction.warGoddessView", null, (error, info) =>
        {
            if (error == HttpController.Ok)
            {
                cb?.Invoke(info);
                return;
            }
            Alliance.GetUnionBattleView(null);
            UIMgr.instance.OnEvent("UIMainUI", "HideUB_WAR_GODDESS");
        });

    public static void UnionBattleWakeUpSoldier(UIEventCallback? cb) => Ask("UnionBattleAction.wakeUpSoldier", then: cb);
}
