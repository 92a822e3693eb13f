namespace Crownmere;

/// <remarks>The way into the ancient realm and back.</remarks>
public sealed partial class WorldController
{
    const int RealmCastle = 20;

    const string ArmiesAreOut = "holycity_49", CityIsAway = "city_is_away";

    /// <summary>The kingdom where the player lives, wherever his city stands now.</summary>
    int HomeKingdom => Player.GetInt("preKid") is > 0 and var home ? home : Lord.k;

    public bool IsAway => Lord.k != HomeKingdom;

    /// <summary>A city goes to a realm or a war only from home. If it is away, the player is told so.</summary>
    public bool CheckIsHome()
    {
        if (IsAway)
            UIMgr.instance.ShowMessage(CityIsAway);
        return !IsAway;
    }

    /// <summary>Moves the player's city there. The server chooses the place.</summary>
    public void MoveToAncient(int k)
    {
        if (k < 1)
            GlobalManager.LogError($"error MoveToAncient k is {k}");
        SendMove(ZemMsgNo.REQ_MOVE_IN_ANCIENT, JsonTree.Create("k", k), null);
    }

    public void MoveOutAncient() => SendMove(ZemMsgNo.REQ_MOVE_OUT_ANCIENT, new(), null);

    /// <summary>0 when the player may move there, else what is in the way: 1 castle, 2 alliance, 3 place, 4 armies.</summary>
    public int CheckCanMoveToAncient(bool showTip)
    {
        var gates = new (bool IsClosed, string Message)[]
        {
            (City.GetBuildLvByIdu("1") < RealmCastle, "castle_enter_ancient"),
            (Alliance.gid != "" && Player.GetInt("group.s_id") != HomeKingdom, "member_enter_ancient2"),
            (IsAway || MapMgr.instance.InMiracleIslandsArea(Player.GetInt("x"), Player.GetInt("y")),
                IsAway ? CityIsAway : "island_to_ancient"),
            (marchQueueList.Count > 0, ArmiesAreOut),
        };
        // Who he is comes before where he stands: he may be told one thing of each.
        var himself = Array.FindIndex(gates, 0, 2, static gate => gate.IsClosed);
        var place = Array.FindIndex(gates, 2, static gate => gate.IsClosed);
        foreach (var closed in new[] { himself, place }.Where(closed => closed >= 0 && showTip))
            UIMgr.instance.ShowMessage(gates[closed].Message);
        return Math.Max(himself, place) + 1;
    }

    /// <summary>0 when the player may go home, 4 while armies are out.</summary>
    public int CanReturnOldKingdom(bool showTip)
    {
        if (marchQueueList.Count == 0)
            return 0;
        if (showTip)
            UIMgr.instance.ShowMessage(ArmiesAreOut);
        return 4;
    }

    /// <summary>Brings the city from home into the realm or back. Where it stands then is told as at every move.</summary>
    public void SwitchKingdomAndAncientPos(int targetKid, UIEventCallback? cb) =>
        Ask("WorldwarAction.switchKingdomAndAncientPos", JsonTree.Create("kid", targetKid), place => cb?.Invoke(place));

    /// <summary>The player's places at home and in the realm; one without a kingdom is given up.</summary>
    void OnACK_MOVE_IN_ANCIENT(XEvent e)
    {
        if (GetAncientData() is not { } realm)
            return;
        foreach (var (news, name) in new[] { ("ancientPrePos", "ancient_pre_pos"), ("ancientCurPos", "ancient_cur_pos") })
        {
            if (e.ps.GetInt(news + ".k") != 0)
                realm[name] = e.ps.GetSubJsonTree(news);
            else
                realm.Remove(name);
        }
    }
}
