namespace Crownmere.Server;

/// <summary>Whom a child could marry, and what it wishes for.</summary>
[Answers("OffspringAction")]
public sealed class Matches(GameServer server) : ActionGroup(server)
{
    const int LongestPage = 50, Wishes = 3;
    const string WishList = "wishes.";

    ChildSkills Skills => Group<ChildActions>().Skills;

    Suitors Suitors => Group<Suitors>();

    MarriageActions Proposals => Group<MarriageActions>();

    /// <summary>A page of those whom a child could marry now.</summary>
    public JsonTree? WholeMarriageView(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId"));
        var limit = request.Number("limit", 1, LongestPage);
        var page = request.Number("offset", 0, 1000);
        var kind = request.Number("type", 0, MarriageState.OfAllLords);
        var soldiers = request.Number("search_soldier_type");
        var attribute = request.Number("search_attr");
        var wanted = JsonTree.Create("type", soldiers, "buff", attribute);
        var found = Suitors.Lords().Where(lord => lord != player && (kind == MarriageState.OfAllLords || Alliances.AreAllies(player, lord)))
            .SelectMany(lord => ChildActions.All(lord).Where(other => Proposals.IsFor(player, lord, other) && CanMarry(child, other)
                && Fits(wanted, other) && DoesPlease(lord, other, child)).Select(other => (Lord: lord, Child: other)))
            .OrderByDescending(static pair => pair.Child.GetInt("Level"))
            .ThenBy(static pair => pair.Child.GetString("OffspringId"), StringComparer.Ordinal)
            .Skip(page * limit).Take(limit).ToList();
        var wishes = new JsonTree();
        foreach (var (lord, other) in found)
            wishes[other.GetString("OffspringId")] = WishesOf(lord, other);
        return JsonTree.Create("MarriageList", found.ConvertAll(pair => Couples.Describe(pair.Lord, pair.Child)),
            "ProposceRule", wishes); // sic
    }

    /// <summary>Keeps whom a child wishes for. A place may stay empty.</summary>
    public void setProposeRule(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId")).GetString("OffspringId");
        var sent = JsonTree.Parse($$"""{"rule":{{request.Text("rule_json")}}}""")?.GetObjectList("rule")
            ?? throw new Refusal(Refusal.BadRequest);
        player.Notes.SetSubJsonTreeList(WishList + child, [.. sent.OfType<JsonTree>().Take(Wishes).Select(static rule => JsonTree.Create(
            "sex", rule.Number("sex", 1, 2), "lv", rule.Number("lv"), "type", rule.Number("type"), "buff", rule.Number("buff")))]);
    }

    public JsonTree? getProposeRule(Player player, JsonTree request) =>
        JsonTree.Create("rule", WishesOf(player, ChildActions.Child(player, request.Id("OffspringId"))));

    internal static bool CanMarry(JsonTree child, JsonTree other) =>
        child.GetInt("Qual") == other.GetInt("Qual") && child.GetInt("Gender") != other.GetInt("Gender");

    /// <summary>
    /// The best whom the lords of the server have for a child, if anybody is what it wishes for. Whoever could only rest beside better
    /// partners comes last.
    /// </summary>
    /// <param name="only">Asks one of them alone.</param>
    internal (Player Lord, JsonTree Child)? BestFor(Player lord, JsonTree child, Player? only = null) => Suitors.Lords()
        .Where(other => Neighbours.Has(other.Id) && other.Id != lord.Id && (only is null || other.Id == only.Id)
            && (!Proposals.IsProposing(child) || Proposals.IsFor(other, lord, child)))
        .SelectMany(other => ChildActions.All(other)
            .Where(one => one.GetInt("Status") == MarriageState.Free && CanMarry(child, one) && DoesPlease(lord, child, one))
            .Select(one => ((Player Lord, JsonTree Child)?)(other, one)))
        .OrderByDescending(pair => WouldCount(lord, child, pair!.Value.Child))
        .ThenByDescending(static pair => pair!.Value.Child.GetInt("Level")).FirstOrDefault();

    /// <summary>Whether somebody would serve a lord as his child's partner.</summary>
    bool WouldCount(Player lord, JsonTree child, JsonTree partner)
    {
        var married = JsonTree.Create("CoupleInfo", partner);
        return Skills.DoesPartnerCount([.. ChildActions.All(lord).Where(other => other != child), married], married,
            Rules.GetInt("spouse_limit"));
    }

    /// <summary>Marries a child to the best whom the lords of the server have for it.</summary>
    internal (Player Lord, JsonTree Child)? Match(Player lord, JsonTree child)
    {
        if (BestFor(lord, child) is not { } best)
            return null;
        var suitor = Server.Players.Take(best.Lord);
        var theirs = ChildActions.Child(suitor, best.Child.GetString("OffspringId"));
        Group<Couples>().Marry(lord, child, suitor, theirs);
        return (suitor, theirs);
    }

    /// <summary>Whether somebody is what a child wishes for, in one of its wishes.</summary>
    internal bool DoesPlease(Player lord, JsonTree child, JsonTree other) =>
        WishesOf(lord, child) is not { Count: > 0 } wishes
        || wishes.Exists(wish => other.GetInt("Level") >= wish.GetInt("lv") && Fits(wish, other));

    static List<JsonTree> WishesOf(Player lord, JsonTree child) => lord.Notes.GetSubJsonTreeList(WishList + child.GetString("OffspringId"));

    /// <summary>Whether somebody's skill is for the wanted soldiers and of the wanted kind. 0 takes all.</summary>
    bool Fits(JsonTree wish, JsonTree child)
    {
        var skill = Skills.Of(child);
        return (wish.GetInt("type") == 0 || wish.GetInt("type") == skill?.GetInt("target_f"))
            && (wish.GetInt("buff") == 0 || wish.GetInt("buff") == skill?.GetInt("effect_type"));
    }
}
