namespace Crownmere.Server;

/// <summary>How knights find somebody to marry: by asking all lords, an ally, or one lord, and by answering those who ask.</summary>
[Answers("OffspringAction")]
public sealed class MarriageActions(GameServer server) : ActionGroup(server)
{
    internal const int Free = 0, Proposing = 1, Married = 2;

    internal const string Gone = "marriage_too_late";

    const int LongestPage = 50, Wishes = 3, AlliesOnly = 1, AnyLord = 1;

    /// <summary>So long the lords of the server think about a proposal, in seconds.</summary>
    const int Thought = 3 * Span.Minute;

    /// <summary>Where a proposal goes, as part of the child's record: the id of one lord, or nothing for everybody.</summary>
    const string Asked = "asked", OnlyAllies = "allies", Rules = "wishes.";

    /// <summary>What a proposal has cost. A wedding takes it; without one it comes back.</summary>
    const string Price = "price", Currency = "currency";

    /// <summary>What others get to know of a child.</summary>
    static readonly string[] s_known =
        ["OffspringId", "OffspringName", "OffspringType", "model", "Gender", "Level", "Qual", "o_p", "o_s", "MumId"];

    ChildSkills Skills => Group<ChildActions>().Skills;

    Suitors Suitors => Group<Suitors>();

    public override void Welcome(Player player) => TellOffers(player);

    /// <summary>A proposal that nobody has answered ends after a day.</summary>
    public override void Settle(Player player)
    {
        foreach (var child in ChildActions.All(player))
            if (child.GetInt("Status") == Proposing && !IsProposing(child))
                Inform(player, child, "child_unanswered", player, child, Release(child));
    }

    /// <summary>All children as they are now, and their partners too.</summary>
    public JsonTree? OffspringList(Player player, JsonTree request)
    {
        foreach (var child in ChildActions.All(player))
        {
            if (ChildSkills.PartnerOf(child) is not { } partner)
                continue;
            var (lord, theirs) = Find(partner.GetString("OffspringId"));
            partner.Merge(Describe(lord, theirs));
            child["blessingVal"] = Group<WeddingActions>().Blessings(child).Count * WeddingActions.Points;
        }
        return ChildActions.Tell(new(), [.. ChildActions.All(player)]);
    }

    /// <summary>Lets everybody know that a child is looking for somebody.</summary>
    public JsonTree? WholePropose(Player player, JsonTree request)
    {
        var child = Knight(player, request.Id("OffspringId"));
        var kind = request.Number("type", 0, AlliesOnly);
        if (kind == AlliesOnly && Group<Alliances>().Of(player) is null)
            throw new Refusal("marriage_no_allies");
        var reply = PayUntilWed(player, child, request.Id("itemType"));
        AskAll(player, child, kind);
        return ChildActions.Tell(reply, child);
    }

    /// <summary>Asks one lord for a son or a daughter of his.</summary>
    public JsonTree? Propose(Player player, JsonTree request)
    {
        var child = Knight(player, request.Id("OffspringId"));
        var lord = Server.Players.ByKey(request.Id("fuidk"));
        if (lord is null || lord == player)
            throw new Refusal(Refusal.BadRequest);
        BlackListActions.CheckHears(lord, player);
        // The lords whom the server plays would only think about it and say no, and a friend could do nothing else.
        if (Group<Neighbours>().Has(lord.Id) ? BestFor(player, child, lord) is null
            : !ChildActions.All(lord).Any(one => one.GetInt("TitleStatus") == 1 && one.GetInt("Status") != Married && CanMarry(child, one)))
            throw new Refusal("marriage_nobody_there");
        var reply = PayUntilWed(player, child, request.Id("itemType"));
        Ask(player, child, lord.Id, 0);
        TellOffers(lord);
        return ChildActions.Tell(reply, child);
    }

