/*
 * Serves the arena's screens for two ladders, each with its own book per player that holds the
 * offered opponents, purchases and times. Viewing or refreshing draws opponents through Offer,
 * which stores only their ids; Opponents then adds rank and strength as they are at the moment of
 * the answer. Attempts left and the reward's state lie in the player's state instead, under keys
 * that begin with the ladder's name. Settle does what falls due with time, while the fights,
 * prizes and ladders themselves belong to other groups that are called from here.
 */
using static Crownmere.Server.ArenaLadders;

namespace Crownmere.Server;

/// <summary>What a lord does in an arena before he fights: he looks whom he may attack, and buys attempts.</summary>
[Answers("ArenaAction")]
public sealed class ArenaActions(GameServer server) : ActionGroup(server)
{
    internal const int Attempts = 5, Reach = 12;

    /// <summary>
    /// Rest is the wait between two refreshes, in the units of Now. Best is the lowest place whose
    /// fights still enter the top list.
    /// </summary>
    const int Offered = 5, Rest = 60, Best = 3, VeteranPlace = 24;

    ArenaLadders Ladders => Group<ArenaLadders>();

    ArenaFighters Fighters => Group<ArenaFighters>();

    public override void Prepare(Player player)
    {
        foreach (var kind in (ReadOnlySpan<int>)[ArenaRules.Arena, ArenaRules.Ancient])
        {
            player.Default(Name(kind) + "_attack_num", Attempts);
            player.Default(Name(kind) + "_reward_fn", 0);
            // Each ladder gets its own clone of the team, so changing one formation reaches
            // neither the table nor the other ladder.
            player.Default($"formation.{ArenaFighters.FormationOf(kind)}.order",
                Server.Tables["new_player"].GetSubJsonTree("team")!.Clone());
        }
    }

    /// <summary>He stands among the better ones, and his last place waits to be paid.</summary>
    public override void MakeVeteran(Player player)
    {
        var book = Ladders.BookOf(player, ArenaRules.Arena);
        Ladders.Put(ArenaRules.Arena, player.Id, VeteranPlace);
        // The best and the last place are set to the same value as the place on the ladder, so the
        // book agrees with where he now stands.
        book.Merge(JsonTree.Create("history_rank", VeteranPlace, "last_rank", VeteranPlace));
        player.State.SetInt(Name(ArenaRules.Arena) + "_reward_fn", RewardState.Ready);
    }

    /// <summary>
    /// At midnight places are paid and free attempts begin anew. Now and then somebody attacks the player. A closed arena rests.
    /// </summary>
    public override void Settle(Player player)
    {
        foreach (var kind in (ReadOnlySpan<int>)[ArenaRules.Arena, ArenaRules.Ancient])
        {
            // A ladder for which the player has no book yet is skipped.
            if (player.Notes.GetSubJsonTree(Name(kind)) is not { } book)
                continue;
            // This is done for a closed arena too; only the attacks below wait until it opens.
            if (Now >= book.GetInt64("day_end"))
                Group<ArenaPrizes>().EndDays(player, kind, book);
            if (Now >= book.GetInt64("next_attack") && Ladders.IsOpen(kind))
            {
                // Counted from now and not from the time that was due, so attacks missed in a long
                // absence don't pile up: one comes, and the next follows a full pause later.
                book["next_attack"] = Now + AttackPause;
                Group<ArenaFights>().Defend(player, kind, book);
            }
        }
    }

    public JsonTree? view(Player player, JsonTree request)
    {
        var kind = KindOf(request);
        if (!Ladders.IsOpen(kind))
            return JsonTree.Create("close_time", Now);
        Ladders.LiveOn(kind);
        var book = Ladders.BookOf(player, kind);
        Group<ArenaFights>().GiveUp(player, kind, book);
        // Read after LiveOn and GiveUp, so that any place they change is already in the answer and
        // in the offer drawn from it.
        var rank = Ladders.RankOf(kind, player.Id);
        // An offer that exists is kept. Drawing anew at each view would let a player get other
        // opponents without waiting for the refresh.
        if (book.GetStringList("offer").Count == 0)
            Offer(kind, book, rank);
        return JsonTree.Create(
            "my_info", JsonTree.Create("attack_num", player.State[Name(kind) + "_attack_num"], "buy_num", book["buy_num"], "rank", rank,
                "history_rank", book["history_rank"], "name", player.Name, "sword", Fighters.StrengthOf(kind, player.Id)),
            "last_rank", book["last_rank"], "rank_time", book.GetInt64("day_end") - Now,
            "refresh_time", Math.Max(0, book.GetInt64("rested") - Now),
            "reward_fn", player.State[Name(kind) + "_reward_fn"], "pk_list", Opponents(kind, book));
    }

