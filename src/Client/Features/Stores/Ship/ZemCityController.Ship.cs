/*
 * Sends the merchant ship's requests, keeps its view in the player's data under Boat, and tells
 * the guide whether something waits there. Only GetBoatView writes the view here; after buying,
 * locking or unlocking, the caller's callback has to bring it up to date.
 */
namespace Crownmere;

/// <remarks>The shop on the merchant ship.</remarks>
public sealed partial class ZemCityController
{
    internal const string Boat = "boatView";

    public void GetBoatView(UIEventCallback? cb) => Ask("BuildingAction.boatView", null, info =>
    {
        // Stored before the callback runs, since a window opened by it reads the view from the
        // player's data.
        Player.SetSubJsonTree(Boat, info, true);
        cb?.Invoke(info);
    });

    public void BoatShopBuy(string id, UIEventCallback? cb) => Ask("BuildingAction.boatShop", JsonTree.Create("id", id), reply =>
    {
        cb?.Invoke(reply);
        Tasks.Count(Deed.ShipTrade, 1);
    });

    /// <summary>Keeps a good in the shop while others change.</summary>
    public void BoatShopLock(string id, UIEventCallback? cb) => Ask("BuildingAction.boatLock", JsonTree.Create("id", id), cb);

    public void BoatShopUnLock(string id, UIEventCallback? cb) => Ask("BuildingAction.boatUnlock", JsonTree.Create("id", id), cb);

    void OnBoatChanged(XEvent e) => CheckBoatRed();

    void CheckBoatRed()
    {
        if (Player.GetSubJsonTree(Boat) is not { } shop || !Features.CheckFeatureIsUnlock(EnumBuildName.Boat))
            return;
        // One id with the state 1 in either part is enough, and a missing part counts as empty.
        var isWaiting = ((string[])["normal", "special"]).Any(part =>
            shop.GetSubJsonTree(part) is { } goods && goods.GetKeysArray().Any(id => goods.GetInt(id) == 1));
        Guide.SetHandleState(Boat, isWaiting);
    }
}
