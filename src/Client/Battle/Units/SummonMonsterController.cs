namespace Crownmere;

/// <summary>Ties a summoned unit to its summoner: it may go with him, and it may go when its time is over.</summary>
public sealed class SummonMonsterController : XBattleSmartBehaviour
{
    public enum STATE
    {
        IDLE,
        DEATH,
    }

    /// <summary>What the death of the summoner means for the summoned.</summary>
    public enum SUMMON_DIE_TYPE
    {
        KILL_WHEN_SUMMON_DIE,
        NOT_KILL,
        KILL_WHEN_HERO_SUMMON_DIE,
    }

    STATE m_state = STATE.DEATH;
    GameObject? m_summoner;
    JsonTree m_skillProp = JsonTree.Empty;
    float m_overTime;

    /// <summary>Seconds that the unit may live; 0 for no limit.</summary>
    public float keep_time { get; set; }

    public override void OnLogicFrameUpdate()
    {
        if (m_state == STATE.IDLE && keep_time != 0 && GetTime() > m_overTime)
            OnDeath();
    }

    protected override void OnDestroy()
    {
        if (!GlobalManager.m_isQuiting)
            CombatFreezeManager.instance.RemoveListener(this, CheckFreeze);
    }

    /// <summary>Binds the unit to its summoner. One who is dead already takes it along at once.</summary>
    public void Init(GameObject? summoner, JsonTree skillProp)
    {
        if (summoner.IsNullOrDead())
        {
            OnDeath();
            return;
        }
        (m_summoner, m_skillProp) = (summoner, skillProp);
        CombatFreezeManager.instance.SetListener(this, CheckFreeze);
        summoner.GetEventController().SetEventListener("die", this, OnSummonerDie);
        gameObject.GetEventController().SetEventListener("die", this, OnDie);
        gameObject.GetCombatController().StartStateSkill();
        keep_time = skillProp.GetFloat("summon_keep_time");
        m_state = STATE.IDLE;
        m_overTime = GetTime() + keep_time;
    }

    public void OnDeath()
    {
        m_state = STATE.DEATH;
        gameObject.GetBehaviorController().GotoState("Death");
    }

    public bool IsSelfDestroy() => keep_time != 0;

    public void CheckFreeze(XEvent e) => SetPaused(CombatFreezeManager.IsShouldBeFreeze(gameObject, null));

    void OnDie(XEvent e) => m_state = STATE.DEATH;

    void OnSummonerDie(XEvent e)
    {
        switch ((SUMMON_DIE_TYPE)m_skillProp.GetInt("summon_die"))
        {
            case SUMMON_DIE_TYPE.KILL_WHEN_SUMMON_DIE:
            case SUMMON_DIE_TYPE.KILL_WHEN_HERO_SUMMON_DIE when m_summoner?.GetPropController().GetString("type") is "hero" or "master":
                OnDeath();
                break;
            case SUMMON_DIE_TYPE.NOT_KILL or SUMMON_DIE_TYPE.KILL_WHEN_HERO_SUMMON_DIE:
                break;
            default:
                GlobalManager.LogException(new InvalidOperationException("unknown summon die type:skill id:"
                    + m_skillProp.GetString("id")));
                break;
        }
    }
}
