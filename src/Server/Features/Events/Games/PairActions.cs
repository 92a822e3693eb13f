namespace Crownmere.Server;

/// <summary>
/// Pairs, a part of the season's theme: twelve cards, each reward twice, and fewer turns than cards. A pair brings its reward.
/// </summary>
[Answers("PairMatchAction")]
public sealed class PairActions(GameServer server) : ActionGroup(server), IThemePart
{
    const string Status = "status", Rival = "target", Cards = "cards", Opened = "hasOpenIndex", LastGame = "last_time";

    // The values of a game's "status".

    string IThemePart.Type => ThemePart.Pairs;

    int Turns => Rules.GetInt("pair_turns");

    void IThemePart.Describe(Player player, JsonTree book, JsonTree part) => part["view"] = View(book);

    /// <summary>A game that was begun is played to its end.</summary>
    JsonTree IThemePart.Left(JsonTree book)
    {
        var left = new JsonTree();
        if (book.GetInt(Status) != PairGame.Playing)
            return left;
        var closed = Enumerable.Range(0, book.GetIntList(Cards).Count).Except(book.GetIntList(Opened)).ToArray();
        Server.Chance.Shuffle(closed);
        foreach (var index in closed.TakeWhile(_ => book.GetInt(Status) == PairGame.Playing))
            left.AddNumberic(Turn(book, index));
        return left;
    }

    public JsonTree? view(Player player, JsonTree request) => View(Group<ThemeActions>().ViewPart(player, ThemePart.Pairs));

    public JsonTree? selectChallenger(Player player, JsonTree request)
    {
        var (book, rival) = (TakeIn(player, PairGame.Choosing, PairGame.Ready), request.Id("targetObj"));
        Server.Tables.Row("pair_rival", rival);
        (book[Rival], book[Status]) = (rival, PairGame.Ready);
        return View(book);
    }

    /// <summary>Deals. The first game of a day is free.</summary>
    public JsonTree? start(Player player, JsonTree request)
    {
        var book = TakeIn(player, PairGame.Ready);
        if (!IsFree(book))
            player.PayDiamonds(Rules.GetInt("pair_price"));
        var rewards = Server.Tables["pair_rival"].GetSubJsonTree(book.GetString(Rival) + ".rewards")!.GetKeys();
        var cards = rewards.Concat(rewards).Select(int.Parse).ToArray();
        Server.Chance.Shuffle(cards);
        book[Cards] = cards.ToList();
        book[Opened] = new List<int>();
        book[Status] = PairGame.Playing;
        book[LastGame] = Now;
        return View(book);
    }

    /// <summary>Turns a card. A game that was begun can be ended while only prizes wait, too.</summary>
    public JsonTree? openCard(Player player, JsonTree request)
    {
        var (book, index) = (Group<ThemeActions>().ViewPart(player, ThemePart.Pairs), request.Number("index"));
        if (book.GetInt(Status) != PairGame.Playing || index >= book.GetIntList(Cards).Count || book.GetIntList(Opened).Contains(index))
            throw new Refusal(Refusal.BadRequest);
        var gain = Turn(book, index);
        var view = View(book);
        view["syncItem"] = player.Receive(gain);
        return view;
    }

    /// <summary>Clears the table for another game.</summary>
    public JsonTree? reset(Player player, JsonTree request)
    {
        var book = TakeIn(player, PairGame.Choosing, PairGame.Ready, PairGame.Over);
        book[Status] = PairGame.Choosing;
        return View(book);
    }

    /// <summary>What a card brings: the reward of its pair, or nothing.</summary>
    JsonTree Turn(JsonTree book, int index)
    {
        var (cards, opened) = (book.GetIntList(Cards), book.GetIntList(Opened));
        var isPair = opened.Exists(other => cards[other] == cards[index]);
        opened.Add(index);
        (book[Opened], book[Status]) = (opened, opened.Count < Turns ? PairGame.Playing : PairGame.Over);
        return isPair ? Server.Tables["pair_rival"].GetTree($"{book.GetString(Rival)}.rewards.{cards[index]}") : new();
    }

    JsonTree TakeIn(Player player, params ReadOnlySpan<int> states)
    {
        var book = Group<ThemeActions>().TakePart(player, ThemePart.Pairs);
        return states.Contains(book.GetInt(Status)) ? book : throw new Refusal(Refusal.BadRequest);
    }

    bool IsFree(JsonTree book) => Server.Clock.DayOf(book.GetInt64(LastGame)) != Server.Clock.DayOf(Now);

    /// <summary>Cards that lie face down stay a secret.</summary>
    JsonTree View(JsonTree book)
    {
        var (state, opened) = (book.GetInt(Status), book.GetIntList(Opened));
        var isDealt = state is PairGame.Playing or PairGame.Over;
        var cards = isDealt ? book.GetIntList(Cards) : [];
        return JsonTree.Create(Status, state, Rival, book.GetString(Rival), "free", IsFree(book) ? 1 : 0,
            "left", isDealt ? Turns - opened.Count : 0,
            "show", cards.Select((card, i) => opened.Contains(i) ? card : 0).ToList(), Opened, isDealt ? opened : []);
    }
}
