/*
 * Serves one fund in two states, told apart by whether the player's data holds a running fund.
 * Without one, the player picks an amount and Lend checks it before it is sent; with one, the
 * principal and the time left are shown and TakeOut asks before ending it. OnShow must store the
 * row in m_data first, since the drawing, the payout and the checks read it. Closing the window
 * makes the hub redraw its list.
 */
namespace Crownmere;

/// <summary>One fund: the player chooses how many diamonds he lends, or sees how long they are still at work.</summary>
public sealed class UIInvestmentsInfo : XUI
{
    const string Screen = "InvestmentsInfoUI";

    /// <summary>The fund's row, with its number as "index".</summary>
    JsonTree m_data = JsonTree.Empty;

    public UIInvestmentsInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("amount");

    /// <param name="msg">The fund's row, with its number as "index".</param>
    public static void Show(JsonTree msg) => Activities.UpdateInvestmentsInfo(_ => UIMgr.instance.ShowUI(Screen, msg));

    public override void OnStart()
    {
        xButton("moreDiamonds").SetListener(static _ => UIStoredValue.Show());
        // A change of diamonds goes through Refresh to the amount labels only, so the amount that
        // was chosen is kept.
        RefreshOn("user_info.score.D");
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps;
        UpdateInfo();
    }

    public override void CloseUI()
    {
        base.CloseUI();
        UIMgr.instance.OnEvent("WelfareActivityUI", "RefreshView");
    }

    /// <summary>The player's diamonds have changed.</summary>
    public void RefreshView() => UpdateCurrentInvestmentsLabel();

    protected override void Refresh() => RefreshView();

    public void UpdateInfo()
    {
        // Texts count from 1 and funds from 0: index 2 takes FUNDS_play_event3.
        xLabel("title").SetTextKey($"FUNDS_play_event{m_data.GetInt("index") + 1}");
        xWidget<Sprite>("purse").SetSpriteName(m_data.GetInt("day") + "rilicai");
        xLabel("days").SetText(m_data.GetInt("day") + Localization.Get("day_tips"));
        xLabel("rate").SetText($"{Tints.Better}{FundRules.Percent(m_data)}%[-]");
        var fund = Player.GetSubJsonTree(ZemActivityController.Fund);
        xSubObject("chooser").SetActive(fund is null);
        xSubObject("work").SetActive(fund is not null);
        xLabel("words").SetTextKey(fund is null ? "FUNDS_play_event16" : "FUNDS_play_event21");
        var button = xButton("ok");
        button.SetTextKey(fund is null ? "FUNDS_play_event17" : "FUNDS_play_event22");
        button.SetButtonSpriteName(fund is null ? "button_teal" : "button_amber");
        if (fund is null)
        {
            var limit = m_data.GetInt("limit");
            xLabel("bounds").SetText(Localization.Get("fund_least",
                XUtil.ToFormatString(m_data.GetInt("least"), 1), XUtil.ToFormatString(limit, 1)));
            Amount.SetNum(limit, XNumSelectProcessBar.NumDisplayFormat.Num, UpdateCurrentInvestmentsLabel);
            // Begins with as much as the player can lend: with 800 diamonds and a limit of 1000
            // that is 800. The lesser value is taken before the cast, so what is cast is never
            // above the limit.
            Amount.SetNum((int)Math.Min(Lord.diamond, limit), true);
            button.SetListener(_ => Lend());
            return;
        }
        ShowAmounts(fund.GetInt("principal"), "");
        // Below zero once the fund is due; the countdown gets at least 0, the bar gets the value
        // as it is.
        var left = fund.GetInt("expire") - Now;
        xWidget<XCountdown>("left").StartCountdown(Math.Max(0, left), CloseUI);
        xWidget<XProgressSlideBar>("term").StartProgress(left, m_data.GetInt("day") * Span.Day, false);
        button.SetListener(_ => TakeOut(fund.GetInt("principal")));
    }

    /// <summary>Shows what the player would lend, and get back.</summary>
    public void UpdateCurrentInvestmentsLabel()
    {
        // Diamonds can change while a fund runs too; without this check the chooser's number would
        // replace the principal of that fund.
        if (!xSubObject("chooser").ActiveSelf)
            return;
        var amount = Amount.curNum;
        ShowAmounts(amount, amount < m_data.GetInt("least") || amount > Lord.diamond ? Tints.Worse : "");
    }

    void ShowAmounts(int principal, string tint)
    {
        // The closing mark is written only if a tint was opened before it.
        xLabel("principal").SetText($"{tint}{XUtil.ToFormatString(principal, 1)}{(tint == "" ? "" : "[-]")}");
        xLabel("payout").SetText($"{Tints.Better}{FundRules.Payout(m_data, principal):N0}[-]");
    }

    void Lend()
    {
        // Read again at the press, and checked in this order: someone with 50 diamonds, where the
        // least is 100, starts at 50 and is told of the least amount, not of missing diamonds.
        var amount = Amount.curNum;
        if (amount < m_data.GetInt("least"))
            UIMgr.instance.ShowMessage("FUNDS_play_event18");
        else if (Lord.diamond < amount)
            UIMgr.instance.ShowMessage("msg_code_2");
        else
            ZemActivityController.StartInvestments(m_data.GetInt("index"), amount, WhileOpen(_ => CloseUI()));
    }

    /// <summary>
    /// Nothing is asked of the server until the player confirms; the answer then closes the window,
    /// which also refreshes the hub.
    /// </summary>
    void TakeOut(int principal) => UIMgr.instance.ShowMessageBox(
        $"{Localization.Get("FUNDS_play_event23")}\n{Localization.Get("FUNDS_play_event24")} "
            + $"({Localization.Get("word_D")} {XUtil.ToFormatString(principal, 1)}).",
        MessageBoxMode.CUSTOM_CLOSE, ["FUNDS_play_event22"], ["button_amber"],
        _ => ZemActivityController.GetInvestmentsReward(_ => CloseUI()), "word_prompt");
}
