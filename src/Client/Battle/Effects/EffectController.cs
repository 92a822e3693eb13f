namespace Crownmere;

/// <summary>The effects on one battle unit: lets them in, starts and steps them, and ends them.</summary>
public sealed class EffectController : XBattleSmartBehaviour
{
    /// <summary>By uid as text, which is the order of their steps on every device.</summary>
    readonly SortedList<string, XEffect> m_effects = new(StringComparer.Ordinal);
    readonly List<XEffect> m_addEffects = [];
    readonly List<string> m_stopped = [];

    public override void OnStart() => CombatFreezeManager.instance.SetListener(this, CheckFreeze);

    public override void OnLogicFrameUpdate()
    {
        StartPending();
        var effects = m_effects.Values;
        for (var i = 0; i < effects.Count; i++)
        {
            if (effects[i].state == XEffect.STATE.STOPPED)
                m_stopped.Add(effects[i].uid);
            else
                effects[i].SmartUpdate();
        }
        foreach (var uid in m_stopped)
            m_effects.Remove(uid);
        m_stopped.Clear();
    }

    /// <summary>Takes an effect, which begins with the next logic frame. Gives its uid, or "" when the unit refuses it.</summary>
    public string AddEffect(XEffect? effect)
    {
        if (effect is null || IsRefused(effect))
            return "";
        m_addEffects.Add(effect);
        return effect.uid;
    }

    public string AddEffect(GameObject source, JsonTree skillProp, string effect_id) =>
        AddEffect(source, skillProp, new JsonTree { ["effect_id"] = effect_id });

    /// <summary>Takes an effect that a unit causes with a skill. The tree may change what the effect's row says.</summary>
    public string AddEffect(GameObject source, JsonTree skillProp, JsonTree effect_prop)
    {
        effect_prop.Merge(EffectBuilder.FillEffectCreateContext(effect_prop.GetString("effect_id"), source, gameObject, skillProp));
        return AddEffect(EffectBuilder.CreateEffect(effect_prop));
    }

    /// <summary>Ends the effect with a uid, also one that has not begun yet.</summary>
    public void RemoveEffect(string effect_uid) =>
        (GetEffect(effect_uid) ?? m_addEffects.Find(effect => effect.uid == effect_uid))?.Withdraw();

    /// <summary>Ends all effects of one row.</summary>
    public void RemoveEffects(string effectID)
    {
        foreach (var effect in m_effects.Values)
            if (effect.effectID == effectID)
                effect.Stop();
    }

    public void RemoveAllEffect(bool includeAdding = true)
    {
        foreach (var effect in m_effects.Values)
            effect.Stop();
        if (includeAdding)
            m_addEffects.Clear();
    }

    /// <summary>An effect that has begun. It can be found until the logic frame after its end.</summary>
    public XEffect? GetEffect(string uid) => m_effects.GetValueOrDefault(uid);

    /// <summary>All effects that have begun, by uid; the list itself.</summary>
    public SortedList<string, XEffect> GetAllEffect() => m_effects;

    /// <summary>The effects of a type that have begun and not ended.</summary>
    public IEnumerable<XEffect> Running(string type) => m_effects.Values.Where(effect =>
        effect.effectType == type && effect.state is XEffect.STATE.STARTED or XEffect.STATE.PAUSE);

    /// <summary>Holds the unit where it is as long as any effect wants that.</summary>
    public void UpdateNoMove() =>
        gameObject.GetBehaviorController().SetNoMove(Running("NoMove").Concat(Running("Vortex")).Any());

    public int GetEffectCount() => m_effects.Count;

    public int GetEffectCount(string effectid) => Count(effectid, static effect => effect.effectID);

    public int GetEffectCountByType(string type) => Count(type, static effect => effect.effectType);

    public void PrintAllEffectIDs() =>
        GlobalManager.Log($"{gameObject.Name}:{string.Concat(m_effects.Values.Select(static effect => effect.effectID + ","))}");

    public void CheckFreeze(XEvent e)
    {
        SetPaused(CombatFreezeManager.IsShouldBeFreeze(gameObject, null));
        foreach (var effect in m_effects.Values)
            effect.SetPaused(effect.IsShouldBePause());
    }

    bool IsRefused(XEffect effect)
    {
        var behaviour = gameObject.GetBehaviorController();
        var tip = behaviour.isBati && EffectBuilder.IsBatiImmunityEffect(effect.effectID) ? "flow_bati"
            : behaviour.isWudi && !EffectBuilder.IsBufEffect(effect.effectID) ? "flow_wudi" : "";
        if (tip != "")
        {
            gameObject.GetAvatarController().FlowTextByID(tip, "");
            return true;
        }
        return effect.overlayType switch
        {
            1 => GetEffectCountByType(effect.effectType) > 0,
            2 => GetEffectCount(effect.effectID) > 0,
            _ => false,
        };
    }

    /// <summary>Starts what has come since the last logic frame, the latest first.</summary>
    void StartPending()
    {
        // A starting effect may kill the unit, which empties the list.
        for (var i = m_addEffects.Count - 1; i >= 0 && i < m_addEffects.Count; i--)
        {
            var effect = m_addEffects[i];
            if (effect.state == XEffect.STATE.STOPPED || gameObject.IsDead())
                continue;
            if (m_effects.TryAdd(effect.uid, effect))
                effect.Start();
            else
                GlobalManager.LogError("effect add multi :" + effect.effectID);
        }
        // What the starting effects put on this same unit goes, too.
        m_addEffects.Clear();
    }

    int Count(string wanted, Func<XEffect, string> name)
    {
        var count = 0;
        foreach (var effect in m_effects.Values)
            if (name(effect) == wanted)
                count++;
        return count;
    }
}

public static partial class GameObjectComponentEx
{
    public static EffectController GetEffectController(this GameObject go) => go.GetComponent<EffectController>()!;
}
