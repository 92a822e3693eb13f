namespace Crownmere;

/// <summary>
/// Lets a player bring a lord whom he has already to an account of the publisher. He says which one, and proves by the password of the
/// lord's e-mail address that he is his.
/// </summary>
public sealed class UIMarloBindActor : XUI
{
    /// <summary>The fields that say which lord, as the server calls them, and what they are called on the screen.</summary>
    static readonly (string Field, string Key, string Text)[] s_fields =
    [
        ("actorName", "name", "s_actor_name"), ("id", "id", "s_actor_id"), ("level", "level", "s_level"), ("exp", "exp", "s_exp"),
        ("proof", "pw", "publisher_proof"),
    ];

    public UIMarloBindActor() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("MarloBindActorUI");

    public override void OnStart()
    {
        xButton("bind").SetListener(_ => Bind());
        xButton("device").SetListener(static _ => PublisherLoginMgr.instance.StartBind(AccountMgr.instance.GetDeviceUniqueIdentifier()));
    }

    public override void OnShow(XEvent e)
    {
        xWidget<TextInput>("password").Value = xWidget<TextInput>("proof").Value = "";
        xSubObject("device").SetActive(!UIMarloBindActor2.IsDone);
        xSubObject("Buttons").LayRow(gap: 12);
    }

    void Bind()
    {
        if (!UIMarloLogin.HasBoth(this, out var username, out var password))
            return;
        var request = JsonTree.Create("username", username, "password", password);
        foreach (var (field, key, text) in s_fields)
        {
            var value = xWidget<TextInput>(field).Value.Trim();
            if (value == "")
            {
                UIMgr.instance.ShowMessage(Localization.Get("s_fields_can_not_empty", Localization.Get(text)));
                return;
            }
            request[key] = key == "pw" ? ZemActivityController.Digest(value) : value;
        }
        PublisherLoginMgr.instance.Bind("/marloUserMgr/checkBindMarloAccount", request);
    }
}
