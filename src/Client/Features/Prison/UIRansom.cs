/*
 * Lets the player type an amount and hands it to the callback given to Show. The type in viewData
 * decides the texts, whether the player's gold is shown and checked, and whether a confirmation
 * follows. JudgeInputeContent checks the number, then the range, then the gold, and stops at the
 * first that fails with the window still open. Sending the amount on is the callback's work.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Asks for an amount of gold: the price of a captive, or a reward for freeing the player's lord.</summary>
public sealed class UIRansom : XUI
{
    const string Ransom = "ransom";

    public UIRansom() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static int Least => ConfigManager.rules.GetInt("ransom_min");

    static int Most => ConfigManager.rules.GetInt("ransom_max");

    bool IsRansom => viewData!.GetString("type") == Ransom;

    TextInput Input => xWidget<TextInput>("Inpute"); // sic

    /// <param name="type">"ransom" or "reward".</param>
    /// <param name="cb">Gets the amount as "value".</param>
    public static void Show(string type, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("RansomUI", JsonTree.Create("type", type, "cb", cb));

    public override void OnStart()
    {
        // Whoever writes "5,000" means 5000.
        Input.IsNumber = true;
        xButton("RansomBtn").SetListener(_ => JudgeInputeContent());
        xButton("addMoney").SetListener(_ => UIUseResourceItems.ShowUI("G", 0));
        RefreshOn("user_info.score");
    }

    public override void OnShow(XEvent e)
    {
        m_audience = IsRansom ? AUDIENCE.EVERYBODY : AUDIENCE.CAPTIVES;
        // Clears what was typed the last time the window was open.
        Input.Value = "0";
        Refresh();
    }

    protected override void Refresh()
    {
        xLabel("SetRansom").SetTextKey(IsRansom ? "prison_29" : "prison_66");
        xLabel("titleBG").SetTextKey(IsRansom ? "prison_30" : "prison_20");
        xLabel("Desc").SetTextKey(IsRansom ? "prison_31" : "prison_65");
        xSubObject("OwnTotalNum").SetActive(!IsRansom);
        xSubObject("addMoney").SetActive(!IsRansom);
        xLabel("OwnTotalNum").SetText("/" + Amount.Text(Lord.gold));
    }

    void JudgeInputeContent() // sic
    {
        // Empty text, a fraction or a number beyond int does not parse. The box then gets the
        // least amount and nothing is sent until the player presses again. A minus sign does
        // parse, so a negative number reaches the range check.
        if (!int.TryParse(Input.Value, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value))
        {
            Input.Value = $"{Least}";
            return;
        }
        if (value < Least || value > Most)
        {
            UIMgr.instance.ShowMessage(Localization.Get(value < Least ? "prison_35" : "prison_34", value < Least ? Least : Most));
            return;
        }
        // What he has offered before comes back.
        if (!IsRansom && value > Lord.gold + Player.GetInt64("lord.jail.reward"))
        {
            // With 300 gold and 200 already offered, a reward of 500 passes and 501 ends here.
            UIMgr.instance.ShowMessage(Localization.Get("mail_function_365", Localization.Get("item_name_G")));
            return;
        }
        // Fetched before the window closes, because Tell may run later, from the message box.
        var cb = viewData!.GetUIEventCallback("cb");
        // A ransom is told only after the player confirms; a reward is told at once.
        if (IsRansom)
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("prison_36", value), Tell);
        else
            Tell();
        // Does not wait for the message box, so a player who declines there has to open this
        // window again.
        CloseUI();

        void Tell() => cb?.Invoke(JsonTree.Create("value", value));
    }
}
