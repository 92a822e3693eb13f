/*
 * Holds the frame of the hero card screen: its six pages, the red dots, the book of cards and the
 * calling of new ones. Show asks the server for the event's data and opens the screen with the
 * answer; OnStart then wires the controls, and OnShow starts the clock and goes to the tasks. Open
 * makes one page visible and runs its Open action, while Refresh runs the Update action of the
 * page that m_show_box_index names. The other parts of the class fill the pages for tasks,
 * rewards, exchange and ranking, and share the card drawing here.
 */
namespace Crownmere;

/// <summary>The heroes' cards: tasks bring coins, coins call cards, and a full book brings rewards and honour.</summary>
public sealed partial class UIHeroFight : XUI
{
    /// <summary>
    /// Keys of s_pages, and names of tabs as well, since the tabs' listener looks a page up by the
    /// name of the chosen tab.
    /// </summary>
    const string Tasks = "1", Exchange = "3", Summoning = "6";

    /// <summary>The pages. Two of them have no tab but a button below.</summary>
    static readonly Dictionary<string, Page> s_pages = new()
    {
        [Tasks] = new("RenWu_box", static ui => ui.xWidget<UIToggleEx>("RenWuToggle").SetTab(ui.m_renwu_type, true),
            static ui => ui.UpdateRenWuList()),
        ["2"] = new("JiangLi_box", static ui => ui.UpdateJiangLi(), static ui => ui.UpdateJiangLi()),
        [Exchange] = new("JiaoHuan_box", static ui => ui.xWidget<UIToggleEx>("JiaoHuangToggle").SetTab("1", true),
            static ui => ui.UpdateJiaoHuanCardList()),
        ["4"] = new("PaiHangBang_box", static ui => ui.xWidget<UIToggleEx>("PaiHangBangToggle").SetTab("1", true), static _ => { }),
        ["5"] = new("ShouJiCe_box", static ui => ui.UpdateShouJiCe(), static ui => ui.UpdateShouJiCe()),
        [Summoning] = new("ZhaoHuan_box", static ui => ui.UpdateZhaoHuan(), static ui => ui.ShowCoins()),
    };

    /// <summary>
    /// Must be a key of s_pages, as Refresh looks it up without a check.
    /// </summary>
    string m_show_box_index = Tasks;

