namespace Crownmere.Server;

/// <remarks>
/// Who may do what: a post gives the right to it, and time the right to what harms others for good. After a change, be it a new member,
/// another leader or a merger, all that was there before stays until those who could stop him have known him for a week: for a leader
/// those whose it is, for all others their leader. It also stays while half of them are against their leader, and all does while they vote.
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

    /// <summary>Notes since when a leader may end what was there before him. A week later others may, too.</summary>
    public override void Settle(Player player)
    {
        if (player.Gate is null || player.State.GetInt("group.status") != Alliance.Leader || Of(player) is not { } alliance
            || Group<ImpeachActions>().IsOn(alliance))
            return;
        var mayEnd = MayEnd(alliance, player);
        if (mayEnd != alliance.FreeSince <= Now)
            Take(alliance.Id).FreeSince = mayEnd ? Now : Alliance.Never;
    }

    /// <summary>
    /// Whether a member may end or take what an alliance has had since a time. What was there before the last change stays until he is
    /// known, and while they vote all does.
    /// </summary>
    internal bool MayEnd(Alliance alliance, Player player, long since = 0)
    {
        var (changed, leader) = (LastChange(alliance, player), Neighbours.Get(alliance.LeaderId));
        // Nobody else had anything there.
        if (IsFirst(alliance, changed, player))
            return true;
        if (Group<ImpeachActions>().IsOn(alliance))
            return false;
        // Nobody ends anything whom his leader couldn't dismiss.
        if (leader.HasAccount && leader.Id != player.Id)
            return since >= changed ? MayEnd(alliance, leader, alliance.Since(player.Id))
                : Group<Visits>().HadWeek(leader, Math.Max(changed, alliance.FreeSince));
        // Who was there before all others needs only time.
        return since >= changed || changed + Long <= Now
            && (IsFirst(alliance, alliance.KnownSince(player.Id) + 1, player) || DoAgree(alliance, player, changed));
    }

    internal void CheckMayEnd(Alliance alliance, Player player, long since = 0)
    {
        if (!MayEnd(alliance, player, since))
            throw new Refusal(Group<ImpeachActions>().IsOn(alliance) ? ImpeachActions.Runs : NewHere);
    }

    /// <summary>
    /// Whether a member may take the place of a leader who has been away for long. Where a player leads, those may who had long belonged
    /// to him when he went, or who came first of the others. After a month it is everybody who isn't new: perhaps none of them plays.
    /// </summary>
    internal bool MayLead(Alliance alliance, Player player)
    {
        var (changed, came, leader) = (LastChange(alliance, player), alliance.KnownSince(player.Id), Neighbours.Get(alliance.LeaderId));
        if (DaysWithoutLeader(alliance) == 0 || leader.Id == player.Id || changed + Long > Now && !IsFirst(alliance, changed, player))
            return false;
        var seen = Group<Visits>().LastSeen(leader);
        return !leader.HasAccount || seen + Lost <= Now || came + Long <= seen || came <= seen && IsFirst(alliance, came, player, leader);
    }

    /// <summary>What came last: he has joined them, they have got another leader, or two alliances have become one.</summary>
    static long LastChange(Alliance alliance, Player player) => Math.Max(alliance.KnownSince(player.Id), alliance.LedSince);

    /// <summary>
    /// Whether those who were there before a lord are content with him: all have known him for a week, and most of them don't want another
    /// leader. Nobody waits for whoever has been away for a month.
    /// </summary>
    bool DoAgree(Alliance alliance, Player player, long changed)
    {
        var (visits, votes) = (Group<Visits>(), Group<ImpeachActions>());
        var asked = Before(alliance, Math.Max(alliance.KnownSince(player.Id), alliance.OldSince), player)
            .Where(other => visits.LastSeen(other) + Lost > Now).ToList();
        var against = asked.Count(other => votes.IsAgainst(alliance, other));
        return asked.TrueForAll(other => visits.HadWeek(other, changed)) && (against == 0 || against * 2 < asked.Count);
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
    internal long SinceOf(Alliance alliance, Player player) => alliance.Members.ContainsKey(player.Id) ? alliance.Since(player.Id)
        : player.Notes.GetTree($"{Fought}.{alliance.Id}") is var stay && stay.GetInt64(Left) + Long > Now ? stay.GetInt64(Joined) : Now;
}
