/*
 * Lists the heroes that qualify for a reset, previews what the chosen one gives back, and sends
 * the paid request. m_selected holds the choice; SelectHero changes it and keeps the tick and the
 * preview in step. Reset leads through the diamond payment to the server request, and OnReset
 * shows the returned items and rebuilds the list.
 */
namespace Crownmere;

/// <summary>The war chariot: lets a hero begin anew for diamonds. What his levels have cost comes back, and so does his gear.</summary>
public sealed class UIHeroReset : XUI
{
    JsonTree? m_selected;

    public UIHeroReset() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int Cost => ConfigManager.rules.GetInt("hero_reset_cost");

    /// <summary>Choosing the chosen hero again lets go of him.</summary>
    public JsonTree? SelectHero
    {
        get => m_selected;
        set
        {
            // Tick works on m_selected, so the old head must lose its mark before the field
            // changes and the new one gets it after.
            Tick(false);
            m_selected = value?.GetString("id") == m_selected?.GetString("id") ? null : value;
            Tick(true);
            UpdateItemList();
        }
    }

    public static void Show() => UIMgr.instance.ShowUI("HeroResetUI");

    public override void OnStart()
    {
        xWidget<PriceTag>("btn_reset").Show("D", Cost);
        xButton("btn_reset").SetListener(_ => Reset());
        xButton("btn_tips").SetListener(static _ =>
            UIRule.Show((int)UIRule.RULE_TYPE.COMMON, Localization.Get("hero_reset_rule1"), "word_ruleDescription"));
        GuideActionManager.AddClickRect("btn_reset", xSubObject("btn_reset"));
        GuideActionManager.AddClickRect("Close", xSubObject("Close"));
    }

    /// <summary>Proposes the weakest: he is the one whom a player misses least.</summary>
    public override void OnShow(XEvent e)
    {
        // Cleared first, because the setter would otherwise take the same hero proposed again for
        // a second click and let go of him.
        m_selected = null;
        SelectHero = UpdateHeroList();
        GuideManager.Tell("EnterView", "HeroResetUI");
    }

    public override void OnClose(XEvent e) => GuideManager.Tell("ExitView", "HeroResetUI");

    public void ResetView()
    {
        // The choice goes while the old heads are still listed, so the tick can be taken off.
        // Unlike OnShow, this proposes nobody afterwards.
        SelectHero = null;
        UpdateHeroList();
    }

    /// <summary>Lists the heroes who may begin anew, the strongest first, and gives the last one.</summary>
    JsonTree? UpdateHeroList()
    {
        // Level 1 has nothing to give back, and a hero with an "old_lv" other than 0 is left out
        // as well.
        var heroes = Heroes.GetOwnHeros(static hero => hero.GetInt("lv") > 1 && hero.GetInt("old_lv") == 0);
        heroes = [.. heroes.OrderByDescending(HeroController.GetHeroSortValue)];
        xLabel("label_reset_count").SetText($"{Localization.Get("hero_reset_num")}{heroes.Count}/{Heroes.ownHerosCount}");
        xWidget<XList>("xlist_hero").Fill(heroes, (head, hero) =>
        {
            // Tick finds a head by this name, so it must be the hero's id.
            head.Name = hero.GetString("id");
            head.GetComponent<XHeroHead>()!.SetHead(hero, true, false, "", false, true, true);
            head.SetListener(_ => SelectHero = hero);
        });
        xWidget<EmptyState>("nobody").Show(heroes.Count == 0);
        return heroes.LastOrDefault();
    }

    void Tick(bool isShown)
    {
        if (m_selected is { } hero)
            xSubObject("xlist_hero").FindDeep(hero.GetString("id"))?.GetComponent<XHeroHead>()?.SetTick(isShown);
    }

    void UpdateItemList()
    {
        xSubObject("gains").SetActive(m_selected is not null);
        xSubObject("btn_reset").SetActive(m_selected is not null);
        xSubObject("label_noselect_tip").SetActive(m_selected is null);
        if (m_selected is null)
            return;
        // The preview shows him at level 1; the copy keeps that level out of his real record.
        var beginner = m_selected.Clone();
        beginner["lv"] = 1;
        xWidget<XHeroHead>("heroHead").SetHead(beginner, true, false, "", false, false, false);
        xWidget<XList>("xlist_item").Fill(CreateItemListData(m_selected),
            static (box, gain) => box.GetComponent<XZemViewBox>()!.SetItem(gain.Id, gain.Count));
    }

    static List<(string Id, int Count)> CreateItemListData(JsonTree hero)
    {
        // The refund for his levels is joined by the gear he wears, one of each piece, with empty
        // places skipped by OfType.
        var (exp, coins, dust) = HeroGrowth.Refund(Tables, hero);
        var worn = Enumerable.Range(1, HeroGear.Places).Select(place => HeroController.GetHeroEquip(hero, place)).OfType<JsonTree>();
        List<(string Id, int Count)> gains = [.. worn.Select(static piece => (piece.GetString("id"), 1))];
        gains.AddRange([("HEP", exp), ("M", coins), ("H_DUST", dust)]);
        // Amounts of 0 would show as empty gains, so they are dropped.
        return gains.FindAll(static gain => gain.Count > 0);
    }

    void Reset()
    {
        if (m_selected is null)
            UIMgr.instance.ShowMessage("msg_choose_hero");
        else
            Shop.UseDiamond(Cost, () => Heroes.reqResetHeroLv(m_selected.GetString("id"), OnReset),
                ZemShopController.EUseDiamondTipFlag.HERO_RESET);
    }

    void OnReset(JsonTree reply)
    {
        UIMgr.instance.PlaySound("sound/Lottery_Start", OtherManager.Voice_Sound);
        ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
        // Drops the choice and lists the heroes again, so one now at level 1 no longer appears.
        ResetView();
        GuideManager.Tell("RegisteredControl", "Close");
    }
}
