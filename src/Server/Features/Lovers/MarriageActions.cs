namespace Crownmere.Server;

/// <summary>How knights find somebody to marry: by asking all lords, an ally, or one lord, and by answering those who ask.</summary>
[Answers("OffspringAction")]
public sealed class MarriageActions(GameServer server) : ActionGroup(server)
{
    internal const string Gone = "marriage_too_late";

    /// <summary>So long the lords of the server think about a proposal, in seconds.</summary>
    const int Thought = 3 * Span.Minute;

    /// <summary>Where a proposal goes, as part of the child's record: the id of one lord, or nothing for everybody.</summary>
    const string Asked = "asked", OnlyAllies = "allies";

    /// <summary>What a proposal has cost. A wedding takes it; without one it comes back.</summary>
    const string Price = "price", Currency = "currency";

    public override void Welcome(Player player) => TellOffers(player);

    /// <summary>A proposal that nobody has answered ends after a day.</summary>
    public override void Settle(Player player)
    {
        foreach (var child in ChildActions.All(player))
            if (child.GetInt("Status") == MarriageState.Proposing && !IsProposing(child))
                Group<Couples>().Inform(player, child, "child_unanswered", player, child, Release(child));
    }

    /// <summary>Lets everybody know that a child is looking for somebody.</summary>
    public JsonTree? WholePropose(Player player, JsonTree request)
    {
        var child = Knight(player, request.Id("OffspringId"));
        var kind = request.Number("type", 0, MarriageState.ToAllies);
        if (kind == MarriageState.ToAllies && Alliances.Of(player) is null)
            throw new Refusal("marriage_no_allies");
        PayUntilWed(player, child, request.Id("itemType"));
        AskAll(player, child, kind);
        Meet(player, child);
        return ChildActions.Tell(new(), child);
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
        if (Neighbours.Has(lord.Id) ? Group<Matches>().BestFor(player, child, lord) is null
            : !ChildActions.All(lord).Any(one => one.GetInt("TitleStatus") == 1 && one.GetInt("Status") != MarriageState.Married
                && Matches.CanMarry(child, one)))
            throw new Refusal("marriage_nobody_there");
        PayUntilWed(player, child, request.Id("itemType"));
        Ask(player, child, lord.Id, 0);
        TellOffers(lord);
        Meet(player, child);
        return ChildActions.Tell(new(), child);
    }

    public JsonTree? ProposeCancel(Player player, JsonTree request)
    {
        var child = ChildActions.Child(player, request.Id("OffspringId"));
        if (!IsProposing(child))
            throw new Refusal(Gone);
        var asked = child.GetString(Asked);
        var reply = JsonTree.Create("syncItem", player.Receive(Release(child)));
        if (asked != "")
            TellOffers(Server.Players.Take(asked));
        return ChildActions.Tell(reply, child);
    }

    /// <summary>The children whom other lords offer to this one, the newest last. Offers that have ended call him no more.</summary>
    public JsonTree? MarriageList(Player player, JsonTree request)
    {
        TellOffers(player);
        return JsonTree.Create("MarriageList", OffersTo(player)
            .OrderBy(static offer => offer.Child.GetInt64("proposeTime")).Select(offer => Couples.Describe(offer.Lord, offer.Child)).ToList());
    }

    /// <summary>Says no to an offer. One that has ended meanwhile only goes from the list.</summary>
    public JsonTree? MarriageReject(Player player, JsonTree request)
    {
        var (lord, child) = Group<Couples>().Take(request.Id("OffspringId"));
        if (IsProposing(child) && child.GetString(Asked) == player.Id)
            Refuse(lord, child, player);
        return MarriageList(player, request);
    }

    /// <summary>Marries a child to another lord's. Whoever comes too late pays nothing.</summary>
    public JsonTree? Marriage(Player player, JsonTree request)
    {
        var mine = Knight(player, request.Id("myOffspringId"));
        var (lord, theirs) = Group<Couples>().Take(request.Id("fOffspringId"));
        if (lord == player || !Matches.CanMarry(mine, theirs))
            throw new Refusal("marriage_39");
        if (!IsFor(player, lord, theirs))
            throw new Refusal(Gone);
        Pay(player, mine, request.Id("itemType"));
        Group<Couples>().Marry(player, mine, lord, theirs);
        return ChildActions.Tell(new(), mine);
    }

    /// <summary>The lords whom the server plays think about a proposal, and answer it when they have somebody who fits.</summary>
    internal void Answer(JsonTree about)
    {
        var (lord, child) = Group<Couples>().Take(about.GetString("child"));
        if (!IsProposing(child) || child.GetInt64("proposeTime") != about.GetInt64("until"))
            return;
        var asked = child.GetString(Asked);
        if (Group<Matches>().Match(lord, child) is { } partner)
            Group<Couples>().Inform(lord, child, "child_married", partner.Lord, partner.Child);
        else if (asked == "")
            Group<Couples>().Inform(lord, child, "child_waits", lord, child);
        else if (Neighbours.Has(asked))
            Refuse(lord, child, Neighbours.Get(asked));
    }

    /// <summary>Lets a child propose to everybody, and tells them so in the chat.</summary>
    internal void AskAll(Player lord, JsonTree child, int kind = 0)
    {
        Ask(lord, child, "", kind);
        var card = Couples.Describe(lord, child);
        card["chatType"] = ChatCard.Proposal;
        Group<ChatActions>().Say(lord, kind == MarriageState.ToAllies ? ChatActions.Allies : ChatActions.Kingdom, "", card);
        // Whoever speaks to his allies has done a task of the day.
        if (kind == MarriageState.ToAllies)
            Report(lord, Deed.Talk);
    }

