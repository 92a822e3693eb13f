namespace Crownmere.Server;

/// <summary>
/// An event with tasks. Each asks for so many ("num") of a deed ("deed") and brings a reward once. What was done and not taken comes by
/// mail in the end.
/// </summary>
/// <param name="table">The tasks.</param>
/// <param name="mail">The text that comes with what was left.</param>
public abstract class TaskEvent(GameServer server, string key, string table, string mail) : TimedEvent(server, key)
{
    protected const string Progress = "task", Taken = "get_task";

    protected JsonTree Tasks => Server.Tables[table];

    public override void Settle(Player player)
    {
        base.Settle(player);
        CountDay(player);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        if (PlayOf(player) is not { } book)
            return;
        var news = Tasks.GetKeys().FindAll(id => Tasks.GetInt(id + ".deed") == (int)deed);
        foreach (var id in news)
            Part(book, Progress)[id] = ProgressOf(book, id) + count;
        if (news.Count > 0)
            TellProgress(player, book);
    }

    /// <summary>Tells how far the tasks are, if the log-in does: then the client has a red dot for them.</summary>
    protected virtual void TellProgress(Player player, JsonTree book) { }

    /// <summary>How much of a task is done.</summary>
    protected virtual long ProgressOf(JsonTree book, string id) => Part(book, Progress).GetInt64(id);

    /// <summary>Marks a task as taken and gives its reward; refuses one that isn't done.</summary>
    protected JsonTree Take(JsonTree book, string id)
    {
        var row = Server.Tables.Row(table, id);
        Ladder.Take(JsonTree.Create(id, row["num"]), Part(book, Taken), id, ProgressOf(book, id));
        return row.GetSubJsonTree("reward") ?? new();
    }

    /// <summary>Marks all tasks that are done as taken and gives their rewards, also for what that leads to.</summary>
    protected JsonTree TakeAll(JsonTree book)
    {
        var rewards = new JsonTree();
        while (Tasks.GetKeys().Find(id => Part(book, Taken).GetInt(id) != 1
            && ProgressOf(book, id) >= Tasks.GetInt64(id + ".num")) is { } next)
            rewards.AddNumberic(Take(book, next));
        return rewards;
    }

    /// <summary>All that waits for a player in the end.</summary>
    protected virtual JsonTree TakeLeft(Player player, JsonTree book) => TakeAll(book);

    protected override void EndRound(Player player, JsonTree book)
    {
        if (TakeLeft(player, book) is { Count: > 0 } left)
            Mail.Send(player, mail, left);
    }
}
