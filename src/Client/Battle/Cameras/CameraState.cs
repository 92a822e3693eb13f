namespace Crownmere;

/// <summary>One way to look at the scene. The current one places the camera in each frame and hears the player's touches.</summary>
public abstract class CameraState(string name, CameraController camCtrl) : IState(name)
{
    protected CameraController m_camCtrl { get; } = camCtrl;

    public virtual void OnDrag(Vector2 delta) { }

    public virtual void OnScroll(float delta) { }

    public virtual void OnPress(bool pressed) { }

    public virtual void OnClick() { }
}
