/*
 * Turns what a scout or an army meets on the map into mails. A scouted lord's place gives two of
 * them: the full findings for the owner of the scout, and a short notice for the one he spied on.
 * In a city the findings are gathered from the lord's own state and from the allies beside him;
 * elsewhere they are the soldiers handed in and the heroes of the march on that cell. Lairs and
 * unheld wonders have no lord to warn, so they give a single mail.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <remarks>What scouts have seen, and that they were seen.</remarks>
public sealed partial class ArmyReports
{
    /// <summary>Tells a lord what his scout has found, and the other one that he was scouted.</summary>
    internal void TellScout(Player owner, Player target, MapCellData cell, JsonTree soldiers)
    {
        var place = (cell.K, cell.X, cell.Y);
        // Here each kind of soldiers has a plain count, not the "sum", "hurt" and "dead" of fight
        // reports, so kinds of 30 and 12 give a "soldier_num" of 42.
        var content = JsonTree.Create("lord", Describe(target), "build_pos", Position(place), "soldier", soldiers,
            "soldier_num", soldiers.GetKeys().Sum(id => soldiers.GetInt64(id)));
        // Both branches fill "hero": a city through DescribeCity, any other cell from its march,
        // with no heroes when no march is found.
        if (cell.Tp == (int)MAP_TP.CITY)
        {
            content.Merge(DescribeCity(target));
            content.Merge(DescribeGuests(target));
        }
        else
            content["hero"] = Heroes(target, Marches.Find(cell.MarchId)?.Heroes ?? []);
        Send(owner, ReportKind.Scout, Place("report_scout", place), MailActions.Line("report_scout_of", target.Name), content);
        // The scouted lord learns who came and where, but not what was seen.
        Send(target, ReportKind.Scouted, Place("report_scouted", place), MailActions.Line("report_scouted_by", owner.Name),
            JsonTree.Create("lord", Describe(owner)));
    }

    /// <summary>Tells a lord who lives in a lair.</summary>
    internal void TellLair(Player owner, int k, MapCellData lair, JsonTree pack) =>
        TellGuards(owner, (k, lair.X, lair.Y), "lair_id", lair.Info.Id, lair.Info.Id, pack);

    /// <summary>Tells a lord who guards a wonder that nobody holds.</summary>
    internal void TellGuard(Player owner, MapCellData wonder, Host guard) =>
        TellGuards(owner, (wonder.K, wonder.X, wonder.Y), "wonder_id", wonder.Info.Id, $"wonder_{wonder.Info.Id}", guard.Soldiers);

    void TellGuards(Player owner, (int K, int X, int Y) place, string key, string id, string name, JsonTree soldiers)
    {
        var leader = Position(place);
        leader[key] = id;
        Send(owner, ReportKind.Scout, Place("report_scout", place), MailActions.Line("report_scout_of", MailWord.Key(name)),
            JsonTree.Create("lord", leader, "soldier", soldiers, "soldier_num", soldiers.GetKeys().Sum(kind => soldiers.GetInt64(kind))));
    }

    /// <summary>Tells a lord that his scout has found nobody.</summary>
    internal void TellNobodyThere(Player owner, (int K, int X, int Y) place) =>
        Send(owner, ReportKind.NobodyThere, Place("report_scout", place), MailActions.Line("report_nobody"), new());

    /// <summary>The allies who stand by a lord: those who help him, and the one who leads the defence in his place.</summary>
    JsonTree DescribeGuests(Player lord)
    {
        var seen = new JsonTree();
        // Splits the guests into at most two groups. A lookup holds no empty group, so First()
        // below finds somebody, and a group without guests leaves its keys out of the report.
        foreach (var guests in Group<AidActions>().Guests(lord).ToLookup(static guest => guest.Kind == MARCH_TP.MARCH_TP_GARRISON))
        {
            var soldiers = new JsonTree();
            var part = guests.Key ? "station_soldier" : "help_soldier";
            foreach (var guest in guests)
                soldiers.AddNumberic(guest.Soldiers);
            seen[part] = soldiers;
            seen[part + "_num"] = soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));
            // The first of the garrison stands for its leader. His heroes are read from his own
            // roster, not the host's; if he isn't found, the soldiers are still told.
            if (guests.Key && Server.Players.Find(guests.First().Owner) is { } general)
                (seen["station_lord_name"], seen["station_hero"]) = (general.Name, Heroes(general, guests.First().Heroes));
        }
        return seen;
    }

    /// <summary>What there is in a city. Of goods, an enemy can take what is above their limit.</summary>
    JsonTree DescribeCity(Player lord)
    {
        var city = CityOf(lord);
        var wall = Group<WallActions>().Data(lord);
        var goods = new JsonTree();
        var hidden = new JsonTree();
        var buildings = new JsonTree();
        var buffs = new JsonTree();
        foreach (var good in PurseRules.Goods)
            (goods[good], hidden[good]) = (lord.Count(good), Group<AttackActions>().Hidden(lord, good));
        // Buildings of one kind share a key, and the highest level stays: 3 and 7 give 7 in either
        // order.
        foreach (var idu in city.Buildings.Keys.Where(idu => city.Level(idu) > 0))
            buildings[city.Building(idu).GetString("build_id")] =
                Math.Max(city.Level(idu), buildings.GetInt(city.Building(idu).GetString("build_id")));
        // Sends the time left instead of the end: an "endTime" of 1000 at 940 gives 60. A key
        // whose buffs have all run out keeps an empty list.
        foreach (var key in lord.State.GetSubJsonTree("time_buff")?.GetKeys() ?? [])
            buffs[key] = lord.State.GetSubJsonTreeList("time_buff." + key).Where(buff => buff.GetInt64("endTime") > Now)
                .Select(buff => JsonTree.Create("add", buff["add"], "countdown", buff.GetInt64("endTime") - Now)).ToList();
        var traps = new JsonTree();
        foreach (var (id, trap) in wall.GetSubJsonTree("traps_list") ?? [])
            traps[id] = (trap as JsonTree)?.GetInt64("sum");
        // Heroes on a march are left out, since they aren't in the city. The lord must have a
        // roster.
        return JsonTree.Create("resource", goods, "warehouse_limit", hidden, "building", buildings, "buff_time", buffs,
            "wall_hp", wall.GetInt64("wall_info.hp"), "trap", traps, "trap_num_e", WallActions.TrapCount(wall),
            "hero", Heroes(lord, lord.State.GetSubJsonTree(HeroActions.Roster)!.GetKeys()
                .Where(id => lord.State.GetInt($"{HeroActions.Roster}.{id}.march") == 0)),
            "soldier_hurt_num", lord.State.GetSubJsonTreeList("soldier_list").Sum(static kind => kind.GetInt64("hurt")));
    }
}
