/*
 * Keeps the two sides of a marriage in step. Both children hold in CoupleInfo a description of the
 * other, so Marry writes two records and Part clears two. A child's id is its lord's key, an
 * underscore and a number; Find splits it at the last underscore to reach the child of any lord,
 * and Take goes on from there when the child is to be changed. OffspringList renews the
 * descriptions when a lord looks at his children, since the partner may have trained or been
 * renamed meanwhile.
 */
namespace Crownmere.Server;

/// <summary>Children who are married, and those who wed or part.</summary>
[Answers("OffspringAction")]
public sealed class Couples(GameServer server) : ActionGroup(server)
{
    /// <summary>What others get to know of a child.</summary>
    static readonly string[] s_known =
        ["OffspringId", "OffspringName", "OffspringType", "model", "Gender", "Level", "Qual", "o_p", "o_s", "MumId"];

    /// <summary>All children as they are now, and their partners too.</summary>
    public JsonTree? OffspringList(Player player, JsonTree request)
    {
        foreach (var child in ChildActions.All(player))
        {
            if (ChildSkills.PartnerOf(child) is not { } partner)
                continue;
            var (lord, theirs) = Find(partner.GetString("OffspringId"));
            // Merging leaves MarriageTime and "w_e_t" alone, which Describe doesn't give.
            partner.Merge(Describe(lord, theirs));
            child["blessingVal"] = Group<WeddingActions>().Blessings(child).Count * WeddingActions.Points;
        }
        return ChildActions.Tell(new(), [.. ChildActions.All(player)]);
    }

    public JsonTree? CleanMarriageShow(Player player, JsonTree request)
    {
        // All ids are looked up before the first mark is cleared, so a wrong one changes nothing.
        var children = request.Ids("OffspringIdList").ConvertAll(id => ChildActions.Child(player, id));
        children.ForEach(static child => child["MarriageShow"] = 0);
        return ChildActions.Tell(new(), [.. children]);
    }

    /// <summary>Both are free again. Nobody leaves his own wedding.</summary>
    public JsonTree? divorce(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId"));
        // "w_e_t" is the end of the wedding, as Begin gave it to Marry. Until then a divorce is
        // refused.
        if (ChildSkills.PartnerOf(child) is not { } partner || partner.GetInt64("w_e_t") > Now)
            throw new Refusal(Refusal.BadRequest);
        var (lord, theirs) = Take(partner.GetString("OffspringId"));
        // Both calls come before Part, while the two records still hold their CoupleInfo.
        Group<WeddingActions>().SendRest(player, child);
        Group<WeddingActions>().SendRest(lord, theirs);
        Part(child.GetString("OffspringId"), theirs.GetString("OffspringId"));
        Inform(lord, theirs, "child_divorced", player, child);
        return ChildActions.Tell(new(), child);
    }

    /// <summary>Finds a child of any lord by its id, to look at.</summary>
    internal (Player Lord, JsonTree Child) Find(string id) =>
        id.LastIndexOf('_') is > 0 and var end && Server.Players.ByKey(id[..end]) is { } lord
            ? (lord, ChildActions.Child(lord, id)) : throw new Refusal(Refusal.BadRequest);

    /// <summary>
    /// Like Find, but for a child that will be written to. The lord is taken first and the child
    /// then looked up again in the player that Take gives, so changes go to that one.
    /// </summary>
    internal (Player Lord, JsonTree Child) Take(string id)
    {
        var lord = Server.Players.Take(Find(id).Lord);
        return (lord, ChildActions.Child(lord, id));
    }

    /// <summary>
    /// Builds a new record from chosen fields. It keeps the values of this moment, so a copy in
    /// CoupleInfo ages until OffspringList renews it.
    /// </summary>
    internal static JsonTree Describe(Player lord, JsonTree child)
    {
        var known = JsonTree.Create("parentName", lord.Name, "countryCode", lord.State.GetString("lord.country_code"));
        foreach (var field in s_known)
            known[field] = child[field];
        return known;
    }

    internal void Marry(Player lord, JsonTree child, Player other, JsonTree theirs)
    {
        // One end for both, kept in each CoupleInfo so that divorce can check it from either side.
        var end = Group<WeddingActions>().Begin(child, theirs);
        foreach (var (one, partner, parent) in (ReadOnlySpan<(JsonTree, JsonTree, Player)>)[(child, theirs, other), (theirs, child, lord)])
        {
            // Only now are the diamonds spent.
            if (MarriageActions.Release(one)?.GetInt64("D") is > 0 and var diamonds)
                (partner == theirs ? lord : other).SpendLent(diamonds);
            // Written after Release, which Part also calls to set a child free.
            one["Status"] = MarriageState.Married;
            one["MarriageShow"] = 1;
            one["blessingVal"] = 0;
            // The parent here is the partner's lord, not the child's own: the lord's child gets
            // the other lord's name, and the other way round.
            var couple = Describe(parent, partner);
            (couple["MarriageTime"], couple["w_e_t"]) = (Now, end);
            one["CoupleInfo"] = couple;
        }
        Group<NoticeActions>().Publish(NoticeKind.Wedding, "str", child.GetString("OffspringName"),
            "str", theirs.GetString("OffspringName"), "str", child.GetString("OffspringId"));
        // The other lord alone gets a mail, since Inform is for the one who did nothing himself.
        Inform(other, theirs, "child_married", lord, child);
        Group<MarriageActions>().TellOffers(lord);
        Group<MarriageActions>().TellOffers(other);
    }

    /// <summary>Sets both of a couple free.</summary>
    internal void Part(params ReadOnlySpan<string> couple)
    {
        foreach (var id in couple)
        {
            // Takes each child by its id, so both sides are freed whichever lord they belong to.
            var one = Take(id).Child;
            MarriageActions.Release(one);
            one.Remove("CoupleInfo");
        }
    }

    /// <summary>Tells a lord by mail what has become of his child while he did nothing.</summary>
    /// <param name="back">What comes back to him.</param>
    internal void Inform(Player lord, JsonTree child, string mail, Player other, JsonTree theirs, JsonTree? back = null)
    {
        // Lords whom the server plays have no account, and get no mail.
        if (!lord.HasAccount)
            return;
        // The names go in a fixed order: the lord's own child, the other child, the other lord.
        Mail.Send(lord, "mail_" + mail, back, child.GetString("OffspringName"),
            theirs.GetString("OffspringName"), other.Name);
    }
}