    public UIHeroFight() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("HERO_FIGHTER"));

    /// <param name="Open">Runs when the player comes to the page.</param>
    /// <param name="Update">Runs when his data has changed.</param>
    sealed record Page(string Box, Action<UIHeroFight> Open, Action<UIHeroFight> Update);

    static JsonTree Cards => ConfigManager.GetTable(ActivityController.HeroCards);

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    public static void Show() => ActivityController.HeroFighterView(static view =>
        UIMgr.instance.ShowUI("HeroFightUI", JsonTree.Create("data", view)));

    public override void OnStart()
    {
        Tabs.SetListener(() => Open(Tabs.currentTab?.gameObject.Name ?? Tasks));
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(0, Localization.Get("kardRule"), "word_ruleDescription"));
        foreach (var (button, page) in (ReadOnlySpan<(string, string)>)[("shoujiBtn", "5"), ("zhaohuanBtn", Summoning)])
            xButton(button).SetListener(_ =>
            {
                // None of the shown tabs is chosen then.
                Tabs.SetTab(page, false);
                // SetTab with false doesn't run the tabs' listener, so the page has to be opened
                // here.
                Open(page);
            });
        StartTasks();
        StartExchange();
        StartRanking();
        xWidget<UIToggleEx>("SummonToggle").SetListener(ShowPrice);
        xButton("SummonBtn").SetListener(_ => Summon());
        // Covers both the event's own data and the coins in the bag, as the price of a call is
        // paid in coins.
        RefreshOn(ActivityController.HeroFighter, "bagView.item_list." + ItemIds.CardCoin);
    }

    public override void OnShow(XEvent e)
    {
        var time = ActivityController.FirstTime("HERO_FIGHTER");
        xWidget<XTimeInfo>("XTimeInfo").StartCountdown(time.GetInt("endTime"), time.GetInt("showEndTime"), played: Refresh);
        // Runs the tabs' listener and so Open, which means that the screen starts with the tasks
        // each time it is shown.
        Tabs.SetTab(Tasks, true);
        ShowDots();
    }

    protected override void Refresh()
    {
        // Update and not Open, so that the player keeps his place: Open would set the exchange
        // back to the first star, and would turn a card just called onto its back again.
        s_pages[m_show_box_index].Update(this);
        ShowDots();
    }

    /// <summary>The event's red dot leads on to the tabs behind which something waits.</summary>
    void ShowDots()
    {
        // The keys of s_tasks are the names of the inner tabs. The outer tab gets its dot when at
        // least one of the lists has something to collect.
        foreach (var (tab, list) in s_tasks)
            xSubObject($"RenWuToggle/{tab}/point").SetActive(ActivityController.HasTask(list.Type, list.Table));
        xSubObject("Toggle/1/point").SetActive(s_tasks.Values.Any(static list => ActivityController.HasTask(list.Type, list.Table)));
        xSubObject("Toggle/2/point").SetActive(ActivityController.HasCardReward());
    }

    void Open(string page)
    {
        // Set before the page's own action runs, so that a refresh from then on goes to the new
        // page.
        m_show_box_index = page;
        foreach (var (index, (box, _, _)) in s_pages)
            xSubObject(box).SetActive(index == page);
        s_pages[page].Open(this);
    }

    /// <summary>Shows a card, grey when the player has none; or the back of one when there is no such card.</summary>
    static void UpateCardItem(GameObject card, string cardId, int number, Action<string>? click) // sic
    {
        // An id without a row, such as "", gives the back: iconBg shows, the other parts are
        // hidden, and the rest of the method is skipped.
        var row = ConfigManager.GetConfig(ActivityController.HeroCards, cardId);
        card.GetElement("icon").SetActive(row is not null);
        card.GetElement("iconBg").SetActive(row is null);
        foreach (var part in (ReadOnlySpan<string>)["frame", "labName", "count"])
            card.GetElement(part).SetActive(row is not null);
        // Set even for a card the player lacks, since he can ask for just those. A null click
        // leaves the card's listener as it is.
        if (click is not null)
            card.SetListener(_ => click(cardId));
        if (row is null)
            return;
        card.GetWidget<Sprite>("icon").SetSpriteName(row.GetString("pic"));
        card.GetWidget<Sprite>("icon").SetGrey(number < 1);
        card.GetWidget<Sprite>("frame").SetSpriteName("hero_quality_border_" + row.GetString("star"));
        card.GetWidget<Label>("labName").SetTextKey(row.GetString("name"));
        card.GetWidget<Label>("num").SetText($"{number}");
    }

    void UpdateShouJiCe()
    {
        var book = xSubObject("ShouJiCe_box").GetWidget<XList>("list");
        // One section for each star that occurs in the table, lowest first, so a new star in the
        // table needs no change here.
        book.Fill(Cards.Values.OfType<JsonTree>().Select(static card => card.GetInt("star")).Distinct().Order(), static (section, star) =>
            UpdateCardBook(section, star, null));
        book.Layout(false);
    }

    /// <summary>The cards of a star, in the order of their numbers.</summary>
    static void UpdateCardBook(GameObject section, int star, Action<string>? click)
    {
        section.GetWidget<Label>("tuce_title").SetText(Localization.Get("kardCollCost", star));
        var list = section.GetWidget<XList>("tuce_list");
        // Ids are parsed so that 2 comes before 10, which text order would turn round; an id that
        // is no number would throw.
        list.Fill(Cards.GetKeys().Where(id => Cards.GetInt(id + ".star") == star)
            .OrderBy(static id => int.Parse(id)),
            (card, id) =>
            {
                // The exchange page finds the chosen card by this name.
                card.Name = "Card_" + id;
                UpateCardItem(card, id, ActivityController.CardsOf(id), click);
            });
        // Rounds up: with 3 columns, 6 cards give 5 / 3 + 1 = 2 lines and 7 give 6 / 3 + 1 = 3.
        var lines = (list.count - 1) / list.m_columns + 1;
        var box = list.GetComponent<Widget>()!;
        // Only the difference to the present height is added, to the list and the section alike. A
        // second call with as many lines therefore adds 0, and the section keeps its room for the
        // title.
        var grown = lines * (list.m_element!.Height + list.y_padding) - box.Height;
        (box.Height, section.GetComponent<Widget>()!.Height) = (box.Height + grown, section.GetComponent<Widget>()!.Height + grown);
        list.Layout(false);
    }

    void UpdateZhaoHuan()
    {
        // The empty id shows the back of a card until one is called.
        UpateCardItem(xSubObject("Card"), "", 1, null);
        // Runs ShowPrice through the tab's listener, so the price needs no call of its own here.
        xWidget<UIToggleEx>("SummonToggle").SetTab("1", true);
        ShowCoins();
    }

    string Star => xWidget<UIToggleEx>("SummonToggle").currentTab?.gameObject.Name ?? "1";

    /// <summary>
    /// The price hangs on the chosen star: tab "1" reads the rule "fighter_price.1".
    /// </summary>
    void ShowPrice() => xWidget<PriceTag>("SummonBtn").Show(ItemIds.CardCoin, ConfigManager.rules.GetInt("fighter_price." + Star));

    void ShowCoins()
    {
        xLabel("residueLbl").SetText($"{Localization.Get("kardCollCoin")} {Bag.GetItemCount(ItemIds.CardCoin)}");
        xSubObject("SummonBtn").SetPossible(ActivityController.CheckHeroFightIsOpenByEndTime());
    }

    void Summon() => ActivityController.RandHeroFighter(Star, WhileOpen(reply =>
    {
        // The answer names the card. The scale is set to 0.6 before the tween, which lets the card
        // grow to full size in a quarter of a second.
        UpateCardItem(xSubObject("Card"), reply.GetString("id"), 1, null);
        xSubObject("Card").LocalScale = Vector3.One * 0.6f;
        TweenScale.Begin(xSubObject("Card"), 0.25f, Vector3.One);
    }));
}
