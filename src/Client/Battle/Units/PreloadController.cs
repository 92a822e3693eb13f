/*
 * Collects the names of the assets that skills may use in a dictionary of the caller's, each with
 * its kind. The static methods start from a battle record or a monster id and look the skills up
 * in the config. GetPreLoadSkillFxResource takes the ids that OnStart gathered in m_skills, so it
 * must run after it. Both ways lead to AddSkill, which adds the sound and visual effects, follows
 * effects through AddEffect and goes on to a called monster. Names are set by key, so one found
 * twice makes one entry.
 */
using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Finds the sounds, effects and models that a unit's skills may need, so that they can be loaded before the fight.</summary>
public sealed partial class PreloadController : XBattleSmartBehaviour
{
    static readonly string[] s_effectColumns = ["start_fx_id", "fx_id", "complete_fx_id", "hit_fx_id"];

    /// <summary>Models without a voice.</summary>
    static readonly string[] s_mute = ["zhousizhidun", "aodingzhiqiang", "wangzhezhijian", "sadanfazhang"];

    /// <summary>Families of numbered models that share one voice.</summary>
    static readonly string[] s_families = ["nvzhujue", "nanzhujue"];

    JsonTree m_skills = JsonTree.Empty;

    public override void OnStart()
    {
        var props = gameObject.GetPropController();
        var rideSkills = (props.GetObject("actor") as GameObject).Alive()?.GetPropController()?.GetSubJsonTree("ride_skill");
        if (rideSkills is null || props.GetString("type") != "master")
        {
            m_skills = props.GetSubJsonTree("skill") ?? props.GetTree("skills");
            return;
        }
        // Cloned because the loop below writes into the tree, and the ride's skills shouldn't end
        // up among the unit's own properties. A unit with neither tree starts from an empty one.
        m_skills = (props.GetSubJsonTree("skills") ?? props.GetSubJsonTree("skill"))?.Clone() ?? new();
        foreach (var (id, value) in rideSkills)
        {
            // A ride skill without a prototype gets the config row of its id. When both trees hold
            // an id, the ride's entry replaces the unit's.
            if (value is JsonTree skill)
                skill.prototype ??= ConfigManager.GetConfig("skill", id);
            m_skills[id] = value;
        }
    }

    /// <summary>Adds what one unit of a battle may need, before that unit exists.</summary>
    public static void GetPreLoadSkillFxResources(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, JsonTree data)
    {
        var model = data.GetString("res_path");
        // Just the ids count here: the rows come from the config, so a "usable" flag in the record
        // keeps no skill out.
        foreach (var (id, _) in data.GetSubJsonTree("skills") ?? data.GetTree("skill"))
            AddSkill(preloads, ConfigManager.GetConfig("skill", id), id, model, data.GetString("uid"));
        AddDeathSound(preloads, model);
    }

    /// <summary>Adds a monster that a skill calls, and what its skills may need. Those who are called call nobody.</summary>
    public static void GetSummonMonsterSkillFxResource(string summonID, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        if (ConfigManager.GetConfig("monster", summonID) is not { } monster)
            return;
        var model = monster.GetString("res_path");
        preloads[model] = WaitForLoadLevel.enProloadTypes.Template;
        // With isSummoned set, AddSkill doesn't follow summon_monster_id again, so two monsters
        // that call each other can't recurse without end.
        foreach (var (id, _) in monster.GetSubJsonTree("skill", JsonTree.Empty))
            AddSkill(preloads, ConfigManager.GetConfig("skill", id), id, model, "", isSummoned: true);
    }

