namespace Crownmere;

/// <summary>
/// One visual effect of a battle: a projectile, a glow on a unit, a shake of the camera. It lives on an object of its own and keeps
/// its timing and callbacks when nobody watches.
/// </summary>
public abstract class FxEffect : XBattleSmartBehaviour, IDisposable
{
    public enum STATE { NONE, INITED, DISPOSED }

    public STATE State { get; private set; }

    public string uid { get; set; } = "";

    public string fx_id { get; set; } = "";

    /// <summary>Seconds after which the effect ends by itself; 0 for one that doesn't.</summary>
    public float keep_time { get; set; }

    public float destroy_delay => throw new NotImplementedException();

    /// <summary>What shows of the effect; none without graphics.</summary>
    public GameObject? fxObject => throw new NotImplementedException();

    public bool isHitFx => throw new NotImplementedException();

    public bool isScreenShakeFx => throw new NotImplementedException();

    public string res_path => throw new NotImplementedException();

    public string fx_type => throw new NotImplementedException();

    /// <summary>Adds what a kind of effect and the effects of its hits need to the list of things to load before a battle.</summary>
    public static void GetPreLoadResource(string fx_id, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) => throw new NotImplementedException();

    /// <summary>Plays or holds everything that moves below an object.</summary>
    public static void AwakeAllParticleSystems(GameObject go, bool b) => throw new NotImplementedException();

    /// <summary>Starts one use of the effect, which owns the record until it is disposed of.</summary>
    public virtual void Init(JsonTree ps) => throw new NotImplementedException();

    public virtual void LaterInit(JsonTree cfg) => throw new NotImplementedException();

    /// <summary>The effect has finished: stops it and gives its object back.</summary>
    public virtual void OnPlayOver() => throw new NotImplementedException();

    public virtual void Dispose() => throw new NotImplementedException();

    public bool IsSelfDestroy() => keep_time != 0;
}
