namespace Crownmere.Server;

/// <summary>
/// A time in which another game is recommended. There is no such game here, so it is imagined: whoever has followed the link plays it
/// from then on, and grows there day by day.
/// </summary>
/// <param name="key">Its row in the calendar.</param>
/// <param name="number">The first time or the second.</param>
public abstract class PartnerEvent(GameServer server, string key, int number) : TimedEvent(server, key)
{
    const string Joined = "joined", Taken = "reward";
    const int FirstLevel = 3, LevelsADay = 3;

    internal int Period => number;

    /// <summary>When it is, and what the player has had of it.</summary>
    internal JsonTree View(Player player)
    {
        var (round, book) = (Calendar.RoundOf(player, Key), BookOf(player));
        return JsonTree.Create("s_t", round?.Start ?? 0, "e_t", round?.End ?? 0,
            "click", book?.ContainsKey(Joined) == true ? 1 : 0, Taken, book?.GetSubJsonTree(Taken)?.Clone() ?? new());
    }

    /// <summary>How far the player has come in the other game; empty when he doesn't play it.</summary>
    internal JsonTree Friend(Player player)
    {
        if (BookOf(player) is not { } book || !book.ContainsKey(Joined))
            return new();
        var days = (Math.Min(Now, book.GetInt64(PlayEnd)) - book.GetInt64(Joined)) / Span.Day;
        return JsonTree.Create("user", JsonTree.Create("b_lv", FirstLevel + LevelsADay * days, "vip", 1 + days));
    }

    /// <summary>The player follows the link. The first time brings a gift.</summary>
    internal JsonTree? Follow(Player player)
    {
        var book = TakeBook(player, isPlay: true);
        if (book.ContainsKey(Joined))
            return new();
        book[Joined] = Now;
        return JsonTree.Create("syncItem", player.Receive(Rules.GetSubJsonTree("ops_click_reward")));
    }

    /// <param name="type">1 for levels, 2 for VIP levels.</param>
    internal List<JsonTree> Take(Player player, string type, string id)
    {
        var book = TakeBook(player);
        var row = Server.Tables.Row($"ops_reward_{number}", type).GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);
        Ladder.Take(JsonTree.Create(id, row["lv"]), Part(Part(book, Taken), type), id, LevelOf(player, type));
        return player.Receive(row.GetSubJsonTree("reward"));
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        var left = new JsonTree();
        foreach (var (type, rows) in Server.Tables[$"ops_reward_{number}"].Rows)
            foreach (var (id, row) in rows.Rows)
                if (row.GetInt64("lv") <= LevelOf(player, type) && Part(Part(book, Taken), type).GetInt(id) != 1)
                    left.AddNumberic(row.GetTree("reward"));
        Mail.SendGoods(player, "partner_left", left);
    }

    /// <summary>The player's level in the other game, or his VIP level there; -1 when he doesn't play it.</summary>
    long LevelOf(Player player, string type) =>
        Friend(player).GetInt64(type switch { "1" => "user.b_lv", "2" => "user.vip", _ => "" }, -1);
}

/// <summary>The first time.</summary>
public sealed class FirstPartnerEvent(GameServer server) : PartnerEvent(server, "JOINT_OPS1", 1);

/// <summary>The second time.</summary>
public sealed class SecondPartnerEvent(GameServer server) : PartnerEvent(server, "JOINT_OPS2", 2);

/// <summary>What players of another game get.</summary>
[Answers("ActivityAction")]
public sealed class PartnerActions(GameServer server) : ActionGroup(server)
{
    public override void Greet(Player player, JsonTree info) => info["jointOperationView"] = View(player);

    public JsonTree? getJointOperationView(Player player, JsonTree request) => JsonTree.Create("act_info", View(player));

    public JsonTree? getJointOperationLink(Player player, JsonTree request) => Find(request, "link").Follow(player);

    public JsonTree? getJointOperationReward(Player player, JsonTree request)
    {
        var gains = Find(request, "period").Take(player, request.Id("type"), request.Id("index"));
        return JsonTree.Create("act_info", View(player), "syncItem", gains);
    }

    IEnumerable<PartnerEvent> Periods => Server.Actions.Groups.OfType<PartnerEvent>();

    PartnerEvent Find(JsonTree request, string name) =>
        Periods.FirstOrDefault(period => period.Period == request.Number(name)) ?? throw new Refusal(Refusal.BadRequest);

    JsonTree View(Player player)
    {
        var view = JsonTree.Create("url", Rules.GetString("ops_url"));
        var friends = new JsonTree();
        foreach (var period in Periods)
            (view[$"act_period_{period.Period}"], friends[$"{period.Period}"]) = (period.View(player), period.Friend(player));
        view["other_user"] = friends;
        return view;
    }
}
