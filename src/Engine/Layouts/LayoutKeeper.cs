/*
 * Adds the difference between the last plan and a fresh one to the built objects at each resize,
 * so other shifts they have had since then stay. Set must come before the first resize.
 */
namespace Crownmere.Engine;

/// <summary>Moves and sizes the elements of an open screen when the window's shape changes, as far as the layout differs.</summary>
sealed class LayoutKeeper : Component
{
    LayoutTemplate m_template = null!;
    LayoutPlan m_plan = null!;
    Dictionary<LayoutPlan, GameObject> m_made = [];

    public void Set(LayoutTemplate template, LayoutPlan plan, Dictionary<LayoutPlan, GameObject> made) =>
        (m_template, m_plan, m_made) = (template, plan, made);

    protected internal override void Awake() => Desktop.Resized += Adapt;

    protected internal override void OnDestroy() => Desktop.Resized -= Adapt;

    void Adapt()
    {
        var plan = m_template.Plan();
        var made = new Dictionary<LayoutPlan, GameObject>();
        // Runs before m_plan is replaced, since Compare knows the root by it and leaves a root
        // panel's clip region alone.
        Compare(m_plan, plan);
        (m_plan, m_made) = (plan, made);

        void Compare(LayoutPlan before, LayoutPlan now)
        {
            var at = m_made[before];
            made[now] = at;
            // Its children get no entry in the new map; the next resize stops here again before
            // looking them up.
            if (at.Destroyed) return;
            at.LocalPosition += new Vector3(now.Center - before.Center, 0);
            if (at.GetComponent<Widget>() is { } widget)
            {
                // The cast drops fractions: growing by 50.5 adds 50.
                if (now.Width != before.Width) widget.Width += (int)(now.Width - before.Width);
                if (now.Height != before.Height) widget.Height += (int)(now.Height - before.Height);
            }
            else if (at.GetComponent<Panel>() is { } panel && before != m_plan)
                panel.BaseClipRegion += new Vector4(0, 0, now.Width - before.Width, now.Height - before.Height);
            // Pairs children by index, so the old plan needs at least as many, in the same order.
            for (var i = 0; i < now.Children.Count; i++) Compare(before.Children[i], now.Children[i]);
        }
    }
}
