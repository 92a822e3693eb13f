/*
 * Trades the experience a lord has above the highest threshold in lord_exp for energy, within a
 * limit that also depends on what he has gained today. Each exchange notes the next midnight, and
 * Settle clears the day's count once that has come.
 */
namespace Crownmere.Server;

/// <summary>Experience beyond the last level becomes energy, a little each day.</summary>
[Answers("ItemAction")]
public sealed class ExchangeActions(GameServer server) : ActionGroup(server)
{
    const string Day = "exchange_day", Today = "lord.today_exchange", Experience = "lord.exp";

    public override void Settle(Player player)
    {
        if (player.Notes.GetInt64(Day) <= Now)
            player.State.SetInt(Today, 0);
    }

    public JsonTree? addPowerByOverExp(Player player, JsonTree request)
    {
        var exp = request.Count("exp");
        var (levels, before, today) = (Server.Tables["lord_exp"], player.State.GetInt64(Experience), player.State.GetInt64(Today));
        // Only the surplus counts: with 1200 and a highest threshold of 1000, 200 go into the
        // limit. A refusal here leaves the state untouched.
        if (exp > EnergyRules.MostExperience(Server.Tables, before - levels.Keys.Max(level => levels.GetInt64(level)), today))
            throw new Refusal(Refusal.NotEnough);
        var (left, gain) = (before - exp, exp * EnergyRules.ForExperience(Server.Tables));
        // Counts the energy gained, not the experience spent.
        today += gain;
        player.Notes[Day] = Server.Clock.NextMidnight;
        player.State.SetInt64(Today, today);
        player.State.SetInt64(Experience, left);
        return JsonTree.Create("today_exchange", today, "lord_exp", left,
            "a_power", Group<LordActions>().AddEnergy(player, gain), "a_power_t", player.State["a_power_t"]);
    }
}
