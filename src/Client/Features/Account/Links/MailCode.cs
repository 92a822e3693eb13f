namespace Crownmere;

/// <summary>A field for a code that comes by e-mail, and the button that has it sent: once a minute on this device.</summary>
public sealed class MailCode : XUIBehaviour
{
    const string LastSent = "bindMailCodeTime";
    const int Wait = 60;

    TextInput? m_mail;
    Action<string, UIEventCallback>? m_send;

    public string Value => Field.Value.Trim();

    TextInput Field => xWidget<TextInput>("CodeInput");

    static int SecondsLeft => PlayerPrefsManager.GetInt(LastSent, 0) + Wait - Now;

    /// <param name="mail">Where the player types his address.</param>
    /// <param name="send">Asks the server to send the code there, and calls back when it has.</param>
    public void SetUp(TextInput mail, Action<string, UIEventCallback> send)
    {
        (m_mail, m_send) = (mail, send);
        xButton("GetCodeBtn").SetListener(_ => Send());
    }

    public void Clear()
    {
        Field.Value = "";
        ShowButton();
    }

    /// <summary>Enough of an address to send something there.</summary>
    internal static bool MayBeMail(string mail) => mail.Contains('@');

    void Send()
    {
        var mail = m_mail!.Value.Trim();
        if (!MayBeMail(mail))
            UIMgr.instance.ShowMessage("rightEmail");
        else if (!IsWaiting())
            m_send!(mail, _ =>
            {
                UIMgr.instance.ShowMessage("sendCode");
                PlayerPrefsManager.SetInt(LastSent, Now, 0);
                if (this.IsAlive())
                    ShowButton();
            });
    }

    // Another server's clock may be far ahead of this one's.
    static bool IsWaiting() => SecondsLeft is > 0 and <= Wait;

    void ShowButton()
    {
        var isWaiting = IsWaiting();
        xSubObject("GetCodeBtn").SetPossible(!isWaiting);
        xSubObject("GetCodeBtn/Label").SetActive(!isWaiting);
        xSubObject("countdown").SetActive(isWaiting);
        if (isWaiting)
            xWidget<XCountdown>("countdown").StartCountdown(SecondsLeft, XCountdown.MODE.M_S, ShowButton);
    }
}
