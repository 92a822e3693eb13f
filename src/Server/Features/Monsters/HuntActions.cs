using ZemPb3;

namespace Crownmere.Server;

/// <summary>Armies that hunt the monsters of the map. Hunts cost energy, and nobody dies there.</summary>
[Answers("AttackAction")]
public sealed class HuntActions(GameServer server) : ActionGroup(server), ITarget
{
    /// <summary>The highest level that a lord may hunt.</summary>
    const string Unlocked = "monster_lock_lv";

    /// <summary>The heroes of his last hunt.</summary>
    const string Hunters = "hunters";

    const string TooTired = "Maincity_78";

    /// <summary>What hunters have taken along and not spent yet.</summary>
    const string Energy = "energy";

    const int Whole = 100;

    public override void Prepare(Player player) => player.Default(Unlocked, 1);

    public override void MakeVeteran(Player player) => player.State.SetInt(Unlocked, HuntRules.HighestMonster);

    public JsonTree? viewNPCFormation(Player player, JsonTree request) => JsonTree.Create("formation", player.Notes.GetStringList(Hunters));

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        if (!IsBeast(cell) && cell.Lv > owner.State.GetInt(Unlocked))
            throw new Refusal(Refusal.BadRequest);
        Begin(owner, march, cell, order);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell) => Hunt(owner, march, cell, Strike);

    /// <summary>Sends hunters out for as many attacks as are ordered, and takes the energy for these.</summary>
    internal void Begin(Player owner, March march, MapCellData cell, JsonTree order)
    {
        if (march.Kind is not (MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW))
            throw new Refusal(Refusal.BadRequest);
        var attacks = order.ContainsKey("atkNum") ? order.Number("atkNum", 1, HuntRules.MostAttacks) : 1;
        march.Notes["attacks"] = attacks;
        if (march.Heroes.Count > 0)
            owner.Notes[Hunters] = march.Heroes;
        var cost = Cost(owner, cell, attacks);
        march.Notes[Energy] = cost;
        if (AddEnergy(owner, -cost) < 0)
            throw new Refusal(TooTired);
    }

    /// <summary>Hunters come home who had nothing to do. They are as fresh as before.</summary>
    internal void Spare(Player owner, March march) => Tire(owner, march, march.Notes.GetInt64(Energy));

    /// <summary>Hunters have done their work. Only now their energy is spent.</summary>
    /// <param name="owner">Whose army it is.</param>
    /// <param name="march">The army.</param>
    /// <param name="left">What comes back, since there was less to do.</param>
    internal void Tire(Player owner, March march, long left = 0)
    {
        var energy = march.Notes.GetInt64(Energy);
        march.Notes.Remove(Energy);
        if (left > 0)
            AddEnergy(owner, Math.Min(left, energy));
        if (energy > left)
            Report(owner, Deed.Energy, count: energy - left);
    }

    /// <summary>Whether hunters find what they were sent to. If not, they come home as fresh as before.</summary>
    internal bool Finds(Player owner, March march, MapCellData cell)
    {
        if (march.IsFor(cell))
            return true;
        Spare(owner, march);
        Marches.TellMissed(march);
        return false;
    }

    /// <summary>Lets hunters attack as often as was ordered, as long as there is something to hunt and they can do it any harm.</summary>
    /// <param name="owner">Whose army it is.</param>
    /// <param name="march">The army.</param>
    /// <param name="cell">What it finds there.</param>
    /// <param name="strike">One attack, and whether it did any harm.</param>
    internal void Hunt(Player owner, March march, MapCellData cell, Func<Player, March, MapCellData, bool> strike)
    {
        if (!Finds(owner, march, cell))
            return;
        var left = march.Notes.GetInt("attacks");
        var doHarm = true;
        for (var prey = cell; left > 0 && doHarm && march.IsFor(prey) && RallyActions.Count(march) > 0; left--)
        {
            doHarm = strike(owner, march, prey);
            prey = Kingdoms.TargetAt(cell.K, cell.X, cell.Y).Cell;
        }
        // What they didn't need to do doesn't tire anybody.
        Tire(owner, march, left > 0 ? Cost(owner, cell, left) : 0);
    }

    int Cost(Player owner, MapCellData monster, int attacks) => HuntRules.Energy(
        IsBeast(monster) ? MARCH_TP.MARCH_TP_MONSTER_NEW : MARCH_TP.MARCH_TP_MONSTER,
        Row(Server.Tables, monster).GetFloat("single_energy"), attacks,
        (float)owner.Buff("10_consume_energy", Now), Server.Tables["kingdom"].GetInt($"{monster.K}.map_id"));

    long AddEnergy(Player owner, long amount)
    {
        var energy = Group<LordActions>().AddEnergy(owner, amount);
        LordActions.TellEnergy(owner);
        return energy;
    }

    /// <summary>Lets hunters fight beasts. Nobody dies there.</summary>
    /// <returns>Whether they have won, and what has become of each kind of soldiers: "sum", "hurt" and "dead".</returns>
    internal (bool IsWon, JsonTree Losses) Meet(Player owner, March march, Host beasts) =>
        Meet(owner, march, Group<AttackActions>().HuntersOf(march), beasts);

    /// <summary>
    /// Lets hunters strike a great beast, which never runs. It meets them with a host of their own kind, so that small armies can help too,
    /// and the longer they could have stood against it the deeper are its wounds.
    /// </summary>
    /// <returns>How many times over the fallen of its host count, and what has become of each kind of soldiers.</returns>
    internal (double Depth, JsonTree Losses) Strike(Player owner, March march, Host beasts)
    {
        var hunters = Group<AttackActions>().HuntersOf(march);
        var (_, losses) = Meet(owner, march, hunters, beasts);
        return (Fight.Endurance(hunters), losses);
    }

    (bool IsWon, JsonTree Losses) Meet(Player owner, March march, Host hunters, Host beasts)
    {
        var isWon = Fight.IsWon(Server.Tables["soldier"], hunters, beasts, Server.Chance.Next());

        // Whoever finds no bed is well again when he comes home.
        var wounded = new JsonTree();
        var losses = Group<HospitalActions>().Sort(owner, march.Soldiers, hunters.Fallen);
        foreach (var id in losses.GetKeys())
        {
            wounded[id] = losses.GetInt64(id + ".hurt");
            losses.SetInt(id + ".dead", 0);
        }
        Marches.Lose(owner, march, wounded);
        return (isWon, losses);
    }

    bool Strike(Player owner, March march, MapCellData monster)
    {
        var row = Row(Server.Tables, monster);
        var pack = new JsonTree();
        foreach (var (id, count) in row.GetSubJsonTree("soldiers")!)
            pack[id] = Math.Max(1, Convert.ToInt64(count) * monster.Info.Hp / Whole);
        var beasts = new Host(pack, static _ => 0);
        var (isWon, losses) = Meet(owner, march, beasts);

        var left = isWon
            ? 0
            : Whole - (int)(Whole * beasts.Fallen.GetKeys().Sum(id => beasts.Fallen.GetInt64(id)) / pack.GetKeys()
                .Sum(id => pack.GetInt64(id)));
        var health = isWon ? 0 : Math.Max(1, monster.Info.Hp * left / Whole);
        Group<ArmyReports>().TellHunt(owner, march, monster, losses, monster.Info.Hp, health, isWon ? Reward(row) : new());
        Group<Wilds>().Change(Kingdoms.Take(march.K), monster.X, monster.Y, health);
        if (!isWon)
            return health < monster.Info.Hp;
        Group<MilitaryRanks>().Win(owner, march.Heroes);
        Report(owner, Deed.MonsterKind, monster.Info.Id);
        CountLevel(owner, monster);
        return true;
    }

    /// <summary>What a monster guards, and with a great beast one thing more.</summary>
    JsonTree Reward(JsonTree row)
    {
        var reward = row.GetSubJsonTree("reward")!.Clone();
        if (row.GetString("funct_id1") is { Length: > 0 } pool)
        {
            var drops = Server.Tables.Row("f_lottery_list", pool).Values.OfType<JsonTree>().ToList();
            reward.AddNumberic(Server.Chance.Pick(drops).GetSubJsonTree("item")!);
        }
        return reward;
    }

    static bool IsBeast(MapCellData monster) => monster.Tp == (int)MAP_TP.MONSTER_NEW;

    /// <summary>Whoever has beaten a monster may hunt those of the next level. Great beasts can be hunted in any order.</summary>
    void CountLevel(Player owner, MapCellData monster)
    {
        Report(owner, Deed.MonsterLevel, $"{monster.Lv}");
        var open = owner.State.GetInt(Unlocked);
        var next = IsBeast(monster) ? open : Math.Min(HuntRules.HighestMonster, Math.Max(open, monster.Lv + 1));
        owner.State.SetInt(Unlocked, next);
        owner.State.SetBool("info.firstKillNpc", false);
        owner.Push(ZemMsgNo.ACK_NPC_DATA_SYNC, JsonTree.Create("npcLevel", monster.Lv, "nextNpcLevel", next, "realNum", 1, "npcHp", 0));
    }

    internal static JsonTree Row(GameTables tables, MapCellData monster) => IsBeast(monster)
        ? tables.Row("tolvar_monster", $"{monster.Info.NpcId}")
        : tables["tolvar_monster"].Values.OfType<JsonTree>()
            .First(row => row.GetString("type") == monster.Info.Id && row.GetInt("monster_lv") == monster.Lv);
}
