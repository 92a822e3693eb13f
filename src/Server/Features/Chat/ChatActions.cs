namespace Crownmere.Server;

/// <summary>What was said in one place: a kingdom, an alliance, or a language.</summary>
public sealed class Talk : Record
{
    public List<JsonTree> Lines
    {
        get => Notes.GetSubJsonTreeList("lines");
        set => Notes.SetSubJsonTreeList("lines", value);
    }
}

/// <summary>The chat: who hears what, and what was said before somebody came.</summary>
[Answers("ChatAction")]
public sealed class ChatActions(GameServer server) : ActionGroup(server)
{
    /// <summary>The channels as clients number them. In a realm that is open for a time, the last one leads home.</summary>
    internal const int Kingdom = 1, Allies = 2, Language = 3, Home = 4;

    /// <summary>So many lines of those who play are remembered, and as many of others.</summary>
    const int Remembered = 60, LongestReport = 20_000;

    /// <summary>A line that is full of places on the map is far longer than what was typed, since each of them is a link.</summary>
    const int LongestLine = 2_000;

    /// <summary>Whoever says the same so often within a minute is silent for ten.</summary>
    const int MostRepeats = 5, Moment = 60, Pause = 10 * Moment;

    readonly Records<Talk> m_talks = new(server, "talk");

    public override void Welcome(Player player) => Recall(player);

    /// <summary>The language in which the player talks with others.</summary>
    public void setChatLang(Player player, JsonTree request)
    {
        player.State.SetString("chat_l", request.Id("lang"));
        Recall(player);
    }

    /// <summary>Keeps what a player has to say against another one.</summary>
    public void tipoff(Player player, JsonTree request)
    {
        var reasons = request.Ids("type");
        var place = request.Number("cate", 1);
        var content = request.Text("content", LongestReport).ReplaceLineEndings(" ");
        Server.Options.Log($"{player.Name} reports ({string.Join(',', reasons)}; {place}): {content}");
    }

    /// <summary>A report that a lord has shared.</summary>
    public JsonTree getBattleContent(Player player, JsonTree request) => Mail.Shared(
        Server.Players.ByKey(request.Id("fuidk")) ?? throw new Refusal(Refusal.BadRequest), request.Id("battle_id"));

    public void REQ_CHAT(Player player, JsonTree message)
    {
        var channel = message.Number("tp", Kingdom, Home);
        var text = message.Text("content", LongestLine);
        var card = message.Tree("json");
        if (Group<ChatBans>().IsBanned(player) || text.Length == 0 && card.IsEmpty())
            throw new Refusal(Refusal.BadRequest);
        var shown = card.IsEmpty() ? null : Check(player, card);
        var line = PlayerText.Clean(text.ReplaceLineEndings(" "));
        Say(player, channel, line, shown);
        if (text.Length > 0 && Heard(player, channel).Count(heard => heard.GetString("uid") == player.Id && heard.GetString("text") == line
            && heard.GetInt64("time") > (Now - Moment) * 1000L) >= MostRepeats)
            Group<ChatBans>().Silence(player, Pause);
        if (card.GetString("chatType") == ChatCard.Egg && card.GetInt("kingdom") == 1 && channel != Kingdom)
            Say(player, Kingdom, "", shown);
        if (channel == Allies && card.GetString("chatType") != ChatCard.Egg)
            Report(player, Deed.Talk);
        if (text.Length > 0)
            Group<ChatLife>().Hear(player, channel, text);
    }

    [Command("<text>: a neighbour says something in the kingdom's chat")]
    public void chat(string arguments) => Kingdoms.Played.ForEach(k => Say(Neighbours.Of(k)[^1], Kingdom, arguments));

    /// <summary>Lets a lord say something, and everybody hear it who is there.</summary>
    /// <param name="ago">So many seconds ago.</param>
    internal void Say(Player lord, int channel, string text, JsonTree? card = null, int ago = 0)
    {
        var place = Place(lord, channel) ?? throw new Refusal(Refusal.BadRequest);
        var talk = Take(place);
        var line = JsonTree.Create("id", $"{place}-{talk.Notes.AddInt("last", 1)}",
            "time", (Now - ago) * 1000L, "uid", lord.Id, "text", text);
        if (card is not null)
            line["card"] = card;
        var lines = talk.Lines;
        if (lines.FindAll(IsOfTheSameKind) is { Count: >= Remembered } same)
            lines.Remove(same[0]);
        talk.Lines = [.. lines, line];
        Tell(place, line);

        bool IsOfTheSameKind(JsonTree other) => Server.Players.Find(other.GetString("uid"))?.HasAccount == lord.HasAccount;
    }

    /// <summary>What the lords remember of their talks where a lord can hear them.</summary>
    internal JsonTree Memory(Player lord, int channel) => Take(Place(lord, channel) ?? throw new Refusal(Refusal.BadRequest)).Notes;

    /// <summary>What the lords remember of the talks of a kingdom, if anybody has talked there yet.</summary>
    internal JsonTree? Memory(int k) => m_talks.Find(RoomOf(k)) is { } talk ? m_talks.Take(talk).Notes : null;

