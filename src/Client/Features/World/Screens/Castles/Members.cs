namespace Crownmere;

/// <summary>What the player may do about a member of his alliance wherever he meets him.</summary>
static class Members
{
    /// <summary>Whether a member with this post takes another one from the player, or leaves at his word.</summary>
    public static bool Obeys(int post) => Alliance.IsR4R5 && post < Alliance.status;

    public static void ChangeRank(string name, string uid, int post)
    {
        if (!Obeys(post))
            UIMgr.instance.ShowMessage("msg_code_208");
        else
            UIUnionMemberAdjust.Show(JsonTree.Create("name", name, "uid", uid, "status", post));
    }

    public static void Dismiss(string uid, int post, int title, Action then) => Alliance.DoKick(uid, post, 0, title, () =>
    {
        then();
        UIMgr.instance.ShowMessage("castle_dismissed", true);
    });

    /// <summary>Sends soldiers, a garrison or goods to his city, if there is a way to it.</summary>
    /// <param name="from">The screen on which the player does so.</param>
    /// <param name="uid">His key: by now others may live where he did. "" stands for any member.</param>
    /// <param name="member">Has "k", "x" and "y".</param>
    /// <param name="kind">What is sent.</param>
    /// <param name="then">Called when the next screen opens.</param>
    public static void Visit(Component from, string uid, JsonTree member, MARCH_TP kind, Action? then = null)
    {
        var (k, x, y) = (member.GetInt("k"), member.GetInt("x"), member.GetInt("y"));
        if (k != Player.GetInt("k"))
            UIMgr.instance.ShowMessage("Maincity_328");
        else if (WorldMap.CheckCanMarchTemple(x, y, kind))
            WorldMap.ReqGetMapGridDetail(k, x, y, from, (int)MAP_TP.CITY, cell =>
            {
                if (cell?.GetSubJsonTree("mapCityDetail") is not { } host
                    || (uid == "" ? !MapRelations.IsOwn(host.GetString("gid")) : host.GetString("uid") != uid))
                {
                    UIMapCell.TellGone();
                    return;
                }
                then?.Invoke();
                if (kind == MARCH_TP.MARCH_TP_HELP)
                    UIWorldSupportAlly.Show(cell);
                else if (kind == MARCH_TP.MARCH_TP_TRANSPORT)
                    UITransportResources.Show(cell);
                else
                    UISelectArmyToMarch.Show(kind, cell, MAP_TP.CITY);
            });
    }
}
