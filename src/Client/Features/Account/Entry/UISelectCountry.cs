/*
 * Shows the countries of the "country_phone_code" table with flag and calling code, and passes the
 * chosen one's key to the caller. OnStart preselects the player's own country, a tap on a row
 * moves the tick, and the button confirms.
 */
namespace Crownmere;

/// <summary>Lets the player choose a country by its calling code. His own stands first, as far as the server knows it.</summary>
public sealed class UISelectCountry : XUI
{
    string m_selected = "";

    public UISelectCountry() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static JsonTree Countries => ConfigManager.GetTable("country_phone_code");

    /// <param name="cb">Gets the country's code as "select_country".</param>
    public static void Show(UIEventCallback? cb) => UIMgr.instance.ShowUI("SelectCountryUI", JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        var own = Account.IPCountryCode;
        // A country that the table lacks isn't preselected, so m_selected is either a key of the
        // table or "".
        m_selected = Countries.ContainsKey(own) ? own : "";
        xButton("btn").SetListener(_ => Choose());
    }

    public override void OnShow(XEvent e) => ShowCountries();

    void ShowCountries()
    {
        var own = Account.IPCountryCode;
        // True sorts above false, so the player's own code comes first; the sort is stable and
        // leaves the others in the table's order.
        xWidget<XList>("rows").Fill(Countries.GetKeys().OrderByDescending(code => code == own), (row, code) =>
        {
            row.GetWidget<Sprite>("flag").SetSpriteName("flag_" + code);
            row.GetWidget<Label>("label_country").SetTextKey("flag_" + code);
            row.GetWidget<Label>("label_code").SetText("+" + Countries.GetString(code + ".phone_code"));
            row.GetElement("check").SetActive(code == m_selected);
            row.SetListener(_ =>
            {
                m_selected = code;
                ShowCountries();
            });
        });
    }

    void Choose()
    {
        var cb = viewData!.GetUIEventCallback("cb");
        CloseUI();
        // With nothing chosen the window just closes, and the caller hears nothing.
        if (m_selected != "")
            cb?.Invoke(JsonTree.Create("select_country", m_selected));
    }
}
