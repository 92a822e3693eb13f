using ZemPb3;

namespace Crownmere.Server;

/// <summary>Lairs of the map, whose packs only many lords together beat. Scouts see who lives there.</summary>
public sealed class LairActions(GameServer server) : ActionGroup(server), ITarget
{
    /// <summary>Points of rage that double the blows of a lair's lord.</summary>
    const double WholeRage = 100;

    MarchActions Marches => Group<MarchActions>();

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        if (!march.IsScout && march.Kind != MARCH_TP.MARCH_TP_MASS_PUBLISH)
            throw new Refusal(Refusal.BadRequest);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell)
    {
        if (!march.IsFor(cell))
            Marches.TellMissed(march);
        else if (march.IsScout)
            Group<ArmyReports>().TellLair(owner, cell.K, cell, Row(cell).GetSubJsonTree("soldiers")!);
        else
            Attack(march, cell);
    }

    JsonTree ITarget.Describe(March rally) =>
        JsonTree.Create("bossId", rally.State.GetString("mapInfoId"), "bossLv", rally.State.GetInt("lv"));

    object[] ITarget.NameOf(March rally) => ["boss_id", rally.State.GetString("mapInfoId"), "str", $"{rally.State.GetInt("lv")}"];

    /// <summary>
    /// Many lords together beat what one can't. The wounded are many, but nobody dies there, and everybody has his share.
    /// </summary>
    void Attack(March march, MapCellData lair)
    {
        var (row, armies) = (Row(lair), Group<RallyActions>().With(march));
        var hosts = armies.ConvertAll(Group<AttackActions>().HuntersOf);
        var rage = Server.Tables.Row("tolvar_lair_buff", lair.Info.Id).Values.OfType<JsonTree>()
            .Sum(static row => row.GetDouble("effect.29_rage")) / WholeRage;
        var pack = new Host(row.GetSubJsonTree("soldiers")!, _ => rage);
        var isWon = Fight.IsWon(Server.Tables["soldier"], hosts, [pack], Server.Chance.Next());
        var reports = new List<(Player Lord, JsonTree Report)>();
        foreach (var (army, host) in armies.Zip(hosts))
        {
            var (lord, wounded) = (Server.Players.Take(army.Owner), new JsonTree());
            foreach (var (id, kind) in Group<HospitalActions>().Sort(lord, army.Soldiers, host.Fallen).Rows)
                wounded[id] = kind.GetInt64("hurt");
            var losses = Marches.Lose(lord, army, wounded);
            foreach (var (item, count) in isWon ? row.GetSubJsonTree("reward")! : [])
                army.Goods[item] = count;
            if (isWon)
            {
                Group<MilitaryRanks>().Win(lord, army.Heroes);
                Report(lord, Deed.LairLevel, $"{lair.Lv}");
                Report(lord, Deed.LairKind, row.GetString("lair_type"));
            }
            reports.Add((lord, Group<ArmyReports>().TellLair(new(lord, losses, army.Heroes, army.HasLord, army.Formation)
            {
                Pages = army.Pages, Boons = army.Boons,
            }, isWon, march.K, lair, pack, army.Goods)));
        }
        // An ally who has won beside a player is proud of it.
        if (isWon && reports.Exists(static one => one.Lord.HasAccount)
            && reports.Find(static one => !one.Lord.HasAccount) is ({ } ally, { } report))
            Group<MailActions>().Boast(ally, report);
        if (isWon)
            Group<Wilds>().Change(Group<Kingdoms>().Take(march.K), lair.X, lair.Y, 0);
    }

    JsonTree Row(MapCellData lair) => Server.Tables.Row("tolvar_lair", lair.Info.Id);
}