    public JsonTree? refreshRank(Player player, JsonTree request)
    {
        var kind = Ladders.OpenKindOf(request);
        var book = Ladders.BookOf(player, kind);
        if (Now < book.GetInt64("rested"))
            throw new Refusal("refresh_cooldown");
        // The end of the wait is stored, not its start. With 1000 stored, a view at 970 shows 30
        // left, and one at 1200 shows 0.
        book["rested"] = Now + Rest;
        Offer(kind, book, Ladders.RankOf(kind, player.Id));
        return JsonTree.Create("refresh_time", Rest, "pk_list", Opponents(kind, book));
    }

    public JsonTree? buyTimes(Player player, JsonTree request)
    {
        var (kind, count) = (Ladders.OpenKindOf(request), (int)request.Count("num"));
        var book = Ladders.BookOf(player, kind);
        var bought = book.GetInt("buy_num");
        // The limit covers all that is bought, not one purchase: with a limit of 10 and 8 bought,
        // 2 more may be had but not 3.
        if (count > Server.Tables["cross_arena_challenge"].GetInt("buy_limit_num") - bought)
            throw new Refusal("arena_purchaseTimes");
        // Each attempt is priced by its own number. Who has bought 2 and wants 3 more pays the
        // prices of the 3rd, 4th and 5th.
        var prices = Enumerable.Range(bought + 1, count).Select(number => ArenaRules.AttackPrice(Server.Tables, number)).ToList();
        // A single -1 among the prices refuses the whole purchase before anything is paid. Payment
        // comes before both counts are raised, so if it throws, they stay as they were.
        player.PayDiamonds(prices.Contains(-1) ? throw new Refusal(Refusal.BadRequest) : prices.Sum());
        book["buy_num"] = bought + count;
        player.State.AddInt(Name(kind) + "_attack_num", count);
        return JsonTree.Create("attack_num", player.State[Name(kind) + "_attack_num"]);
    }

    public JsonTree? pkLog(Player player, JsonTree request)
    {
        // KindOf doesn't ask whether the arena is open, so the logs can be read while it is
        // closed.
        var kind = KindOf(request);
        var book = Ladders.BookOf(player, kind);
        Group<ArenaFights>().GiveUp(player, kind, book);
        var all = Ladders.Log(kind);
        var own = Group<ArenaReplays>().Mark(player, Name(kind), book.GetSubJsonTreeList("log"));
        // The top list searches the whole log, not just its newest part, and one side is enough: a
        // fight of place 7 against place 3 is in it.
        return JsonTree.Create("arenaLog", own, "new10_log", all.Take(LongestLog).ToList(), "top3_log", all.Where(static fight =>
            fight.GetInt("offensive.rank") <= Best || fight.GetInt("defensive.rank") <= Best).ToList());
    }

    /// <summary>Who defends the lord whom the player has chosen.</summary>
    internal List<JsonTree> TeamOfChosen(Player player, JsonTree request)
    {
        var kind = KindOf(request);
        // Goes through Chosen, so the team belongs to the lord whom the player was shown, even if
        // another has since taken that place.
        return Fighters.TeamOf(kind, Chosen(request, kind, Ladders.BookOf(player, kind)));
    }

    /// <summary>Places change while the player thinks, so he names the lord whom he was shown there too.</summary>
    internal string Chosen(JsonTree request, int kind, JsonTree book) => request.OptionalId("foe") is { Length: > 0 } shown
        && book.GetStringList("offer").Find(id => Fighters.Face(id).GetString("uid") == shown) is { } foe ? foe
        : Ladders.Places(kind).ElementAtOrDefault(request.Number("rank", 1) - 1) ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>Chooses some of those who stand before a place; the first one meets those behind him.</summary>
    internal void Offer(int kind, JsonTree book, int rank)
    {
        var places = Ladders.Places(kind);
        // Ranks begin at 1 and the list at 0. For rank 20 this gives 7, so the draw begins at rank
        // 8; near the top it stops at 0.
        var from = Math.Max(0, rank - 1 - Reach);
        // One more than Reach is taken because the player himself drops out. Rank 20 draws from
        // ranks 8 to 19, rank 1 from 2 to 13, and rank 5 from 1 to 4 and 6 to 13, so some behind
        // him too. Five are picked at random, then put back in ladder order; a short ladder gives
        // fewer.
        book.SetStringList("offer", [.. places.Skip(from).Take(Reach + 1).Where((_, i) => from + i != rank - 1)
            .OrderBy(_ => Server.Chance.Next()).Take(Offered).OrderBy(places.IndexOf)]);
    }

    /// <summary>
    /// Sorted again by present rank, since places may have changed after the offer was stored.
    /// </summary>
    List<JsonTree> Opponents(int kind, JsonTree book) => book.GetStringList("offer").Select(id =>
    {
        var face = Fighters.Face(id);
        face.Merge(JsonTree.Create("rank", Ladders.RankOf(kind, id), "sword", Fighters.StrengthOf(kind, id)));
        return face;
    }).OrderBy(static foe => foe.GetInt("rank")).ToList();
}
