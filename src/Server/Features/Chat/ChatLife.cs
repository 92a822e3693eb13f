namespace Crownmere.Server;

/// <summary>
/// What the lords of the server say while somebody is there to hear it. The table "talk" has their words for each occasion.
/// </summary>
public sealed class ChatLife(GameServer server) : ActionGroup(server), ILife
{
    const int Shortest = 25, Longest = 80;

    /// <summary>Before two lines of one talk pass so many seconds.</summary>
    const int Thought = 8;

    /// <summary>So many talks there have been before somebody comes, one every few minutes.</summary>
    const int Earlier = 4, Between = 9 * Span.Minute;

    /// <summary>While players talk with each other, and so long after it, the others listen.</summary>
    const int Silence = 5 * Span.Minute;

    const string Anything = "anything", News = "news";

    /// <summary>Where they talk among themselves: mostly in the kingdom.</summary>
    static readonly (int Channel, string Occasion)[] s_places =
    [
        (ChatActions.Kingdom, "kingdom"), (ChatActions.Kingdom, "kingdom"), (ChatActions.Kingdom, "kingdom"),
        (ChatActions.Allies, "alliance"), (ChatActions.Language, "language"),
    ];

    ChatActions Chat => Group<ChatActions>();

    public override void Welcome(Player player) => Server.Agenda.Add(Now + 1, Remember, JsonTree.Create("uid", player.Id));

    int ILife.Pause(Player player) => Server.Chance.Next(Shortest, Longest);

    /// <summary>Two lords begin a talk, unless players talk there. What has really happened comes first.</summary>
    void ILife.Act(Player player)
    {
        var (channel, occasion) = Server.Chance.Pick(s_places);
        if (!Group<Lives>().IsFirst(player, other => Chat.DoHear(player, other, channel)) || DoPlayersTalk(player, channel)
            || Speakers(player, channel) is not [var one, var other, ..])
            return;
        var memory = Chat.Memory(player, channel);
        if (memory.GetSubJsonTree(News) is not { } news)
        {
            Later(one, other, channel, Choose(player, channel, occasion));
            return;
        }
        memory.Remove(News);
        var name = news.GetString("name");
        // Nobody tells news of himself.
        var (teller, listener) = Neighbours.Get(one).Name == name ? (other, one) : (one, other);
        Later(teller, listener, channel, string.Format(Choose(player, channel, news.GetString("occasion")), name));
    }

    /// <summary>Gives the lords of a kingdom something to talk of. They have time for the latest news only.</summary>
    /// <param name="occasion">A row of the table "talk" with words about somebody.</param>
    internal void Spread(int k, string occasion, Player about)
    {
        if (Chat.Memory(k) is { } memory)
            memory[News] = JsonTree.Create("occasion", occasion, "name", about.Name);
    }

