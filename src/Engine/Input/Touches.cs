namespace Crownmere.Engine;

/// <summary>
/// Turns what the player's hand does into calls on the foremost object under it. The window queues raw events;
/// they are worked off at the start of the next frame. The general notices come before the object's own handlers.
/// </summary>
public static class Touches
{
    /// <summary>Seconds in which two clicks mark a word, as most systems have it.</summary>
    const float DoubleClick = 0.5f;

    /// <summary>What a key presses lies at this one place, wherever it is.</summary>
    static readonly Vector2 s_keyboard = new(-1000);

    static readonly List<Touch> s_touches = [];
    static readonly List<Action> s_queue = [];
    static GameObject? s_selected;
    static int? s_lastMoved;
    static double s_busy;

    /// <summary>How far a finger may slip and still click, in design units; also where dragging starts.</summary>
    public static float Threshold { get; set; } = 15;

    /// <summary>Seconds after which a mouse that doesn't move counts as resting.</summary>
    public static float RestSeconds { get; set; } = 0.6f;

    public static bool Enabled { get; set; } = true;

    /// <summary>Told of every click, press, hover and drag on any object, before the object itself.</summary>
    public static event Action<GameObject>? Clicked;

    public static event Action<GameObject, bool>? Pressed;

    public static event Action<GameObject, Vector2>? Dragged;

    public static event Action<Key>? KeyPressed;

    /// <summary>Told of text that no field takes.</summary>
    public static event Action<string>? TextTyped;

    /// <summary>The touch whose events are being handled, or that was handled last.</summary>
    public static Touch Current { get; private set; } = new();

    /// <summary>How far the wheel turned since the last frame, in notches; away from the player is above 0.</summary>
    public static float WheelTurn { get; private set; }

    /// <summary>For how long the player has done nothing.</summary>
    public static double QuietSeconds => Time.RealNow - s_busy;

    public static int Count => s_touches.Count(t => t.IsDown);

    public static IReadOnlyList<Touch> All => s_touches;

    /// <summary>Hears what hits nothing else: the scene behind the interface.</summary>
    public static GameObject? Fallback { get; set; }

    /// <summary>The object that gets keys and text.</summary>
    public static GameObject? Selected
    {
        get => s_selected.Alive();
        set
        {
            if (Selected == value) return;
            var before = Selected;
            s_selected = value;
            Tell(before, t => t.OnSelect(false));
            Tell(value, t => t.OnSelect(true));
        }
    }

    public static void Down(int id, float x, float y) => Queue(() => DoDown(Find(id), new(x, y)));

    /// <summary>Of several moves in a row only the last one counts.</summary>
    public static void Move(int id, float x, float y)
    {
        if (s_queue.Count > 0 && s_lastMoved == id) s_queue.RemoveAt(s_queue.Count - 1);
        Queue(() => DoMove(Find(id), new(x, y)));
        s_lastMoved = id;
    }

    public static void Up(int id, float x, float y) => Queue(() => DoUp(Find(id), new(x, y)));

    public static void Wheel(float delta) => Queue(() =>
    {
        WheelTurn += delta;
        Tell(Under(Find(0).Window), t => t.OnWheel(delta));
    });

    /// <summary>What a touch at this place of the window would hit.</summary>
    public static GameObject? Under(Vector2 window) => Collider.Pick(Desktop.ToWorld(window))?.gameObject ?? Fallback.Alive();

    /// <summary>Clicks an object as a finger would, with notices and handlers.</summary>
    public static void Click(GameObject target)
    {
        Clicked?.Invoke(target);
        Tell(target, t => t.OnClick());
    }

    /// <summary>Clicks an object by a key, which may come twice too.</summary>
    public static void ClickByKey(GameObject target) => ActByKey(target, () => Click(target));

    /// <summary>Lets a key do what it means for an object, unless it would only be the rest of the last one.</summary>
    internal static void ActByKey(GameObject target, Action act)
    {
        if (LastClick.Covers(s_keyboard, target)) return;
        LastClick.Note(s_keyboard, target);
        act();
    }

    internal static void Queue(Action action)
    {
        s_queue.Add(action);
        s_lastMoved = null;
        s_busy = Time.RealNow;
    }

    internal static void Step()
    {
        Keys.EndFrame();
        LastClick.Step();
        WheelTurn = 0;
        if (Enabled && s_touches.Find(static touch => touch.Awaited is { } thing && !LastClick.Covers(touch.Window, thing)) is { } late)
            PressFirst(late);
        if (s_queue.Count > 0)
        {
            var events = s_queue.ToArray();
            s_queue.Clear();
            foreach (var happened in events)
                try { happened(); }
                catch (Exception e) { World.Report(e); }
        }
        if (!Current.IsDown) Sunken.Release();
        if (s_touches.Find(static touch => Time.RealNow >= touch.RestsAt) is { } resting) Rest(resting);
    }

    internal static void SendKey(Key key)
    {
        // The key isn't meant for a field that it has only opened.
        var field = Selected;
        KeyPressed?.Invoke(key);
        if (field == Selected) Tell(field, t => t.OnKey(key));
    }

