namespace Crownmere;

/// <summary>Asks for rankings. Replies have their rows as "rank_list" and the player's own place as "my_rank".</summary>
public sealed class RankController : XActorBehaviour
{
    /// <summary>A page of a ranking.</summary>
    /// <param name="type">Its number; see <see cref="Ranking"/>.</param>
    public static void GetRankView(string type, int page, int page_num, UIEventCallback? cb) =>
        Ask("RankingAction.rankView", JsonTree.Create("page_num", page_num, "type", type, "page", page), cb);

    /// <summary>The first of every ranking.</summary>
    public static void GetRankTopView(UIEventCallback? cb) => Ask("RankingAction.rankTopView", then: cb);

    public static void PersonRankView(UIEventCallback? cb) => Ask("RankingAction.personRankView", then: cb);

    /// <param name="kid">Whose ranking.</param>
    public static void DailyActivityRank(int activityId, int kid, UIEventCallback? cb) =>
        Ask("RankingAction.dailyActivityView", JsonTree.Create("activityId", $"{activityId}", "kid", kid), cb);

    public static void BigInvadeRank(UIEventCallback? cb) => Ask("ActivityAction.bigInvadeRank", then: cb);

    public static void FestivalCarnivalRank(UIEventCallback? cb) => Ask("ActivityAction.festivalCarnivalRank", then: cb);

    /// <summary>Who won most in a season of the ancient realm.</summary>
    public static void GetPointRankData(int start_time, UIEventCallback? cb) =>
        Ask("AncientAction.getPointRankData", JsonTree.Create("start_time", start_time), cb);
}
