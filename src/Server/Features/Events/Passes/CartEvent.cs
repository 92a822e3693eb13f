namespace Crownmere.Server;

/// <summary>What sets the carts of one land apart from those of another.</summary>
/// <param name="View">Where the client keeps the event.</param>
/// <param name="Rewards">The table of what full carts bring.</param>
/// <param name="Tasks">That of the tasks that bring food.</param>
/// <param name="Pack">The pack that is the pass.</param>
public sealed record CartKind(string View, string Rewards, string Tasks, string Pack);

/// <summary>
/// The members of an alliance load a cart with food. The fuller it is, the more each of them gets, and whoever has the pass gets it twice.
/// </summary>
public abstract class CartEvent(GameServer server, string key, CartKind kind) : ShownEvent(server, key, kind.View), ISellPacks, ISharedByAllies
{
    /// <summary>How full the cart was when somebody left it.</summary>
    const string Parted = "parted";

    const string Food = "score", Card = "card", Taken = "reward", Tasks = "task", Done = "val", Fetched = "num";
    const int MostFood = 900;

    static readonly (int Bit, string Column)[] s_halves = [(PassRules.Free, "free_reward"), (PassRules.Paid, "reward")];

    const string Plan = "1";

    JsonTree Steps => Server.Tables[kind.Rewards].GetSubJsonTree(Plan)!;

    public override void MakeVeteran(Player player)
    {
        Calendar.BringOthersFirst(Key);
        Settle(player);
        if (BookOf(player) is { } book)
            book[Food] = MostFood;
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        // A payment may come in late.
        if (deed == Deed.Purchase && what == kind.Pack && BookOf(player) is { } bought)
        {
            bought[Card] = 1;
            player.Tell(kind.View, JsonTree.Create(Card, 1));
        }
        if (PlayOf(player) is not { } book)
            return;
        var rows = Server.Tables[kind.Tasks];
        var counted = rows.GetKeys().FindAll(id => rows.GetInt(id + ".deed") == (int)deed);
        foreach (var id in counted)
            Part(Part(Part(book, Today), Tasks), id).AddInt64(Done, count);
        if (counted.Count > 0)
            player.Tell(kind.View, JsonTree.Create(Tasks, Part(Part(book, Today), Tasks)));
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) => pack != kind.Pack ? null
        : PlayOf(player) is not { } book ? "msg_event_end"
        : book.GetInt(Card) > 0 ? "pack_sold_out" : null;

    internal override JsonTree View(Player player)
    {
        var (book, round) = (TakeBook(player), RoundOf(player)!);
        var view = Loaded(player, book);
        // The client lets players in until the last second, and with it.
        view["set"] = JsonTree.Create("start_time", round.Start, "end_time", round.End, "prize_time", round.Gone - 1);
        view[Taken] = Part(book, Taken);
        return view;
    }

    /// <summary>Takes what a step has for the player.</summary>
    /// <param name="type">1 for what all get, 2 for what the pass adds, 3 for everything that waits.</param>
    internal JsonTree Take(Player player, string step, int type)
    {
        var (book, isAll) = (TakeBook(player), type == (PassRules.Free | PassRules.Paid));
        var reward = TakeOut(book, FoodOf(player, book), isAll ? Steps.GetKeys() : [step], type);
        if (reward.Count == 0)
            throw new Refusal(Refusal.BadRequest);
        return JsonTree.Create(Taken, book[Taken], "syncItem", player.Receive(reward));
    }

    /// <summary>Loads the food of a finished task into the cart, or that of all.</summary>
    internal JsonTree Load(Player player, string id)
    {
        var book = TakeBook(player, isPlay: true);
        if (LoadFood(book, id) == 0)
            throw new Refusal(Refusal.BadRequest);
        if (Alliances.Of(player) is { } alliance)
            Group<AllianceNews>().TellPages(alliance, player);
        return Loaded(player, book);
    }

    /// <summary>There is one plan of rewards so far, which all have.</summary>
    internal JsonTree? Choose(Player player, string plan)
    {
        TakeBook(player);
        return plan == Plan ? null : throw new Refusal(Refusal.BadRequest);
    }

    internal JsonTree Rank(Player player)
    {
        var (book, ranking) = (TakeBook(player), Ranking(player));
        foreach (var row in ranking)
            (row["num"], row["uid"]) = (row.GetString("score"), PlayerKey.Mask(row.GetString("uid")));
        return JsonTree.Create("rank_list", ranking, "my_rank", PlaceOf(player), "my_num", book.GetString(Food, "0"));
    }

    /// <summary>Food that a task has brought counts, also when the player hasn't loaded it himself.</summary>
    protected override void EndDay(Player player, JsonTree book, long end) => LoadFood(book, RewardState.All);

