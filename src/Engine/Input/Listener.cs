namespace Crownmere.Engine;

/// <summary>One handler of each kind for an object's touches; setting one replaces the one before.</summary>
public sealed class Listener : Component, ITouched
{
    public Action<GameObject>? Click { get; set; }

    /// <summary>While set, it is called in place of <see cref="Click"/>.</summary>
    public Action<GameObject>? Mask { get; set; }

    public Action<GameObject, bool>? Press { get; set; }

    public Action<GameObject, bool>? Hover { get; set; }

    public Action<GameObject, bool>? Rest { get; set; }

    public Action<GameObject>? DoubleClick { get; set; }

    public Action<GameObject>? DragStart { get; set; }

    public Action<GameObject, Vector2>? Drag { get; set; }

    public Action<GameObject>? DragEnd { get; set; }

    public Action<GameObject, GameObject>? Drop { get; set; }

    public Action<GameObject, float>? Wheel { get; set; }

    /// <summary>The object's listener; a tappable object also gets the area that takes its taps.</summary>
    public static Listener Get(GameObject target)
    {
        Collider.Ensure(target);
        return target.GetOrAdd<Listener>();
    }

    public void OnClick() => (Mask ?? Click)?.Invoke(gameObject);

    public void OnPress(bool down) => Press?.Invoke(gameObject, down);

    public void OnHover(bool over) => Hover?.Invoke(gameObject, over);

    public void OnRest(bool rests) => Rest?.Invoke(gameObject, rests);

    public void OnDoubleClick() => DoubleClick?.Invoke(gameObject);

    public void OnDragStart() => DragStart?.Invoke(gameObject);

    public void OnDrag(Vector2 delta) => Drag?.Invoke(gameObject, delta);

    public void OnDragEnd() => DragEnd?.Invoke(gameObject);

    public void OnDrop(GameObject dragged) => Drop?.Invoke(gameObject, dragged);

    public void OnWheel(float delta) => Wheel?.Invoke(gameObject, delta);
}
