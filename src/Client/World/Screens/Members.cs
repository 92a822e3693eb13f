namespace Crownmere;

/// <summary>What the player may do about a member of his alliance wherever he meets him.</summary>
static class Members
{
    public static void ChangeRank(string name, string uid, int post)
    {
        if (post >= Alliance.status)
            UIMgr.instance.ShowMessage("msg_code_208");
        else
            UIUnionMemberAdjust.Show(JsonTree.Create("name", name, "uid", uid, "status", post));
    }

    public static void Dismiss(string uid, int post, int title, Action then) => Alliance.DoKick(uid, post, 0, title, () =>
    {
        then();
        UIMgr.instance.ShowMessage("castle_dismissed", true);
    });
}
