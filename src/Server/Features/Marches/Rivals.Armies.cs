using ZemPb3;

namespace Crownmere.Server;

/// <remarks>How strong the armies are that come to a player's city, and who goes with them.</remarks>
public sealed partial class Rivals
{
    /// <summary>
    /// How strong the armies are that come, as a part of what fits a city. Nobody can tell beforehand, and none follows from the one
    /// before.
    /// </summary>
    const double Smallest = 0.4, Largest = 1.25;

    /// <summary>
    /// Lords reckon with all that a lord has, wherever his soldiers are, and partly with what others have who have built as high. So
    /// whatever he has more than they helps him to hold his city, within these bounds: none is safe for good, and none lost.
    /// </summary>
    const double Rumour = 0.5, Weakest = 0.7, Strongest = 1.2;

    /// <summary>Young lords send everybody out to gather. Up to this castle only those who are at home are reckoned with.</summary>
    const int Young = 15;

    /// <summary>There is no honour against a city with a smaller part of the soldiers whom a lord may lead.</summary>
    const double Fewest = 0.1;

    /// <summary>Even where nobody is at home, so much of what is usual comes.</summary>
    const double Handful = 0.02;

    /// <summary>How much strength a rally still waits for.</summary>
    const string Missing = "missing";

    [Command("<count>: how many of so many raids the city of everyone who is here would hold now")]
    public string raids(string arguments)
    {
        var count = int.Parse(arguments);
        return string.Join('\n', Server.Players.TakePresent().ToList().Select(player =>
            $"{player.Name} {Enumerable.Range(0, count).Count(_ => Rival(player) is { } rival && !WouldWin(rival, player))}"));
    }

    /// <summary>Lets a lord set out against a player's city, and call his allies when he may not lead enough alone.</summary>
    internal void Attack(Player rival, Player player)
    {
        var (wanted, own) = (Draw(player), Best(rival, Rallies.Capacity(rival)));
        if (!CanCall(rival) || Best(rival).Strength >= wanted)
            SendAlone(rival, player, wanted);
        else
            Marches.Send(rival, MARCH_TP.MARCH_TP_MASS_PUBLISH, Castles.Place(player), own.Soldiers, own.Heroes, false,
                order: JsonTree.Create("lastTime", Server.Tables["tolvar_aggregation"].GetInt("2"), "onTime", 1))
                .Notes[Missing] = wanted - own.Strength;
    }

    /// <summary>What a lord brings to a rally against a player's city; null when the rally is for something else.</summary>
    /// <param name="call">The rally.</param>
    /// <param name="lord">An ally of its leader.</param>
    /// <param name="room">How many more soldiers may come.</param>
    internal Raid? HelpFor(March call, Player lord, long room)
    {
        if (!call.Notes.ContainsKey(Missing))
            return null;
        // Only its leader's soldiers are in the fever of war.
        var (missing, all) = (call.Notes.GetDouble(Missing), Muster(new(lord), int.MaxValue, room));
        var help = all.For(Math.Min(missing, all.Strength));
        Marches.Take(call.Id).Notes[Missing] = missing - help.Strength;
        return help;
    }

    /// <summary>A rally sets out. Whom its leader's allies haven't brought he pays.</summary>
    internal void Hire(March call)
    {
        if (call.Notes.GetDouble(Missing) is not (> 0 and var missing))
            return;
        var strength = Fight.Strength(Server.Tables["soldier"], Attacks.HostOf(call));
        call.Hired = new Raid(call.Soldiers, call.Heroes, strength).For(strength + missing).Hired;
    }

    March SendAlone(Player rival, Player player, double wanted)
    {
        var army = ArmyOf(rival, player, wanted);
        var march = Marches.Send(rival, MARCH_TP.MARCH_TP_ATK_PLAYER, Castles.Place(player), army.Soldiers, army.Heroes, false);
        march.Hired = army.Hired;
        return march;
    }

    /// <summary>An army of soldiers like the city's defenders, if the rival has enough of them.</summary>
    Raid ArmyOf(Player rival, Player player, double wanted)
    {
        var alike = Muster(Fevers.Roused(rival), UsualStrength(player));
        return (alike.Strength >= wanted ? alike : Best(rival)).For(wanted);
    }

    bool WouldWin(Player rival, Player player)
    {
        var (army, gains) = (ArmyOf(rival, player, Draw(player)), Fevers.Roused(rival));
        return Fight.IsWon(Server.Tables["soldier"],
            [Attacks.HostOf(gains, army.Soldiers, army.Heroes), Attacks.HostOf(gains, army.Hired, army.Heroes)],
            Attacks.DefendersOf(player), Server.Chance.Next(), Fight.Fortune);
    }

    /// <summary>Whether a lord may not lead enough soldiers against a player's city alone.</summary>
    internal bool NeedsHelp(Player rival, Player player) => Best(rival).Strength < Largest * NeededAgainst(player);

    bool CanCall(Player rival) => Rallies.Capacity(rival) > 0 && Rallies.Idle(rival).Any();

