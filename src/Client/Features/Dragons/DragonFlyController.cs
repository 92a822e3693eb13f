namespace Crownmere;

/// <summary>The lord's dragon in his city. It rests beside its lair, stirs now and then, and each minute flies over the roofs.</summary>
public sealed class DragonFlyController : Component
{
    const float idleTime = 10, flyTime = 60;

    /// <summary>Units of the map in a second: when it takes off, beats its wings, and glides.</summary>
    const float Rising = 40, Flying = 130, Gliding = 160;

    /// <summary>How fast it turns towards its way.</summary>
    const float Turning = 2;

    /// <summary>It doesn't glide on its first ways, nor on its last ones.</summary>
    const int FirstGlide = 7, LastWays = 3;

    /// <summary>It looks out of the picture a little aside.</summary>
    const float AtRest = -35;

    /// <summary>Where it rests.</summary>
    public static readonly Vector2 StandPos = new(990, -270);

    static readonly Vector2[] s_flyPos =
    [
        StandPos, new(1010, -120), new(860, 90), new(620, 260), new(300, 380), new(-60, 420), new(-400, 330), new(-640, 130),
        new(-680, -130),
        new(-480, -340), new(-140, -440), new(240, -450), new(600, -420), new(860, -350), StandPos,
    ];

    double m_lastFlyTime, m_lastChangeTime, m_stateTime;
    float m_heading = AtRest;
    int m_posIndex;
    string m_state = "", m_form = "";

    XModelPreviewer Figure => GetComponent<XModelPreviewer>()!;

    Vector2 Place => new(gameObject.LocalPosition.X, gameObject.LocalPosition.Y);

    /// <summary>Shows the form that the dragon has now. A new one begins at rest.</summary>
    public void SetDragon()
    {
        Figure.isCanRotate = false;
        Figure.needAudio = false;
        Figure.PreviewModel("preview_city", Dragon.CurModel(), 1, "");
        if (m_form != Dragon.CurModel())
        {
            m_form = Dragon.CurModel();
            Land();
        }
        else if (m_state == "")
            Turn(AtRest);
        gameObject.SetListener(static _ => UIDragonMain.Show());
    }

    protected override void OnEnable() => Land();

    protected override void Update()
    {
        switch (m_state)
        {
            case "":
                Rest();
                break;
            case "qifei":
                Move(Rising);
                if (Time.Now - m_stateTime > 1)
                    Enter("feixin");
                break;
            case "feixin":
                Move(Flying);
                if (Time.Now - m_stateTime > 2 && MayGlide)
                    Enter("huaxiang");
                break;
            case "huaxiang":
                Move(Gliding);
                if (Time.Now - m_stateTime > 4 || !MayGlide)
                    Enter("feixin");
                break;
            case "jiangluo":
                Turn(m_heading + (AtRest - m_heading) * Math.Min(1, 3 * Time.Delta));
                if (Time.Now - m_stateTime > 0.8f)
                    Land();
                break;
        }
    }

    bool MayGlide => m_posIndex >= FirstGlide && m_posIndex < s_flyPos.Length - LastWays;

    void Rest()
    {
        if (Time.Now - m_lastFlyTime > flyTime)
        {
            m_posIndex = 1;
            // In the air it is before all houses.
            Figure.Depth = XMainCityMap.DepthAt(new(0, -XMainCityMap.m_mapHeight / 2));
            Enter("qifei");
        }
        else if (Time.Now - m_lastChangeTime > idleTime)
        {
            m_lastChangeTime = Time.Now;
            var breathes = GlobalManager.random.Next(2) == 1;
            Figure.PlayAnimation(breathes ? "Attack" : "Win");
            if (breathes)
                Figure.PlayFX("dragonEffect_Fire", 2);
        }
    }

    void Land()
    {
        m_state = "";
        m_lastFlyTime = m_lastChangeTime = Time.Now;
        gameObject.LocalPosition = new(StandPos, 0);
        Figure.Depth = XMainCityMap.DepthAt(StandPos);
        Figure.NeedIdle = true;
        Figure.PlayAnimation("Idle");
        Turn(AtRest);
    }

    void Enter(string state)
    {
        (m_state, m_stateTime) = (state, Time.Now);
        Figure.NeedIdle = false;
        Figure.PlayAnimation(state);
    }

    /// <summary>Flies on towards its next point, and lands at the last one.</summary>
    void Move(float speed)
    {
        var (way, step) = (s_flyPos[m_posIndex] - Place, speed * Time.Delta);
        if (way.Length() > step)
        {
            gameObject.LocalPosition = new(Place + Vector2.Normalize(way) * step, 0);
            // It looks where it flies: 0 is towards the viewer, 90 to the right.
            var aside = MathF.Atan2(way.X, -way.Y) * 180 / MathF.PI - m_heading;
            Turn(m_heading + (aside - 360 * MathF.Round(aside / 360)) * Math.Min(1, Turning * Time.Delta));
            return;
        }
        gameObject.LocalPosition = new(s_flyPos[m_posIndex], 0);
        if (++m_posIndex == s_flyPos.Length)
            Enter("jiangluo");
    }

    void Turn(float heading) => Figure.ChangeEulerAngles(new(0, m_heading = heading, 0));
}
