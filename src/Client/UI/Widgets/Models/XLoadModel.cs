using System.Collections;
using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Brings a model into the scene, on a mount if it has one. Whoever waits no longer cancels.</summary>
public sealed partial class XLoadModel(GameObject? parentNode, string res_path, float scale, string ride_path, bool shadow,
    XUIEventCallback? cb) : IWaitForLoad
{
    bool m_cancelled;

    public GameObject? model { get; private set; }

    public GameObject? ride { get; private set; }

    /// <summary>What to place and turn: the mount with its rider, or the model alone.</summary>
    public GameObject? value => ride.Alive() ?? model;

    /// <summary>The size that was asked for; whoever places the model gives it that.</summary>
    public float Scale => scale;

    public void Cancel()
    {
        m_cancelled = true;
        model.Alive()?.Destroy();
        ride.Alive()?.Destroy();
    }

    public override IEnumerator StartLoad()
    {
        m_state = STATE.LOADING;
        var node = parentNode;
        if (ride_path != "")
        {
            var mount = Create(node, ride_path);
            yield return mount.coroutine;
            if (IsDropped(mount.Value))
                yield break;
            ride = mount.Value;
            node = ride?.FindDeep("Ride_On");
        }
        if (res_path == "" || ride_path != "" && ride is null)
            yield break;

        var figure = Create(node, res_path);
        yield return figure.coroutine;
        if (figure.Value is null)
        {
            GlobalManager.LogException(new InvalidOperationException("w1.Value == null " + res_path));
            // A variant that isn't there looks like the first one.
            if (Variant().Match(res_path).Value is not { Length: > 0 } variant)
                yield break;
            res_path = res_path.Replace(variant, "");
            figure = Create(node, res_path);
            yield return figure.coroutine;
        }
        if (figure.Value is null || IsDropped(figure.Value))
            yield break;
        model = figure.Value;
        model.CheckAddComponent<AssetBundleRef>().Init(res_path);
        if (shadow)
            yield return Create(model, "shadow").coroutine;
        if (IsDropped(model))
            yield break;
        cb?.Callback();
        m_state = STATE.LOADED;
    }

    static Coroutine<GameObject> Create(GameObject? parent, string path) =>
        ObjectBuilder.instance.StartCoroutine<GameObject>(ObjectBuilder.CreatePrefabAsync(parent, path, Vector3.Zero, Quaternion.Identity));

    bool IsDropped(GameObject? made)
    {
        if (!m_cancelled)
            return false;
        made.Alive()?.Destroy();
        m_state = STATE.ERROR;
        return true;
    }

    [GeneratedRegex("_[0-9]+")]
    private static partial Regex Variant();
}
