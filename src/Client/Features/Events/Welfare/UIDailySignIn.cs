/*
 * Draws the sign-in calendar from m_data and sends the player's claims. Show and ShowInQueue fetch
 * the calendar first and pass it to OnShow, which sets the mark that IsDue reads and then draws.
 * Taps on gifts to claim lead to Take, for a missed day by way of the price question in MakeUp.
 * After a claim, and when the countdown to the next day runs out, Renew swaps m_data and draws it
 * all again.
 */
namespace Crownmere;

/// <summary>The sign-in calendar: a gift for each day, missed ones for diamonds, and more for many signed days.</summary>
public sealed class UIDailySignIn : XUI
{
    const string Screen = "DailySignInUI";

    JsonTree m_data = JsonTree.Empty;

    public UIDailySignIn() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Whether the calendar hasn't been opened today.</summary>
    public static bool IsDue => PlayerPrefsManager.GetInt(Opened, 0) != 1;

    /// <summary>
    /// The uid in the key keeps the marks of several lords on one device apart.
    /// </summary>
    static string Opened => Lord.uid + "_open_daily_check";

    public static void Show() => Calendar.DailyCheckView(static view => UIMgr.instance.ShowUI(Screen, JsonTree.Create("data", view)));

    /// <summary>Opens the calendar when nothing else is shown any more.</summary>
    public static void ShowInQueue() =>
        Calendar.DailyCheckView(static view => UIShowQueueMgr.instance!.ShowUI(Screen, JsonTree.Create("data", view)));

