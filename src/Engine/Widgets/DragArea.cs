namespace Crownmere.Engine;

/// <summary>Passes presses, drags and the wheel on to a scroll view: the nearest above it unless set.</summary>
public sealed class DragArea : Component, ITouched
{
    bool m_held;

    public ScrollView? View
    {
        get => field.Alive() ?? (field = gameObject.GetComponentInParent<ScrollView>());
        set;
    }

    protected internal override void OnDisable()
    {
        // A row that goes while the finger lies on it hears of no release.
        if (m_held) OnPress(false);
    }

    public void OnPress(bool down)
    {
        m_held = down;
        View?.Press(down);
    }

    public void OnDrag(Vector2 delta) => View?.Drag(delta);

    public void OnWheel(float delta) => View?.Scroll(delta);
}
