namespace Crownmere;

/// <summary>
/// What every screen does with its elements: finds them, makes them answer to touches, sets their texts, pictures and red dots.
/// An absent element is passed over.
/// </summary>
public static partial class WidgetEx
{
    const string ClickSound = "sound/click_button_public", PressSound = "sound/ui_button_04";

    /// <summary>The element of this name; see <see cref="Elements.Find(GameObject, string)"/> for one that may be absent.</summary>
    public static GameObject GetElement(this GameObject? ui, string name) => Elements.Expect(ui, name, Elements.Find(ui, name));

    /// <summary>
    /// The first component of a kind on the element of this name or below it; see <see cref="Elements.Find{T}"/> for elements
    /// that may be absent.
    /// </summary>
    public static T GetWidget<T>(this GameObject? ui, string name) where T : Component =>
        Elements.Expect<T>(ui, name, Elements.Find(ui, name));

    public static T GetWidget<T>(this Component? ui, string name) where T : Component => GetWidget<T>(ui.Alive()?.gameObject, name);

    /// <summary>The component on a direct child, or on the object at a path of direct children; on that object only.</summary>
    public static T GetSubObjectWidget<T>(this GameObject? ui, string name) where T : Component =>
        ui.Alive()?.Find(name)?.GetComponent<T>() ?? Elements.Missing<T>(ui, name);

    public static T GetSubObjectWidget<T>(this Component? ui, string name) where T : Component =>
        GetSubObjectWidget<T>(ui.Alive()?.gameObject, name);

    public static int GetAllComponentCount(this GameObject ui) => ui.GetComponentsInChildren<Component>().Count;

    public static GameObject? MutualActivate(GameObject parent, string child_name) => UIMgr.MutualActivate(parent, child_name);

    public static T XClamp<T>(T val, T min, T max) where T : IComparable<T> =>
        val.CompareTo(min) < 0 ? min : val.CompareTo(max) <= 0 ? val : max;

    /// <summary>
    /// Sets what a tap on an object does, in place of what was set before; null takes it away. <paramref name="sound"/> names
    /// the click's sound: empty for the usual one, "NULL" for none.
    /// </summary>
    public static void SetListener(this GameObject? go, Action<GameObject>? cb, string? sound = "") =>
        Listen(go, listener => (listener.Rest, listener.Click) = (null, cb is null ? null : clicked => GlobalManager.Guard(() =>
        {
            // Tabs ask which button was tapped. After an error the answer stays until the next tap.
            Button.Current = clicked.GetComponent<Button>();
            if (sound != "NULL")
                UIMgr.instance.PlaySound(SoundPath(sound));
            cb(clicked);
            Button.Current = null;
        })));

    public static void SetListener(this Component? btn, Action<GameObject>? cb, string? sound = "") =>
        btn.Alive()?.gameObject.SetListener(cb, sound);

    /// <summary>
    /// Lets an object explain itself, by one of the openers of <see cref="UITip"/>: to a click, and to a mouse that rests on it.
    /// </summary>
    public static void SetTip(this GameObject? go, Action show)
    {
        go.SetListener(_ => show());
        Listen(go, listener => listener.Rest = (_, rests) => GlobalManager.Guard(() =>
        {
            if (!rests)
                UITip.Close();
            // The guide's arrow goes when a screen opens.
            else if (!GuideManager.IsGuiding && ArrowManager.GetNameArrowShow() is null)
                show();
        }));
    }

    public static void SetTip(this Component? element, Action show) => element.Alive()?.gameObject.SetTip(show);

    /// <summary>Lets a control open something. While there is nothing to open, the control is hidden.</summary>
    public static void LeadTo(this Component? control, Action? open) => control.Alive()?.gameObject.LeadTo(open);

    public static void LeadTo(this GameObject? control, Action? open)
    {
        control?.SetActive(open is not null);
        control.SetListener(_ => open?.Invoke());
    }

    /// <summary>Sets what happens when a finger comes down on an object (true) and leaves it (false).</summary>
    public static void SetPressListener(this GameObject? go, Action<GameObject, bool>? cb) =>
        Listen(go, listener => listener.Press = cb is null ? null : (pressed, down) => GlobalManager.Guard(() =>
        {
            UIMgr.instance.PlaySound(PressSound);
            cb(pressed, down);
        }));

    public static void SetHoverListener(this GameObject? go, Action<GameObject, bool>? cb) =>
        Listen(go, listener => listener.Hover = cb is null ? null : (hovered, over) => GlobalManager.Guard(() => cb(hovered, over)));

    public static void SetDoubleClikListener(this GameObject? go, Action<GameObject>? cb) => // sic
        Listen(go, listener => listener.DoubleClick = cb is null ? null : clicked => GlobalManager.Guard(() => cb(clicked)));

    public static void ClearListener(this GameObject? go) => Listen(go, static listener => (listener.Rest, listener.Click) = (null, null));

    public static void ClearPressListener(this GameObject? go) => Listen(go, static listener => listener.Press = null);

    /// <summary>Empties the button's own list of actions; what was set as its listener stays.</summary>
    public static void ClearListener(this Button? btn) => btn?.OnClicked.Clear();

    static string SoundPath(string? name) =>
        string.IsNullOrEmpty(name) ? ClickSound : name.StartsWith("sound/", StringComparison.Ordinal) ? name : "sound/" + name;

    static void Listen(GameObject? go, Action<Listener> set)
    {
        if (go.IsAlive())
            set(Listener.Get(go));
    }
}
