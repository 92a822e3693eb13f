/*
 * Ties a unit's skills, timed recovery and pausing to the battle clock and to changes of its
 * properties. OnStart lays out fresh combat value trees, hooks the listeners, computes the values
 * once and only then builds the skills and restores hp and rage. From then on OnLogicFrameUpdate
 * drives the skill objects and the recovery while a battle is fought live. CheckFreeze carries a
 * freeze over to the unit and its skills.
 */
namespace Crownmere;

/// <summary>What a battle unit is worth in a fight: hit points, rage, combat values, skills, and the blows it takes.</summary>
public sealed partial class CombatController : XBattleSmartBehaviour
{
    PropController m_propCtrl = null!;
    BehaviorController m_behaviorCtrl = null!;
    JsonTree m_cp = new();
    float m_nextAutoRecoverTime;
    float m_autoRecoverInterval;
    /// <summary>
    /// Null until isMainPlayer is first read; the answer is then kept, so a later SetCamp doesn't
    /// change it.
    /// </summary>
    bool? m_isMainActorCamp;

    public string camp { get; private set; } = "";

    /// <summary>Numbers that effects keep on the unit for the rest of the battle.</summary>
    public JsonTree skillTempProps { get; set; } = new();

    /// <summary>Whether the unit fights for the player. Units that are captured later count as before.</summary>
    public bool isMainPlayer =>
        m_isMainActorCamp ??= camp == GlobalManager.main_combat_actor.GetPropController().GetString("camp");

    public override void OnStart()
    {
        m_propCtrl = gameObject.GetPropController();
        m_behaviorCtrl = gameObject.GetBehaviorController();
        camp = m_propCtrl.GetString("camp");
        m_autoRecoverInterval = ConfigManager.formula?.GetFloat("hp_rage_recover_second") ?? 0;

        var events = gameObject.GetEventController();
        m_propCtrl.SetSubJsonTree("cp", m_cp = new(), false);
        m_propCtrl.SetSubJsonTree("e_cp", new(), false);
        m_propCtrl.SetSubJsonTree("e_cp_p", new(), false);
        m_propCtrl.SetPropertyChangeEventListener("n_cp", this, UpdateCombatProps);
        events.SetEventListener("e_cp", this, UpdateCombatProps);
        events.SetEventListener("e_cp_p", this, UpdateCombatProps);
        // The listeners only answer to later changes, so the first computation is asked for by
        // hand.
        UpdateCombatProps(XEvent.Empty);

        InitSkillObjects();
        RestoreHpAndRage();
        CombatFreezeManager.instance.SetListener(this, CheckFreeze);
        GlobalManager.battleEventService.SetEventListener("battle_start", this, StartBattle);
        // Hooked after RestoreHpAndRage, so that the starting rage isn't recorded as a change.
        m_propCtrl.SetPropertyChangeEventListener("rage", this, RecordRage);
    }

    public override void OnLogicFrameUpdate()
    {
        if (!GlobalManager.isBattleStart || GlobalManager.isPlayback || gameObject.IsDead())
            return;
        // Goes by index and reads Count on each turn, so a skill added during an Update can't
        // break the loop as it could a foreach.
        for (var i = 0; i < m_skillObjects.Count; i++)
            m_skillObjects.GetValueAtIndex(i).Update();
        if (GetTime() <= m_nextAutoRecoverTime)
            return;
        // Counts from now and not from the missed mark: with an interval of 5 and a mark at 15, a
        // frame at 15.1 recovers and sets the next mark to 20.1.
        m_nextAutoRecoverTime = GetTime() + m_autoRecoverInterval;
        AutoRecover();
    }

    /// <summary>
    /// The unit itself is no enemy, but a null target gives true, as its missing camp differs from
    /// this one.
    /// </summary>
    public bool IsEnemy(GameObject? target) => target != gameObject && target?.GetPropController().GetString("camp") != camp;

    public void SetCamp(string camp)
    {
        // Property and field must change together: IsEnemy compares the other unit's property with
        // this unit's field.
        m_propCtrl.SetString("camp", camp, true);
        this.camp = camp;
    }

    void StartBattle(XEvent e) => m_nextAutoRecoverTime = GetTime() + m_autoRecoverInterval;

    void RecordRage(XEvent e) => GlobalManager.playbackRecorder.RecordRage(gameObject);

    void CheckFreeze(XEvent e)
    {
        // The unit asks without a skill id and each skill with its own, so their answers can
        // differ.
        SetPaused(CombatFreezeManager.IsShouldBeFreeze(gameObject, null));
        foreach (var skill in m_skillObjects.Values)
            skill.SetPaused(skill.IsShouldBeFreeze());
    }
}

public static partial class GameObjectComponentEx
{
    public static CombatController GetCombatController(this GameObject go) => go.GetComponent<CombatController>()!;

    public static ActiveSkillController GetActiveSkillController(this GameObject go) => go.GetComponent<ActiveSkillController>()!;
}
