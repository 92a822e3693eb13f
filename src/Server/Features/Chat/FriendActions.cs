namespace Crownmere.Server;

/// <summary>Friends: who has asked whom, and the small gifts that they send each other every day.</summary>
[Answers("FriendAction")]
public sealed class FriendActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Where the client finds it all.</summary>
    const string List = "friendList";

    /// <summary>The gifts of the day to and from friends who have parted since. When they come back there are no others.</summary>
    const string Given = "given";

    const string Full = "msg_addFriend_tips2", OtherFull = "friend_is_full";
    const int Longest = 16, MostFound = 20, VeteranFriends = 24;
    const int AskLasts = 7 * Span.Day;

    /// <summary>What there is of a friend's gift today: the player has taken it, it waits for him, or it hasn't come yet.</summary>
    const int IsTaken = 0, IsWaiting = 1, IsToCome = 2;

    /// <summary>When a lord of the server answers, in seconds.</summary>
    const int Soonest = 15, Latest = 60;

    static readonly string[] s_bonds = ["friends", "asks", "asked"];

    public override void Prepare(Player player)
    {
        if (player.HasAccount)
            Renew(player);
    }

    public override void MakeVeteran(Player player)
    {
        foreach (var (i, lord) in Neighbours.Around(player).TakeLast(VeteranFriends).Index())
            if (i % 6 == 0)
                Book(player, "asks")[lord.Id] = Now - i * Span.Hour;
            else
                Book(player, "friends")[lord.Id] = JsonTree.Create("close", i * i, "got", i % 2 * Server.Clock.NextMidnight);
        Renew(player);
    }

    public JsonTree friendList(Player player, JsonTree request) => Renew(player);

    public JsonTree searchFriend(Player player, JsonTree request)
    {
        var name = request.Text("name", Longest).Trim();
        var found = Neighbours.Everywhere.Union(Server.Players.WithAccount)
            .Where(lord => lord.Id != player.Id && name.Length > 0 && lord.Name.Contains(name, StringComparison.OrdinalIgnoreCase));
        return JsonTree.Create("result", found.OrderBy(static lord => lord.Name.Length).Take(MostFound).Select(lord =>
        {
            var card = Describe(lord);
            card["isApply"] = Book(player, "asked").ContainsKey(lord.Id) ? 1 : 0;
            return card;
        }).ToList());
    }

    public JsonTree friendApply(Player player, JsonTree request)
    {
        var other = Find(player, request);
        if (IsFriend(player, other))
            throw new Refusal(Refusal.BadRequest);
        if (IsFull(player))
            throw new Refusal(Full);
        BlackListActions.CheckHears(other, player);
        if (!Book(player, "asks").ContainsKey(other.Id))
            Ask(player, other);
        else if (IsFull(other))
            throw new Refusal(OtherFull);
        else
            Befriend(player, other);
        return Renew(player);
    }

    public JsonTree agreeApply(Player player, JsonTree request)
    {
        var other = Find(player, request, "asks");
        if (IsFull(player) || IsFull(other))
            throw new Refusal(IsFull(player) ? Full : OtherFull);
        Befriend(player, other);
        return Renew(player);
    }

    /// <summary>Takes all who have asked, and names those for whom one of the two has no room.</summary>
    public JsonTree agreeAllApply(Player player, JsonTree request)
    {
        var full = new List<string>();
        foreach (var other in Book(player, "asks").GetKeys().ConvertAll(Neighbours.Get))
        {
            if (IsFull(player) || IsFull(other))
                full.Add(other.Key);
            else
                Befriend(player, other);
        }
        var reply = Renew(player).Clone();
        reply["maxFriendList"] = full;
        return reply;
    }

    public JsonTree ignoreApply(Player player, JsonTree request)
    {
        Refuse(player, Find(player, request, "asks"));
        return Renew(player);
    }

    public JsonTree ignoreAllApply(Player player, JsonTree request)
    {
        foreach (var id in Book(player, "asks").GetKeys())
            Refuse(player, Neighbours.Get(id));
        return Renew(player);
    }

    public JsonTree delFriend(Player player, JsonTree request)
    {
        Part(player, Find(player, request, "friends"));
        return Renew(player);
    }

    public JsonTree sendFriendGift(Player player, JsonTree request)
    {
        var other = Find(player, request, "friends");
        return Send(player, other) ? Renew(player) : throw new Refusal("msg_DF_gift_tips_1");
    }

    public JsonTree getFriendGift(Player player, JsonTree request)
    {
        var other = Find(player, request, "friends");
        return Take(player, other) ? Paid(player, 1) : throw new Refusal("word_DailyLimit");
    }

    /// <summary>
    /// Sends and takes as many gifts as the day allows. Who has waited longest for one gets it, and what other players have sent can wait.
    /// </summary>
    public JsonTree getAndSendGift(Player player, JsonTree request)
    {
        var friends = Of(player);
        foreach (var other in friends.OrderBy(other => Book(player, "friends").GetInt64(other.Id + ".sent")))
            Send(player, other);
        return Paid(player, friends.OrderBy(static other => other.HasAccount).Count(other => Take(player, other)));
    }

    /// <summary>The code by which others can say who brought them here. Nobody has said so yet.</summary>
    public JsonTree inviteView(Player player, JsonTree request) => JsonTree.Create("invite_code", player.Id);

    [Command(": a neighbour wants to be a friend of everyone who is here")]
    public void befriend(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            if (Strangers(player) is [var lord, ..])
                Receive(player, lord);
    }

    /// <summary>Lords of the server who could ask a player, those of his own kingdom first.</summary>
    internal List<Player> Strangers(Player player) => [.. Neighbours.Around(player).Union(Neighbours.Competitors)
        .Where(lord => !IsFriend(player, lord) && !Book(player, "asks").ContainsKey(lord.Id) && !BlackListActions.IsBlocked(player, lord.Key))
        .OrderBy(lord => MoveActions.HomeOf(lord) != MoveActions.HomeOf(player)).ThenBy(_ => Server.Chance.Next())];

    /// <summary>A player's friends, to look at.</summary>
    internal List<Player> Of(Player player) => Book(player, "friends").GetKeys().ConvertAll(Neighbours.Get);

    internal static int Count(Player player, string book) => player.Notes.GetSubJsonTree("friendship." + book)?.Count ?? 0;

    /// <summary>Brings a lord's wish to a player.</summary>
    internal void Receive(Player player, Player from)
    {
        Book(player, "asks")[from.Id] = Now;
        Renew(player);
        Tell(player, from, FriendNews.Asks);
        Mail.SendOnceADay(player, "friend_wishes", string.Join(", ", Book(player, "asks").GetKeys().Select(id => Neighbours.Get(id).Name)));
    }

    /// <summary>A lord of the server answers a player who has asked him.</summary>
    internal void Accept(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        var lord = Neighbours.Get(about.GetString("lord"));
        if (!Book(player, "asked").ContainsKey(lord.Id) || IsFull(player) || BlackListActions.IsBlocked(player, lord.Key))
            return;
        Befriend(player, lord);
        Renew(player);
        Tell(player, lord, FriendNews.IsFriend);
    }

    /// <summary>Ends what was between two lords, wishes too. Gifts that waited for one of them are still his.</summary>
    internal void Part(Player player, Player other)
    {
        if (!s_bonds.Any(book => Book(player, book).ContainsKey(other.Id)))
            return;
        var news = Book(player, "friends").ContainsKey(other.Id) ? FriendNews.IsGone
            : Book(player, "asked").ContainsKey(other.Id) ? FriendNews.TakesBack : FriendNews.HasRefused;
        foreach (var (one, two) in (ReadOnlySpan<(Player, Player)>)[(player, other), (other, player)])
        {
            if (!one.HasAccount)
                continue;
            Server.Players.Take(one);
            if (GiftsFrom(one, two) is > 0 and var gifts)
                Open(one, gifts);
            if (Book(one, "friends").GetSubJsonTree(two.Id) is { } friend)
                Today(one).SetSubJsonTree($"{Given}.{two.Id}",
                    JsonTree.Create("close", 0, "sent", friend.GetInt64("sent"), "got", friend.GetInt64("got")));
            foreach (var book in s_bonds)
                Book(one, book).Remove(two.Id);
            Renew(one);
        }
        Tell(other, player, news);
    }

    void Ask(Player player, Player other)
    {
        Book(player, "asked")[other.Id] = Now;
        if (other.HasAccount)
            Receive(Server.Players.Take(other), player);
        else
            Server.Agenda.Add(Now + Server.Chance.Next(Soonest, Latest), Accept, JsonTree.Create("uid", player.Id, "lord", other.Id));
    }

    void Refuse(Player player, Player other)
    {
        Book(player, "asks").Remove(other.Id);
        if (!other.HasAccount)
            return;
        Book(Server.Players.Take(other), "asked").Remove(player.Id);
        Renew(other);
        Tell(other, player, FriendNews.HasRefused);
    }

    void Befriend(Player player, Player other)
    {
        foreach (var (one, two) in (ReadOnlySpan<(Player, Player)>)[(player, other), (other, player)])
        {
            if (!one.HasAccount)
                continue;
            Server.Players.Take(one);
            Book(one, "asks").Remove(two.Id);
            Book(one, "asked").Remove(two.Id);
            Book(one, "friends")[two.Id] = Today(one).GetSubJsonTree($"{Given}.{two.Id}")?.Clone() ?? JsonTree.Create("close", 0);
            Renew(one);
        }
        if (other.HasAccount)
            Tell(other, player, FriendNews.IsFriend);
    }

    /// <summary>False when the day allows no more gifts, or this friend has had his.</summary>
    bool Send(Player player, Player other)
    {
        var (friend, today) = (Book(player, "friends").GetSubJsonTree(other.Id)!, Today(player));
        if (!CanSend(friend) || today.GetInt("sent") >= Rules.GetInt("love_sent"))
            return false;
        friend["sent"] = Server.Clock.NextMidnight;
        friend.AddInt("close", 1);
        today.AddInt("sent", 1);
        if (other.HasAccount && Book(Server.Players.Take(other), "friends").GetSubJsonTree(player.Id) is { } own)
        {
            // He may not have taken that of yesterday yet.
            own.AddInt("gift", 1);
            own.AddInt("close", 1);
            Renew(other);
            Tell(other, player, FriendNews.HasSentGift);
        }
        return true;
    }

    bool Take(Player player, Player other)
    {
        var (friend, today) = (Book(player, "friends").GetSubJsonTree(other.Id)!, Today(player));
        if (!HasGift(other.Id, friend) || today.GetInt("got") >= Rules.GetInt("love_got"))
            return false;
        (friend["got"], friend["gift"]) = (Server.Clock.NextMidnight, Math.Max(0, friend.GetInt("gift") - 1));
        today.AddInt("got", 1);
        return true;
    }

    /// <summary>Takes all gifts of a friend that wait.</summary>
    int GiftsFrom(Player player, Player other)
    {
        if (Book(player, "friends").GetSubJsonTree(other.Id) is not { } friend)
            return 0;
        if (friend.GetInt("gift") is not (> 0 and var gifts))
            return Take(player, other) ? 1 : 0;
        Today(player).AddInt("got", gifts);
        return gifts;
    }

    JsonTree Paid(Player player, int gifts)
    {
        var goods = gifts == 0 ? [] : Open(player, gifts);
        var reply = Renew(player).Clone();
        reply["syncItem"] = goods;
        return reply;
    }

    List<JsonTree> Open(Player player, int gifts) =>
        player.Receive(JsonTree.Create(ItemIds.FriendsLetter, gifts * Rules.GetInt("love_points")));

    bool CanSend(JsonTree friend) => friend.GetInt64("sent") != Server.Clock.NextMidnight;

    /// <summary>Lords of the server leave theirs when they look in, once a day.</summary>
    bool HasGift(string id, JsonTree friend) => friend.GetInt("gift") > 0 || Neighbours.Has(id)
        && friend.GetInt64("got") != Server.Clock.NextMidnight && Neighbours.LastVisit(id) >= Server.Clock.NextMidnight - Span.Day;

    bool IsFull(Player player) => player.HasAccount && Count(player, "friends") >= Rules.GetInt("friend_max");

    static bool IsFriend(Player player, Player other) => Book(player, "friends").ContainsKey(other.Id);

    /// <param name="book">Where he must stand.</param>
    Player Find(Player player, JsonTree request, string book = "") =>
        Server.Players.ByKey(request.Id("fuidk")) is { } other && other.Id != player.Id
            && (book == "" || Book(player, book).ContainsKey(other.Id))
            ? other : throw new Refusal(Refusal.BadRequest);

    /// <summary>
    /// What a player has with other lords, by their ids: "friends", those who have asked him ("asks") and those whom he has ("asked").
    /// </summary>
    static JsonTree Book(Player player, string name) => player.Notes.GetSubJsonTree("friendship." + name) ?? Begin(player, name);

    static JsonTree Begin(Player player, string name)
    {
        player.Notes.SetSubJsonTree("friendship." + name, new());
        return player.Notes.GetSubJsonTree("friendship." + name)!;
    }

    /// <summary>
    /// How many gifts the player has sent and got today. Those of a friend who has parted can't wait, so what was too much for one day
    /// counts for the next.
    /// </summary>
    JsonTree Today(Player player)
    {
        var (day, end) = (Book(player, "day"), Server.Clock.NextMidnight);
        var passed = (long)Math.Round(Math.Abs(end - day.GetInt64("end")) / (double)Span.Day);
        if (passed == 0)
            return day;
        day.Remove(Given);
        day.Merge(JsonTree.Create("end", end, "sent", 0, "got", Math.Max(0, day.GetInt("got") - passed * Rules.GetInt("love_got"))));
        return day;
    }

    /// <summary>Writes down for the client what there is now. Wishes that nobody has answered for days are no more.</summary>
    internal JsonTree Renew(Player player)
    {
        var friends = new JsonTree();
        var asks = new JsonTree();
        var asked = new JsonTree();
        var today = Today(player);
        foreach (var id in Book(player, "friends").GetKeys())
        {
            var lord = Neighbours.Get(id);
            var friend = Book(player, "friends").GetSubJsonTree(id)!;
            var card = Describe(lord);
            card.Merge(JsonTree.Create("online", Group<Visits>().IsHere(lord) ? 1 : 0,
                "last_login_time", Group<Visits>().LastSeen(lord),
                "intimacy", friend.GetInt("close"), "canSend", CanSend(friend) ? 1 : 0,
                "canGet", HasGift(id, friend) ? IsWaiting : friend.GetInt64("got") == Server.Clock.NextMidnight ? IsTaken : IsToCome));
            friends[lord.Key] = card;
        }
        foreach (var (book, shown) in (ReadOnlySpan<(string, JsonTree)>)[("asks", asks), ("asked", asked)])
            foreach (var id in Book(player, book).GetKeys())
            {
                var (lord, time) = (Neighbours.Get(id), Book(player, book).GetInt64(id));
                if (time + AskLasts <= Now)
                    Book(player, book).Remove(id);
                else
                    shown[lord.Key] = book == "asked" ? time : Describe(lord, time);
            }
        return (player.State[List] = JsonTree.Create("friendList", friends, "applyList", asks, "applyLog", asked,
            "sendCount", today.GetInt("sent"), "getCount", Math.Min(today.GetInt("got"), Rules.GetInt("love_got")))) as JsonTree ?? new();
    }

    static JsonTree Describe(Player lord, long applied = 0) => JsonTree.Create(
        "uidk", lord.Key, "name", lord.Name, "head", lord.State.GetString("lord.head"), "p_head", lord.State.GetInt("lord.p_head"),
        "headBox", lord.State.GetString("lord.headBox"), "lordShow", lord.State.GetString("lord.lordShow"),
        "lord_sword", lord.State.GetInt64("lord.sword"), "kill_num", lord.State.GetInt64("lord.kill_num"), "applyTime", applied);

    /// <summary>Tells a player's client what has happened between him and another lord.</summary>
    void Tell(Player player, Player about, FriendNews news) =>
        player.Push(ZemMsgNo.ACK_ADD_FRIEND_INFO, JsonTree.Create("uidk", about.Key, "type", $"{(int)news}",
            "json", (player.State.GetSubJsonTree($"{List}.{List}.{about.Key}") ?? Describe(about, Now)).ToString()));
}
