namespace Crownmere;

/// <summary>The bars, the name and the texts over a unit. They follow its head and go back to a pool with it.</summary>
public sealed class HudUIBehavior : XUIBehaviour
{
    UIFollowTarget? m_followCtrl;

    public XMultiSmoothSlideBar? bloodBar { get; private set; }

    public XMultiSmoothSlideBar? angerBar { get; private set; }

    public Label? nameLbl { get; private set; }

    public FlowTextController? flowCtrl { get; private set; }

    public void Init(GameObject hero)
    {
        gameObject.Name = "hud-" + hero.Name;
        Follow(hero.GetAnimationController().attach_top);
    }

    /// <summary>Stays over a point of the scene.</summary>
    public void Follow(GameObject? top)
    {
        m_followCtrl ??= gameObject.CheckAddComponent<UIFollowTarget>();
        (m_followCtrl.target, m_followCtrl.Taller) = (top, SceneRenderer.Larger);
        bloodBar ??= Bar("HpBar");
        angerBar ??= Bar("AngerBar");
        nameLbl ??= gameObject.GetComponentInChildren<Label>(inactiveToo: true);
        flowCtrl ??= gameObject.GetComponentInChildren<FlowTextController>(inactiveToo: true);
    }

    XMultiSmoothSlideBar? Bar(string name) => xSubObject(name).GetComponentInChildren<XMultiSmoothSlideBar>(inactiveToo: true);
}
