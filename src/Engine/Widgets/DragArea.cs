namespace Crownmere.Engine;

/// <summary>Passes presses, drags and the wheel on to a scroll view: the nearest above it unless set.</summary>
public sealed class DragArea : Component, ITouched
{
    public ScrollView? View
    {
        get => field.Alive() ?? (field = gameObject.GetComponentInParent<ScrollView>());
        set;
    }

    public void OnPress(bool down) => View?.Press(down);

    public void OnDrag(Vector2 delta) => View?.Drag(delta);

    public void OnWheel(float delta) => View?.Scroll(delta);
}
