namespace Crownmere;

/// <summary>Knows all effects that are at work, and makes the right kind for each type.</summary>
public sealed class FxBuilder : XBattleSmartBehaviour
{
    static readonly Dictionary<string, Type> s_kinds = new()
    {
        ["attach"] = typeof(AttachFxEffect), ["chain"] = typeof(ChainFxEffect), ["chain_many"] = typeof(ChainMultipleFxEffect),
        ["color_hue"] = typeof(HueFxEffect), ["fall"] = typeof(FallFxEffect), ["fly"] = typeof(FlyFxEffect),
        ["fly_chain"] = typeof(FlyChainEffect), ["fly_collider"] = typeof(FlyColliderFxEffect), ["fly_sin"] = typeof(FlyFxEffect),
        ["fly_surround"] = typeof(FlySurroundFxEffect), ["frost"] = typeof(FrostFxEffect), ["material"] = typeof(MaterialFxEffect),
        ["scene"] = typeof(SceneFxEffect), ["screen_shake"] = typeof(ScreenShakeFxEffect), ["spline_fly"] = typeof(FlyFxEffect),
        ["surround"] = typeof(SurroundFxEffect),
    };

    public static FxBuilder instance { get; private set; } = null!;

    /// <summary>The effects at work, the oldest first; the list itself.</summary>
    public List<FxEffect> fxs { get; } = [];

    protected override void Awake() => instance = this;

    public void AddFx(FxEffect fx) => fxs.Add(fx);

    public void RemoveFx(FxEffect fx) => fxs.Remove(fx);

    /// <summary>The list of effects at work, after those that are gone were dropped from it.</summary>
    public List<FxEffect> GetAllFxEffects()
    {
        fxs.RemoveAll(static fx => fx.Destroyed || fx.State != FxEffect.STATE.INITED);
        return fxs;
    }

    public GameObject? GetFxObj(string uid) => fxs.FindLast(fx => !fx.Destroyed && fx.uid == uid)?.gameObject;

    /// <summary>Ends all effects with a battle.</summary>
    public void FreeAllFxEffect()
    {
        for (var i = fxs.Count - 1; i >= 0; i = Math.Min(i, fxs.Count) - 1)
            if (!fxs[i].Destroyed)
                ObjectBuilder.DestroyFxEffect(fxs[i]);
        fxs.Clear();
    }

    /// <summary>Adds the kind of effect for a type to an object; an empty type means that of the effect's row.</summary>
    public FxEffect? CreateFxObject(GameObject go, string fxID, string type)
    {
        if (ConfigManager.GetConfig("fx", fxID) is not { } row)
            return null;
        if (s_kinds.TryGetValue(type == "" ? row.GetString("type") : type, out var kind))
            return (FxEffect)go.AddComponent(kind);
        GlobalManager.LogError("fail to find fx type fx id:" + fxID);
        return null;
    }
}
