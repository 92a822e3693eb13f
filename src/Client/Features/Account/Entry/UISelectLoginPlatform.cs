namespace Crownmere;

/// <summary>Chooses one of the ways to log in that the server offers.</summary>
public sealed class UISelectLoginPlatform : XUI
{
    public const string Name = "SelectLoginPlatformUI";

    /// <summary>What stands for each way; a key for all others.</summary>
    static readonly Dictionary<string, string> s_pictures = new()
    {
        ["mobile"] = "icon_Account@Copper", ["MAIL"] = "icon_Email@Copper", ["WEB"] = "icon_Web@Water",
    };

    public UISelectLoginPlatform() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cb">Told the choice as "login_platform".</param>
    public static void Show(CsCallbackFunc cb) => Show(cb, ResourceManager.serverConfig.GetSubJsonTreeList("login_platform_list"));

    public static void Show(CsCallbackFunc cb, List<JsonTree> ways) => UIMgr.instance.ShowUI(Name, JsonTree.Create("cb", cb, "ways", ways));

    public override void OnShow(XEvent e)
    {
        var cb = e.ps.GetEventCallback("cb");
        xWidget<XList>("list").Fill(e.ps.GetSubJsonTreeList("ways"), (row, platform) =>
        {
            row.GetWidget<Label>("Label").SetTextKey(platform.GetString("name"));
            row.GetWidget<Sprite>("icon").SetSpriteName(s_pictures.GetValueOrDefault(platform.GetString("type"), "icon_Key@Copper"));
            row.SetListener(_ => cb?.Invoke(XEvent.Create("select_login_mode", "login_platform", platform.GetString("type"))));
        });
        this.FitToList();
    }

    // Nobody gets on without a way to log in.
    public override void OnEscape() { }
}
