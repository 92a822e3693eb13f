namespace Crownmere;

/// <summary>One skill of one battle unit: whether it is ready, how it starts and how it ends.</summary>
public abstract class SkillObject(CombatController ctrl, string skillID) : XPauseable
{
    public enum STATE
    {
        NONE = 0,
        STARTED = 1,
        IDLE = 2,
    }

    public STATE State { get; protected set; }

    public string SkillID { get; } = skillID;

    /// <summary>The unit that has the skill.</summary>
    public GameObject gameObject { get; } = ctrl.gameObject;

    /// <summary>The unit's side.</summary>
    public GameObject? master => throw new NotImplementedException();

    public JsonTree? skillProp => throw new NotImplementedException();

    /// <summary>How often the skill was started.</summary>
    public int useCount { get; protected set; }

    public virtual bool Start(Vector3 refPos) => throw new NotImplementedException();

    public virtual void End() => throw new NotImplementedException();

    public virtual void Update() { }

    public virtual bool IsCanUse() => true;

    public bool IsShouldBeFreeze() => throw new NotImplementedException();

    public string AddSkillNumberEffect(GameObject sender, string belongSkillID, int skillLevel, string effectID) =>
        throw new NotImplementedException();

    public void RemoveEffect(string effect_uid) => throw new NotImplementedException();

    public void UpdateSkillLv(int lv) => throw new NotImplementedException();

    public void AddInitEffects() => throw new NotImplementedException();

    public void RemoveInitEffects() => throw new NotImplementedException();
}
