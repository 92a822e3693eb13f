using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// Fields, monsters and lairs. They follow from the land and the time, and each part of the map renews its own every few hours. Only what
/// was taken from them is kept, and what an army is on its way to.
/// </summary>
[Answers("WorldwarAction")]
public sealed class Wilds(GameServer server) : ActionGroup(server), IMapCells
{
    /// <summary>Three cells in each direction hold one thing at most, so that nothing hides what is behind it.</summary>
    const int PatchSize = 3;

    /// <summary>The land renews itself in areas of so many steps in each direction.</summary>
    const int AreaSize = 7 * PatchSize;

    /// <summary>What a field of the first level yields, by its weight.</summary>
    const int Yield = 20000;

    const int HighestField = 6, HighestLair = 10, Monsters = 5;

    const int Whole = 100;

    /// <summary>The rows of the great beasts follow this number.</summary>
    const int FirstBeast = 100;

    const int BeastType = 21;

    /// <summary>Until when the land waits for armies.</summary>
    const string Awaited = "awaited";

    /// <summary>How far a search goes, in steps.</summary>
    const int SearchStep = 40, SearchSteps = 6;

    /// <summary>After so many seconds an area renews itself.</summary>
    int Regrowth => Rules.GetInt("land_season");

    /// <summary>Until he has beaten his first monster, a lord is helped to find one.</summary>
    public override void Prepare(Player player) => player.Default("info.firstKillNpc", true);

    public override void MakeVeteran(Player player) => player.State.SetBool("info.firstKillNpc", false);

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        var (land, built) = (Kingdoms.Land(kingdom.Number), Built(kingdom));
        if (land.Plan == LandPlan.MineWar)
            yield break;
        // Beside cities and buildings nothing wild stays, unless somebody has called it, or an army is there or on its way to it.
        for (var y = area.Y - area.Height; y <= area.Y + area.Height; y++)
            for (var x = area.X - area.Width; x <= area.X + area.Width; x++)
                if (land.Has(x, y) && Find(kingdom, land, x, y) is { } cell
                    && (!built.Exists(place => IsNextTo(place, cell))
                        || !built.Contains((x, y)) && (IsCalled(kingdom, x, y) || Marches.IsGoal(cell)))
                    && !MapCells.Ring(x, y, 1).Any(near => IsCalled(kingdom, near.X, near.Y)))
                    yield return cell;

