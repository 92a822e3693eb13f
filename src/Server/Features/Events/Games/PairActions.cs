namespace Crownmere.Server;

/// <summary>
/// Pairs, a part of the season's theme: twelve cards, each reward twice, and fewer turns than cards. A pair brings its reward.
/// </summary>
[Answers("PairMatchAction")]
public sealed class PairActions(GameServer server) : ActionGroup(server), IThemePart
{
    const string Status = "status", Rival = "target", Cards = "cards", Opened = "hasOpenIndex", LastGame = "last_time";

    // The values of a game's "status".
    const int Choosing = 0, Ready = 1, Playing = 2, Over = 3;

    const string Number = "29";

    string IThemePart.Type => Number;

    int Turns => Server.Tables["tolvar_rule"].GetInt("pair_turns");

    void IThemePart.Describe(Player player, JsonTree book, JsonTree part) => part["view"] = View(book);

    public JsonTree? view(Player player, JsonTree request) => View(Group<ThemeActions>().ViewPart(player, Number));

    public JsonTree? selectChallenger(Player player, JsonTree request)
    {
        var (book, rival) = (TakeIn(player, Choosing, Ready), request.Id("targetObj"));
        Server.Tables.Row("pair_rival", rival);
        (book[Rival], book[Status]) = (rival, Ready);
        return View(book);
    }

    /// <summary>Deals. The first game of a day is free.</summary>
    public JsonTree? start(Player player, JsonTree request)
    {
        var book = TakeIn(player, Ready);
        var changes = new List<JsonTree>();
        if (!IsFree(book))
        {
            player.PayDiamonds(Server.Tables["tolvar_rule"].GetInt("pair_price"));
            changes.Add(player.Change("D", 0));
        }
        var rewards = Server.Tables["pair_rival"].GetSubJsonTree(book.GetString(Rival) + ".rewards")!.GetKeys();
        var cards = rewards.Concat(rewards).Select(int.Parse).ToArray();
        Server.Chance.Shuffle(cards);
        book[Cards] = cards.ToList();
        book[Opened] = new List<int>();
        book[Status] = Playing;
        book[LastGame] = Now;
        var view = View(book);
        view["syncItem"] = changes;
        return view;
    }

    public JsonTree? openCard(Player player, JsonTree request)
    {
        var (book, index) = (TakeIn(player, Playing), request.Number("index"));
        var (cards, opened) = (book.GetIntList(Cards), book.GetIntList(Opened));
        if (index >= cards.Count || opened.Contains(index))
            throw new Refusal(Refusal.BadRequest);
        var isPair = opened.Exists(other => cards[other] == cards[index]);
        opened.Add(index);
        (book[Opened], book[Status]) = (opened, opened.Count < Turns ? Playing : Over);
        var view = View(book);
        view["syncItem"] = player.Receive(isPair
            ? Server.Tables["pair_rival"].GetSubJsonTree($"{book.GetString(Rival)}.rewards.{cards[index]}") : null);
        return view;
    }

    /// <summary>Clears the table for another game.</summary>
    public JsonTree? reset(Player player, JsonTree request)
    {
        var book = TakeIn(player, Choosing, Ready, Over);
        book[Status] = Choosing;
        return View(book);
    }

    JsonTree TakeIn(Player player, params ReadOnlySpan<int> states)
    {
        var book = Group<ThemeActions>().TakePart(player, Number);
        return states.Contains(book.GetInt(Status)) ? book : throw new Refusal(Refusal.BadRequest);
    }

    bool IsFree(JsonTree book) => Server.Clock.DayOf(book.GetInt64(LastGame)) != Server.Clock.DayOf(Now);

    /// <summary>Cards that lie face down stay a secret.</summary>
    JsonTree View(JsonTree book)
    {
        var (state, opened) = (book.GetInt(Status), book.GetIntList(Opened));
        var isDealt = state is Playing or Over;
        var cards = isDealt ? book.GetIntList(Cards) : [];
        return JsonTree.Create(Status, state, Rival, book.GetString(Rival), "free", IsFree(book) ? 1 : 0,
            "left", isDealt ? Turns - opened.Count : 0,
            "show", cards.Select((card, i) => opened.Contains(i) ? card : 0).ToList(), Opened, isDealt ? opened : []);
    }
}
