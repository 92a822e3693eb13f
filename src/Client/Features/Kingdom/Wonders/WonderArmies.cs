namespace Crownmere;

/// <summary>Who holds a wonder, and what the player may do about that.</summary>
/// <param name="view">What the server told of the garrison.</param>
/// <param name="wonder">The wonder's id.</param>
sealed class WonderArmies(JsonTree view, int wonder) : SiteArmies(view)
{
    string Id => $"{wonder}";

    public override void Send(Action sent)
    {
        if (Leader is null)
        {
            IfReady(MARCH_TP.MARCH_TP_DEF, sent, () => Lead(sent));
            return;
        }
        var room = Total - Sum;
        if (room < 1)
            UIMgr.instance.ShowMessage("impossible_rally_fulls");
        else
            IfReady(MARCH_TP.MARCH_TP_HELP, sent, () => UISelectArmyToMarch.ShowUnionBuild(MARCH_TP.MARCH_TP_HELP, room, Place,
                army => Order(MARCH_TP.MARCH_TP_HELP, army, sent), FlagState.FLAG_STATE_NORMAL));
    }

    public override void Supply(Action sent)
    {
        var others = WorldMap.CanSupply(m_place.X, m_place.Y);
        if (others == 2)
            UIMgr.instance.ShowMessage("msg_addarmy_failed");
        else if (others == 1 && IsOpen(MARCH_TP.MARCH_TP_HELP))
            UISelectArmyToMarch.ShowUnionBuildSupplyTroops(Total - Sum, WorldController.GetSupplyTroopsFormation(View), Place,
                army => Order(MARCH_TP.MARCH_TP_HELP, army, sent), MARCH_TP.MARCH_TP_HELP);
    }

    public override void ChangeTeam(Action sent) => IfReady(MARCH_TP.MARCH_TP_DEF, sent, () =>
        UIMgr.instance.ShowOKCancelMessageBox("Maincity_148", () => Lead(sent)));

    public override void Dismiss() => WorldMap.ReqWonderDismiss(m_place.K, wonder);

    protected override void CallHome() => WorldMap.ReqWonderBack(m_place.K, wonder, Lord.uidk);

    protected override void SendHome(string uid)
    {
        if (!WorldController.CheckIsSameKingdom(m_place.K, true))
            return;
        WorldMap.ReqWonderRepatriate(m_place.K, wonder, uid);
        UIMgr.instance.CloseUI("WonderGarrisonUI");
    }

    /// <summary>Great temples stand on islands of their own, which some armies may not enter.</summary>
    protected override bool IsOpen(MARCH_TP kind)
    {
        if (m_place.K != Lord.k)
            UIMgr.instance.ShowMessage("msg_map1_ac");
        return m_place.K == Lord.k && WorldMap.CheckCanMarchTemple(m_place.X, m_place.Y,
            WorldController.GetWonderCfg(Id)?.GetInt("type") < (int)WonderType.CheckPoint
                ? MARCH_TP.MARCH_TP_DEF
                : MARCH_TP.MARCH_TP_ATK_PLAYER, true, Id);
    }

    /// <summary>Whoever defends a wonder loses the shield over his own city. No fever takes hold of him: he attacks nobody.</summary>
    /// <param name="kind">What the army shall do there.</param>
    /// <param name="close">Closes the window, so that the player sees on the map which bridge is closed.</param>
    /// <param name="go">Goes on when all is well.</param>
    void IfReady(MARCH_TP kind, Action close, Action go)
    {
        if (!IsOpen(kind))
            return;
        if (WorldMap.CheckCanMarch(m_place.X, m_place.Y))
            UIMapCell.IfUnshielded(go);
        else
            close();
    }
}