    public override void OnStart()
    {
        xButton("rule").SetListener(static _ => UIRule.Show(-1, Localization.Get("wold_Daily_rule1"), "word_ruleDescription"));
        xButton("timeRule").SetListener(static _ => UIRule.Show(-1, Localization.Get("wold_Daily_rule2"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        PlayerPrefsManager.SetInt(Opened, 1, ZemShopController.DIAMOND_NOT_TIP_TIME);
        m_data = e.ps.GetTree("data");
        UpdateUI();
    }

    void UpdateUI()
    {
        var clock = xWidget<XCountdown>("nextDay");
        var left = TimeMgr.instance.GetNextDayStartTimeStamp() - Now;
        // An earlier countdown is stopped first, as UpdateUI runs again on each Renew and the
        // branch below may start none.
        clock.StopCountDown();
        // The added second puts the new request just after the day has changed: with 10 seconds
        // left it goes out after 11.
        if (left < 1)
            clock.Label.SetText("00:00:00");
        else
            clock.StartCountdown(left + 1, () => Calendar.DailyCheckView(WhileOpen(Renew)));
        UpdateSignInEveryday();
        UpdateSignInReward();
    }

    /// <summary>Today's gift, large and above all others.</summary>
    void ShowToday(int number, JsonTree? reward, bool isSigned)
    {
        // A day without a row in the table has no gift, so the panel is hidden and nothing else is
        // set.
        var gift = JsonTreeEx.GetId(reward);
        xSubObject("gift").SetActive(gift is not null);
        if (gift is null)
            return;
        xWidget<XZemViewBox>("big").SetItem(gift, reward!.GetInt64(gift));
        xLabel("giftDay").SetText(Localization.Get("wold_Daily2", number));
        xLabel("giftName").SetText(ZemItemController.GetItemName(gift));
        xSubObject("collect").SetActive(!isSigned);
        xSubObject("collected").SetActive(isSigned);
        xButton("collect").SetListener(_ => Take(SignInRules.Today, $"{number}"));
    }

    void UpdateSignInEveryday()
    {
        var today = m_data.GetInt("day");
        ShowToday(today, ConfigManager.GetRow("signin_everyday", $"{today}"), m_data.GetInt($"list.{today}") != 0);
        xWidget<XList>("days").Fill(Rows("signin_everyday"), (cell, day) =>
        {
            var isSigned = m_data.GetInt("list." + day.Id) != 0;
            var number = int.Parse(day.Id);
            // With today at 5, an unsigned day 3 is missed, 5 is today's and 7 is still to come;
            // for a signed day both flags are false.
            var (isToday, isMissed) = (!isSigned && number == today, !isSigned && number < today);
            cell.GetWidget<Label>("day").SetText(Localization.Get("wold_Daily2", number));
            ShowFirst(cell, day.Row);
            cell.GetElement("signed").SetActive(isSigned);
            cell.GetElement("state").SetActive(isSigned);
            cell.GetElement("later").SetActive(number > today && !isSigned);
            cell.GetElement("today").SetActive(isToday);
            cell.GetElement("plate").SetActive(isToday || isMissed);
            cell.GetWidget<Sprite>("plate").SetSpriteName(isToday ? "button_teal" : "button_sky");
            cell.GetWidget<Label>("act").SetTextKey(isToday ? "word_receive" : "wold_Daily5");
            // Signed and coming days have nothing to claim, so a tap there shows the item's tip.
            Action tap = isToday ? () => Take(SignInRules.Today, day.Id) : isMissed ? () => MakeUp(day.Id)
                : () => UITip.ShowZemItemTip(JsonTreeEx.GetId(day.Row)!);
            cell.SetListener(_ => tap());
            cell.GetElement("vb").SetListener(_ => tap());
            // Brings today into view only until the player has browsed the list, as a redraw would
            // otherwise pull it away from him.
            if (isToday && !xWidget<ScrollView>("days").IsBrowsed)
                xWidget<ScrollView>("days").SetGameObjectOnView(cell, instant: true);
        });
    }

    void UpdateSignInReward()
    {
        var signed = m_data.GetInt("num");
        xLabel("signedDays").SetText(Localization.Get("wold_Daily1", signed));
        xWidget<XList>("targets").Fill(Rows("signin_target"), (cell, target) =>
        {
            var isTaken = m_data.GetInt("reward." + target.Id) != 0;
            var isReached = signed >= target.Row.GetInt("day");
            cell.GetWidget<Label>("day").SetText(Localization.Get("wold_Daily3", target.Row.GetInt("day")));
            ShowFirst(cell, target.Row.GetSubJsonTree("reward"));
            cell.GetElement("taken").SetActive(isTaken);
            var button = cell.GetWidget<Button>("take");
            button.SetTextKey(isTaken ? "word_aReceive" : isReached ? "word_receive" : "wold_Daily4");
            // The button works only between reaching the target and taking its gift.
            button.IsEnabled = isReached && !isTaken;
            button.SetListener(_ => Take(SignInRules.Target, target.Id));
        });
    }

    static IEnumerable<(string Id, JsonTree Row)> Rows(string table) => ConfigManager.GetTable(table).Rows;

    static void ShowFirst(GameObject cell, JsonTree? reward)
    {
        // A reward maps item ids to amounts, so the id found here is also the key of its amount.
        if (JsonTreeEx.GetId(reward) is { Length: > 0 } item)
            cell.GetWidget<XZemViewBox>("vb").SetItem(item, reward!.GetInt64(item));
    }

    void MakeUp(string day)
    {
        // The price is worked out from re_num before the question, so the box names the same
        // number that Agreement.To is given. Take runs from the box's callback.
        var price = SignInRules.Price(Tables, m_data.GetInt("re_num"));
        Agreement.To([("D", price)], () =>
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("wold_Daily_bu", price), () => Take(SignInRules.Missed, day)));
    }

    /// <summary>
    /// The reply itself is ignored: the calendar is read again from the player's data, where
    /// DailyCheckView stored it.
    /// </summary>
    void Take(int type, string index) => Calendar.GetDailyCheckReward(type, index,
        WhileOpen(_ => Renew(Player.GetTree(ActivityController.SignIn))));

    void Renew(JsonTree view)
    {
        m_data = view;
        UpdateUI();
    }
}
