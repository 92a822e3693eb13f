/*
 * Answers ranking requests for the present season by turning each into a side and a feat, or, for
 * great events, into finished rows. One Reply has RealmSeasons rank the side; the other gives the
 * rows to Contest.Reply with a test that finds the asker's own row by alliance, kingdom or player
 * key. Nothing is stored here.
 */
namespace Crownmere.Server;

/// <summary>Who has done most in the ancient realm: lords, alliances or kingdoms, by "type".</summary>
[Answers("RankingAction")]
public sealed class AncientRankings(GameServer server) : ActionGroup(server)
{
    const int AlliancesByGifts = 3;

    RealmSeasons Realm => Group<RealmSeasons>();

    public JsonTree? ancientHonorRank(Player player, JsonTree request) => Reply(player, request.Number("type", 1, 3), Realm.HonorFeat);

    public JsonTree? ancientKillRank(Player player, JsonTree request) => Reply(player, request.Number("type", 1, 3), Realm.KillFeat);

    /// <summary>Here the types 1 and 2 are lords, and 3 is their alliances.</summary>
    public JsonTree? ancientDonateRank(Player player, JsonTree request) => Reply(player,
        request.Number("type", 1, 3) == AlliancesByGifts ? RealmSeasons.OfAlliances : RealmSeasons.OfLords, Realm.GiftFeat);

    /// <summary>
    /// An event that ranks nobody, or hasn't opened yet, gives an empty list here and no refusal.
    /// </summary>
    public JsonTree? ancientEventsRank(Player player, JsonTree request) =>
        Reply(player, Realm.SideOf(request.Id("task_id")), Realm.RankOf(request.Id("task_id")));

    JsonTree Reply(Player player, int side, Feat feat) => Reply(player, side, Realm.Rank(side, feat));

    JsonTree Reply(Player player, int side, List<JsonTree> rows) => Contest.Reply(rows, side switch
    {
        RealmSeasons.OfAlliances => row => row.GetString("gid") == Alliances.Of(player)?.Id,
        RealmSeasons.OfKingdoms => row => row.GetInt("kid") == MoveActions.HomeOf(player),
        _ => row => row.GetString("uid") == player.Key,
    });
}
