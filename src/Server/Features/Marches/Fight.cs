namespace Crownmere.Server;

/// <summary>How much better than others soldiers bear blades, and magic.</summary>
public readonly record struct Guard(double Blades, double Magic);

/// <summary>A side of a fight: its soldiers by their ids, and how much better than others they strike, and bear blows.</summary>
public sealed record Host(JsonTree Soldiers, Func<string, double> Bonus, Func<string, Guard>? Guard = null)
{
    /// <summary>Those who have fallen, by their ids.</summary>
    public JsonTree Fallen { get; } = new();

    /// <summary>How many were struck down and are on their feet again.</summary>
    public long Risen { get; private set; }

    /// <summary>Lets a part of the fallen get up again.</summary>
    public void Spare(double share)
    {
        foreach (var id in Fallen.GetKeys())
        {
            var left = (long)Math.Ceiling(Fallen.GetInt64(id) * (1 - share));
            Risen += Fallen.GetInt64(id) - left;
            Fallen[id] = left;
        }
    }
}

/// <summary>
/// How armies fight, wherever they meet. Both sides strike at the same time, at all kinds of enemies alike, until one of them breaks. Their
/// luck turns with each round. The same armies and the same seed end alike.
/// </summary>
public static class Fight
{
    const int Rounds = 12, StrikesInRound = 4;

    /// <summary>Whoever has lost more than this runs.</summary>
    const double Courage = 0.35;

    const double Luck = 0.1;

    /// <summary>Nobody strikes a great beast for longer than so many fights.</summary>
    const double LongestStand = 5;

    /// <summary>Where lords fight for a city, the day may favour or hinder each side by so much more.</summary>
    public const double Fortune = 0.2;

    /// <summary>How much harder a trap strikes those whom it is made for.</summary>
    const double Trap = 1.5;

    /// <summary>The same for sides of several armies. They fight as one, and each bears its share of the losses.</summary>
    public static bool IsWon(JsonTree table, List<Host> attackers, List<Host> defenders, int seed, double fortune = 0)
    {
        var (one, other) = (Together(attackers), Together(defenders));
        var isWon = IsWon(table, one, other, seed, fortune);
        Share(one, attackers);
        Share(other, defenders);
        return isWon;
    }

    /// <summary>Lets two hosts fight and notes who has fallen.</summary>
    /// <param name="table">The table "soldier".</param>
    /// <param name="attackers">Those who come.</param>
    /// <param name="defenders">Those who are there.</param>
    /// <param name="seed">Decides all luck.</param>
    /// <param name="fortune">How much the day may favour or hinder each side, beside the luck of each round.</param>
    /// <returns>Whether the attackers have won. They must do better than the defenders.</returns>
    public static bool IsWon(JsonTree table, Host attackers, Host defenders, int seed, double fortune = 0)
    {
        var chance = new Random(seed);
        var one = Line(attackers);
        var other = Line(defenders);
        var (oneDay, otherDay) = fortune > 0 ? (Draw(fortune), Draw(fortune)) : (1, 1);
        var (oneLuck, otherLuck) = (1.0, 1.0);
        for (var strike = 0; strike < Rounds * StrikesInRound && Left(one) > 1 - Courage && Left(other) > 1 - Courage; strike++)
        {
            if (strike % StrikesInRound == 0)
                (oneLuck, otherLuck) = (oneDay * Draw(Luck), otherDay * Draw(Luck));
            // Whoever has fallen to one strike is missing at the next.
            var (toOther, toOne) = (Strike(one, attackers, other, oneLuck), Strike(other, defenders, one, otherLuck));
            Fall(one, toOne);
            Fall(other, toOther);
        }
        foreach (var (host, line) in new[] { (attackers, one), (defenders, other) })
            foreach (var kind in line.Where(static kind => kind.Count - kind.Standing >= 0.5))
                host.Fallen[kind.Id] = (long)Math.Round(kind.Count - kind.Standing);
        return Left(one) > Left(other);

        List<Kind> Line(Host host) =>
            host.Soldiers.GetKeys().ConvertAll(id => new Kind(id, host.Soldiers.GetInt64(id), table.GetSubJsonTree(id)!,
                    host.Guard?.Invoke(id) ?? default))
                .FindAll(static kind => kind.Count > 0);

        double Draw(double luck) => 1 - luck + 2 * luck * chance.NextDouble();

        // How many of each enemy fall.
        static List<double> Strike(List<Kind> line, Host host, List<Kind> enemies, double luck)
        {
            var all = enemies.Sum(static enemy => enemy.Standing);
            return enemies.ConvertAll(enemy =>
                luck * enemy.Standing / all * line.Sum(kind => kind.Standing * kind.Harm(enemy, host.Bonus(kind.Id))));
        }
    }

