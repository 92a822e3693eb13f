using ZemPb3;

namespace Crownmere.Server;

/// <remarks>How strong the armies are that come to a player's city, and who goes with them.</remarks>
public sealed partial class Rivals
{
    /// <summary>
    /// How strong the first army is that comes, and the strongest, as a part of the city's defence. Each that is beaten back makes the
    /// next one stronger by as much as the first one had.
    /// </summary>
    const double First = 0.5, Boldest = 1.5;

    /// <summary>In a war nobody goes against a city with a smaller part of its defenders' strength.</summary>
    const double Weakest = 1 / 3.0;

    /// <summary>Nobody sets out with a smaller part of those whom he may lead.</summary>
    const double Fewest = 0.1;

    /// <summary>
    /// So much harder soldiers strike for each army that was beaten back before theirs. Against the greatest lords no rally holds enough.
    /// </summary>
    const float Anger = 0.25f;

    /// <summary>How much strength a rally still waits for.</summary>
    const string Missing = "missing";

    /// <summary>Lets a lord set out against a player's city, and call his allies when he may not lead enough alone.</summary>
    internal void Attack(Player rival, Player player)
    {
        if (!CanCall(rival) || !NeedsHelp(rival, player))
        {
            SendAlone(rival, player);
            return;
        }
        var army = Best(rival, player, Rallies.Capacity(rival));
        var call = Marches.Send(rival, MARCH_TP.MARCH_TP_MASS_PUBLISH, Castles.Place(player), army.Soldiers, army.Heroes, false,
            order: JsonTree.Create("lastTime", Server.Tables["tolvar_aggregation"].GetInt("2"), "onTime", 1));
        call.State["boons"] = army.Lessons;
        call.Notes[Missing] = WantedAgainst(player) - army.Strength;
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
        var help = Best(lord, Server.Players.ByKey(call.State.GetString("dstUid"))!, room).For(missing);
        Marches.Take(call.Id).Notes[Missing] = missing - help.Strength;
        return help;
    }

    March SendAlone(Player rival, Player player)
    {
        var army = ArmyOf(rival, player);
        var march = Marches.Send(rival, MARCH_TP.MARCH_TP_ATK_PLAYER, Castles.Place(player), army.Soldiers, army.Heroes, false);
        march.State["boons"] = army.Lessons;
        return march;
    }

    /// <summary>
    /// An army that the city's defenders could beat if there are more than a few, of soldiers like theirs if the rival has enough of them.
    /// </summary>
    Raid ArmyOf(Player rival, Player player)
    {
        var (best, alike) = (Best(rival, player), Muster(rival, player, UsualStrength(player)));
        var wanted = Math.Max(WantedAgainst(player), Fewest * best.Strength);
        return (alike.Strength >= wanted ? alike : best).For(wanted);
    }

    /// <summary>Whether a lord can bring as many as he needs, alone or with his allies.</summary>
    bool IsMatch(Player rival, Player player) => CanCall(rival) || !NeedsHelp(rival, player);

    /// <summary>Whether a lord may not lead enough soldiers against a player's city alone.</summary>
    internal bool NeedsHelp(Player rival, Player player) => Best(rival, player).Strength < WantedAgainst(player);

    /// <summary>Whether lords have enough soldiers left to be a danger to a player's city, the first of them as their leader.</summary>
    internal bool AreFeared(List<Player> lords, Player player) => AttackActions.AtHome(lords[0]).Count > 0
        && lords.Sum(lord => Best(lord, player).Strength) >= Weakest * DefenceOf(player);

    bool CanCall(Player rival) => Rallies.Capacity(rival) > 0 && Rallies.Idle(rival).Any();

    /// <summary>Lords come where they can fill all their carts, and to lead a lord away whom his soldiers defend.</summary>
    bool IsWorthIt(Player rival, Player player) => Attacks.SpoilsOf(player) >= Marches.Load(Best(rival, player).Soldiers)
        || Group<PrisonActions>().CanCatch(player) && IsDefended(player, rival);

    /// <summary>Whether a city has as many defenders as the smallest army that a rival would send, by their strength.</summary>
    internal bool IsDefended(Player player, Player rival) => DefenceOf(player) >= Fewest * Best(rival, player).Strength;

    double WantedAgainst(Player player) => Math.Min(Boldest, First * (1 + player.Notes.GetInt(Beaten))) * DefenceOf(player);

    double DefenceOf(Player player) => Attacks.DefendersOf(player).Sum(host => Fight.Strength(Server.Tables["soldier"], host));

    /// <summary>How strong one of a city's defenders is, on average.</summary>
    double UsualStrength(Player lord)
    {
        var all = Attacks.DefendersOf(lord).ConvertAll(static host => host.Soldiers);
        return all.Sum(soldiers => soldiers.GetKeys().Sum(id => soldiers.GetInt64(id) * StrengthOf(id))) / Math.Max(1.0, all.Sum(Count));
    }

    long StrengthOf(string soldier) => Server.Tables["soldier"].GetInt64(soldier + ".strength");

    static long Count(JsonTree soldiers) => soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));

    Raid Best(Player rival, Player player, long room = long.MaxValue) => Muster(rival, player, int.MaxValue, room);

    /// <summary>
    /// All whom a lord may lead against a player. They have learnt what those know whom they attack, so that it comes down to their number.
    /// </summary>
    /// <param name="rival">Whose soldiers.</param>
    /// <param name="player">Against whom.</param>
    /// <param name="strength">Those who are nearest to it go first.</param>
    /// <param name="room">How many may go at most.</param>
    Raid Muster(Player rival, Player player, double strength, long room = long.MaxValue)
    {
        var heroes = rival.State.GetSubJsonTreeList(HeroActions.Roster).Where(static hero => hero.GetInt("march") == 0)
            .OrderByDescending(static hero => hero.GetInt("lv")).Take(1).Select(static hero => hero.GetString("id")).ToList();
        var soldiers = Marches.Muster(rival, room, rival.State.GetSubJsonTreeList("soldier_list")
            .OrderBy(kind => Math.Abs(strength - StrengthOf(kind.GetString("soldier_id")))), heroes);
        var lessons = Attacks.LessonsOf(player);
        lessons.AddFloat("29_dmg", Anger * player.Notes.GetInt(Beaten));
        return new(soldiers, heroes, lessons,
            Fight.Strength(Server.Tables["soldier"], Attacks.HostOf(rival, soldiers, heroes, boons: lessons)));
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
