namespace Crownmere;

/// <summary>Keeps an effect right in front of a widget or right behind it.</summary>
public sealed class UIFXRenderQueueModifier : Component
{
    public enum RenderType { FRONT, BACK }

    /// <summary>The widget to go by. It must lie on the same panel as the effect.</summary>
    public Widget? m_target;

    public RenderType m_type;

    /// <summary>A distance of its own; 0 leaves it to the type.</summary>
    public int m_target_diffuse;

    int? m_lastDepth;

    protected override void OnEnable() => SetQueue();

    protected override void FixedUpdate() => SetQueue();

    /// <summary>Looks again, after the effect got other parts.</summary>
    public void Reset() => m_lastDepth = null;

    void SetQueue()
    {
        if (!m_target.IsAlive())
            return;
        var target = m_target.gameObject;
        var depth = m_target_diffuse != 0 ? UIMgr.GetMaxDepth(target) + m_target_diffuse
            : m_type == RenderType.FRONT ? UIMgr.GetMaxDepth(target) + 1 : UIMgr.GetMinDepth(target) - 1;
        if (depth == m_lastDepth)
            return;
        m_lastDepth = depth;
        // The parts of the effect keep their own order.
        var own = gameObject.GetComponentsInChildren<Widget>(true);
        if (own.Count > 0)
            Widget.ShiftDepths(gameObject, depth - (m_type == RenderType.FRONT ? own.Min(w => w.Depth) : own.Max(w => w.Depth)));
    }
}
