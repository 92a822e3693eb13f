/*
 * Plays a board of crates that is kept in the player's book: which are open with what symbol,
 * which prizes they have won, and the number of the board. Tasks, tickets bought and early resets
 * are counted in the book's part for today, and the limits are checked against it. Opening pays
 * tickets, draws a symbol for each crate and looks for finished prizes after each one. A win also
 * goes into a record shared by all players, which News mixes with wins worked out for the
 * neighbours.
 */
namespace Crownmere.Server;

/// <summary>Who has won something in the war reserve, the last one first.</summary>
public sealed class ReserveWinners : Record;

/// <summary>
/// The war reserve: nine crates hide symbols, a ticket opens one, and some symbols together are a prize. Each prize is won once with the
/// same crates.
/// </summary>
[Answers("TaskAction")]
public sealed class WarReserveActions(GameServer server) : TimedEvent(server, "ARMS")
{
    const string All = "all", Tasks = "arms_task", Prizes = "lottery_arms_reward";

    // The parts of a book.
    const string Opened = "opened", Board = "df", Won = "won", Resets = "d_set_times", Bought = "bought";
    const string Done = "task", Taken = "task_reward";

    const string Winners = "list";
    const int MostWinners = 8;

    /// <summary>A neighbour wins something each time that so many seconds have passed.</summary>
    const int Luck = 50 * Span.Minute;

    /// <summary>
    /// Holds a single record, under the key "1", that the wins of all players go into.
    /// </summary>
    readonly Records<ReserveWinners> m_winners = new(server, "reserve");

    public override void MakeVeteran(Player player) => Calendar.Bring(Key);

    public override void Count(Player player, Deed deed, string what, long count)
    {
        // Without a book to play in, nothing is counted.
        if (PlayOf(player) is { } book)
            SharedTasks.Count(Server.Tables[Tasks], "task_type", DoneOf(book), deed, what, count);
    }

    public JsonTree? warReserve(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        // Who looks at his tasks is here, and that is the first of them.
        DoneOf(book)["1"] = 1;
        var view = StateOf(player, book);
        (view[Done], view[Taken], view["bingo_data"]) = (DoneOf(book).Clone(), TakenOf(book).Clone(), News());
        return view;
    }

