namespace Crownmere;

/// <summary>The effects on one battle unit: lets them in, starts and steps them, and ends them.</summary>
public sealed class EffectController : XBattleSmartBehaviour
{
    readonly SortedList<string, XEffect> m_effects = new(StringComparer.Ordinal);

    /// <summary>Takes an effect, which begins with the next logic frame. Gives its uid, or "" when the unit refuses it.</summary>
    public string AddEffect(XEffect? effect) => throw new NotImplementedException();

    public string AddEffect(GameObject source, JsonTree skillProp, JsonTree effect_prop) => throw new NotImplementedException();

    public string AddEffect(GameObject source, JsonTree skillProp, string effect_id) =>
        AddEffect(source, skillProp, JsonTree.Create("effect_id", effect_id));

    /// <summary>Ends the effect with a uid.</summary>
    public void RemoveEffect(string effect_uid) => throw new NotImplementedException();

    /// <summary>Ends all effects of one row.</summary>
    public void RemoveEffects(string effectID) => throw new NotImplementedException();

    public void RemoveAllEffect(bool includeAdding = true) => throw new NotImplementedException();

    public XEffect? GetEffect(string uid) => m_effects.GetValueOrDefault(uid);

    public int GetEffectCount() => m_effects.Count;

    public int GetEffectCount(string effectid) => throw new NotImplementedException();

    public int GetEffectCountByType(string type) => throw new NotImplementedException();

    public SortedList<string, XEffect> GetAllEffect() => m_effects;

    public IEnumerator<XEffect> GetEnumerator() => m_effects.Values.GetEnumerator();
}

public static partial class GameObjectComponentEx
{
    public static EffectController GetEffectController(this GameObject go) => go.GetComponent<EffectController>()!;
}
