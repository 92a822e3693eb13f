namespace Crownmere.Server;

/// <summary>Two alliances become one: the leader of one offers it, and the leader of the other answers the mail about it.</summary>
[Answers("GroupAction")]
public sealed class MergerActions(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>Under this an alliance keeps its offer: "to" whom, who is to lead ("leader"), whose "name" stays, and its "end".</summary>
    const string Offer = "merger";

    const string TooMany = "merger_too_many", Agreed = "agree_time", Withdrawn = "cancel_time";
    const int Lasts = 2 * Span.Day, Soonest = 60, Latest = 5 * Span.Minute;

    /// <summary>When an alliance has last offered it, and when it has last got an offer.</summary>
    const string Offered = "offered", Asked = "asked_to_merge";

    /// <summary>So long after an offer the next one comes.</summary>
    const int Between = Span.Day;

    /// <summary>Whether other alliances may offer it. The neighbours don't wait long.</summary>
    public void setMerge(Player player, JsonTree request)
    {
        var alliance = LedBy(player);
        alliance.State["merge_open"] = request.Number("open", 0, 1);
        if (alliance.State.GetInt("merge_open") == 1)
            Server.Agenda.Add(Now + Server.Chance.Next(Soonest, Latest), Propose, JsonTree.Create("to", alliance.Id));
    }

    int ILife.Pause(Player player) => Server.Chance.Next(10 * Span.Minute, 30 * Span.Minute);

    /// <summary>As long as an alliance is open to it, others offer it to its leader, one after the other.</summary>
    void ILife.Act(Player player)
    {
        if (Alliances.Of(player) is { } alliance && alliance.LeaderId == player.Id && WantsOffer(alliance))
            Propose(alliance);
    }

    /// <summary>Whether a lord who looks at an alliance leads one that it would join.</summary>
    internal bool WouldJoin(Alliance alliance, Player reader) => alliance.State.GetInt("merge_open") == 1
        && Alliances.Of(reader) is { } own && own.LeaderId == reader.Id && DoFit(own, alliance) && WhyNot(own, alliance) is null;

    /// <summary>Sets both alliances side by side.</summary>
    public JsonTree applyMergeView(Player player, JsonTree request)
    {
        var (own, other) = (Alliances.TakeOf(player), Find(request));
        var view = JsonTree.Create("apply", Describe(own), "receive", Describe(other));
        if (IsOpen(own, other))
            view["apply_data"] = JsonTree.Create("uidk", LeaderOf(own.Notes.GetString(Offer + ".leader")),
                "gid", own.Notes.GetString(Offer + ".name"));
        return view;
    }

    public void applyMerge(Player player, JsonTree request)
    {
        var own = LedBy(player);
        var other = Find(request);
        var leader = Alliances.ByKey(request.Id("leader_uidk"));
        var name = request.Id("new_gid");
        if (other.State.GetInt("merge_open") != 1 || IsOpen(own, other) || leader.Id != own.LeaderId && leader.Id != other.LeaderId
            || name != own.Id && name != other.Id)
            throw new Refusal(Refusal.BadRequest);
        if (!AreNeighbours(own, other))
            throw new Refusal("alliance_is_abroad");
        Alliances.CheckMayEnd(own, player);
        if (WhyNot(own, other) is { } reason)
            throw new Refusal(reason);
        var price = Rules.GetInt64("merge_cost");
        player.LendDiamonds(price);
        Make(own, other, leader.Id, name);
        var paid = JsonTree.Create("payer", player.Id, "price", price, "name", other.State.GetString("g_name"));
        own.Notes.SetSubJsonTree(Offer + ".paid", paid);
        own.Notes.SetString(Offer + ".entry", Server.Agenda.Add(own.Notes.GetInt64(Offer + ".end"), Lapse, paid.Clone()));
        if (Neighbours.Has(other.LeaderId))
            Server.Agenda.Add(Now + Server.Chance.Next(Soonest, Latest), Consider, JsonTree.Create("from", own.Id, "to", other.Id));
    }

    public JsonTree? cancelMerge(Player player, JsonTree request) => Close(Shown(request, LedBy(player)), Find(request), Withdrawn);

    public JsonTree? refuseMerge(Player player, JsonTree request) => Close(Shown(request, Find(request)), LedBy(player), "refuse_time");

    public void agreeMerger(Player player, JsonTree request)
    {
        var (from, own) = (Shown(request, Find(request)), LedBy(player));
        // Much may have changed among those who have offered it.
        foreach (var alliance in new[] { from, own })
            Alliances.CheckMayEnd(alliance, Neighbours.Get(alliance.LeaderId));
        Unite(from, own);
    }

    [Command(": a neighbouring alliance offers to become one with each that a player leads")]
    public void merger(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            if (Alliances.Of(player) is { } alliance && alliance.LeaderId == player.Id)
                Propose(alliance);
    }

    /// <summary>The first offer comes, unless the leader has thought better of it. One is enough, however often he has done so.</summary>
    internal void Propose(JsonTree about)
    {
        if (Alliances.Find(about.GetString("to")) is { } other && WantsOffer(other))
            Propose(other);
    }

    bool WantsOffer(Alliance alliance) =>
        alliance.State.GetInt("merge_open") == 1 && alliance.Notes.GetInt64(Asked) + Between <= Now;

    void Propose(Alliance other)
    {
        if (Alliances.All.Where(one => !HasOthers(one, other) && DoFit(one, other)
                && one.Notes.GetInt64(Offer + ".end") <= Now)
            .MinBy(static one => one.Notes.GetInt64(Offered)) is { } from)
        {
            Alliances.Take(from.Id).Notes[Offered] = Alliances.Take(other.Id).Notes[Asked] = Now;
            Make(Alliances.Take(from.Id), other, other.LeaderId, from.Id);
        }
    }

    /// <summary>An offer has come to nothing: it was refused or taken back, or nobody has answered it. It costs nothing then.</summary>
    internal void Lapse(JsonTree paid)
    {
        if (Server.Players.Find(paid.GetString("payer")) is { } payer)
            Mail.Send(Server.Players.Take(payer), "merger_refund", JsonTree.Create("D", paid.GetInt64("price")),
                paid.GetString("name"));
    }

    /// <summary>
    /// Why the lord of the server who leads an alliance wouldn't agree, as a text key; null when he would, or when a player leads. He joins
    /// whoever is stronger, but gives no players away.
    /// </summary>
    string? WhyNot(Alliance from, Alliance to) => !Neighbours.Has(to.LeaderId) ? null
        : HasOthers(to, from) ? "merger_not_theirs"
        : Alliances.Power(from) < Alliances.Power(to) ? "merger_too_weak"
        : null;

    /// <summary>Whether players belong to one alliance, or have a post there that is kept for them, and not to the other.</summary>
    bool HasOthers(Alliance one, Alliance other) =>
        one.Members.GetKeys().Exists(id => !Neighbours.Has(id) && !other.Members.ContainsKey(id));

    /// <summary>Lords of the server answer an offer.</summary>
    internal void Consider(JsonTree about)
    {
        if (Alliances.Find(about.GetString("from")) is not { } from || Alliances.Find(about.GetString("to")) is not { } to
            || !IsOpen(from, to))
            return;
        if (DoFit(from, to) && WhyNot(from, to) is null && Alliances.MayEnd(from, Neighbours.Get(from.LeaderId)))
            Unite(from, to);
        else
            Close(from, to, "refuse_time");
    }

    /// <summary>Somebody else is about to lead an alliance. If it has offered that its leader leads both, that was his word.</summary>
    internal void CallOff(Alliance from)
    {
        if (from.Notes.GetString(Offer + ".leader") == from.LeaderId)
            Withdraw(from);
    }

    /// <summary>Offers wait for the new leader of an alliance. Where its leader was to lead both, that is he.</summary>
    internal void Renew(Alliance to)
    {
        foreach (var from in Alliances.All.Where(from => IsOpen(from, to)).ToList().ConvertAll(from => Alliances.Take(from.Id)))
        {
            if (from.Notes.GetString(Offer + ".leader") != from.LeaderId)
                from.Notes.SetString(Offer + ".leader", to.LeaderId);
            foreach (var reader in Leaders(from, to))
            {
                Mail.Stamp(reader, IdOf(from, to), Withdrawn);
                Write(reader, from, to);
            }
        }
    }

    /// <summary>An alliance is about to end: neither its own offer nor one to it can be agreed to any more.</summary>
    internal void CallOffAll(Alliance alliance) => Alliances.All.Where(from => from.Id == alliance.Id
        || from.Notes.GetString(Offer + ".to") == alliance.Id).ToList().ForEach(Withdraw);

    void Withdraw(Alliance from)
    {
        if (Alliances.Find(from.Notes.GetString(Offer + ".to")) is { } to && IsOpen(from, to))
            Close(from, to, Withdrawn);
    }

    void Make(Alliance from, Alliance to, string leader, string name)
    {
        if (!DoFit(from, to))
            throw new Refusal(TooMany);
        // A new offer takes the place of one that nobody has answered yet.
        Withdraw(from);
        from.Notes[Offer] = JsonTree.Create("to", to.Id, "leader", leader, "name", name, "end", Now + Lasts);
        foreach (var reader in Leaders(from, to))
            Write(reader, from, to);
    }

    void Write(Player reader, Alliance from, Alliance to)
    {
        var offer = from.Notes.GetTree(Offer);
        Mail.Send(reader, JsonTree.Create("type", (int)EnumEmailType.OwnEmail, "tp", 1,
            "preview1", MailActions.Line("mail_title_combine_01"),
            "preview2", MailActions.Line("merger_line", from.State.GetString("g_name"), to.State.GetString("g_name")),
            "content", MailActions.Line("combine_appli_02"), "param", JsonTree.Create("type", "group_merge", "offer", IdOf(from, to),
                "uidk", LeaderOf(offer.GetString("leader")), "gid", offer["name"], "eTime", offer["end"], "apply", Describe(from),
                "receive", Describe(to))));
    }

    JsonTree? Close(Alliance from, Alliance to, string how)
    {
        if (!IsOpen(from, to))
            throw new Refusal("msg_cancel_03");
        var offer = from.Notes.GetTree(Offer);
        Server.Agenda.Cancel(offer.GetString("entry"));
        if (offer.GetSubJsonTree("paid") is { } paid)
        {
            if (how != Agreed)
                Lapse(paid);
            else if (Server.Players.Find(paid.GetString("payer")) is { } payer)
                Server.Players.Take(payer).SpendLent(paid.GetInt64("price"));
        }
        Alliances.Take(from.Id).Notes.Remove(Offer);
        foreach (var reader in Leaders(from, to))
            Mail.Stamp(reader, IdOf(from, to), how);
        return null;
    }

    /// <summary>The members of one alliance go over to the other, with all that they have together.</summary>
    void Unite(Alliance from, Alliance to)
    {
        if (!DoFit(from, to))
            throw new Refusal(TooMany);
        var (leader, name) = (from.Notes.GetString(Offer + ".leader"), from.Notes.GetString(Offer + ".name"));
        Close(from, to, Agreed);
        var (stays, goes) = name == from.Id ? (from, to) : (to, from);
        var areStrangers = Alliances.HasPlayers(from) && Alliances.HasPlayers(to);
        var (old, all) = (Alliances.Take(goes.Id), Alliances.Take(stays.Id));
        Wonders.PassOn(old, all);
        Group<StudyActions>().PassOn(old, all);
        Group<DonorActions>().PassOn(old, all);
        // With the land goes what it has yielded until now.
        Group<StockActions>().PassOn(old, all);
        Group<SiteActions>().PassOn(old, all);
        Alliances.Dissolve(old, all);
        Group<OfficeActions>().PassOn(old, all);
        foreach (var lord in old.People.ConvertAll(Server.Players.Take))
            Alliances.Enter(all, lord, from: old);
        if (all.Has(leader) && all.LeaderId != leader)
            Group<OfficeActions>().Crown(all, Server.Players.Take(leader));
        if (areStrangers)
            all.UnitedSince = Now;
        Wonders.Renew(all);
    }

    /// <summary>An alliance whose offer still says what the leader has read: it may have made another one since.</summary>
    Alliance Shown(JsonTree request, Alliance from)
    {
        if (from.Notes.GetSubJsonTree(Offer) is { } offer)
            request.CheckShown(MergerRules.Terms(LeaderOf(offer.GetString("leader")), offer.GetString("name")), "merger_changed");
        return from;
    }

    Alliance LedBy(Player player) => Alliances.TakeOf(player, Rights.Merge);

    Alliance Find(JsonTree request) => Alliances.Find(request.Id("gid")) ?? throw new Refusal(Refusal.BadRequest);

    bool IsOpen(Alliance from, Alliance to) => from.Notes.GetString(Offer + ".to") == to.Id && from.Notes.GetInt64(Offer + ".end") > Now;

    /// <summary>Nobody belongs to an alliance of another kingdom.</summary>
    static bool AreNeighbours(Alliance one, Alliance other) => one.State.GetInt("s_id") == other.State.GetInt("s_id");

    static bool DoFit(Alliance one, Alliance other) =>
        one.Id != other.Id && AreNeighbours(one, other) && one.Members.Count + other.Members.Count <= one.State.GetInt("maxmember");

    string IdOf(Alliance from, Alliance to) => $"{from.Id}-{to.Id}";

    string LeaderOf(string id) => Neighbours.Get(id).Key;

    IEnumerable<Player> Leaders(Alliance one, Alliance other) =>
        new[] { one, other }.Select(alliance => Neighbours.Get(alliance.LeaderId)).Where(static lord => lord.HasAccount).ToList()
            .ConvertAll(Server.Players.Take);

    JsonTree Describe(Alliance alliance)
    {
        var leader = Neighbours.Get(alliance.LeaderId);
        return JsonTree.Create("gid", alliance.Id, "uidk", leader.Key, "cu_name", leader.Name,
            "g_s_name", alliance.State.GetString("g_s_name"), "g_name", alliance.State.GetString("g_name"),
            "g_img", alliance.State.GetString("g_img"),
            "member", alliance.People.Count, "maxmember", alliance.State.GetInt("maxmember"), "flag", alliance.State.GetString("lang"),
            "wonder", Wonders.HeldBy(alliance).ConvertAll(static wonder =>
                JsonTree.Create("wonderId", wonder.Id, "buff_ids", wonder.IsTemple ? wonder.Blessings() : [])));
    }
}
