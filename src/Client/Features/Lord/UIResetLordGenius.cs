namespace Crownmere;

/// <summary>
/// Asks before an item is spent, and says what the missing ones cost. Whoever opens it does the rest:
/// <c>UIResetLordGenius.Show("REBIRTH", "", Revive, 1)</c>. Without a callback it acts by its type.
/// </summary>
public sealed class UIResetLordGenius : XUI
{
    /// <summary>The type of a move in the mines, which has rules of its own.</summary>
    internal const string MineMove = "MINE_MOVE";

    /// <summary>Needs beyond a number: nothing, and not before the player may move for nothing.</summary>
    const int Free = 0, NotYet = -1;

    int need_item_count;

    /// <summary>What the player agrees to: the diamonds on the button, and so many items. None of these while his hallow pays.</summary>
    long m_price, m_items;

    public UIResetLordGenius() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string itemId => viewData!.GetString("itemId");

    string type => viewData!.GetString("type");

    bool IsMineMove => type == MineMove;

    /// <summary>What the move in the mines costs and how long it rests.</summary>
    static JsonTree MineRules => ConfigManager.GetRow("mine_war_rule", Player.GetString("MineWarAction.join_times_no"));

    static int MineCosts => MineRules.GetSubJsonTree("cooling_cost")?.Count ?? 0;

    /// <param name="type">"TRANSFER_RANDOM", "FIRE_SAND", "" for the lord's talents, or what the rename dialog shall rename.</param>
    /// <param name="cb">Takes the place of all that.</param>
    /// <param name="need_item_count">0 when it is free.</param>
    public static void Show(string itemId, string type, Action? cb, int need_item_count) => UIMgr.instance.ShowUI("ResetLordGeniusUI",
        JsonTree.Create("itemId", itemId, "type", type, "cb", cb, "need_item_count", need_item_count));

    public override void OnStart()
    {
        xButton("ResetBtn").SetListener(_ => Agreement.To([("D", m_price), (itemId, m_items)], Confirm));
        RefreshOn("bagView.item_list", "user_info.score");
    }

    public override void OnShow(XEvent e)
    {
        need_item_count = e.ps.GetInt("need_item_count");
        Refresh();
        ShowRest();
    }

    protected override void Refresh()
    {
        var item = ZemItemController.GetItemCfg(itemId) ?? JsonTree.Empty;
        var owned = Bag.GetItemCount(itemId);
        var box = xWidget<XZemViewBox>("vb");
        (box.showDiscount, box.showCount) = (true, true);
        box.SetItem(itemId, owned);
        xLabel("title").SetText(IsMineMove ? Localization.Get("allianzeBattleChangeCity") : ZemItemController.GetItemName(item));
        xLabel("ItemName").SetText(ZemItemController.GetItemName(item));
        xLabel("Desc").SetText(IsMineMove
            ? Localization.Get("wold_Relocation2", MineRules.GetInt("move_free_countdown"), MineCosts)
            : ZemItemController.GetItemDes(item));
        ShowPrice(owned);
    }

    /// <summary>In the mines the next move is free after a while.</summary>
    void ShowRest()
    {
        var seconds = IsMineMove && need_item_count != Free ? ActivityController.GetMineWarFreeMigrateCD() : 0;
        xSubObject("BtnTips").SetActive(seconds > 0);
        if (seconds <= 0)
            return;
        var clock = xWidget<XCountdown>("BtnTips");
        clock.stringFormatStr = $"{Localization.Get("mine_transfer_cd")} {Localization.Get("mine_transfer_times",
            Player.GetInt("MineWarAction.move_times"), MineCosts)}";
        clock.StartCountdown(seconds, () =>
        {
            need_item_count = Free;
            xSubObject("BtnTips").SetActive(false);
            Refresh();
        });
    }

    void ShowPrice(int owned)
    {
        // No hallow pays for the moves in the mines, which take more each time.
        var isFree = need_item_count == Free || Bag.FreeItem?.Item == itemId && !IsMineMove;
        var missing = isFree ? 0 : need_item_count - owned;
        var isBarred = need_item_count == NotYet && IsMineMove;
        (m_price, m_items) = (Math.Max(0, missing) * ZemItemController.GetItemPrice(itemId), isFree ? 0 : Math.Max(0, need_item_count));
        var isMany = !isFree && need_item_count > 1;
        xButton("ResetBtn").SetButtonSpriteName(m_price > 0 ? "button_amber" : "button_teal");
        xSubObject("ResetBtn").SetPossible(!isBarred);
        xLabel("BtnName").SetTextKey(isFree || isBarred ? "word_freeofcharge"
            : need_item_count == NotYet || m_price > 0 ? "teleport_function_17" : "word_use");
        xLabel("SelfResetItemNum").SetText(Localization.Get("teleport_function_12",
            isMany && missing > 0 ? XUtil.OutOf(owned, need_item_count) : XUtil.ToFormatString(owned, 1)));
        var price = xWidget<PriceTag>("ResetBtn");
        if (m_price < 1 && isMany)
            price.Show(itemId, need_item_count);
        else
            price.ShowIfAny(m_price);
    }

    void Confirm()
    {
        if (!Shop.CheckDiamondEnough(m_price, true))
            return;
        if (viewData!["cb"] is Action then)
        {
            CloseUI();
            then();
            return;
        }
        switch (type)
        {
            case "TRANSFER_RANDOM":
                Buffs.StartRoutine(Buffs.CheckTip(_ => WorldMap.ReqRandomTransfer(itemId, WhileOpen(OnMoved))));
                break;
            case "":
                UILordTech.BeforeChange(() => Genius.ResetLordGenius(Bag.GetItemCount(itemId) >= 1 ? "1" : "2", WhileOpen(_ => CloseUI())));
                break;
            case "FIRE_SAND":
                Bag.UseFireSandItem(1, itemId, null);
                CloseUI();
                break;
            default:
                CloseUI();
                UIStrongestUnionChangeName.Show(type, itemId);
                break;
        }
    }

    void OnMoved(JsonTree place)
    {
        CloseUI();
        UIMgr.instance.ShowMessage("mail_function_269");
        if (!UIMain.inWorld)
            UICloudLoading.Show(true, static _ => UIWorldMap.Show());
    }
}
