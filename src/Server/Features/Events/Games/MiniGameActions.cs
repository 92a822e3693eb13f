namespace Crownmere.Server;

/// <summary>The picture game of the calendar: each level that is won in time brings diamonds once, and leads to the next.</summary>
[Answers("MiniGameAction")]
public sealed class MiniGameActions(GameServer server) : TimedEvent(server, "PUZZLE")
{
    const string Level = "level", Since = "since", Started = "started";
    const int Won = 1, GraceSeconds = 5;

    JsonTree Levels => Server.Tables["puzzle"];

    public override void MakeVeteran(Player player) => Calendar.Bring(Key);

    /// <summary>The client begins where the player has come to, and plays until the round ends.</summary>
    protected internal override void DescribeEntry(Player player, JsonTree entry)
    {
        entry["activity_data"] = JsonTree.Create(Level, BookOf(player)?.GetInt(Level) ?? 0);
        entry["stamp"] = entry.GetSubJsonTreeList("activityTime")[0].GetInt64("endTime");
    }

    /// <summary>The client doesn't wait for an answer, so the reward comes by itself.</summary>
    public void play(Player player, JsonTree request)
    {
        var (book, level) = (TakeBook(player, isPlay: true), request.Number("st", 1));
        var isTimely = book.GetInt(Started) == level && Now - book.GetInt64(Since) <= Levels.GetInt($"{level}.time_limit") + GraceSeconds;
        book[Started] = 0;
        if (request.Number("tp") != Won || level != book.GetInt(Level) + 1 || !isTimely)
            return;
        book[Level] = level;
        player.Receive(Levels.GetSubJsonTree($"{level}.reward"));
    }

    /// <summary>The player has begun a level.</summary>
    internal void Start(Player player, int level)
    {
        var book = TakeBook(player, isPlay: true);
        (book[Started], book[Since]) = (level, Now);
    }
}

/// <summary>Hears what players do in small games.</summary>
[Answers("ClientAction")]
public sealed class MiniGameNews(GameServer server) : ActionGroup(server)
{
    public void statMiniGame(Player player, JsonTree request) => Group<MiniGameActions>().Start(player, request.Number("st", 1));
}
