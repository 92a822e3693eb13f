namespace Crownmere.Server;

/// <remarks>
/// What the player does for the festival, and what it sells: tasks, the pass, treats found by the way, the market, packs and gifts.
/// </remarks>
public sealed partial class FestivalActions
{
    const string Packs = "packs", Traded = "traded", Found = "found", Tiers = "tiers", Claims = "claims", Counted = "counted";
    const string Token = "festival_token", Offer = "festival_gift", Feeding = "2", Shots = "7", Daily = "1";

    /// <summary>What the tasks count: deeds, and what is done in the festival itself.</summary>
    static readonly string[] s_types = [Feeding, .. DeedNumbers.Festival.All.Select(static type => $"{type}"), Shots];

    /// <summary>The packs that open the better rewards of the pass. The client knows their numbers.</summary>
    static readonly string[] s_passes = ["48204", "48205"];

    /// <summary>The rewards of a tier; what was taken of them is a bit for each.</summary>
    static readonly string[] s_tracks = ["common_reward", "premium_reward", "best_reward"];

    /// <summary>What the client calls each sum of such bits.</summary>
    static readonly int[] s_states = [0, 1, 0, 2, 0, 3, 0, 4];

    JsonTree PackRows => Server.Tables["payment_pc_h5"];

    /// <summary>Collects all finished tasks, the daily ones (1) or those of the whole festival (2).</summary>
    public JsonTree? getDailyTaskReward(Player player, JsonTree request)
    {
        var (book, isDaily) = (TakePart(player, Everyday), request.Id("type") == Daily);
        var gains = Receive(player, TakeTasks(book, isDaily));
        return JsonTree.Create(Everyday, TasksOf(book), "syncItem", gains);
    }

    /// <summary>Collects what all tiers of the pass have for the player.</summary>
    public JsonTree? easterSpecialSellReward(Player player, JsonTree request)
    {
        var book = TakePart(player, Pass);
        var gains = Receive(player, TakeTiers(player, book));
        return JsonTree.Create("get", TiersOf(book), "syncItem", gains);
    }

    public JsonTree? easterExchangeShop(Player player, JsonTree request)
    {
        var book = TakePart(player, Market);
        var id = request.Id("index");
        var count = request.Count("num");
        var goods = ThemeOf(book).GetSubJsonTree("market")!;
        var good = goods.GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        var changes = Group<Exchange>().Trade(player, JsonTree.Create(CoinOf(book), good["point"]),
            JsonTree.Create(good.GetString("item"), good["num"]), Part(book, Traded), id, count, good.GetInt64("limit"));
        return JsonTree.Create("buy", All(goods.Keys, Part(book, Traded)), "syncItem", changes);
    }

    /// <summary>Gives the gift of the day.</summary>
    public JsonTree? freePackageReward(Player player, JsonTree request)
    {
        var (book, today) = (TakePart(player, DailyGift, isPlay: true), Server.Clock.DayOf(Now));
        if (Server.Clock.DayOf(book.GetInt64(DailyGift)) == today)
            throw new Refusal(Refusal.BadRequest);
        book[DailyGift] = Now;
        var day = (today - Server.Clock.DayOf(RoundOf(player)!.Start)) / Span.Day + 1;
        var gift = Server.Tables["festival_daily_reward"].GetSubJsonTree($"{day}.reward");
        return JsonTree.Create(DailyGift, Now, "syncItem", player.Receive(gift));
    }

