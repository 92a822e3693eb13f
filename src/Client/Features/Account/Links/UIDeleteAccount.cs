/*
 * Collects reasons and a typed word, then asks for the account's deletion. The chosen ids live in
 * m_reasons, from which ShowReasons redraws the check marks after each tap, while ShowButton
 * follows the text field. Confirm checks the word, shows a last message box, and only in its
 * answer checks that a reason was chosen before it calls DeleteAccount.
 */
namespace Crownmere;

/// <summary>Says farewell: the player tells why, and types a word so that nobody leaves by accident.</summary>
public sealed class UIDeleteAccount : XUI
{
    const string Word = "delete";

    /// <summary>In the order in which they were chosen.</summary>
    readonly List<string> m_reasons = [];

    public UIDeleteAccount() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    TextInput Field => xWidget<TextInput>("CodeInput");

    public static void Show() => UIMgr.instance.ShowUI("DeleteAccountUI");

    public override void OnStart()
    {
        GlobalManager.Log("isSupportAppleSignIn " + AppleLoginAdapter.isSupportAppleSignIn());
        Field.SetInputCharacterLimitByCfg("delete_account_reason");
        Field.OnChange.Add(ShowButton);
        xButton("btn_ok").SetListener(_ => Confirm());
    }

    public override void OnShow(XEvent e)
    {
        // Emptied before ShowReasons runs, which would otherwise check the reasons chosen last
        // time.
        m_reasons.Clear();
        Field.Value = "";
        ShowReasons();
        ShowButton();
    }

    void ShowReasons()
    {
        var reasons = ConfigManager.GetTable("delete_account");
        xWidget<XList>("list").Fill(reasons.GetKeys(), (row, id) =>
        {
            row.GetWidget<Label>("label_des").SetTextKey(reasons.GetString(id));
            row.GetElement("check").SetActive(m_reasons.Contains(id));
            row.SetListener(_ =>
            {
                // Remove returns false for a reason not yet chosen, which is then added at the
                // end. Tapping 1, 2 and 1 leaves "2"; another tap on 1 gives "2,1".
                if (!m_reasons.Remove(id))
                    m_reasons.Add(id);
                ShowReasons();
            });
        });
    }

    /// <summary>
    /// The match is exact: "Delete" or a trailing space doesn't count.
    /// </summary>
    void ShowButton() => xSubObject("btn_ok").SetPossible(Field.Value == Word);

    void Confirm()
    {
        if (Field.Value != Word)
            UIMgr.instance.ShowMessage("deleteAcEnterDelete2");
        else
            UIMgr.instance.ShowMessageBox("deleteAcEnterDeleteConfirm", MessageBoxMode.CUSTOM_CLOSE, ["word_ok"], _ =>
            {
                if (m_reasons.Count == 0)
                    UIMgr.instance.ShowMessage("chooseDeleteRe");
                else
                    Account.DeleteAccount(string.Join(',', m_reasons), "1", null);
            });
    }
}
