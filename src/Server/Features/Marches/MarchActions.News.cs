using ZemPb3;

namespace Crownmere.Server;

/// <remarks>What players are told of marches: their lord, and whoever looks at the land that they cross.</remarks>
public sealed partial class MarchActions
{
    public void REQ_MARCH_QUEUE_LIST(Player player, JsonTree message) => player.Push(ZemMsgNo.ACK_MARCH_QUEUE_LIST,
        JsonTree.Create("marchQueueInfo", Of(player).Select(march => Queue(player, march)).ToList()));

    /// <summary>Nobody asks for them at the log-in.</summary>
    public override void Welcome(Player player)
    {
        SendLostHome(Of(player));
        REQ_MARCH_QUEUE_LIST(player, JsonTree.Empty);
    }

    public override void Resume() => SendLostHome(m_marches.All);

    /// <summary>All marches that cross a part of the map, as the map draws them.</summary>
    internal List<JsonTree> Crossing(MapView view) =>
        [.. m_marches.All.Where(march => Crosses(march, view)).Select(march => Line(Server.Players.Find(march.Owner)!, march)),
            .. Group<RebelActions>().Lines(view.K)];

    /// <summary>How many armies are on their way across a part of the map.</summary>
    internal int Moving(MapView view) => m_marches.All.Count(march => march.Phase != MarchTo.MARCH_TO_STAY && Crosses(march, view));

    /// <summary>Shows on a cell whose army stays there.</summary>
    internal void Mark(MapCellData cell, March march)
    {
        var owner = Server.Players.Find(march.Owner)!;
        var alliance = Alliances.Of(owner);
        cell.MarchId = march.Id;
        cell.Uid = owner.Key;
        cell.UN = owner.Name;
        cell.Gid = alliance?.Id ?? "";
        cell.GN = alliance?.State.GetString("g_s_name") ?? "";
    }

    /// <summary>Steps from a lord's city to a cell; in a straight line where no way leads.</summary>
    internal int Distance(Player player, int x, int y)
    {
        var (_, homeX, homeY) = Castles.Place(player);
        return MarchRules.Distance(Wonders.Way(player, (x, y)) ?? [(homeX, homeY), (x, y)]);
    }

    /// <summary>
    /// An army has fought nobody: others were faster, its target has gone, or nobody stood guard. All who marched with it are told, and a
    /// scout writes.
    /// </summary>
    /// <param name="march">The army.</param>
    /// <param name="why">Text key.</param>
    /// <param name="title">Text key of the letter's title.</param>
    internal void TellMissed(March march, string why = Missed, string title = "report_missed")
    {
        if (march.IsScout)
            Group<ArmyReports>().TellNobodyThere(Server.Players.Take(march.Owner), (march.K, march.Target.X, march.Target.Y));
        else
            foreach (var army in Rallies.Armies(march).ToList())
            {
                var lord = Server.Players.Take(army.Owner);
                lord.Push(ZemMsgNo.ACK_ERR, JsonTree.Create("code", why, "msg", "", "replace", ""));
                // Of hunts and harvests only those hear later who aren't here.
                if (march.IsHostile || lord.Gate is null)
                    Group<ArmyReports>().TellMissed(lord, (march.K, march.Target.X, march.Target.Y), why, title);
            }
    }

    /// <summary>An army whose next step has failed would wait for ever. Each goes home in a turn of its own.</summary>
    void SendLostHome(IEnumerable<March> armies)
    {
        foreach (var lost in armies.Where(march => !Server.Agenda.Has(march.Notes.GetString("entry"))).ToList())
            m_marches.Take(lost).Notes["entry"] = Server.Agenda.Add(Now, GiveUp, JsonTree.Create("id", lost.Id));
    }

    internal void GiveUp(JsonTree about)
    {
        if (TakeIfOut(about.GetString("id")) is { } march)
            Return(Server.Players.Find(march.Owner)!, march);
    }

