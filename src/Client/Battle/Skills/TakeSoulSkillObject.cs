/*
 * Allows the skill only while a corpse lies within the rectangle that its condition effect names,
 * on top of the usual conditions.
 */
namespace Crownmere;

/// <summary>A skill that needs a fallen unit nearby.</summary>
public sealed class TakeSoulSkillObject(CombatController ctrl, string skillID) : ActionSkillObject(ctrl, skillID)
{
    JsonTree? Search => ConfigManager.GetConfig("effect", skillProp.GetString("condition_effect_id"));

    /// <summary>
    /// Needs an effect row with at least one attached effect and two radius numbers, the width and
    /// the length; otherwise the skill can't be used.
    /// </summary>
    public override bool IsCanUse() =>
        Search is { } search && search.GetStringList("attach_effect_id").Count > 0
            && search.GetIntList("radius") is [var width, var length, ..]
        && FindCorpse(width, length) && base.IsCanUse();

    bool FindCorpse(int width, int length)
    {
        // The search may draw from the shared battle random. Its state is put back so that merely
        // asking doesn't shift later draws.
        var random = GlobalManager.combatRandom.State;
        var found = ObjectSearcher.FindXObjectsByRect(
            m_combatCtrl.camp, TARGET_CAMP.CORPSE, gameObject.GetPosition(), width, length, null, 1, null);
        GlobalManager.combatRandom.State = random;
        return found.Count > 0;
    }
}
