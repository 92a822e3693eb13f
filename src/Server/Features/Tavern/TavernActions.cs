namespace Crownmere.Server;

/// <summary>
/// The tavern. Lots bring heroes, soul stones and supplies, as often as the tables tell everybody, and the tavern remembers how long
/// somebody has drawn without meeting a hero.
/// </summary>
[Answers("FeedAction")]
public sealed partial class TavernActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The pool that is there only while the stars call.</summary>
    const string Mythic = "mythic";

    /// <summary>The highest grade of heroes.</summary>
    const int Titan = 4;

    const string Seals = "3";
    const int VeteranLetters = 500, VeteranStars = 120;

    public override void MakeVeteran(Player player)
    {
        player.Change(ItemIds.FriendsLetter, VeteranLetters);
        player.Change("CALL_STAR", VeteranStars);
        if (CallNow is null)
            Calendar.events(Event + " start");
        Book(player).SetInt("call.num", VeteranStars / 4);
    }

    public JsonTree? viewLottery(Player player, JsonTree request)
    {
        var (book, row) = (Book(player), Server.Tables.Row("f_hero_call", Seals));
        var free = FreeDraws(book, row);
        return JsonTree.Create(
            "free_one", free, "free_normal", Free(0), "free_top", Free(free), "mythic_call", CallOf(player));

        JsonTree Free(int count) => JsonTree.Create("num", count, "time", count > 0 ? 0 : book.GetInt64("day") - Now);
    }

    /// <summary>Draws lots, for the items that they cost or, once a day, for nothing.</summary>
    public JsonTree? lottery(Player player, JsonTree request)
    {
        var book = Book(player);
        var row = Server.Tables.Row("f_hero_call", $"{request.Number("type")}");
        var (pool, draws) = (row.GetString("pool"), row.GetInt("draws"));
        var isFree = FreeDraws(book, row) > 0;
        if (pool == Mythic)
            CountStars(book, draws, isFree);
        if (isFree)
            book.AddInt("free." + pool, 1);
        var price = isFree ? 0 : row.GetInt64("cost_num");
        if (player.Count(row.GetString("cost_type")) < price)
            throw new Refusal(Refusal.NotEnough);
        var spent = player.Change(row.GetString("cost_type"), -price);

        // The client adds each new hero's power by itself.
        var power = player.State.GetInt64("lord.sword");
        var prizes = Prizes(book, pool);
        var reward = new JsonTree();
        var stones = new JsonTree();
        for (var i = 1; i <= draws; i++)
        {
            var friends = book.HaveOwnValue("luck") ? [] : Friends(player);
            var (item, count) = Draw(friends.Count > 0 ? friends : prizes, book, pool, row.GetInt("sure"));
            reward[$"{i}"] = HandOver(player, item, count);
            if (Server.Tables["item"].GetInt(item + ".type") == Soulstones.Type)
                stones[item] = player.Count(item);
        }
        Report(player, Deed.Draw, count: draws);
        Report(player, row.GetString("cost_type") == ItemIds.FriendsLetter ? Deed.LetterDraw : Deed.SealDraw, count: draws);
        var free = FreeDraws(book, row);
        return JsonTree.Create(
            "reward", reward, "soulstone_list", stones, "syncItem", new List<JsonTree> { spent }, "lord_sword", power,
            "mythic_call", CallOf(player),
            "free_num", free, "next_free_time", free > 0 ? 0 : book.GetInt64("day") - Now, "week", Group<CallingWeek>().Standing(player));
    }

    /// <summary>A lord of the server has drawn a hero of the highest grade whom he hadn't met.</summary>
    /// <returns>False when he knows all of them.</returns>
    internal bool DrawTitan(Player lord)
    {
        var titans = Server.Tables.Row("f_lottery_list", Seals).Values.OfType<JsonTree>().Select(Content)
            .Where(prize => Group<HeroActions>().CalledBy(prize.Item, prize.Count) is { } id
                && Server.Tables["hero"].GetInt(id + ".grade") == Titan && !lord.State.HaveOwnValue($"{HeroActions.Roster}.{id}")).ToList();
        if (titans.Count == 0)
            return false;
        var (item, count) = Server.Chance.Pick(titans);
        HandOver(lord, item, count);
        return true;
    }

    /// <summary>
    /// What the tavern remembers of a guest: "free" draws of this day, draws since he met a hero ("luck"), and the present call.
    /// </summary>
    JsonTree Book(Player player)
    {
        var book = player.Notes.GetSubJsonTree("tavern") ?? new();
        player.Notes["tavern"] = book;
        if (book.GetInt64("day") <= Now)
        {
            (book["day"], book["free"]) = (Server.Clock.NextMidnight, new JsonTree());
            if (book.GetSubJsonTree("call") is { } today)
                today["day_num"] = 0;
        }
        if (CallNow is { } call && book.GetInt("call.round", -1) != call.Round.Number)
            book["call"] = JsonTree.Create("round", call.Round.Number, "st", call.Round.Start, "num", 0, "day_num", 0,
                "box", new JsonTree(), "user_hero", "", "user_hero_time", 0);
        return book;
    }

    /// <summary>Only single draws are ever free.</summary>
    static int FreeDraws(JsonTree book, JsonTree row) => Math.Max(0, row.GetInt("free") - book.GetInt("free." + row.GetString("pool")));

    List<JsonTree> Prizes(JsonTree book, string pool) =>
        [.. (pool == Mythic
            ? MythicCall.Prizes(MythicPool, book.GetString("call.user_hero"))
            : Server.Tables.Row("f_lottery_list", pool)).Values.Cast<JsonTree>()];

    /// <summary>The very first lot brings one of those who have fought beside the newcomer already, and whom he hasn't got yet.</summary>
    List<JsonTree> Friends(Player player) =>
        [.. Server.Tables.Row("f_lottery_list", "friends").Values.OfType<JsonTree>().Where(prize =>
        {
            var (item, count) = Content(prize);
            return !player.State.HaveOwnValue($"{HeroActions.Roster}.{Group<HeroActions>().CalledBy(item, count)}");
        })];

    /// <summary>Whoever has drawn too long without a hero draws among heroes alone.</summary>
    (string Item, long Count) Draw(List<JsonTree> prizes, JsonTree book, string pool, int sure)
    {
        var luck = book.GetInt("luck." + pool) + 1;
        var prize = Lots.Draw(sure > 0 && luck >= sure ? prizes.FindAll(IsHero) : prizes, Server.Chance);
        book.SetInt("luck." + pool, IsHero(prize) ? 0 : luck);
        return Content(prize);

        bool IsHero(JsonTree prize)
        {
            var (item, count) = Content(prize);
            return Group<HeroActions>().CalledBy(item, count) is not null;
        }
    }

    static (string Item, long Count) Content(JsonTree prize)
    {
        var item = prize.GetSubJsonTree("item")!.Keys.First();
        return (item, prize.GetInt64("item." + item));
    }

    /// <summary>The stones that would call a hero bring him in person, unless he is there already.</summary>
    JsonTree HandOver(Player player, string item, long count)
    {
        if (Group<HeroActions>().CalledBy(item, count) is { } id && Group<HeroActions>().Join(player, id) is { } hero)
        {
            if (Server.Tables["hero"].GetInt(id + ".grade") == Titan)
                Group<NoticeActions>().Publish(NoticeKind.TitanJoined, "str", player.Name, "hero_id", id);
            return JsonTree.Create("id", id, "num", 1, "hero_idu", id, "sword", hero["sword"],
                "star", hero["star"], "quality", hero["quality"]);
        }
        player.Change(item, count);
        return JsonTree.Create("id", item, "num", count);
    }
}
