namespace Crownmere;

/// <summary>A cart of the mineral tycoon: what it carries, and how it comes home.</summary>
public sealed class UIMineralTycoonMining : XUI
{
    const int OnItsWay = 2;

    public UIMineralTycoonMining() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Place => viewData!.GetString("id");

    JsonTree Carts => viewData!.GetTree("list");

    /// <summary>The place of the cart that is on its way; none when all stand still.</summary>
    string? Receiving => Carts.GetKeys().Find(place => ZemActivityController.MinecartIn(Carts, place)?.Cart.GetInt("status") == OnItsWay);

    /// <param name="id">The cart's place.</param>
    /// <param name="list">All carts. What happens to them here the opener sees there.</param>
    /// <param name="cb">Hears it too, with "list".</param>
    public static void Show(string id, JsonTree list, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("MineralTycoonMiningUI", JsonTree.Create("id", id, "list", list, "cb", cb));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        Refresh();
    }

    protected override void Refresh()
    {
        if (ZemActivityController.MinecartIn(Carts, Place) is not var (id, cart))
        {
            CloseUI();
            return;
        }
        var (receiving, row) = (Receiving, UIMineralTycoon.Row(id));
        xLabel("label_title").SetText(ZemItemController.GetItemName(row.GetString("item")));
        xWidget<Sprite>("cart").SetSpriteName(ZemItemController.GetItemIcon(row.GetString("item")));
        xWidget<XList>("itemList").Fill(UIMineralTycoon.Loads(id).SelectMany(static thing => JsonTree.ToID_CountArray(thing)),
            static (cell, one) => cell.FindComponent<XZemViewBox>()!.SetItem(one.id, one.count));
        xLabel("Des").SetText(receiving is not null && receiving != Place ? Localization.Get("minerCarAnotherCar") : "");

        var (send, clock) = (xButton("btnGet"), xWidget<XCountdown>("CountDown"));
        clock.StopCountDown();
        send.IsEnabled = receiving is null;
        send.SetListener(_ => Send(cart));
        if (receiving == Place && cart.GetInt("end_time") > Now)
            clock.StartCountdown(cart.GetInt("end_time") - Now, Refresh, false);
        else
            clock.Label.SetText(XCountdown.GetTimeString(receiving == Place ? 0 : row.GetInt("unlock_time")));
        xButton("btnGetNow").SetListener(_ => CollectNow(receiving == Place ? cart.GetInt("end_time") - Now : row.GetInt("unlock_time")));
    }

    void Tell(JsonTree news) => (viewData!["cb"] as UIEventCallback)?.Invoke(news);

    void Send(JsonTree cart) => Activities.BeginMineralTycoon(Place, WhileOpen(reply =>
    {
        (cart["status"], cart["end_time"]) = (OnItsWay, reply.GetInt("end_time"));
        Refresh();
        Tell(JsonTree.Create("list", Carts));
    }));

    /// <summary>Unloads the cart. Each hour that it would still need costs a seal.</summary>
    void CollectNow(int left)
    {
        if (left < 1)
            Collect();
        else
            UIMgr.instance.ShowMessageBox(Localization.Get("minerCarUserOrNot", UIMineralTycoon.Seals(left)), MessageBoxMode.CUSTOM_CLOSE,
                [Localization.Get("word_ok"), Localization.Get("minerCarGetMore")], answer =>
                {
                    if (answer.GetInt("btnIndex") == 1)
                        Collect();
                    else if (answer.GetInt("btnIndex") == 2)
                        UIMineralTycoonStore.Show();
                });
    }

    void Collect() => Activities.GetMineralTycoonReward(Place, reply =>
    {
        CloseUI();
        Tell(reply);
    });
}
