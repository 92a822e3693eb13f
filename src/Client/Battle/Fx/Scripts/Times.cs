namespace Crownmere;

/// <summary>Hides its object at the start and shows it after seconds.</summary>
public sealed class Delay : Component
{
    public float delayTime { get; set; } = 1;

    protected override void Start()
    {
        gameObject.SetActive(false);
        CallLater(delayTime, DelayFunc);
    }

    public void DelayFunc() => gameObject.SetActive(true);
}

/// <summary>Destroys its object after seconds, and may take it out of its parent before.</summary>
public sealed class Delete : Component
{
    public float totaltime { get; set; } = 6;

    public bool detach { get; set; }

    public float detachTime { get; set; }

    protected override void Update()
    {
        totaltime -= Time.Delta;
        if (totaltime < 0)
            gameObject.Destroy();
        if (!detach)
            return;
        detachTime -= Time.Delta;
        if (detachTime < 0 && gameObject.Parent is not null)
            gameObject.SetParent(null, keepPlace: true);
    }
}

/// <summary>Lets its particles flow only for a while.</summary>
public sealed class Firebirth : Component
{
    Particles? m_particles;
    float m_rate;

    /// <summary>Seconds until they begin, and how long they flow.</summary>
    public float emittime { get; set; } = 0.3f;

    public float endemittime { get; set; } = 3;

    protected override void Start()
    {
        m_particles = GetComponent<Particles>();
        m_rate = m_particles?.Rate ?? 0;
        Flow(false);
    }

    protected override void Update()
    {
        emittime -= Time.Delta;
        Flow(emittime < 0 && emittime > -endemittime);
    }

    void Flow(bool on)
    {
        if (m_particles is not null)
            m_particles.Rate = on ? m_rate : 0;
    }
}

/// <summary>Adds a part from the pool some seconds after its object came into use, and gives it back with the object.</summary>
public sealed class EFPlay : Component
{
    GameObject? m_clone;
    Routine? m_wait;

    public float waitTime { get; set; } = 2;

    public Template? EFPrefab { get; set; }

    protected override void Start() => OnCreateObject();

    public void OnCreateObject()
    {
        m_wait?.Stop();
        m_wait = StartRoutine(WaitAndPrint());
    }

    public void OnDestroyObject()
    {
        if (m_clone.IsAlive())
            EmptyObjectPool.instance.Free(m_clone);
        m_clone = null;
    }

    System.Collections.IEnumerator WaitAndPrint()
    {
        yield return new WaitSeconds(waitTime);
        if (EFPrefab is { } template)
            m_clone = EmptyObjectPool.instance.Allocate(gameObject, template.Name, Vector3.Zero, gameObject.Rotation,
                () => template.Build(gameObject));
    }
}
