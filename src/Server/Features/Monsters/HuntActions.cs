using ZemPb3;

namespace Crownmere.Server;

/// <summary>Armies that hunt the monsters of the map. Hunts cost energy, and nobody dies there.</summary>
[Answers("AttackAction")]
public sealed class HuntActions(GameServer server) : ActionGroup(server), IMarches
{
    /// <summary>The highest level that a lord may hunt.</summary>
    const string Unlocked = "monster_lock_lv";

    /// <summary>The heroes of his last hunt.</summary>
    const string Hunters = "hunters";

    const string TooTired = "Maincity_78";

    const int HighestMonster = 5, Whole = 100, MostAttacks = 10;

    Kingdoms Kingdoms => Group<Kingdoms>();

    public override void Prepare(Player player) => player.Default(Unlocked, 1);

    public override void MakeVeteran(Player player) => player.State.SetInt(Unlocked, HighestMonster);

    public JsonTree? viewNPCFormation(Player player, JsonTree request) => JsonTree.Create("formation", player.Notes.GetStringList(Hunters));

    bool IMarches.Leads(MARCH_TP kind) => kind is MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW;

    void IMarches.Check(Player owner, March march, JsonTree order)
    {
        if (Target(march) is not { } monster || !IsBeast(monster) && monster.Lv > owner.State.GetInt(Unlocked))
            throw new Refusal(Refusal.BadRequest);
        // Great beasts have a row each, by which the lord's list of armies names them.
        march.State["mapTp"] = monster.Tp;
        march.State["mapInfoId"] = IsBeast(monster) ? $"{monster.Info.NpcId}" : monster.Info.Id;
        march.State["lv"] = monster.Lv;
        if (RescueActions.Is(monster) && monster.Uid != owner.Key)
            throw new Refusal(Refusal.BadRequest);
        var attacks = order.ContainsKey("atkNum") ? order.Number("atkNum", 1, MostAttacks) : 1;
        march.Notes["attacks"] = attacks;
        if (march.Heroes.Count > 0)
            owner.Notes[Hunters] = march.Heroes;
        var cost = Cost(owner, monster, attacks);
        march.Notes["energy"] = cost;
        if (AddEnergy(owner, -cost) < 0)
            throw new Refusal(TooTired);
        Report(owner, Deed.Energy, count: cost);
    }

    void IMarches.Arrive(Player owner, March march)
    {
        var left = march.Notes.GetInt("attacks");
        if (Target(march) is not { } last)
        {
            AddEnergy(owner, march.Notes.GetInt64("energy"));
            MarchActions.TellMissed(owner);
            return;
        }
        if (RescueActions.Is(last))
        {
            if (last.Uid == owner.Key)
                Group<RescueActions>().Save(owner, last);
            return;
        }
        for (; left > 0 && Target(march) is { } monster && march.Soldiers.GetKeys().Exists(id => march.Soldiers.GetInt64(id) > 0); left--)
            Attack(owner, march, monster);
        // What they didn't need to do doesn't tire anybody.
        if (left > 0)
            AddEnergy(owner, Cost(owner, last, left));
    }

    int Cost(Player owner, MapCellData monster, int attacks) => HuntRules.Energy(
        IsBeast(monster) ? MARCH_TP.MARCH_TP_MONSTER_NEW : MARCH_TP.MARCH_TP_MONSTER,
        Row(Server.Tables, monster).GetFloat("single_energy"), attacks,
        (float)owner.Buff("10_consume_energy", Now), Server.Tables["kingdom"].GetInt($"{monster.K}.map_id"));

    long AddEnergy(Player owner, long amount)
    {
        var energy = Group<LordActions>().AddEnergy(owner, amount);
        owner.Push(ZemMsgNo.ACK_SYNC_ACTION_POWER, JsonTree.Create("aPower", owner.State["a_power"], "aPowerT", owner.State["a_power_t"]));
        return energy;
    }

    /// <summary>Lets hunters fight beasts. Nobody dies there.</summary>
    /// <returns>Whether they have won, and what has become of each kind of soldiers: "sum", "hurt" and "dead".</returns>
    internal (bool IsWon, JsonTree Losses) Meet(Player owner, March march, Host beasts)
    {
        var hunters = Group<AttackActions>().HuntersOf(march);
        var isWon = Fight.IsWon(Server.Tables["soldier"], hunters, beasts, Server.Chance.Next());

        // Whoever finds no bed is well again when he comes home.
        var wounded = new JsonTree();
        var losses = Group<HospitalActions>().Sort(owner, march.Soldiers, hunters.Fallen);
        foreach (var id in losses.GetKeys())
        {
            wounded[id] = losses.GetInt64(id + ".hurt");
            losses.SetInt(id + ".dead", 0);
        }
        Group<MarchActions>().Lose(owner, march, wounded);
        return (isWon, losses);
    }

    void Attack(Player owner, March march, MapCellData monster)
    {
        if (BossActions.Is(monster))
        {
            Group<BossActions>().Strike(owner, march, monster);
            return;
        }
        if (EasterActions.Is(monster))
        {
            Group<EasterActions>().Strike(owner, march, monster);
            return;
        }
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
            return;
        Group<MilitaryRanks>().Win(owner, march.Heroes);
        Report(owner, Deed.MonsterKind, monster.Info.Id);
        if (!IsBeast(monster))
            OpenNext(owner, monster);
    }

    /// <summary>What a monster guards, and with a great beast one thing more.</summary>
    JsonTree Reward(JsonTree row)
    {
        var reward = row.GetSubJsonTree("reward")!.Clone();
        if (row.GetString("funct_id1") is { Length: > 0 } pool
            && Server.Tables.Row("f_lottery_list", pool).Values.OfType<JsonTree>().ToList() is var drops)
            reward.AddNumberic(drops[Server.Chance.Next(drops.Count)].GetSubJsonTree("item")!);
        return reward;
    }

    /// <summary>Great beasts can be hunted in any order.</summary>
    static bool IsBeast(MapCellData monster) => monster.Tp == (int)MAP_TP.MONSTER_NEW;

    /// <summary>Whoever has beaten a monster may hunt those of the next level.</summary>
    void OpenNext(Player owner, MapCellData monster)
    {
        Report(owner, Deed.MonsterLevel, $"{monster.Lv}");
        var next = Math.Min(HighestMonster, Math.Max(owner.State.GetInt(Unlocked), monster.Lv + 1));
        owner.State.SetInt(Unlocked, next);
        owner.State.SetBool("info.firstKillNpc", false);
        owner.Push(ZemMsgNo.ACK_NPC_DATA_SYNC, JsonTree.Create("npcLevel", monster.Lv, "nextNpcLevel", next, "realNum", 1, "npcHp", 0));
    }

    /// <summary>The monster that a march goes to, if it is still there.</summary>
    MapCellData? Target(March march) =>
        Kingdoms.At(march.K, march.Target.X, march.Target.Y) is { Tp: (int)MAP_TP.NPC or (int)MAP_TP.MONSTER_NEW } monster ? monster : null;

    internal static JsonTree Row(GameTables tables, MapCellData monster) => IsBeast(monster)
        ? tables.Row("tolvar_monster", $"{monster.Info.NpcId}")
        : tables["tolvar_monster"].Values.OfType<JsonTree>()
            .First(row => row.GetString("type") == monster.Info.Id && row.GetInt("monster_lv") == monster.Lv);
}
