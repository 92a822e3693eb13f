namespace Crownmere.Server;

/// <summary>
/// Once a week, a lord of the server who leads an alliance lets the player rise by one post who has done most for it. His own people got
/// their posts when it was founded.
/// </summary>
public sealed class Promotions(GameServer server) : ActionGroup(server)
{
    /// <summary>What a player has done for which alliance since its leader last looked, and when he looks again.</summary>
    const string Merits = "merits", Due = "posts_due";

    static readonly HashSet<Deed> s_merits = [Deed.Donate, Deed.HelpAlly, Deed.JoinRally, Deed.Attack];

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (s_merits.Contains(deed) && player.HasAccount && Alliances.Of(player) is { } alliance)
            player.Notes[Merits] = JsonTree.Create("gid", alliance.Id, "sum", MeritsOf(player, alliance) + count);
    }

    internal void Consider(Alliance alliance)
    {
        var due = alliance.Notes.GetInt64(Due);
        if (!Neighbours.Has(alliance.LeaderId) || due > Now)
            return;
        alliance.Notes[Due] = Now + Span.Week;
        // The first week only begins.
        if (due == 0)
            return;
        var leader = Neighbours.Get(alliance.LeaderId);
        var players = Alliances.Members(alliance).FindAll(static member => member.HasAccount).ConvertAll(Server.Players.Take);
        if (players.Where(player => CanRise(alliance, player) && MeritsOf(player, alliance) > 0)
            .MaxBy(player => MeritsOf(player, alliance)) is { } best)
        {
            var post = OfficeActions.NextPost(alliance.PostOf(best.Id));
            Group<OfficeActions>().GivePost(alliance, leader, best, post);
            Mail.Send(best, "alliance_risen", null, leader.Name, MailWord.Key($"clan_rank{post}"));
        }
        foreach (var player in players)
        {
            Group<TitleActions>().GiveFree(alliance, leader, player);
            player.Notes.Remove(Merits);
        }
    }

    bool CanRise(Alliance alliance, Player player) => OfficeActions.NextPost(alliance.PostOf(player.Id)) is > 0 and var post
        && Group<OfficeActions>().HasRoom(alliance, post);

    static long MeritsOf(Player player, Alliance alliance) =>
        player.Notes.GetString(Merits + ".gid") == alliance.Id ? player.Notes.GetInt64(Merits + ".sum") : 0;
}
