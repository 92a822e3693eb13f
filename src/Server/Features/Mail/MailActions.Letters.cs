namespace Crownmere.Server;

/// <remarks>
/// Letters. All that two lords write to each other is one mail, of which each has a copy, and so is all that one writes to all his allies.
/// </remarks>
public sealed partial class MailActions : ILife
{
    const int LongestTitle = 100, LettersKept = 100;

    /// <summary>A letter that is full of places on the map is far longer than what was typed, since each of them is a link.</summary>
    const int LongestLetter = 6000;

    /// <summary>When a lord of the server answers, in seconds after the letter.</summary>
    const int Soonest = 20, Latest = 90;

    /// <summary>
    /// Writes to a lord, to all allies or, with any other kind, to those who run the game. Names the mail that the writer reads on in.
    /// </summary>
    public JsonTree? writeMail(Player player, JsonTree request)
    {
        var kind = request.Number("tp", LetterKind.Private);
        var title = PlayerText.Clean(request.Text("title", LongestTitle));
        var text = PlayerText.Clean(request.Text("content", LongestLetter));
        var mail = request.OptionalId("mail_id");
        if (text.Length == 0)
            throw new Refusal("mail_function_174");
        if (kind == LetterKind.ToAllies)
        {
            var alliance = Alliances.TakeOf(player);
            if (alliance.PostOf(player.Id) < Alliance.Manager)
                throw new Refusal("send_only_R2");
            WriteToAllies(player, alliance.People.ConvertAll(Server.Players.Take), title, text);
            return null;
        }
        var answered = mail == "" ? null : Take(player, mail);
        if (answered?.ContainsKey("from") == false)
            Answer(player, answered, text);
        else if (kind == LetterKind.Private)
            return Write(player,
                answered is null ? Server.Players.ByKey(request.Id("fidk")) : Server.Players.Find(Other(player, answered)), text);
        else
            Server.Options.Log($"{player.Name} writes to the staff ({kind}): {title}: {text}");
        return null;
    }

    /// <summary>Writes a letter from the pages of alliances.</summary>
    public JsonTree? writemMail(Player player, JsonTree request) => writeMail(player, request);

    [Command("<text>: a neighbour writes a letter to everyone who is here")]
    public void letter(string arguments)
    {
        foreach (var player in Server.Players.TakePresent())
            Write(Neighbours.Around(player).Last(lord => !Neighbours.IsOnJourney(lord.Id)), player, arguments);
    }

    /// <summary>Adds a letter to what two lords have written to each other, and gives the writer's copy.</summary>
    internal JsonTree Write(Player from, Player? to, string text)
    {
        if (to is null || to.Id == from.Id)
            throw new Refusal(Refusal.BadRequest);
        BlackListActions.CheckHears(to, from);
        var letter = JsonTree.Create("lord", from.Id, "content", text, "date", Now);
        Add(Server.Players.Take(to), from, letter);
        if (Neighbours.Has(to.Id))
            Server.Agenda.Add(Now + Server.Chance.Next(Soonest, Latest), WriteBack,
                JsonTree.Create("from", to.Id, "to", from.Id, "text", text));
        return Add(from, to, letter) is { } mail ? JsonTree.Create("id", mail["id"], "type", (int)CategoryOf(mail)) : new();
    }

    /// <summary>Writes into a lord's mail about an offer when it was answered. The next offer has a mail of its own.</summary>
    /// <param name="how">The name of that moment.</param>
    internal void Stamp(Player reader, string offer, string how)
    {
        foreach (var mail in Mails(reader).Where(mail => mail.GetString("param.offer") == offer).ToList())
            if (mail.GetInt64("param.eTime") > Now)
                Take(reader, mail.GetString("id")).GetSubJsonTree("param")!.Merge(JsonTree.Create(how, Now, "offer", ""));
    }

    /// <summary>A lord of the server answers what was written to him, unless he is on a journey.</summary>
    internal void WriteBack(JsonTree about)
    {
        var lord = Neighbours.Get(about.GetString("from"));
        var player = Server.Players.Take(about.GetString("to"));
        if (BlackListActions.IsBlocked(player, lord.Key) || Neighbours.IsOnJourney(lord.Id))
            return;
        Add(player, lord,
            JsonTree.Create("lord", lord.Id,
                "content", Group<ChatLife>().Reply(about.GetString("text"), player, player.Notes), "date", Now));
    }

