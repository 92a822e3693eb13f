namespace Crownmere.Server;

/// <remarks>Cards go from lord to lord: as gifts to friends, and to those who ask for one in the chat.</remarks>
public sealed partial class HeroFighterActions : ILife
{
    const string Log = "log", Wishes = "card_wishes", Sent = "s", Got = "r";
    const int LogLength = 40;

    /// <summary>
    /// How many cards the lords of the server give a player in a day, as the rules tell him, up to how many stars they have them all, and how
    /// much rarer each star more makes one. Whoever asks for all of the best gets about one while the event lasts.
    /// </summary>
    const int MostHelp = 2, Common = 2, Rarer = 3;

    const string Helped = "helped";

    /// <summary>How a gift ends.</summary>
    const int Given = 1, NotEnough = 2, TooLate = 3;

    /// <summary>When a lord of the server answers a wish, and when the next one has one, in seconds.</summary>
    const int AnswerSoonest = 60, AnswerLatest = 300, WishSoonest = 2 * Span.Minute, WishLatest = 10 * Span.Minute;

    /// <summary>So long nobody else asks for a card.</summary>
    const int BetweenWishes = 20 * Span.Minute;

    int ILife.Pause(Player player) => Server.Chance.Next(WishSoonest, WishLatest);

    /// <summary>Somebody asks for a card, unless the last wish still stands in the chat.</summary>
    void ILife.Act(Player player)
    {
        if (PlayOf(player) is not null && !Group<ChatActions>().Heard(player, ChatActions.Kingdom).Exists(line =>
            line.GetString("card.chatType") == ChatCard.HeroWish && line.GetInt64("time") / 1000 + BetweenWishes > Now))
            AskFor(player, AnyCard());
    }

    /// <summary>Gives a card to a friend (0), or to a lord who has asked for it (1). The player always keeps one himself.</summary>
    public JsonTree? sendHeroFighter(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var card = request.Id("id");
        var isAnswer = request.Number("act", 0, 1) == 1;
        var other = Server.Players.ByKey(PlayerKey.Unmask(request.Text("fuidk")));
        if (other is null || other.Id == player.Id || !Server.Tables[Odds].ContainsKey(card)
            || !isAnswer && !Group<FriendActions>().Of(player).Exists(friend => friend.Id == other.Id))
            throw new Refusal(Refusal.BadRequest);
        var state = Part(book, Cards).GetInt(card) < CardRules.Spare ? NotEnough
            : isAnswer && other.Notes.GetInt($"{Wishes}.{card}") == 0 ? TooLate : Given;
        if (state == Given)
        {
            Add(book, card, -1);
            Remember(book, Sent, card, other);
            if (!Receive(Server.Players.Take(other), player, card))
                throw new Refusal("fighter_no_book");
            Note(player, book, Gift, 1);
        }
        return JsonTree.Create("state", state, Cards, Part(book, Cards), "syncItem", new List<JsonTree>());
    }

    /// <summary>The cards that the player has given and got, the latest first.</summary>
    public JsonTree? heroFighterLog(Player player, JsonTree request) =>
        JsonTree.Create("list", TakeBook(player).GetSubJsonTreeList(Log).Select(entry =>
        {
            var lord = Neighbours.Get(entry.GetString("lord"));
            var row = Group<ArmyReports>().Describe(lord);
            row.Merge(entry);
            (row["uid"], row["gSName"]) = (lord.Key, row["g_shortname"]);
            return row;
        }).Reverse().ToList());

    [Command(": a lord asks for a card in the chat")]
    public void cardwish(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            if (PlayOf(player) is { } book)
                AskFor(player, Part(book, Cards).GetKeys().Find(card => Part(book, Cards).GetInt(card) >= CardRules.Spare) ?? AnyCard());
    }

    /// <summary>What the chat shows when a player asks for a card. Somebody may have one to spare.</summary>
    internal JsonTree Wish(Player player, JsonTree card)
    {
        var id = card.Id("id");
        if (PlayOf(player) is null || !Server.Tables[Odds].ContainsKey(id))
            throw new Refusal(Refusal.BadRequest);
        Server.Agenda.Add(Now + Server.Chance.Next(AnswerSoonest, AnswerLatest), Answer, JsonTree.Create("uid", player.Id, "id", id));
        return CardOf(player, id, PlayerText.Clean(card.Text("titleKey")));
    }

    internal void Answer(JsonTree about)
    {
        var (player, card) = (Server.Players.Take(about.GetString("uid")), about.GetString("id"));
        if (player.Notes.GetInt($"{Wishes}.{card}") == 0 || PlayOf(player) is not { } book
            || Part(book, Today).GetInt(Helped) >= MostHelp || !HasSpare(card))
            return;
        Part(book, Today).AddInt(Helped, 1);
        Receive(player, Server.Chance.Pick(Neighbours.Around(player)), card);
    }

    /// <summary>
    /// Whether a lord of the server can spare a card today. Cards with many stars are rare, and to ask again doesn't bring any more.
    /// </summary>
    bool HasSpare(string card) => Server.Realm.LuckOf(Server.Clock.NextMidnight / Span.Hour * 100 + int.Parse(card))
        .Next((int)Math.Pow(Rarer, Math.Max(0, Server.Tables[Odds].GetInt(card + ".star") - Common))) == 0;

    static JsonTree CardOf(Player lord, string id, string title)
    {
        lord.Notes.SetInt($"{Wishes}.{id}", 1);
        return JsonTree.Create("chatType", ChatCard.HeroWish, "type", CardRules.Wish, "id", id, "uidk", lord.Key, "titleKey", title);
    }

    string AnyCard() => Server.Chance.Pick(Server.Tables[Odds].GetKeys());

    /// <summary>A lord of the player's kingdom wishes for a card.</summary>
    void AskFor(Player player, string card)
    {
        var lord = Server.Players.Take(Server.Chance.Pick(Neighbours.Around(player)));
        Group<ChatActions>().Say(lord, ChatActions.Kingdom, "", CardOf(lord, card, ""));
    }

    /// <summary>A lord gets a card. Those of the server keep no book of them.</summary>
    /// <returns>False for a player who takes no part in the event.</returns>
    bool Receive(Player to, Player from, string card)
    {
        to.Notes.GetSubJsonTree(Wishes)?.Remove(card);
        if (!to.HasAccount || PlayOf(to) is not { } book)
            return !to.HasAccount;
        Add(book, card, 1);
        Remember(book, Got, card, from);
        to.Tell($"{Place}.{Cards}", JsonTree.Create(card, Part(book, Cards)[card]));
        return true;
    }

    void Remember(JsonTree book, string type, string card, Player other) =>
        book[Log] = book.GetSubJsonTreeList(Log).TakeLast(LogLength - 1)
            .Append(JsonTree.Create("card_type", type, "card_id", card, "card_time", Now, "lord", other.Id)).ToList();
}
