/*
 * Shows a hero's talents on one tab and his partners for an exchange on the other. OnShow stores
 * the hero and selects the talent tab; OnTab notes the new tab in m_select_type and calls
 * UpdateUI, which shows the matching page and fills it. The exchange page is a third one, reached
 * from the list of heroes and left by btn_return.
 */
namespace Crownmere;

/// <summary>The talents of a hero. The second tab lets heroes exchange them.</summary>
public sealed partial class UIHeroTalent : TalentBoard
{
    const string TalentTab = "btn_talent", ExchangeTab = "btn_exchange";

    /// <summary>
    /// Name of the tab whose page is up. OnShow empties it so that the first OnTab counts as a
    /// change and draws the page, even if the same tab was open last time.
    /// </summary>
    string m_select_type = "";

    protected override TalentController Owner => Talents;

    protected override string AskFirst => "SHOW_REFRESH_CHECK_BOX";

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroTalentUI", JsonTree.Create("heroId", heroId));

    public override void OnStart()
    {
        base.OnStart();
        xWidget<UIToggleEx>("ToggleBtn").SetListener(OnTab);
        // The tab is looked up at the click, so one button explains whichever tab is open.
        xButton("btn_help").SetListener(_ => UIRule.Show(0,
            m_select_type == TalentTab ? Talents.HeroTalentRule() : Localization.Get("heroTaExchangeRule"), "word_ruleDescription"));
        xButton("ContainerJiaoHuanQuan").SetListener(static _ => UIBuyItems.ShowUI(HeroTalentController.GIFT_EXCHANGE));
        xButton("Container_hunshi").SetListener(_ => BringStones());
        xButton("Container_tianfushi").SetListener(static _ => UIStoredValueNew.Show("hero_gift", "boss_tips11"));
        xButton("btn_return").SetListener(_ => ShowPage("ContainerHeroList"));
    }

    public override void OnShow(XEvent e)
    {
        m_hero_id = e.ps.GetString("heroId");
        (m_selected_slot, m_select_type) = ("", "");
        // Comes after the fields are set, because OnTab and the drawing that follows read them.
        xWidget<UIToggleEx>("ToggleBtn").SetTab(TalentTab, true);
        Talents.OfferFound(m_hero_id);
    }

    /// <summary>Talents make the hero stronger, which the page below shows.</summary>
    public override void OnClose(XEvent e) => HeroPage.TellPages(nameof(HeroPage.UpdateUI));

    public void UpdateUI()
    {
        var isTalents = m_select_type == TalentTab;
        ShowPage(isTalents ? "ContainerHeroTalent" : "ContainerHeroList");
        if (isTalents)
            UpdateHeroTalentUI();
        else
            UpdateHeroList();
    }

    protected override void Refresh()
    {
        // The exchange items are counted again as well, whichever page is up.
        base.Refresh();
        UpdateJiaoHuanQuan();
    }

    protected override void UpdateUpInfo()
    {
        // Without a record of the hero the whole header stays as it was, the base's share
        // included.
        if (Heroes.GetHeroByID(m_hero_id) is not { } hero)
            return;
        base.UpdateUpInfo();
        xWidget<XHeroHead>("UpInfo/head").SetHead(hero, true, false, "", false, false, true);
        xSubObject("Container_tianfushi").SetActive(hero.GetInt("grade") == 4);
    }

    void OnTab()
    {
        var tab = xWidget<UIToggleEx>("ToggleBtn").currentTab!.gameObject.Name;
        // A locked exchange tab never gets into m_select_type, so the page stays while the toggle
        // goes back to the talents.
        if (tab == ExchangeTab && !Features.CheckFeatureIsUnlock("GIFT_CHANGE"))
        {
            UIMgr.instance.ShowMessage("Maincity_not_open");
            xWidget<UIToggleEx>("ToggleBtn").SetTab(TalentTab, false);
        }
        else if (tab != m_select_type)
        {
            m_select_type = tab;
            UpdateUI();
        }
    }

    void ShowPage(string shown)
    {
        // The name must be one of these three; any other would switch all of them off.
        foreach (var page in (ReadOnlySpan<string>)["ContainerHeroTalent", "ContainerHeroList", "ContainerExchange"])
            xSubObject(page).SetActive(page == shown);
    }

    void BringStones()
    {
        // A hero for whom no stone is found gets just a message, and this screen stays open.
        // Otherwise it gives way to the stone exchange, which is told this screen's name.
        if (HeroController.GetHeroSStrong(m_hero_id) is { } stone)
        {
            UIExchangeHeroStone.Show(stone, m_hero_id, "HeroTalentUI");
            CloseUI();
        }
        else
            UIMgr.instance.ShowMessage("msg_cant_exchange_Hstone");
    }
}