    /// <summary>What was said last where a lord can hear it.</summary>
    internal List<JsonTree> Heard(Player lord, int channel) =>
        Place(lord, channel) is { } place && m_talks.Find(place) is { } talk ? talk.Lines : [];

    /// <summary>Whether a player hears what another lord says in a channel.</summary>
    internal bool DoHear(Player player, Player speaker, int channel) =>
        Place(player, channel) is { } place && Place(speaker, channel) == place;

    /// <summary>Tells a player who has come what was said before.</summary>
    internal void Recall(Player player)
    {
        var lines = new List<JsonTree>();
        for (var channel = Kingdom; channel <= Home; channel++)
            lines.AddRange(Heard(player, channel).ConvertAll(line => Describe(line, channel, player)));
        if (lines.Count > 0)
            player.Push(ZemMsgNo.ACK_CHAT, JsonTree.Create("chatData", lines));
    }

    /// <summary>The card that came with a line.</summary>
    internal JsonTree Card(Player reader, int channel, string line) =>
        Heard(reader, channel).Find(heard => heard.GetString("id") == line)?.GetSubJsonTree("card")
            ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>Shows an egg as it is now to all who have seen it.</summary>
    internal void TellAgain(string egg)
    {
        foreach (var talk in m_talks.All)
            foreach (var line in talk.Lines.Where(line => line.GetString("card.giftId") == egg))
                Tell(talk.Id, line);
    }

    /// <summary>What a card says is put together here, as far as it can be known.</summary>
    JsonTree Check(Player player, JsonTree card)
    {
        var checkedCard = card.GetString("chatType") switch
        {
            ChatCard.Report => Mail.Share(player, card.Id("battle_id")),
            ChatCard.Egg => Group<EggActions>().Give(player, card),
            ChatCard.HeroWish => Group<HeroFighterActions>().Wish(player, card),
            _ => throw new Refusal(Refusal.BadRequest),
        };
        checkedCard["chatType"] = card["chatType"];
        return checkedCard;
    }

    void Tell(string place, JsonTree line)
    {
        foreach (var listener in Server.Players.Present)
            for (var channel = Kingdom; channel <= Home; channel++)
                if (Place(listener, channel) == place)
                    listener.Push(ZemMsgNo.ACK_CHAT, JsonTree.Create("chatData", new List<JsonTree> { Describe(line, channel, listener) }));
    }

    /// <summary>Where a lord speaks and listens in a channel, if he has it.</summary>
    string? Place(Player lord, int channel)
    {
        var (here, home) = (Castles.Place(lord).K, MoveActions.HomeOf(lord));
        return channel switch
        {
            Kingdom => RoomOf(here),
            Allies => Alliances.Of(lord) is { } alliance ? $"alliance-{alliance.Id}" : null,
            Language => $"language-{Group<Languages>().InChat(lord)}",
            _ => here == home ? null : RoomOf(home),
        };
    }

    static string RoomOf(int k) => $"kingdom-{k}";

    Talk Take(string place) => m_talks.Find(place) is { } known ? m_talks.Take(known) : m_talks.Create(place);

    JsonTree Describe(JsonTree line, int channel, Player listener)
    {
        var card = line.GetSubJsonTree("card");
        var speaker = Neighbours.Get(line.GetString("uid"));
        var lord = speaker.State.GetSubJsonTree("lord")!;
        if (card?.GetString("chatType") == ChatCard.Egg)
            card = Group<EggActions>().Show(card, listener);
        var told = JsonTree.Create("channel", channel, "content", line["text"], "json", card?.ToString() ?? "",
            "time", line.GetInt64("time").ToString(), "msgId", line["id"],
            "name", speaker.Name, "uid", speaker.Key, "nickname", lord.GetString("nickName"), "lang", Group<Languages>().InChat(speaker),
            "k", $"{Castles.Place(speaker).K}", "perKid", MoveActions.HomeOf(speaker), "vipLv", speaker.State.GetInt("user_info.vip_lv"),
            "head", lord.GetString("head"), "pHead", lord.GetInt("p_head"), "headBox", lord.GetString("headBox"),
            "lordShow", lord.GetString("lordShow"), "countryCode", lord.GetString("country_code"), "title", lord.GetString("titleId"),
            "ancientTitle", lord.GetString("ancientTitle"), "ancientTitleEndTime", lord.GetInt("ancientTitleEndTime"),
            "ancientTitleKid", lord.GetInt("ancientTitleKid"),
            "empireTitle", Group<EmpireWar>().TitleOf(MoveActions.HomeOf(speaker)));
        // Whoever has an alliance shows its name in brackets, even an empty one.
        if (Alliances.Of(speaker) is { } alliance)
            told.Merge(JsonTree.Create("gid", alliance.Id, "gSN", alliance.State.GetString("g_s_name"),
                "gFN", alliance.State.GetString("g_name"),
                "grade", $"{alliance.PostOf(speaker.Id)}", "unionTitle", alliance.Members.GetInt(speaker.Id + ".title")));
        return told;
    }
}
