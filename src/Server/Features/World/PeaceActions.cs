/*
 * Starts and ends a lord's truce on request. setPeaceBuff goes through its refusals before it
 * writes anything, so a refused request leaves truce, cooldown, prisoners and guests as they were.
 * Then it stores the truce and the cooldown in the player's state, sends prisoners and guests
 * away, and passes the end on to Castles.
 */
namespace Crownmere.Server;

/// <summary>The peace that a lord may ask for once a day: nobody attacks his city while it lasts.</summary>
[Answers("WorldwarAction")]
public sealed class PeaceActions(GameServer server) : ActionGroup(server)
{
    const string Peace = "time_buff." + Castles.Truce, Pause = "peace_cd";

    public override void Prepare(Player player) => player.State.SetInt("actAuthority.peace", 1);

    public JsonTree? setPeaceBuff(Player player, JsonTree request)
    {
        // A cooldown that ends exactly now no longer blocks.
        if (CityOf(player).Level(City.Castle) < Rules.GetInt("peace_unlock") || player.State.GetInt64(Pause) > Now)
            throw new Refusal(Refusal.BadRequest);
        if (Group<FeverActions>().Has(player))
            throw new Refusal(FeverActions.Restless);
        if (Castles.IsOnWondersLand(player))
            throw new Refusal("peace_not_here");
        if (HallowActions.Worn(player) is not null)
            throw new Refusal("msg_paix_04");
        // Whoever comes while he is asked about others stays until he is asked anew.
        if (request.GetString("guests") == "0" && Group<AidActions>().HasGuests(player)
            || request.GetString("prisoners") == "0" && Group<PrisonActions>().HeldBy(player).Any())
            throw new Refusal(Refusal.BadRequest);
        var end = Now + Server.Tables["peace_buff"].GetInt64("peace_time.buff_time");
        player.Default("time_buff", new JsonTree());
        // The list is written with this one entry, so a new truce replaces an earlier one instead
        // of adding to it.
        player.State.SetSubJsonTreeList(Peace, [JsonTree.Create("add", 1, "endTime", end)]);
        // Counted from now, not from the truce's end: at 1000, with a peace_cd of 500, this check
        // passes again from 1500 on.
        player.State[Pause] = Now + Rules.GetInt64(Pause);
        Group<PrisonActions>().ReleaseAll(player);
        Group<AidActions>().SendHome(player);
        Castles.TellOfPeace(player, end);
        return JsonTree.Create("time_buff", player.State["time_buff"], Pause, player.State[Pause]);
    }

    public JsonTree? delPeaceBuff(Player player, JsonTree request)
    {
        Castles.EndTruce(player);
        return JsonTree.Create("time_buff", player.State["time_buff"]);
    }
}