    /// <summary>
    /// Lords come where they can fill all their carts, and to lead a lord away whom his soldiers defend. While most of them are out, there
    /// is no honour in that.
    /// </summary>
    bool IsWorthIt(Player rival, Player player) => Attacks.SpoilsOf(player) >= Marches.Load(Best(rival).Soldiers)
        || Group<PrisonActions>().CanCatch(player) && IsDefended(player, rival) && AreMostHome(player);

    /// <summary>Whether no more of a lord's soldiers are out than at home.</summary>
    internal static bool AreMostHome(Player lord) =>
        lord.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("curnum") - kind.GetInt64("march")) >= 0;

    /// <summary>Whether a rival finds enough defenders in a city, by their strength.</summary>
    internal bool IsDefended(Player player, Player rival) =>
        StrengthOf(Attacks.DefendersOf(player)) >= Fewest * Muster(new(rival), int.MaxValue).Strength;

    /// <summary>How strong the next army is that comes to a player's city.</summary>
    double Draw(Player player) => (Smallest + (Largest - Smallest) * Server.Chance.NextDouble()) * NeededAgainst(player);

    /// <summary>How strong an army must be, as far as others can tell, to be a match for a city.</summary>
    double NeededAgainst(Player player)
    {
        var castle = CityOf(player).Level(City.Castle);
        var usual = Server.Tables.Row("neighbour_castle", $"{castle}").GetDouble("defence");
        var soldiers = castle > Young ? SoldiersOf(player) : AttackActions.AtHome(player);
        var own = Math.Max(Handful * usual,
            StrengthOf([Attacks.HostOf(new(player), soldiers, Group<FormationActions>().Guards(player)),
                Group<WallActions>().Traps(player)]));
        return own / Math.Clamp(Math.Pow(own / usual, Rumour), Weakest, Strongest);
    }

    double StrengthOf(List<Host> hosts) => hosts.Sum(host => Fight.Strength(Server.Tables["soldier"], host));

    /// <summary>How strong one of a lord's soldiers is, on average.</summary>
    double UsualStrength(Player lord)
    {
        var soldiers = SoldiersOf(lord);
        return soldiers.GetKeys().Sum(id => soldiers.GetInt64(id) * StrengthOf(id))
            / Math.Max(1.0, soldiers.GetKeys().Sum(id => soldiers.GetInt64(id)));
    }

    /// <summary>All soldiers of a lord who can fight, at home or not.</summary>
    static JsonTree SoldiersOf(Player lord)
    {
        var soldiers = new JsonTree();
        foreach (var kind in lord.State.GetSubJsonTreeList("soldier_list"))
            soldiers[kind.GetString("soldier_id")] = kind.GetInt64("curnum") + kind.GetInt64("march");
        return soldiers;
    }

    long StrengthOf(string soldier) => Server.Tables["soldier"].GetInt64(soldier + ".strength");

    Raid Best(Player rival, long room = long.MaxValue) => Muster(Fevers.Roused(rival), int.MaxValue, room);

    /// <summary>All whom a lord may lead.</summary>
    /// <param name="gains">Whose soldiers, and what makes them better.</param>
    /// <param name="strength">Those who are nearest to it go first.</param>
    /// <param name="room">How many may go at most.</param>
    Raid Muster(ArmyGains gains, double strength, long room = long.MaxValue)
    {
        var rival = gains.Lord;
        var heroes = rival.State.GetSubJsonTreeList(HeroActions.Roster).Where(static hero => hero.GetInt("march") == 0)
            .OrderByDescending(static hero => hero.GetInt("lv")).Take(1).Select(static hero => hero.GetString("id")).ToList();
        var soldiers = Marches.Muster(gains, room, rival.State.GetSubJsonTreeList("soldier_list")
            .OrderBy(kind => Math.Abs(strength - StrengthOf(kind.GetString("soldier_id")))), heroes);
        return new(soldiers, heroes, StrengthOf([Attacks.HostOf(gains, soldiers, heroes)]));
    }

    /// <summary>An army against a city.</summary>
    internal sealed record Raid(JsonTree Soldiers, List<string> Heroes, double Strength)
    {
        /// <summary>For a smaller part of an army nobody looks for others.</summary>
        const double WorthPaying = 0.01;

        /// <summary>Those who come along for pay, since its lord has or may lead no more.</summary>
        public JsonTree Hired { get; private init; } = new();

        /// <summary>As many of each kind as are so strong together.</summary>
        public Raid For(double strength)
        {
            var share = Math.Max(0, strength / Strength);
            return new(Part(Math.Min(1, share)), Heroes, strength) { Hired = share > 1 + WorthPaying ? Part(share - 1) : new() };
        }

        /// <summary>A part of each kind. However small it is, somebody goes.</summary>
        JsonTree Part(double share)
        {
            var (soldiers, wanted, sent) = (new JsonTree(), 0.0, 0L);
            foreach (var id in Soldiers.GetKeys())
            {
                wanted += Soldiers.GetInt64(id) * share;
                if ((long)Math.Ceiling(wanted) - sent is > 0 and var count)
                    (soldiers[id], sent) = (count, sent + count);
            }
            return soldiers;
        }
    }
}
