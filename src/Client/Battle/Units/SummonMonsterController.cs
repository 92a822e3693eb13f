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

    /// <summary>Seconds that the unit may live; 0 for no limit.</summary>
    public float keep_time { get; set; }

    public void Init(GameObject? summoner, JsonTree skillProp) => throw new NotImplementedException();

    public void OnDeath() => throw new NotImplementedException();

    public bool IsSelfDestroy() => keep_time != 0;
}
