/*
 * Keeps a running sum of points for each donor and span in the alliance's notes, and ranks members
 * by it. Note adds a donation to the book of each span; donateRank reads them back through Sum.
 * Each book carries the end of its span, so an outdated one counts as zero without any job that
 * clears it.
 */
namespace Crownmere.Server;

/// <summary>Who has donated most to what the alliance studies: today, this week and in all.</summary>
[Answers("RankingAction")]
public sealed class DonorActions(GameServer server) : ActionGroup(server)
{
    const string Today = "1", ThisWeek = "2";

    static readonly string[] s_spans = [Today, ThisWeek, AllianceRules.InAll];

    public JsonTree? donateRank(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player);
        var span = $"{request.Number("type", 1, s_spans.Length)}";
        var members = Alliances.Members(alliance).OrderByDescending(member => Sum(alliance, member, span)).ToList();
        // Ranks count from 1. Equal sums keep the order that Members gave, since the sort is
        // stable.
        return JsonTree.Create("my_rank", members.FindIndex(member => member.Id == player.Id) + 1, "page", 1,
            "total", members.Count,
            "rank_list", members.Index().Select(one =>
            {
                var row = Group<AllianceNews>().Describe(alliance, one.Item);
                row.Merge(JsonTree.Create("rank", one.Index + 1, "gstatus", row["status"], "title_id", row["group_title_id"],
                    "num", Sum(alliance, one.Item, span)));
                return row;
            }).ToList());
    }

    internal void Note(Alliance alliance, Player donor, int points)
    {
        foreach (var span in s_spans)
        {
            var place = $"donors.{donor.Id}.{span}";
            // Sum gives 0 for an outdated book, so this write also starts the new span: 500 from
            // yesterday plus 20 now leaves 20 for today.
            alliance.Notes[place] = JsonTree.Create("sum", Sum(alliance, donor, span) + points, "end", End(span));
        }
    }

    /// <summary>What lords have given stays known where they go on together.</summary>
    internal static void PassOn(Alliance from, Alliance to)
    {
        // Books keep their ends, so spans already over still read as zero in the other alliance.
        foreach (var (id, sums) in from.Notes.GetTree("donors").Rows)
            to.Notes.SetSubJsonTree("donors." + id, sums.Clone());
    }

    static long Get(JsonTree? book, long end) => book is not null && book.GetInt64("end") == end ? book.GetInt64("sum") : 0;

    /// <summary>
    /// The sum in all has end 0 on both sides, so it never runs out.
    /// </summary>
    long Sum(Alliance alliance, Player donor, string span) =>
        Get(alliance.Notes.GetSubJsonTree($"donors.{donor.Id}.{span}"), End(span));

    /// <summary>When a span ends and its sums begin anew.</summary>
    long End(string span) => span switch
    {
        Today => Server.Clock.NextMidnight,
        ThisWeek => Server.Clock.NextMonday,
        _ => 0,
    };
}
