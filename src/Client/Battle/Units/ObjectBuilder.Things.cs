using System.Collections;
using Crownmere.Engine.Figures;

namespace Crownmere;

/// <remarks>What else lies about on a battlefield: graves, chests and mines.</remarks>
public sealed partial class ObjectBuilder
{
    const int MostTilt = 30;

    /// <summary>A gravestone on the ground below a point; none where there is no ground.</summary>
    public static GameObject? CreateCorpse(Vector3 pos)
    {
        if (GlobalManager.RaycastTerrain(new SceneRay(pos with { Y = 10 }, -Vector3.UnitY), out var ground) is null)
            return null;
        var grave = CreateThing(BattleMgr.isNoGraphics ? MUBEI_RES_SERVER : MUBEI_RES, ground, Quaternion.Identity,
            "corpse", GlobalManager.TAG_CORPSE);
        if (!BattleMgr.isNoGraphics && grave?.FindDeep("mubei_body") is { } stone)
            stone.LocalAngles = new(Tilt(), Tilt(), Tilt());
        return grave;

        // Must not draw from the battle's own chances: without graphics nothing tilts.
        static int Tilt() => GlobalManager.random.Next(-MostTilt, MostTilt);
    }

    public static GameObject? CreateLandmine(Vector3 pos) => CreateThing(LANDMINE_RES, pos, Quaternion.Identity, "landmine");

    public static GameObject? CreateBox(Vector3 pos, Quaternion orient, string res_path, JsonTree item, StdCallbackFunc? cb)
    {
        var box = CreateThing(res_path, pos, orient, "box", "Box");
        box?.GetOrAdd<ItemBoxController>().Init(item, cb);
        return box;
    }

    public static GameObject? CreateMoneyBox(Vector3 pos, Quaternion orient, string res_path, int count, StdCallbackFunc? cb)
    {
        var box = CreateThing(res_path, pos, orient, "box", "Box");
        box?.GetOrAdd<MoneyBoxController>().Init(count, cb);
        return box;
    }

    public static GameObject? CreateExploreBox(Vector3 pos, Quaternion orient, string res_path, bool isAutoOpen, CsCallbackFunc? cb)
    {
        var box = CreateThing(res_path, pos, orient, res_path, "Box");
        box?.GetOrAdd<ExploreBoxController>().Init(isAutoOpen, cb);
        return box;
    }

    /// <summary>Surrounds a sleeper with a sphere that wakes him when an enemy steps in.</summary>
    public static GameObject CreateSleepAlerter(GameObject xo)
    {
        var alerter = GlobalManager.CreateEmptyObject(GlobalManager.sceneRoot, "alerter");
        (alerter.Tag, alerter.Layer, alerter.Position) = ("Trigger", Layers.Find("Trigger"), xo.Position);
        alerter.AddComponent<SleepAlerter>().alerter_object = xo;
        return alerter;
    }

    /// <summary>Steps that end with a new copy of a template.</summary>
    public static IEnumerator CreatePrefabAsync(GameObject? parent, string path, Vector3 pos, Quaternion orient)
    {
        yield return instance.StartCoroutine<Template>(ResourceManager.LoadAssetAsync<Template>(path)).coroutine;
        yield return GlobalManager.CreatePrefab(parent, path, pos, orient);
    }

    static GameObject? CreateThing(string path, Vector3 pos, Quaternion orient, string name, string tag = "")
    {
        if (ResourceObjectPool.instance.Allocate(GlobalManager.sceneRoot, path, pos, orient) is not { } thing)
            return null;
        thing.Name = name;
        if (tag != "")
            (thing.Tag, thing.Layer) = (tag, Layers.Find(tag));
        return thing;
    }
}
