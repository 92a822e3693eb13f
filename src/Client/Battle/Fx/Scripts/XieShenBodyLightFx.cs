namespace Crownmere;

/// <summary>
/// Lightning from both hands of a model to the ball that floats before it. The model's template has it and names the parts.
/// </summary>
public sealed class XieShenBodyLightFx : Component
{
    GameObject? m_ball, m_leftHand, m_rightHand;
    FxLines m_leftLineRenders, m_rightLineRenders;

    protected override void Start()
    {
        (m_ball, m_leftHand, m_rightHand) = (Part("WuQi"), Part("AP_BCP_1"), Part("AP_BCP_2"));
        m_leftLineRenders = LinesOf("xieshen_body_shandian_left");
        m_rightLineRenders = LinesOf("xieshen_body_shandian_right");
    }

    protected override void Update()
    {
        if (!m_ball.IsAlive() || !m_leftHand.IsAlive() || !m_rightHand.IsAlive())
            return;
        m_leftLineRenders.Stretch(m_leftHand.Position, m_ball.Position);
        m_rightLineRenders.Stretch(m_rightHand.Position, m_ball.Position);
    }

    GameObject? Part(string name) => gameObject.FindDeep(name);

    FxLines LinesOf(string name) => Part(name) is { } lines ? new(lines) : default;
}
