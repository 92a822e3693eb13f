/*
 * Fills a list with the values of the national_flag table and sends the picked one through
 * Lord.ChangeCountryCode, whose callback closes the window. The code itself is the row's name, the
 * end of its sprite name and of its text key, so SetSelected finds the marked row by name alone.
 */
namespace Crownmere;

/// <summary>Chooses the flag of the lord's country.</summary>
public sealed class UIChangeFlag : XUI
{
    string m_selected_id = "";

    public UIChangeFlag() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("ChangeFlagUI");

    public override void OnStart() => xButton("button").SetListener(_ => Lord.ChangeCountryCode(m_selected_id, WhileOpen(_ => CloseUI())));

    public override void OnShow(XEvent e)
    {
        var codes = ConfigManager.GetTable("national_flag");
        xWidget<XList>("xlist").Fill(codes.GetKeys().ConvertAll(key => codes.GetString(key)), (row, code) =>
        {
            row.Name = code;
            row.GetWidget<Sprite>("flag").SetSpriteName("flag_" + code);
            row.GetWidget<Label>("name").SetTextKey("flag_" + code);
            row.SetListener(_ => SetSelected(code));
        });
        // Must follow Fill, since it sets the marks on rows that exist.
        SetSelected(Lord.CountryCode);
    }

    void SetSelected(string flag_id)
    {
        m_selected_id = flag_id;
        foreach (var row in xWidget<XList>("xlist"))
            row.gameObject.GetElement("selected").SetActive(row.gameObject.Name == flag_id);
    }
}
