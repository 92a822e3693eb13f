/*
 * Shows one card for each place in the server's list and sells soul stones for diamonds. m_data
 * holds that view: Take replaces it as a whole, while BuyIng changes only the price and the number
 * left at one place. Both end in Refresh, which draws every card from m_data, the player's heroes
 * and his bag. A place counts from 1 and is the common key into "list", "price_arr" and
 * "can_buy_arr".
 */
namespace Crownmere;

/// <summary>Soul stones of a few heroes, who each cost more with every purchase of the day.</summary>
public sealed class UIStoneStoreShop : XUI
{
    JsonTree m_data = JsonTree.Empty;

    public UIStoneStoreShop() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Shop.GetSoulStoneView(static view => UIMgr.instance.ShowUI("StoneStoreShopUI", view));

    /// <summary>
    /// Cards depend on more than the view: a new hero or another number of stones changes the
    /// progress bar and whether more can be bought.
    /// </summary>
    public override void OnStart() => RefreshOn("heroView.had", "bagView.item_list");

    public override void OnShow(XEvent e) => Take(e.ps);

    /// <summary>
    /// Three entries give the places 1, 2 and 3; without a list there are no cards.
    /// </summary>
    protected override void Refresh() =>
        xWidget<XList>("midG").Fill(Enumerable.Range(1, m_data.GetSubJsonTree("list")?.Count ?? 0), ShowCard);

    protected internal override void OnRefused() => RequstShowSoulStone();

    void Take(JsonTree view)
    {
        m_data = view;
        // A server whose clock is a little behind would else be asked again and again.
        xWidget<XCountdown>("soulstone_time").StartCountdown(Math.Max(1, view.GetInt("next_ref_time") - Now),
            () => StoreRenewal.AskWhenFree(this, RequstShowSoulStone), false);
        Refresh();
    }

    void RequstShowSoulStone() => Shop.GetSoulStoneView(WhileOpen(Take)); // sic

    void ShowCard(GameObject card, int place)
    {
        // Other cards may have come by the time he answers.
        var shown = m_data.GetString($"list.{place}");
        // The entry in the view is a row of the table, the row names the stone, and the stone
        // leads to its hero.
        var stone = ConfigManager.GetRow("f_stonestore_item", shown).GetString("item");
        if (HeroController.GetHeroCfgByStoneId(stone) is not { } hero)
            return;
        var id = hero.GetString("id");
        var isOwned = Heroes.GetHeroByID(id) is { Count: > 0 };
        // An owned hero's own data replace the table's row, so the grade below and the star in
        // ShowProgress are his present ones. The id is read before the swap.
        hero = isOwned ? Heroes.GetHeroByID(id)! : hero;
        var (price, left, grade) = (m_data.GetInt($"price_arr.{place}"), m_data.GetInt($"can_buy_arr.{place}"), hero.GetInt("grade"));

        card.GetWidget<Label>("name").SetText(Localization.Get(hero.GetString("name"))
            + $" {XColorTable.HeroQualityToBBCode(grade)}{HeroController.GetHeroGradeName(grade, false)}[-]");
        var figure = card.GetWidget<XModelPreviewer>("heroMode");
        figure.prefixAnimName = "Win";
        figure.PreviewModel(hero.GetString("res_path"), hero.GetFloat("scale"));
        Listener.Get(figure.gameObject).Click = _ => UIHero.Show(id, null, false);
        ShowProgress(card, hero, stone, isOwned);

        card.GetWidget<XZemViewBox>("zemVb").SetItem(stone, Soulstones.AtOnce);
        card.GetWidget<Label>("buyTimes").SetText(Localization.Get("StoneStore_Purchases", left));
        card.GetWidget<PriceTag>("buy_btn").Show("D", price);
        var button = card.GetElement("buy_btn");
        button.SetPossible(left > 0 && !Soulstones.IsFull(Tables, hero, Bag.GetItemCount(stone)));
        // Price and number left are those of this drawing, but the bag is counted again at the
        // click, as stones may have come in since.
        button.SetListener(_ =>
        {
            if (left < 1)
                UIMgr.instance.ShowMessage("msg_Soldout_Daily");
            else if (Soulstones.IsFull(Tables, hero, Bag.GetItemCount(stone)))
                UIMgr.instance.ShowMessage("stone_hero_full");
            else
                Shop.UseDiamond(price, () => BuyIng(place, shown), ZemShopController.EUseDiamondTipFlag.STONE_STORE, "StoneStore_Tips2");
        });
    }

    void ShowProgress(GameObject card, JsonTree hero, string stone, bool isOwned)
    {
        var owned = Bag.GetItemCount(stone);
        // An owned hero with 2 stars is measured against the stones for 3. One not yet owned is
        // measured against his own "star" value, or 1 if he has none.
        var needed = Soulstones.ForStar(Tables, hero, hero.GetInt("star", 1) + (isOwned ? 1 : 0));
        var isFull = Soulstones.IsFull(Tables, hero, Bag.GetItemCount(stone));
        var bar = card.GetWidget<Slider>("slider");
        // 15 stones of 20 fill 0.75 of the bar, and 30 of 20 are capped at 1. A need of 0 is
        // caught first, since it can't be a divisor.
        bar.Value = isFull || needed == 0 ? 1 : Math.Min(1, owned / (float)needed);
        bar.gameObject.GetWidget<Label>("Label").SetText(isFull ? "Max"
            : needed == 0 ? XUtil.ToFormatString(owned, 1) : XUtil.OutOf(owned, needed));
        card.GetElement("cricle_btn").SetActive(!isFull);
        // The order of the checks matters: the star counts only for an owned hero, and from 5
        // stars on the breach window opens whatever the number of stones.
        card.GetElement("cricle_btn").SetListener(_ =>
        {
            if (!isOwned)
                UIAllHeroList.Show("all");
            else if (hero.GetInt("star") > 4)
            {
                UIHeroQualityBreach.Show(hero.GetString("id"));
                CloseUI();
            }
            else if (owned >= needed)
                UIHeroUpgradeStar.Show(hero.GetString("id"));
            else
                UIMgr.instance.ShowMessage("no_enough_item");
        });
    }

    /// <summary>
    /// The reply brings the next price and the number left for this place. Both must be in m_data
    /// before Refresh, because the new buy listener takes its values from there.
    /// </summary>
    void BuyIng(int place, string shown) => Shop.BuySoulStone(place, WhileOpen(reply =>
    {
        m_data.SetInt($"price_arr.{place}", reply.GetInt("next_diamond"));
        m_data.SetInt($"can_buy_arr.{place}", reply.GetInt("can_buy_num"));
        Refresh();
        UIMgr.instance.ShowMessage("word_successfulS");
    }), shown);
}
