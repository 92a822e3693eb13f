/*
 * Gathers the counts of the current battle in one tree, with units by uid under "1.hero" for the
 * camp of the a player and "2.hero" for the other. The Push methods end in AddCombatStat, which
 * gets the unit's entry from GetCombatStatInfo; that needs the current battle state, because it
 * looks the uid up there. SetCombatResult then adds the winner and who led each side. EndCombat
 * starts a new tree, so the result must be written and read before it.
 */
namespace Crownmere;

/// <summary>Counts what every unit did in a battle: damage, healing, skills.</summary>
public sealed class CombatStatMgr
{
    JsonTree m_combatStat = new();

    public static CombatStatMgr instance { get; } = new();

    static BattleState? Battle => GlobalManager.currentBattleState;

    /// <summary>
    /// Hands out the live tree, not a copy: later counts still appear in it until EndCombat puts a
    /// new one in its place.
    /// </summary>
    public JsonTree GetCombatStat() => m_combatStat;

    /// <summary>Begins anew. Counts that were handed out stay as they are.</summary>
    public void EndCombat(int useTime) => m_combatStat = new();

    /// <param name="attackerUID">Whose deed it is; null for nobody's.</param>
    /// <param name="targetUID">Who suffers it.</param>
    /// <param name="val">The damage.</param>
    public void PushCombatDamage(string? attackerUID, string targetUID, int val)
    {
        // A blow without damage counts neither as a hit given nor as one taken, so "n" holds only
        // blows that changed something.
        if (val == 0)
            return;
        if (attackerUID is not null)
            AddCombatStat(attackerUID, "dmg", val);
        AddCombatStat(targetUID, "be_dmg", val);
    }

    public void PushCombatHeal(string attackerUID, int val) => AddCombatStat(attackerUID, "heal", val);

    /// <summary>
    /// The skill becomes part of the key: id "7" is counted under "use_skill_7". Each use adds 1,
    /// so "n" and "val" stay equal here.
    /// </summary>
    public void PushUseSkillNum(string attackUID, string skillID) => AddCombatStat(attackUID, "use_skill_" + skillID, 1);

    public void PushCritNum(string attackUID, string skillID) => AddCombatStat(attackUID, "crit_" + skillID, 1);

    /// <summary>
    /// The counts of the battle that isn't left yet, and beside them how strong its units are; null for another battle. What goes to the
    /// server doesn't hold that.
    /// </summary>
    public static JsonTree? WithStrength(JsonTree stat)
    {
        // Strength skips units that the current battle doesn't know. If either side is left empty,
        // the counts belong to another battle or there is none.
        if (Strength("1") is not { Count: > 0 } a || Strength("2") is not { Count: > 0 } b)
            return null;
        var told = JsonTree.Create("a", a, "b", b);
        // The counts are attached as prototype instead of being written to, so the caller's tree
        // gains no "a" or "b".
        told.prototype = stat;
        return told;

        JsonTree Strength(string side)
        {
            var units = new JsonTree();
            foreach (var uid in stat.GetTree(side + ".hero").GetKeysArray())
                if (Battle?.HasHeroProp(uid) == true && Battle.GetHeroProp(uid) is { } unit)
                    units.SetObject(uid, JsonTree.Create("id", unit.GetString("id"), "type",
                        ConfigManager.GetConfig("hero", unit.GetString("id")) is null ? "monster" : "hero", "level", unit.GetInt("level"),
                        "level_show", unit.GetInt("level_show"), "quality", unit.GetInt("quality"), "n_cp", unit.GetTree("n_cp").Clone()),
                        onekey: true);
            return units;
        }
    }

