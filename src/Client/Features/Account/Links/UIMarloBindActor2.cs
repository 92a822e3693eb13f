namespace Crownmere;

/// <summary>
/// Gives the city of this device, or of another firm's player, an account of the publisher. Its name and password open it from then on.
/// </summary>
public sealed class UIMarloBindActor2 : XUI
{
    const string Done = "had_bind_marlo_accout"; // sic

    string m_platformUserID = "";

    public UIMarloBindActor2() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Whether this device has done so.</summary>
    internal static bool IsDone => PlayerPrefs.GetInt(Done) == 1;

    /// <param name="oldPlatformUserID">What has opened the city so far.</param>
    public static void Show(string oldPlatformUserID) =>
        UIMgr.instance.ShowUI("MarloBindActor2UI", JsonTree.Create("userID", oldPlatformUserID));

    public override void OnStart() => xButton("Bind").SetListener(_ => Bind());

    public override void OnShow(XEvent e)
    {
        m_platformUserID = e.ps.GetString("userID");
        xLabel("Tip").SetTextKey(ResourceManager.serverConfig.GetString("bind_marlo_account_tip", "publisher_bind_words"));
        xWidget<TextInput>("password").Value = xWidget<TextInput>("password_make_sure").Value = "";
    }

    void Bind()
    {
        if (!UIMarloLogin.HasBoth(this, out var username, out var password))
            return;
        var again = xWidget<TextInput>("password_make_sure").Value;
        if (again != password)
            UIMgr.instance.ShowMessage(again == "" ? "s_password_can_not_empty" : "s_password_make_sure_not_correct");
        else
            PublisherLoginMgr.instance.Bind("/marloUserMgr/bindMarloAccount",
                JsonTree.Create("userID", m_platformUserID, "username", username, "password", password),
                static () => PlayerPrefs.SetInt(Done, 1));
    }
}
