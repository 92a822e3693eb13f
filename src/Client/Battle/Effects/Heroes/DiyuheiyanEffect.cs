namespace Crownmere;

/// <summary>
/// When its unit's next attack ends, puts one of two effects on everyone around, by the kind of that skill. It spares the sender's side.
/// </summary>
public sealed class DiyuheiyanEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected override void OnStart() => Listen(master, "attack_end", UseSkill);

    void UseSkill(XEvent e)
    {
        if (prop.GetStringList("attach_effect_id") is [var physical, var magical, ..])
        {
            var skill = ConfigManager.GetConfig("skill", e.ps.GetString("skill_id"));
            var effect = skill?.GetEnum<SKILL_ATTRIBUTE>("skill_attr") == SKILL_ATTRIBUTE.PHYSICAL ? physical : magical;
            foreach (var unit in FindAround(master.Position, TARGET_CAMP.ENEMY_AND_SELF_TREAM))
                if (unit.GetCombatController().camp != camp)
                    AddObjectEffectTo(unit, effect);
        }
        master.GetAvatarController().AddFX(sender, prop.GetString("complete_fx_id"));
        Stop();
    }
}
