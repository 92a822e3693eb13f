/*
 * Sells the trader's goods, which the server picks and numbers by grid. RequestMythShop fetches
 * them, RefreshMythShop keeps them and sets the clock, and UpdateItemView draws them. A purchase
 * checks the purse, asks for confirmation and names both the grid and the thing seen there; after
 * it the good is marked as bought without a new view.
 */
namespace Crownmere;

/// <remarks>The travelling trader, who has one of each thing and soon goes on.</remarks>
public sealed partial class UIMysteryStoreShop
{
    const int HeroGearType = 3;

    JsonTree m_mythShop = JsonTree.Empty;

    /// <param name="isRefresh">Other goods at once, for diamonds.</param>
    public void RequestMythShop(bool isRefresh) => Shop.GetMysteryStoreView(isRefresh, WhileOpen(RefreshMythShop));

    /// <summary>
    /// A refusal can mean that the goods shown are out of date, so they are fetched again, with
    /// false so that no paid change is asked for.
    /// </summary>
    protected internal override void OnRefused()
    {
        base.OnRefused();
        if (m_curShopType == ShopConst.MythShop)
            RequestMythShop(false);
    }

    public void RefreshMythShop(JsonTree js)
    {
        m_mythShop = js;
        xWidget<StoreRenewal>("refreshG").Show(js.GetInt("e_t"), js.GetInt("lastRefreshNum"),
            ConfigManager.rules.GetInt("mystery_fresh_cost"),
            RequestMythShop);
        UpdateItemView();
    }

    /// <summary>Whether the player can pay.</summary>
    public static bool CheckPrice(string currency, int price, bool show_tip)
    {
        // Diamonds have a check of their own, which also gives its own tip; other currencies are
        // counted in the bag.
        if (currency == "D")
            return Shop.CheckDiamondEnough(price, show_tip);
        var isEnough = Bag.GetItemCountByInt64(currency) >= price;
        if (!isEnough && show_tip)
            UIMgr.instance.ShowMessage(Localization.Get("mail_function_365", ZemItemController.GetItemName(currency)));
        return isEnough;
    }

    void UpdateItemView()
    {
        var goods = m_mythShop.GetTree("list");
        // The goods are keyed by number from 1 without gaps: three goods are read as "1", "2" and
        // "3", and the same number goes to the server as the grid.
        xWidget<XList>("item_line_panel").Fill([.. Enumerable.Range(1, goods.Count)], (cell, grid) =>
        {
            var (good, shelf) = (goods.GetSubJsonTree($"{grid}")!, cell.GetComponent<StoreGood>()!);
            // The thing is the last key of a small tree and its count the value: {"CHEST2":3}
            // gives "CHEST2" and 3. An empty or absent tree gives "" and 0.
            var (item, count) = good.GetSubJsonTree("item") is { Count: > 0 } items
                ? (items.GetKeys()[^1], items.GetInt(items.GetKeys()[^1]))
                : ("", 0);
            var (currency, price) = (good.GetString("currency"), good.GetInt("price"));
            shelf.Show(item, count, Owned(item), good.GetFloat("discount"));
            cell.GetElement("point").SetActive(IsBetterGear(item));
            // The price is checked silently while drawing, as a tip for each unaffordable good
            // would pop up at once; only the click passes true. One piece is left until "bought"
            // is 1.
            shelf.Sell(ZemItemController.GetItemIcon(currency), price, CheckPrice(currency, price, false), () =>
            {
                if (CheckPrice(currency, price, true))
                    Shop.Confirm([(currency, price)], Question(item, count),
                        ZemShopController.KeyOf(ZemShopController.EUseDiamondTipFlag.MYSTERY_STORE_ITEM), () => BuyItem(good, grid));
            }, 1 - good.GetInt("bought"));
        });
    }

    /// <summary>Whether a hero of the player would be stronger with a piece of gear.</summary>
    static bool IsBetterGear(string item)
    {
        // Anything that isn't hero gear, or has no entry in "hero_eq", is never marked as better.
        if (ZemItemController.GetItemCfg(item)?.GetInt("type") != HeroGearType
            || ConfigManager.GetConfig("hero_eq", item + ".0") is not { } gear)
            return false;
        // One hero of the fitting type with weaker gear in the same position is enough; equal
        // strength doesn't count.
        var strength = gear.GetInt64("strength");
        return Heroes.GetOwnHeros(hero => hero.GetInt("hero_type") == gear.GetInt("hero_type"))
            .Exists(hero => ZemItemController.GetEquipStrength(HeroController.GetHeroEquip(hero, gear.GetInt("pos"))) < strength);
    }

    void BuyItem(JsonTree good, int grid) => Shop.BuyMysteryItems(grid, WhileOpen(_ =>
    {
        // The reply isn't read; the mark makes 1 - 1 = 0 left when the shelves are drawn.
        good["bought"] = 1;
        UpdateItemView();
    }), $"{good["item"]}");
}
