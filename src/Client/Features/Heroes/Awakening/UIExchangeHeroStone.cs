/*
 * Exchanges general stones for a hero's own, on a full or a mini screen that share this class.
 * Both public ways in lead to the private Show, which tests whether heroes are unlocked. OnShow
 * then reads the ids and finds the hero's soulstone, and UpdateUI fills the two boxes and suggests
 * a number. EnterBtn sends the number on the bar; the callback announces the change and closes the
 * screen.
 */
namespace Crownmere;

/// <summary>Turns stones that suit many heroes into the soul stones of one.</summary>
public sealed class UIExchangeHeroStone : UIOverHero
{
    const string Talents = "HeroTalentUI";

    string m_heroId = "", m_tyStoneId = "", m_stoneId = "", m_openFrom = "";
    JsonTree m_hero = JsonTree.Empty;

    public UIExchangeHeroStone() => (m_modal, m_clickThrough) = (MODAL_TYPE.MODAL, true);

    /// <param name="stone_id">What is given.</param>
    /// <param name="hero_id">For whom.</param>
    /// <param name="openFrom">The screen that comes back afterwards; "" for none.</param>
    public static void Show(string stone_id, string hero_id, string openFrom) => Show("ExchangeHeroStoneUI", stone_id, hero_id, openFrom);

    /// <summary>Opens the exchange of stones around battles.</summary>
    public static void ShowMiniUI(string stone_id, string hero_id, string openFrom) =>
        Show("ExchangeHeroStoneMiniUI", stone_id, hero_id, openFrom);

    public override void OnStart()
    {
        // The fields and the bar are read at the click, so one listener serves whichever hero
        // OnShow brings.
        xButton("EnterBtn").SetListener(_ => Heroes.HerosExchang(m_tyStoneId, Bar.curNum, m_stoneId, _ =>
        {
            GlobalManager.main_actor.FireEvent(CommonEventName.Change_Item_HEROS);
            CloseUI();
        }, true));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_heroId, m_tyStoneId, m_openFrom) = (e.ps.GetString("id"), e.ps.GetString("stone_id"), e.ps.GetString("openFrom"));
        // A hero whom GetHeroByID doesn't find is taken from the config table; either way
        // "soulstone" names the stone to receive.
        m_hero = Heroes.GetHeroByID(m_heroId) ?? ConfigManager.GetRow("hero", m_heroId);
        m_stoneId = m_hero.GetString("soulstone");
        UpdateUI();
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        // The talents return only if the exchange was opened from them and the main actor is still
        // alive.
        if (IsLeft && m_openFrom == Talents && GlobalManager.main_actor.IsAlive())
            UIHeroTalent.Show(m_heroId);
    }

    protected override void Refresh()
    {
        // UpdateUI puts its own suggestion on the bar, so the player's number is read before and
        // set again after. When it was 0, the suggestion stays.
        var chosen = Bar.curNum;
        UpdateUI();
        if (chosen > 0)
            Bar.SetNum(chosen);
    }

    public void UpdateUI()
    {
        var most = Bag.GetItemCount(m_tyStoneId);
        ShowStone("FromVb", m_tyStoneId);
        ShowStone("TargetVb", m_stoneId);
        // The overload with a format gets the whole stock; the plain one then gets the suggestion.
        Bar.SetNum(most, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum);
        Bar.SetNum(SelectNum());
        xLabel("Desc").SetText(Localization.Get("exchange_Hstone_tips1", ZemItemController.GetItemName(m_tyStoneId)));
    }

    /// <summary>What the hero lacks for his next star, when there is so much; else one.</summary>
    public int SelectNum()
    {
        // If the next star takes 30 and the hero has 12, 18 are missing. With 20 general stones
        // the answer is 18, with 10 it is 1, and with nothing missing also 1.
        var missing = Soulstones.ForNextStar(Tables, m_hero) - Bag.GetItemCount(m_stoneId);
        return missing <= 0 || Bag.GetItemCount(m_tyStoneId) < missing ? 1 : missing;
    }

    XNumSelectProcessBar Bar => xWidget<XNumSelectProcessBar>("NumSelectBar");

    static void Show(string screen, string stone_id, string hero_id, string openFrom)
    {
        // While heroes are locked no screen opens and only the tip appears.
        if (HeroController.CheckHeroSFunctionIsUnlock())
            UIMgr.instance.ShowUI(screen, JsonTree.Create("id", hero_id, "stone_id", stone_id, "openFrom", openFrom));
        else
            Features.ShowUnlockTip("HEROS", false);
    }

    void ShowStone(string box, string item)
    {
        xWidget<XZemViewBox>(box).SetItem(item, Bag.GetItemCount(item));
        xLabel(box + "Name").SetText(ZemItemController.GetItemName(item));
    }
}
