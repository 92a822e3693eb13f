namespace Crownmere;

/// <remarks>Which notices the player wants to get.</remarks>
public sealed partial class MainActorController
{
    /// <summary>Switches a notice on (1) or off (0).</summary>
    public void reqNoticeSetting(int id, int setting, XCallbackFunc? cb) =>
        ZemBridge.instance.Request("UserAction.gameNoticeSetting", JsonTree.Create("id", id, "setting", setting), (_, _, _, info) =>
        {
            Player.SetInt($"notice_setting.{id}", setting, true);
            cb?.Invoke(info);
        });
}
