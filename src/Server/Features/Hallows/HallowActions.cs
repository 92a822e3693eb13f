namespace Crownmere.Server;

/// <summary>
/// The hallows. There is one of each in the world. A lord wears one of his; it makes him stronger and pays for a certain item, again
/// and again after a rest.
/// </summary>
[Answers("HallowsAction")]
public sealed class HallowActions(GameServer server) : ActionGroup(server)
{
    const string Record = "lord.hallows", List = Record + ".list";
    const int Protection = 3 * Span.Day, Pause = 8 * Span.Hour;

    JsonTree Hallows => Server.Tables["hallows"];

    /// <summary>Some of them were found before the player came.</summary>
    public override void Prepare(Player player)
    {
        if (player.State.GetSubJsonTree(Record) is not null)
            return;
        player.State.SetSubJsonTree(Record, JsonTree.Create("c_t", 0, "list", new JsonTree()));
        foreach (var id in Hallows.Keys.Where(id => Hallows.GetString(id + ".holder") == player.Id))
            Add(player, id);
    }

    public override void MakeVeteran(Player player)
    {
        foreach (var id in new[] { "HALLOWS_1", "HALLOWS_2" })
            Give(player, id);
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (Worn(player) is { } id)
            buffs.AddNumberic(Effects.Sum(Server.Tables["hallows_effect"].GetSubJsonTree(id)));
    }

    /// <summary>Wears another one, which can't be changed again for a while.</summary>
    public JsonTree? equipHallows(Player player, JsonTree request)
    {
        var (record, id) = (player.State.GetSubJsonTree(Record)!, request.Id("id"));
        if (record.GetSubJsonTree("list." + id) is not { } chosen || chosen.GetInt("on") == 1 || record.GetInt64("c_t") > Now)
            throw new Refusal(Refusal.BadRequest);
        foreach (var hallow in record.GetSubJsonTreeList("list"))
            hallow["on"] = hallow == chosen ? 1 : 0;
        record["c_t"] = Now + Pause;
        Castles.Tell(player);
        return record;
    }

    /// <summary>Who holds which.</summary>
    public JsonTree? hallowsList(Player player, JsonTree request)
    {
        var held = new List<JsonTree>();
        foreach (var id in Hallows.Keys)
            if (HolderOf(id) is { } lord)
            {
                var (k, x, y) = Castles.Place(lord);
                held.Add(JsonTree.Create("id", id, "owner", lord.Key, "u_n", lord.Name,
                    "g_n", Alliances.Of(lord)?.State.GetString("g_s_name") ?? "",
                    "p_t", lord.State.GetInt64($"{List}.{id}.p_t"), "pos", JsonTree.Create("k", k, "x", x, "y", y)));
            }
        return JsonTree.Create("list", held, "unowned_list", new List<string>());
    }

    [Command("<number>: somebody who is here wins a hallow, whoever held it")]
    public string hallow(string arguments)
    {
        var id = "HALLOWS_" + arguments;
        if (!Hallows.ContainsKey(id) || Server.Players.TakePresent().FirstOrDefault() is not { } winner)
            return "There is no such hallow, or nobody is here.";
        Give(winner, id);
        return "";
    }

    /// <summary>Whoever takes a lord's city takes his hallows too, but for those that he won just now.</summary>
    internal void Win(Player winner, Player loser)
    {
        var owned = loser.State.GetTree(List);
        foreach (var id in owned.GetKeys().FindAll(id => owned.GetInt64(id + ".p_t") <= Now))
        {
            Give(winner, id);
            Mail.Send(winner, "hallow_won", null, MailWord.Key("item_name_" + id), loser.Name);
            Mail.Send(loser, "hallow_lost", null, MailWord.Key("item_name_" + id), winner.Name);
        }
    }

    /// <summary>The hallow that a lord wears.</summary>
    internal static string? Worn(Player player) => player.State.GetSubJsonTree(List)?
        .FirstOrDefault(static pair => pair.Value is JsonTree hallow && hallow.GetInt("on") == 1).Key;

    /// <summary>Brings the item that a lord is about to spend, when he has asked his hallow to pay for it.</summary>
    internal void PayFor(Player player, JsonTree request, string item)
    {
        if ((request.OptionalId("hallowsId") is { Length: > 0 } id ? id : request.OptionalId("hallowId")) is not { Length: > 0 } payer)
            return;
        if (payer != Worn(player) || Hallows.GetString(payer + ".item") != item || player.State.GetInt64($"{List}.{payer}.u_t") > Now)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt64($"{List}.{payer}.u_t", Now + Hallows.GetInt64(payer + ".cd"));
        player.Change(item, 1);
    }

    /// <summary>Whoever has held it from the beginning may not have settled yet.</summary>
    Player? HolderOf(string id) => Server.Players.All.FirstOrDefault(lord => lord.State.GetSubJsonTree($"{List}.{id}") is not null)
        ?? (Hallows.GetString(id + ".holder") is { Length: > 0 } first && Server.Players.Find(first) is null ? Neighbours.Get(first) : null);

    /// <summary>Brings a hallow to a lord, whoever held it.</summary>
    void Give(Player winner, string id)
    {
        if (HolderOf(id) is { } loser)
            Remove(Server.Players.Take(loser.Id), id);
        Add(winner, id);
        Castles.Tell(winner);
    }

    /// <summary>The first one is worn at once.</summary>
    void Add(Player player, string id)
    {
        player.State.SetSubJsonTree($"{List}.{id}",
            JsonTree.Create("on", Worn(player) is null ? 1 : 0, "u_t", 0, "p_t", Now + Protection, "idu", $"{id}-{player.Id}"));
        player.Change(id, 1);
    }

    /// <summary>Another one takes the place of the one that was worn.</summary>
    void Remove(Player player, string id)
    {
        player.Change(id, -1);
        player.State.GetSubJsonTree(List)!.Remove(id);
        if (Worn(player) is null && player.State.GetSubJsonTreeList(List).FirstOrDefault() is { } next)
            next["on"] = 1;
        Castles.Tell(player);
    }
}
