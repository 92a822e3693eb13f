namespace Crownmere;

/// <summary>Slides its object to the left and lets it jump back, over and over, like a pointing hand.</summary>
public sealed class XMove : Component
{
    public enum STATE { RUN, STOP }

    public float speed = 50, distance = 15;

    Vector3 m_home;
    float m_way;

    public STATE m_state { get; private set; } = STATE.STOP;

    protected override void Update()
    {
        if (m_state == STATE.STOP)
            return;
        m_way = m_way >= distance ? 0 : m_way + speed * Time.Delta;
        gameObject.LocalPosition = m_home - new Vector3(m_way, 0, 0);
    }

    public void Open() => (m_home, m_way, m_state) = (gameObject.LocalPosition, 0, STATE.RUN);

    public void Close()
    {
        if (m_state == STATE.RUN)
            gameObject.LocalPosition = m_home;
        m_state = STATE.STOP;
    }
}
