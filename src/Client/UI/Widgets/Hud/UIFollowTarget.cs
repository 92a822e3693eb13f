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

    /// <summary>The point of the scene over which the widget stands; none without a target.</summary>
    public Vector3? Place
    {
        get
        {
            if (!target.IsAlive())
                return null;
            var place = target.Position + (m_figure.Alive()?.Aside ?? default);
            return place with { Y = place.Y * Taller };
        }
    }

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
        if (Place is { } place)
            gameObject.Position = Seen(place);
    }

    /// <summary>Where the interface shows a point of the scene. What lies behind the camera has a depth below 0.</summary>
    public static Vector3 Seen(Vector3 place)
    {
        var hud = HudMgr.instance;
        var seen = GlobalManager.mainCamera.WorldToViewport(place);
        return GlobalManager.uiCamera.ViewportToWorld(
            new(seen.X * hud.xVpPercent + hud.xVpOffset, seen.Y * hud.yVpPercent + hud.yVpOffset, seen.Z));
    }
}
