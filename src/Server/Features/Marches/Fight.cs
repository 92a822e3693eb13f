namespace Crownmere.Server;

/// <summary>How much better than others soldiers bear blades, and magic.</summary>
public readonly record struct Guard(double Blades, double Magic);

/// <summary>A side of a fight: its soldiers by their ids, and how much better than others they strike, and bear blows.</summary>
public sealed record Host(JsonTree Soldiers, Func<string, double> Bonus, Func<string, Guard>? Guard = null)
{
    /// <summary>Those who have fallen, by their ids.</summary>
    public JsonTree Fallen { get; } = new();

    /// <summary>How many were struck down and are on their feet again, by their ids.</summary>
    public JsonTree Risen { get; } = new();

    /// <summary>How much of all that it could bear the fight has cost. Of two hosts the one that has lost more of it is beaten.</summary>
    public double Broken { get; internal set; }

    /// <summary>Lets a part of the fallen get up again.</summary>
    public void Spare(double share)
    {
        foreach (var id in Fallen.GetKeys())
        {
            var left = (long)Math.Ceiling(Fallen.GetInt64(id) * (1 - share));
            Risen.AddInt64(id, Fallen.GetInt64(id) - left);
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

    /// <summary>Whoever has lost more than this of all that he can bear runs.</summary>
    const double Courage = 0.35;

    const double Luck = 0.1;

    /// <summary>
    /// The stronger side loses no more than this at a strike. Where all strike hard, both would fall at once, and the defenders always win.
    /// </summary>
    const double Exchange = 0.05;

    /// <summary>Nobody strikes a great beast for longer than so many fights.</summary>
    const double LongestStand = 5;

    /// <summary>Where lords fight for a city, the day may favour or hinder each side by so much more.</summary>
    public const double Fortune = 0.2;

    /// <summary>How much harder a trap strikes those whom it is made for.</summary>
    const double Trap = 1.5;

    /// <summary>Lets two hosts fight and notes who has fallen.</summary>
    public static bool IsWon(JsonTree table, Host attackers, Host defenders, int seed, double fortune = 0) =>
        IsWon(table, [attackers], [defenders], seed, fortune);

    /// <summary>Lets two sides of several armies fight, which stand as one line each.</summary>
    /// <param name="table">The table "soldier".</param>
    /// <param name="attackers">Those who come.</param>
    /// <param name="defenders">Those who are there.</param>
    /// <param name="seed">Decides all luck.</param>
    /// <param name="fortune">How much the day may favour or hinder each side, beside the luck of each round.</param>
    /// <returns>Whether the attackers have won. They must do better than the defenders.</returns>
    public static bool IsWon(JsonTree table, List<Host> attackers, List<Host> defenders, int seed, double fortune = 0)
    {
        var chance = new Random(seed);
        var (one, other) = (Line(attackers), Line(defenders));
        Face(one, other);
        Face(other, one);
        var (oneDay, otherDay) = fortune > 0 ? (Draw(fortune), Draw(fortune)) : (1, 1);
        var pace = Math.Min(1, Exchange * Math.Max(Resistance(one), Resistance(other)));
        var (oneLuck, otherLuck) = (1.0, 1.0);
        for (var strike = 0; strike < Rounds * StrikesInRound && Broken(one) < Courage && Broken(other) < Courage; strike++)
        {
            if (strike % StrikesInRound == 0)
                (oneLuck, otherLuck) = (pace * oneDay * Draw(Luck), pace * otherDay * Draw(Luck));
            // Whoever has fallen to one strike is missing at the next.
            var (toOther, toOne) = (Strike(one, other, oneLuck), Strike(other, one, otherLuck));
            Fall(one, toOne);
            Fall(other, toOther);
        }
        foreach (var (hosts, line) in new[] { (attackers, one), (defenders, other) })
        {
            hosts.ForEach(host => host.Broken = Broken(line));
            foreach (var kind in line.Where(static kind => kind.Count - kind.Standing >= 0.5))
                kind.Host.Fallen[kind.Id] = (long)Math.Round(kind.Count - kind.Standing);
        }
        return Broken(one) < Broken(other);

        List<Kind> Line(List<Host> hosts) => [.. hosts.SelectMany(host => host.Soldiers.GetKeys()
            .Where(id => host.Soldiers.GetInt64(id) > 0).Select(id => new Kind(host, id, table.GetSubJsonTree(id)!)))];

        double Draw(double luck) => 1 - luck + 2 * luck * chance.NextDouble();

        // What each kind does to each of its enemies, and so how much each of these can bear.
        static void Face(List<Kind> line, List<Kind> enemies)
        {
            const double Harmless = 1e-9;
            line.ForEach(kind => kind.Harm = [.. enemies.Select(kind.HarmTo)]);
            foreach (var (place, enemy) in enemies.Index())
                enemy.Worth = 1 / Math.Max(Harmless, line.Sum(kind => kind.Count * kind.Harm[place]));
        }

        // How many of each enemy fall.
        static List<double> Strike(List<Kind> line, List<Kind> enemies, double luck)
        {
            var all = enemies.Sum(static enemy => enemy.Standing);
            return [.. enemies.Index().Select(enemy =>
                luck * enemy.Item.Standing / all * line.Sum(kind => kind.Standing * kind.Harm[enemy.Index]))];
        }
    }

    /// <summary>How many times as long a host could have fought before it ran. Whoever strikes hard or bears much is done early.</summary>
    public static double Endurance(Host host) => Math.Clamp(Courage / host.Broken, 1, LongestStand);

    /// <summary>
    /// How strong a host is: by how hard all together strike, and how much they bear. Of two that are equally strong either may win.
    /// </summary>
    /// <param name="table">The table "soldier".</param>
    public static double Strength(JsonTree table, Host host)
    {
        var kinds = host.Soldiers.GetKeys().ConvertAll(id => new Kind(host, id, table.GetSubJsonTree(id)!));
        if (kinds.MaxBy(static kind => kind.Strength) is not { } best)
            return 0;
        // As many of the best as would do the same against others like them: armour stops nearly all that recruits can do.
        var enemy = new Kind(new(host.Soldiers, static _ => 0), best.Id, table.GetSubJsonTree(best.Id)!);
        var (blows, life) = (kinds.Sum(kind => kind.Count * kind.HarmTo(enemy)), kinds.Sum(kind => kind.Count / enemy.HarmTo(kind)));
        return best.Strength * Math.Sqrt(blows * life);
    }

    static void Fall(List<Kind> line, List<double> fallen)
    {
        for (var i = 0; i < line.Count; i++)
            line[i].Standing = Math.Max(0, line[i].Standing - fallen[i]);
    }

    /// <summary>
    /// How much a side has lost of all that it can bear; nobody at all is a side that has lost. Heads don't count: recruits fall first, and
    /// veterans don't run because of them.
    /// </summary>
    static double Broken(List<Kind> line) => line.Count == 0 ? 1
        : 1 - line.Sum(static kind => kind.Standing * kind.Worth) / Resistance(line);

    /// <summary>How many strikes a side could bear from the enemies who are there.</summary>
    static double Resistance(List<Kind> line) => line.Sum(static kind => kind.Count * kind.Worth);

    /// <summary>The soldiers of one kind in a host.</summary>
    sealed class Kind(Host host, string id, JsonTree row)
    {
        readonly double m_blade = Value(row, "atk_p", "atk"), m_magic = Value(row, "atk_m", "atk"), m_armour = Value(row, "def_p", "def"),
            m_ward = Value(row, "def_m", "def"), m_life = Value(row, "hp_max", "hp"), m_force = 1 + host.Bonus(id);

        readonly Guard m_guard = host.Guard?.Invoke(id) ?? default;

        /// <summary>Which soldiers these are, and which a trap is made for.</summary>
        readonly string m_type = $"soldier_type_{row.GetInt("type")}", m_prey = row.GetString("restrain_arm");

        public Host Host => host;

        public string Id => id;

        public long Count { get; } = host.Soldiers.GetInt64(id);

        public double Strength { get; } = row.GetDouble("strength");

        public double Standing { get; set; } = host.Soldiers.GetInt64(id);

        /// <summary>The part that one of them has in how many strikes the side can bear.</summary>
        public double Worth { get; set; }

        /// <summary>How many soldiers of each kind of enemies one of them brings down with a strike.</summary>
        public double[] Harm { get; set; } = [];

        /// <summary>Armour takes its share.</summary>
        public double HarmTo(Kind enemy)
        {
            var force = m_force * (m_prey == enemy.m_type ? Trap : 1);
            return (Through(m_blade * force, enemy.m_armour) / (1 + enemy.m_guard.Blades)
                + Through(m_magic * force, enemy.m_ward) / (1 + enemy.m_guard.Magic)) / enemy.m_life;
        }

        /// <param name="feature">What takes this kind beyond its value.</param>
        static double Value(JsonTree row, string name, string feature) =>
            row.GetDouble("property." + name) * (1 + row.GetDouble("feature.feature_" + feature));

        static double Through(double attack, double armour) => attack <= 0 ? 0 : attack * attack / (attack + armour);
    }
}