    protected override void EndRound(Player player, JsonTree book)
    {
        var food = Mates(player).Sum(lord => lord == player ? book.GetInt64(Food) : FoodOf(lord, book.GetInt(Number), 1));
        var left = TakeOut(book, Math.Max(food, book.GetInt64(Parted)), Steps.GetKeys(),
            book.GetInt(Card) > 0 ? PassRules.Free | PassRules.Paid : PassRules.Free);
        Mail.SendGoods(player, "cart_left", left);
    }

    void ISharedByAllies.Keep(Player member, Alliance alliance)
    {
        if (BookOf(member) is { } book && RoundOf(member) is not null)
            book[Parted] = FoodOf(member, book);
    }

    long LoadFood(JsonTree book, string id)
    {
        var (rows, food) = (Server.Tables[kind.Tasks], 0L);
        foreach (var task in rows.GetKeys().Where(task => id == RewardState.All || id == task))
        {
            var done = Part(Part(Part(book, Today), Tasks), task);
            if (done.GetInt(Fetched) > 0 || done.GetInt64(Done) < rows.GetInt64(task + ".condition"))
                continue;
            done[Fetched] = 1;
            food += rows.GetInt64(task + ".score");
        }
        book.AddInt64(Food, food);
        return food;
    }

    JsonTree Loaded(Player player, JsonTree book) => JsonTree.Create(
        Food, book.GetInt64(Food), "alliance_score", FoodOf(player, book), "rank", PlaceOf(player), Card, book.GetInt(Card),
        Tasks, Part(Part(book, Today), Tasks));

    /// <summary>Marks what is taken out of some steps and gives it, as far as the cart is full.</summary>
    JsonTree TakeOut(JsonTree book, long food, IEnumerable<string> steps, int type)
    {
        var (taken, reward) = (Part(book, Taken), new JsonTree());
        foreach (var step in steps.Where(step => Steps.ContainsKey(step) && Steps.GetInt64(step + ".need_score") <= food))
            foreach (var (bit, column) in s_halves)
                if ((type & bit) != 0 && (taken.GetInt(step) & bit) == 0 && (bit == PassRules.Free || book.GetInt(Card) > 0))
                {
                    taken[step] = taken.GetInt(step) | bit;
                    reward.AddNumberic(Steps.GetTree($"{step}.{column}"));
                }
        return reward;
    }

    /// <summary>All who load the same cart: the player's alliance, or he alone.</summary>
    List<Player> Mates(Player player) => Alliances.Of(player) is { } own ? Alliances.Members(own) : [player];

    long FoodOf(Player player, JsonTree book)
    {
        var round = RoundOf(player)!;
        var length = Math.Min(1, (Now - round.Start) / (double)(round.End - round.Start));
        return Math.Max(book.GetInt64(Parted), Mates(player).Sum(lord => FoodOf(lord, book.GetInt(Number), length)));
    }

    /// <summary>What a lord has loaded. That of the server's lords follows from luck and time.</summary>
    long FoodOf(Player lord, int round, double length) => !lord.HasAccount ? Contest.ScoreOf(lord, MostFood, round, length)
        : BookOf(lord, round)?.GetInt64(Food) ?? 0;

    List<JsonTree> Ranking(Player player)
    {
        var round = RoundOf(player)!;
        var length = Math.Min(1, (Now - round.Start) / (double)(round.End - round.Start));
        var food = Mates(player).ToDictionary(static lord => lord, lord => FoodOf(lord, round.Number, length));
        return Group<Contest>().Rank(food.Keys.Where(lord => food[lord] > 0), lord => food[lord]);
    }

    int PlaceOf(Player player) => Ranking(player).FindIndex(row => row.GetString("uid") == player.Key) + 1;
}

/// <summary>The carts of a kingdom.</summary>
public sealed class Carts(GameServer server) : CartEvent(server, "CARRY", new("qTransportView", "carry_reward", "carry_everyday", "5400"));

/// <summary>What players do with their cart.</summary>
[Answers("TaskAction")]
public sealed class CartActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? qTransportView(Player player, JsonTree request) => Group<Carts>().View(player);

    public JsonTree? getQTransportReward(Player player, JsonTree request) =>
        Group<Carts>().Take(player, request.Id("index"), (int)request.Number("type", 1, 3));

    public JsonTree? getQTransportFood(Player player, JsonTree request) => Group<Carts>().Load(player, request.Id("id"));

    public JsonTree? setQTransportABType(Player player, JsonTree request) => Group<Carts>().Choose(player, request.Id("abtype"));

    public JsonTree? qTransportRank(Player player, JsonTree request) => Group<Carts>().Rank(player);
}
