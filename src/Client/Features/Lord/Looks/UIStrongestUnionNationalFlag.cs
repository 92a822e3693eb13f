/*
 * Lists the flags of the national_flag table and sends the player's choice to the server. The type
 * given to Show decides throughout whether the alliance's or the lord's code is read and which
 * request is sent. UpdateUI fills the list and selects the flag that is set; Select marks a row
 * and words the button to suit; Confirm sends, and on the reply UpdateUI reads the code afresh.
 */
namespace Crownmere;

/// <summary>Chooses a country's flag for the lord or for his alliance, or takes it off.</summary>
public sealed class UIStrongestUnionNationalFlag : XUI
{
    const int OfAlliance = 1;
    const string TakeOff = "1";

    /// <summary>The row's code; empty for none.</summary>
    string m_selected = "";

    public UIStrongestUnionNationalFlag() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Needs the data that Show passes along. A type other than 1 counts as the lord's.
    /// </summary>
    bool IsAlliance => viewData!.GetInt("type") == OfAlliance;

    string country_code => Player.GetString(IsAlliance ? "group.country_code" : "lord.country_code");

    /// <param name="type">1 for the alliance, 2 for the lord.</param>
    public static void Show(int type) => UIMgr.instance.ShowUI("StrongestUnionNationalFlagUI", JsonTree.Create("type", type));

    public override void OnStart() => xButton("btn_confirm").SetListener(_ => Confirm());

    public override void OnShow(XEvent e) => UpdateUI();

    /// <summary>The flag that is set comes first, then that of the player's own country.</summary>
    static List<string> Codes(string set)
    {
        var (table, first) = (ConfigManager.GetConfig("national_flag") ?? [], 0);
        var codes = table.GetKeys().ConvertAll(key => table.GetString(key));
        // Swaps each found code into the next front place and searches on from there. With A, B,
        // C, D, where C is set and D is the player's own, the list becomes C, B, A, D and then C,
        // D, A, B. If both codes are the same, the second search starts behind it and moves
        // nothing.
        foreach (var code in (ReadOnlySpan<string>)[set, Player.GetString("countryCode")])
            if (codes.IndexOf(code, first) is >= 0 and var place)
            {
                (codes[first], codes[place]) = (codes[place], codes[first]);
                first++;
            }
        return codes;
    }

    void UpdateUI()
    {
        var set = country_code;
        xLabel("title").SetTextKey(IsAlliance ? "lord_function_flag" : "settle_your_flag");
        xWidget<XList>("xlist").Fill(Codes(set), (row, code) =>
        {
            row.Name = code;
            row.GetWidget<Sprite>("icon").SetSpriteName("flag_" + code);
            row.GetWidget<Label>("name").SetTextKey("flag_" + code);
            row.GetElement("set").SetActive(code == set);
            row.SetListener(_ => Select(code));
        });
        // Comes after the rows are filled, because Select walks through them to draw the border.
        Select(set);
    }

    void Select(string code)
    {
        m_selected = code;
        foreach (var row in xWidget<XList>("xlist"))
            row.gameObject.GetElement("border").SetActive(row.gameObject.Name == code);
        xSubObject("btn_confirm").SetPossible(code != "");
        // The same comparison as in Confirm, so the button shows beforehand that pressing it takes
        // the flag off.
        xButton("btn_confirm").SetBack(code != "" && code == country_code);
        xButton("btn_confirm").SetTextKey(country_code == "" ? "SetUp_tips7" : code == country_code ? "word_takeoff_equ" : "word_change");
    }

    void Confirm()
    {
        // Without this, an empty choice would equal an unset flag and be sent as a wish to take it
        // off.
        if (m_selected == "")
            return;
        var (code, takeoff) = m_selected == country_code ? ("", TakeOff) : (m_selected, "");
        UIEventCallback done = WhileOpen(_ =>
        {
            UpdateUI();
            UIMgr.instance.ShowMessage("msg_flag_setting_suc");
        });
        if (IsAlliance)
            Alliance.ReqSetCoountryCode(code, takeoff, done);
        else
            City.ReqSetPersonCountryCode(code, takeoff, done);
    }
}
