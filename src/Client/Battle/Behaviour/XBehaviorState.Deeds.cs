namespace Crownmere;

/// <remarks>What units do in their states, to themselves and to others.</remarks>
public abstract partial class XBehaviorState
{
    /// <summary>The unit that the causing effect chose first, if it still lives.</summary>
    protected GameObject? FirstTarget =>
        (Param.GetObject("targets") as List<GameObject>) is [var first, ..] && !first.IsNullOrDead() ? first : null;

    /// <summary>Puts an effect on a unit in the name of the attacker who caused this state. Returns the effect's uid.</summary>
    public string AddObjectEffecTo(GameObject? target, string effect_id) => // sic
        EffectBuilder.AddXObjectEffect(Striker.Behind(Param), target, effect_id);

    /// <summary>Puts all effects of "attach_effect_id" on a unit.</summary>
    protected void AddAttachedEffects(GameObject? target)
    {
        foreach (var id in Param.GetStringList("attach_effect_id"))
            AddObjectEffecTo(target, id);
    }

    /// <summary>Strikes a unit in the name of the attacker who caused this state.</summary>
    protected DamageCalResult DoDamage(GameObject? target, float depth, int direct_dmg = 0, int extra_dmg = 0) =>
        CombatController.DoDamage(target, new()
        {
            Striker = Striker.Behind(Param), damageType = GetDamageType(), directDmgValue = direct_dmg, addDmgValue = extra_dmg,
            isBlow = target != gameObject,
        }, depth);

    /// <summary>The enemies for whom the skill was that caused this state are gone, and it strikes nobody.</summary>
    protected void TellInVain() =>
        m_eventCtrl.FireEvent("skill_in_vain", JsonTree.Create("skill_id", Param.GetTree("skill_prop").GetString("id")));

    /// <summary>The unit itself as an attacker, with its strength of this moment.</summary>
    protected AttackContext OwnAttack(JsonTree skill) => new() { Striker = Striker.Of(gameObject, skill) };

    protected DAMAGE_TYPE GetDamageType()
    {
        if (Param.GetEnum<DAMAGE_TYPE>("damage_type") is not 0 and var own)
            return own;
        if (Param.GetSubJsonTree("skill_prop") is { } skill)
            return skill.GetEnum<DAMAGE_TYPE>("damage_type");
        GlobalManager.LogError($"bad damage type {Param}");
        return DAMAGE_TYPE.PHYSICAL_ATTACK;
    }

    /// <summary>The enemies in a box of cells around the unit, given as columns and rows.</summary>
    protected List<GameObject> FindEnemiesAround(List<int> size, out XXXZZ area) =>
        ObjectSearcher.FindXObjectsByRect2(m_combatCtrl.camp, TARGET_CAMP.ENEMY, gameObject.Position,
            size[0], size[1], null, 0, null, out area);

    /// <summary>Attaches a visual effect named by a value of the state to the unit. Returns its uid, empty for none.</summary>
    protected string AddFx(string key) => m_avatarCtrl.AddFX(gameObject, Param.GetString(key));

    /// <summary>Shows a visual effect, if one is named, at a place.</summary>
    protected void ShowFx(string fx_id, Vector3 pos)
    {
        if (fx_id != "")
            ObjectBuilder.CreateFxEffect(JsonTree.Create("fx_id", fx_id, "src_pos", pos, "sender", gameObject));
    }

    /// <summary>Plays an animation from its beginning, with the unit's own sound for it.</summary>
    protected void PlayWithSound(string animation) => PlayWithSound(animation, SoundOf(animation));

    protected void PlayWithSound(string animation, string sound) => m_animCtrl.Play(animation, true, JsonTree.Create("sound", sound));

    protected string SoundOf(string animation) => $"{m_propCtrl.GetString("res_path")}_s_{animation.ToLowerInvariant()}";

    /// <summary>Puts the unit at a place at once, with the direction that it fights in.</summary>
    protected void Blink(Vector3 pos) => m_movCtrl.Teleport(pos, pos + GlobalManager.GetAttackDirection(gameObject));

    protected void ShedEffects()
    {
        m_effectCtrl.RemoveAllEffect();
        m_avatarCtrl.RemoveAllFX();
    }
}
