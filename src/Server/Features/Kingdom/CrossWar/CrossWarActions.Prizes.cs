namespace Crownmere.Server;

/// <remarks>What the war brings: coins and prizes when the fighting is over, and a store that takes the coins.</remarks>
public sealed partial class CrossWarActions
{
    const string Store = "cross_war_store", Bought = "store", Paid = "paid";

    const string Personal = "personal", Union = "union";

    const int Section = 1, VeteranCoins = 1800;

    /// <summary>The war has just begun, and he has coins of the last one.</summary>
    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        if (Now < OpenTime)
            Calendar.Advance(Key, OpenTime - Now);
        player.Change(ItemIds.WarCoin, VeteranCoins);
    }

    public JsonTree? storeView(Player player, JsonTree request) => JsonTree.Create("config", Server.Tables[Store].Clone(),
        "honor_store", BookOf(player) is { } book ? Part(book, Bought).Clone() : new JsonTree(),
        "honor_pack_num", PackActions.Left(player, PackIds.WarCoins, Server.Tables["payment_pc_h5"]));

    public JsonTree? storeBuy(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("id"));
        if (Now < OpenTime)
            throw new Refusal("world_boss_1002");
        var changes = Group<Exchange>().Buy(player, ItemIds.WarCoin, Server.Tables.Row(Store, id), Part(book, Bought),
            id, request.Count("num"));
        return JsonTree.Create("honor_store", Part(book, Bought).Clone(), "syncItem", changes);
    }

    /// <summary>Whoever hasn't come since the end of the fighting gets his prizes now.</summary>
    protected override void EndRound(Player player, JsonTree book) => PayPrizes(player, book);

    /// <summary>All who fought are rewarded, the winners better than the losers.</summary>
    void PayPrizes(Player player, JsonTree book)
    {
        if (book.GetInt(Paid) == 1)
            return;
        book[Paid] = 1;
        var (war, score) = (new Course(book.GetInt(Number), 1), book.GetInt64(Score));
        Conclude(war.Number);
        if (score < 1)
            return;
        Group<ChurchActions>().Thank(player, book.GetInt64(PlayEnd));
        var isWon = Winner(war) == MoveActions.HomeOf(player);
        var prizes = Server.Tables["cross_war_reward"].GetSubJsonTree(isWon ? "1" : "2")!.Clone();
        AddAims(Personal, score);
        AddAims(Union, PointsOfAllies(player, war));
        foreach (var lover in prizes.GetKeys().FindAll(IsLover))
        {
            prizes.Remove(lover);
            Group<LoverActions>().Join(player, lover);
        }
        Mail.Send(player, isWon ? "war_won" : "war_lost", prizes, score);

        if (AwardOf("war_place", Group<Contest>().RankLords(Lords, lord => PointsOf(lord, war)),
            row => row.GetString("uid") == player.Key) is { } award)
            Mail.Send(player, award.Letter);
        Alliances.Pay(player, PrizeOf(book));

        void AddAims(string kind, long points)
        {
            var aims = WarPrizes.Of(Server.Tables["cross_task_reward"], Section, kind)!.GetSubJsonTree("target")!;
            foreach (var aim in aims.GetKeys().Where(aim => points >= aims.GetInt64(aim)))
                prizes.AddNumberic(PrizeOf(player, kind, (isWon ? "reward_" : "fail_reward_") + aim) ?? new());
        }
    }

    IEnumerable<SharedPrize> ISharedByAllies.PrizesOf(Player player) =>
        BookOf(player) is { } book && book.GetInt(Paid) == 0 && book.GetInt64(Score) > 0 ? [PrizeOf(book)] : [];

    /// <summary>What the place of his alliance brings a player who has fought.</summary>
    SharedPrize PrizeOf(JsonTree book) => new("war_alliance_place", book.GetInt64(PlayStart), book.GetInt64(PlayEnd), alliance =>
    {
        var war = book.GetInt(Number) == War.Number ? Present : new(book.GetInt(Number), 1);
        return AwardOf("war_alliance_place", Group<Contest>().RankAlliances(other => PointsOf(other, war)),
            row => row.GetString("gid") == alliance.Id);
    });

    /// <summary>What a place in a ranking of the war brings, the same as all read there. Who has no points comes last.</summary>
    Award? AwardOf(string letter, List<JsonTree> ranking, Predicate<JsonTree> isOwn)
    {
        var (place, prize) = (ranking.TakeWhile(row => !isOwn(row)).Count() + 1, new JsonTree());
        foreach (var list in Server.Tables["cross_task_rank"].Values.OfType<JsonTree>())
            prize.AddNumberic(Contest.PrizeOf(list, place) ?? new());
        return prize.Count > 0 ? new(-place, MailActions.Letter(letter, prize, $"{place}")) : null;
    }

    JsonTree? PrizeOf(Player player, string kind, string prize) => WarPrizes.Of(Server.Tables["cross_task_reward"], Section, kind, prize,
        item => IsLover(item) && LoverActions.IsWon(player, item));

    bool IsLover(string item) => Server.Tables["girls"].ContainsKey(item);
}
