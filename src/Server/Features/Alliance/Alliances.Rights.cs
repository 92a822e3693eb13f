namespace Crownmere.Server;

/// <remarks>
/// Who may do what: a post gives the right to it, and time the right to what harms others for good. Whoever is new, as a member or in the
/// lead, leaves alone for a week what was there before him. Where no other player was, he harms nobody.
/// </remarks>
public sealed partial class Alliances
{
    /// <summary>Since when its leader leads those who belong to an alliance by now.</summary>
    const string LedSince = "led_since";

    /// <summary>After this time a lord has long belonged to his allies.</summary>
    internal const int Long = Span.Week;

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
        var settled = Math.Max(alliance.Since(player.Id), alliance.LeaderId == player.Id ? alliance.Notes.GetInt64(LedSince) : 0);
        return since >= settled || settled + Long <= Now
            || !Members(alliance).Exists(member => member.HasAccount && member != player && alliance.Since(member.Id) < settled);
    }

    /// <summary>Refuses to end or to take what others have had before a member came, as long as he is new.</summary>
    internal void CheckMayEnd(Alliance alliance, Player player, long since = 0)
    {
        if (!MayEnd(alliance, player, since))
            throw new Refusal(NewHere);
    }

    /// <summary>
    /// Whether a member may take the place of a leader who has been away for long. Where a player leads, only those may who belonged to
    /// him when he went.
    /// </summary>
    internal bool MayLead(Alliance alliance, Player player) => DaysWithoutLeader(alliance) > 0 && alliance.LeaderId != player.Id
        && MayEnd(alliance, player) && (Neighbours.Has(alliance.LeaderId)
            || alliance.Since(player.Id) <= Group<Visits>().LastSeen(Neighbours.Get(alliance.LeaderId)));

    /// <summary>Its members have another leader from now on.</summary>
    internal void NoteLead(Alliance alliance) => alliance.Notes[LedSince] = Now;
}
