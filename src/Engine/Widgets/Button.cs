namespace Crownmere.Engine;

public enum ButtonState { Normal, Hover, Pressed, Disabled }

/// <summary>
/// Makes a sprite react to the finger. Faces that aren't named are the normal one's with "_hover", "_pressed" and "_disabled".
/// </summary>
public class Button : Component, ITouched
{
    string m_normal = "", m_face = "";
    bool m_isEnabled = true;

    /// <summary>The button whose click is being handled.</summary>
    public static Button? Current { get; set; }

    /// <summary>What shows while nobody touches it. Whoever gives its sprite another picture, such as another castle, means this one.</summary>
    public string NormalSprite
    {
        get
        {
            if (Target is { } sprite && (m_normal == "" || sprite.SpriteName != m_face))
                m_normal = m_face = sprite.SpriteName;
            return m_normal;
        }
        set
        {
            (m_normal, m_face) = (value ?? "", Target?.SpriteName ?? "");
            Show();
        }
    }

    public string HoverSprite { get; set; } = "";

    public string PressedSprite { get; set; } = "";

    public string DisabledSprite { get; set; } = "";

    /// <summary>The sprite that changes; the one on this object unless set.</summary>
    public Sprite? Target
    {
        get => field.Alive() ?? gameObject.GetComponent<Sprite>();
        set;
    }

    public ButtonState State { get; private set; }

    /// <summary>A disabled button looks so and takes no touches.</summary>
    public bool IsEnabled
    {
        get => m_isEnabled;
        set
        {
            m_isEnabled = value;
            if (gameObject.GetComponent<Collider>() is { } collider) collider.Enabled = value;
            SetState(value ? ButtonState.Normal : ButtonState.Disabled, true);
        }
    }

    /// <inheritdoc/>
    public bool IsQuick { get; set; }

    /// <summary>
    /// What attacks or destroys must be seen first, and what costs diamonds or money, or uses goods up to make something better. All show
    /// it by their colour. Others say so. Whoever raises level after level wants each of them.
    /// </summary>
    public bool MustBeSeen
    {
        get => field || Replaces is not null || NormalSprite is "button_crimson" or "button_amber"
            || NormalSprite == "button_violet" && !IsQuick;
        set;
    }

    /// <summary>What a click draws anew: nobody throws away a draw that he hasn't seen yet.</summary>
    public GameObject? Replaces { get => field.Alive(); set; }

    string ITouched.Offer => !MustBeSeen || IsQuick ? "" : NormalSprite + string.Concat(gameObject.GetComponentsInChildren<Label>()
        .Concat<Widget>(Replaces?.GetComponentsInChildren<Widget>() ?? [])
        .Select(static part => part switch { Label label => label.Text, Sprite sprite => sprite.SpriteName, _ => "" }));

    /// <summary>The look follows the finger. Without this only forced changes of state count, so that code alone decides it.</summary>
    public bool autoRevertState { get; set; } = true;

    /// <summary>Shown while this button is the chosen tab.</summary>
    public GameObject? toggleTarget { get; set; }

    /// <summary>Called on a click, apart from the object's own listener.</summary>
    public List<Action> OnClicked { get; } = [];

    protected internal override void OnDisable() => SetState(m_isEnabled ? ButtonState.Normal : ButtonState.Disabled);

    public void SetState(ButtonState state, bool force = false)
    {
        if (!autoRevertState && !force) return;
        State = state;
        Show();
    }

    public void OnPress(bool down)
    {
        if (m_isEnabled) SetState(down ? ButtonState.Pressed : ButtonState.Normal);
    }

    public void OnHover(bool over)
    {
        if (m_isEnabled) SetState(over ? ButtonState.Hover : ButtonState.Normal);
    }

    public void OnDragStart() => OnHover(false);

    public void OnClick()
    {
        if (!m_isEnabled) return;
        Current = this;
        foreach (var action in OnClicked.ToArray()) action();
        Current = null;
    }

    void Show()
    {
        if (Target is not { } sprite || NormalSprite == "") return;
        m_face = sprite.SpriteName = State switch
        {
            ButtonState.Hover => Face(HoverSprite, "_hover"),
            ButtonState.Pressed => Face(PressedSprite, "_pressed"),
            ButtonState.Disabled => Face(DisabledSprite, "_disabled"),
            _ => NormalSprite,
        };
    }

    string Face(string named, string ending) =>
        named != "" ? named : SpriteBook.Has(NormalSprite + ending) ? NormalSprite + ending : NormalSprite;
}
