/*
 * Loads models, config tables and a stock of effect objects before any battle is fetched. OnInit
 * calls PreloadResources ahead of GetBattleDataLoop; it gathers model names in one dictionary,
 * loads them, reads the tables, and at last lets FillPool put finished effects into
 * EmptyObjectPool.
 */
namespace Crownmere;

/// <remarks>Gets ready what battles need, so that none has to wait.</remarks>
public sealed partial class BattleServerMgr
{
    static readonly string[] s_tables =
    [
        "hero_exp", "formula", "behavior", "effect_buf_type", "scene_camera", "misc", "hero", "monster", "fx", "skill", "effect",
        "effect_flow_tip", "barrier", "spawn",
    ];

    /// <summary>How many effects of each kind one battle may need at once.</summary>
    static readonly (string Type, int Count)[] s_effects =
    [
        ("fly", 20), ("attach", 100), ("scene", 50), ("screen_shake", 10), ("fly_collider", 20), ("frost", 20), ("spline_fly", 20),
        ("chain", 20), ("chain_many", 20), ("fall", 20), ("fly_surround", 20), ("fly_chain", 20), ("surround", 20),
    ];

    public static void PreloadResources(bool withEffects)
    {
        GlobalManager.Log("Preload Resources start.");
        var models = new Dictionary<string, WaitForLoadLevel.enProloadTypes>();
        ObjectBuilder.GetPreLoadResource(models);
        // Units that share a res_path end as one entry, so their model is loaded once.
        foreach (var unit in Rows("hero").Concat(Rows("monster")))
            models[unit.GetString("res_path") + "_server"] = WaitForLoadLevel.enProloadTypes.Template;
        foreach (var model in models.Keys)
            ResourceManager.Load<Template>(model);
        foreach (var table in s_tables)
            ConfigManager.GetConfig(table);
        // A kind without a row in the fx table is skipped; otherwise its first row stands for the
        // kind.
        if (withEffects)
            foreach (var (type, count) in s_effects)
                if (Rows("fx").FirstOrDefault(row => row.GetString("type") == type) is { } fx)
                    FillPool(type, fx.GetString("id"), count);
        GlobalManager.Log("Preload Resources finish.");
    }

    static IEnumerable<JsonTree> Rows(string table) => ConfigManager.GetTable(table).Select(static row => row.Value).OfType<JsonTree>();

    static void FillPool(string type, string id, int count)
    {
        // ToList makes the whole stock before the loop frees anything: freed one by one, the same
        // object could come back from the pool, and "fly" would end with fewer than its 20.
        var made = Enumerable.Range(0, count).Select(_ => ObjectBuilder.__AllocateFxObject(type, id)).OfType<GameObject>().ToList();
        foreach (var go in made)
        {
            FxBuilder.instance.RemoveFx(go.GetComponent<FxEffect>()!);
            EmptyObjectPool.instance.Free(go);
        }
    }
}