    /// <summary>Opens one crate, or all that are left.</summary>
    public JsonTree? reserveOpen(Player player, JsonTree request)
    {
        var (book, site) = (TakeBook(player, isPlay: true), request.Id("site"));
        var opened = Part(book, Opened);
        // Crates that are open already drop out here, so "all" pays only for the rest and a
        // repeated request for one crate finds none.
        var sites = Enumerable.Range(1, EventSizes.WarCrates).Select(static crate => $"{crate}")
            .Where(crate => (site is All || site == crate) && !opened.ContainsKey(crate)).ToList();
        // The client names the board it sees. After a reset the number has gone up, so a request
        // meant for the old crates is refused and costs no ticket.
        if (sites.Count == 0 || request.Number("df") != book.GetInt(Board))
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(ItemIds.QuartersTicket, sites.Count));
        var (changes, won) = (new List<JsonTree>(), new List<JsonTree>());
        foreach (var crate in sites)
        {
            var symbols = Server.Tables["lottery_arms"];
            opened[crate] = int.Parse(Lots.Draw(symbols.GetKeys(), id => symbols.GetDouble(id + ".odds"), Server.Chance));
            // Prizes are looked for after each crate and not once at the end, so each is found
            // with the crate that completes it. One crate may finish several, and the mark in Won
            // keeps a prize from being given again on this board.
            foreach (var prize in Server.Tables[Prizes].GetKeys().Where(prize => !Part(book, Won).ContainsKey(prize)))
                if (CratesOf(opened, Server.Tables[Prizes].GetSubJsonTree(prize + ".condition")!) is { } found)
                {
                    Part(book, Won)[prize] = 1;
                    won.Add(JsonTree.Create("prize_id", prize, "sites", found));
                    changes.AddRange(player.Receive(Server.Tables[Prizes].GetSubJsonTree(prize + ".reward")));
                    Announce(player, prize);
                }
        }
        var view = StateOf(player, book);
        (view["bingo_data"], view["prize_data"], view["syncItem"]) = (News(), won, changes);
        return view;
    }

    /// <summary>Brings new crates: for nothing when all are open, else for diamonds.</summary>
    public JsonTree? reserveStart(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        if (Part(book, Opened).Count == 0)
            throw new Refusal("arms_still_closed");
        // A full board skips this block, so it costs no diamonds and does not count as a reset.
        if (Part(book, Opened).Count < EventSizes.WarCrates)
        {
            if (ResetsLeft(book) < 1)
                throw new Refusal("arms_no_reset");
            player.PayDiamonds(Rules.GetInt64("arms_reset_cost"));
            Part(book, Today).AddInt(Resets, 1);
        }
        (book[Opened], book[Won]) = (new JsonTree(), new JsonTree());
        // The new number makes reserveOpen refuse requests for the former board.
        book.AddInt(Board, 1);
        return StateOf(player, book);
    }

    /// <summary>Sells one ticket (1) or ten (2).</summary>
    public JsonTree? reserveBuyBoxes(Player player, JsonTree request)
    {
        var (book, kind) = (TakeBook(player, isPlay: true), request.Number("buy_type", 1, 2));
        var count = kind == 1 ? 1 : 10;
        // Ten tickets are sold whole or not at all: with nine left for today, only the single one
        // can be bought.
        if (TicketsLeft(book) < count)
            throw new Refusal("notToMany");
        player.PayDiamonds(Rules.GetInt64($"arms_buy{kind}.D"));
        Part(book, Today).AddInt(Bought, count);
        var changes = new List<JsonTree> { player.Change(ItemIds.QuartersTicket, count) };
        var view = StateOf(player, book);
        view["syncItem"] = changes;
        return view;
    }

    public JsonTree? reserveGetReward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("id"));
        var tickets = player.Change(ItemIds.QuartersTicket, TakeTask(book, id));
        return JsonTree.Create("arms", player.Count(ItemIds.QuartersTicket), Taken, TakenOf(book).Clone(),
            "syncItem", new List<JsonTree> { tickets });
    }

    /// <summary>Tickets that were earned and not taken are good for the next day, or for the next time.</summary>
    protected override void EndDay(Player player, JsonTree book, long end)
    {
        // Each task is tested and then taken before the next one is looked at. Taking goes through
        // TakeTask as in reserveGetReward, so it is marked in the same way.
        var left = Server.Tables[Tasks].GetKeys().Where(id => IsDone(book, id) && TakenOf(book).GetInt(id) != 1)
            .Sum(id => TakeTask(book, id));
        if (left > 0)
            Mail.Send(player, "arms_left", JsonTree.Create(ItemIds.QuartersTicket, left));
    }

    /// <summary>The crates whose symbols make up a prize; null when one is missing.</summary>
    static List<int>? CratesOf(JsonTree opened, JsonTree condition)
    {
        // A crate counts for one symbol only, so it leaves the list once it is used. If crates 1,
        // 4 and 7 show 3, 5 and 3, a condition of 3, 3, 5 finds 1, 7 and 4; with crate 7 still
        // closed, the second 3 is missing and the result is null.
        var (left, found) = (opened.GetKeys(), new List<int>());
        foreach (var symbol in condition.GetKeys().Select(condition.GetInt))
        {
            if (left.Find(crate => opened.GetInt(crate) == symbol) is not { } next)
                return null;
            left.Remove(next);
            found.Add(int.Parse(next));
        }
        return found;
    }

    /// <summary>
    /// Progress is kept by task type, so tasks of one type with different conditions read the same
    /// number.
    /// </summary>
    bool IsDone(JsonTree book, string id) =>
        DoneOf(book).GetInt64(Server.Tables[Tasks].GetString(id + ".task_type")) >= Server.Tables[Tasks].GetInt64(id + ".condition");

    /// <summary>
    /// Gives Ladder.Take a ladder with this task as its only step, along with what was taken and
    /// how far its type has come. It returns only the number of tickets; the caller has to hand
    /// them out.
    /// </summary>
    long TakeTask(JsonTree book, string id)
    {
        var row = Server.Tables.Row(Tasks, id);
        Ladder.Take(JsonTree.Create(id, row["condition"]), TakenOf(book), id, DoneOf(book).GetInt64(row.GetString("task_type")));
        return row.GetInt64("arms");
    }

    static JsonTree TakenOf(JsonTree book) => Part(Part(book, Today), Taken);

    /// <summary>What was done today, by kinds.</summary>
    static JsonTree DoneOf(JsonTree book) => Part(Part(book, Today), Done);

    /// <summary>
    /// Never below zero, even if the rule allows fewer than were already used today.
    /// </summary>
    int ResetsLeft(JsonTree book) => Math.Max(0, Rules.GetInt("arms_reset") - Part(book, Today).GetInt(Resets));

    int TicketsLeft(JsonTree book) => Math.Max(0, Rules.GetInt("arms_limit") - Part(book, Today).GetInt(Bought));

    /// <summary>
    /// The book counts resets used and tickets bought, but the client gets what is left of both.
    /// The reset figure has the same key in both places and the opposite sense.
    /// </summary>
    JsonTree StateOf(Player player, JsonTree book) => JsonTree.Create("arms", player.Count(ItemIds.QuartersTicket),
        "opened_data", JsonTree.Create(Opened, Part(book, Opened).Clone(), Board, book.GetInt(Board)),
        Resets, ResetsLeft(book), "d_buy_times", TicketsLeft(book));

    /// <summary>
    /// Puts the newest win in front and cuts the list to MostWinners, so the record does not grow.
    /// </summary>
    void Announce(Player player, string prize)
    {
        var winners = m_winners.Find("1") is { } known ? m_winners.Take(known) : m_winners.Create("1");
        winners.State[Winners] = winners.State.GetSubJsonTreeList(Winners)
            .Prepend(JsonTree.Create("uid", player.Id, "time", Now, "reward_id", int.Parse(prize))).Take(MostWinners).ToList();
    }

    /// <summary>The last winners. Those of players are kept; those of neighbours follow from the time.</summary>
    List<JsonTree> News()
    {
        // Time is cut into slots of Luck seconds, and slot i back from now gives one win, dated to
        // the start of its slot. With 3000 seconds and Now at 10000 the times are 9000, 6000, 3000
        // and so on. The luck depends on the slot, not on who asks.
        var (lords, prizes) = (Neighbours.Elders, Server.Tables[Prizes].GetKeys());
        var theirs = Enumerable.Range(0, MostWinners).Select(i =>
        {
            var luck = Server.Realm.LuckOf(Now / Luck - i);
            // The draw begins at 1, so the first prize of the table never goes to a neighbour.
            return (Lord: luck.Pick(lords), Time: (Now / Luck - i) * Luck,
                Prize: int.Parse(prizes[luck.Next(1, prizes.Count)]));
        });
        // Players come first in the joined list and the sort is stable, so at the same second a
        // player's win stands before a neighbour's.
        return [.. (m_winners.Find("1")?.State.GetSubJsonTreeList(Winners) ?? [])
            .Select(win => (Lord: Server.Players.Find(win.GetString("uid"))!, Time: win.GetInt64("time"), Prize: win.GetInt("reward_id")))
            .Concat(theirs).OrderByDescending(static win => win.Time).Take(MostWinners)
            .Select(win => JsonTree.Create("reward_id", win.Prize, "name", win.Lord.Name,
                "g_s_n", Group<ArmyReports>().Describe(win.Lord).GetString("g_shortname")))];
    }
}