    public JsonTree? ProposeCancel(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId"));
        if (!IsProposing(child))
            throw new Refusal(Gone);
        var asked = child.GetString(Asked);
        var reply = JsonTree.Create("syncItem", player.Receive(Release(child)), "money", player.Money);
        if (asked != "")
            TellOffers(Server.Players.Take(asked));
        return ChildActions.Tell(reply, child);
    }

    /// <summary>A page of those whom a child could marry now.</summary>
    public JsonTree? WholeMarriageView(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId"));
        var limit = request.Number("limit", 1, LongestPage);
        var page = request.Number("offset", 0, 1000);
        var kind = request.Number("type", 0, AnyLord);
        var soldiers = request.Number("search_soldier_type");
        var attribute = request.Number("search_attr");
        var wanted = JsonTree.Create("type", soldiers, "buff", attribute);
        var found = Suitors.Lords().Where(lord => lord != player && (kind == AnyLord || Group<Alliances>().AreAllies(player, lord)))
            .SelectMany(lord => ChildActions.All(lord).Where(other => IsFor(player, lord, other) && CanMarry(child, other)
                && Fits(wanted, other) && DoesPlease(lord, other, child)).Select(other => (Lord: lord, Child: other)))
            .OrderByDescending(static pair => pair.Child.GetInt("Level"))
            .ThenBy(static pair => pair.Child.GetString("OffspringId"), StringComparer.Ordinal)
            .Skip(page * limit).Take(limit).ToList();
        var wishes = new JsonTree();
        foreach (var (lord, other) in found)
            wishes[other.GetString("OffspringId")] = WishesOf(lord, other);
        return JsonTree.Create("MarriageList", found.ConvertAll(pair => Describe(pair.Lord, pair.Child)), "ProposceRule", wishes); // sic
    }

    /// <summary>The children whom other lords offer to this one. Offers that have ended call him no more.</summary>
    public JsonTree? MarriageList(Player player, JsonTree request)
    {
        TellOffers(player);
        return JsonTree.Create("MarriageList", OffersTo(player).Select(offer => Describe(offer.Lord, offer.Child)).ToList());
    }

    /// <summary>Says no to an offer. One that has ended meanwhile only goes from the list.</summary>
    public JsonTree? MarriageReject(Player player, JsonTree request)
    {
        var (lord, child) = Take(request.Id("OffspringId"));
        if (IsProposing(child) && child.GetString(Asked) == player.Id)
            Refuse(lord, child, player);
        return MarriageList(player, request);
    }

    /// <summary>Marries a child to another lord's. Whoever comes too late pays nothing.</summary>
    public JsonTree? Marriage(Player player, JsonTree request)
    {
        var mine = Knight(player, request.Id("myOffspringId"));
        var (lord, theirs) = Take(request.Id("fOffspringId"));
        if (lord == player || !CanMarry(mine, theirs))
            throw new Refusal("marriage_39");
        if (!IsFor(player, lord, theirs))
            throw new Refusal(Gone);
        var reply = Pay(player, mine, request.Id("itemType"));
        Marry(player, mine, lord, theirs);
        return ChildActions.Tell(reply, mine);
    }

    public JsonTree? CleanMarriageShow(Player player, JsonTree request)
    {
        var children = request.Ids("OffspringIdList").ConvertAll(id => ChildActions.Child(player, id));
        children.ForEach(static child => child["MarriageShow"] = 0);
        return ChildActions.Tell(new(), [.. children]);
    }

    /// <summary>Both are free again. Nobody leaves his own wedding.</summary>
    public JsonTree? divorce(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId"));
        if (ChildSkills.PartnerOf(child) is not { } partner || partner.GetInt64("w_e_t") > Now)
            throw new Refusal(Refusal.BadRequest);
        var (lord, theirs) = Take(partner.GetString("OffspringId"));
        Group<WeddingActions>().SendRest(player, child);
        Group<WeddingActions>().SendRest(lord, theirs);
        Part(child.GetString("OffspringId"), theirs.GetString("OffspringId"));
        Inform(lord, theirs, "child_divorced", player, child);
        return ChildActions.Tell(new(), child);
    }

