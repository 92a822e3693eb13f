namespace Crownmere.Server;

/// <remarks>
/// Who may do what: a post gives the right to it, and time the right to what harms others for good. Whoever is new, as a member or in the
/// lead, leaves alone for a week what was there before him. Where no other player was, he harms nobody.
/// </remarks>
public sealed partial class Alliances
{
    /// <summary>Since when an alliance has its leader, and since when players of two alliances are together in it.</summary>
    const string LedSince = "led_since", UnitedSince = "united_since";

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

    /// <summary>Whether a member may end or take what an alliance has had since a time.</summary>
    internal bool MayEnd(Alliance alliance, Player player, long since = 0)
    {
        var settled = Math.Max(Math.Max(alliance.Since(player.Id), alliance.Notes.GetInt64(UnitedSince)),
            alliance.LeaderId == player.Id ? alliance.Notes.GetInt64(LedSince) : 0);
        return HasSettled(alliance, player, settled, since);
    }

    /// <summary>Whether a member who is what he is since a time is new no longer to what was there before, or alone with it.</summary>
    internal bool HasSettled(Alliance alliance, Player player, long settled, long since) => since >= settled || settled + Long <= Now
        || !Members(alliance).Exists(member => member.HasAccount && member != player && alliance.Since(member.Id) < settled);

    /// <summary>Refuses to end or to take what others have had before a member came, as long as he is new.</summary>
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
        return !leader.HasAccount || seen + Lost <= Now || came + Long <= seen || came <= seen
            && !Members(alliance).Exists(member => member.HasAccount && member != leader && alliance.Since(member.Id) < came);
    }

    /// <summary>Its members have another leader from now on.</summary>
    internal void NoteLead(Alliance alliance) => alliance.Notes[LedSince] = Now;

    /// <summary>Players who didn't know each other are allies from now on, and all of them are new to the others.</summary>
    internal void NoteUnion(Alliance alliance) => alliance.Notes[UnitedSince] = Now;
}