    /// <summary>Adds what the skills of this unit may need.</summary>
    public void GetPreLoadSkillFxResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        if (BattleMgr.isNoGraphics || GetComponent<CombatController>() is null)
            return;
        var props = gameObject.GetPropController();
        var model = props.GetString("res_path");
        foreach (var id in m_skills.GetKeysArray())
        {
            var skill = GetSkillProp(id);
            // A skill that isn't found passes as usable, so that AddSkill gets the null and logs
            // the id. One without the flag passes too; an explicit false is left out.
            if (skill?.GetBool("usable", true) ?? true)
                AddSkill(preloads, skill, id, model, props.GetString("uid"));
        }
        AddDeathSound(preloads, model);
    }

    public JsonTree? GetSkillProp(string skillID) => gameObject.GetCombatController().GetSkillProp(skillID);

    static void AddSkill(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, JsonTree? skill, string id, string model, string uid,
        bool isSummoned = false)
    {
        if (skill is null)
        {
            GlobalManager.LogError($"skill not exist id:{id} uid:{uid}");
            return;
        }
        if (skill.GetEnum<SKILL_TYPE>("skill_type") != SKILL_TYPE.STATE_SKILL)
            preloads[SkillSound(skill, model)] = WaitForLoadLevel.enProloadTypes.Sound;

        foreach (var fx in (string[])[.. Ids(skill, "prepare_fx"), .. Ids(skill, "execute_fx"), skill.GetString("heal_fx_id"),
            skill.GetString("damage_fx_id")])
            FxEffect.GetPreLoadResource(fx, preloads);

        // One set for each skill, shared by its four columns: an effect named in two of them is
        // walked once.
        var seen = new HashSet<string>();
        foreach (var effect in (string[])[.. skill.GetStringList("landmine_effect_ids"), .. Ids(skill, "target_effect"),
            .. Ids(skill, "prepare_effect"), .. Ids(skill, "self_effect")])
            AddEffect(preloads, effect, seen);

        if (!isSummoned && skill.GetString("summon_monster_id") is { Length: > 0 } summoned)
            GetSummonMonsterSkillFxResource(summoned, preloads);
    }

    /// <param name="preloads">The list.</param>
    /// <param name="id">The effect.</param>
    /// <param name="seen">Effects that were added already; one that brings itself along would never end.</param>
    static void AddEffect(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, string id, HashSet<string> seen)
    {
        // Marked before its attachments are followed: if A attaches B and B attaches A, the second
        // visit to A returns here. An unknown id is marked too, and so is logged once for a skill.
        if (!seen.Add(id))
            return;
        if (ConfigManager.GetConfig("effect", id) is not { } effect)
        {
            GlobalManager.LogException(new InvalidOperationException("unknown effect id:" + id));
            return;
        }
        foreach (var fx in s_effectColumns.Select(effect.GetString).Concat(effect.GetStringList("fx_id_2")))
            FxEffect.GetPreLoadResource(fx, preloads);
        if (effect.GetString("material") is { Length: > 0 } material)
            preloads[material] = WaitForLoadLevel.enProloadTypes.Material;
        foreach (var attached in effect.GetStringList("attach_effect_id"))
            AddEffect(preloads, attached, seen);
    }

    static void AddDeathSound(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads, string model)
    {
        // Compared by prefix, so a numbered variant such as zhousizhidun2 is mute as well.
        if (Array.Exists(s_mute, model.StartsWith))
            return;
        // A family model loses its digits: nvzhujue12 gives nvzhujue_s_death, while a model
        // outside the families keeps its number.
        var voice = Array.Exists(s_families, model.StartsWith) ? Digits().Replace(model, "") : model;
        preloads[voice + "_s_death"] = WaitForLoadLevel.enProloadTypes.Sound;
    }

    /// <summary>
    /// An explicit sound_id wins; otherwise the name is built, so model wolf with action Attack2
    /// gives wolf_s_attack2.
    /// </summary>
    static string SkillSound(JsonTree skill, string model) => skill.GetString("sound_id") is { Length: > 0 } sound
        ? sound
        : $"{model}_s_{skill.GetString("execute_action_id").ToLowerInvariant()}";

    static IEnumerable<string> Ids(JsonTree skill, string column) =>
        skill.GetSubJsonTreeList(column).Select(static entry => entry.GetString("id"));

    [GeneratedRegex("[0-9]+")]
    private static partial Regex Digits();
}

public static partial class GameObjectComponentEx
{
    public static PreloadController GetPreloadController(this GameObject go) => go.GetComponent<PreloadController>()!;
}
