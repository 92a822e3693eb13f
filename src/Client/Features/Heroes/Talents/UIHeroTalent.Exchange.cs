/*
 * Runs the exchange tab, from the list of possible partners to the exchange itself. UpdateHeroList
 * finds the partners, a click on one opens ShowHeroExchange with both heroes side by side, and its
 * button leads to Exchange. Nothing is sent before Exchange has made its checks and the player has
 * confirmed.
 */
namespace Crownmere;

/// <remarks>Two heroes of one grade exchange all their talents.</remarks>
public sealed partial class UIHeroTalent
{
    void UpdateHeroList()
    {
        var grade = Grade(m_hero_id);
        // A hero without talents has nothing to give, so his list stays empty and the "nobody"
        // note appears.
        var others = Talents.HaveTalent(m_hero_id) ? Heroes.SortUnLockHero().FindAll(hero => IsPartner(hero.GetString("id"))) : [];
        xWidget<XList>("heroList").Fill(others, (cell, hero) =>
        {
            // The name carries the hero's id to the listener, which reads it back at the click.
            cell.Name = hero.GetString("id");
            cell.GetComponent<XHeroHead>()!.SetHead(hero, true, true, "", true, true, true);
            cell.SetListener(_ => ShowHeroExchange(m_hero_id, cell.Name));
        });
        xSubObject("nobody").SetActive(others.Count == 0);

        // The hero himself would pass the other two tests, so he is ruled out by his id.
        bool IsPartner(string hero) => hero != m_hero_id && Grade(hero) == grade && Talents.HaveTalent(hero);
    }

    void ShowHeroExchange(string heroIdFrom, string heroIdTo)
    {
        ShowPage("ContainerExchange");
        foreach (var (head, list, hero) in (ReadOnlySpan<(string, string, string)>)
            [("heroHeadFrom", "ContainerTalentFrom", heroIdFrom), ("heroHeadTo", "ContainerTalentTo", heroIdTo)])
        {
            xWidget<XHeroHead>(head).SetHead(Heroes.GetHeroByID(hero)!, true, false, "", false, true, true);
            xSubObject(list).GetWidget<XList>("exchange_list").Fill(Talents.SlotsOf(hero), (cell, slot) =>
                TalentCell.ShowSlot(cell, Talents, hero, slot));
        }
        UpdateJiaoHuanQuan();
        // Bound here and not in OnStart, because the pair is known only now.
        xButton("btn_change").SetListener(_ => Exchange(heroIdFrom, heroIdTo));
    }

    void UpdateJiaoHuanQuan()
    {
        xLabel("label_jiaohuanquan").SetText($"{Bag.GetItemCount(HeroTalentController.GIFT_EXCHANGE)}");
        xWidget<PriceTag>("btn_change").Show(HeroTalentController.GIFT_EXCHANGE, Talents.GetHeroTalentExchangeNeedItemNums());
    }

    /// <summary>
    /// The first check that fails is the only one the player hears of: a march of either hero, then
    /// too few exchange items. A hero without server data counts as not marching. After the
    /// exchange the page is drawn again with the two heroes in swapped places.
    /// </summary>
    void Exchange(string from, string to)
    {
        if (Heroes.GetHeroServerDataByID(from)?.GetInt("march") == 1 || Heroes.GetHeroServerDataByID(to)?.GetInt("march") == 1)
            UIMgr.instance.ShowMessage("heroInBattleNoChange");
        else if (Bag.GetItemCount(HeroTalentController.GIFT_EXCHANGE) < Talents.GetHeroTalentExchangeNeedItemNums())
            UIMgr.instance.ShowMessage("no_enough_item");
        else
            UIMgr.instance.ShowOKCancelMessageBox(
                Localization.Get("heroTaUseScroll", HeroController.NameOf(from), HeroController.NameOf(to)),
                () => Talents.ExchangeTalent(from, to, WhileOpen(_ => ShowHeroExchange(to, from))));
    }

    static int Grade(string hero) => ConfigManager.GetRow("hero", hero).GetInt("grade");
}
