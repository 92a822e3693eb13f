using ZemPb3;

namespace Crownmere.Server;

/// <remarks>How strong the armies are that come to a player's city, and who goes with them.</remarks>
public sealed partial class Rivals
{
    /// <summary>
    /// How strong the armies are that come, as a part of what is needed against a city. Nobody can tell beforehand, and none follows from
    /// the one before.
    /// </summary>
    const double Smallest = 0.5, Largest = 1.5;

    /// <summary>
    /// Lords reckon with what others have who have built as high, and only partly with what they find. So whoever has more for his castle
    /// holds his city more often, within these bounds.
    /// </summary>
    const double Rumour = 0.12, LeastFeared = 1.12, MostFeared = 0.8;

    /// <summary>In a war nobody goes against a city with a smaller part of its defenders' strength.</summary>
    const double Weakest = 1 / 3.0;

    /// <summary>Nobody sets out with a smaller part of those whom he may lead.</summary>
    const double Fewest = 0.1;

    /// <summary>How much strength a rally still waits for.</summary>
    const string Missing = "missing";

    /// <summary>Lets a lord set out against a player's city, and call his allies when he may not lead enough alone.</summary>
    internal void Attack(Player rival, Player player)
    {
        var wanted = Draw(player);
        if (!CanCall(rival) || Best(rival, player).Strength >= wanted)
        {
            SendAlone(rival, player, wanted);
            return;
        }
        var room = Rallies.Capacity(rival);
        var army = Best(rival, player, room, FuryFor(wanted, rival, player, room));
        var call = Marches.Send(rival, MARCH_TP.MARCH_TP_MASS_PUBLISH, Castles.Place(player), army.Soldiers, army.Heroes, false,
            order: JsonTree.Create("lastTime", Server.Tables["tolvar_aggregation"].GetInt("2"), "onTime", 1));
        call.Lessons = army.Lessons;
        call.Notes[Missing] = wanted - army.Strength;
    }

    /// <summary>
    /// How much more soldiers must bear where there is no room for enough of them, or nobody has more. Else the greatest lords would be
    /// left in peace for good.
    /// </summary>
    double FuryFor(double wanted, Player leader, Player player, long room)
    {
        var (calm, furious) = (Best(leader, player, room), Best(leader, player, room, 1));
        var lacking = wanted / (calm.Strength * room / Count(calm.Soldiers));
        // The strength of an army grows with the root of how much it bears.
        return Math.Max(0, (lacking * lacking - 1) / (Math.Pow(furious.Strength / calm.Strength, 2) - 1));
    }

    /// <summary>What a lord brings to a rally against a player's city; null when the rally is for something else.</summary>
    /// <param name="call">The rally.</param>
    /// <param name="lord">An ally of its leader.</param>
    /// <param name="room">How many more soldiers may come.</param>
    internal Raid? HelpFor(March call, Player lord, long room)
    {
        if (!call.Notes.ContainsKey(Missing))
            return null;
        var missing = call.Notes.GetDouble(Missing);
        var help = Muster(lord, call.Lessons, int.MaxValue, room).For(missing);
        Marches.Take(call.Id).Notes[Missing] = missing - help.Strength;
        return help;
    }

    March SendAlone(Player rival, Player player, double wanted)
    {
        var army = ArmyOf(rival, player, wanted);
        var march = Marches.Send(rival, MARCH_TP.MARCH_TP_ATK_PLAYER, Castles.Place(player), army.Soldiers, army.Heroes, false);
        march.Lessons = army.Lessons;
        return march;
    }

    /// <summary>An army of soldiers like the city's defenders, if the rival has enough of them.</summary>
    Raid ArmyOf(Player rival, Player player, double wanted)
    {
        var (best, alike) = (Best(rival, player), Muster(rival, Attacks.LessonsOf(player), UsualStrength(player)));
        wanted = Math.Max(wanted, Fewest * best.Strength);
        if (best.Strength < wanted)
            return Best(rival, player, fury: FuryFor(wanted, rival, player, Count(best.Soldiers)));
        return (alike.Strength >= wanted ? alike : best).For(wanted);
    }

    /// <summary>Whether a lord may not lead enough soldiers against a player's city alone.</summary>
    internal bool NeedsHelp(Player rival, Player player) => Best(rival, player).Strength < Largest * NeededAgainst(player);

    /// <summary>Whether lords have enough soldiers left to be a danger to a player's city, the first of them as their leader.</summary>
    internal bool AreFeared(List<Player> lords, Player player) => AttackActions.AtHome(lords[0]).Count > 0
        && lords.Sum(lord => Best(lord, player).Strength) >= Weakest * DefenceOf(player);

