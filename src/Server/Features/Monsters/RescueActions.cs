using System.Globalization;
using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// People in need. Each day somebody waits for every player, not far from his city, until he sends help. Others see them too, but only he
/// is thanked.
/// </summary>
public sealed class RescueActions(GameServer server) : ActionGroup(server), IMapCells, ITarget
{
    /// <summary>The kind of such a cell, as clients know it.</summary>
    const string Kind = "2";

    const string Notes = "rescue";

    /// <summary>Newcomers have enough to do.</summary>
    const int LeastCastle = 4;

    const int FarX = 5, FarY = 10;

    /// <summary>Their rows in the table of monsters follow this number.</summary>
    const int FirstRow = 300;

    JsonTree Tasks => Server.Tables["kingdom_event"];

    /// <summary>Each day brings somebody else.</summary>
    public override void Settle(Player player)
    {
        if (!player.HasAccount || player.Notes.GetInt64(Notes + ".end") > Now || CityOf(player).Level(City.Castle) < LeastCastle)
            return;
        var last = player.Notes.GetSubJsonTree(Notes);
        // Help that has set out in time finds whom it was sent to.
        if (last?.GetInt("k") > 0
            && Marches.LastAt(last.GetInt("k"), (last.GetInt("x"), last.GetInt("y"))) is var help && help >= Now)
        {
            last["end"] = help + 1;
            return;
        }
        // On days that the world catches up on nobody passes by.
        if (Server.Clock.Present >= Now + Span.Minute)
            return;
        var ((k, homeX, homeY), midnight) = (Castles.Place(player), Server.Clock.NextMidnight);
        // The day alone decides, so that no other luck depends on it.
        var dice = Server.Realm.LuckOf(midnight / Span.Hour + homeX * 1000 + homeY);
        var place = Group<Wilds>().Clearing(Kingdoms.Of(k), (homeX, homeY), (FarX, FarY), dice, isRoomy: true);
        if (place is { } far && Wonders.Way(player, far) is null)
            place = null;
        player.Notes[Notes] = JsonTree.Create("end", midnight, "task", dice.Next(Tasks.Count) + 1,
            "k", place is null ? 0 : k, "x", place?.X ?? 0, "y", place?.Y ?? 0);
        foreach (var one in new[] { last, player.Notes.GetSubJsonTree(Notes) })
            if (one?.GetInt("k") > 0)
                Kingdoms.Tell(one.GetInt("k"), one.GetInt("x"), one.GetInt("y"));
    }

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area) => Server.Players.All
        .Where(player => player.Notes.GetSubJsonTree(Notes) is { } one && one.GetInt64("end") > Now && one.GetInt("k") == kingdom.Number
            && area.Has(one.GetInt("x"), one.GetInt("y")))
        .Select(static player => Show(player, player.Notes.GetSubJsonTree(Notes)!));

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        var one = Server.Players.ByKey(cell.Uid)!.Notes.GetSubJsonTree(Notes)!;
        detail.MapMonsterNewDetail = new()
        {
            Id = cell.Info.Id, Type = Kind, Lv = cell.Lv, NpcId = cell.Info.NpcId, EndTime = one.GetString("end"),
            Extra = $"{JsonTree.Create("id", one.GetString("task"))}",
        };
    }

    bool ITarget.TakesSoldiers => false;

    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        if (cell.Uid != owner.Key)
            throw new Refusal(Refusal.BadRequest);
        Group<HuntActions>().Begin(owner, march, cell, order);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell)
    {
        if (!Group<HuntActions>().Finds(owner, march, cell) || cell.Uid != owner.Key)
            return;
        Group<HuntActions>().Tire(owner, march);
        Save(owner, cell);
    }

    /// <summary>Help has come. Who was saved goes home, and thanks by letter.</summary>
    void Save(Player player, MapCellData cell)
    {
        var one = player.Notes.GetSubJsonTree(Notes)!;
        var task = one.GetString("task");
        one["k"] = 0;
        Mail.Send(player, "rescued_" + task, Tasks.GetSubJsonTree(task + ".reward"));
        Kingdoms.Tell(cell.K, cell.X, cell.Y);
    }

    static MapCellData Show(Player player, JsonTree one)
    {
        var row = FirstRow + one.GetInt("task");
        return new()
        {
            K = one.GetInt("k"), X = one.GetInt("x"), Y = one.GetInt("y"), Tp = (int)MAP_TP.MONSTER_NEW, Uid = player.Key,
            UN = player.Name, Lv = 1,
            Info = new() { Id = $"{row}", Type = Kind, NpcId = row, ET = one.GetInt("end") },
        };
    }
}
