namespace Crownmere;

/// <summary>An effect in stages that follow each other: a blow at its own place, a projectile to the target, a wound there.</summary>
public sealed class EffectScript : Component
{
    EFFECTSTATE m_CurEffectState = EFFECTSTATE.NOEFFECT;
    GameObject? m_shown;
    Vector3 m_vTargetPos;
    float m_time, m_arrivedTime, m_fAngle, m_height;

    public enum EFFECTSTATE { DURABLE, HIT, PROJECT, DMG, NOEFFECT }

    /// <summary>The stage to begin. It waits until it has what it needs.</summary>
    public EFFECTSTATE m_EffectState { get; set; } = EFFECTSTATE.NOEFFECT;

    public Template? m_Durable { get; set; }

    public Template? m_HitEffect { get; set; }

    public Template? m_Projectile { get; set; }

    public Template? m_DmgEffect { get; set; }

    /// <summary>Seconds of the stages; those of the projectile are the most that it flies.</summary>
    public float m_fDurationDealy { get; set; } // sic

    public float m_fHitDealy { get; set; }

    public float m_fProjectileDealy { get; set; }

    public float m_fDMGDealy { get; set; }

    /// <summary>Seconds that the projectile stays where it has arrived.</summary>
    public float m_fDalatTime { get; set; } // sic

    /// <summary>Units that it flies in a frame.</summary>
    public float m_fProjectileSpeed { get; set; }

    public Vector3 m_vFirePostion { get; set; } // sic

    public GameObject? m_Target { get; set; }

    /// <summary>How far above its target the projectile aims.</summary>
    public float m_fDeviation { get; set; } = 0.5f;

    /// <summary>What the target does when it is hit.</summary>
    public string m_szTargetHurtAmi { get; set; } = "";

    /// <summary>An object that circles the effect and climbs, again and again.</summary>
    public GameObject? m_Plane { get; set; }

    public float m_fRotSpeed { get; set; } = 0.01f;

    public float m_fLength { get; set; } = 1;

    public float m_fMaxHeight { get; set; } = 10;

    public float m_fUpSpeed { get; set; } = 0.01f;

    static float Frames => Time.Delta / Time.DesignFrame;

    protected override void Update()
    {
        if (m_Plane.IsAlive())
            Circle(m_Plane);
        var target = m_Target.Alive();
        if (Runs(EFFECTSTATE.DURABLE, m_Durable, gameObject.Position) && m_time >= m_fDurationDealy)
            End(EFFECTSTATE.NOEFFECT);
        if (Runs(EFFECTSTATE.HIT, m_HitEffect, gameObject.Position) && m_fHitDealy > 0 && m_time >= m_fHitDealy)
            End(m_Projectile is null ? EFFECTSTATE.NOEFFECT : EFFECTSTATE.PROJECT);
        if (target is not null && Runs(EFFECTSTATE.PROJECT, m_Projectile, m_vFirePostion))
            Fly(target);
        if (target is not null && Runs(EFFECTSTATE.DMG, m_DmgEffect, target.Position) && m_time >= m_fDMGDealy)
            End(EFFECTSTATE.NOEFFECT);
    }

    public void SetTarget(GameObject? Target) => m_Target = Target;

    /// <summary>Begins a stage when it is its turn, and tells whether it runs.</summary>
    bool Runs(EFFECTSTATE stage, Template? template, Vector3 at)
    {
        if (template is null)
            return false;
        if (m_EffectState == stage)
        {
            End(EFFECTSTATE.NOEFFECT);
            (m_CurEffectState, m_time, m_arrivedTime) = (stage, 0, 0);
            m_shown = template.Build(null);
            (m_shown.Position, m_shown.Rotation) = (at, gameObject.Rotation);
            if (stage == EFFECTSTATE.PROJECT && m_Target.IsAlive())
            {
                m_vTargetPos = m_Target.Position + Vector3.UnitY * m_fDeviation;
                m_shown.LookAt(m_Target.Position);
            }
        }
        if (m_CurEffectState != stage)
            return false;
        m_time += Time.Delta;
        return true;
    }

    void End(EFFECTSTATE next)
    {
        m_shown.Alive()?.Destroy();
        (m_shown, m_CurEffectState, m_EffectState) = (null, EFFECTSTATE.NOEFFECT, next);
    }

    void Fly(GameObject target)
    {
        var step = m_fProjectileSpeed * Frames;
        if (m_shown.IsAlive() && m_time < m_fProjectileDealy && Vector3.Distance(m_shown.Position, m_vTargetPos) > step)
        {
            m_shown.Position = Maths.MoveTowards(m_shown.Position, m_vTargetPos, step);
            return;
        }
        m_arrivedTime += Time.Delta;
        if (m_arrivedTime < m_fDalatTime)
            return;
        if (m_szTargetHurtAmi != "")
            target.GetComponentInChildren<FigureModel>()?.Play(m_szTargetHurtAmi, 1, false);
        End(m_DmgEffect is null ? EFFECTSTATE.NOEFFECT : EFFECTSTATE.DMG);
    }

    void Circle(GameObject plane)
    {
        m_fAngle += m_fRotSpeed * Frames;
        m_height += m_fUpSpeed * Frames;
        plane.Position = gameObject.Position + new Vector3(MathF.Sin(m_fAngle) * m_fLength, m_height, MathF.Cos(m_fAngle) * m_fLength);
        if (m_height >= m_fMaxHeight)
            m_height = 0;
    }
}