    /// <summary>Lets a child propose for a day.</summary>
    /// <param name="asked">The id of one lord, or "" for everybody.</param>
    internal void Ask(Player lord, JsonTree child, string asked, int kind)
    {
        child["Status"] = MarriageState.Proposing;
        child["proposeTime"] = Now + Span.Day;
        child[Asked] = asked;
        child[OnlyAllies] = kind;
        Server.Agenda.Add(Now + Thought, Answer, JsonTree.Create("child", child["OffspringId"], "until", child["proposeTime"]));
        if (asked != "")
            Server.Agenda.Add(Now + Span.Day, Lapse, JsonTree.Create("lord", asked));
    }

    /// <summary>
    /// Two who ask for each other marry: both are bound, so neither of their lords could answer. Whoever asks one lord takes whom that lord
    /// offers him, and whoever asks many only what his child wishes for. The lords of the server think first.
    /// </summary>
    void Meet(Player player, JsonTree child)
    {
        var met = Server.Players.All.Where(lord => lord.HasAccount || child.GetString(Asked) == lord.Id).SelectMany(lord =>
            ChildActions.All(lord).Where(other => IsProposing(other) && Matches.CanMarry(child, other)
                && Wants(player, child, lord, other) && Wants(lord, other, player, child))).FirstOrDefault();
        if (met is null)
            return;
        var (suitor, theirs) = Group<Couples>().Take(met.GetString("OffspringId"));
        Group<Couples>().Marry(player, child, suitor, theirs);

        bool Wants(Player lord, JsonTree one, Player other, JsonTree theirs) => IsFor(other, lord, one)
            && (one.GetString(Asked) != "" || Group<Matches>().DoesPlease(lord, one, theirs));
    }

    /// <summary>An offer that a lord hasn't answered calls him no more.</summary>
    internal void Lapse(JsonTree about) => TellOffers(Server.Players.Take(about.GetString("lord")));

    internal void TellOffers(Player player) => player.Tell((MAIL_RED_TYPE.MARRIAGE_OFFER, OffersTo(player).Count()));

    internal IEnumerable<(Player Lord, JsonTree Child)> OffersTo(Player player) => Server.Players.All.SelectMany(lord =>
        ChildActions.All(lord).Where(child => IsProposing(child) && child.GetString(Asked) == player.Id).Select(child => (lord, child)));

    internal bool IsProposing(JsonTree child) => child.GetInt("Status") == MarriageState.Proposing && child.GetInt64("proposeTime") > Now;

    /// <summary>A knight who isn't bound.</summary>
    internal bool IsFree(JsonTree child) =>
        child.GetInt("TitleStatus") == 1 && child.GetInt("Status") != MarriageState.Married && !IsProposing(child);

    /// <summary>A player wants to hear nothing more from a lord: he hasn't to answer his offers either.</summary>
    internal void RefuseAll(Player player, Player from)
    {
        foreach (var (_, child) in OffersTo(player).Where(offer => offer.Lord.Id == from.Id).ToList())
        {
            var (lord, theirs) = Group<Couples>().Take(child.GetString("OffspringId"));
            Refuse(lord, theirs, player);
        }
        TellOffers(player);
    }

    void Refuse(Player lord, JsonTree child, Player other) =>
        Group<Couples>().Inform(lord, child, "child_refused", other, child, Release(child));

    /// <summary>Ends a proposal.</summary>
    /// <returns>What it had cost.</returns>
    internal static JsonTree? Release(JsonTree child)
    {
        var paid = child.GetInt(Price) > 0 ? JsonTree.Create(child.GetString(Currency), child.GetInt(Price)) : null;
        (child["Status"], child["proposeTime"], child[Asked], child[OnlyAllies], child[Price]) = (MarriageState.Free, 0L, "", 0, 0);
        return paid;
    }

    JsonTree Knight(Player player, string id)
    {
        var child = ChildActions.Child(player, id);
        return IsFree(child) ? child : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>Takes the price of a proposal, which comes back when there is no wedding.</summary>
    void PayUntilWed(Player player, JsonTree child, string item)
    {
        var price = PriceOf(child, item);
        (child[Currency], child[Price]) = (item, price);
        if (item == "D")
            player.LendDiamonds(price);
        else
            Pay(player, child, item);
    }

    int PriceOf(JsonTree child, string item) => Group<ChildActions>().Stage(child).GetSubJsonTree("propose_need")?.GetInt(item) is > 0
        and var price ? price : throw new Refusal(Refusal.BadRequest);

    /// <summary>Takes one of the things that a proposal may be paid with.</summary>
    void Pay(Player player, JsonTree child, string item)
    {
        var price = PriceOf(child, item);
        if (item == "D")
            player.PayDiamonds(price);
        else
            player.Pay(JsonTree.Create(item, price));
    }

    /// <summary>Whether a child may be married by a certain lord. The lords whom the server plays would give all of theirs.</summary>
    internal bool IsFor(Player player, Player lord, JsonTree child)
    {
        if (lord == player || child.GetInt("TitleStatus") != 1)
            return false;
        if (!IsProposing(child))
            return child.GetInt("Status") != MarriageState.Married && Neighbours.Has(lord.Id);
        var asked = child.GetString(Asked);
        return asked == player.Id || asked == "" && !BlackListActions.IsBlocked(lord, player.Key)
            && (child.GetInt(OnlyAllies) == 0 || Alliances.AreAllies(player, lord));
    }
}
