namespace Crownmere;

/// <summary>
/// Says when a store has new goods, and brings them at once for diamonds, so many times. The layout is the part "store_renewal".
/// </summary>
public sealed class StoreRenewal : XUIBehaviour
{
    /// <summary>
    /// Asks for new goods, but not before the player has decided on the old ones: an answer from before his purchase wouldn't know of it.
    /// </summary>
    internal static void AskWhenFree(XUIBehaviour store, Action ask) => UIMgr.instance.ShowNews(store, nameof(StoreRenewal), ask);

    /// <param name="end">The server's time at which the goods change.</param>
    /// <param name="left">How often they may still be changed for the price.</param>
    /// <param name="price">In diamonds; 0 when the next change is free.</param>
    /// <param name="ask">Asks the server for the goods; true when the player wants others.</param>
    /// <param name="spent">What he hears when he has had them changed often enough.</param>
    public void Show(int end, int left, int price, Action<bool> ask, string spent = "msg_update_max")
    {
        // A server whose clock is a little behind would else be asked again and again.
        gameObject.GetWidget<XCountdown>("time").StartCountdown(Math.Max(1, end - Now), () => AskWhenFree(this, () => ask(false)), false);
        gameObject.GetWidget<PriceTag>("btn_refresh").Show("D", price);
        gameObject.GetElement("iconNum").SetActive(left > 0);
        gameObject.GetWidget<Label>("iconNum/num").SetInt(left);
        var button = gameObject.GetElement("btn_refresh");
        button.SetPossible(left > 0);
        button.SetListener(_ =>
        {
            if (left < 1)
                UIMgr.instance.ShowMessage(spent);
            else
                // While he thinks about it they may come by themselves.
                Shop.UseDiamond(price, () => ask(Now < end), message: "store_renew");
        });
    }
}
