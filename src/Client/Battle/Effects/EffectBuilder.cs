namespace Crownmere;

/// <summary>Makes effects from their rows and puts them on units.</summary>
public static partial class EffectBuilder
{
    /// <summary>The effect that a tree describes; null when it has no living master or no known type.</summary>
    public static XEffect? CreateEffect(JsonTree ps)
    {
        var id = ps.GetString("effect_id");
        ps.prototype ??= ConfigManager.GetConfig("effect", id);
        if (ps.GetGameObject("master").IsNullOrDead())
        {
            GlobalManager.LogError("create effect master is null");
            return null;
        }
        if (s_createFuncs.TryGetValue(ps.GetString("effect_type"), out var create))
            return create(ps);
        GlobalManager.LogError("unknown effect type, effect id :" + id);
        return null;
    }

    /// <summary>The effect on a skill whose record the tree has under "prop".</summary>
    public static SkillNumericEffect? CreateSkillNumberEffect(JsonTree ps)
    {
        var id = ps.GetString("effect_id");
        if (!ps.IsSubJsonTree("prop"))
        {
            GlobalManager.LogError("create effect failed effect_id" + id);
            return null;
        }
        ps.prototype = ConfigManager.GetConfig("effect", id) ?? ps.prototype;
        return new(ps);
    }

    /// <summary>Puts an effect of an attack on a unit. Gives its uid, or "" when the unit refuses it.</summary>
    public static string AddXObjectEffect(GameObject? source, GameObject? target, AttackContext attackCxt, string effectID)
    {
        if (target.IsNullOrDead())
            return "";
        var ps = Describe(attackCxt.Striker with { attacker = source }, target, effectID);
        ps["area_center"] = attackCxt.areaCenter;
        ps["targets"] = attackCxt.targets;
        return target.GetEffectController().AddEffect(CreateEffect(ps));
    }

    /// <summary>Puts an effect on a unit in the name of a sender, who may be gone. Gives its uid, or "".</summary>
    /// <param name="last_effect_ctx">The tree of the effect that led to this one.</param>
    public static string AddXObjectEffect(in Striker sender, GameObject? target, string effectID, JsonTree? last_effect_ctx = null)
    {
        if (target.IsNullOrDead())
            return "";
        var ps = Describe(sender, target, effectID);
        ps["last_effect_ctx"] = last_effect_ctx;
        return target.GetEffectController().AddEffect(CreateEffect(ps));
    }

    /// <summary>The tree for an effect that a unit would cause now with a skill.</summary>
    public static JsonTree FillEffectCreateContext(string effect_id, GameObject source, GameObject master, JsonTree skillProp) =>
        Describe(Striker.Of(source, skillProp), master, effect_id);

    /// <summary>Whether an effect does its unit good. Invincible units take only such effects.</summary>
    public static bool IsBufEffect(string effectID)
    {
        if (ConfigManager.GetConfig("effect", effectID) is not { } row)
            return false;
        return row.GetString("effect_type") switch
        {
            "ObjectNumeric" => row.GetInt("buff_type") == 1,
            "Composite" => row.GetStringList("attach_effect_id").TrueForAll(IsBufEffect),
            var type => GetTypeRow(type, effectID)?.GetString("buf_type") == "buf",
        };
    }

    /// <summary>Whether super armour keeps an effect off.</summary>
    public static bool IsBatiImmunityEffect(string effectID)
    {
        if (ConfigManager.GetConfig("effect", effectID) is not { } row)
            return false;
        return row.GetString("effect_type") switch
        {
            "ObjectNumeric" => row.GetInt("buff_type") == 2,
            "Composite" => row.GetStringList("attach_effect_id").Exists(IsBatiImmunityEffect),
            var type => GetTypeRow(type, effectID)?.GetBool("bati_immunity") ?? false,
        };
    }

    static JsonTree? GetTypeRow(string type, string effectID)
    {
        var row = ConfigManager.GetConfig("effect_buf_type", type);
        if (row is null)
            GlobalManager.LogError($"unknown effect type {type}, effect id {effectID}");
        return row;
    }

    static JsonTree Describe(in Striker sender, GameObject master, string effectID)
    {
        var ps = new JsonTree
        {
            ["effect_id"] = effectID,
            ["belong_skill_id"] = sender.skillProp?.GetString("id"),
            ["level"] = sender.skillProp?.GetInt("level"),
            ["master"] = master,
        };
        sender.Sign(ps);
        return ps;
    }
}
