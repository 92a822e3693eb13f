namespace Crownmere.Server;

/// <summary>A golden egg that a lord has given to his allies, and who has had how much of it.</summary>
public sealed class Egg : Record
{
    public string Item => State.GetString("item");

    public long End => State.GetInt64("end");

    /// <summary>The lords who have opened it, by their player ids, with their shares.</summary>
    public JsonTree Shares => State.GetSubJsonTree("shares")!;

    public long Given => Shares.GetKeys().Sum(id => Shares.GetInt64(id));
}

/// <summary>Golden eggs: a prize that a lord shares with his allies, and luck decides how.</summary>
[Answers("ChatAction")]
public sealed class EggActions(GameServer server) : ActionGroup(server), ILife
{
    const int Lasts = Span.Day;

    /// <summary>When the next ally has an egg to give, after the last one, and what an alliance notes of that.</summary>
    const int Soonest = Span.Day, Latest = 60 * Span.Hour;

    const string Next = "next_egg";

    const string TooMany = "wold_Diamond_GoldenEgg_2", TooOld = "wold_Diamond_GoldenEgg_3", Empty = "wold_Diamond_GoldenEgg_4";

    /// <summary>Whoever gets so many times his share is announced.</summary>
    const int MuchLuck = 3;

    readonly Records<Egg> m_eggs = new(server, "egg");

    public JsonTree getEggInfo(Player player, JsonTree request) => JsonTree.Create("egg_info", Describe(Find(request.Id("egg_id"))));

    public JsonTree getGoldEgg(Player player, JsonTree request)
    {
        var card = Group<ChatActions>().Card(player, request.Number("tp"), request.Id("msg_id"));
        var egg = m_eggs.Take(Find(card.GetString("giftId")));
        var today = OpenedToday(player, egg.Item);
        if (today >= Rules.GetInt("egg_collect_limit." + egg.Item))
            throw new Refusal(TooMany);
        player.State.SetInt(Today(egg.Item), today + 1);
        player.State.SetInt64(Today(egg.Item) + "_next_time", Server.Clock.NextMidnight);
        var change = player.Change(Row(egg).GetString("reward"), Open(egg, player));
        return JsonTree.Create("gold_egg_num", today + 1, "egg_info", Describe(egg), "syncItem", new List<JsonTree> { change });
    }

    int ILife.Pause(Player player) => Server.Chance.Next(10 * Span.Minute, 30 * Span.Minute);

