namespace Crownmere;

/// <remarks>Finds the nearest field, monster or lair of a kind: among what the map knows already, or else by the server.</remarks>
public sealed partial class WorldController
{
    /// <summary>A search for lairs leads to so many in turn before it begins anew.</summary>
    const int LairsInTurn = 3;

    /// <summary>Lairs whose ids begin alike are of one kind, whatever their level.</summary>
    const int LairKind = 5;

    readonly List<SearchData> searchNestResultList = [];

    /// <summary>Where the last search led. The field that stands there shows what it holds until the search is over.</summary>
    public static Vector2 searchPos { get; set; }

    /// <summary>The mini map's news of a kingdom, as the server told of it last.</summary>
    public JsonTree miniWorldData { get; private set; } = new();

    /// <param name="map_tp">A <see cref="MAP_TP"/>.</param>
    /// <param name="map_lv">The level.</param>
    /// <param name="map_id">Which one of the kind.</param>
    /// <param name="cb">Gets "pos" with "x" and "y"; nothing when there is none.</param>
    /// <param name="task">1 when the game searches by itself, 0 when the player does.</param>
    public void GetSearchResPos(int map_tp, int map_lv, string map_id, UIEventCallback cb, int task)
    {
        var found = map_tp == EnumKingdom.TYPE_NEST
            ? GetSearchNestPosLocal(map_tp, map_lv, map_id)
            : GetSearchResPosLocal(map_tp, map_lv, map_id);
        if (found is not null)
            Take(found);
        else
            Ask("WorldwarAction.findPos", JsonTree.Create("x", Player.GetInt("x"), "y", Player.GetInt("y"), "k", Lord.k,
                "map_tp", map_tp, "map_lv", map_lv, "map_id", map_id, "task", task), Take);

        void Take(JsonTree result)
        {
            searchPos = new(result.GetInt("pos.x"), result.GetInt("pos.y"));
            cb(result);
        }
    }

    /// <summary>The nearest lair, or the next one when the player searches again.</summary>
    public JsonTree? GetSearchNestPosLocal(int map_tp, int map_lv, string map_id)
    {
        var lairs = Candidates(map_tp, map_lv, map_id, "first_lair",
            cell => Start(cell.GetString("info.id")) == Start(map_id) && cell.GetString("uid") == "" && cell.GetInt("info.beingMass") < 1);
        if (lairs.Count < LairsInTurn)
            return null;
        if (searchNestResultList.Count >= LairsInTurn)
            searchNestResultList.Clear();
        var next = lairs.OrderBy(cell => Vector2.Distance(PlaceOf(cell), Home)).Select(PlaceOf)
            .FirstOrDefault(place => !searchNestResultList.Exists(shown => shown.pos == place));
        if (next == default)
            return null;
        searchNestResultList.Add(new(next, (MAP_TP)map_tp, map_lv, map_id));
        return Found(next);

        static string Start(string id) => id.Length > LairKind ? id[..LairKind] : id;
    }

    /// <summary>The field or monster that is nearest to the middle of the view.</summary>
    public JsonTree? GetSearchResPosLocal(int map_tp, int map_lv, string map_id)
    {
        var view = new Vector2(viewCenterX, viewCenterY);
        return Candidates(map_tp, map_lv, map_id, "first",
            cell => cell.GetString("info.id") == map_id && (Kind(cell) != MAP_TP.RES || cell.GetString("uid") == ""))
            .MinBy(cell => Vector2.Distance(PlaceOf(cell), view)) is { } nearest ? Found(PlaceOf(nearest)) : null;
    }

    /// <summary>The common lair of a level; empty when there is none.</summary>
    public static string GetLairIdByLv(int lv) => ConfigManager.GetTable("tolvar_lair")
        .FirstOrDefault(row =>
            row.Value is JsonTree lair && lair.GetInt("lair_lv") == lv && lair.GetInt("lair_type") == (int)LairType.DarkLair).Key ?? "";

    public static JsonTree? GetMonsterCfg(int type, int level) => FindMonster("ancient_monster", type, level)
        ?? (level <= HuntRules.HighestMonster ? FindMonster("tolvar_monster", type, level) : null);

    /// <param name="map_tp">0 for a kingdom, 1 for the ancient realm.</param>
    public static JsonTree? GetMonsterCfg(int type, int level, int map_tp) => map_tp switch
    {
        0 => (level <= HuntRules.HighestMonster ? FindMonster("tolvar_monster", type, level) : null)
            ?? FindMonster("mine_war_monster", type, level),
        1 => FindMonster("ancient_monster", type, level),
        _ => null,
    };

