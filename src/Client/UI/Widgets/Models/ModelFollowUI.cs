namespace Crownmere;

/// <summary>Keeps an object of the scene at the place of a mark in the interface.</summary>
public sealed class ModelFollowUI : Component
{
    public GameObject? m_target;

    public float m_scale = 1;

    /// <summary>The camera that draws the follower.</summary>
    public Camera? myCamera;

    protected override void LateUpdate()
    {
        if (!m_target.IsAlive())
            return;
        gameObject.LocalScale = new(m_scale);
        gameObject.Position = m_target.Position;
    }

    /// <summary>The place that the follower's camera shows where the interface shows the given one.</summary>
    public Vector3 UIWorldPosToWorldPos(Vector3 uiWorldPos) =>
        (myCamera.Alive() ?? GlobalManager.mainCamera).ViewportToWorld(GlobalManager.uiCamera.WorldToViewport(uiWorldPos));
}
