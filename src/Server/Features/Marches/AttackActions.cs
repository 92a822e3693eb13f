using ZemPb3;

namespace Crownmere.Server;

/// <summary>Lords who scout and attack each other: cities, and armies that gather.</summary>
public sealed partial class AttackActions(GameServer server) : ActionGroup(server)
{
    /// <summary>What hunters do more to monsters: for now, and for good.</summary>
    internal const string Hunting = "10_damage_monster", HuntingForGood = "10_damage_monster_1";

    internal const string IsAlly = "attack_ally";

    const string IsSafe = "attack_shield";

    /// <summary>So many of those who fall while they defend a player's city get up again when the enemy has gone.</summary>
    const double Spared = 2 / 3.0;

    /// <summary>And so many of the others who would find no bed.</summary>
    const double SparedWithoutBed = 3 / 4.0;

    /// <summary>
    /// Sends an army or a scout against the lord whose city or army stands on a cell. Refuses where there is none, and where he is an ally.
    /// </summary>
    internal void Threaten(Player owner, March march, MapCellData cell)
    {
        // Soldiers who are only lent don't fight for their lord's quarrels.
        if (march.IsLent || LordOf(cell) is not { } defender || defender == owner)
            throw new Refusal(Refusal.BadRequest);
        if (Alliances.AreAllies(owner, defender))
            throw new Refusal(IsAlly);
        if (IsCity(cell) && Castles.IsSafe(defender))
            throw new Refusal(IsSafe);
        (march.State["dstUid"], march.State["dstName"]) = (defender.Key, defender.Name);
        Provoke(owner, march);
    }

    /// <summary>Whoever goes against others is safe no longer, and war takes hold of his soldiers.</summary>
    internal void Provoke(Player owner, March march)
    {
        Castles.EndPeace(owner);
        if (!march.IsScout)
            Group<FeverActions>().Begin(owner);
    }

    /// <summary>
    /// An army or a scout is where it was to meet a lord. Whoever has moved away, found allies or raised a shield is left alone.
    /// </summary>
    internal void Meet(Player owner, March march, MapCellData cell)
    {
        if (FoeAt(owner, march, cell) is not { } foe)
            Marches.TellMissed(march, LordOf(cell) is { } lord && Alliances.AreAllies(owner, lord) ? "march_ally_now" : MarchActions.Missed);
        else if (IsCity(cell) && Castles.IsSafe(foe))
            Marches.TellMissed(march, IsSafe);
        else if (march.IsScout)
            Scout(owner, Server.Players.Take(foe), cell);
        else
            Attack(owner, march, Server.Players.Take(foe), cell);
    }

    /// <summary>An army has come to a place that only one can have: against those who are there, or to stay itself.</summary>
    /// <param name="owner">Whose army it is.</param>
    /// <param name="march">The army.</param>
    /// <param name="cell">What it finds there.</param>
    /// <param name="stay">What it does when it has driven off those against whom it was sent, or when they have gone.</param>
    internal void Dispute(Player owner, March march, MapCellData cell, Action<Player, March> stay)
    {
        if (march.IsHostile)
            Meet(owner, march, cell);
        else if (IsCity(cell) || FoeAt(owner, march, cell) is not { } foe || Attack(owner, march, Server.Players.Take(foe), cell))
            stay(owner, march);
    }

    /// <summary>Lets an army fight whoever is on a cell, and tells all whom it concerns.</summary>
    /// <returns>Whether it has won.</returns>
    bool Attack(Player owner, March march, Player defender, MapCellData cell)
    {
        var result = IsCity(cell) ? AttackCity(owner, march, defender) : DriveOff(owner, march, defender, cell);
        if (result.IsWon && IsCity(cell))
        {
            Group<Rivals>().Learn(defender);
            Group<NoticeActions>().Publish(NoticeKind.CityTaken, "str", owner.Name, "str", defender.Name,
                "k", $"{march.K}", "x", $"{cell.X}", "y", $"{cell.Y}");
        }
        Announce(owner, defender, cell, "notice_army");
        Group<ChatLife>().Comment(owner.HasAccount ? owner : defender, ChatActions.Kingdom, "fight", owner.Name, defender.Name);
        Group<ArmyReports>().Tell(result);
        Group<OfferActions>().Comfort(result.IsWon ? defender : owner, wasAttacked: result.IsWon);
        return result.IsWon;
    }