        static bool IsNextTo((int X, int Y) place, MapCellData cell) => Math.Abs(place.X - cell.X) + Math.Abs(place.Y - cell.Y) <= 2;
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        var id = cell.Info.Id;
        var lv = cell.Lv;
        var end = $"{cell.Info.ET}";
        if (cell.Tp == (int)MAP_TP.RES)
        {
            var gatherers = Marches.Find(cell.MarchId);
            detail.MapResDetail = new()
            {
                Lv = lv, MaxNum = $"{cell.Info.Num}", Uid = cell.Uid, Gid = cell.Gid, GSName = cell.GN,
                // Diamonds are worth a hurry.
                ClearTime = id == $"{(int)ResType.D}" ? $"{EndOf(Kingdoms.Of(cell.K), cell.X, cell.Y)}" : "",
            };
            if (gatherers is not null)
                Group<GatherActions>().Describe(gatherers, detail.MapResDetail);
        }
        else if (cell.Tp == (int)MAP_TP.BOSS)
        {
            var caller = Server.Players.Find(Kingdoms.Of(cell.K).Wilds.GetString($"{Key(cell.X, cell.Y)}.caller"));
            detail.MapBossDetail = new()
            {
                Id = id, Lv = lv, EndTime = end, Power = $"{RallyActions.Power(Server.Tables, Server.Tables.Row("tolvar_lair", id))}",
                Name = caller?.Name ?? "", GSName = caller is null ? "" : Alliances.Of(caller)?.State.GetString("g_s_name") ?? "",
            };
        }
        else if (cell.Tp == (int)MAP_TP.MONSTER_NEW)
            detail.MapMonsterNewDetail = new()
            {
                Id = id, Lv = lv, Hp = cell.Info.Hp, EndTime = end, Type = cell.Info.Type, NpcId = cell.Info.NpcId,
                Power = $"{RallyActions.Power(Server.Tables, Server.Tables.Row("tolvar_monster", $"{cell.Info.NpcId}"))}",
            };
        else
            detail.MapNpcDetail = new()
            {
                Id = id, Lv = lv, Hp = $"{cell.Info.Hp}", EndTime = end, Type = int.Parse(id),
            };
    }

    ITarget IMapCells.Target(MapCellData cell) => (MAP_TP)cell.Tp switch
    {
        MAP_TP.RES => Group<GatherActions>(),
        MAP_TP.BOSS => Group<LairActions>(),
        _ => Group<HuntActions>(),
    };

    /// <summary>
    /// Finds the nearest thing of a kind and level to which the player has sent nobody yet, on this side of closed bridges if possible;
    /// nothing when there is none far and wide.
    /// </summary>
    public JsonTree? findPos(Player player, JsonTree request)
    {
        var (k, x, y) = Castles.Place(player);
        var kind = (MAP_TP)request.Number("map_tp");
        var level = request.Number("map_lv");
        var id = request.OptionalId("map_id");
        var taken = Marches.Of(player).Where(static march => march.Phase != MarchTo.MARCH_TO_BACK)
            .Select(static march => march.Target).ToHashSet();
        for (var i = 1; i <= SearchSteps; i++)
        {
            var found = Kingdoms.In(new(k, x, y, i * SearchStep, 2 * i * SearchStep)).Where(IsWanted)
                .MinBy(cell => (Wonders.Way(player, (cell.X, cell.Y)) is null, Math.Abs(cell.X - x) + Math.Abs(cell.Y - y)));
            if (found is not null)
                return JsonTree.Create("pos", JsonTree.Create("x", found.X, "y", found.Y));
        }
        return new();

        // Lairs of all levels have ids of their own, which begin alike. Who looks for a monster doesn't mean those that events bring.
        bool IsWanted(MapCellData cell) => cell.Tp == (int)kind && cell.Lv == level && cell.Uid == ""
            && !taken.Contains((cell.X, cell.Y))
            && (kind != MAP_TP.NPC || int.Parse(cell.Info.Id) <= Monsters)
            && (kind == MAP_TP.BOSS ? cell.Info.BeingMass == 0 && cell.Info.Id.Split('_')[0] == id.Split('_')[0]
                : id == "" || cell.Info.Id == id);
    }

    [Command("<x> <y> <rest>: leaves so much of a field or a monster near the start")]
    public void wild(string arguments)
    {
        var numbers = arguments.Split(' ').Select(int.Parse).ToArray();
        Kingdoms.Played.ForEach(k => Change(Kingdoms.Take(k), numbers[0], numbers[1], numbers[2]));
    }

    /// <summary>Takes from a field, hurts a monster, or empties the cell when nothing is left; the next regrowth makes up for it.</summary>
    /// <param name="kingdom">The kingdom, to change.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="left">What is left of a field's yield, or of a monster's strength in percent.</param>
    /// <param name="gatherers">The march that stays there, if any.</param>
    internal void Change(Kingdom kingdom, int x, int y, int left, March? gatherers = null)
    {
        foreach (var old in kingdom.Wilds.GetKeys().FindAll(key => EndOf(kingdom.Wilds.GetSubJsonTree(key)!) <= Now))
            kingdom.Wilds.Remove(old);
        var change = Keep(kingdom, x, y);
        (change["left"], change["march"]) = (left, gatherers?.Id ?? "");
        Kingdoms.Tell(kingdom.Number, x, y);
    }

    /// <summary>
    /// Lets the land wait for all who are on their way to a cell or stay there: nothing renews itself under anybody's feet. Other lords may
    /// still come first. Runs whenever an army sets out, arrives or turns back.
    /// </summary>
    internal void Await(int k, (int X, int Y) place)
    {
        var (kingdom, (x, y)) = (Kingdoms.Of(k), place);
        var known = Changed(kingdom, x, y);
        var end = known?.GetInt64("end") ?? Season(Kingdoms.Land(k), k, x, y).End;
        // Who comes before the land renews itself anyway needn't be waited for.
        var last = Marches.LastAt(k, place);
        var awaited = last >= end ? last + 1 : 0;
        if (awaited == (known?.GetInt64(Awaited) ?? 0))
        {
            // Beside a city or a building it was there for them alone.
            if (last == 0)
                Kingdoms.Tell(k, x, y);
            return;
        }
        kingdom = Kingdoms.Take(k);
        Keep(kingdom, x, y)[Awaited] = awaited;
        if (Changed(kingdom, x, y) is null)
            kingdom.Wilds.Remove(Key(x, y));
        Kingdoms.Tell(k, x, y);
    }

    /// <summary>
    /// When the next area renews itself of those that a part of the map touches, or a lair leaves that somebody has called.
    /// </summary>
    internal long NextRenewal(MapView view)
    {
        var (land, far) = (Kingdoms.Land(view.K), (view.Width + view.Height) / 2);
        var (right, left) = Steps(land, view.X, view.Y);
        var lairs = Kingdoms.Of(view.K).Wilds.Values.OfType<JsonTree>().Where(static change => change.GetInt("lair") > 0).Select(EndOf);
        return Areas(right).SelectMany(_ => Areas(left), (one, other) => Season(land, view.K, (one, other)).End)
            .Concat(lairs.Where(end => end > Now)).Min();

        IEnumerable<int> Areas(int middle) => Enumerable.Range((middle - far) / AreaSize, 2 * far / AreaSize + 2);
    }

    /// <summary>Brings a lair to a clearing, for as long as the land takes to renew itself.</summary>
    internal void Call(Player caller, Kingdom kingdom, int x, int y, int level)
    {
        kingdom.Wilds.Remove(Key(x, y));
        Keep(kingdom, x, y).Merge(JsonTree.Create("end", Now + Regrowth, "lair", level, "caller", caller.Id));
        Kingdoms.Tell(kingdom.Number, x, y);
    }

    /// <summary>Open ground that cities, fields and monsters leave free, if luck finds any.</summary>
    /// <param name="kingdom">Where.</param>
    /// <param name="near">The place around which it lies.</param>
    /// <param name="far">How far away it may be, in cells.</param>
    /// <param name="dice">The luck.</param>
    /// <param name="isRoomy">Whether nothing may stand beside it either. That changes with the seasons, so remember such a place.</param>
    internal (int X, int Y)? Clearing(Kingdom kingdom, (int X, int Y) near, (int X, int Y) far, Random dice, bool isRoomy = false)
    {
        const int Tries = 200, Apart = 3;
        var (land, built) = (Kingdoms.Land(kingdom.Number), Built(kingdom));
        // To read all the ground takes hardly longer than to read one cell of it, and each place has eight beside it.
        var taken = !isRoomy ? []
            : Kingdoms.In(new(kingdom.Number, near.X, near.Y, far.X + 2, far.Y + 2)).Select(static cell => (cell.X, cell.Y)).ToHashSet();
        for (var i = 0; i < Tries; i++)
        {
            var (x, y) = (near.X + dice.Next(-far.X, far.X), near.Y + dice.Next(-far.Y, far.Y));
            if ((x + y) % 2 == 0 && land.Has(x, y) && land.Type(x, y) == EnumKingdom.TITLE_normal && IsClear(land, x, y)
                && !built.Exists(place => Math.Abs(place.X - x) + Math.Abs(place.Y - y) <= Apart)
                && !MapCells.Footprint(x, y, 1).Any(taken.Contains))
                return (x, y);
        }
        return null;
    }

    /// <summary>The cities and buildings of a kingdom.</summary>
    List<(int X, int Y)> Built(Kingdom kingdom) => [.. Server.Players.All.Select(Castles.Place).Where(place => place.K == kingdom.Number)
        .Select(static place => (place.X, place.Y)).Concat(Territories.Places(kingdom))];

    /// <summary>Whether somebody has called a lair here that still stands. What grows beside it meanwhile shows when it is gone.</summary>
    bool IsCalled(Kingdom kingdom, int x, int y) =>
        Changed(kingdom, x, y) is { } change && change.GetInt("lair") > 0 && change.GetInt("left", Whole) > 0;

    /// <summary>Whether nothing wild ever stands on a cell.</summary>
    static bool IsClear(WorldLand land, int x, int y)
    {
        var (right, left) = Steps(land, x, y);
        return right % PatchSize == PatchSize - 1 || left % PatchSize == PatchSize - 1;
    }

    /// <summary>What stands on a cell now: what has grown there, less what was taken, or a lair to which an event calls lords.</summary>
    MapCellData? Find(Kingdom kingdom, WorldLand land, int x, int y)
    {
        var changed = Changed(kingdom, x, y);
        if (changed is null && IsClear(land, x, y) || changed?.GetInt("left", Whole) == 0)
            return null;
        if (changed?.GetInt("lair") is > 0 and var called)
            return Lair(kingdom.Number, x, y, called, EndOf(changed));
        var (season, end) = changed is null ? Season(land, kingdom.Number, x, y) : (changed.GetInt("season"), EndOf(changed));
        if (Grown(land, season, x, y) is not var (kind, level, sort))
            return null;
        if (kind == MAP_TP.BOSS)
            return Lair(kingdom.Number, x, y, level, end);

        var cell = new MapCellData { K = kingdom.Number, X = x, Y = y, Tp = (int)kind, Lv = level, Info = new() { Id = $"{sort}" } };
        if (kind == MAP_TP.RES)
        {
            var whole = Yield * level / GatherRules.Weight(Server.Tables, $"{(ResType)sort}");
            cell.Info.Num = changed?.GetInt("left", whole) ?? whole;
            if (Marches.Find(changed?.GetString("march") ?? "") is { } gatherers)
                Marches.Mark(cell, gatherers);
            return cell;
        }
        cell.Info.Type = kind == MAP_TP.NPC ? cell.Info.Id : "1";
        cell.Info.NpcId = kind == MAP_TP.NPC ? 0 : FirstBeast + level;
        cell.Info.Hp = changed?.GetInt("left", Whole) ?? Whole;
        cell.Info.ET = (int)end;
        return cell;
    }

    /// <summary>What is known of a cell beside land and time, for as long as that holds.</summary>
    JsonTree? Changed(Kingdom kingdom, int x, int y) =>
        kingdom.Wilds.GetSubJsonTree(Key(x, y)) is { } change && EndOf(change) > Now ? change : null;

    /// <summary>What is known of a cell beside land and time, to change; it begins with what grows there now.</summary>
    JsonTree Keep(Kingdom kingdom, int x, int y)
    {
        if (Changed(kingdom, x, y) is { } known)
            return known;
        var (season, end) = Season(Kingdoms.Land(kingdom.Number), kingdom.Number, x, y);
        var change = JsonTree.Create("season", season, "end", end);
        kingdom.Wilds[Key(x, y)] = change;
        return change;
    }

    /// <summary>When a cell renews itself, as far as anybody knows yet.</summary>
    long EndOf(Kingdom kingdom, int x, int y) =>
        Changed(kingdom, x, y) is { } change ? EndOf(change) : Season(Kingdoms.Land(kingdom.Number), kingdom.Number, x, y).End;

    static long EndOf(JsonTree change) => Math.Max(change.GetInt64("end"), change.GetInt64(Awaited));

    MapCellData Lair(int k, int x, int y, int level, long end) => new()
    {
        K = k, X = x, Y = y, Tp = (int)MAP_TP.BOSS, Lv = level,
        Info = new() { Id = $"lair1_{level}", ET = (int)end, BeingMass = Rallies.Against(k, x, y) },
    };

    /// <summary>What the land brings forth on a cell in a season, if anything. "Sort" tells those of one kind apart.</summary>
    static (MAP_TP Kind, int Level, int Sort)? Grown(WorldLand land, int season, int x, int y)
    {
        var (right, left) = Steps(land, x, y);
        var dice = land.Dice(season, right / PatchSize, left / PatchSize);
        // A patch keeps its last row free on both sides.
        if (right % PatchSize != dice % 2 || left % PatchSize != dice / 2 % 2 || dice / 4 % 4 == 0
            || land.Type(x, y) != EnumKingdom.TITLE_normal)
            return null;
        dice /= 16;
        var more = (int)(dice / Whole);
        return (dice % Whole) switch
        {
            < 3 => (MAP_TP.RES, Level(HighestField), (int)ResType.D),
            < 10 => (MAP_TP.RES, Level(HighestField), (int)ResType.G),
            < 50 => (MAP_TP.RES, Level(HighestField), (int)ResType.R + more / 3 % 4),
            83 or 84 => (MAP_TP.MONSTER_NEW, Level(HuntRules.HighestMonster), BeastType),
            < 85 => (MAP_TP.NPC, Level(HuntRules.HighestMonster), 1 + more / 3 % Monsters),
            _ => (MAP_TP.BOSS, Level(HighestLair), 0),
        };

        // Around the start all is easy. The nearer the middle of the land, the harder.
        int Level(int highest)
        {
            var nearness = 1 - FromMiddle(x, y) / FromMiddle(Castles.StartX, Castles.StartY);
            return Math.Min(highest, 1 + (int)(Math.Max(0, nearness) * (highest - 1)) + more % 3);
        }

        float FromMiddle(int fromX, int fromY) => Math.Abs(fromX - land.Plan.Columns) + Math.Abs(fromY - land.Plan.Rows / 2) / 2f;
    }

    /// <summary>How often the land around a cell has renewed itself, and when it will again.</summary>
    (int Number, long End) Season(WorldLand land, int k, int x, int y)
    {
        var (right, left) = Steps(land, x, y);
        return Season(land, k, (right / AreaSize, left / AreaSize));
    }

    /// <summary>How often the land of an area has renewed itself, and when it will again. Each has its own times.</summary>
    (int Number, long End) Season(WorldLand land, int k, (int Right, int Left) area)
    {
        var offset = land.Dice(k, area.Right, area.Left) % Regrowth;
        var number = (Now + offset) / Regrowth;
        return ((int)number + k, (number + 1) * Regrowth - offset);
    }

    /// <summary>Where a cell lies, counted along the edges of cells.</summary>
    static (int Right, int Left) Steps(WorldLand land, int x, int y) => ((x + y) / 2, (y - x) / 2 + land.Plan.Columns);

    static string Key(int x, int y) => $"{x}_{y}";
}