    /// <summary>How many times as long a host could have fought before it ran. Whoever strikes hard or bears much is done early.</summary>
    public static double Endurance(Host host)
    {
        var (all, fallen) = (host.Soldiers.GetKeys().Sum(id => host.Soldiers.GetDouble(id)),
            host.Fallen.GetKeys().Sum(id => host.Fallen.GetDouble(id)));
        return Math.Clamp(all * Courage / Math.Max(1, fallen), 1, LongestStand);
    }

    /// <summary>
    /// How strong a host is. Of two that are equally strong either may win. Recruits hardly help veterans: they soon fall, and a host runs
    /// when too many have.
    /// </summary>
    /// <param name="table">The table "soldier".</param>
    public static double Strength(JsonTree table, Host host)
    {
        var (all, blows, falls) = (0.0, 0.0, 0.0);
        foreach (var id in host.Soldiers.GetKeys())
        {
            var (count, one, guard) = (host.Soldiers.GetInt64(id), table.GetDouble(id + ".strength"), host.Guard?.Invoke(id) ?? default);
            all += count;
            blows += count * one * (1 + host.Bonus(id));
            falls += count / (one * (1 + (guard.Blades + guard.Magic) / 2));
        }
        return all > 0 ? all * Math.Sqrt(blows / falls) : 0;
    }

    static Host Together(List<Host> hosts)
    {
        var soldiers = new JsonTree();
        foreach (var host in hosts)
            foreach (var id in host.Soldiers.GetKeys())
                soldiers.AddInt64(id, host.Soldiers.GetInt64(id));
        return new(soldiers, id => OnAverage(id, host => host.Bonus(id)),
            id => new(OnAverage(id, host => host.Guard?.Invoke(id).Blades ?? 0), OnAverage(id, host => host.Guard?.Invoke(id).Magic ?? 0)));

        double OnAverage(string id, Func<Host, double> value) =>
            hosts.Sum(host => host.Soldiers.GetInt64(id) * value(host)) / soldiers.GetInt64(id);
    }

    static void Share(Host all, List<Host> hosts)
    {
        foreach (var id in all.Fallen.GetKeys())
        {
            // Rounded as a sum, so that nobody is forgotten or counted twice.
            var seen = 0L;
            var fallen = 0L;
            var share = all.Fallen.GetDouble(id) / all.Soldiers.GetInt64(id);
            foreach (var host in hosts)
            {
                seen += host.Soldiers.GetInt64(id);
                var next = (long)Math.Round(seen * share);
                if (next > fallen)
                    host.Fallen[id] = next - fallen;
                fallen = next;
            }
        }
    }

    static void Fall(List<Kind> line, List<double> fallen)
    {
        for (var i = 0; i < line.Count; i++)
            line[i].Standing = Math.Max(0, line[i].Standing - fallen[i]);
    }

    /// <summary>The share of a side that still stands; nobody at all is a side that has lost.</summary>
    static double Left(List<Kind> line) =>
        line.Count == 0 ? 0 : line.Sum(static kind => kind.Standing) / line.Sum(static kind => kind.Count);

    /// <summary>The soldiers of one kind.</summary>
    sealed class Kind(string id, long count, JsonTree row, Guard guard)
    {
        readonly double m_blade = Value(row, "atk_p", "atk"), m_magic = Value(row, "atk_m", "atk"), m_armour = Value(row, "def_p", "def"),
            m_ward = Value(row, "def_m", "def"), m_life = Value(row, "hp_max", "hp");

        /// <summary>Which soldiers these are, and which a trap is made for.</summary>
        readonly string m_type = $"soldier_type_{row.GetInt("type")}", m_prey = row.GetString("restrain_arm");

        public string Id => id;

        public long Count => count;

        Guard Guard => guard;

        public double Standing { get; set; } = count;

        /// <summary>How many of an enemy's soldiers one of these brings down with a strike. Armour takes its share.</summary>
        public double Harm(Kind enemy, double bonus)
        {
            var strength = (1 + bonus) * (m_prey == enemy.m_type ? Trap : 1);
            return (Through(m_blade * strength, enemy.m_armour) / (1 + enemy.Guard.Blades)
                + Through(m_magic * strength, enemy.m_ward) / (1 + enemy.Guard.Magic)) / enemy.m_life;
        }

        /// <param name="feature">What takes this kind beyond its value.</param>
        static double Value(JsonTree row, string name, string feature) =>
            row.GetDouble("property." + name) * (1 + row.GetDouble("feature.feature_" + feature));

        static double Through(double attack, double armour) => attack <= 0 ? 0 : attack * attack / (attack + armour);
    }
}
