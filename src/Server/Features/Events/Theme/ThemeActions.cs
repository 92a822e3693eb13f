namespace Crownmere.Server;

/// <summary>A part of the season's theme that has rules of its own, such as a game. It is found by itself.</summary>
public interface IThemePart
{
    /// <summary>The number by which the client knows it, and its row in the table "theme".</summary>
    string Type { get; }

    /// <summary>Writes what the client shows of it.</summary>
    /// <param name="book">What the player has done in it while this theme goes on.</param>
    void Describe(Player player, JsonTree book, JsonTree part);

    /// <summary>What the player has reached and not taken. He gets it when the theme is over.</summary>
    JsonTree Left(JsonTree book) => new();
}

/// <summary>The theme of the season: a few events under one name, which the table "theme" gathers. Each round has the next one.</summary>
[Answers("FeedAction")]
public sealed class ThemeActions(GameServer server) : TimedEvent(server, "THEME_ACTIVITY")
{
    JsonTree Themes => Server.Tables["theme"];

    public override void MakeVeteran(Player player) => Group<CalendarActions>().Bring(Key);

    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is { } book)
            info["themeActivity"] = View(player, book);
    }

    public JsonTree? themeActivity(Player player, JsonTree request) => View(player, TakeBook(player));

    /// <summary>What a player has done in a part of the theme. Refuses when the theme is over or has no such part.</summary>
    internal JsonTree TakePart(Player player, string type) =>
        PartsOf(player).ContainsKey(type) ? Part(TakeBook(player, isPlay: true), type) : throw new Refusal("msg_event_end");

    /// <summary>The same to look at, also while only prizes wait.</summary>
    internal JsonTree ViewPart(Player player, string type) => Part(TakeBook(player), type);

    /// <summary>The round that goes on.</summary>
    internal Round Season(Player player) => RoundOf(player)!;

    protected override void EndRound(Player player, JsonTree book)
    {
        var left = new JsonTree();
        foreach (var part in Server.Actions.Groups.OfType<IThemePart>().Where(part => book.ContainsKey(part.Type)))
            left.AddNumberic(part.Left(Part(book, part.Type)));
        if (left.Count > 0)
            Group<MailActions>().Send(player, "theme_left", left);
    }

    JsonTree PartsOf(Player player) => Themes.GetSubJsonTree(IdOf(player) + ".parts")!;

    string IdOf(Player player) => RoundOf(player) is { } round
        ? Themes.GetKeys()[round.Number % Themes.Count] : throw new Refusal("msg_event_end");

    JsonTree View(Player player, JsonTree book)
    {
        var (round, parts) = (RoundOf(player)!, PartsOf(player).Clone());
        foreach (var type in parts.GetKeys())
        {
            var part = parts.GetSubJsonTree(type)!;
            part["type"] = type;
            Server.Actions.Groups.OfType<IThemePart>().FirstOrDefault(one => one.Type == type)?.Describe(player, Part(book, type), part);
        }
        return JsonTree.Create("theme_id", IdOf(player), "start_time", round.Start, "end_time", round.End,
            "reward_time", round.Gone, "theme_data", parts);
    }
}
