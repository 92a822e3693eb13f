/*
 * Shows one cart of the mineral tycoon and lets the player send it off or unload it. Refresh
 * redraws everything from the shared Tycoon view, both when that view changes and when a countdown
 * ends. Sending writes the new state into the cart and fires the change event, which leads back to
 * Refresh; collecting closes the screen once the reply is in.
 */
namespace Crownmere;

/// <summary>A cart of the mineral tycoon: what it carries, and how it comes home.</summary>
public sealed class UIMineralTycoonMining : XUI
{
    public UIMineralTycoonMining() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Place => viewData!.GetString("id");

    static JsonTree Carts => ZemActivityController.Tycoon.View.GetTree("list");

    /// <summary>Seconds until the cart arrives that is on its way; 0 when all stand still.</summary>
    static int Receiving => Carts.GetKeys().Max(place =>
        Math.Max(0, (ZemActivityController.MinecartIn(Carts, place)?.Cart.GetInt("end_time") ?? 0) - Now));

    /// <param name="id">The cart's place.</param>
    public static void Show(string id) => UIMgr.instance.ShowUI("MineralTycoonMiningUI", JsonTree.Create("id", id));

    public override void OnStart() => RefreshOn(ZemActivityController.Tycoon.Place);

    protected override void Refresh()
    {
        if (ZemActivityController.MinecartIn(Carts, Place) is not var (id, cart))
        {
            CloseUI();
            return;
        }
        // The wait covers all carts, this one too, so it is tested together with isOut below. Max
        // would throw on an empty list, but the check above has already found a cart.
        var (row, wait, isOut) = (UIMineralTycoon.Row(id), Receiving, cart.GetInt("status") == MineralCart.OnItsWay);
        // A cart that stands shows the full time from its row. One that has arrived but isn't
        // unloaded still counts as out, with 0 left.
        var left = isOut ? Math.Max(0, cart.GetInt("end_time") - Now) : row.GetInt("unlock_time");
        xLabel("label_title").SetText(ZemItemController.GetItemName(row.GetString("item")));
        xWidget<Sprite>("cart").SetSpriteName(ZemItemController.GetItemIcon(row.GetString("item")));
        xWidget<XList>("itemList").Fill(UIMineralTycoon.Loads(id).SelectMany(static thing => JsonTree.ToID_CountArray(thing)),
            static (cell, one) => cell.FindComponent<XZemViewBox>()!.SetItem(one.id, one.count));
        xLabel("Des").SetText(!isOut && wait > 0 ? Localization.Get("minerCarAnotherCar") : "");

        // The next one can leave as soon as that has arrived.
        if (!isOut && wait > 0)
            TimerMgr.instance.SetEndTimeTimer(this, "a mine cart arrives", Now + wait, ShowAnew);

        var (send, clock) = (xButton("btnGet"), xWidget<XCountdown>("CountDown"));
        // An earlier Refresh may have started the clock, while a cart that stands needs a fixed
        // text.
        clock.StopCountDown();
        send.IsEnabled = !isOut && wait == 0;
        send.SetListener(_ => Send(cart));
        if (isOut && left > 0)
            clock.StartCountdown(left, Refresh, false);
        else
            clock.Label.SetText(XCountdown.GetTimeString(left));
        // For a cart that is out, the time is worked out again at the click, as the captured one
        // is as old as the last redraw.
        xButton("btnGetNow").SetListener(_ => CollectNow(isOut ? cart.GetInt("end_time") - Now : left));
    }

    void Send(JsonTree cart) => Activities.BeginMineralTycoon(Place, reply =>
    {
        (cart["status"], cart["end_time"]) = (MineralCart.OnItsWay, reply.GetInt("end_time"));
        // Fired after both values are set, so that the redraw finds the cart on its way.
        Player.FirePropertyChangeEvent(ZemActivityController.Tycoon.Place);
    });

    /// <summary>Unloads the cart. Each hour that it would still need costs a seal.</summary>
    void CollectNow(int left)
    {
        if (left < 1)
            Collect();
        else
            UIMgr.instance.ShowMessageBox(Localization.Get("minerCarUserOrNot", MineralCart.Seals(left)), MessageBoxMode.CUSTOM_CLOSE,
                [Localization.Get("word_ok"), Localization.Get("minerCarGetMore")], answer =>
                {
                    // Answers count from 1 in the order of the texts above; any other leaves the
                    // cart as it is.
                    if (answer.GetInt("btnIndex") == 1)
                        Collect();
                    else if (answer.GetInt("btnIndex") == 2)
                        UIMineralTycoonStore.Show();
                });
    }

    void Collect() => Activities.GetMineralTycoonReward(Place, _ => CloseUI());
}
