using ZemPb3;

namespace Crownmere.Server;

/// <summary>What lords have done in a round: to mines and patrols, by their cells, and who holds the great smeltery.</summary>
public sealed class MineGround : Record
{
    internal const string Holder = "holder";

    internal JsonTree Cells => State.GetSubJsonTree("cells")!;
}

/// <summary>The mines, their patrols and the great smeltery. They follow from the land; the nearer the smeltery, the richer.</summary>
public sealed partial class MineField(GameServer server) : ActionGroup(server), IMapCells
{
    /// <summary>Where lords camp who come: in sight of the smeltery's smoke.</summary>
    internal static readonly (int X, int Y) Start = (106, 236);

    /// <summary>Each square of so many cells holds one of them.</summary>
    const int Width = 6, Height = 8;

    /// <summary>Of so many squares one has a patrol.</summary>
    const int Patrols = 3;

    const int HighestMine = 4, HighestPatrol = 5, FirstPatrol = 1000, MineralsOfBurst = 3;

    /// <summary>The richest mines are so near to the smeltery, in steps.</summary>
    const int Step = 22;

    const string Patrol = "35", Crystal = "13";

    const string Dug = "dug", March = "march", Rests = "rests", Burst = "burst", Fetched = "fetched";

    readonly Records<MineGround> m_grounds = new(server, "mine_ground");

    MineRounds Rounds => Group<MineRounds>();

    JsonTree SmelteryRow => Server.Tables.Row("mine_war_coordinate", WonderRules.Smeltery);