    void Tell(Player owner, March march)
    {
        owner.Push(ZemMsgNo.ACK_MARCH_QUEUE_INFO, JsonTree.Create("marchQueueInfo", Queue(owner, march)));
        Show(owner, march);
        Group<WatchtowerActions>().Tell(march);
    }

    /// <summary>Shows an army and whose it is to all who look at the kingdom.</summary>
    internal void Show(Player owner, March march)
    {
        var line = JsonTree.Create("marchInfo", new List<JsonTree> { Line(owner, march) });
        // It may have left the way on which somebody saw it, so all who look at the kingdom hear of it.
        foreach (var player in Kingdoms.Watching(view => view.K == march.K))
            player.Push(ZemMsgNo.ACK_MAP_MARCH_SYNC, line);
    }

    static bool Crosses(March march, MapView view) => march.K == view.K && MarchRules.Areas(march.Path).Any(area =>
        Reaches(area.X, view.X, view.Width) && Reaches(area.Y, view.Y, view.Height));

    static bool Reaches(int area, int middle, int reach) =>
        (area + 1) * MarchRules.AreaSize > middle - reach && area * MarchRules.AreaSize <= middle + reach;

    /// <summary>A march in its lord's list.</summary>
    internal JsonTree Queue(Player owner, March march)
    {
        var record = JsonTree.Create("marchId", march.Id, "marchTp", (int)march.Kind, "marchTo", (int)march.Phase, "sTime", march.Start,
            "eTime", march.End,
            "kid", march.K, "uid", owner.Key, "mapTp", march.State.GetInt("mapTp"), "mapInfoId", march.State.GetString("mapInfoId"),
            "buildId", march.State.GetString("buildId"),
            "lv", march.State.GetInt("lv"), "dstUid", march.State.GetString("dstUid"), "dstName", march.State.GetString("dstName"),
            "weight", Load(march), "formation", JsonTree.Create("lord", march.State.GetInt("lord"),
                "hero", march.Heroes.Select(static (id, place) => JsonTree.Create("k", id, "v", $"{place}")).ToList(),
                "soldier", march.Soldiers.GetKeys().ConvertAll(id => JsonTree.Create("k", id, "v", march.Soldiers.GetInt64(id)))));
        AddCommon(record, owner, march);
        return record;
    }

    /// <summary>A march as a line on the map. There other names are in use.</summary>
    JsonTree Line(Player owner, March march)
    {
        var record = JsonTree.Create("id", march.Id, "tp", (int)march.Kind, "to", (int)march.Phase, "startTime", march.Start,
            "endTime", march.End,
            "kid", march.K, "uid", owner.Key, "gid", Alliances.Of(owner)?.Id ?? "", "dstUid", march.State.GetString("dstUid"),
            "distance", MarchRules.Distance(march.Path), "marchSkin", Group<MarchSkinActions>().Shown(owner).Split('_')[0],
            "posZList", MarchRules.Areas(march.Path).Select(static area => JsonTree.Create("x", area.X, "y", area.Y)).ToList());
        AddCommon(record, owner, march);
        return record;
    }

    /// <summary>The way, from the city to the target also for those who come back, and who marches.</summary>
    void AddCommon(JsonTree record, Player owner, March march)
    {
        var ((startX, startY), (endX, endY)) = (march.Path[0], march.Target);
        record.Merge(JsonTree.Create("name", owner.Name, "gName", Alliances.Of(owner)?.State.GetString("g_s_name") ?? "",
            "startPosX", startX, "startPosY", startY, "endPosX", endX, "endPosY", endY, "posPath", march.State.GetSubJsonTreeList("path"),
            "emoji", march.Emoji,
            "massId", march.Rally,
            Kingdoms.Plan(march.K) == LandPlan.Ancient ? "ancientPrePosKid" : "crossKid", $"{MoveActions.HomeOf(owner)}"));
    }
}