    /// <summary>Keeps whom a child wishes for. A place may stay empty.</summary>
    public JsonTree? setProposeRule(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId")).GetString("OffspringId");
        var sent = JsonTree.Parse($$"""{"rule":{{request.Text("rule_json")}}}""")?.GetObjectList("rule")
            ?? throw new Refusal(Refusal.BadRequest);
        player.Notes.SetSubJsonTreeList(Rules + child, [.. sent.OfType<JsonTree>().Take(Wishes).Select(static rule => JsonTree.Create(
            "sex", rule.Number("sex", 1, 2), "lv", rule.Number("lv"), "type", rule.Number("type"), "buff", rule.Number("buff")))]);
        return null;
    }

    public JsonTree? getProposeRule(Player player, JsonTree request) =>
        JsonTree.Create("rule", WishesOf(player, ChildActions.Child(player, request.Id("OffspringId"))));

    /// <summary>The lords whom the server plays think about a proposal, and answer it when they have somebody who fits.</summary>
    internal void Answer(JsonTree about)
    {
        var (lord, child) = Take(about.GetString("child"));
        if (!IsProposing(child) || child.GetInt64("proposeTime") != about.GetInt64("until"))
            return;
        var asked = child.GetString(Asked);
        if (Match(lord, child) is { } partner)
            Inform(lord, child, "child_married", partner.Lord, partner.Child);
        else if (asked == "")
            Inform(lord, child, "child_waits", lord, child);
        else if (Group<Neighbours>().Has(asked))
            Refuse(lord, child, Group<Neighbours>().Get(asked));
    }

    /// <summary>Sets both of a couple free.</summary>
    internal void Part(params ReadOnlySpan<string> couple)
    {
        foreach (var id in couple)
        {
            var one = Take(id).Child;
            Release(one);
            one.Remove("CoupleInfo");
        }
    }

    /// <summary>Marries a child to the best whom the lords of the server have for it.</summary>
    internal (Player Lord, JsonTree Child)? Match(Player lord, JsonTree child)
    {
        if (BestFor(lord, child) is not { } best)
            return null;
        var suitor = Server.Players.Take(best.Lord);
        var theirs = ChildActions.Child(suitor, best.Child.GetString("OffspringId"));
        Marry(lord, child, suitor, theirs);
        return (suitor, theirs);
    }

    /// <summary>The best whom the lords of the server have for a child, if anybody is what it wishes for.</summary>
    /// <param name="only">Asks one of them alone.</param>
    internal (Player Lord, JsonTree Child)? BestFor(Player lord, JsonTree child, Player? only = null) => Suitors.Lords()
        .Where(other => Group<Neighbours>().Has(other.Id) && other.Id != lord.Id && (only is null || other.Id == only.Id)
            && (!IsProposing(child) || IsFor(other, lord, child)))
        .SelectMany(other => ChildActions.All(other)
            .Where(one => one.GetInt("Status") == Free && CanMarry(child, one) && DoesPlease(lord, child, one))
            .Select(one => ((Player Lord, JsonTree Child)?)(other, one)))
        .OrderByDescending(static pair => pair!.Value.Child.GetInt("Level")).FirstOrDefault();

    /// <summary>Lets a child propose to everybody, and tells them so in the chat.</summary>
    internal void AskAll(Player lord, JsonTree child, int kind = 0)
    {
        Ask(lord, child, "", kind);
        var card = Describe(lord, child);
        card["chatType"] = ChatCard.Proposal;
        Group<ChatActions>().Say(lord, kind == AlliesOnly ? ChatActions.Allies : ChatActions.Kingdom, "", card);
        // Whoever speaks to his allies has done a task of the day.
        if (kind == AlliesOnly)
            Report(lord, Deed.Talk);
    }

