/*
 * Lets marches occupy open land and shows their camps on the map. A camp has no record of its own:
 * it is an occupying march whose notes carry the "camps" flag, and the map cells are built from
 * such marches on request. Check judges the order, Arrive hands Camp to Dispute as a callback, and
 * Leave clears the flag.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <summary>Open land, and the armies that camp there and hold it until they are called back or driven off.</summary>
public sealed class CampActions(GameServer server) : ActionGroup(server), ITarget, IMapCells
{
    const string Camps = "camps";

    /// <summary>
    /// Land marked HOLD may be attacked or occupied, and both go through Threaten. Elsewhere only
    /// an occupying march passes, and only onto free land.
    /// </summary>
    void ITarget.Check(Player owner, March march, MapCellData cell, JsonTree order)
    {
        MarchActions.CheckHolder(march, cell, order);
        if (cell.Tp == (int)MAP_TP.HOLD && (march.IsHostile || march.Kind == MARCH_TP.MARCH_TP_OCCUPY))
            Group<AttackActions>().Threaten(owner, march, cell);
        else if (march.Kind != MARCH_TP.MARCH_TP_OCCUPY)
            throw new Refusal(MarchActions.NobodyThere);
        else if (!IsFree(march))
            throw new Refusal(Refusal.BadRequest);
    }

    void ITarget.Arrive(Player owner, March march, MapCellData cell) => Group<AttackActions>().Dispute(owner, march, cell, Camp);

    void ITarget.Leave(Player owner, March march)
    {
        // The flag goes before Tell, so that whoever reads the cell again finds no camp.
        march.Notes.Remove(Camps);
        Tell(march);
    }

    void Camp(Player owner, March march)
    {
        // Asked again on arrival, since the land may have been taken after Check.
        if (!IsFree(march))
        {
            Marches.TellMissed(march);
            return;
        }
        march.Notes.SetBool(Camps, true);
        Marches.StandGuard(owner, march);
        Tell(march);
    }

    /// <summary>
    /// The level shown is that of the owner's castle at the time of the query.
    /// </summary>
    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area) => Marches.Of(MARCH_TP.MARCH_TP_OCCUPY)
        .Where(march => march.Notes.GetBool(Camps) && march.K == kingdom.Number && area.Has(march.Target.X, march.Target.Y))
        .Select(march =>
        {
            var cell = new MapCellData
            {
                K = march.K, X = march.Target.X, Y = march.Target.Y, Tp = (int)MAP_TP.HOLD, Info = new(),
                Lv = CityOf(Server.Players.Find(march.Owner)!).Level(City.Castle),
            };
            Marches.Mark(cell, march);
            return cell;
        });

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail) =>
        detail.MapCityDetail = Castles.Describe(Server.Players.ByKey(cell.Uid)!);

    void Tell(March march) => Kingdoms.Tell(march.K, march.Target.X, march.Target.Y);

    /// <summary>
    /// Both must hold: no cell stands there, and the ground itself is of the normal type.
    /// </summary>
    bool IsFree(March march) => Kingdoms.At(march.K, march.Target.X, march.Target.Y) is null
        && Kingdoms.Land(march.K).Type(march.Target.X, march.Target.Y) == EnumKingdom.TITLE_normal;
}