    /// <summary>Whoever comes shall soon see that he isn't alone.</summary>
    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);

    /// <summary>Whoever comes finds that the kingdom's lords have talked before.</summary>
    internal void Remember(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        for (var ago = Earlier * Between; ago > 0; ago -= Between)
            if (LastLine(player, ChatActions.Kingdom) < Now - ago && Speakers(player, ChatActions.Kingdom) is [var one, var other, ..])
                foreach (var (i, line) in Choose(player, ChatActions.Kingdom, "kingdom").Split(" | ").Index())
                    Say(Neighbours.Get(i % 2 == 0 ? one : other), ChatActions.Kingdom, line, ago - i * Thought);
    }

    /// <summary>Lets somebody answer what a player has said, unless he talks with other players.</summary>
    internal void Hear(Player player, int channel, string text)
    {
        var occasion = Occasion(text);
        // Not every word needs an answer.
        if (!DoPlayersTalk(player, channel) && (occasion != Anything || Server.Chance.Next(3) == 0))
            Comment(player, channel, occasion, player.Name);
    }

    /// <summary>Lets somebody who hears a player in a channel say something fitting, a moment later.</summary>
    internal void Comment(Player player, int channel, string occasion, params string[] names)
    {
        if (Speakers(player, channel) is [var lord, ..])
            Later(lord, lord, channel, string.Format(Choose(player, channel, occasion), names));
    }

    internal void Speak(JsonTree about)
    {
        var one = about.GetString("one");
        var other = about.GetString("other");
        var channel = about.GetInt("channel");
        var lines = about.GetString("text").Split(" | ", 2);
        var speaker = Neighbours.Get(one);
        // He may have lost his alliance meanwhile.
        if (!Chat.DoHear(speaker, speaker, channel))
            return;
        Say(speaker, channel, lines[0]);
        if (lines.Length > 1)
            Later(other, one, channel, lines[1]);
    }

    /// <summary>In tables, braces are for columns. A lord who speaks of his home names the place, which leads there.</summary>
    void Say(Player speaker, int channel, string line, int ago = 0)
    {
        var (k, x, y) = Castles.Place(speaker);
        var home = $"[url='event:KINGDOM_POS,{k},{x},{y}']K:{k} X:{x} Y:{y}[-]";
        Chat.Say(speaker, channel, line.Replace("<home>", home).Replace('<', '{').Replace('>', '}'), ago: ago);
    }

    long LastLine(Player player, int channel) => Chat.Heard(player, channel) is [.., var last] ? TimeOf(last) : 0;

    bool DoPlayersTalk(Player player, int channel) => Chat.Heard(player, channel).Where(line => TimeOf(line) + Silence > Now)
        .Select(static line => line.GetString("uid")).Distinct().Count(id => Server.Players.Find(id)?.HasAccount == true) > 1;

    static long TimeOf(JsonTree line) => line.GetInt64("time") / 1000;

    void Later(string one, string other, int channel, string text) => Server.Agenda.Add(Now + Server.Chance.Next(4, 12), Speak,
        JsonTree.Create("one", one, "other", other, "channel", channel, "text", text));

    /// <summary>Two lords of the server whom a player hears in a channel. In that of a language they come from all kingdoms.</summary>
    List<string> Speakers(Player player, int channel)
    {
        var k = Castles.Place(player).K;
        var lords = channel == ChatActions.Language ? Group<Realms>().Homes.SelectMany(Neighbours.In)
            : Neighbours.In(k).Union(Neighbours.Standing(k).Select(static lord => lord.Id));
        return [.. lords.OrderBy(_ => Server.Chance.Next())
            .Where(id => !Neighbours.IsOnJourney(id) && Chat.DoHear(player, Neighbours.Get(id), channel)).Take(2)];
    }

    /// <summary>What a lord writes back when he gets a letter.</summary>
    /// <param name="reader">Who has written.</param>
    /// <param name="memory">The notes of whoever shall not read the same words again and again.</param>
    internal string Reply(string text, Player reader, JsonTree memory)
    {
        var occasion = Occasion(text);
        return string.Format(Choose(memory, occasion == Anything ? "letter" : occasion, Group<Languages>().Of(reader)), reader.Name);
    }

    /// <summary>What lords say on an occasion, in a language.</summary>
    internal List<string> Lines(string occasion, string language) =>
        GameTables.In(language, Server.Tables.Row("talk", occasion)).GetStringList("lines");

    string Choose(Player player, int channel, string occasion) =>
        Choose(Chat.Memory(player, channel), occasion, Group<Languages>().Heard(player, channel));

    /// <summary>One of those words that were said longest ago: three quarters of all others come before they return.</summary>
    /// <param name="memory">The notes of whoever shall not read the same words again and again.</param>
    internal string Choose(JsonTree memory, string occasion, string language)
    {
        var lines = Lines(occasion, language);
        var said = memory.GetStringList("said." + occasion).TakeLast(lines.Count * 3 / 4).ToList();
        var fresh = Enumerable.Range(0, lines.Count).Where(number => !said.Contains($"{number}")).ToList();
        var next = Server.Chance.Pick(fresh);
        memory.SetStringList("said." + occasion, [.. said, $"{next}"]);
        return lines[next];
    }

    /// <summary>What a text is about, in whatever language it is.</summary>
    string Occasion(string text)
    {
        var plain = text.ToLowerInvariant().Select(static letter => char.IsLetterOrDigit(letter) || letter is '?' or ':' ? letter : ' ');
        var words = $" {string.Concat(plain)} ";
        var talk = Server.Tables["talk"];
        return talk.Keys.FirstOrDefault(occasion => WordsFor(talk.GetTree(occasion)).Any(word =>
            words.Contains(char.IsLetter(word[^1]) ? $" {word} " : word, StringComparison.Ordinal))) ?? Anything;

        // Each language has a column of its own.
        static IEnumerable<string> WordsFor(JsonTree row) =>
            row.Keys.Where(static column => column.StartsWith("hears")).SelectMany(row.GetStringList);
    }
}
