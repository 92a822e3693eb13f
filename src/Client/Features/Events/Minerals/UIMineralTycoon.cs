/*
 * Runs the main screen of the event, where men are sent to mine and carts are unloaded. What is
 * drawn comes from the controller's shared View, and Refresh draws it. Mine asks the server,
 * writes the reply into View, plays the film, and then hands the reply and the earlier values to
 * OnMiningAll or OnMiningOne, which redraw and show the finds. While the film runs, isMining holds
 * back both the redrawing and a second request. CollectAll works out what the unloading costs and
 * either collects or asks first.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The mineral tycoon: men who mine a few times a day, and carts that bring in what is heavy.</summary>
public sealed class UIMineralTycoon : XUI
{
    /// <summary>
    /// Seconds: how long a find takes to appear, the pause after it, and how long an icon flies.
    /// </summary>
    const float tweenerTime = 0.15f, Gap = 0.01f, flyTime = 0.2f;

    /// <summary>The men are at work, and can't be sent again.</summary>
    bool isMining;

    public UIMineralTycoon() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.Tycoon);

    /// <summary>
    /// Looked up at each use, and also written to: Mine puts the parts of a reply straight into
    /// this tree.
    /// </summary>
    static JsonTree View => ZemActivityController.Tycoon.View;

    static JsonTree Carts => View.GetTree("list");

    /// <summary>How often the men can mine today; not at all once the mining is over.</summary>
    static int MinesLeft =>
        Now < View.GetInt("end_time") ? Math.Max(0, ConfigManager.rules.GetInt("dig_time") - View.GetInt("dig_time")) : 0;

    public static void Show() => Activities.MineralTycoonView(static _ => UIMgr.instance.ShowUI("MineralTycoonUI"));

    /// <summary>All that a kind of cart carries.</summary>
    internal static JsonTree GetMinecartItem(string cart)
    {
        var load = new JsonTree();
        foreach (var thing in Loads(cart))
            foreach (var (item, count) in thing)
                load[item] = count;
        return load;
    }

    /// <summary>What a kind of cart carries, thing by thing.</summary>
    internal static IEnumerable<JsonTree> Loads(string cart) =>
        ConfigManager.GetRow("f_lottery_list", ItemOf(cart)?.GetString("funct_id") ?? "").Values.OfType<JsonTree>()
            .Select(static thing => thing.GetTree("item"));

    /// <summary>
    /// A kind of cart leads to its load in three steps: its row names an item, the item's funct_id
    /// names a row of f_lottery_list, and each tree in that row holds an "item" tree.
    /// </summary>
    internal static JsonTree? ItemOf(string cart) => ZemItemController.GetItemCfg(Row(cart).GetString("item"));

    internal static JsonTree Row(string cart) => ConfigManager.GetRow("mineral_tycoon", cart);

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("minerCarRule"), "word_ruleDescription"));
        xButton("AddBtn").SetListener(static _ => UIMineralTycoonStore.Show());
        xButton("BtnRewardPreview").SetListener(_ => UIMineralTycoonReward.Show(View.GetSubJsonTree("get_limit")));
        // The two buttons share Mine and differ in the request they send and in how the result is
        // shown.
        xButton("BtnMining").SetListener(_ => Mine(Activities.GetMineralTycoonList, OnMiningAll));
        xButton("BtnOne").SetListener(_ => Mine(Activities.GetMineralTycoon, OnMiningOne));
        xButton("BtnAll").SetListener(_ => CollectAll());
        xWidget<Sprite>("ResIcon").SetSpriteName(ItemIds.CartSeal);
        // The number of seals comes from the bag, so a change there has to redraw the screen.
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // Each visit starts with no men at work. A flag left over from the last one would stop
        // Refresh from drawing and Mine from asking.
        isMining = false;
        xSubObject("MiningAnim").SetActive(false);
        xSubObject("FlyIcon").SetActive(false);
        xWidget<XList>("RewardList").Clear();
        Refresh();
    }

    protected override void Refresh()
    {
        // Stands before the check of isMining, so that the clock goes on during the film. It
        // counts to the end of the mining and then to the end of the prizes.
        Phase.Count(xWidget<XCountdown>("CountDown"), Refresh,
            ("leftTimeEvent", View.GetInt("end_time")), ("activity_tips1", View.GetInt("prize_time")));
        // What the men find shows when they are back.
        if (isMining)
            return;
        xLabel("ResNum").SetText(XUtil.ToFormatString(Bag.GetItemCount(ItemIds.CartSeal), 1));
        xLabel("MiningNum").SetText(Localization.Get("minerCarLeftTime", MinesLeft));
        foreach (var button in (ReadOnlySpan<string>)["BtnOne", "BtnMining"])
            xSubObject(button).SetPossible(MinesLeft > 0);
        // Possible as soon as any place holds a cart, on its way or not.
        xSubObject("BtnAll").SetPossible(Carts.GetKeys().Exists(place => ZemActivityController.MinecartIn(Carts, place) is not null));
        // Places count from 1, and the number is both the key in the list and the name of the
        // cell.
        for (var place = 1; place <= MineralCart.Most; place++)
            UpdateMinecart($"{place}");
    }

    void UpdateMinecart(string place)
    {
        var cell = xSubObject("Minecart/" + place);
        var clock = cell.GetWidget<XCountdown>("MinecartCountDown");
        // The cell may have had a countdown for a cart that has gone or changed, so the old one is
        // stopped before anything new is shown.
        clock.StopCountDown();
        var found = ZemActivityController.MinecartIn(Carts, place);
        cell.GetElement("MinecartIcon").SetActive(found is not null);
        cell.GetElement("empty").SetActive(found is null);
        // An occupied cell loses the message of an empty one here, and gets its own listener at
        // the end.
        cell.SetListener(found is null ? static _ => UIMgr.instance.ShowMessage("minerals_empty") : null);
        // Here id is the kind of the cart and cart its state. An empty place is finished at this
        // point.
        if (found is not var (id, cart))
            return;
        var isOut = cart.GetInt("status") == MineralCart.OnItsWay;
        // A cart whose time is past has 0 left, which together with isOut means that it has
        // arrived.
        var left = Math.Max(0, cart.GetInt("end_time") - Now);
        cell.GetWidget<Sprite>("MinecartIcon").SetSpriteName(ZemItemController.GetItemIcon(Row(id).GetString("item")));
        // Three states have three texts: not on its way, on its way with time left, and arrived.
        cell.GetWidget<Label>("State").SetTextKey(!isOut ? "minerCarGet" : left > 0 ? "minerCarGeNow" : "minerCarGetNow");
        cell.GetElement("Fx").SetActive(isOut);
        cell.GetElement("Point").SetActive(isOut && left == 0);
        // Only a cart that is travelling counts down, and Refresh at the end turns it into one
        // that has arrived. Otherwise the clock stands still: at 0 for an arrived cart, at the
        // full unlock_time for one that isn't on its way.
        if (isOut && left > 0)
            clock.StartCountdown(left, Refresh, false);
        else
            clock.Label.SetText(XCountdown.GetTimeString(isOut ? 0 : Row(id).GetInt("unlock_time")));
        if (cart.GetInt("status") != 0)
            cell.SetListener(_ => UIMineralTycoonMining.Show(place));
    }

    /// <summary>Sends the men, and shows them at work before it tells what they have found.</summary>
    void Mine(Action<UIEventCallback> ask, Action<JsonTree, JsonTree> then)
    {
        // Checked at the tap too, because the mining may have ended since the buttons were last
        // drawn.
        if (Now >= View.GetInt("end_time"))
        {
            UIMgr.instance.ShowMessage("minerCarAch");
            return;
        }
        if (isMining)
            return;
        ask(WhileOpen(reply =>
        {
            isMining = true;
            // Must come before the loop, which replaces these values. The handlers need the old
            // ones to tell how often the men mined and which place has a new cart.
            var before = JsonTree.Create("dig_time", View["dig_time"], "list", Carts);
            foreach (var part in (ReadOnlySpan<string>)["list", "dig_time", "get_limit"])
                View[part] = reply[part];
            var film = xWidget<UISpriteAnimationEx>("MiningAnim");
            film.gameObject.SetActive(true);
            // Clears isMining before it calls the handler, whose Refresh would otherwise return
            // without drawing the new state.
            film.endCb = () =>
            {
                isMining = false;
                film.gameObject.SetActive(false);
                then(reply, before);
            };
            film.Play();
        }));
    }

    /// <summary>What was found. New carts aren't among it: they stand in their places.</summary>
    static List<UIRewardBox.ItemInfo> Finds(JsonTree reply) => [.. reply.GetSubJsonTreeList("syncItem")
        .Select(static change => new UIRewardBox.ItemInfo(change.GetString("itemId"), change.GetInt("diff")))
        .Where(static find => find.num > 0 && ZemItemController.GetItemCfg(find.id)?.GetInt("type") != (int)enItemType.Minecart)];

    void OnMiningAll(JsonTree reply, JsonTree before)
    {
        Refresh();
        // Without finds there is no box; new carts already stand in their places after Refresh.
        if (Finds(reply) is not { Count: > 0 } finds)
            return;
        // The difference is how often the men have mined: from 2 before to 5 now makes 3.
        UIRewardBox.Show("word_reward", Localization.Get("oneClickMine1", View.GetInt("dig_time") - before.GetInt("dig_time")), finds,
            [new("word_ok", "btn_lvse", static () => UIMgr.instance.CloseUI("RewardBox"))], () =>
            {
                // The player may have left the screen before he closes the box, and then there is
                // nothing for the finds to fly to.
                if (!IsActive())
                    return;
                // Adds up equal items, so that 2 and 3 of the same id fly and arrive as one find
                // of 5.
                var sum = new JsonTree();
                foreach (var find in finds)
                    sum.AddInt(find.id, find.num);
                // The finds join the list when their flight is over, not before.
                UITaskReward.Show(sum, null, flowType: UITaskReward.FlowType.ToPosition,
                    flowToPos: UIMgr.UIWorldPosToDesktopPos(xSubObject("flyEndPoint").Position), cb: () => StartRoutine(RewardTween(sum)));
            });
    }

    /// <summary>Lets a find fly to the others, or a cart to its place.</summary>
    void OnMiningOne(JsonTree reply, JsonTree before)
    {
        var (finds, carts) = (Finds(reply), before.GetTree("list"));
        // A new cart is known by a place that the old list lacks. Null means that no cart has
        // come.
        var place = Carts.GetKeys().Find(place => !carts.ContainsKey(place));
        // A find goes before a cart: the icon is that of the first find, else that of the new
        // cart, else empty.
        var icon = finds is [var first, ..] ? first.id
            : ZemActivityController.MinecartIn(Carts, place ?? "") is var (cart, _) ? Row(cart).GetString("item") : "";
        if (icon == "")
        {
            Refresh();
            return;
        }
        var fly = xWidget<Sprite>("FlyIcon");
        // The flight is set in local positions, so the goal is converted to the space of the
        // icon's parent.
        var end = fly.gameObject.Parent!.ToLocal(xSubObject(finds.Count > 0 ? "flyEndPoint" : $"Minecart/{place}").Position);
        fly.SetSpriteName(ZemItemController.GetItemIcon(icon));
        fly.gameObject.SetActive(true);
        (fly.gameObject.LocalPosition, fly.gameObject.LocalScale) = (Vector3.Zero, new(0.5f));
        TweenScale.Begin(fly.gameObject, flyTime, Vector3.One);
        // The screen is redrawn on landing, so that a new cart takes its place when its icon gets
        // there. All finds are then listed, though the first alone has flown.
        TweenPosition.Begin(fly.gameObject, flyTime, end).SetOnFinished(() =>
        {
            fly.gameObject.SetActive(false);
            Refresh();
            foreach (var find in finds)
                AddFind(find.id, find.num);
        });
    }

    /// <summary>Puts the finds to those that this visit has brought, one after the other.</summary>
    IEnumerator RewardTween(JsonTree finds)
    {
        foreach (var (id, count) in JsonTree.ToID_CountArray(finds))
        {
            AddFind(id, count);
            // Waits 0.15 + 0.01 seconds, so one find is fully visible before the next begins. Five
            // finds take 0.8 seconds.
            yield return new WaitSeconds(tweenerTime + Gap);
        }
    }

    internal void AddFind(string id, int count)
    {
        // When the list gives no cell, the find is left out of the display; the player's goods
        // don't depend on it.
        if (xWidget<XList>("RewardList").AddElement(true) is not { } cell)
            return;
        cell.gameObject.GetComponentInChildren<XZemViewBox>(inactiveToo: true)!.SetItem(id, count);
        // Starts invisible, so that the tween below can fade it in.
        cell.Alpha = 0;
        TweenAlpha.Begin(cell.gameObject, tweenerTime, 1);
        xWidget<ScrollView>("RewardList").ResetPosition();
    }

    /// <summary>
    /// Unloads all carts at once. Each hour that one would still need costs a seal; those that have arrived cost nothing, and don't wait
    /// for seals that the player lacks.
    /// </summary>
    void CollectAll()
    {
        // The goods of all carts, the seals they cost together, and the places whose carts cost
        // none.
        var (load, needed, arrived) = (new List<UIRewardBox.ItemInfo>(), 0, new List<string>());
        foreach (var place in Carts.GetKeys())
        {
            if (ZemActivityController.MinecartIn(Carts, place) is not var (id, cart))
                continue;
            // Takes in the arrived carts too, since the box lists all that would be unloaded.
            load.AddRange(JsonTree.ToID_CountArray(GetMinecartItem(id)).Select(static one => new UIRewardBox.ItemInfo(one.id, one.count)));
            var seals = MineralCart.Seals(MineralCart.SecondsLeft(cart, Row(id).GetInt("unlock_time"), Now));
            needed += seals;
            if (seals == 0)
                arrived.Add(place);
        }
        // The cases are tried in this order. With one cart arrived, 5 seals needed and 3 in the
        // bag, the arrived cart alone is collected, without a question. With 5 seals, or when none
        // has arrived, the box names the price and also offers the store. If nothing costs a seal,
        // one request collects all.
        if (load.Count == 0)
            UIMgr.instance.ShowMessage("minerals_no_cart");
        else if (needed < 1)
            Collect(MineralCart.All);
        else if (arrived.Count > 0 && Bag.GetItemCount(ItemIds.CartSeal) < needed)
            arrived.ForEach(Collect);
        else
            UIRewardBox.Show("minerCarGetOneKey", Localization.Get("minerCarUserOrNot", needed), load,
                [new("word_ok", "btn_lvse", () => Collect(MineralCart.All)), new("minerCarGetMore", "btn_chengse", UIMineralTycoonStore.Show)]);
    }

    // The carts come nearer while the player thinks, so only the server knows whether his seals are enough.
    void Collect(string place) => Activities.GetMineralTycoonReward(place, WhileOpen(static _ => UIMgr.instance.CloseUI("RewardBox")));
}
