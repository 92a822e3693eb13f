namespace Crownmere.Server;

/// <summary>Who is the first among the members of an alliance.</summary>
[Answers("GroupAction")]
public sealed class RankActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The ranking by beaten enemies; the first one is by power.</summary>
    const string ByKills = "2";

    public JsonTree? memberRank(Player player, JsonTree request)
    {
        var alliance = Group<Alliances>().Find(request.Id("gid")) ?? throw new Refusal(Refusal.BadRequest);
        var members = Group<Alliances>().Members(alliance).OrderByDescending(static member => member.State.GetInt64("lord.sword"))
            .ToList();
        var kills = members.OrderByDescending(static member => member.State.GetInt64("lord.kill_num")).ToList();
        return JsonTree.Create("dkp_time", 0, "rank", members.Index().Select(one =>
        {
            var lord = Group<ArmyReports>().Describe(one.Item);
            lord.Merge(JsonTree.Create("sword", one.Item.State.GetInt64("lord.sword"), "rank", one.Index + 1,
                "dkp_score", JsonTree.Create(ByKills, one.Item.State.GetInt64("lord.kill_num")),
                "dkp_rank", JsonTree.Create(ByKills, kills.IndexOf(one.Item) + 1)));
            return lord;
        }).ToList());
    }
}