    FightResult AttackCity(Player owner, March march, Player defender)
    {
        var armies = Rallies.With(march);
        var hired = HostOf(ArmyGains.Of(Server, march), march.Hired, march.Heroes, march.Formation);
        List<Host> attackers = [.. armies.Select(HostOf), hired];
        // Lords of the server who find few soldiers take the goods and go.
        var wantsLord = owner.HasAccount || Rivals.AreMostHome(defender);
        var (isWon, other) = Defend(defender, attackers, Fight.Fortune);
        var one = SideOf(armies, attackers) with { Hired = ArmyReports.SoldiersOf(hired) };
        march.State.Remove("hired");
        var why = isWon ? Group<PrisonActions>().WhyFree(one.Lord, defender) : null;
        if (isWon)
        {
            Loot(armies, defender);
            Group<FireActions>().SetOnFire(defender);
            Group<HallowActions>().Win(one.Lord, defender);
            Group<PrisonActions>().Free(defender, armies.ConvertAll(army => Server.Players.Take(army.Owner)));
            Castles.Tell(defender);
        }
        return new(isWon, (march.K, march.Target.X, march.Target.Y), one, other, march.Goods)
        {
            IsLordCaught = isWon && wantsLord && Group<PrisonActions>().Catch(one.Lord, defender), WhyLordIsFree = why,
        };
    }

    /// <summary>
    /// Lets a lord's soldiers, led by the heroes on his wall, his guests and his traps defend his city, and takes their fallen out of the
    /// books.
    /// </summary>
    /// <returns>Whether the attackers have won, and how the defenders have fared.</returns>
    internal (bool IsWon, FightSide Side) Defend(Player defender, List<Host> attackers, double fortune = 0)
    {
        var guests = Marches.Take(() => Group<AidActions>().Guests(defender));
        var (home, heroes) = (AtHome(defender), Group<FormationActions>().Guards(defender));
        var (defenders, areMostAway) = (Defenders(defender, guests), !Rivals.AreMostHome(defender));
        var isWon = Fight.IsWon(Server.Tables["soldier"], attackers, defenders, Server.Chance.Next(), fortune);
        // The lords whom the server plays get new soldiers anyway.
        if (defender.HasAccount)
        {
            defenders[..^1].ForEach(static host => host.Spare(Spared));
            var fallen = defenders[0].Fallen.GetKeys().Sum(id => defenders[0].Fallen.GetInt64(id));
            defenders[0].Spare(SparedWithoutBed * Math.Max(0, fallen - Group<HospitalActions>().FreeBeds(defender)) / Math.Max(1, fallen));
        }
        var losses = WithRisen(Group<HospitalActions>().Lose(defender, home, defenders[0].Fallen), defenders[0]);
        var side = new FightSide(defender, losses, heroes, MarchActions.IsLordHome(defender), 0)
        {
            Helpers = Helpers(guests, defenders[1..]), Traps = ArmyReports.TrapsOf(defenders[^1]), Broken = defenders[0].Broken,
            AreMostAway = areMostAway,
        };
        Group<WallActions>().Damage(defender, defenders[^1].Fallen);
        return (isWon, side);
    }

    /// <summary>All who defend a lord's city now: his soldiers, his guests and his traps.</summary>
    internal List<Host> DefendersOf(Player lord) => Defenders(lord, Group<AidActions>().Guests(lord));

    List<Host> Defenders(Player lord, IEnumerable<March> guests) =>
        [HostOf(new(lord), AtHome(lord), Group<FormationActions>().Guards(lord)), .. guests.Select(HostOf),
            Group<WallActions>().Traps(lord)];

