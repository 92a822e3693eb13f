namespace Crownmere;

/// <summary>One skill of one battle unit: whether it is ready, how it starts and how it ends.</summary>
public abstract class SkillObject : XPauseable
{
    protected readonly CombatController m_combatCtrl;
    protected readonly PropController m_propCtrl;
    protected readonly BehaviorController m_behaviorCtrl;
    protected readonly EventController m_eventCtrl;

    /// <summary>Effects that shape the skill's own numbers, by uid. Other skills and effects may add some.</summary>
    readonly Dictionary<string, XEffect> m_effects = [];
    readonly List<string> m_skillNumbericEffects = []; // sic
    readonly List<string> m_initEffects = [];
    float m_startTime;

    protected SkillObject(CombatController ctrl, string skillID)
    {
        (m_combatCtrl, gameObject, SkillID) = (ctrl, ctrl.gameObject, skillID);
        m_propCtrl = gameObject.GetPropController();
        m_behaviorCtrl = gameObject.GetBehaviorController();
        m_eventCtrl = gameObject.GetEventController();
        master = m_propCtrl.GetObject("actor") as GameObject;
        skillProp = ctrl.GetSkillProp(skillID)!;
        skillProp["e_cp"] = new JsonTree();
        skillProp["e_cp_p"] = new JsonTree();
        AddSkillNumberEffects();
        State = STATE.IDLE;
    }

    public enum STATE
    {
        NONE = 0,
        STARTED = 1,
        IDLE = 2,
    }

    public STATE State { get; private set; }

    public string SkillID { get; }

    /// <summary>The unit that has the skill.</summary>
    public GameObject gameObject { get; }

    /// <summary>The unit's side.</summary>
    public GameObject? master { get; }

    public JsonTree skillProp { get; }

    /// <summary>How often the skill was started.</summary>
    public int useCount { get; protected set; }

    /// <summary>Begins a use aimed at a place.</summary>
    public virtual bool Start(Vector3 refPos)
    {
        if (State != STATE.IDLE)
            GlobalManager.LogError($"wrong state {State}, skill_id {SkillID}, hero {m_propCtrl.GetString("id")},can use {IsCanUse()},"
                + $"st {m_startTime},n_t {GlobalManager.battleTimeMgr.GetTime()}");
        State = STATE.STARTED;
        m_startTime = GlobalManager.battleTimeMgr.GetTime();
        return true;
    }

    public virtual void End()
    {
        if (State != STATE.STARTED)
            GlobalManager.LogError($"skill end state error:{State} id:{SkillID}");
        State = STATE.IDLE;
    }

    /// <summary>Runs on every logic frame of the unit.</summary>
    public virtual void Update() { }

    public virtual bool IsCanUse() => true;

    public bool IsShouldBeFreeze() => CombatFreezeManager.IsShouldBeFreeze(gameObject, SkillID);

    /// <summary>Changes the skill's own numbers. Gives the effect's uid, or "" when there is no such effect.</summary>
    public string AddSkillNumberEffect(GameObject sender, string belongSkillID, int skillLevel, string effectID)
    {
        var effect = EffectBuilder.CreateSkillNumberEffect(JsonTree.Create(
            "sender", sender, "belong_skill_id", belongSkillID, "prop", skillProp, "level", skillLevel, "effect_id", effectID));
        if (effect is null)
            return "";
        m_effects[effect.uid] = effect;
        effect.Start();
        return effect.uid;
    }

    public void RemoveEffect(string effect_uid)
    {
        if (m_effects.Remove(effect_uid, out var effect))
            effect.Stop();
    }

    public virtual void UpdateSkillLv(int lv)
    {
        skillProp["level"] = lv;
        foreach (var uid in m_skillNumbericEffects)
            RemoveEffect(uid);
        m_skillNumbericEffects.Clear();
        AddSkillNumberEffects();
    }

    /// <summary>Puts the effects on the unit that every use of the skill brings.</summary>
    public void AddInitEffects()
    {
        m_initEffects.Clear();
        foreach (var id in skillProp.GetStringList("init_effect_id"))
            m_initEffects.Add(gameObject.GetEffectController().AddEffect(
                gameObject, skillProp, JsonTree.Create("effect_id", id, "must_be_hit", true)));
    }

    public void RemoveInitEffects()
    {
        foreach (var uid in m_initEffects)
            gameObject.GetEffectController().RemoveEffect(uid);
        m_initEffects.Clear();
    }

    /// <summary>The effects that the skill puts on its targets.</summary>
    protected IEnumerable<JsonTree> TargetEffects => skillProp.GetEntries("target_effect");

    /// <summary>1 when the unit's hp are above the share that the skill names, -1 when below, 0 when just there.</summary>
    protected int CompareHp() =>
        ((float)m_combatCtrl.GetHP() / m_combatCtrl.GetMaxHP()).CompareTo(skillProp.GetFloat("hp_condition_percent"));

    void AddSkillNumberEffects()
    {
        foreach (var id in skillProp.GetStringList("skill_effect_id"))
            m_skillNumbericEffects.Add(AddSkillNumberEffect(gameObject, SkillID, skillProp.GetInt("level", 1), id));
    }
}