    (int X, int Y) Smeltery => (SmelteryRow.GetInt("pos.x"), SmelteryRow.GetInt("pos.y"));

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        if (Kingdoms.Plan(kingdom.Number) != LandPlan.MineWar)
            yield break;
        if (area.Reaches(Smeltery.X, Smeltery.Y, SmelteryRow.GetInt("size")))
            yield return ShowSmeltery(kingdom.Number);
        for (var row = Math.Max(0, area.Y - area.Height) / Height; row <= (area.Y + area.Height) / Height; row++)
            for (var column = Math.Max(0, area.X - area.Width) / Width; column <= (area.X + area.Width) / Width; column++)
                if (Find(kingdom.Number, column, row) is { } cell && area.Has(cell.X, cell.Y))
                    yield return cell;
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        if (cell.Tp == (int)MAP_TP.MAP_TP_EVENT_BUILDING)
            detail.MapEventBuildingDetail = new() { Id = cell.Info.Id, Name = cell.UN, Gid = cell.Gid };
        else if (cell.Tp == (int)MAP_TP.MONSTER_NEW)
            detail.MapMonsterNewDetail = new()
            {
                Id = cell.Info.Id, Lv = cell.Lv, Hp = cell.Info.Hp, EndTime = $"{cell.Info.ET}", Type = Patrol, NpcId = cell.Info.NpcId,
                Power = $"{RallyActions.Power(Server.Tables, PatrolRow(cell))}",
            };
        else
        {
            detail.MapResDetail = new()
            {
                Lv = cell.Lv, MaxNum = $"{cell.Info.Num}", Uid = cell.Uid, Gid = cell.Gid, GSName = cell.GN, Weight = $"{cell.Info.Num}",
                TaskData = cell.Info.TaskData, RecoveryTime = cell.Info.RecoveryTime,
            };
            if (Marches.Find(cell.MarchId) is { } diggers)
                (detail.MapResDetail.StartTime, detail.MapResDetail.EndTime) = ($"{diggers.Start}", $"{diggers.End}");
        }
    }

    /// <summary>Shows those who look at the mines what the clock has changed there.</summary>
    internal void Renew(JsonTree about)
    {
        var k = Group<MineWarActions>().Mines;
        Kingdoms.Tell(k, Smeltery.X, Smeltery.Y, toAll: true);
        foreach (var cell in Kingdoms.Watching(view => view.K == k).Select(player => Kingdoms.ViewOf(player)!.Value).Distinct()
            .SelectMany(view => ((IMapCells)this).In(Kingdoms.Of(k), view)).DistinctBy(static cell => (cell.X, cell.Y)).ToList())
            Kingdoms.Tell(k, cell.X, cell.Y);
    }

    /// <summary>What lords have done in the round that is played.</summary>
    MineGround? Ground => Rounds.Running is { } round ? m_grounds.Find(round.Id) : null;

    MineGround TakeGround()
    {
        var id = (Rounds.Running ?? throw new Refusal("msg_event_end")).Id;
        if (m_grounds.Find(id) is { } known)
            return m_grounds.Take(known);
        // Of earlier rounds nobody asks any more.
        m_grounds.All.ToList().ForEach(m_grounds.Remove);
        var ground = m_grounds.Create(id);
        ground.State["cells"] = new JsonTree();
        return ground;
    }

    /// <summary>What lords have done to a mine or a patrol, to change.</summary>
    JsonTree TakeCell(MapCellData cell)
    {
        var (cells, key) = (TakeGround().Cells, Key(cell.X, cell.Y));
        return (cells[key] ??= new JsonTree()) as JsonTree ?? new();
    }

    JsonTree RowOf(MapCellData mine) => Server.Tables.Row("mine_war_resource", Crystal).GetSubJsonTree($"{mine.Lv}")!;

    JsonTree PatrolRow(MapCellData patrol) => Server.Tables.Row("mine_war_monster", $"{patrol.Info.NpcId}");

    MapCellData ShowSmeltery(int k)
    {
        var cell = new MapCellData
        {
            K = k, X = Smeltery.X, Y = Smeltery.Y, Tp = (int)MAP_TP.MAP_TP_EVENT_BUILDING, Lv = 1,
            Info = new() { Id = WonderRules.Smeltery, Type = Patrol, State = Rounds.Running is { } round && round.Opening <= Now ? 1 : 0 },
        };
        if (Marches.Find(Ground?.State.GetString(MineGround.Holder) ?? "") is { } holder)
            Marches.Mark(cell, holder);
        return cell;
    }

    MapCellData? Find(int k, int column, int row)
    {
        const int Layer = -2;
        var land = Kingdoms.Land(k);
        var dice = land.Dice(Layer, column, row);
        var (x, y) = (column * Width + 1 + (int)(dice % (Width - 2)), row * Height + 1 + (int)(dice / 8 % (Height - 3)));
        y += x + y & 1;
        if (land.Type(x, y) != EnumKingdom.TITLE_normal)
            return null;
        var known = Ground?.Cells.GetSubJsonTree(Key(x, y)) ?? JsonTree.Empty;
        var wealth = HighestMine - MarchRules.Distance((x, y), Smeltery) / Step;
        var more = (int)(dice / 128);
        var cell = new MapCellData { K = k, X = x, Y = y, Info = new() };
        var rests = known.GetInt64(Rests) > Now;
        if (more % Patrols == 0)
        {
            cell.Tp = (int)MAP_TP.MONSTER_NEW;
            cell.Lv = Math.Clamp(wealth + more / Patrols % 2, 1, HighestPatrol);
            (cell.Info.Id, cell.Info.Type, cell.Info.NpcId, cell.Info.Hp, cell.Info.ET) =
                (Patrol, Patrol, FirstPatrol + cell.Lv, 100, (int)(Rounds.Running?.End ?? Now));
            return rests ? null : cell;
        }
        cell.Tp = (int)MAP_TP.RES;
        cell.Lv = Math.Clamp(wealth - more / Patrols % 2, 1, HighestMine);
        cell.Info.Id = Crystal;
        cell.Info.Num = rests ? 0 : RowOf(cell).GetInt("num") - known.GetInt(Dug);
        cell.Info.RecoveryTime = rests ? known.GetInt(Rests) : 0;
        if (Marches.Find(known.GetString(March)) is { } diggers)
            Marches.Mark(cell, diggers);
        var minerals = Minerals(cell, known);
        cell.Info.TaskData = minerals.Count == 0 ? "" : JsonTree.Create("tp", "1", "data", minerals).ToString();
        return cell;
    }

    /// <summary>What the last burst has brought to light in a mine. Those that were fetched are there with nothing left.</summary>
    JsonTree Minerals(MapCellData mine, JsonTree known)
    {
        var minerals = new JsonTree();
        var burst = Rounds.Running?.Bursts.FindLastIndex(time => time <= Now) ?? -1;
        for (var i = 1; burst >= 0 && i <= MineralsOfBurst; i++)
            minerals[$"{i}"] = known.GetInt(Burst, -1) == burst && i <= known.GetInt(Fetched) ? 0 : RowOf(mine).GetInt("mineral");
        return minerals;
    }

    static string Key(int x, int y) => $"{x}_{y}";
}