    /// <summary>Takes the fallen out of armies that fought together. The others came for the lord of the first one.</summary>
    internal FightSide SideOf(List<March> armies, List<Host> hosts)
    {
        var (lord, army) = (Server.Players.Take(armies[0].Owner), armies[0]);
        return SideOf(lord, Marches.Lose(lord, army, hosts[0].Fallen), army, hosts[0]) with { Helpers = Helpers(armies[1..], hosts[1..]) };
    }

    /// <summary>An army after a fight.</summary>
    /// <param name="soldiers">What has become of them.</param>
    /// <param name="host">How it has fought.</param>
    internal FightSide SideOf(Player lord, JsonTree soldiers, March army, Host host) =>
        new(lord, soldiers, army.Heroes, army.HasLord, army.Formation) { Gains = ArmyGains.Of(Server, army), Broken = host.Broken };

    /// <summary>Whoever got up again was beaten too, and the victors hear of him.</summary>
    static JsonTree WithRisen(JsonTree losses, Host host)
    {
        foreach (var id in host.Risen.GetKeys())
            losses.SetInt64(id + ".risen", host.Risen.GetInt64(id));
        return losses;
    }

    List<Helper> Helpers(List<March> armies, List<Host> hosts) => [.. armies.Zip(hosts, (army, host) =>
    {
        var lord = Server.Players.Take(army.Owner);
        return new Helper(lord, WithRisen(Marches.Lose(lord, army, host.Fallen), host), army.Heroes, army.Goods);
    })];

    /// <summary>Whoever gathers or camps there goes home when he is beaten. The victors take what he has gathered.</summary>
    FightResult DriveOff(Player owner, March march, Player defender, MapCellData cell)
    {
        var gatherers = Marches.Take(cell.MarchId);
        var (attackers, defenders) = (HostOf(march), HostOf(gatherers));
        var isWon = Fight.IsWon(Server.Tables["soldier"], attackers, defenders, Server.Chance.Next());
        var losses = (Marches.Lose(owner, march, attackers.Fallen), Marches.Lose(defender, gatherers, defenders.Fallen));
        if (isWon)
        {
            Marches.CallBack(defender, gatherers);
            // What the victors can't carry stays with those who have gathered it.
            var (room, plunder) = (Marches.Load(march), 0L);
            foreach (var good in gatherers.Goods.GetKeys())
            {
                var weight = GatherRules.Weight(Server.Tables, good);
                var taken = Math.Min(gatherers.Goods.GetInt64(good), room / weight);
                room -= taken * weight;
                plunder += taken;
                march.Goods[good] = taken;
                if (gatherers.Goods.AddInt64(good, -taken) == 0)
                    gatherers.Goods.Remove(good);
            }
            if (plunder > 0)
                Report(owner, Deed.Plunder, count: plunder);
        }
        return new(isWon, (march.K, march.Target.X, march.Target.Y), SideOf(owner, losses.Item1, march, attackers),
            SideOf(defender, losses.Item2, gatherers, defenders), march.Goods);
    }

    /// <summary>Those who came together share what they find by what each can carry, whoever leads them.</summary>
    void Loot(List<March> armies, Player defender)
    {
        var found = PurseRules.Goods.Select(good => (Good: good, Spoils: SpoilsOf(defender, good))).OrderBy(static row => row.Spoils).ToList();
        var room = Math.Max(1.0, armies.Sum(Marches.Load));
        foreach (var army in armies)
            Loot(army, defender, found.ConvertAll(row => (row.Good, (long)(row.Spoils * (Marches.Load(army) / room)))));
    }

    /// <summary>Takes as much as the army can carry: of all goods alike, and more of the others where one runs out.</summary>
    /// <param name="found">How heavy its part of each good is, the lightest first.</param>
    void Loot(March march, Player defender, List<(string Good, long Spoils)> found)
    {
        var (room, taken) = (Marches.Load(march), 0L);
        foreach (var (before, (good, spoils)) in found.Index())
        {
            var weight = GatherRules.Weight(Server.Tables, good);
            if (Math.Min(spoils, room / (found.Count - before)) / weight is > 0 and var amount)
            {
                room -= amount * weight;
                march.Goods[good] = amount;
                defender.Change(good, -amount);
                taken += amount;
            }
        }
        if (taken > 0)
            Report(Server.Players.Take(march.Owner), Deed.Plunder, count: taken);
    }