    internal static void SendText(string text)
    {
        if (Selected is null) TextTyped?.Invoke(text);
        Tell(Selected, t => t.OnText(text));
    }

    internal static void Reset()
    {
        s_touches.Clear();
        s_queue.Clear();
        s_selected = Fallback = null;
        Current = new();
        Clicked = null;
        Pressed = null;
        Dragged = null;
        KeyPressed = null;
        TextTyped = null;
        Enabled = true;
        s_busy = 0;
        LastClick.Reset();
        Sunken.Release(atOnce: true);
        Keys.Reset();
    }

    static void DoDown(Touch touch, Vector2 at)
    {
        if (!Enabled) return;
        Current = touch;
        (touch.Window, touch.Delta, touch.TotalDelta) = (at, Vector2.Zero, Vector2.Zero);
        (touch.IsDown, touch.IsDragging, touch.DownFrame) = (true, false, Time.Frame);
        touch.RestsAt = double.PositiveInfinity;
        touch.Pressed = null;
        touch.Awaited = touch.Hovered = Under(at);
        Sunken.Press(touch.Awaited);
        touch.MayClick = !LastClick.Covers(at, touch.Awaited);
        if (touch.MayClick) Press(touch);
    }

    /// <summary>Apart from the frame, which would make an object for it even when nobody waits.</summary>
    static void PressFirst(Touch touch) => s_queue.Insert(0, () => Press(touch));

    static void Press(Touch touch)
    {
        (Current, touch.Pressed, touch.Awaited) = (touch, touch.Awaited, null);
        if (Selected is { } selected && selected != touch.Pressed) Selected = null;
        if (touch.Pressed is not { } target) return;
        Pressed?.Invoke(target, true);
        Tell(target, t => t.OnPress(true));
    }

    static void DoMove(Touch touch, Vector2 at)
    {
        if (!Enabled) return;
        Current = touch;
        var moved = at - touch.Window;
        touch.Window = at;
        touch.Delta = moved with { Y = -moved.Y };
        if (!touch.IsDown)
        {
            Hover(touch, Under(at));
            touch.RestsAt = Time.RealNow + RestSeconds;
            return;
        }
        touch.TotalDelta += touch.Delta;
        touch.Hovered = Under(at);
        if (touch.Pressed is not { } target) return;
        if (!touch.IsDragging)
        {
            if (touch.TotalDelta.Length() < Threshold) return;
            touch.IsDragging = true;
            touch.MayClick = false;
            Sunken.Release(atOnce: true);
            Tell(target, t => t.OnDragStart());
            touch.Delta = touch.TotalDelta;
        }
        Dragged?.Invoke(target, touch.Delta);
        Tell(target, t => t.OnDrag(touch.Delta));
    }

    static void DoUp(Touch touch, Vector2 at)
    {
        if (!touch.IsDown) return;
        Current = touch;
        touch.Window = at;
        touch.IsDown = false;
        var under = Under(at);
        touch.Hovered = under;
        if (touch.Pressed is { } target)
        {
            Pressed?.Invoke(target, false);
            Tell(target, t => t.OnPress(false));
            if (touch.IsDragging)
            {
                Tell(target, t => t.OnDragEnd());
                if (under is not null && under != target) Tell(under, t => t.OnDrop(target));
            }
            else if (touch.MayClick && Enabled && target.IsAlive() && target.Active && under == target) ClickBy(touch, target);
        }
        touch.IsDragging = false;
        touch.Pressed = touch.Awaited = null;
        if (touch.Id != 0) s_touches.Remove(touch);
    }

    static void ClickBy(Touch touch, GameObject target)
    {
        LastClick.Note(touch.Window, target);
        Click(target);
        if (touch.LastClicked == target && Time.RealNow - touch.LastClickTime < DoubleClick
            && Vector2.Distance(touch.Window, touch.LastClickPlace) < Threshold) Tell(target, t => t.OnDoubleClick());
        (touch.LastClicked, touch.LastClickTime, touch.LastClickPlace) = (target, Time.RealNow, touch.Window);
    }

    static void Hover(Touch touch, GameObject? now)
    {
        var before = touch.Hovered;
        if (before == now) return;
        touch.Hovered = now;
        if (touch.Told is { } told) Tell(told, t => t.OnRest(false));
        touch.Told = null;
        Tell(before, t => t.OnHover(false));
        Tell(now, t => t.OnHover(true));
    }

    static void Rest(Touch touch)
    {
        touch.RestsAt = double.PositiveInfinity;
        if (touch.Hovered is not { } target || touch.Told == target) return;
        (Current, touch.Rested, touch.Told) = (touch, target, target);
        Tell(target, t => t.OnRest(true));
        touch.Rested = null;
    }

    static void Tell(GameObject? target, Action<ITouched> call)
    {
        if (!target.IsAlive()) return;
        foreach (var component in target.Components.ToArray())
        {
            if (component is not ITouched touched || !component.IsActive) continue;
            try { call(touched); }
            catch (Exception e) { World.Report(e); }
        }
    }

    static Touch Find(int id)
    {
        if (s_touches.Find(t => t.Id == id) is { } known) return known;
        var touch = new Touch { Id = id };
        s_touches.Add(touch);
        return touch;
    }
}
