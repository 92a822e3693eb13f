namespace Crownmere;

/// <remarks>The jungle. Its screen holds the view.</remarks>
public sealed partial class ActivityController
{
    public static void JungleView(UIEventCallback? cb) => Ask("ActivityAction.jungleView", null, cb);

    /// <param name="queue">A party, or "all".</param>
    /// <param name="type">"run" sends it out, "reward" takes what it has brought.</param>
    public static void JungleQueue(string queue, string type, UIEventCallback? cb) =>
        AskForGains("ActivityAction.jungleQueue", JsonTree.Create("queue", queue, "type", type), cb);

    /// <summary>Uses horns to bring a party home earlier.</summary>
    public static void JungleSpeed(string queue, int num, UIEventCallback? cb) =>
        AskForGains("ActivityAction.jungleSpeed", JsonTree.Create("queue", queue, "num", num), cb);

    /// <summary>Fuses boxes, and shows what they have become.</summary>
    /// <param name="cb">Runs when the player has seen it.</param>
    public static void JungleExchange(string item_id, int num, UIEventCallback? cb) =>
        Ask("ActivityAction.jungleExchange", JsonTree.Create("item_id", item_id, "num", num), info =>
            UIShowItemFrame.ShowUI(ZemItemController.GainsOf(info.GetSubJsonTreeList("syncItem")), close_cb: () => cb?.Invoke(info)));

    static void AskForGains(string action, JsonTree request, UIEventCallback? cb) => Ask(action, request, ZemItemController.FlowThen(cb));
}