    /// <summary>Lets a child propose for a day.</summary>
    /// <param name="asked">The id of one lord, or "" for everybody.</param>
    internal void Ask(Player lord, JsonTree child, string asked, int kind)
    {
        child["Status"] = Proposing;
        child["proposeTime"] = Now + Span.Day;
        child[Asked] = asked;
        child[OnlyAllies] = kind;
        Server.Agenda.Add(Now + Thought, Answer, JsonTree.Create("child", child["OffspringId"], "until", child["proposeTime"]));
        if (asked != "")
            Server.Agenda.Add(Now + Span.Day, Lapse, JsonTree.Create("lord", asked));
    }

    /// <summary>An offer that a lord hasn't answered calls him no more.</summary>
    internal void Lapse(JsonTree about) => TellOffers(Server.Players.Take(about.GetString("lord")));

    internal void TellOffers(Player player) => player.Tell((MAIL_RED_TYPE.MARRIAGE_OFFER, OffersTo(player).Count()));

    internal IEnumerable<(Player Lord, JsonTree Child)> OffersTo(Player player) => Server.Players.All.SelectMany(lord =>
        ChildActions.All(lord).Where(child => IsProposing(child) && child.GetString(Asked) == player.Id).Select(child => (lord, child)));

    internal bool IsProposing(JsonTree child) => child.GetInt("Status") == Proposing && child.GetInt64("proposeTime") > Now;

    /// <summary>A knight who isn't bound.</summary>
    internal bool IsFree(JsonTree child) => child.GetInt("TitleStatus") == 1 && child.GetInt("Status") != Married && !IsProposing(child);

    /// <summary>Finds a child of any lord by its id, to look at.</summary>
    internal (Player Lord, JsonTree Child) Find(string id) =>
        id.LastIndexOf('_') is > 0 and var end && Server.Players.ByKey(id[..end]) is { } lord
            ? (lord, ChildActions.Child(lord, id)) : throw new Refusal(Refusal.BadRequest);

    internal (Player Lord, JsonTree Child) Take(string id)
    {
        var lord = Server.Players.Take(Find(id).Lord);
        return (lord, ChildActions.Child(lord, id));
    }

    internal static JsonTree Describe(Player lord, JsonTree child)
    {
        var known = JsonTree.Create("parentName", lord.Name, "countryCode", lord.State.GetString("lord.country_code"));
        foreach (var field in s_known)
            known[field] = child[field];
        return known;
    }

    /// <summary>Tells a lord by mail what has become of his child while he did nothing.</summary>
    /// <param name="back">What comes back to him.</param>
    void Inform(Player lord, JsonTree child, string mail, Player other, JsonTree theirs, JsonTree? back = null)
    {
        if (!lord.HasAccount)
            return;
        lord.Tell(ChildActions.List, JsonTree.Create(child.GetString("OffspringId"), child));
        Group<MailActions>().Send(lord, "mail_" + mail, back, child.GetString("OffspringName"),
            theirs.GetString("OffspringName"), other.Name);
    }

    void Marry(Player lord, JsonTree child, Player other, JsonTree theirs)
    {
        var end = Group<WeddingActions>().Begin(child, theirs);
        foreach (var (one, partner, parent) in (ReadOnlySpan<(JsonTree, JsonTree, Player)>)[(child, theirs, other), (theirs, child, lord)])
        {
            // Only now are the diamonds spent.
            if (Release(one)?.GetInt64("D") is > 0 and var diamonds)
                (partner == theirs ? lord : other).SpendLent(diamonds);
            one["Status"] = Married;
            one["MarriageShow"] = 1;
            one["blessingVal"] = 0;
            var couple = Describe(parent, partner);
            (couple["MarriageTime"], couple["w_e_t"]) = (Now, end);
            one["CoupleInfo"] = couple;
        }
        Group<NoticeActions>().Publish(NoticeKind.Wedding, "str", child.GetString("OffspringName"),
            "str", theirs.GetString("OffspringName"), "str", child.GetString("OffspringId"));
        Inform(other, theirs, "child_married", lord, child);
        TellOffers(lord);
        TellOffers(other);
    }

