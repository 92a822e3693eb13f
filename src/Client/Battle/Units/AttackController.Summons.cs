/*
 * Builds a summoned unit out of its summoner's current strength and the properties of the
 * summoning skill. CreateSummonMonster fills a record, lets ObjectBuilder make the unit from it,
 * then ties the unit to its summoner, adds the skill's effects and sets its first behaviour. Share
 * and Skills prepare the nested parts of that record.
 */
namespace Crownmere;

/// <remarks>Units that a skill calls onto the battlefield.</remarks>
public abstract partial class AttackController
{
    /// <summary>Calls a unit that is worth a share of its summoner. Adding it to its side is left to the caller.</summary>
    public static GameObject? CreateSummonMonster(GameObject summoner, JsonTree skillProp, Vector3 pos, string monster_id)
    {
        var combat = summoner.GetCombatController();
        var summonerProps = summoner.GetPropController();
        // The hero table wins when both tables know the id.
        var row = ConfigManager.GetConfig("hero", monster_id) ?? ConfigManager.GetRow("monster", monster_id);
        var share = skillProp.GetFloat("summon_prop_percent", 0.1f);
        var props = new JsonTree
        {
            ["level"] = summonerProps.GetInt("level"),
            ["n_cp"] = Share(combat.GetNakedCp(), share),
            ["n_cp_2"] = Share(combat.GetNakedCp2(), share),
            ["hp"] = (int)MathF.Round(combat.GetMaxHP() * share),
            ["camp"] = combat.camp,
            ["id"] = monster_id,
            ["is_summon"] = true,
            ["summoner"] = summoner,
            ["summoner_uid"] = summonerProps.GetString("uid"),
            ["skill"] = Skills(row, skillProp.GetInt("level")),
        };
        if (skillProp.GetInt("summon_non_trackable") == 1)
            props["summon_non_trackable"] = true;

        // Needs a running battle, as the state is used without a check.
        var master = GlobalManager.currentBattleState!.GetMasterPlayer(summoner);
        if (ObjectBuilder.CreateXObject(master, props, pos, summoner.Rotation) is not { } unit)
            return null;
        // The component is there because "is_summon" in the record makes InitXObject add it.
        unit.GetComponent<SummonMonsterController>()!.Init(summoner, skillProp);
        foreach (var effect in skillProp.GetStringList("summon_effect_ids"))
            unit.GetEffectController().AddEffect(summoner, skillProp, effect);
        // A unit whose row lists no skills idles instead of being on the alert.
        if (row.GetSubJsonTree("skill", JsonTree.Empty).IsEmpty())
            unit.GetBehaviorController().Idle();
        else
            unit.GetBehaviorController().Alert();
        return unit;
    }

    /// <summary>
    /// Scales a fresh copy, so the summoner's own values stay as they are. A share of 0.1 is passed
    /// on as a change of -0.9, which leaves a tenth.
    /// </summary>
    static JsonTree Share(JsonTree? values, float share)
    {
        var part = new JsonTree();
        part.AddNumberic(values ?? JsonTree.Empty, true);
        part.AddByPercent(share - 1, true);
        return part;
    }

    /// <summary>
    /// Each skill in the row gets the level of the summoning skill and is usable at once, whatever
    /// its activation level.
    /// </summary>
    static JsonTree Skills(JsonTree row, int level)
    {
        var skills = new JsonTree();
        foreach (var (id, _) in row.GetSubJsonTree("skill", JsonTree.Empty))
            skills[id] = new JsonTree { ["skill_id"] = id, ["level"] = level, ["usable"] = true };
        return skills;
    }
}