    /// <summary>The row of a monster of the newer kind, which have one each.</summary>
    public static JsonTree? GetNewMonsterCfg(string npcId) =>
        (GlobalManager.IS_ANCIENT ? WorldMap.ForGifts(ConfigManager.GetConfig("ancient_monster", npcId)) : null)
        ?? ConfigManager.GetConfig("tolvar_monster", npcId) ?? ConfigManager.GetConfig("mine_war_monster", npcId);

    /// <summary>While lords rebuild the realm, its monsters bring what the present stage asks for.</summary>
    JsonTree? ForGifts(JsonTree? monster)
    {
        var (gifts, last) = (Player.GetTree(Gifts), GetAncientRebuildMaxStage());
        var (stage, copy) = (gifts.GetInt("state"), monster?.Clone());
        if (copy?.GetSubJsonTree("reward") is { } reward && (stage != last || !IsEndStateFinish(gifts, last))
            && ConfigManager.rules.GetSubJsonTree(GetDonateCfgKey(stage))?.GetKeys() is { Count: > 0 } wanted)
        {
            var amount = reward.GetInt("GHOST");
            reward.Clear();
            if (wanted.Find(static id => ConfigManager.GetConfig("item", id) is not null) is { } item)
                reward[item] = amount;
        }
        return copy;
    }

    /// <summary>The text key of what a kind of cell is called.</summary>
    public static string GetMapTypeName(int tp) => tp is >= 0 and <= 5 or 10 ? "public_tile_name_" + tp : "soldier_type_9";

    /// <summary>Asks what a kingdom's mini map shows, and which monsters live there: "cur_monster_id" of the player's data.</summary>
    /// <param name="init">1 for those who only want to know the monsters.</param>
    public void ReqGetKingdomFlagList(int k, int init, Action? cb) =>
        Ask("GroupAction.getMapViewPos", JsonTree.Create("kid", k, "new", init), reply =>
        {
            miniWorldData = reply;
            if (reply.ContainsKey("npc_ids"))
                Player.UpdatePropertySet(new() { ["cur_monster_id"] = reply.GetStringList("npc_ids") });
            foreach (var (place, battle) in reply.GetTree("mini_map_fire_list").Rows)
                if (Array.ConvertAll(place.Split('_'),
                    static part => int.Parse(part)) is [var kid, var x, var y])
                    battleInfo[GetMapGridKey(kid, x, y)] = JsonTree.Create("et", battle.GetInt("et"),
                        "tp", battle.GetInt("tp", AllianceFlag));
            cb?.Invoke();
        });

    Vector2 Home => new(Player.GetInt("x"), Player.GetInt("y"));

    static Vector2 PlaceOf(JsonTree cell) => new(cell.GetInt("x"), cell.GetInt("y"));

    static JsonTree Found(Vector2 place) => JsonTree.Create("pos", JsonTree.Create("x", place.X, "y", place.Y));

    static JsonTree? FindMonster(string table, int type, int level) =>
        ConfigManager.GetTable(table).Values.OfType<JsonTree>()
            .FirstOrDefault(row => row.GetInt("type") == type && row.GetInt("monster_lv") == level);

    /// <summary>
    /// What the map knows of the player's own kingdom that fits, is still there, isn't the goal of his own troops, and lies where these can
    /// go and near enough to his castle.
    /// </summary>
    List<JsonTree> Candidates(int map_tp, int map_lv, string map_id, string radius, Predicate<JsonTree> fits)
    {
        if (map_tp == 0 || map_lv == 0 || map_id == "")
            return [];
        var reach = ConfigManager.GetRow("search_new", $"{City.castleLevel}").GetInt(radius);
        return [.. mapGridList.Values.Where(cell => cell.GetInt("k") == Lord.k
            && (cell.GetInt("tp") == map_tp || map_tp == (int)MAP_TP.NPC && Kind(cell) == MAP_TP.MONSTER_NEW)
            && cell.GetInt("lv") == map_lv && !IsOver(cell.GetInt("info.eT"))
            && (reach <= 0 || (int)Vector2.Distance(PlaceOf(cell), Home) <= reach)
            && !CheckHasSelfRally(PlaceOf(cell)) && !IsOutOfReach(cell.GetInt("x"), cell.GetInt("y"))
            && fits(cell))];

        static bool IsOver(int end) => end != 0 && end <= Now;
    }

    readonly record struct SearchData(Vector2 pos, MAP_TP map_tp, int map_lv, string map_id);
}
