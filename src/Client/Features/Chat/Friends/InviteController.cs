namespace Crownmere;

/// <summary>What the player gets for lords whom he has brought to the game. It stands in his data under "fbInviteView".</summary>
public sealed class InviteController : XActorBehaviour
{
    const string View = "fbInviteView.";

    static readonly string[] s_numbers = ["can_get", "already_got", "week_limit", "invite_num", "code_num", "last_time"],
        s_states = ["invite_num_state", "friend_lv_state"], s_texts = ["invite_code", "invite_url", "invite_url_qr", "invite_link"];

    public void GetInviteView(UIEventCallback? cb) => Ask("FriendAction.inviteView", new(), reply =>
    {
        var changes = new JsonTree();
        foreach (var name in s_numbers)
            changes[View + name] = reply.GetInt(name);
        foreach (var name in s_states)
            changes[View + name] = reply.GetSubJsonTree(name);
        foreach (var name in s_texts)
            changes[View + name] = reply.GetString(name);
        Player.UpdatePropertySet(changes);
        cb?.Invoke(reply);
    });
}
