/*
 * Works out what a monster is worth before CreateMonsterAsync builds it. CalMonsterProp writes the
 * results into the record it is given, where they take precedence over the table row behind it.
 */
namespace Crownmere;

/// <remarks>What monsters are worth.</remarks>
public sealed partial class ObjectBuilder
{
    const int HighestSkillLevel = 100;

    /// <summary>
    /// Works out a monster's values from its table row and the strength of its wave. Its level only decides about skills.
    /// </summary>
    public static void CalMonsterProp(JsonTree prop)
    {
        var (id, level) = (prop.GetString("id"), prop.GetInt("level"));
        var row = ConfigManager.GetRow("monster", id);
        var (values, growth) = (new JsonTree(), new JsonTree());
        values.AddNumberic(row.GetSubJsonTree("n_cp", JsonTree.Empty), true);
        growth.AddNumberic(row.GetSubJsonTree("n_cp_grow", JsonTree.Empty), true);
        // Both factors act on the growth alone, before it joins the base. A base of 100 with
        // growth 20 and factors 1.5 and 2 gives 100 + 60 = 160.
        growth.mulNumberic(row.GetSubJsonTree("monster_prop_factor", JsonTree.Empty));
        growth.mulNumberic(prop.GetSubJsonTree("wave_monster_factor", JsonTree.Empty));
        values.AddNumberic(growth, true);
        (prop["n_cp"], prop["n_cp_grow"]) = (values, growth);
        // Such a monster gets its values but no skill list worked out here.
        if (row.GetBool("newbie_flag"))
            return;

        // The cap limits only the skill's level: at level 130 a skill gets 100, while its
        // activation is checked against 130.
        var skills = new JsonTree();
        foreach (var (skill, _) in row.GetSubJsonTree("skill", JsonTree.Empty))
            skills[skill] = new JsonTree
            {
                ["skill_id"] = skill,
                ["usable"] = level >= ConfigManager.GetRow("skill", skill).GetInt("activate_level"),
                ["level"] = Math.Min(level, HighestSkillLevel),
            };
        if (skills.IsEmpty())
            GlobalManager.LogError($"monster id {id} has not any usable skill");
        prop["skill"] = skills;
    }
}
