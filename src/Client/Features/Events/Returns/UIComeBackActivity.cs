/*
 * Runs a screen of four tabs, where the daily gifts are drawn in place and the other three tabs
 * open screens of their own over it. OnShow fills the tabs and calls Open, which records the
 * chosen name, marks the tab and brings up its content, with Uncover closing other pages. Refresh,
 * Uncover and the late answers for the packs all go by m_selectCelebrationName, so it has to be
 * set first. Progress is read from the player's data through View at each use and isn't kept here.
 */
namespace Crownmere;

/// <summary>
/// Welcomes players who come back after a long time: gifts for each day, tasks, something back for what they spend, and packs.
/// </summary>
public sealed class UIComeBackActivity : XUI
{
    internal const string Screen = "ComeBackActivityUI";

    const string Login = "Login", Dots = "comeBackActivity", Return = ZemActivityController.Return;

    static readonly HubTab[] s_tabs =
    [
        new(Login, "btn_huiguidenglu", "returnLogin", Dots + ".novice"),
        new("SevenDay", "btn_huiguirenwu", "returnQuest", Dots + ".seven_day"),
        new("Rebate", "btn_xiaofeifanli", "returnMoney", Dots + ".rebate"),
        new("StoredValueGift", "btn_tehuilibao", "returnGiftpack", Dots + ".gift"),
    ];

    string m_selectCelebrationName = "";

    /// <summary>The day whose gift shows whole.</summary>
    string m_gift = "";

    /// <summary>The shop's view, which is asked for once.</summary>
    JsonTree? m_storedValueInfo;

    public UIComeBackActivity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    static JsonTree View => Player.GetTree(Return);

    /// <param name="tabName">That of the gifts begins with whatever stands first.</param>
    public static void Show(string tabName) =>
        Activities.GetPlayerReturnTaskView(_ => UIMgr.instance.ShowUI(Screen, JsonTree.Create("tabName", tabName)));

    public override void OnStart()
    {
        Guide.SetEventListener(Dots, this, _ => Tabs.ShowDots());
        RefreshOn(Return);
    }

    public override void OnShow(XEvent e)
    {
        // Without a remembered gift, UpdateLoginInfo picks one afresh instead of the one looked at
        // when the screen was last open.
        m_gift = "";
        // False sorts before true, so tabs with a dot come first, and the stable sort keeps the
        // order of s_tabs otherwise. If only Rebate has a dot, the order is Rebate, Login,
        // SevenDay, StoredValueGift. Tabs.First below depends on this fill.
        Tabs.Fill(s_tabs.OrderBy(static tab => !tab.HasDot), Open);
        var tab = e.ps.GetString("tabName");
        Open(tab == Login ? Tabs.First : tab);
    }

    public override void OnClose(XEvent e)
    {
        HubPage.CloseOver(Screen);
        UIMgr.instance.OnEvent("UIMainUI", "UpdateFunctionButton");
    }

    /// <summary>A gift was taken, or a new day has begun.</summary>
    protected override void Refresh()
    {
        // Other tabs need nothing here, since Open draws the gifts anew when the player comes back
        // to them.
        if (m_selectCelebrationName == Login)
            UpdateLoginInfo();
    }

    void Open(string name)
    {
        m_selectCelebrationName = name;
        Tabs.Mark(name);
        switch (name)
        {
            case Login:
                Uncover("");
                UpdateLoginInfo();
                break;
            case "SevenDay":
                Uncover(UIComeBackSevenDayTask.Screen);
                UIComeBackSevenDayTask.Show(0, View);
                break;
            case "Rebate":
                Uncover(UIComeBackRebate.Screen);
                UIComeBackRebate.Show(View);
                break;
            case "StoredValueGift":
                // Nothing is uncovered yet, so the former page and title stay until ShowPacks has
                // its data.
                Activities.ViewAccumulateReward(WhileOpen(_ => ShowPacks()));
                break;
        }
        Tabs.ShowDots();
    }

    /// <summary>
    /// The first call finds no shop view, asks for it and ends; the answer is stored before the
    /// second call, which thus gets past the check. Later visits to the tab use the stored view.
    /// </summary>
    void ShowPacks()
    {
        if (m_storedValueInfo is null)
        {
            ZemShopController.GetStoredValueInfo(WhileOpen(info =>
            {
                m_storedValueInfo = info;
                ShowPacks();
            }));
            return;
        }
        // The player may have gone on to another tab by now.
        if (m_selectCelebrationName != "StoredValueGift")
            return;
        Uncover(UIComeBackStoredValue.Screen);
        UIComeBackStoredValue.Show(Activities.GetPlayerReturnStoredValueData(m_storedValueInfo));
    }

    /// <summary>Shows the gifts, or nothing below the tabs but a screen of its own.</summary>
    void Uncover(string page)
    {
        HubPage.CloseOver(Screen, page);
        xSubObject("LoginInfo").SetActive(page == "");
        xLabel("TitleBG/title").SetTextKey(Array.Find(s_tabs, tab => tab.Name == m_selectCelebrationName)!.Text);
    }

