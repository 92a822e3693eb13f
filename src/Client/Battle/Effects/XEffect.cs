namespace Crownmere;

/// <summary>Something that a skill puts on a unit for a while. Its numbers come from its row of the table "effect".</summary>
/// <remarks>Kinds of effects fill in the hooks, which only run while the effect does.</remarks>
public abstract class XEffect : XPauseable
{
    float m_overTime;

    protected XEffect(JsonTree prop)
    {
        this.prop = prop;
        sender = prop.GetGameObject("sender");
        belongSkillID = prop.GetString("belong_skill_id");
        effectID = prop.GetString("effect_id");
        effectType = prop.GetString("effect_type");
        if (prop.GetInt("level") == 0)
            prop.SetInt("level", prop.GetSubJsonTree("skill_prop")?.GetInt("level") ?? 1);
        uid = BattleLocalUIDGenerator.NextUID();
    }

    public enum STATE { IDLE, PAUSE, STARTED, STOPPED }

    /// <summary>The unit whose skill caused the effect. It may be gone meanwhile.</summary>
    public GameObject? sender { get; }

    public string effectID { get; }

    public string effectType { get; }

    /// <summary>The skill that the effect belongs to.</summary>
    public string belongSkillID { get; }

    public JsonTree prop { get; }

    /// <summary>Names the effect within its battle.</summary>
    public string uid { get; }

    public STATE state { get; private set; }

    public int effectLevel => prop.GetInt("level", 1);

    /// <summary>Seconds until the effect ends by itself; 0 for one that stays.</summary>
    public float keep_time => prop.GetFloat("keep_time");

    public int overlayType => prop.GetInt("overlay_type");

    public bool IsNeedSelfDestroy() => keep_time != 0;

    /// <summary>The amount that an effect's row gives at a level.</summary>
    public static float GetAddValue(JsonTree effectProp, int skillLevel) => effectProp.GetFloat("base_value_added")
        + effectProp.GetFloat("level_grow") * Math.Clamp(skillLevel, 0, Math.Max(effectProp.GetInt("max_level"), 0));

    /// <summary>Whether a level reaches the first number of a row's pair.</summary>
    public static bool IsLevelInRange(JsonTree prop, string key, int level) => prop.GetIntList(key) is [var least, _, ..] && least <= level;

    /// <summary>Begins the effect; false when it is over at once.</summary>
    public virtual bool Start()
    {
        Init();
        m_overTime = IsNeedSelfDestroy() ? GetTime() + keep_time : float.PositiveInfinity;
        state = STATE.STARTED;
        Appear();
        OnStart();
        return state == STATE.STARTED;
    }

    /// <summary>Ends the effect for good.</summary>
    public virtual void Stop()
    {
        var before = state;
        // First, since what an effect does at its end may end it once more.
        state = STATE.STOPPED;
        if (before == STATE.IDLE)
            GlobalManager.LogError("effect stop when state idle:effect id:" + effectID);
        else if (before != STATE.STOPPED)
        {
            OnStop();
            Vanish();
        }
    }

    /// <summary>Ends the effect, or takes it back before it has begun: in a battle that stands still it waits for its start.</summary>
    public void Withdraw()
    {
        if (state == STATE.IDLE)
            state = STATE.STOPPED;
        else
            Stop();
    }

    /// <summary>Runs on every logic frame while the unit has the effect.</summary>
    public void SmartUpdate()
    {
        if (state == STATE.IDLE)
            GlobalManager.LogError("effect Update when state idle:effect id:" + effectID);
        else if (state == STATE.STARTED)
            OnUpdate();
    }

    /// <summary>Whether the battle stands still for this effect.</summary>
    public bool IsShouldBePause() => state != STATE.STOPPED && CombatFreezeManager.IsShouldBeFreeze(sender, belongSkillID);

    /// <summary>Holds the effect if the battle stands still for it.</summary>
    public override void Pause()
    {
        if (!IsShouldBePause())
            return;
        base.Pause();
        state = STATE.PAUSE;
    }

    public override void Resume()
    {
        if (state != STATE.PAUSE)
            return;
        base.Resume();
        state = STATE.STARTED;
    }

    public override bool IsPause() => state == STATE.PAUSE;

    protected bool IsTimeOver => GetTime() > m_overTime;

    private protected virtual void Appear() { }

    private protected virtual void Vanish() { }

    protected virtual void OnStart() { }

    /// <summary>By itself an effect only waits for the end of its time.</summary>
    protected virtual void OnUpdate()
    {
        if (IsTimeOver)
            Stop();
    }

    protected virtual void OnStop() { }
}