    /// <summary>The player has shot at the cup's goal.</summary>
    internal void CountShot(Player player) => Progress(player, TakeBook(player), Shots, 1);

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row)
    {
        var part = row.GetString("type") switch { Token => Pass, Offer => Offers, _ => "" };
        if (part == "")
            return null;
        if (PlayOf(player) is not { } book || !Has(book, part))
            return "activity_alreadyEnd";
        return Part(book, Packs).GetInt(pack) >= (part == Pass ? 1 : row.GetInt("limit")) ? "pack_sold_out" : null;
    }

    /// <summary>Treats and coins are good as long as the festival is there, however many the player has bought.</summary>
    bool ISellPacks.IsVoid(Player player, string pack, JsonTree row) => row.GetString("type") switch
    {
        Token => BookOf(player) is not { } book || Part(book, Packs).GetInt(pack) > 0,
        Offer => BookOf(player) is null,
        _ => false,
    };

    static List<JsonTree> Receive(Player player, JsonTree reward) => reward.Count > 0 ? player.Receive(reward)
        : throw new Refusal(Refusal.BadRequest);

    void Progress(Player player, JsonTree book, string type, long count)
    {
        if (!Has(book, Everyday))
            return;
        var news = JsonTree.Create("daily_task", JsonTree.Create(type, Part(Part(book, Today), Counted).AddInt64(type, count)));
        if (Has(book, Targets))
            news["activity_task"] = JsonTree.Create(type, Part(book, Counted).AddInt64(type, count));
        player.Tell($"{View}.{Everyday}", news);
    }

    JsonTree TasksOf(JsonTree book)
    {
        var today = Part(book, Today);
        return JsonTree.Create(
            "daily_task", All(s_types, Part(today, Counted)),
                "daily_reward", All(Server.Tables["festival_task_daily"].Keys, Part(today, Claims)),
            "activity_task", All(s_types, Part(book, Counted)),
                "activity_reward", All(Server.Tables["festival_task_target"].Keys, Part(book, Claims)));
    }

    /// <summary>Takes the rewards of all that is done, each as often as the player's pass says.</summary>
    JsonTree TakeTasks(JsonTree book, bool isDaily)
    {
        var place = isDaily ? Part(book, Today) : book;
        var table = Server.Tables[isDaily ? "festival_task_daily" : "festival_task_target"];
        var rewards = new JsonTree();
        var most = s_passes.Where(pass => Part(book, Packs).ContainsKey(pass)).Select(pass => PackRows.GetInt(pass + ".t_rwd_multiple", 1))
            .Append(1).Max();
        foreach (var (id, row) in table.Rows)
        {
            if (Part(place, Counted).GetInt64(row.GetString("type")) < row.GetInt64("target"))
                continue;
            for (; Part(place, Claims).GetInt(id) < most; Part(place, Claims).AddInt(id, 1))
                rewards.AddNumberic(row.GetSubJsonTree("reward")!);
        }
        return rewards;
    }

    /// <summary>Which passes the player has: 1 for the first, 2 for the second, 3 for both.</summary>
    static int PassesOf(JsonTree book) => s_passes.Index().Sum(pass => Part(book, Packs).ContainsKey(pass.Item) ? 1 << pass.Index : 0);

    JsonTree TiersOf(JsonTree book)
    {
        var states = All(Server.Tables[Token].Keys, Part(book, Tiers));
        foreach (var tier in states.GetKeys())
            states[tier] = s_states[states.GetInt(tier)];
        return states;
    }

    JsonTree TakeTiers(Player player, JsonTree book)
    {
        var (open, rewards) = (1 + 2 * PassesOf(book), new JsonTree());
        foreach (var (tier, row) in Server.Tables[Token].Rows)
        {
            var taken = Part(book, Tiers).GetInt(tier);
            if (!Has(book, Pass) || row.GetInt64("target") > player.Count(ItemIds.FeastPoint))
                continue;
            foreach (var (bit, track) in s_tracks.Index())
                if ((open & ~taken & 1 << bit) != 0)
                    rewards.AddNumberic(row.GetSubJsonTree(track)!);
            Part(book, Tiers)[tier] = open | taken;
        }
        return rewards;
    }

    void CountPack(JsonTree book, string pack)
    {
        if (PackRows.GetString(pack + ".type") is Token or Offer)
            Part(book, Packs).AddInt(pack, 1);
    }

    /// <summary>The packs of this festival, with how often the player may still buy each.</summary>
    JsonTree PacksLeft(JsonTree book)
    {
        var left = new JsonTree();
        foreach (var (pack, row) in PackRows.Rows.Where(static pack => pack.Row.GetString("type") == Offer))
            left[pack] = Math.Max(0, row.GetInt("limit") - Part(book, Packs).GetInt(pack));
        return left;
    }

    /// <summary>Some deeds bring treats for the dragon, up to a number each day.</summary>
    void Find(Player player, JsonTree book, Deed deed)
    {
        if (PlayOf(player) is null || !Has(book, Hunt)
            || Server.Tables[Hunt].Values.OfType<JsonTree>().FirstOrDefault(way => way.GetInt("deed") == (int)deed) is not { } way)
            return;
        var (today, most) = (Part(book, Today), ThemeOf(book).GetInt("finds"));
        var treats = Math.Min(way.GetInt("num"), most - today.GetInt(Found));
        if (treats < 1)
            return;
        player.Change(TreatOf(book), treats);
        player.Tell($"{View}.{Hunt}", JsonTree.Create("max_egg", today.AddInt(Found, treats)));
    }
}
