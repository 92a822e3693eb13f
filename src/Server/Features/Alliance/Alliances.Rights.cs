namespace Crownmere.Server;

/// <remarks>
/// Who may do what: a post gives the right to it, and time the right to what harms others for good. In the first week of a member, a leader
/// or a merger, all that was there before stays as it was, whoever would end it.
/// </remarks>
public sealed partial class Alliances
{
    /// <summary>After this time a lord has long belonged to his allies.</summary>
    internal const int Long = Span.Week;

    /// <summary>Of a leader who has been away for so long nobody knows whether he comes back.</summary>
    const int Lost = 30 * Span.Day;

    internal const string NewHere = "alliance_new_here";

    /// <summary>The player's own alliance, to change.</summary>
    internal Alliance TakeOf(Player player) => Take((Of(player) ?? throw new Refusal(NoAlliance)).Id);

    /// <summary>
    /// The same for something that only some posts may do, by the right's number in the table that the client's menu reads.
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
    /// Whether a member may end or take what an alliance has had since a time. What was there before the last change stays for a week,
    /// unless no other player was. While the members vote on their leader, no week ends.
    /// </summary>
    internal bool MayEnd(Alliance alliance, Player player, long since = 0)
    {
        var changed = Math.Max(alliance.KnownSince(player.Id), alliance.LedSince);
        return since >= changed || changed + Long <= Group<ImpeachActions>().LastQuiet(alliance) || IsFirst(alliance, changed, player);
    }

    internal void CheckMayEnd(Alliance alliance, Player player, long since = 0)
    {
        if (!MayEnd(alliance, player, since))
            throw new Refusal(NewHere);
    }

    /// <summary>
    /// Whether a member may take the place of a leader who has been away for long. Where a player leads, those may who had long belonged
    /// to him when he went, or who came first of the others. After a month it is everybody who isn't new: perhaps none of them plays.
    /// </summary>
    internal bool MayLead(Alliance alliance, Player player)
    {
        if (DaysWithoutLeader(alliance) == 0 || alliance.LeaderId == player.Id || !MayEnd(alliance, player))
            return false;
        var (leader, came) = (Neighbours.Get(alliance.LeaderId), alliance.Since(player.Id));
        var seen = Group<Visits>().LastSeen(leader);
        return !leader.HasAccount || seen + Lost <= Now || came + Long <= seen || came <= seen && IsFirst(alliance, came, player, leader);
    }

    /// <summary>Whether no other players belonged to an alliance before a time.</summary>
    bool IsFirst(Alliance alliance, long time, params List<Player> but) =>
        !Server.Players.WithAccount.Any(other => SinceOf(alliance, other) < time && !but.Contains(other));

    /// <summary>
    /// Since when somebody belongs to an alliance, or would if he joined it now. Whoever comes back within a week is no newcomer, and
    /// neither is he whose post was kept.
    /// </summary>
    long SinceOf(Alliance alliance, Player player) => alliance.Members.ContainsKey(player.Id) ? alliance.Since(player.Id)
        : player.Notes.GetTree($"{Fought}.{alliance.Id}") is var stay && stay.GetInt64(Left) + Long > Now ? stay.GetInt64(Joined) : Now;
}
