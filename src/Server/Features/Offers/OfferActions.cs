namespace Crownmere.Server;

/// <summary>
/// Packs that are offered to one player for a time. The table "event_schedule" says which and when; two more come after a lost fight.
/// </summary>
public sealed class OfferActions(GameServer server) : ActionGroup(server), ISellPacks
{
    const string Revenge = "AVENGER", Recovery = "RESTORE", Privileges = "ROYAL_PRIVILEGE", BestOfDay = "BEST_OF_DAY";
    const string ChestSale = "RANDOM_CHEST";
    const string Number = "round", End = "end", Bought = "bought";

    /// <summary>When the player's client began to count the seconds that are left of an offer.</summary>
    const string LogIn = "offers_from";

    /// <summary>The last day on which an offer popped up.</summary>
    const string Shown = "offers_shown";

    const int DaysBetweenDefeats = 3;

    /// <summary>The first offers, and how the client calls them.</summary>
    static readonly (string Offer, string Place)[] s_first = [("GIFT", "quick"), ("H3", "ice"), ("H7", "h7")];

    static readonly (string Offer, string Place)[] s_others =
        [("KINGDOM_SALE", "kingdomSale"), ("FLASH_SALE", "panic_buying"), (Revenge, "revenge_pay"), (Recovery, "restore_pay")];

    /// <summary>What pops up after a log-in, and its number. They take turns from day to day.</summary>
    static readonly (string Offer, int Kind)[] s_popUps =
        [("GIFT", 1), ("H7", 6), (BestOfDay, 7), ("H3", 2), (ChestSale, 3), ("KINGDOM_SALE", 5)];

    JsonTree Rows => Server.Tables["event_schedule"];

    IEnumerable<string> Offers => Rows.Keys.Where(key => Rows.GetString(key + ".family") != "");

    public override void Settle(Player player)
    {
        if (!player.HasAccount)
            return;
        var isNews = false;
        foreach (var offer in Offers)
        {
            var (book, round) = (BookOf(player, offer), Calendar.RoundOf(player, offer));
            var isOpen = round?.Start <= Now && Calendar.MayJoin(player, offer);
            if (isOpen && book?.GetInt(Number) != round!.Number)
                Open(player, offer, round.Number, round.End);
            else if (book is not null && (book.GetInt64(End) <= Now || !isOpen && Rows.GetInt(offer + ".play") > 0))
                player.Notes.Remove(PathOf(offer));
            else
                continue;
            isNews = true;
        }
        if (isNews && player.Notes.ContainsKey(LogIn))
            Tell(player);
    }

    public override void Greet(Player player, JsonTree info)
    {
        player.Notes[LogIn] = Now;
        var first = FirstOffers(player, Now);
        info["payment_first"] = first;
        foreach (var (offer, place) in s_others)
            if (View(player, offer) is { } view)
                info[place] = view;
        if (PrivilegesOf(player) is { } privileges)
            info["kingdomSpecialSale"] = privileges;
        PopUp(player, info, first);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (deed != Deed.Purchase || OfferOf(Server.Tables["payment_pc_h5"].GetString(what + ".type")) is not { } offer)
            return;
        BookOf(player, offer)?.AddInt($"{Bought}.{what}", 1);
        // The client goes on to the next pack by itself, but doesn't count these.
        if (offer == Recovery)
            player.Tell("restore_pay", View(player, offer) ?? JsonTree.Create("pay_id", "", "last_time", ""));
        else if (offer == ChestSale && Chests(player) is { } chests)
            player.Tell("rand_gift_data", chests);
    }

    [Command(": everyone here is offered what helps after a lost fight")]
    public void defeat(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
        {
            Offer(player, Revenge, "avenge");
            Offer(player, Recovery, "restore");
        }
    }

    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        OfferOf(row.GetString("type")) is { } offer && !OnSale(player, offer).Contains(pack) ? "pack_not_on_sale" : null;

    /// <summary>A player has lost a fight. Who was attacked may want revenge, and whose army was beaten needs a new one.</summary>
    internal void Comfort(Player loser, bool wasAttacked)
    {
        var offer = wasAttacked ? Revenge : Recovery;
        if (!loser.HasAccount || !Calendar.MayJoin(loser, offer) || loser.Notes.GetInt64(offer) + DaysBetweenDefeats * Span.Day > Now)
            return;
        loser.Notes[offer] = Now;
        Offer(loser, offer, wasAttacked ? "avenge" : "restore");
    }

    /// <summary>The next pack for those who want revenge, as the shop's view tells it.</summary>
    internal IEnumerable<JsonTree> NextRevenge(Player player) =>
        OnSale(player, Revenge).Select(pack => JsonTree.Create("id", pack, "last_time", BookOf(player, Revenge)!.GetInt64(End) - Now));

