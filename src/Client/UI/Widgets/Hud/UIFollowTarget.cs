namespace Crownmere;

/// <summary>Keeps a widget over something that moves in the scene.</summary>
public sealed class UIFollowTarget : Component
{
    FigureModel? m_figure;

    public GameObject? target
    {
        get;
        set => (field, m_figure) = (value, value.Alive()?.GetComponentInParent<FigureModel>());
    }

    /// <summary>How much higher the thing shows than it lies.</summary>
    public float Taller { get; set; } = 1;

    protected override void Start()
    {
        if (target.IsAlive())
            return;
        GlobalManager.LogError("Expected to have 'target' set to a valid transform");
        Enabled = false;
    }

    // After all that moves has moved, or the widget would lag behind.
    protected override void LateUpdate()
    {
        if (!target.IsAlive())
            return;
        var place = target.Position + (m_figure.Alive()?.Aside ?? default);
        var hud = HudMgr.instance;
        var seen = GlobalManager.mainCamera.WorldToViewport(place with { Y = place.Y * Taller });
        gameObject.Position = GlobalManager.uiCamera.ViewportToWorld(
            new(seen.X * hud.xVpPercent + hud.xVpOffset, seen.Y * hud.yVpPercent + hud.yVpOffset, seen.Z));
    }
}
