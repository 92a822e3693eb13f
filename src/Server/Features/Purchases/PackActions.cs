using System.Globalization;

namespace Crownmere.Server;

/// <summary>Sells packs. However one was paid, it is credited here, from the server's own table.</summary>
[Answers("ShopAction")]
public sealed class PackActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The player can't have more of a pack.</summary>
    internal const string SoldOut = "pack_sold_out";

    const string NotOnSale = "pack_not_on_sale", NotPaidYet = "purchase_on_its_way";

    /// <summary>How often the player has bought each limited pack, and until when that counts. His client knows it too.</summary>
    const string Bought = "packs";

    /// <summary>The purchases that he has begun and not paid, by their packs.</summary>
    const string Begun = "packs_begun";

    /// <summary>The packs credited since the last log-in, by the times of their notices.</summary>
    const string News = "pack_news";

    const string LastNotice = "pack_notice", Payments = "payments";

    JsonTree Packs => Server.Tables["payment_pc_h5"];

    IEnumerable<ISellPacks> Sellers => Server.Actions.Groups.OfType<ISellPacks>();

    public override void Prepare(Player player) => player.Default(Bought, new JsonTree());

    /// <summary>Limits that count by the day, the week or the month begin anew.</summary>
    public override void Settle(Player player)
    {
        var bought = player.State.GetSubJsonTree(Bought)!;
        bought.GetKeys().FindAll(pack => bought.GetInt64(pack + ".end") is > 0 and var end && end <= Now)
            .ForEach(pack => bought.Remove(pack));
    }

    /// <summary>A log-in brings all that the player has, so nothing of it is news any more.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        player.Notes.Remove(News);
        info["pay"] = JsonTree.Create("history", JsonTree.Create("times", PaymentsOf(player)));
    }

    /// <summary>What was credited while nobody listened. The client knows what it has heard already.</summary>
    public override void Welcome(Player player) => NewsOf(player).ForEach(time => Tell(player, time));

    /// <summary>The player wants a pack: says whether he may have it, before he pays.</summary>
    public JsonTree? buyDiamond(Player player, JsonTree request)
    {
        var pack = request.Id("type");
        if (WhyNot(player, pack, Server.Tables.Row("payment_pc_h5", pack)) is { } reason)
            throw new Refusal(reason);
        player.Notes.AddInt($"{Begun}.{pack}", 1);
        return JsonTree.Create("pay_methods", JsonTree.Create("Xsolla", 1, "Terminal3", 1),
            "last_pay_channel", WebOrders.LastChannel(player));
    }

    /// <summary>
    /// The checkout asks once more before it takes money, since it may have been open for long. It says in "shown" what it has promised beside
    /// the pack's own goods.
    /// </summary>
    public JsonTree? checkPack(Player player, JsonTree request)
    {
        var pack = request.Id("type");
        var row = Server.Tables.Row("payment_pc_h5", pack);
        var (shown, extras) = (request.Tree("shown"), ExtrasOf(player, row));
        return (shown.GetKeys().Exists(item => extras.GetInt(item) < shown.Amount(item)) ? Refusal.Gone : WhyNot(player, pack, row))
            is { } reason ? throw new Refusal(reason) : null;
    }

    /// <summary>Says whether a payment has come in. It credits nothing itself.</summary>
    public JsonTree? updateMoney(Player player, JsonTree request) =>
        NewsOf(player).Count > 0 ? JsonTree.Create("money", player.Money) : throw new Refusal(NotPaidYet);

    /// <summary>Tells again what was credited since the log-in.</summary>
    public JsonTree? getNoticePayInfo(Player player, JsonTree request)
    {
        var notices = new JsonTree();
        foreach (var time in NewsOf(player))
            notices[$"{notices.Count}"] = Notice(player, time);
        return notices;
    }

    [Command("<pack>: everyone here gets a pack as if it had been paid")]
    public string pack(string arguments)
    {
        if (!Packs.ContainsKey(arguments))
            return $"There are {string.Join(", ", Packs.Keys)}";
        foreach (var player in Server.Players.TakePresent())
            Credit(player, arguments);
        return "";
    }

    /// <summary>How often a player has bought a pack in the time for which its limit counts.</summary>
    internal static int Count(Player player, string pack) => player.State.GetInt($"{Bought}.{pack}.num");

    /// <summary>How often he can still buy one that has a limit.</summary>
    internal static int Left(Player player, string pack, JsonTree packs) =>
        Math.Max(0, packs.GetInt(pack + ".limit") - Count(player, pack));

    /// <summary>Why a player can't buy a pack now, as a text key; null when he can.</summary>
    internal string? WhyNot(Player player, string pack, JsonTree row)
    {
        if (DateTime.TryParseExact(row.GetString("start_time"), "yyyy-M-d", CultureInfo.InvariantCulture, DateTimeStyles.None,
            out var start)
            && Server.Clock.DateOf(Now).Date < start)
            return NotOnSale;
        if (row.GetInt("limit") is > 0 and var limit && Count(player, pack) >= limit)
            return SoldOut;
        return Sellers.Select(seller => seller.WhyNot(player, pack, row)).FirstOrDefault(static reason => reason is not null)
            ?? (DoorRules.IsOfUse(Server.Tables, player.State, row) ? null : NotOnSale);
    }

    /// <summary>Ends a purchase that the player has begun; false when he has begun none of this pack.</summary>
    internal static bool TakeBegun(Player player, string pack)
    {
        if (player.Notes.GetInt($"{Begun}.{pack}") < 1)
            return false;
        player.Notes.AddInt($"{Begun}.{pack}", -1);
        return true;
    }

    /// <summary>
    /// Hands over what an outside store has taken money for. It was on sale when the player began, so it counts. In place of what is of no
    /// use to him any more he gets the diamonds that the shop sells for the same price.
    /// </summary>
    internal void Deliver(Player player, string pack)
    {
        var row = Packs.GetSubJsonTree(pack)!;
        if (Sellers.Any(seller => seller.IsVoid(player, pack, row)))
        {
            Mail.Send(player, "purchase_late", null, MailWord.Key(row.GetString("name")));
            pack = Packs.Rows.Where(static other => other.Row.GetString("type") == "cash")
                .OrderBy(static heap => heap.Row.GetFloat("price"))
                .First(heap => heap.Row.GetFloat("price") >= row.GetFloat("price")).Id;
        }
        Credit(player, pack);
    }

    /// <summary>Gives a paid pack to a player, tells him, and lets all features know.</summary>
    internal void Credit(Player player, string pack)
    {
        var row = Packs.GetSubJsonTree(pack)!;
        var items = ItemsOf(player, row);
        // The chests among them go to the alliance.
        foreach (var item in items.Keys.Where(item => !Server.Tables["union_gift"].ContainsKey(item)))
            player.Change(item, items.GetInt64(item));
        player.Change("D", PackExtras.Diamonds(row));
        player.Change("D_R", row.GetInt64("return_D_R"));
        Group<VipActions>().AddPoints(player, row.GetInt64("score"));
        if (row.GetInt("limit") > 0)
            NoteLimit(player, pack, row.GetInt("days"));
        player.Notes.AddInt(Payments, 1);

        // The client takes two notices of one pack and one second for the same.
        var time = Math.Max(Now, player.Notes.GetInt64(LastNotice) + 1);
        player.Notes[LastNotice] = time;
        player.Notes.SetString($"{News}.{time}", pack);
        Report(player, Deed.Purchase, pack, row.GetInt64("diamond"));
        Tell(player, time);
        Mail.Send(player, "purchase", MailKind.Purchase,
            JsonTree.Create("preview2", MailActions.Line("mail_purchase_line", pack)), pack);
    }

    /// <summary>How many packs a player has paid so far.</summary>
    internal static int PaymentsOf(Player player) => player.Notes.GetInt(Payments);

    static List<long> NewsOf(Player player) =>
        [.. (player.Notes.GetSubJsonTree(News)?.GetKeys() ?? []).Select(static time => long.Parse(time))];

    JsonTree ItemsOf(Player player, JsonTree row)
    {
        var items = Group<ReturnActions>().ItemsOf(player, row);
        items.AddNumberic(ExtrasOf(player, row));
        return items;
    }

    /// <summary>What events add to a pack now.</summary>
    JsonTree ExtrasOf(Player player, JsonTree row) => PackExtras.Of(Server.Tables, row, Group<CharmActions>().IsPlayedBy(player),
        Group<ExploreActions>().IsPlayedBy(player));

    void NoteLimit(Player player, string pack, int days) => player.State.SetSubJsonTree($"{Bought}.{pack}",
        JsonTree.Create("num", Count(player, pack) + 1, "end", days == 0 ? 0 : Server.Clock.NextStart(days)));

    void Tell(Player player, long time)
    {
        player.Tell("pay.history", JsonTree.Create("times", PaymentsOf(player)));
        player.Push(ZemMsgNo.ACK_SYS_NOTICE_PAY, JsonTree.Create("msg", Notice(player, time).ToString()));
    }

    /// <summary>What the client must know of a pack. Counts are those of this moment, so that a late notice takes nothing back.</summary>
    JsonTree Notice(Player player, long time)
    {
        var pack = player.Notes.GetString($"{News}.{time}");
        var row = Packs.GetTree(pack);
        var (items, held) = (ItemsOf(player, row), new List<JsonTree>());
        foreach (var item in items.Keys)
        {
            var entry = player.Change(item, 0);
            entry["diff"] = items.GetInt64(item);
            held.Add(entry);
        }
        return JsonTree.Create(
            "info", JsonTree.Create("id", pack, "money", player.Money.Clone(), "diamond", PackExtras.Diamonds(row),
                "skin_pay_id", row.GetString("next", pack), "syncItem", held),
            "time", time,
            "vip_lv", player.State.GetInt("user_info.vip_lv"), "vip_time", player.State.GetInt64("user_info.vip_time"),
            "vip_score", player.State.GetInt64("user_info.vip_score"), "svip_lv", player.State.GetInt("svip_lv"));
    }
}
