namespace Crownmere;

/// <summary>Makes effects from their rows and puts them on units.</summary>
public static partial class EffectBuilder
{
    /// <summary>The effect that a tree describes; null when it has no living master or no known type.</summary>
    public static XEffect? CreateEffect(JsonTree ps) => throw new NotImplementedException();

    public static SkillNumericEffect? CreateSkillNumberEffect(JsonTree ps) => throw new NotImplementedException();

    /// <summary>Puts an effect on a unit. Gives its uid, or "" when the unit refuses it.</summary>
    public static string AddXObjectEffect(GameObject? source, GameObject? target, string effectID, JsonTree? skillProp, string camp,
        string attackerID, string attackerUID, JsonTree? ncp, JsonTree? ncp2, JsonTree? effect_cp, JsonTree? effect_cp_p, int attackerLevel,
        JsonTree? last_effect_ctx = null) => throw new NotImplementedException();

    /// <summary>The tree for an effect that a unit would cause now with a skill.</summary>
    public static JsonTree FillEffectCreateContext(string effect_id, GameObject source, GameObject master, JsonTree skillProp) =>
        throw new NotImplementedException();

    /// <summary>Whether an effect does its unit good. Invincible units take only such effects.</summary>
    public static bool IsBufEffect(string effectID) => throw new NotImplementedException();

    /// <summary>Whether super armour keeps an effect off.</summary>
    public static bool IsBatiImmunityEffect(string effectID) => throw new NotImplementedException();
}
