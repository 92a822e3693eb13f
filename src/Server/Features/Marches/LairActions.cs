using ZemPb3;

namespace Crownmere.Server;

/// <summary>Lairs of the map, whose packs only many lords together beat. Scouts see who lives there.</summary>
public sealed class LairActions(GameServer server) : ActionGroup(server), ITarget
{
    /// <summary>Points of rage that double the blows of a lair's lord.</summary>
    const double WholeRage = 100;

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
        var (row, armies) = (Row(lair), Rallies.With(march));
        var hosts = armies.ConvertAll(Group<AttackActions>().HuntersOf);
        var rage = Server.Tables.Row("tolvar_lair_buff", lair.Info.Id).Values.OfType<JsonTree>()
            .Sum(static row => row.GetDouble("effect.29_rage")) / WholeRage;
        var pack = new Host(row.GetSubJsonTree("soldiers")!, _ => rage);
        var isWon = Fight.IsWon(Server.Tables["soldier"], hosts, [pack], Server.Chance.Next());
        // Whom no hospital can take has run away in time.
        foreach (var (army, host) in armies.Zip(hosts))
            foreach (var (id, kind) in Group<HospitalActions>().Sort(Server.Players.Take(army.Owner), army.Soldiers, host.Fallen).Rows)
                host.Fallen[id] = kind.GetInt64("hurt");
        var side = Group<AttackActions>().SideOf(armies, hosts);
        foreach (var army in isWon ? armies : [])
        {
            var lord = Server.Players.Take(army.Owner);
            army.Goods.Merge(row.GetSubJsonTree("reward")!);
            Group<MilitaryRanks>().Win(lord, army.Heroes);
            Report(lord, Deed.LairLevel, $"{lair.Lv}");
            Report(lord, Deed.LairKind, row.GetString("lair_type"));
        }
        var reports = Group<ArmyReports>().TellLair(side, isWon, march.K, lair, pack, march.Goods);
        // An ally who has won beside a player is proud of it.
        if (isWon && reports.Exists(static one => one.Lord.HasAccount)
            && reports.Find(static one => !one.Lord.HasAccount) is ({ } ally, { } report))
            Mail.Boast(ally, report);
        if (isWon)
            Group<Wilds>().Change(Kingdoms.Take(march.K), lair.X, lair.Y, 0);
    }

    JsonTree Row(MapCellData lair) => Server.Tables.Row("tolvar_lair", lair.Info.Id);
}
