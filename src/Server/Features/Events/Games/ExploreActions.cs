/*
 * Dice move the player round the fields of "explore_map", and each throw also adds to the progress
 * of the feats in "explore_achievement". diceExplore takes payment, lets DiceBoard walk and then
 * counts throws, laps or sixes for each feat. getExploreReward turns that progress into rewards on
 * request, and EndRound mails what was earned but not claimed. They share the event's book, where
 * "task" holds progress and "reward" how often each feat was rewarded.
 */
namespace Crownmere.Server;

/// <summary>The strange journey: dice lead through a land full of finds, and the journey itself is rewarded too.</summary>
[Answers("TaskAction")]
public sealed class ExploreActions(GameServer server) : TimedEvent(server, "EXPLORE")
{
    const string Progress = "task", Taken = "reward", HasThrown = "thrown";
    const int MostThrows = 10;

    JsonTree Feats => Server.Tables["explore_achievement"];

    public override void MakeVeteran(Player player) => Calendar.Bring(Key);

    public JsonTree? exploreView(Player player, JsonTree request) => View(player, TakeBook(player));

    /// <param name="request">"type" 1 is the common die, the only one; "turn" is how often it is thrown.</param>
    public JsonTree? diceExplore(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var throws = request.Number("turn", 1, MostThrows);
        var found = new JsonTree();
        request.Number("type", 1, 1);
        // The laps are read before the walk, since the book keeps only the total: 2 before and 3
        // after count as one lap for the feats.
        var (today, laps) = (Part(book, Today), book.GetInt(DiceBoard.Laps));
        // Payment comes before the walk, so a player with too few dice is refused before his place
        // or laps change.
        var changes = DiceBoard.Pay(player, !today.ContainsKey(HasThrown), throws);
        if (throws == 1)
            today[HasThrown] = 1;
        var dice = DiceBoard.Walk(Server.Tables["explore_map"], book, throws, Server.Chance, found);
        foreach (var id in Feats.GetKeys())
            Part(book, Progress).AddInt(id, Feats.GetString(id + ".counts") switch
            {
                "throws" => throws,
                "laps" => book.GetInt(DiceBoard.Laps) - laps,
                _ => dice.Count(static die => die == 6),
            });
        var view = View(player, book);
        view.Merge(JsonTree.Create("dice_list", dice, "found", found, "syncItem", changes.Concat(player.Receive(found)).ToList()));
        return view;
    }

    /// <summary>A feat can be done several times, and what was done for one doesn't count for the next.</summary>
    public JsonTree? getExploreReward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("id"));
        var row = Server.Tables.Row("explore_achievement", id);
        var progress = Part(book, Progress);
        var taken = Part(book, Taken);
        // With "num" 10, "get_num" 3 and a progress of 25, two claims succeed and leave 5; the
        // third is refused.
        if (taken.GetInt(id) >= row.GetInt("get_num") || progress.GetInt(id) < row.GetInt("num"))
            throw new Refusal(Refusal.BadRequest);
        taken.AddInt(id, 1);
        progress.AddInt(id, -row.GetInt("num"));
        var view = View(player, book);
        view["syncItem"] = player.Receive(row.GetSubJsonTree("reward"));
        return view;
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        var left = new JsonTree();
        foreach (var id in Feats.GetKeys())
        {
            var (feat, done) = (Feats.GetSubJsonTree(id)!, Part(book, Progress).GetInt(id));
            // Works through the claims still open as getExploreReward would, but on local numbers:
            // the book's own counts stay as they are.
            for (var times = Part(book, Taken).GetInt(id); times < feat.GetInt("get_num") && done >= feat.GetInt("num"); times++)
            {
                left.AddNumberic(feat.GetSubJsonTree("reward")!);
                done -= feat.GetInt("num");
            }
        }
        Mail.SendGoods(player, "explore_left", left);
    }

    JsonTree View(Player player, JsonTree book) => JsonTree.Create("end_time", RoundOf(player)!.End,
        DiceBoard.Place, book.GetInt(DiceBoard.Place), "free", Part(book, Today).ContainsKey(HasThrown) ? 0 : 1,
        Progress, Part(book, Progress).Clone(), Taken, Part(book, Taken).Clone());
}
