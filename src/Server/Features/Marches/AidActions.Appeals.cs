/*
 * Turns an officer's appeal into at most two transport marches to his castle. transportMe checks
 * the good, his rank, the waiting time and the givers in that order, then has Give stock and send
 * each cart.
 */
namespace Crownmere.Server;

/// <remarks>Once a day an officer can ask his alliance for goods, and those who live nearest send carts.</remarks>
public sealed partial class AidActions
{
    const int Givers = 2, Day = 24 * Hour;

    const string NoRight = "msg_code_208", NotAgain = "aid_not_again", NobodyNear = "aid_nobody_near", Asked = "asked_for_goods";

    public JsonTree? transportMe(Player player, JsonTree request)
    {
        var (good, home) = (request.Id("res_id"), Castles.Place(player));
        if (!TransportRules.Goods.Contains(good))
            throw new Refusal(Refusal.BadRequest);
        // A lord without an alliance gives null here, which is refused like too low a post.
        if (Group<Alliances>().Of(player)?.PostOf(player.Id) is not >= Alliance.Deputy)
            throw new Refusal(NoRight);
        // The wait runs 24 hours from the last appeal, not until midnight.
        if (Now < player.Notes.GetInt64(Asked) + Day)
            throw new Refusal(NotAgain);
        var givers =
            Rallies.Idle(player).Where(ally =>
                MostGoods(ally) > 0 && Group<Wonders>().Way(ally, (home.X, home.Y)) is not null)
            .OrderBy(ally => MarchRules.Distance((home.X, home.Y), Site(ally))).Take(Givers).ToList();
        if (givers.Count == 0)
            throw new Refusal(NobodyNear);
        // Noted only after the last refusal, so an appeal that finds no giver doesn't use up the
        // day.
        player.Notes.SetInt64(Asked, Now);
        foreach (var ally in givers)
            Give(Server.Players.Take(ally), good, home);
        return null;

        static (int X, int Y) Site(Player lord) => (Castles.Place(lord).X, Castles.Place(lord).Y);
    }

    /// <summary>Sends half a cartload. Lords of the server don't harvest, so they get first what they send.</summary>
    void Give(Player ally, string good, (int K, int X, int Y) home)
    {
        // With a limit of 1000 and MostGoods of 5000 the load is 2500; a Spare of 2000 then adds
        // 500, and one of 3000 adds nothing.
        var load = Math.Max(Rules.GetInt64("union_carry_limit"), MostGoods(ally) / 2);
        ally.Change(good, Math.Max(0, load - Spare(ally, good)));
        Marches.Send(ally, MARCH_TP.MARCH_TP_TRANSPORT, home, new(), [], false, order: JsonTree.Create(
            "formation", new JsonTree(), "resources", new List<JsonTree> { JsonTree.Create("k", good, "v", load) }));
    }
}