    /// <summary>A letter as its reader sees it: with the names and faces that the lords have now.</summary>
    JsonTree Address(Player reader, JsonTree mail)
    {
        if (!mail.ContainsKey("con"))
            return mail;
        var letter = mail.Clone();
        letter["mail"] = mail["id"];
        foreach (var (side, place) in (ReadOnlySpan<(string, string)>)[("sender", "from"), ("receiver", "to")])
        {
            if (mail.GetString(place) is not { Length: > 0 } id)
                continue;
            var lord = Neighbours.Get(id);
            var alliance = Alliances.Of(lord);
            letter.Merge(JsonTree.Create(side, lord.Key, side + "_name", lord.Name,
                side + "_gname", alliance?.State.GetString("g_s_name") ?? "",
                side + "_kid", $"{Castles.Place(lord).K}", side + "_grade", alliance?.PostOf(id) ?? 0));
        }
        if (mail.ContainsKey("from"))
            letter["preview1"] = Line(Neighbours.Get(Other(reader, mail)).Name);
        letter.SetSubJsonTreeList("con", mail.GetSubJsonTreeList("con").ConvertAll(Sign));
        return letter;
    }

    JsonTree Sign(JsonTree words)
    {
        if (!words.ContainsKey("lord"))
            return words;
        var (lord, signed) = (Neighbours.Get(words.GetString("lord")), words.Clone());
        var box = lord.State.GetString("lord.headBox");
        signed.Merge(JsonTree.Create("sender", lord.Key, "uid", lord.Key, "gid", Alliances.Of(lord)?.Id ?? "",
            "head", lord.State.GetString("lord.head"),
            "p_head", lord.State.GetInt("lord.p_head"), "headBox", box, "head_box", box,
            "lordShow", lord.State.GetString("lord.lordShow")));
        return signed;
    }

    int ILife.Pause(Player player) => Server.Chance.Next(5 * Span.Minute, 15 * Span.Minute);

    void ILife.Act(Player player) => BringOrders(player);

    /// <summary>Once a day the leader writes to his people, if the server plays him and he isn't on a journey.</summary>
    void BringOrders(Player player)
    {
        if (player.Notes.GetInt64("orders") == Server.Clock.NextMidnight || Alliances.Of(player) is not { } alliance
            || !Neighbours.Has(alliance.LeaderId) || Neighbours.IsOnJourney(alliance.LeaderId))
            return;
        player.Notes["orders"] = Server.Clock.NextMidnight;
        WriteToAllies(Neighbours.Get(alliance.LeaderId), [player], "",
            Group<ChatLife>().Choose(player.Notes, "orders", Group<Languages>().Of(player)));
    }

    void WriteToAllies(Player player, List<Player> allies, string title, string text)
    {
        foreach (var member in allies.FindAll(member => !BlackListActions.IsBlocked(member, player.Key)))
            Add(member, player, JsonTree.Create("lord", player.Id, "content", text, "date", Now), LetterKind.ToAllies, title);
    }

    /// <summary>Keeps an answer with the letter of the staff that it belongs to.</summary>
    void Answer(Player player, JsonTree mail, string text)
    {
        if (!mail.ContainsKey("con"))
            throw new Refusal(Refusal.BadRequest);
        mail.SetSubJsonTreeList("con",
            [.. mail.GetSubJsonTreeList("con"), JsonTree.Create("lord", player.Id, "content", text, "date", Now)]);
        Server.Options.Log($"{player.Name} answers {mail.GetString("id")}: {text}");
    }

    /// <summary>Puts a letter into a lord's copy, which moves to the top of his letters.</summary>
    JsonTree? Add(Player owner, Player other, JsonTree letter, int kind = LetterKind.Private, string title = "")
    {
        if (!owner.HasAccount)
            return null;
        var isOwn = letter.GetString("lord") == owner.Id;
        if (Between(owner, other.Id, kind) is null)
            Send(owner, JsonTree.Create("type", (int)EnumEmailType.OwnEmail, "tp", kind, "from", letter["lord"],
                "to", isOwn ? other.Id : owner.Id));
        var (id, box) = (Between(owner, other.Id, kind)!.GetString("id"), BoxOf(owner).State);
        var mail = Take(owner, id);
        mail.SetSubJsonTreeList("con", [.. mail.GetSubJsonTreeList("con").TakeLast(LettersKept - 1), letter]);
        (mail["date"], mail["time"], mail["fn"]) = (Now, Now, isOwn ? 1 : 0);
        (mail["preview1"], mail["preview2"]) = (Line(other.Name), Line(title == "" ? letter.GetString("content") : title));
        box.Remove(id);
        box[id] = mail;
        TellCounts(owner);
        return mail;
    }

    JsonTree? Between(Player owner, string other, int kind) =>
        Mails(owner).FirstOrDefault(mail => mail.GetInt("tp") == kind && mail.ContainsKey("from") && Other(owner, mail) == other);

    static string Other(Player owner, JsonTree mail) => mail.GetString("from") == owner.Id ? mail.GetString("to") : mail.GetString("from");
}