    bool CanCall(Player rival) => Rallies.Capacity(rival) > 0 && Rallies.Idle(rival).Any();

    /// <summary>
    /// Lords come where they can fill all their carts, and to lead a lord away whom his soldiers defend. While most of them are out, there
    /// is no honour in that.
    /// </summary>
    bool IsWorthIt(Player rival, Player player) => Attacks.SpoilsOf(player) >= Marches.Load(Best(rival, player).Soldiers)
        || Group<PrisonActions>().CanCatch(player) && IsDefended(player, rival) && AreMostHome(player);

    /// <summary>Whether no more of a lord's soldiers are out than at home.</summary>
    internal static bool AreMostHome(Player lord) =>
        lord.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("curnum") - kind.GetInt64("march")) >= 0;

    /// <summary>Whether a city has as many defenders as the smallest army that a rival would send, by their strength.</summary>
    internal bool IsDefended(Player player, Player rival) => DefenceOf(player) >= Fewest * Best(rival, player).Strength;

    /// <summary>How strong the next army is that comes to a player's city.</summary>
    double Draw(Player player) => (Smallest + (Largest - Smallest) * Server.Chance.NextDouble()) * NeededAgainst(player);

    /// <summary>How strong an army must be, as far as others can tell, to be a match for a city.</summary>
    double NeededAgainst(Player player)
    {
        var (usual, defence) = (Server.Tables.Row("neighbour_castle", $"{CityOf(player).Level(City.Castle)}").GetDouble("defence"),
            Math.Max(1, DefenceOf(player)));
        return Math.Clamp(Math.Pow(usual / defence, Rumour), MostFeared, LeastFeared) * defence;
    }

    double DefenceOf(Player player) => Attacks.DefendersOf(player).Sum(host => Fight.Strength(Server.Tables["soldier"], host));

    /// <summary>How strong one of a city's defenders is, on average.</summary>
    double UsualStrength(Player lord)
    {
        var all = Attacks.DefendersOf(lord).ConvertAll(static host => host.Soldiers);
        return all.Sum(soldiers => soldiers.GetKeys().Sum(id => soldiers.GetInt64(id) * StrengthOf(id))) / Math.Max(1.0, all.Sum(Count));
    }

    long StrengthOf(string soldier) => Server.Tables["soldier"].GetInt64(soldier + ".strength");

    static long Count(JsonTree soldiers) => soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));

    /// <param name="rival">Whose soldiers.</param>
    /// <param name="player">Against whom.</param>
    /// <param name="room">How many may go at most.</param>
    /// <param name="fury">How much more they bear than those whom they attack have learnt.</param>
    Raid Best(Player rival, Player player, long room = long.MaxValue, double fury = 0)
    {
        var lessons = Attacks.LessonsOf(player);
        lessons.AddFloat("29_hp", (float)fury);
        return Muster(rival, lessons, int.MaxValue, room);
    }

    /// <summary>All whom a lord may lead against a player.</summary>
    /// <param name="rival">Whose soldiers.</param>
    /// <param name="lessons">What those know whom they attack. They have learnt it too, so that it comes down to their number.</param>
    /// <param name="strength">Those who are nearest to it go first.</param>
    /// <param name="room">How many may go at most.</param>
    Raid Muster(Player rival, JsonTree lessons, double strength, long room = long.MaxValue)
    {
        var heroes = rival.State.GetSubJsonTreeList(HeroActions.Roster).Where(static hero => hero.GetInt("march") == 0)
            .OrderByDescending(static hero => hero.GetInt("lv")).Take(1).Select(static hero => hero.GetString("id")).ToList();
        var soldiers = Marches.Muster(new(rival), room, rival.State.GetSubJsonTreeList("soldier_list")
            .OrderBy(kind => Math.Abs(strength - StrengthOf(kind.GetString("soldier_id")))), heroes);
        return new(soldiers, heroes, lessons,
            Fight.Strength(Server.Tables["soldier"], Attacks.HostOf(new(rival, lessons), soldiers, heroes)));
    }

    /// <summary>An army against a city.</summary>
    /// <param name="Lessons">What its soldiers have learnt for it.</param>
    internal sealed record Raid(JsonTree Soldiers, List<string> Heroes, JsonTree Lessons, double Strength)
    {
        /// <summary>As many of each kind as are so strong together, or all.</summary>
        public Raid For(double strength)
        {
            var (share, soldiers) = (Math.Clamp(strength / Strength, 0, 1), new JsonTree());
            foreach (var id in Soldiers.GetKeys())
                if ((long)Math.Ceiling(Soldiers.GetInt64(id) * share) is > 0 and var count)
                    soldiers[id] = count;
            return this with { Soldiers = soldiers, Strength = Strength * share };
        }
    }
}
