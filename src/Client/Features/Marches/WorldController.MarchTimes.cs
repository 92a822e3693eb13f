namespace Crownmere;

/// <remarks>How long a march will take, and what is near.</remarks>
public sealed partial class WorldController
{
    /// <summary>Whether the server may join rallies for the player.</summary>
    public const bool OPEN_AUTO_JOIN_MASS = false;

    const int FarthestRing = 9;

    /// <summary>Seconds of a step, for those kinds of marches that all go alike; 0 for others.</summary>
    public static int GetMarchSpeed(MARCH_TP tp) => (int)GetMarchSpeed(tp, [], false);

    /// <summary>Seconds of a step.</summary>
    /// <param name="tp">What the march is for.</param>
    /// <param name="soldiers">The ids of its soldiers, of whom the slowest decide.</param>
    /// <param name="isJoinDungeonMass">It joins a rally against a lair.</param>
    public static float GetMarchSpeed(MARCH_TP tp, List<string> soldiers, bool isJoinDungeonMass)
    {
        var speed = MarchRules.Speed(Tables, tp, soldiers);
        return isJoinDungeonMass ? speed / Math.Max(1, ConfigManager.rules.GetInt("rally_lair_spd")) : speed;
    }

    /// <summary>Seconds that a march will take.</summary>
    /// <param name="dis">Steps to its target.</param>
    /// <param name="speed">Seconds of a step.</param>
    /// <param name="type">What it is for.</param>
    /// <param name="k">The target.</param>
    /// <param name="x">The target.</param>
    /// <param name="y">The target.</param>
    /// <param name="gid">The alliance on whose land it is faster; "" for the player's own.</param>
    /// <param name="skin_buff">What the look of the army adds to each buff.</param>
    /// <param name="isJoinDungeonMass">It joins a rally against a lair.</param>
    /// <param name="map_tp">What stands at the target.</param>
    /// <param name="extParams">"npc_id", or "res_id" and "res_lv", of a target in the mine war.</param>
    public int GetMarchTime(int dis, float speed, MARCH_TP type, int k, int x, int y, string gid = "", JsonTree? skin_buff = null,
        bool isJoinDungeonMass = false, MAP_TP map_tp = MAP_TP.NULL, JsonTree? extParams = null)
    {
        var pace = MarchRules.PaceOf(type, OPEN_AUTO_JOIN_MASS && isJoinDungeonMass);
        var home = gid == "" ? Alliance.gid : gid;
        var bonus = pace.Buff == "" ? 0 : Buffs.GetSPDMarchBuff(k, x, y, home, pace.Buff);
        var isToLair = type == MARCH_TP.MARCH_TP_MASS_PUBLISH && map_tp == MAP_TP.BOSS;
        if (isToLair)
            bonus += Buffs.GetSPDMarchBuff(k, x, y, home, BuffKeys.SPD_LAIRMARCH);
        bonus += skin_buff?.GetFloat(isToLair ? BuffKeys.SPD_LAIRMARCH : pace.Buff) ?? 0;
        var seconds = MarchRules.Seconds(dis, speed, bonus + HasteInMines);
        if (GlobalManager.is_mine_war_map && LongestWay(extParams) is > 0 and var most)
            seconds = Math.Min(seconds, most);
        return Math.Max(seconds, ConfigManager.rules.GetInt(pace.Least));
    }

    /// <summary>What the player has learnt in the mines makes his armies faster there.</summary>
    internal static float HasteInMines => GlobalManager.is_mine_war_map ? (float)LearnedInMines(MineSkill.March) : 0;

    /// <summary>What the player's skills of a kind come to in the mines.</summary>
    internal static double LearnedInMines(MineSkill kind) =>
        MineSkills.Effect(Tables, Player.GetSubJsonTree("MineWarAction.skill_list"), kind);

    /// <summary>
    /// The nearest cell of a kind among those that are loaded, or an empty one on which a city could stand. Of fields only those where the
    /// player can gather: nobody is there yet, and diamonds, of which a small army can't carry one, are found only by whoever wants them.
    /// </summary>
    /// <param name="type">What stands there; <see cref="MAP_TP.NULL"/> for nothing.</param>
    /// <param name="resType">What it yields; <see cref="ResType.ALL"/> for anything.</param>
    /// <param name="monsterID">Which one; "" for any.</param>
    /// <param name="lv">Its level; 0 for any.</param>
    /// <param name="isCurPos">Near the place that the map shows, not near the city.</param>
    public JsonTree? FindNearestRes(MAP_TP type, ResType resType, string monsterID, int lv, bool isCurPos)
    {
        var (x, y) = isCurPos ? (viewCenterX, viewCenterY) : (Lord.x, Lord.y);
        for (var ring = 1; ring <= FarthestRing; ring++)
            foreach (var (cellX, cellY) in Square(x, y, ring))
                if (Matching(cellX, cellY) is { } found)
                    return found;
        return null;

        JsonTree? Matching(int cellX, int cellY)
        {
            if (GetMapGridData(Lord.k, cellX, cellY) is { } cell && cell.GetInt("tp") != 0)
                return cell.GetEnum<MAP_TP>("tp") == type && (type != MAP_TP.RES || cell.GetString("uid") == "")
                    && (cell.GetEnum<ResType>("info.id") is var good && resType == ResType.ALL ? good != ResType.D : good == resType)
                    && (monsterID == "" || cell.GetString("info.id") == monsterID) && (lv == 0 || cell.GetInt("lv") == lv)
                    && !IsOutOfReach(cellX, cellY) ? cell : null;
            return type == MAP_TP.NULL && (cellX + cellY) % 2 == 0
                && MapMgr.instance.GetTileProperty(cellX, cellY, "type") is EnumKingdom.TITLE_normal or EnumKingdom.TITLE_WONDER_PROVINCE
                ? JsonTree.Create("k", Lord.k, "x", cellX, "y", cellY) : null;
        }
    }

    /// <summary>The border of a square, from its first corner along the four sides.</summary>
    static IEnumerable<(int X, int Y)> Square(int x, int y, int half)
    {
        for (var i = -half; i <= half; i++)
            yield return (x + i, y - half);
        for (var i = -half + 1; i <= half; i++)
            yield return (x + half, y + i);
        for (var i = half - 1; i >= -half; i--)
            yield return (x + i, y + half);
        for (var i = half - 1; i > -half; i--)
            yield return (x - half, y + i);
    }

    /// <summary>In the mine war, no way to some targets is longer than their row says.</summary>
    static int LongestWay(JsonTree? target) => target is null ? 0
        : target.ContainsKey("npc_id") ? GetNewMonsterCfg(target.GetString("npc_id"))?.GetInt("time_max") ?? 0
        : !target.ContainsKey("res_id") ? 0
        : ConfigManager.GetRow("mine_war_resource", $"{target.GetString("res_id")}.{target.GetString("res_lv")}")
            .GetInt("time_max");
}
