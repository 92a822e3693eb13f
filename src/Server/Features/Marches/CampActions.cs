using ZemPb3;

namespace Crownmere.Server;

/// <summary>Armies that camp on open land and hold it until they are called back or driven off.</summary>
public sealed class CampActions(GameServer server) : ActionGroup(server), IMarches, IMapCells
{
    const string Camps = "camps";

    const int Hour = 60 * 60;

    Kingdoms Kingdoms => Group<Kingdoms>();

    MarchActions Marches => Group<MarchActions>();

    bool IMarches.Leads(MARCH_TP kind) => kind == MARCH_TP.MARCH_TP_OCCUPY;

    void IMarches.Check(Player owner, March march, JsonTree order)
    {
        if (!IsFree(march))
            march.State["mapTp"] = Group<AttackActions>().Threaten(owner, march).Tp == (int)MAP_TP.HOLD
                ? (int)MAP_TP.HOLD : throw new Refusal(Refusal.BadRequest);
    }

    void IMarches.Arrive(Player owner, March march)
    {
        if (!Group<AttackActions>().Clear(owner, march) || !IsFree(march))
            return;
        march.Notes.SetBool(Camps, true);
        Marches.Stay(owner, march, Server.Tables["tolvar_rule"].GetInt64("troops_repatriate_time") * Hour);
        Tell(march);
    }

    void IMarches.Leave(Player owner, March march)
    {
        march.Notes.Remove(Camps);
        Tell(march);
    }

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
        detail.MapCityDetail = Group<Castles>().Describe(Server.Players.ByKey(cell.Uid)!);

    void Tell(March march) => Kingdoms.Tell(march.K, march.Target.X, march.Target.Y);

    bool IsFree(March march) => Kingdoms.At(march.K, march.Target.X, march.Target.Y) is null
        && Kingdoms.Land(march.K).Type(march.Target.X, march.Target.Y) == EnumKingdom.TITLE_normal;
}
