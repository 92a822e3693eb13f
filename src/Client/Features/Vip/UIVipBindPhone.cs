/*
 * Collects country, number and code, and hands them to Account in two steps: GetCodeBtn has a code
 * sent, then takeBtn binds the number with that code. Both steps pass HasNumber first and read the
 * inputs at the moment of the tap. The time of the next allowed request is kept in Account, and
 * UpdateCD merely shows it.
 */
namespace Crownmere;

/// <summary>Links the player's phone to his account: country, number, and the code that is sent there.</summary>
public sealed class UIVipBindPhone : XUI
{
    string m_select_country = "";

    public UIVipBindPhone() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree? Country => ConfigManager.GetConfig("country_phone_code", m_select_country);

    string Phone => xWidget<TextInput>("PhoneInput").Value.Trim();

    string Code => xWidget<TextInput>("CodeInput").Value.Trim();

    /// <summary>
    /// Phone code 49 and the input " 1234 " give "49-1234". Without a country nothing stands before
    /// the dash, so callers go through HasNumber first.
    /// </summary>
    string Number => $"{Country?.GetString("phone_code")}-{Phone}";

    public static void Show() => UIMgr.instance.ShowUI("BindVipPhoneUI");

    public override void OnStart()
    {
        xWidget<TextInput>("PhoneInput").SetInputCharacterLimitByCfg("svip_bind_phone");
        xButton("CountryInfo").SetListener(_ => UISelectCountry.Show(answer =>
        {
            m_select_country = answer.GetString("select_country");
            ShowCountry();
        }));
        xButton("GetCodeBtn").SetListener(_ =>
        {
            // The wait is tested before the number, so a tap during the wait brings no message
            // about missing input.
            if (Account.RequestPhoneCodeCD <= Now && HasNumber())
                Account.SendPhoneCode(Number, WhileOpen(_ => UpdateCD()));
        });
        xButton("takeBtn").SetListener(_ =>
        {
            if (!HasNumber())
                return;
            if (Code == "")
                UIMgr.instance.ShowMessage("enterCode");
            else
                Account.BindPhone(Number, Code, WhileOpen(_ => CloseUI()));
        });
    }

    public override void OnShow(XEvent e)
    {
        ShowCountry();
        UpdateCD();
    }

    /// <summary>Tells the player what is missing.</summary>
    bool HasNumber()
    {
        // One thing is asked for at a time: the number is not checked until a country is known.
        var missing = Country is null ? "onlyForVIPChooseCo" : !NameRules.IsNumber(Phone) ? "onlyForVIPEnter" : "";
        if (missing != "")
            UIMgr.instance.ShowMessage(missing);
        return missing == "";
    }

    void ShowCountry()
    {
        xLabel("CountryInfo/Label").SetText(Country?.GetString("country_name") ?? Localization.Get("onlyForVIPChooseCo"));
        xLabel("label_CountryCode").SetText(Country is null ? "" : "+" + Country.GetString("phone_code"));
    }

    void UpdateCD()
    {
        var left = Account.RequestPhoneCodeCD - Now;
        xSubObject("GetCodeBtn").SetPossible(left <= 0);
        xSubObject("GetCodeBtn/Label").SetActive(left <= 0);
        xSubObject("countdown").SetActive(left > 0);
        // At its end the countdown calls this method again, which then finds nothing left and
        // brings the button back.
        if (left > 0)
            xWidget<XCountdown>("countdown").StartCountdown(left, XCountdown.MODE.S, UpdateCD);
    }
}
