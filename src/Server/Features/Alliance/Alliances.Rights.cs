namespace Crownmere.Server;

/// <remarks>
/// Who may do what: a post gives the right to it, and time the right to what harms others for good. After a change, be it a new member,
/// another leader or a merger, all that was there before stays as it was for a week, whoever would end it. It stays for up to a month
/// while those whose it is are away, and as long as half of them are against their leader.
/// </remarks>
public sealed partial class Alliances
{
    /// <summary>After this time a lord has long belonged to his allies.</summary>
    internal const int Long = Span.Week;

    /// <summary>Of a leader who has been away for so long nobody knows whether he comes back.</summary>
    internal const int Lost = 30 * Span.Day;

    internal const string NewHere = "alliance_new_here";

    /// <summary>The player's own alliance, to change.</summary>
    internal Alliance TakeOf(Player player) => Take((Of(player) ?? throw new Refusal(NoAlliance)).Id);

    /// <summary>
    /// The player's own alliance, to change by something that only some posts may do, by the right's number in the table that the client's
    /// menu reads.
    /// </summary>
    internal Alliance TakeOf(Player player, string right)
    {
        var alliance = TakeOf(player);
        return MayDo(alliance, player, right) ? alliance : throw new Refusal(NoRight);
    }

    internal bool MayDo(Alliance alliance, Player player, string right) =>
        Server.Tables["tolvar_clan_power_show"].GetSubJsonTree(right) is not { } row
        || row.GetString("need_g_lv").Contains($"{alliance.PostOf(player.Id)}", StringComparison.Ordinal);

    /// <summary>
    /// Whether a member may end or take what an alliance has had since a time. What is older than the last change needs a week without a
    /// vote, and the others' consent, which whoever was here before all others doesn't need.
    /// </summary>
    internal bool MayEnd(Alliance alliance, Player player, long since = 0)
    {
        var (changed, leader) = (LastChange(alliance, player), Neighbours.Get(alliance.LeaderId));
        if (since >= changed || IsFirst(alliance, changed, player))
            return true;
        // Whom his leader couldn't dismiss until now must leave him a week for it.
        var now = leader.Id == player.Id || alliance.Since(player.Id) >= LastChange(alliance, leader) ? Now : Now - Long;
        return changed + Long <= now && !Group<ImpeachActions>().IsOn(alliance)
            && (IsFirst(alliance, alliance.KnownSince(player.Id) + 1, player)
                || DoAgree(alliance, Before(alliance, changed, leader), changed, now));
    }

    internal void CheckMayEnd(Alliance alliance, Player player, long since = 0)
    {
        if (!MayEnd(alliance, player, since))
            throw new Refusal(IsNew(alliance, player) || !Group<ImpeachActions>().IsOn(alliance) ? NewHere : ImpeachActions.Runs);
    }

    /// <summary>
    /// Whether a member may take the place of a leader who has been away for long. Where a player leads, those may who had long belonged
    /// to him when he went, or who came first of the others. After a month it is everybody who isn't new: perhaps none of them plays.
    /// </summary>
    internal bool MayLead(Alliance alliance, Player player)
    {
        if (DaysWithoutLeader(alliance) == 0 || alliance.LeaderId == player.Id || IsNew(alliance, player))
            return false;
        var (leader, came) = (Neighbours.Get(alliance.LeaderId), alliance.Since(player.Id));
        var seen = Group<Visits>().LastSeen(leader);
        return !leader.HasAccount || seen + Lost <= Now || came + Long <= seen || came <= seen && IsFirst(alliance, came, player, leader);
    }

    /// <summary>What came last: he has joined them, they have got another leader, or two alliances have become one.</summary>
    static long LastChange(Alliance alliance, Player player) => Math.Max(alliance.KnownSince(player.Id), alliance.LedSince);

    /// <summary>Whether the last change is less than a week ago, and other players were there before it.</summary>
    bool IsNew(Alliance alliance, Player player) =>
        LastChange(alliance, player) is var changed && changed + Long > Now && !IsFirst(alliance, changed, player);

    /// <summary>
    /// Whether those who were there before a change are content with their leader: most of them don't want another one, and all have had a
    /// week to say so. Who is away has that when he is back, but nobody waits for more than a month until he is.
    /// </summary>
    bool DoAgree(Alliance alliance, IEnumerable<Player> others, long changed, long now)
    {
        var visits = Group<Visits>();
        var asked = others.Where(other => visits.LastSeen(other) + Lost > now).ToList();
        var ready = asked.Count(other => visits.LastSeen(other) >= changed + Long && Visits.BackSince(other) + Long <= now);
        var against = asked.Count(other => Group<ImpeachActions>().IsAgainst(alliance, other, now));
        var most = asked.Exists(other => Visits.BackSince(other) + Long > now) ? Lost + Long : Lost;
        return (against == 0 || against * 2 < ready) && (ready == asked.Count || changed + most <= now);
    }

    /// <summary>Whether no other players belonged to an alliance before a time.</summary>
    bool IsFirst(Alliance alliance, long time, params List<Player> but) => !Before(alliance, time, but).Any();

    /// <summary>The other players who belonged to an alliance before a time.</summary>
    IEnumerable<Player> Before(Alliance alliance, long time, params List<Player> but) =>
        Server.Players.WithAccount.Where(other => SinceOf(alliance, other) < time && !but.Contains(other));

    /// <summary>
    /// Since when somebody belongs to an alliance, or would if he joined it now. Whoever comes back within a week is no newcomer, and
    /// neither is he whose post was kept.
    /// </summary>
    long SinceOf(Alliance alliance, Player player) => alliance.Members.ContainsKey(player.Id) ? alliance.Since(player.Id)
        : player.Notes.GetTree($"{Fought}.{alliance.Id}") is var stay && stay.GetInt64(Left) + Long > Now ? stay.GetInt64(Joined) : Now;
}
