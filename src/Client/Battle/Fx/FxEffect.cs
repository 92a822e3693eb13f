namespace Crownmere;

/// <summary>
/// One visual effect of a battle: a projectile, a glow on a unit, a shake of the camera. It lives on an object of its own and keeps
/// its timing and callbacks when nobody watches.
/// </summary>
public abstract partial class FxEffect : XBattleSmartBehaviour, IDisposable
{
    protected const string HitPoint = AnimationController.ATTACH_HIT_POINT_NAME;

    protected GameObject? m_sender;

    /// <summary>The skill to which the effect belongs; a freeze lets it go on with that skill.</summary>
    protected string m_belongSkillID = "";

    /// <summary>What the effect was told, over its row of the table "fx". None after its end.</summary>
    protected JsonTree? m_prop;

    /// <summary>Battle time at which an effect with a <see cref="keep_time"/> ends.</summary>
    protected float m_overTime;

    protected GameObject? m_fx;

    public enum STATE { NONE, INITED, DISPOSED }

    public STATE State { get; private set; }

    public string uid { get; set; } = "";

    public string fx_id { get; set; } = "";

    /// <summary>Seconds after which the effect ends by itself; 0 for one that doesn't.</summary>
    public float keep_time { get; set; }

    public float destroy_delay => Prop.GetFloat("destroy_delay");

    /// <summary>What shows of the effect; none without graphics.</summary>
    public GameObject? fxObject => m_fx.Alive();

    public bool isHitFx => Prop.GetString("src_bone") == HitPoint;

    public bool isScreenShakeFx => fx_type == "screen_shake";

    public string res_path => Prop.GetString("res_path");

    public string fx_type => Prop.GetString("type");

    protected static bool HasGraphics => !BattleMgr.isNoGraphics;

    protected JsonTree Prop => m_prop ?? JsonTree.Empty;

    public override void OnLogicFrameUpdate()
    {
        if (IsTimeOver())
            OnPlayOver();
    }

    protected override void OnDestroy()
    {
        if (State == STATE.INITED && !GlobalManager.isQuitting)
            Dispose();
    }

    /// <summary>Adds what an effect and those of its hits need to the list of things to load before a battle.</summary>
    public static void GetPreLoadResource(string fx_id, Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads)
    {
        for (var seen = new HashSet<string>(); seen.Add(fx_id)
            && ConfigManager.GetConfig("fx", fx_id) is { } row; fx_id = row.GetString("hit_fx"))
        {
            Add(row.GetString("res_path"), WaitForLoadLevel.enProloadTypes.Template);
            Add(row.GetString("sound"), WaitForLoadLevel.enProloadTypes.Sound);
            Add(row.GetString("material"), WaitForLoadLevel.enProloadTypes.Material);
        }

        void Add(string path, WaitForLoadLevel.enProloadTypes kind)
        {
            if (path != "")
                preloads[path] = kind;
        }
    }

    /// <summary>Starts one use of the effect, which owns the record until it is disposed of.</summary>
    public virtual void Init(JsonTree ps)
    {
        State = STATE.INITED;
        TimeInit(true);
        m_prop = ps;
        (uid, fx_id, keep_time) = (ps.GetString("uid"), ps.GetString("id"), ps.GetFloat("keep_time"));
        m_overTime = GetTime() + keep_time;
        m_sender = ps.GetGameObject("sender");
        m_belongSkillID = ps.GetString("belong_skill_id");
        m_fx = null;
        if (GlobalManager.currentState is not null)
            CombatFreezeManager.instance.SetListener(this, CheckFreeze);
        PlaySound();
    }

    /// <summary>Lifts the effect over the darkened scene when its sender's active skill is what the battle waits for.</summary>
    public virtual void LaterInit(JsonTree cfg)
    {
        if (!m_sender.IsNullOrDead() && m_sender!.GetActiveSkillController()?.IsActiveSkillState() == true
            && CombatFreezeManager.instance.IsCombatFreezeState())
            gameObject.SetOverlay(true);
    }

    /// <summary>The effect has finished: its unit forgets it, and its object goes back to where it came from.</summary>
    public virtual void OnPlayOver()
    {
        if (State == STATE.DISPOSED)
            return;
        GlobalManager.Guard(() =>
        {
            Prop.GetGameObject("src_object")?.GetAvatarController()?.OnAttachFxDestroyed(this);
            ObjectBuilder.DestroyFxEffect(this);
        });
    }

    public virtual void Dispose()
    {
        CombatFreezeManager.instance.Alive()?.RemoveListener(this, CheckFreeze);
        StopSound();
        m_sender = m_fx = null;
        if (m_prop is { } record)
        {
            m_prop = null;
            JsonTree.FreeJsonTree(record);
        }
        Clear();
        State = STATE.DISPOSED;
    }

    public bool IsSelfDestroy() => keep_time != 0;

    /// <summary>The effect had all its time.</summary>
    public bool IsTimeOver() => IsSelfDestroy() && GetTime() > m_overTime;

    /// <summary>Takes what shows of the effect out of the pool, at the place of the effect.</summary>
    protected void ShowVisual()
    {
        if (!HasGraphics || res_path is not { Length: > 0 } path)
            return;
        m_fx = ResourceObjectPool.instance.Allocate(gameObject, path);
        foreach (var picture in m_fx?.GetComponentsInChildren<FxPicture>() ?? [])
            picture.Seconds = keep_time;
    }

    /// <summary>A point that the record must hold.</summary>
    protected Vector3 Point(string key) => Prop.GetObject(key) is Vector3 point ? point
        : throw new InvalidOperationException($"The effect {fx_id} needs \"{key}\".");

    /// <summary>The point of a unit's body with this name.</summary>
    protected static GameObject? Attach(GameObject? unit, string name) => unit.Alive()?.GetAnimationController()?.CheckFindAttach(name);
}
