namespace Crownmere;

/// <summary>Something that a skill puts on a unit for a while. Its numbers come from its row of the table "effect".</summary>
public abstract class XEffect(JsonTree prop) : XPauseable
{
    protected float m_overTime;

    public enum STATE { IDLE, PAUSE, STARTED, STOPPED }

    /// <summary>The unit whose skill caused the effect. It may be gone meanwhile.</summary>
    public GameObject? sender { get; }

    public string effectID { get; } = "";

    public string effectType { get; } = "";

    /// <summary>The skill that the effect belongs to.</summary>
    public string belongSkillID { get; } = "";

    public JsonTree prop { get; } = prop;

    /// <summary>Names the effect within its battle.</summary>
    public string uid { get; } = "";

    public STATE state { get; set; }

    public int effectLevel => prop.GetInt("level", 1);

    /// <summary>Seconds until the effect ends by itself; 0 for one that stays.</summary>
    public float keep_time => prop.GetFloat("keep_time");

    public int overlayType => prop.GetInt("overlay_type");

    public bool IsNeedSelfDestroy() => keep_time != 0;

    /// <summary>The amount that an effect's row gives at a level.</summary>
    public static float GetAddValue(JsonTree effectProp, int skillLevel) => throw new NotImplementedException();

    /// <summary>Only the lower end of the range counts.</summary>
    public static bool IsLevelInRange(JsonTree prop, string key, int level) => throw new NotImplementedException();

    /// <summary>Whether the battle stands still for this effect.</summary>
    public bool IsShouldBePause() => throw new NotImplementedException();

    public virtual bool Start() => throw new NotImplementedException();

    public virtual void Stop() => throw new NotImplementedException();

    /// <summary>Runs on every logic frame while the effect lasts.</summary>
    public virtual void SmartUpdate() => throw new NotImplementedException();
}
