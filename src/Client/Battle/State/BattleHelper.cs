/*
 * Builds the JsonTree for each side of a battle from three sources: server replies for an arena,
 * the player's team and chosen level, and the spawn tables for monsters. InitMainlinePlayerPkData
 * collects the heroes and hands them to InitMainlineAplayerPkData, which computes their battle
 * properties and adds the lord's data. Sides carry their units under BattleConst.Heros, and the
 * private Heros reads them back from there. The class keeps no state, but some methods write into
 * the trees they are given.
 */
namespace Crownmere;

/// <summary>Turns what the server, the player and the tables say into the data of the two sides of a battle.</summary>
public static class BattleHelper
{
    /// <summary>One side (1 or 2) of an arena battle. <paramref name="teamID"/> 0 takes all its heroes.</summary>
    public static JsonTree GetPlayerData(int camp, JsonTree data, int teamID)
    {
        var heros = new JsonTree();
        foreach (var entry in data.GetSubJsonTreeList($"campList.{camp}"))
        {
            // A teamID below 1 skips this filter, so heroes of different teams end up in one side.
            if (teamID >= 1 && entry.GetInt("team_id") != teamID)
                continue;
            // Level and quality are read from the nested "property" tree, the other values from
            // the entry itself.
            heros[entry.GetString("heroid")] = JsonTree.Create("id", entry.GetString("heroid"), "hero_pos", entry.GetInt("hero_pos"),
                "lv", entry.GetInt("property.lv"), "quality", entry.GetInt("property.quality"), "exp", entry.GetInt("exp"),
                "star", entry.GetInt("star"), "awake_lv", entry.GetInt("awake_lv"), "military_lv", entry.GetInt("military_lv"),
                "military", entry.GetSubJsonTree("military"), "skills", entry.GetSubJsonTree("skills"), "skin_id", entry.GetInt("skin_id"),
                "guard", entry.GetInt("guard"));
        }
        var lord = data.GetTree($"lord.{camp}");
        return JsonTree.Create(BattleConst.Heros, heros, "name", data.GetString($"names.{camp}"), "head", lord.GetString("fashion"),
            "uid", lord.GetString("uid"), "uidk", lord.GetString("uidk"), "p_head", lord.GetString("p_head"), "lv", lord.GetInt("lv"),
            "headBox", lord.GetString("headBox"), "lordShow", lord.GetString("lordShow"),
            "isnpc", lord.GetString("npc_id") != "" || lord.GetInt("is_npc") == 1);
    }

    public static JsonTree InitPkData(JsonTree data) => data;

    /// <summary>Raises a side that must not lose above the best of the other.</summary>
    public static JsonTree InitAiyingPKData(JsonTree data, JsonTree tData)
    {
        // Listed once, because Best goes through the rivals four times for each hero.
        var rivals = Heros(tData).Select(static hero => hero.Value).ToList();
        foreach (var (_, hero) in Heros(data))
        {
            // The hero's own value is overwritten, not compared. Rivals at levels 50 and 70 give
            // 140; a best of 130 would give 260 and is cut to 240.
            hero.SetInt("lv", Math.Min(Best("lv") * 2, 240));
            hero.SetInt("quality", Math.Min(Best("quality") * 2, 240));
            // Matches the best rival without doubling or a cap, unlike the other three values.
            hero.SetInt("military_lv", Best("military_lv"));
            hero.SetInt("star", Math.Min(Best("star") * 2, 5));
        }
        return data;

        // The appended 1 keeps Max from throwing when there are no rivals; level, quality and star
        // then become 2, and military_lv 1.
        int Best(string value) => rivals.Select(hero => hero.GetInt(value)).Append(1).Max();
    }

