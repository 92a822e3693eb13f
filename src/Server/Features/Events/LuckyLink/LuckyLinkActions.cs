namespace Crownmere.Server;

/// <summary>
/// A board of tasks. Between them lie gifts, for whoever has taken enough of the others, and the greatest waits for a full board.
/// </summary>
[Answers("FeedAction")]
public sealed class LuckyLinkActions(GameServer server) : TaskEvent(server, "LIANLIANKAN", "lianliankan_task", "lucky_link_left")
{
    public override void MakeVeteran(Player player) => Calendar.Begin("LIANLIANKAN");

    public JsonTree? lianLianKanView(Player player, JsonTree request)
    {
        var (view, round) = (View(TakeBook(player)), RoundOf(player)!);
        (view["end_time"], view["prize_time"]) = (round.End, round.Gone);
        return view;
    }

    public JsonTree? getLianLianKanAward(Player player, JsonTree request)
    {
        var (book, id) = (TakeBook(player), request.Id("index"));
        var reward = id == RewardState.All ? TakeAll(book) : Take(book, id);
        if (reward.IsEmpty())
            throw new Refusal(Refusal.BadRequest);
        var view = View(book);
        view["syncItem"] = player.Receive(reward);
        return view;
    }

    /// <summary>A gift asks for cells that were taken.</summary>
    protected override long ProgressOf(JsonTree book, string id) =>
        Tasks.GetInt(id + ".deed") == 0 ? Part(book, Taken).Count : base.ProgressOf(book, id);

    JsonTree View(JsonTree book)
    {
        var done = new JsonTree();
        foreach (var id in Tasks.GetKeys())
            done[id] = ProgressOf(book, id);
        return JsonTree.Create(Progress, done, Taken, Part(book, Taken));
    }
}
