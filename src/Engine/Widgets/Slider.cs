namespace Crownmere.Engine;

/// <summary>A bar that shows a part of a whole, and a slider when it has a thumb or takes touches.</summary>
public class Slider : Component, ITouched
{
    float m_value;

    public bool IsVertical { get; set; }

    /// <summary>The widget that fills up: a filled sprite, or one that grows from the start of the bar.</summary>
    public Widget? Foreground { get; set; }

    public GameObject? Thumb { get; set; }

    /// <summary>How many places the thumb can stand in; 0 or 1 for any.</summary>
    public int Steps { get; set; }

    /// <summary>A bar that only shows doesn't follow the finger.</summary>
    public bool IsEnabled { get; set; } = true;

    public List<Action<Slider>> OnChange { get; } = [];

    public Action? OnDragFinished { get; set; }

    public float Value
    {
        get => m_value;
        set
        {
            value = Math.Clamp(float.IsNaN(value) ? 0 : value, 0, 1);
            if (Steps > 1) value = MathF.Round(value * (Steps - 1)) / (Steps - 1);
            if (!Change(ref m_value, value)) return;
            Show();
            foreach (var action in OnChange.ToArray()) action(this);
        }
    }

    protected internal override void OnEnable() => Show();

    protected internal override void Start()
    {
        if (!Thumb.IsAlive() || gameObject.GetComponent<Collider>() is null) return;
        // At the ends of the bar half of the thumb lies beside it, and it can be taken hold of there too.
        Thumb.GetOrAdd<Collider>();
        var grip = Thumb.GetOrAdd<Listener>();
        grip.Press = (_, down) => OnPress(down);
        grip.Drag = (_, delta) => OnDrag(delta);
    }

    public void OnPress(bool down)
    {
        if (down) Follow();
        else if (IsEnabled) OnDragFinished?.Invoke();
    }

    public void OnDrag(Vector2 delta) => Follow();

    void Follow()
    {
        if (!IsEnabled || Area() is not { } area) return;
        var (left, bottom, right, top) = area.Sides;
        var point = area.gameObject.ToLocal(Touches.Current.World);
        Value = IsVertical ? (point.Y - bottom) / (top - bottom) : (point.X - left) / (right - left);
    }

    Widget? Area() => gameObject.GetComponent<Widget>() ?? Foreground;

    void Show()
    {
        if (Foreground is Sprite { Type: SpriteType.Filled } filled) filled.FillAmount = m_value;
        else if (Foreground.IsAlive() && Area() is { } area && area != Foreground)
        {
            Foreground.Enabled = m_value > 0.001f;
            if (IsVertical) Foreground.Height = (int)(area.Height * m_value);
            else Foreground.Width = (int)(area.Width * m_value);
        }
        if (!Thumb.IsAlive() || Area() is not { } track) return;
        var (left, bottom, right, top) = track.Sides;
        var place = IsVertical ? new Vector3((left + right) / 2, Maths.Lerp(bottom, top, m_value), 0)
            : new Vector3(Maths.Lerp(left, right, m_value), (bottom + top) / 2, 0);
        Thumb.Position = track.gameObject.ToWorld(place);
    }
}
