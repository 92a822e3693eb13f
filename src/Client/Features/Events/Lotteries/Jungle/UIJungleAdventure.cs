/*
 * Runs the jungle's screen, whose tabs show the parties and the boxes. Show asks for the view and
 * opens the screen with it; OnShow reads the event's times and selects the first tab, and OnToggle
 * draws the tab that is chosen. A tap on a party goes through Tap to a request, and the reply
 * through Renew, which puts the new jungle_info into viewData and redraws. What a party is doing
 * isn't stored, but worked out by GetJungleState from its entry and the clock.
 */
namespace Crownmere;

/// <summary>The jungle: parties leave, and come back with boxes, which are opened or fused.</summary>
public sealed partial class UIJungleAdventure : XUI
{
    internal const string Key = "JUNGLE_EXPLORE";

    const string Screen = "JungleAdventureUI", Jungle = "Jungle", Nothing = "boss_tips11";

    /// <summary>
    /// Each key names both an element of the layout, such as "party1", and an entry of the view,
    /// such as "jungle_info.1".
    /// </summary>
    static readonly string[] s_parties = ["1", "2", "3"];

    /// <summary>When parties stop leaving, and when all is over.</summary>
    int m_rewardTime, m_endTime;

    string m_curSelect = "";

    public UIJungleAdventure() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new(Key));

    /// <summary>What a party is doing.</summary>
    public enum Party { Idle = 1, None = 2, Away = 3, Back = 4 }

    bool CanLeave => Now < m_rewardTime;

    public static void Show() => ActivityController.JungleView(static view => UIMgr.instance.ShowUI(Screen, view));

    /// <summary>Opens the jungle unless the player is there already.</summary>
    internal static void ShowOnce()
    {
        if (!UIMgr.instance.IsUIActive(Screen))
            Show();
    }

    /// <summary>A guide was hired. An open screen shows him.</summary>
    internal static void ShowNews() => UIMgr.instance.GetUI(Screen)?.GetComponent<UIJungleAdventure>()?.RefreshView();

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        xButton("DetailBtn").SetListener(_ =>
        {
            if (m_curSelect == Jungle)
                UIRule.Show(-1, Localization.Get("JungleAvRule"), "jungleAv");
            else
                UIProbability.Show();
        });
        xButton("BoxBtn").SetListener(_ => xWidget<UIToggleEx>("Toggle").SetTab("Box", true));
        xButton("AllBtn").SetListener(_ => SendAll());
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        var time = ActivityController.FirstTime(Key);
        (m_rewardTime, m_endTime) = (time.GetInt("endTime"), time.GetInt("showEndTime"));
        // OnToggle returns early on a tab that is already drawn; emptied, this lets it draw the
        // jungle again when the screen is reopened.
        m_curSelect = "";
        xWidget<UIToggleEx>("Toggle").SetTab(Jungle, true);
    }

    /// <summary>
    /// The order of the tests counts. With e_t 1000 and reward 0 a party is Away at 999 and Back
    /// from 1000 on, and Idle once reward is 1; while e_t lies ahead, reward isn't looked at. A
    /// missing or empty entry is None.
    /// </summary>
    public static Party GetJungleState(JsonTree? data, int curTime) => data is not { Count: > 0 } ? Party.None
        : curTime < data.GetInt("e_t") ? Party.Away
        : data.GetInt("reward") == 1 || data.GetInt("e_t") < 1 ? Party.Idle : Party.Back;

    public void UpdateJungle()
    {
        UpdateJungleTopInfo();
        Refresh();
        foreach (var party in s_parties)
            ShowParty(party);
    }

    /// <summary>Horns may come from the shop, which lies over the jungle then.</summary>
    protected override void Refresh()
    {
        xLabel("Horns").SetText(Localization.Get("jungle_horns", Bag.GetItemCount(ItemIds.GuidesHorn)));
        xSubObject("HornRow").LayRow(gap: 10);
        if (m_curSelect == "Box")
            UpdateBox();
    }

    void OnToggle()
    {
        var tab = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name ?? Jungle;
        if (tab == m_curSelect)
            return;
        // Set before drawing, since Refresh, which UpdateJungle calls, goes by it to decide
        // whether the boxes are drawn too.
        m_curSelect = tab;
        xSubObject("JungleView").SetActive(tab == Jungle);
        xSubObject("BoxView").SetActive(tab != Jungle);
        if (tab == Jungle)
            UpdateJungle();
        else
            UpdateBox();
    }

    void UpdateJungleTopInfo()
    {
        xSubObject("AllBtn").SetPossible(CanLeave);
        xLabel("Phase").SetTextKey(CanLeave ? "JungleAvschrei" : "JungleAvAch");
        // When the first count ends, UpdateJungle runs again and, with CanLeave false by then,
        // starts the count to m_endTime. That one gets no callback, so the redrawing doesn't go
        // round in a circle.
        xWidget<XCountdown>("EndTime").StartCountdown(Math.Max(0, (CanLeave ? m_rewardTime : m_endTime) - Now),
            CanLeave ? UpdateJungle : null);
    }

    void ShowParty(string key)
    {
        var at = xSubObject("party" + key);
        var data = viewData!.GetSubJsonTree("jungle_info." + key);
        var state = GetJungleState(data, Now);
        // Back and Away come before the test of CanLeave, so that a party still out when the time
        // ends can be hurried and its reward taken; Idle and None then read as ended.
        var (text, style) = state switch
        {
            Party.Back => ("reward_reclaim", "amber"),
            Party.Away => ("jungle_hurry", "sky"),
            _ when !CanLeave => ("word_HasEnded", "iron"),
            Party.Idle => ("JungleAvStart", "teal"),
            _ => ("jungle_hire", "violet"),
        };
        at.GetWidget<Label>("State").SetTextKey(text);
        at.GetWidget<Sprite>("Plate").SetSpriteName("button_" + style);
        at.GetWidget<Sprite>("Face").SetGrey(state == Party.None);
        at.GetElement("Add").SetActive(state == Party.None && CanLeave);
        foreach (var name in (ReadOnlySpan<string>)["Box", "Chosen"])
            at.GetElement(name).SetActive(state == Party.Back);
        at.GetElement("Away").SetActive(state == Party.Away);
        if (state == Party.Away)
            at.GetWidget<XCountdown>("Left").StartCountdown(data!.GetInt("e_t") - Now, RefreshView);
        at.SetListener(_ => Tap(key, state));
    }

    void Tap(string key, Party state)
    {
        // Once CanLeave is false, Idle and None match no case, and the tap does nothing.
        switch (state)
        {
            case Party.Idle when CanLeave:
                ActivityController.JungleQueue(key, "run", WhileOpen(Renew));
                break;
            case Party.None when CanLeave:
                UIStoredValueNew.Show("jungle", Nothing);
                break;
            case Party.Away:
                Hurry(key);
                break;
            case Party.Back:
                ActivityController.JungleQueue(key, "reward", WhileOpen(Renew));
                break;
        }
    }

    void Hurry(string key)
    {
        var owned = (int)Bag.GetItemCount(ItemIds.GuidesHorn);
        var left = viewData!.GetInt($"jungle_info.{key}.e_t") - Now;
        // Part of a span costs a whole horn: if short_time is an hour, two and a half hours need
        // 3. The cast to float keeps the fraction, which a division of whole numbers would drop
        // before the rounding.
        var need = (int)MathF.Ceiling(left / (float)ConfigManager.rules.GetInt("short_time", Span.Hour));
        if (owned < need)
            UIBuyItem.Show(ItemIds.GuidesHorn, need, use_item_cb: UpdateJungle);
        else
            UIUseItems.ShowUI(ItemIds.GuidesHorn, owned, need, false,
                chosen => Confirm(chosen, count => ActivityController.JungleSpeed(key, count, WhileOpen(Renew))),
                "word_useItems", "word_number", static () => UIStoredValueNew.Show("jungle_" + ItemIds.GuidesHorn, Nothing));
    }

    /// <summary>
    /// While parties may leave, a single Idle one is enough for the request, which goes out once
    /// for "all" and not party by party.
    /// </summary>
    void SendAll()
    {
        if (!CanLeave)
            UIMgr.instance.ShowMessage("JungleAvAch");
        if (!CanLeave
            || !Array.Exists(s_parties, party => GetJungleState(viewData!.GetSubJsonTree("jungle_info." + party), Now) == Party.Idle))
            UIMgr.instance.ShowMessage("JungleAvNoTeam");
        else
            ActivityController.JungleQueue("all", "run", WhileOpen(Renew));
    }

    void RefreshView() => ActivityController.JungleView(WhileOpen(Renew));

    void Renew(JsonTree reply)
    {
        // Only jungle_info is replaced; the rest of the view stays as it was. With the boxes open
        // nothing is drawn, as OnToggle draws the parties from the new data when the player goes
        // back.
        viewData!["jungle_info"] = reply["jungle_info"];
        if (m_curSelect == Jungle)
            UpdateJungle();
    }

    static void Confirm(JsonTree chosen, Action<int> go)
    {
        // Boxes and horns both end here. With a useNum of 0 the player gets the message, and go
        // isn't called.
        if (chosen.GetInt("useNum") is > 0 and var count)
            go(count);
        else
            UIMgr.instance.ShowMessage("Maincity_136");
    }
}