    /// <summary>The player's side in a level, with the heroes that the server has let in.</summary>
    public static JsonTree InitMainlinePlayerPkData(JsonTree levelInfo, JsonTree team, JsonTree guardHeroEffects)
    {
        var heros = new JsonTree();
        foreach (var (key, entry) in team.Rows)
        {
            var id = entry.GetString("heroidu");
            // A team row whose hero isn't found is left out, so the side can be smaller than the
            // team.
            if (Heroes.GetHeroByID(id) is not { } hero)
                continue;
            hero.SetInt("hero_pos", entry.GetInt("hero_pos"));
            hero.SetSubJsonTree("skills", entry.GetSubJsonTree("skills"));
            hero.SetInt("lv", entry.GetInt("lv"));
            hero.SetSubJsonTree("guard_hero_effect", guardHeroEffects.GetSubJsonTree($"{id}.guard_hero_effect"));
            // Keeps the key of the team row, not the hero's id.
            heros[key] = hero;
        }
        var player = Player.__GetJsonTree();
        return InitMainlineAplayerPkData(player, levelInfo.GetString("level_id"), heros);
    }

    /// <summary>In the first levels, active skills come early, so that newcomers see them.</summary>
    public static JsonTree InitMainlineAplayerPkData(JsonTree playerData, string levelID, JsonTree heros)
    {
        // The underscore belongs to the prefix: "BR10_" must not count as "BR1_".
        var (first, second) = (levelID.StartsWith("BR1_", StringComparison.Ordinal), levelID.StartsWith("BR2_", StringComparison.Ordinal));
        var units = new JsonTree();
        foreach (var (key, hero) in heros)
        {
            var unit = HeroController.GetHeroProp((JsonTree)hero!);
            // Only BR1_ levels cut the rage needed, after GetHeroProp has computed it. Integer
            // division drops the remainder: 1000 becomes 250, 250 becomes 62.
            if (first)
                unit.SetInt("n_cp.max_rage", unit.GetInt("n_cp.max_rage") / 4);
            units[key] = unit;
        }
        // The lord's uid and name come before the top-level ones, but for the level the top-level
        // "lv" comes first.
        return JsonTree.Create("uid", playerData.GetString("lord.uid", playerData.GetString("uid")),
            "name", playerData.GetString("lord.name", playerData.GetString("name")),
            "lv", playerData.GetInt("lv", playerData.GetInt("lord.lv")),
            "is_quick_use_active_skill", first || second, BattleConst.Heros, units);
    }

    /// <summary>The monsters of a level; none when the table knows no wave for it.</summary>
    public static JsonTree? InitLevelPkData(JsonTree levelCfg, int lordLv)
    {
        var spawn = levelCfg.GetString("spawn_id");
        if (SpawnMgr.instance.GetSpawnList(spawn, 0) is not { } wave)
        {
            GlobalManager.LogException(new InvalidOperationException(
                $"BattleHelper InitLevelPkData error levelCfg: {spawn} wave_cfg: True"));
            // Callers must expect null here; the error has already been logged.
            return null;
        }
        var debug = GlobalManager.main_actor?.GetMainlineController()?.levelDebugWaveFactor;
        // A debug factor that isn't empty beats the table's; without either the list is empty, not
        // null.
        var factor = debug is { Count: > 0 } ? debug : wave.monster_factor ?? [];
        // A level of 0 in the table means that the monsters take the lord's level.
        var level = levelCfg.GetInt("level") is not 0 and var fixedLevel ? fixedLevel : lordLv;
        var monsters = new JsonTree();
        // Each monster gets a key of its own, since one id can stand for several: a count of 3
        // makes three entries that differ only in their key.
        foreach (var (id, count) in wave.hero_ids)
            for (var i = 0; i < count; i++)
                monsters[LocalUIDGenerator.NextUID()] = JsonTree.Create("id", id, "type", "monster", "level", level,
                    "level_show", levelCfg.GetInt("level_show"), BattleConst.MonsterFactor, factor);
        // BattleMgr.GetPlayerHead recognises a side of monsters by the factor stored at this
        // level.
        return JsonTree.Create(BattleConst.MonsterFactor, factor, BattleConst.Heros, monsters);
    }

    /// <summary>
    /// InitAiyingPKData writes through the trees handed out here, so they must stay the side's own
    /// and not become copies.
    /// </summary>
    static IEnumerable<KeyValuePair<string, JsonTree>> Heros(JsonTree side) => side.GetTree(BattleConst.Heros)
        .Select(static hero => new KeyValuePair<string, JsonTree>(hero.Key, (JsonTree)hero.Value!));
}
