namespace Crownmere.Server;

/// <remarks>Once a day an officer can ask his alliance for goods, and those who live nearest send carts.</remarks>
public sealed partial class AidActions
{
    const int Givers = 2;

    const string NoRight = "msg_code_208", NotAgain = "aid_not_again", NobodyNear = "aid_nobody_near", Asked = "asked_for_goods";

    public void transportMe(Player player, JsonTree request)
    {
        var good = request.Id("res_id");
        if (!TransportRules.Goods.Contains(good))
            throw new Refusal(Refusal.BadRequest);
        if (Alliances.Of(player)?.PostOf(player.Id) is not >= Alliance.Deputy)
            throw new Refusal(NoRight);
        if (Now < player.Notes.GetInt64(Asked) + Span.Day)
            throw new Refusal(NotAgain);
        if (GiversFor(player) is not { Count: > 0 } givers)
            throw new Refusal(NobodyNear);
        Ask(player, good, givers);
    }

    /// <summary>His allies read it in their chat, and a click leads them to their carts.</summary>
    void Ask(Player lord, string good, List<Player> givers)
    {
        var home = Castles.Place(lord);
        lord.Notes.SetInt64(Asked, Now);
        NoticeActions.Publish(Server.Players.Present.Where(player => player != lord && Alliances.AreAllies(player, lord)),
            NoticeKind.GoodsNeeded, "str", lord.Name, "res_id", good, "k", $"{home.K}", "x", $"{home.X}", "y", $"{home.Y}");
        foreach (var ally in givers)
            Give(Server.Players.Take(ally), good, home);
    }

    List<Player> GiversFor(Player lord)
    {
        var home = Castles.Cell(lord);
        return [.. Rallies.Idle(lord).Where(ally => MostGoods(ally) > 0 && Wonders.Way(ally, home) is not null)
            .OrderBy(ally => MarchRules.Distance(home, Castles.Cell(ally))).Take(Givers)];
    }

    /// <summary>Sends half a cartload. Lords of the server don't harvest, so they get first what they send.</summary>
    void Give(Player ally, string good, (int K, int X, int Y) home)
    {
        var load = Math.Max(Rules.GetInt64("union_carry_limit"), MostGoods(ally) / 2);
        ally.Change(good, Math.Max(0, load - Spare(ally, good)));
        Marches.Send(ally, MARCH_TP.MARCH_TP_TRANSPORT, home, new(), [], false, order: JsonTree.Create(
            "formation", new JsonTree(), "resources", new List<JsonTree> { JsonTree.Create("k", good, "v", load) }));
    }
}