    /// <summary>The gift that the player looks at is shown whole, or the first one that wasn't taken, else the last one.</summary>
    void UpdateLoginInfo()
    {
        // Cells and gifts share their positions, so an index found in this list also picks the
        // cell.
        var gifts = ZemActivityController.ReturnTasks(1).ToList();
        var list = xWidget<XList>("gifts");
        xLabel("daysHere").SetText(Localization.Get("seven_task_46", $"{Tints.Better}{View.GetInt("login_days")}[-]"));
        xLabel("rules").SetText(Localization.Get("returnEventCDAchtung", ConfigManager.rules.GetInt("return_cooling_time")));
        list.Fill(gifts, (cell, gift) =>
        {
            var isTaken = IsTaken(gift.Id);
            cell.GetWidget<Label>("dayDesc").SetText(Localization.Get("Artword_tips3", gift.Row.GetInt("condition")));
            // Only the first item of a reward fits the cell; for an empty reward the box gets no
            // item.
            if (JsonTree.ToID_CountArray(RewardOf(gift.Row)) is [var (item, count), ..])
                cell.GetWidget<XZemViewBox>("vb").SetItem(item, count);
            cell.GetWidget<XZemViewBox>("vb").SetGray(isTaken);
            cell.GetComponent<Sprite>().SetGrey(isTaken);
            // With login_days at 3, the gifts for days 1 to 3 get a point as long as they aren't
            // taken.
            cell.SetGuidePoint(!isTaken && gift.Row.GetInt("condition") <= View.GetInt("login_days"));
            cell.SetListener(_ => Select(cell, gift));
        });
        // An empty m_gift matches no id and gives -1, which leads to the search for an untaken
        // gift. Of seven gifts with the first two taken, that is index 2; with all taken it stays
        // -1 and the last gift is chosen.
        var next = gifts.FindIndex(gift => gift.Id == m_gift);
        if (next < 0)
            next = gifts.FindIndex(static gift => !IsTaken(gift.Id));
        if (gifts.Count > 0)
            Select(list[next < 0 ? gifts.Count - 1 : next].gameObject, gifts[next < 0 ? ^1 : next]);

        void Select(GameObject chosen, (string Id, JsonTree Row) gift)
        {
            foreach (var cell in list)
                cell.gameObject.GetElement("Select").SetActive(cell.gameObject == chosen);
            // Remembered so that a Refresh keeps the player's choice.
            m_gift = gift.Id;
            ShowGift(gift.Id, gift.Row);
        }
    }

    void ShowGift(string id, JsonTree row)
    {
        // Days still to wait: 2 for the gift of day 5 at login_days 3. Zero or less means the day
        // has been reached.
        var missing = row.GetInt("condition") - View.GetInt("login_days");
        xLabel("giftOf").SetText(Localization.Get("returnQuestDesc3", row.GetInt("condition")));
        XListEx.UpdateReward(xWidget<XList>("giftItems"), RewardOf(row));
        var (isTaken, isOver) = (IsTaken(id), View.GetInt("e_t") < Now);
        var (take, clock) = (xButton("TakeBtn"), xWidget<XCountdown>("giftTime"));
        // Exactly one missing day shows a clock in place of the text. At login_days 3, the gift of
        // day 4 has the clock and that of day 5 the number 2.
        var isTomorrow = !isTaken && !isOver && missing == 1;
        take.IsEnabled = !isTaken && !isOver && missing <= 0;
        // The order matters: a taken gift says so even after the event has ended, and an ended
        // event hides the days still missing.
        xLabel("takeText").SetText(isTaken ? Localization.Get("word_aReceive")
            : isOver ? Localization.Get("word_HasEnded")
            : isTomorrow ? ""
            : missing > 0 ? Localization.Get("word_CountdownDay", missing)
            : Localization.Get("word_receive"));
        clock.gameObject.SetActive(isTomorrow);
        // Stopped in every case, as a clock begun for another gift could otherwise run on. When
        // the countdown ends, the data is asked for again, because login_days comes from there.
        clock.StopCountDown();
        if (isTomorrow)
            clock.StartCountdown(TimeMgr.instance.GetNextDayStartTimeStamp() - Now, static () => Activities.GetPlayerReturnTaskView(null));
        // The choice is dropped before the request, so that the next redraw moves on to the first
        // untaken gift instead of staying on this one.
        take.SetListener(_ =>
        {
            UIMgr.instance.PlayClaim();
            m_gift = "";
            Activities.GetPlayerReturnTaskReward(id, "", null);
        });
    }

    static bool IsTaken(string id) => View.GetInt($"task.{id}.r") == 1;

    /// <summary>
    /// The reward depends on how long the player was away. An empty tree stands in for a missing
    /// one, so callers needn't check for null.
    /// </summary>
    static JsonTree RewardOf(JsonTree row) => ReturnGifts.RewardOf(row, View.GetInt("loss_day")) ?? new();
}
