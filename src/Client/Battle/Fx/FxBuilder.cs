namespace Crownmere;

/// <summary>Knows all effects that are at work, and makes the right kind for each type.</summary>
public sealed class FxBuilder : XBattleSmartBehaviour
{
    public static FxBuilder instance { get; private set; } = null!;

    /// <summary>The effects at work, the oldest first; the list itself.</summary>
    public List<FxEffect> fxs { get; } = [];

    protected override void Awake() => instance = this;

    public void AddFx(FxEffect fx) => fxs.Add(fx);

    public void RemoveFx(FxEffect fx) => fxs.Remove(fx);

    /// <summary>The list of effects at work, after those that are gone were dropped from it.</summary>
    public List<FxEffect> GetAllFxEffects() => throw new NotImplementedException();

    public GameObject? GetFxObj(string uid) => throw new NotImplementedException();

    /// <summary>Ends all effects with a battle.</summary>
    public void FreeAllFxEffect() => throw new NotImplementedException();

    /// <summary>Adds the kind of effect for a type to an object; an empty type means that of the effect's row.</summary>
    public FxEffect? CreateFxObject(GameObject go, string fxID, string type) => throw new NotImplementedException();
}
