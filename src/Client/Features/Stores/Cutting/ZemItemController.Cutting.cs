namespace Crownmere;

/// <remarks>Stones that are cut into diamonds.</remarks>
public sealed partial class ZemItemController
{
    const string Cutting = "maincity.combine_diamond";

    /// <summary>Has stones of a kind cut into diamonds.</summary>
    public void CombineDiamond(string type, XCallbackFunc? cb) =>
        Ask("FriendAction.combineDiamond", JsonTree.Create("type", type), info =>
        {
            var cutting = JsonTree.Create("end_time", info.GetInt("end_time"), "type", info.GetInt("type"));
            Player.UpdatePropertySet(new() { [Cutting] = cutting });
            cb?.Invoke(info);
        });

    /// <summary>Fetches the diamonds that have been cut.</summary>
    public void GetCombineDiamond(XCallbackFunc? cb) => Ask("FriendAction.getCombineDiamond", new(), info =>
    {
        cb?.Invoke(info);
        Player.UpdatePropertySet(new() { [Cutting] = null });
    });

    /// <summary>Fetches the diamonds that friends have sent.</summary>
    public void DiamondGiftList(XCallbackFunc? cb) => Ask("GiftAction.diamondGiftList", null, info => cb?.Invoke(info));
}