    /// <summary>Takes over a unit's grades when they change.</summary>
    public void UpdateHeroProp(string uid, JsonTree heroProp)
    {
        // An entry is made if the unit has none yet. A uid that the battle doesn't know is passed
        // over without an error.
        if (GetCombatStatInfo(uid) is not { } unit)
            return;
        // The given tree names the level "lv", while the battle's own properties, read when an
        // entry is made, name it "level".
        foreach (var key in (ReadOnlySpan<string>)["lv", "quality", "star", "military_lv"])
            unit.SetInt(key, heroProp.GetInt(key));
        unit.SetSubJsonTree("military", heroProp.GetSubJsonTree("military"));
    }

    /// <summary>
    /// Side "1" is a, and isSuccess means that a has won. Without a living b only the winner and
    /// side "1" are written.
    /// </summary>
    public void SetCombatResult(bool isSuccess, GameObject a, GameObject? b)
    {
        m_combatStat.SetString("winner", isSuccess ? "1" : "2");
        Tell("1", a);
        if (b.IsAlive())
            Tell("2", b);

        void Tell(string side, GameObject player)
        {
            m_combatStat.SetString(side + ".uid", player.GetPropController().GetString("uid"));
            m_combatStat.SetString(side + ".head", BattleMgr.instance.GetPlayerHead(player));
            m_combatStat.SetString(side + ".name", NameOf(player));
            m_combatStat.SetBool(side + ".isLord", IsLord(player));
        }

        // A side without a leader is named after its strongest unit.
        static string NameOf(GameObject player) => IsLord(player) ? player.GetPropController().GetString("name")
            : player.GetPropController().GetBool("isnpc") ? "Arena_NPC_6" : BattleMgr.instance.GetMainlineBPlayerHead(player);

        static bool IsLord(GameObject player) =>
            !player.GetPropController().GetBool("isnpc") && player.GetPropController().GetString("name") != "";
    }

    void AddCombatStat(string attackerUID, string type, int value)
    {
        if (GetCombatStatInfo(attackerUID) is not { } unit)
        {
            GlobalManager.LogError($"AddCombatStat not found,attacker_uid {attackerUID}, type {type},val {value}");
            return;
        }
        // "n" is how often, "val" the sum: damage of 30 and then 20 leaves n 2 and val 50.
        if (unit.GetSubJsonTree(type) is { } count)
        {
            count.AddInt("n", 1);
            count.AddInt("val", value);
        }
        else
        {
            unit.SetObject(type, JsonTree.Create("val", value, "n", 1), onekey: true);
        }
    }

    /// <summary>The counts of a unit; what a summoned one does counts for its summoner.</summary>
    JsonTree? GetCombatStatInfo(string uid)
    {
        // Each turn returns an entry or climbs from a summoned unit to its summoner. An unknown
        // uid or a missing battle ends the loop with null.
        while (Battle?.GetHeroProp(uid) is { } hero)
        {
            var side = hero.GetString("camp") == Battle.aPlayerCamp ? "1.hero" : "2.hero";
            if (m_combatStat.GetSubJsonTree(side) is not { } units)
                m_combatStat.SetSubJsonTree(side, units = new());
            if (units.TryGetValue(uid, out var known))
                return (JsonTree)known!;
            // This must come before an entry is made, so that a summoned unit gets none of its
            // own. The side is worked out again for the summoner.
            if (hero.GetBool("is_summon"))
            {
                uid = hero.GetString("summoner_uid");
                continue;
            }
            // Level and grades are copied when the unit is first counted; later changes reach the
            // entry only through UpdateHeroProp.
            var unit = JsonTree.Create("id", hero.GetString("id"), "lv", hero.GetInt("level"), "level_show", hero.GetInt("level_show"),
                "star", hero.GetInt("star"), "quality", hero.GetInt("quality"), "sub_quality", hero.GetInt("sub_quality"),
                "military_lv", hero.GetInt("military_lv"),
                "military", PlaybackRecorder.GetMilitaryData(hero.GetSubJsonTree("military"), "lv", "exp", "num", "quality"));
            units.SetObject(uid, unit, onekey: true);
            return unit;
        }
        return null;
    }
}
