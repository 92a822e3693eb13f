namespace Crownmere;

/// <summary>
/// What the buttons of the combat screens have in common: a head with its health and rage, and a light when the rage is full. They know
/// nothing of battles: the screen tells them what to show.
/// </summary>
public abstract class SkillButton : XUIBehaviour
{
    protected GameObject? m_rageFullFxObj;

    /// <summary>The unit that the button stands for; the screen sets it.</summary>
    public GameObject? m_heroObj { get; set; }

    public bool m_rageFullState { get; protected set; }

    public bool m_lowHpState { get; private set; }

    public XViewBox? viewbox => gameObject.GetComponentInChildren<XViewBox>(inactiveToo: true);

    protected override void OnDisable()
    {
        m_rageFullFxObj?.Destroy();
        m_rageFullFxObj = null;
        base.OnDisable();
    }

    /// <summary>Lights the button when the skill may be used and the rage is full.</summary>
    public void SetCanUseSkill(bool b) => ShowRageFullFx(b && m_rageFullState);

    public abstract void ShowRageFullFx(bool b);

    public void SetRageFullState(bool b) => m_rageFullState = b;

    public void SetLowHpState(bool b)
    {
        m_lowHpState = b;
        viewbox?.SetBorder(b ? "low_hp" : "");
    }

    /// <summary>The newcomer's guide waits for a hero who can use his skill.</summary>
    protected void TellGuide() => GuideManager.Tell("PowerFull", gameObject.Name);
}