    /// <summary>So much of a good his enemies don't find. Lords of the server have little in their warehouses, and hide a half.</summary>
    internal long Hidden(Player lord, string good) =>
        Neighbours.Has(lord.Id) ? lord.Count(good) / 2 : Group<HarvestActions>().Hidden(lord, good);

    /// <summary>How heavy all is that robbers would find in a lord's city.</summary>
    internal long SpoilsOf(Player lord) => PurseRules.Goods.Sum(good => SpoilsOf(lord, good));

    long SpoilsOf(Player lord, string good) =>
        Math.Max(0, lord.Count(good) - Hidden(lord, good)) * GatherRules.Weight(Server.Tables, good);

    internal Host HostOf(March march) => HostOf(march, ArmyGains.Of(Server, march));

    /// <summary>An army that fights monsters.</summary>
    internal Host HuntersOf(March march)
    {
        var gains = ArmyGains.Of(Server, march);
        return HostOf(march, gains, gains.Gain(Hunting, Now) + gains.Gain(HuntingForGood, Now)
            + (Marches.IsAtHome(gains.Lord, march) ? gains.Gain("10_u_monster_damage", Now) : 0));
    }

    Host HostOf(March march, ArmyGains gains, double bonus = 0) =>
        HostOf(gains, march.Soldiers, march.Heroes, march.Formation, bonus);

    /// <summary>A lord's soldiers with his bonuses. Each level of the heroes who lead them counts too, and who stands in front.</summary>
    internal Host HostOf(ArmyGains gains, JsonTree soldiers, List<string> heroes, int formation = 0, double bonus = 0)
    {
        var lord = gains.Lord;
        var levels = heroes.Sum(id => lord.State.GetInt($"{HeroActions.Roster}.{id}.lv"));
        var number = formation > 0 ? formation : lord.State.GetInt("soldier_formation", 1);
        var front = TroopFormation.All.First(one => one.Id == number).Kinds[0];
        return new(soldiers, id => ForceOf(KindOf(id)), id => GuardOf(KindOf(id)));

        int KindOf(string id) => Server.Tables["soldier"].GetInt(id + ".type");

        Guard GuardOf(int kind)
        {
            var life = All(kind, "hp") + All(kind, "def_a");
            return new(life + All(kind, "def_p"), life + All(kind, "def_m"));
        }

        double ForceOf(int kind) =>
            (kind == front ? TroopFormation.Bonus : 0) + (bonus + levels / 100.0 + All(kind, "atk_a") + All(kind, "dmg"));

        // What is for one kind, for whole armies, and for the heroes who lead them.
        double All(int kind, string value) =>
            Buff($"{kind}_{value}") + Buff("29_" + value) + (heroes.Count > 0 ? Buff("9_" + value) : 0);

        double Buff(string key) => gains.Gain(key, Now);
    }

    /// <summary>The soldiers who can defend a lord's city.</summary>
    internal static JsonTree AtHome(Player lord)
    {
        var home = new JsonTree();
        foreach (var kind in lord.State.GetSubJsonTreeList("soldier_list").Where(static kind => kind.GetInt64("curnum") > 0))
            home[kind.GetString("soldier_id")] = kind.GetInt64("curnum");
        return home;
    }

    /// <summary>The lord against whom a march was sent, if he is still there.</summary>
    Player? FoeAt(Player owner, March march, MapCellData cell) => LordOf(cell) is { } lord && lord != owner
        && lord.Key == march.State.GetString("dstUid") && !Alliances.AreAllies(owner, lord) ? lord : null;

    /// <summary>Whose city or army stands on a cell.</summary>
    Player? LordOf(MapCellData cell) => IsCity(cell) || cell.MarchId != "" ? Server.Players.ByKey(cell.Uid) : null;

    static bool IsCity(MapCellData cell) => cell.Tp == (int)MAP_TP.CITY;
}