    /// <summary>A player wants to hear nothing more from a lord: he hasn't to answer his offers either.</summary>
    internal void RefuseAll(Player player, Player from)
    {
        foreach (var (_, child) in OffersTo(player).Where(offer => offer.Lord.Id == from.Id).ToList())
        {
            var (lord, theirs) = Take(child.GetString("OffspringId"));
            Refuse(lord, theirs, player);
        }
        TellOffers(player);
    }

    void Refuse(Player lord, JsonTree child, Player other)
    {
        Inform(lord, child, "child_refused", other, child, Release(child));
    }

    /// <summary>Ends a proposal.</summary>
    /// <returns>What it had cost.</returns>
    static JsonTree? Release(JsonTree child)
    {
        var paid = child.GetInt(Price) > 0 ? JsonTree.Create(child.GetString(Currency), child.GetInt(Price)) : null;
        (child["Status"], child["proposeTime"], child[Asked], child[OnlyAllies], child[Price]) = (Free, 0L, "", 0, 0);
        return paid;
    }

    JsonTree Knight(Player player, string id)
    {
        var child = ChildActions.Child(player, id);
        return IsFree(child) ? child : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>Takes the price of a proposal, which comes back when there is no wedding.</summary>
    JsonTree PayUntilWed(Player player, JsonTree child, string item)
    {
        var price = PriceOf(child, item);
        (child[Currency], child[Price]) = (item, price);
        if (item != "D")
            return Pay(player, child, item);
        player.LendDiamonds(price);
        return JsonTree.Create("money", player.Money);
    }

    int PriceOf(JsonTree child, string item) => Group<ChildActions>().Stage(child).GetSubJsonTree("propose_need")?.GetInt(item) is > 0
        and var price ? price : throw new Refusal(Refusal.BadRequest);

    /// <summary>Takes one of the things that a proposal may be paid with.</summary>
    JsonTree Pay(Player player, JsonTree child, string item)
    {
        var price = PriceOf(child, item);
        if (item == "D")
        {
            player.PayDiamonds(price);
            return JsonTree.Create("money", player.Money);
        }
        if (player.Count(item) < price)
            throw new Refusal(Refusal.NotEnough);
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(item, -price) });
    }

    /// <summary>Whether a child may be married by a certain lord. The lords whom the server plays would give all of theirs.</summary>
    bool IsFor(Player player, Player lord, JsonTree child)
    {
        if (lord == player || child.GetInt("TitleStatus") != 1)
            return false;
        if (!IsProposing(child))
            return child.GetInt("Status") != Married && Group<Neighbours>().Has(lord.Id);
        var asked = child.GetString(Asked);
        return (asked == "" || asked == player.Id)
            && (child.GetInt(OnlyAllies) == 0 || Group<Alliances>().AreAllies(player, lord));
    }

    internal static bool CanMarry(JsonTree child, JsonTree other) =>
        child.GetInt("Qual") == other.GetInt("Qual") && child.GetInt("Gender") != other.GetInt("Gender");

    static List<JsonTree> WishesOf(Player lord, JsonTree child) => lord.Notes.GetSubJsonTreeList(Rules + child.GetString("OffspringId"));

    /// <summary>Whether somebody is what a child wishes for, in one of its wishes.</summary>
    bool DoesPlease(Player lord, JsonTree child, JsonTree other) =>
        WishesOf(lord, child) is not { Count: > 0 } wishes
        || wishes.Exists(wish => other.GetInt("Level") >= wish.GetInt("lv") && Fits(wish, other));

    /// <summary>Whether somebody's skill is for the wanted soldiers and of the wanted kind. 0 takes all.</summary>
    bool Fits(JsonTree wish, JsonTree child)
    {
        var skill = Skills.Of(child);
        return (wish.GetInt("type") == 0 || wish.GetInt("type") == skill?.GetInt("target_f"))
            && (wish.GetInt("buff") == 0 || wish.GetInt("buff") == skill?.GetInt("effect_type"));
    }
}
