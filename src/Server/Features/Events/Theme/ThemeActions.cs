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
public sealed partial class ThemeActions(GameServer server) : TimedEvent(server, "THEME_ACTIVITY")
{
    const string View = "themeActivity";

    JsonTree Themes => Server.Tables["theme"];

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        player.Change(Themes.GetString($"{IdOf(RoundOf(player)!.Number)}.{Coin}"), VeteranCoins);
    }

    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is { } book)
            info[View] = ViewOf(player, book);
    }

    public JsonTree? themeActivity(Player player, JsonTree request) => ViewOf(player, TakeBook(player));

    /// <summary>What a player has done in a part of the theme. Refuses when the theme is over or has no such part.</summary>
    internal JsonTree TakePart(Player player, string type)
    {
        var book = TakeBook(player, isPlay: true);
        return NamesOf(book).Contains(type) ? Part(book, type) : throw new Refusal("msg_event_end");
    }

    /// <summary>What a player has done in a part of the theme, to look at, also while only prizes wait.</summary>
    internal JsonTree ViewPart(Player player, string type) => Part(TakeBook(player), type);

    /// <summary>What a player has done in a part, without a refusal; none when the theme is over or has no such part.</summary>
    internal JsonTree? FindPart(Player player, string type) => Find(BookOf(player), type);

    /// <summary>The part for what counts by the way; none while the theme isn't played, or has no such part.</summary>
    internal JsonTree? PlayedPart(Player player, string type) => Find(PlayOf(player), type);

    /// <summary>A player's feast that belongs to one theme; none while it is another one's turn.</summary>
    internal JsonTree? FeastOf(Player player, string theme, bool isPlay = false) =>
        (isPlay ? PlayOf(player) : BookOf(player)) is { } book && IdOf(book.GetInt(Number)) == theme ? Part(book, theme) : null;

    JsonTree? Find(JsonTree? book, string type) => book is not null && NamesOf(book).Contains(type) ? Part(book, type) : null;

    /// <summary>The round that goes on. Refuses when the theme is over.</summary>
    internal Round Season(Player player) => RoundOf(player) ?? throw new Refusal("msg_event_end");

    /// <summary>Some parts give all lords a bonus while they last, also those who are away and haven't looked into this theme yet.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (!player.HasAccount || Calendar.RoundOf(player, Key) is not { } round)
            return;
        // When it has gone, the next one is known.
        Server.Standing.IsAhead(round.Gone);
        if (Server.Standing.IsAhead(round.Start) || !Server.Standing.IsAhead(round.End) || !Calendar.MayJoin(player, Key))
            return;
        foreach (var part in Themes.GetTree(IdOf(round.Number)).GetTree("parts").Values.OfType<JsonTree>())
            if (part.GetSubJsonTree("buffs") is { } bonus && IsNow(round, part))
                buffs.AddNumberic(bonus);
    }

    protected override void EndRound(Player player, JsonTree book)
    {
        var left = LeftTasks(book);
        foreach (var part in Server.Actions.Groups.OfType<IThemePart>().Where(part => book.ContainsKey(part.Type)))
            left.AddNumberic(part.Left(Part(book, part.Type)));
        TradeCoins(player, book, left);
        Mail.SendGoods(player, "theme_left", left);
        if (book.GetSubJsonTree("EASTER") is { } eggs)
            Group<EasterActions>().End(player, eggs, book.GetInt(Number), book.GetInt64(PlayStart), book.GetInt64(PlayEnd));
    }

    JsonTree ThemeOf(JsonTree book) => Themes.GetSubJsonTree(IdOf(book.GetInt(Number)))!;

    string IdOf(int round) => Themes.GetKeys()[round % Themes.Count];

    List<string> NamesOf(JsonTree book) => ThemeOf(book).GetSubJsonTree("parts")!.GetKeys();

    /// <summary>A part as the table "theme_part" has it, with what this theme adds. Its tasks pay and cost the theme's own coins.</summary>
    JsonTree PartOf(JsonTree book, string type)
    {
        var theme = ThemeOf(book);
        var part = Server.Tables["theme_part"].GetSubJsonTree(type)?.Clone() ?? new();
        part.Replace(theme.GetSubJsonTree("parts." + type)!.Clone());
        var coin = CoinOf(book, type);
        foreach (var task in part.GetSubJsonTree(Tasks)?.Values.OfType<JsonTree>() ?? [])
            if (task.GetInt("coins") is > 0 and var coins)
                task.SetInt("reward." + coin, coins);
            else if (task.GetInt(Price) is > 0 and var price)
                task["consume_item"] = JsonTree.Create(coin, price);
        return part;
    }

    /// <summary>Some parts last only a few days of the round.</summary>
    bool IsNow(Round round, JsonTree part)
    {
        if (!part.ContainsKey("days"))
            return true;
        var (start, end) = Times(round, part);
        return !Server.Standing.IsAhead(start) && Server.Standing.IsAhead(end);
    }

    static (long Start, long End) Times(Round round, JsonTree part) =>
        (round.StartOf(part.GetInt("day")), Math.Min(round.End, round.StartOf(part.GetInt("day")) + part.GetInt64("days") * Span.Day));

    JsonTree ViewOf(Player player, JsonTree book)
    {
        var round = RoundOf(player)!;
        var parts = new JsonTree();
        var coin = ThemeOf(book).GetString(Coin);
        foreach (var type in NamesOf(book))
        {
            var part = PartOf(book, type);
            part["type"] = type;
            ShowProgress(player, book, type, part);
            if (part.ContainsKey("days"))
                (part["start_time"], part["end_time"]) = Times(round, part);
            Server.Actions.Groups.OfType<IThemePart>().FirstOrDefault(one => one.Type == type)?.Describe(player, Part(book, type), part);
            parts[type] = part;
        }
        return JsonTree.Create("theme_id", IdOf(round.Number), "start_time", round.Start, "end_time", round.End,
            "reward_time", round.Gone, "theme_item_id", coin, "theme_item_num", player.Count(coin), "theme_data", parts);
    }
}
