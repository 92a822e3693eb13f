namespace Crownmere;

/// <summary>Where a missing item can be had; a tap on a place leads there.</summary>
public sealed class UIGetItem : XUI
{
    const string SoulStone = "soulStone", Battle = "CombatUI";

    /// <summary>The ways that turn other stones into those of a hero.</summary>
    const string Exchange = "500", ExchangeAll = "501";

    public UIGetItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Item => viewData!.GetString("itemId");

    int Needed => viewData!.GetInt("needNum");

    /// <param name="type">"Item", or "soulStone" for what wakes a hero.</param>
    /// <param name="cb">Told when the player has bought the item.</param>
    /// <param name="needNum">How many are needed; 0 when that isn't certain.</param>
    public static void Show(string type, string itemId, XCallbackFunc? cb = null, int needNum = 0) =>
        UIMgr.instance.ShowUI("GetItemUI", JsonTree.Create("type", type, "itemId", itemId, "cb", cb, "needNum", needNum));

    public override void OnStart() => RefreshOn("bagView.item_list");

    protected override void Refresh()
    {
        var item = ZemItemController.GetItemCfg(Item) ?? JsonTree.Empty;
        var isStone = viewData!.GetString("type") == SoulStone;
        var ways = isStone ? ZemItemController.GetItemGetWayTip(Item) ?? JsonTree.Empty : item.GetSubJsonTree("get_way");
        if (ways is null)
        {
            // To the player the button that led here seems dead.
            GlobalManager.LogError($"There is no way to get {Item}");
            CloseUI();
            return;
        }
        var owned = Bag.GetItemCount(Item);
        xWidget<XZemViewBox>("vb").SetItem(Item, owned);
        xLabel("ItemName").SetText(ZemItemController.GetItemName(item));
        xLabel("Tips").SetText(ZemItemController.GetItemNote(item));
        xLabel("nowNum").SetText(Needed > 0 ? XUtil.OutOf(owned, Needed) : "");
        xWidget<XList>("list").Fill(ways.GetKeys().Select(ways.GetString).Where(Leads), ShowWay);
        this.FitToList();
    }

    /// <summary>Stones are turned only for heroes whom the player has.</summary>
    bool Leads(string way) => way is Exchange or ExchangeAll ? ExchangeFor(out _) is not null : ZemItemController.Leads(way);

    string? ExchangeFor(out string hero) =>
        HeroController.GetHeroSStrong(hero = Heroes.GetHeroByStoneId(Item)?.GetString("id") ?? "");

    /// <summary>A way is a number that the bag knows, or a level of the campaign.</summary>
    void ShowWay(GameObject row, string way)
    {
        var isLevel = !int.TryParse(way, out _);
        row.GetWidget<Label>("name").SetText(isLevel
            ? $"{Localization.Get("barrier_name_" + way)}  {MilitaryItem.NameLevel(way)}"
            : Localization.Get("get_way_" + way));
        row.GetElement("LockBtn").SetActive(!isLevel);
        row.SetListener(_ =>
        {
            if (isLevel)
                UIMgr.instance.ShowMessage("copy_tips1");
            else if (way is Exchange or ExchangeAll)
                ExchangeStones();
            else if (UIMgr.instance.IsUIActive(Battle))
                UIMgr.instance.ShowMessage("quitBattleTry");
            else
                Bag.GotoByWayId(way, Item, CloseUI, viewData!["cb"] as XCallbackFunc, Math.Max(1, Needed - Bag.GetItemCount(Item)));
        });
    }

    void ExchangeStones()
    {
        if (ExchangeFor(out var hero) is not { } stone)
            return;
        CloseUI();
        if (UIMgr.instance.IsUIActive(Battle))
            UIExchangeHeroStone.ShowMiniUI(stone, hero, "");
        else
            UIExchangeHeroStone.Show(stone, hero, "");
    }
}
