namespace Crownmere.Server;

/// <summary>Who has hurt the tyrant most, as rankings of events show it.</summary>
[Answers("ActivityAction")]
public sealed class InvasionRanking(GameServer server) : ActionGroup(server)
{
    public JsonTree? bigInvadeRank(Player player, JsonTree request)
    {
        var ranking = Group<BossActions>().ranking(player, request)!;
        var lords = ranking.GetSubJsonTreeList("rank");
        lords.ForEach(static lord => lord["num"] = lord["hurt"]);
        return JsonTree.Create("rank_list", lords, "my_rank", ranking["my_rank"]);
    }
}
