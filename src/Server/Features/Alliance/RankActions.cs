namespace Crownmere.Server;

/// <summary>Who is the first among the members of an alliance: by power, and by the enemies that he has beaten since Monday.</summary>
[Answers("GroupAction")]
public sealed class RankActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The ranking by beaten enemies; the first one is by power.</summary>
    const string ByKills = "2";

    /// <summary>A player's beaten enemies, and until when they count.</summary>
    const string Book = "week_kills";

    const int VeteranKills = 3600;

    /// <summary>Of all enemies that a lord of the server has ever beaten, so many fall in his best week.</summary>
    const double BestWeek = 0.02;

    public override void MakeVeteran(Player player) => Count(player, Deed.Kill, "", VeteranKills);

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed == Deed.Kill)
            player.Notes.SetSubJsonTree(Book, JsonTree.Create("sum", Own(player) + count, "end", Server.Clock.NextMonday));
    }

    public JsonTree? memberRank(Player player, JsonTree request)
    {
        var alliance = Alliances.Find(request.Id("gid")) ?? throw new Refusal(Refusal.BadRequest);
        var members = Alliances.Members(alliance).OrderByDescending(static member => member.State.GetInt64("lord.sword"))
            .ToList();
        var kills = members.OrderByDescending(Kills).ToList();
        return JsonTree.Create("dkp_time", Server.Clock.NextMonday, "rank", members.Index().Select(one =>
        {
            var lord = Group<ArmyReports>().Describe(one.Item);
            lord.Merge(JsonTree.Create("sword", one.Item.State.GetInt64("lord.sword"), "rank", one.Index + 1,
                "dkp_score", JsonTree.Create(ByKills, Kills(one.Item)),
                "dkp_rank", JsonTree.Create(ByKills, kills.IndexOf(one.Item) + 1)));
            return lord;
        }).ToList());
    }

    long Own(Player lord) => lord.Notes.GetInt64(Book + ".end") == Server.Clock.NextMonday ? lord.Notes.GetInt64(Book + ".sum") : 0;

    /// <summary>The enemies of this week. The lords of the server also fight where no player sees it.</summary>
    long Kills(Player lord) => Own(lord) + (Neighbours.Has(lord.Id)
        ? Contest.ScoreOf(lord, (long)(Server.Tables["neighbour"].GetInt64(lord.Id + ".kills") * BestWeek),
            Server.Clock.NextMonday - Span.Week, Server.Clock.NextMonday, Now)
        : 0);
}
