namespace Crownmere;

/// <remarks>Visual effects. Their objects are used again and again, each for all effects of its kind.</remarks>
public sealed partial class ObjectBuilder
{
    /// <summary>Effects that end by themselves; a record of the battle needn't say when.</summary>
    static readonly string[] s_endingKinds = ["fly", "fall"];

    /// <summary>
    /// Makes and starts the effect that "fx_id" names. A replay has all effects on record, also those that others bring along.
    /// </summary>
    public static GameObject? CreateFxEffect(JsonTree ps)
    {
        if (ps.GetString("uid") == "")
            ps["uid"] = BattleLocalUIDGenerator.NextUID();
        GlobalManager.playbackRecorder.RecordCreateFx(ps);
        return GlobalManager.isPlayback ? null : ShowFxEffect(ps);
    }

    /// <summary>Makes and starts an effect that isn't to be recorded.</summary>
    public static GameObject? ShowFxEffect(JsonTree ps)
    {
        var id = ps.GetString("fx_id");
        ps.prototype ??= ConfigManager.GetConfig("fx", id);
        if (__AllocateFxObject(ps.GetString("type"), id) is not { } go)
        {
            GlobalManager.LogError("create fx error:" + id);
            return null;
        }
        go.GetComponent<FxEffect>()!.Init(ps);
        return go;
    }

    /// <summary>An effect object of a kind that waits in the pool, or a new one.</summary>
    public static GameObject? __AllocateFxObject(string type, string fx_id)
    {
        var go = EmptyObjectPool.instance.Allocate(GlobalManager.sceneRoot, type, Vector3.Zero, Quaternion.Identity,
            () => NewFxObject(type, fx_id));
        if (go?.GetComponent<FxEffect>() is { } fx)
            FxBuilder.instance.AddFx(fx);
        return go;
    }

    public static void DestroyFxEffect(string fxUID)
    {
        if (FxBuilder.instance.GetFxObj(fxUID) is { Active: true } go && go.GetComponent<FxEffect>() is { } fx)
            DestroyFxEffect(fx);
    }

    public static void DestroyFxEffect(FxEffect fx)
    {
        if (!fx.IsTimeOver() && !Array.Exists(s_endingKinds, fx.fx_type.Contains))
            GlobalManager.playbackRecorder.RecordDestroyFx(fx.uid);
        var go = fx.gameObject;
        for (var i = go.Children.Count - 1; i >= 0; i--)
            ResourceObjectPool.instance.Free(go.Children[i]);
        fx.Dispose();
        FxBuilder.instance.RemoveFx(fx);
        EmptyObjectPool.instance.Free(go);
    }

    static GameObject? NewFxObject(string type, string fx_id)
    {
        var go = GlobalManager.CreateEmptyObject(GlobalManager.sceneRoot, fx_id);
        if (FxBuilder.instance.CreateFxObject(go, fx_id, type) is not null)
            return go;
        go.Destroy();
        return null;
    }
}
