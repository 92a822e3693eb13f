/*
 * Loads the model of a unit and, if the unit rides, seats it on its mount. One method does so at
 * once and the other in steps that wait for the assets; both find the path with ModelPath and hand
 * the templates to BuildModel. The constants name the other things on the battlefield, and
 * GetPreLoadResource lists those to be loaded ahead.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>The models of units and of the other things on a battlefield.</remarks>
public sealed partial class ObjectBuilder
{
    /// <summary>A grave, and its stand-in for battles without graphics.</summary>
    const string MUBEI_RES = "mubei", MUBEI_RES_SERVER = "mubei_server";
    /// <summary>
    /// These paths must be the ones that BattleThings registers.
    /// </summary>
    const string ITEM_BOX_RES = "chest", MONEY_BOX_RES = "money/money_box";
    const string LANDMINE_RES = "landmine/landmine";

    /// <summary>Names the templates that every battle needs.</summary>
    public static void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        // Without graphics only the empty grave is needed. The landmine is not in either list.
        string[] paths = BattleMgr.isNoGraphics ? [MUBEI_RES_SERVER] : [ITEM_BOX_RES, MONEY_BOX_RES, MUBEI_RES];
        foreach (var path in paths)
            preloads[path] = WaitForLoadLevel.enProloadTypes.Template;
    }

    /// <summary>A unit's model, on its mount if it rides; none when the model is missing.</summary>
    public static GameObject? LoadXObjectResource(JsonTree ps, Vector3 pos, Quaternion orient)
    {
        var path = ModelPath(ps);
        var model = ResourceManager.Load<Template>(path);
        if (model is null)
            GlobalManager.LogError("res==null " + path);
        var mount = ps.GetString("ride_path") is { Length: > 0 } ride ? ResourceManager.Load<Template>(ride) : null;
        return BuildModel(ps, model, mount, pos, orient);
    }

    /// <summary>Steps that end with the same.</summary>
    public static IEnumerator LoadXObjectResourceAsync(JsonTree ps, Vector3 pos, Quaternion orient)
    {
        var path = ModelPath(ps);
        var model = instance.StartCoroutine<Template>(ResourceManager.LoadAssetAsync<Template>(path));
        yield return model.coroutine;
        // A missing skin falls back to the plain model at "res_path"; the method that loads at
        // once has no such second try.
        if (model.Value is null)
        {
            GlobalManager.LogError($"w.Value==null {path} ps:{ps}");
            if (ps.GetInt("skin_id") >= 1)
            {
                model = instance.StartCoroutine<Template>(ResourceManager.LoadAssetAsync<Template>(ps.GetString("res_path")));
                yield return model.coroutine;
            }
        }
        Coroutine<Template>? mount = null;
        if (ps.GetString("ride_path") is { Length: > 0 } ride)
        {
            mount = instance.StartCoroutine<Template>(ResourceManager.LoadAssetAsync<Template>(ride));
            yield return mount.coroutine;
        }
        // The last value yielded is the result, which the waiting caller reads from its
        // coroutine's Value.
        yield return BuildModel(ps, model.Value, mount?.Value, pos, orient);
    }

    /// <summary>
    /// Without graphics the skin is ignored: "a/b" becomes "a/b_server".
    /// </summary>
    static string ModelPath(JsonTree ps) => BattleMgr.isNoGraphics
        ? ps.GetString("res_path") + "_server"
        : HeroController.GetHeroSkinPath(ps.GetString("res_path"), ps.GetInt("skin_id"));

    static GameObject? BuildModel(JsonTree ps, Template? model, Template? mount, Vector3 pos, Quaternion orient)
    {
        if (model?.Build(null) is not { } xo)
        {
            GlobalManager.LogError("xo==null");
            return null;
        }
        (xo.Position, xo.Rotation) = (pos, orient);
        xo.AddComponent<AssetBundleRef>().Init(ModelPath(ps));
        if (ps.GetString("ride_path") is not { Length: > 0 } ride)
            return xo;

        var steed = mount?.Build(null);
        // A mount that is missing or has no "Ride_On" child is given up, and the unit goes on
        // foot.
        if (steed?.FindDeep("Ride_On") is not { } saddle)
        {
            GlobalManager.LogError("w.Value==null " + ModelPath(ps));
            steed?.Destroy();
            return xo;
        }
        saddle.AddComponent<AssetBundleRef>().Init(ride);
        GameObjectEx.SetParent(xo, saddle);
        // The mount is now the root, so the components of the unit go on it and not on the rider.
        return steed;
    }
}