    /// <summary>The chests that a player is offered: for how many seconds, and which he has bought. None between two offers.</summary>
    internal JsonTree? Chests(Player player) => BookOf(player, ChestSale) is { } book
        ? JsonTree.Create("last_time", book.GetInt64(End) - Now, "box_list", book[Bought]) : null;

    static string PathOf(string offer) => "offers." + offer;

    static JsonTree? BookOf(Player player, string offer) => player.Notes.GetSubJsonTree(PathOf(offer));

    static void Open(Player player, string offer, int number, long end) =>
        player.Notes.SetSubJsonTree(PathOf(offer), JsonTree.Create(Number, number, End, end, Bought, new JsonTree()));

    string? OfferOf(string family) => family == "" ? null : Offers.FirstOrDefault(offer => Rows.GetString(offer + ".family") == family);

    /// <summary>The packs of an offer that the player can buy now.</summary>
    IEnumerable<string> OnSale(Player player, string offer)
    {
        if (BookOf(player, offer) is not { } book)
            return [];
        var (row, table) = (Rows.GetSubJsonTree(offer)!, Server.Tables["payment_pc_h5"]);
        var family = table.Keys.Where(pack => table.GetString(pack + ".type") == row.GetString("family")).OrderBy(int.Parse).ToList();
        var left = family.Where(pack => book.GetInt($"{Bought}.{pack}") < row.GetInt("times", 1)
            && DoorRules.IsOfUse(Server.Tables, player.State, table.GetTree(pack)));
        return row.GetString("kind") switch
        {
            "all" => left,
            "chain" => left.Take(1),
            _ => left.Intersect([family[book.GetInt(Number) % family.Count]]),
        };
    }

    void Offer(Player player, string offer, string kind)
    {
        const int Lasts = Span.Day;
        Open(player, offer, 0, Now + Lasts);
        player.Push(ZemMsgNo.ACK_REEVENGE_PAY, JsonTree.Create(
            "payId", OnSale(player, offer).First(), "lastTime", Lasts, "type", kind, "buyNum", Rows.GetInt(offer + ".times", 1)));
    }

    /// <summary>Offers have begun or ended while the player is here.</summary>
    void Tell(Player player)
    {
        player.Tell("payment_first", FirstOffers(player, 0));
        foreach (var (offer, place) in s_others)
            if (View(player, offer) is { } view)
                player.Tell(place, view);
        if (PrivilegesOf(player) is { } privileges)
            player.Tell("kingdomSpecialSale", privileges);
        if (Chests(player) is { } chests)
            player.Tell("rand_gift_data", chests);
    }

    /// <summary>All packs for the realm's first lords that the player can still buy.</summary>
    JsonTree? PrivilegesOf(Player player)
    {
        if (OnSale(player, Privileges).ToList() is not { Count: > 0 } packs)
            return null;
        var end = BookOf(player, Privileges)!.GetInt64(End);
        return JsonTree.Create("end_time", end,
            "list", packs.ConvertAll(pack => JsonTree.Create("pay_id", pack, "s_t", 0, "e_t", end)));
    }

    /// <param name="since">From when the client counts.</param>
    JsonTree FirstOffers(Player player, long since)
    {
        var all = new JsonTree();
        foreach (var (offer, place) in s_first)
        {
            var pack = OnSale(player, offer).FirstOrDefault();
            all[place + "_id"] = pack ?? "";
            all[place + "_last_time"] = pack is null ? 0 : BookOf(player, offer)!.GetInt64(End) - since;
            all[place + "_fn"] = pack is null ? 1 : 0;
        }
        return all;
    }

    JsonTree? View(Player player, string offer) => OnSale(player, offer).FirstOrDefault() is not { } pack ? null : JsonTree.Create(
        "pay_id", pack, "last_time", BookOf(player, offer)!.GetInt64(End) - player.Notes.GetInt64(LogIn),
        "buy_num", Rows.GetInt(offer + ".times", 1) - BookOf(player, offer)!.GetInt($"{Bought}.{pack}"));

    /// <summary>One offer a day pops up, and none on a player's first day.</summary>
    void PopUp(Player player, JsonTree info, JsonTree first)
    {
        var (day, last) = (Server.Clock.DayOf(Now), player.Notes.GetInt64(Shown));
        player.Notes[Shown] = day;
        if (last == 0 || last == day || s_popUps.Where(popUp => OnSale(player, popUp.Offer).Any()).ToList() is not { Count: > 0 } popUps)
            return;
        var (offer, kind) = popUps[(int)(Server.Clock.NumberOfDay(day) % popUps.Count)];
        first["pop_type"] = kind;
        if (offer == BestOfDay)
            first["pop_data"] = JsonTree.Create($"{kind}", JsonTree.Create(
                "id", OnSale(player, offer).First(), "last_time", BookOf(player, offer)!.GetInt64(End) - Now, "fn", 0));
    }
}
