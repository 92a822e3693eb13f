using System.Collections;

namespace Crownmere;

/// <remarks>The fighters of battles: the two sides, and the heroes and monsters who fight for them.</remarks>
public sealed partial class ObjectBuilder
{
    public static ObjectBuilder instance { get; private set; } = null!;

    protected override void Awake() => instance = this;

    /// <summary>The object of one side: its data, its news and its formation.</summary>
    public static GameObject CreateEmptyActor(ACTOR_LIFE life, JsonTree props)
    {
        var name = props.GetString("name");
        var actor = GlobalManager.CreateEmptyObject(life == ACTOR_LIFE.DONT_DELETE ? GlobalManager.root : GlobalManager.sceneRoot,
            name == "" ? "empty_actor" : name);
        actor.AddComponent<EventController>();
        actor.AddComponent<PropController>().SetJson(props);
        actor.AddComponent<FormationController>();
        props.SetString("camp", LocalUIDGenerator.NextUID());
        return actor;
    }

    /// <summary>Makes a fighter at once, such as one who is summoned; none when that fails.</summary>
    public static GameObject? CreateXObject(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient)
    {
        try
        {
            var ps = UnitRecord(master, heroProp, HeroOrMonster, BattleLocalUIDGenerator.NextUID);
            var xo = LoadXObjectResource(ps, pos, orient);
            InitXObject(master, xo, ps, pos, orient);
            return xo;
        }
        catch (Exception ex)
        {
            GlobalManager.LogError(ex.ToString());
            return null;
        }
    }

    public static IEnumerator CreateXObjectAsync(GameObject master, JsonTree ps) =>
        CreateXObjectAsync(master, ps, Vector3.Zero, Quaternion.Identity);

    /// <summary>Steps that end with the new fighter. A wave of monsters marks its members with its strength.</summary>
    public static IEnumerator CreateXObjectAsync(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient)
    {
        var table = heroProp.ContainsKey("wave_monster_factor") ? "monster" : "hero";
        var ps = UnitRecord(master, heroProp, id => ConfigManager.GetConfig(table, id), BattleLocalUIDGenerator.NextUID);
        if (ps.GetString("res_path") == "")
            GlobalManager.LogError($"create xobject res path null{ps.GetString("id")} {ps}");
        var model = instance.StartCoroutine<GameObject>(LoadXObjectResourceAsync(ps, pos, orient));
        yield return model.coroutine;
        InitXObject(master, model.Value, ps, pos, orient);
        yield return model.Value;
    }

    public static IEnumerator CreateMonsterAsync(GameObject master, JsonTree prop) =>
        CreateMonsterAsync(master, prop, Vector3.Zero, Quaternion.Identity);

    /// <summary>Steps that end with the new monster, whose values are worked out from its table row first.</summary>
    public static IEnumerator CreateMonsterAsync(GameObject master, JsonTree prop, Vector3 pos, Quaternion orient)
    {
        prop.prototype ??= ConfigManager.GetConfig("monster", prop.GetString("id"));
        CalMonsterProp(prop);
        var steps = CreateXObjectAsync(master, prop, pos, orient);
        while (steps.MoveNext())
            yield return steps.Current;
    }

    /// <summary>A request for several fighters. Schedule it with the resource manager, then wait for it.</summary>
    public static WaitForCreateXObjects CreateXObjectsAsync(GameObject master, List<JsonTree> pss) => new(master, pss);

    /// <summary>Makes a unit that only shows what a record of a battle tells.</summary>
    public static GameObject? CreateXViewObject(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient)
    {
        var ps = UnitRecord(master, heroProp, HeroOrMonster, LocalUIDGenerator.NextUID);
        var xo = LoadXObjectResource(ps, pos, orient);
        InitXViewObject(xo, ps);
        return xo;
    }

    public static IEnumerator CreateXViewObjectAsync(GameObject master, JsonTree ps) =>
        CreateXViewObjectAsync(master, ps, Vector3.Zero, Quaternion.Identity);

    public static IEnumerator CreateXViewObjectAsync(GameObject master, JsonTree heroProp, Vector3 pos, Quaternion orient)
    {
        var ps = UnitRecord(master, heroProp, HeroOrMonster, LocalUIDGenerator.NextUID);
        var model = instance.StartCoroutine<GameObject>(LoadXObjectResourceAsync(ps, pos, orient));
        yield return model.coroutine;
        InitXViewObject(model.Value, ps);
        yield return model.Value;
    }

    public static void DestroyXObject(GameObject go) => go.Destroy();

    static JsonTree? HeroOrMonster(string id) => ConfigManager.GetConfig("hero", id) ?? ConfigManager.GetConfig("monster", id);

    /// <summary>A unit's own data. What it lacks is read from the caller's record, and what that lacks from the table.</summary>
    static JsonTree UnitRecord(GameObject master, JsonTree heroProp, Func<string, JsonTree?> findRow, Func<string> newUid)
    {
        var ps = new JsonTree { prototype = heroProp };
        if (ps.GetString("id") is { Length: > 0 } id)
            heroProp.prototype ??= findRow(id);
        if (ps.GetString("uid") == "")
            ps["uid"] = newUid();
        ps.FreezeKey("uid");
        ps["camp"] = master.GetPropController().GetString("camp");
        ps["actor"] = master;
        return ps;
    }
}