    /// <summary>An ally gives an egg, each time another one.</summary>
    void ILife.Act(Player player)
    {
        if (Alliances.Of(player) is not { } alliance || alliance.Notes.GetInt64(Next) > Now)
            return;
        Alliances.Take(alliance.Id).Notes[Next] = Now + Server.Chance.Next(Soonest, Latest);
        Give(alliance);
    }

    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);

    [Command(": an ally of everyone who is here gives a golden egg")]
    public void egg(string arguments)
    {
        foreach (var alliance in Server.Players.TakePresent().Select(Alliances.Of).OfType<Alliance>().Distinct().ToList())
            Give(alliance);
    }

    /// <summary>Takes an egg out of a lord's bag, and gives the card that brings it to his allies.</summary>
    internal JsonTree Give(Player giver, JsonTree card)
    {
        var item = card.Id("item");
        if (!Server.Tables["gold_egg"].ContainsKey(item))
            throw new Refusal(Refusal.BadRequest);
        giver.Pay(JsonTree.Create(item, 1));
        return Lay(giver.Id, item);
    }

    /// <summary>What a card says of its egg to one who sees it.</summary>
    internal JsonTree Show(JsonTree card, Player reader)
    {
        var shown = card.Clone();
        // The talk may remember an egg for longer than it keeps.
        shown.Merge(m_eggs.Find(card.GetString("giftId")) is not { } egg ? JsonTree.Create("get", 1)
            : JsonTree.Create("deadLine", egg.End, "pickNum", egg.Shares.Count, "get", egg.Shares.ContainsKey(reader.Id) ? 1 : 0));
        return shown;
    }

    /// <summary>Lets an ally who is played by the server open an egg, and after him the next one.</summary>
    internal void OpenLater(JsonTree about)
    {
        if (m_eggs.Find(about.GetString("egg")) is not { } egg || egg.End <= Now || egg.Shares.Count >= Row(egg).GetInt("collect_limit")
            || Alliances.Of(Neighbours.Get(egg.State.GetString("uid"))) is not { } alliance)
            return;
        if (alliance.People.Find(id => Neighbours.IsActive(id) && !egg.Shares.ContainsKey(id)) is not { } next)
            return;
        Open(m_eggs.Take(egg), Neighbours.Get(next));
        Wait(egg);
    }

    Egg Find(string id) => m_eggs.Find(id) ?? throw new Refusal(TooOld);

    JsonTree Row(Egg egg) => Server.Tables.Row("gold_egg", egg.Item);

    int OpenedToday(Player player, string item) =>
        player.State.GetInt64(Today(item) + "_next_time") > Now ? player.State.GetInt(Today(item)) : 0;

    static string Today(string item) => "gold_egg_num." + item;

    void Give(Alliance alliance)
    {
        if (Group<Lives>().Choose("egg", Alliances.Members(alliance), lord => Neighbours.Has(lord.Id)) is { } lord)
            Group<ChatActions>().Say(lord, ChatActions.Allies, "", Lay(lord.Id, "D_EGG"));
    }

    JsonTree Lay(string giver, string item)
    {
        // The last egg is still there, so no number comes twice.
        var id = $"{m_eggs.All.Select(static egg => int.Parse(egg.Id)).DefaultIfEmpty().Max() + 1}";
        foreach (var old in m_eggs.All.Where(egg => egg.End + Lasts < Now).ToList())
            m_eggs.Remove(old);
        var egg = m_eggs.Create(id);
        egg.State["item"] = item;
        egg.State["uid"] = giver;
        egg.State["end"] = Now + Lasts;
        egg.State["shares"] = new JsonTree();
        Wait(egg);
        return JsonTree.Create("chatType", ChatCard.Egg, "giftId", id, "item", item);
    }

    void Wait(Egg egg) =>
        Server.Agenda.Add(Now + Server.Chance.Next(Span.Minute, 10 * Span.Minute), OpenLater, JsonTree.Create("egg", egg.Id));

    /// <summary>Gives a lord his share: up to twice what is left for each, and the last one gets the rest.</summary>
    long Open(Egg egg, Player lord)
    {
        var (row, left) = (Row(egg), Row(egg).GetInt("collect_limit") - egg.Shares.Count);
        if (egg.End <= Now)
            throw new Refusal(TooOld);
        if (left < 1 || egg.Shares.ContainsKey(lord.Id))
            throw new Refusal(Empty);
        var rest = row.GetInt("sum") - (int)egg.Given;
        var share = left == 1 ? rest : Server.Chance.Next(1, Math.Max(2, 2 * rest / left));
        egg.Shares[lord.Id] = share;
        Group<ChatActions>().TellAgain(egg.Id);
        if (share >= MuchLuck * row.GetInt("sum") / row.GetInt("collect_limit") && Alliances.Of(lord) is { } alliance)
            NoticeActions.Publish(Alliances.Present(alliance), NoticeKind.LuckWithEgg,
                "str", lord.Name, "str", $"{share}", "sender", lord.Name, "lord_head", Face(lord));
        return share;
    }

    JsonTree Describe(Egg egg)
    {
        var lords = new JsonTree();
        foreach (var id in egg.Shares.GetKeys().Append(egg.State.GetString("uid")).Distinct())
        {
            var lord = Neighbours.Get(id);
            var face = Face(lord);
            face.Merge(JsonTree.Create("name", lord.Name, "gSName", Alliances.Of(lord)?.State.GetString("g_s_name") ?? "",
                "num", egg.Shares.GetInt64(id)));
            lords[lord.Key] = face;
        }
        return JsonTree.Create("item", egg.Item, "sendUidk", Neighbours.Get(egg.State.GetString("uid")).Key,
            "pickNum", egg.Shares.Count,
            "diamond", egg.Given, "sum", Row(egg).GetInt("sum"), "deadLine", egg.End, "uidk", lords);
    }

    static JsonTree Face(Player lord) => JsonTree.Create("uidk", lord.Key, "head", lord.State.GetString("lord.head"),
        "p_head", lord.State.GetInt("lord.p_head"),
        "headBox", lord.State.GetString("lord.headBox"), "lordShow", lord.State.GetString("lord.lordShow"));
}
