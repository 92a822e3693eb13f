/*
 * Lists the pages of talents as rows and lets the player use, rename or unlock them, either for
 * the lord himself or for one army. Show asks for the pages first and sends the army's page and
 * callback along in the same tree, from which OnShow takes them. UpdateData keeps the answer and
 * UpdateList draws the rows from it. Choosing for the lord closes the window, while choosing for
 * an army keeps it open and reports through the callback. The server calls go through
 * LordGeniusController.
 */
namespace Crownmere;

/// <summary>The pages of talents: changes to one, gives it a name, buys the next. An army can also choose one for its way.</summary>
public sealed class UILordGeniusPage : XUI
{
    /// <summary>Only asks what a page would give.</summary>
    internal const int ForArmy = 1;

    const int UsualPages = 5;

    /// <summary>
    /// The page marked as used, and the army's page, which is 0 when the lord himself changes.
    /// </summary>
    int m_current_page, march_genius_id;
    /// <summary>
    /// Page n stands at index n - 1; pages beyond the end of the list are still locked.
    /// </summary>
    List<JsonTree> m_pageList = [];
    UIEventCallback? m_marchCb;

    public UILordGeniusPage() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    bool march => march_genius_id > 0;

    static int MAX_PAGE => ConfigManager.GetConfig("tolvar_genius_funtion") is { Count: > 0 } rows ? rows.Count : UsualPages;

    /// <param name="march_genius_id">The page of an army; 0 when the lord himself changes.</param>
    /// <param name="marchCb">Hears of the army's page ("g_id", "g_name", and "data" with what it gives), or "unlock" of a new one.</param>
    public static void Show(int march_genius_id, UIEventCallback? marchCb) => LordGeniusController.GeniusPageView(info =>
    {
        (info["march_genius_id"], info["march_cb"]) = (march_genius_id, marchCb);
        UIMgr.instance.ShowUI("LordGeniusPageUI", info);
    });

    public override void OnShow(XEvent e)
    {
        (march_genius_id, m_marchCb) = (e.ps.GetInt("march_genius_id"), e.ps["march_cb"] as UIEventCallback);
        UpdateData(e.ps);
    }

    void UpdateData(JsonTree data)
    {
        m_pageList = data.GetSubJsonTreeList("genius_pages_info");
        // For an army its own page is marked, not the one that the lord uses now.
        m_current_page = march ? march_genius_id : data.GetInt("current_page");
        UpdateList();
    }

    void UpdateUI() => LordGeniusController.GeniusPageView(WhileOpen(UpdateData));

    void UpdateList() => xWidget<XList>("list").Fill(Enumerable.Range(1, MAX_PAGE), (row, page) =>
    {
        var (own, isUsed) = (m_pageList.ElementAtOrDefault(page - 1), page == m_current_page);
        var name = own?.GetString("name") ?? "";
        row.Name = $"{page}";
        row.GetElement("GemiusPage").SetActive(own is not null);
        row.GetElement("GemiusLock").SetActive(own is null);
        row.GetElement("points").SetActive(own is not null);
        row.GetElement("NameBtn").SetActive(own is not null);
        row.GetElement("tips").SetActive(name == "");
        row.GetElement("selected").SetActive(isUsed);
        row.GetElement("used").SetActive(isUsed);
        row.GetWidget<Label>("PageName").SetText(LordGeniusController.NameOf(page, name));
        var button = row.GetWidget<Button>("Btn");
        button.gameObject.SetActive(!isUsed);
        button.SetButtonSpriteName(own is null ? "button_amber" : "button_teal");
        button.SetTextKey(own is null ? "word_unlock" : "word_use");
        // Pages are unlocked in order: with two owned, page 3 can be bought, while a click on page
        // 4 only brings the message about the order.
        button.gameObject.SetPossible(page <= m_pageList.Count + 1);
        button.SetListener(_ =>
        {
            if (own is not null)
                Choose(page, name);
            else if (page == m_pageList.Count + 1)
                Unlock();
            else
                UIMgr.instance.ShowMessage("talent_page_order");
        });
        // What follows reads the page's own data, which a locked page lacks.
        if (own is null)
            return;
        row.GetWidget<Label>("PageGenius").SetInt(own.GetInt("used_point"));
        row.GetWidget<Label>("PageNotUsePoint").SetText(Localization.Get("Maincity_449") + own.GetInt("not_use_point"));
        row.GetWidget<Button>("NameBtn").SetListener(_ => Rename(page, name));
    });

    /// <summary>
    /// Type 1 stays on the present page, so the list is fetched again to show the new one as owned.
    /// The final true makes the player confirm the price.
    /// </summary>
    void Unlock() => Genius.GeniusPageUnlock(1, WhileOpen(_ =>
    {
        UpdateUI();
        if (march)
            m_marchCb?.Invoke(JsonTree.Create("unlock", true));
    }), true);

    void Choose(int page, string name)
    {
        if (!march)
        {
            Genius.GeniusPageSwitch(page, 0, WhileOpen(_ => CloseUI()));
            return;
        }
        // With ForArmy the controller leaves the player's stored talents and page alone and only
        // hands the answer back.
        Genius.GeniusPageSwitch(page, ForArmy, WhileOpen(info =>
        {
            // Both fields change before the two calls below: UpdateList marks the row by the
            // first, TellArmy reports the second.
            m_current_page = march_genius_id = page;
            UpdateList();
            TellArmy(name, info);
        }));
    }

    void Rename(int page, string name) => UIStrongestUnionChangeName.Show(new("lord_talent_preset_name", "preset_name_hint", _ => name,
        (text, done) => Genius.GeniusPageRename(page, text, WhileOpen(info =>
        {
            // The local copy is changed too, so the rows can be redrawn without asking the server.
            // The index is valid because only owned pages get a rename listener.
            m_pageList[page - 1]["name"] = text;
            UpdateList();
            // The army hears of a new name only if it is on that page; null stands for data, since
            // a name does not alter what the page gives.
            if (march && page == march_genius_id)
                TellArmy(text, null);
            done(info);
        })))
    { MayBeShort = true, Title = "Maincity_278", Done = "" });

    void TellArmy(string name, JsonTree? data)
    {
        var choice = JsonTree.Create("g_id", march_genius_id, "g_name", LordGeniusController.NameOf(march_genius_id, name));
        if (data is not null)
            choice["data"] = data;
        m_marchCb?.Invoke(choice);
    }
}
