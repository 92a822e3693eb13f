namespace Crownmere;

/// <summary>Asks for the id and password of a partner's account.</summary>
public sealed class UIBriselLogin : XUI
{
    public UIBriselLogin() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Gets the id and the password.</param>
    public static void Show(Action<string, string> cb) => UIMgr.instance.ShowUI("BriselLoginUI", JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        xWidget<TextInput>("PW").IsPassword = true;
        xButton("Login").SetListener(_ => LogIn());
    }

    public override void OnShow(XEvent e)
    {
        xWidget<TextInput>("page/UID").Value = PlayerPrefs.GetString(BriselPlatformAdapter.LastId);
        xWidget<TextInput>("PW").Value = "";
        xWidget<Switch>("LevelDebug").IsOn = ResourceManager.serverConfig.GetBool("level_debug");
    }

    // Nobody gets on without an account.
    public override void OnEscape() { }

    void LogIn()
    {
        ResourceManager.serverConfig["level_debug"] = xWidget<Switch>("LevelDebug").IsOn;
        var id = xWidget<TextInput>("page/UID").Value;
        if (id == "")
            UIMgr.instance.ShowMessage("brisel_id_missing");
        else
            (viewData!["cb"] as Action<string, string>)?.Invoke(id, xWidget<TextInput>("PW").Value);
    }
}
