namespace Crownmere;

/// <summary>A number that the player can also type, without a field to click first.</summary>
public interface ITypedAmount
{
    /// <summary>Keeps itself within its bounds.</summary>
    int Typed { get; set; }
}

/// <remarks>
/// What the keyboard does on every screen: Enter presses the main button, digits and Backspace go to the keypad or the amount
/// that shows, and the keys that move a page scroll the list under the mouse.
/// </remarks>
public sealed partial class UIMgr
{
    /// <summary>Seconds after which a digit begins a new number.</summary>
    const float TypingPause = 2;

    const int MostTyped = 100_000_000;

    /// <summary>What a button's colour says: go on, or else pay. No other one is pressed by Enter.</summary>
    static readonly string[] s_mainFaces = ["button_teal", "button_amber"];

    Component? m_typedInto;
    double m_typedAt;

    /// <summary>What was typed so far, and what the amount made of it: where 1 is the least, it shows until more is typed.</summary>
    int m_typed, m_taken;

    void OnDeskKey(Key key)
    {
        UITip.CloseHint();
        var field = Touches.Selected?.GetComponent<TextInput>();
        if (key == Key.Enter && field is null or { IsMultiline: false, OnSubmit.Count: 0 })
            Confirm();
        else if (field is not null)
            return;
        else if (key == Key.Backspace)
            Type(null);
        else if (key is Key.Up or Key.Down or Key.Left or Key.Right or Key.PageUp or Key.PageDown or Key.Home or Key.End)
            ScrollUnderMouse(key);
    }

    void OnTyped(string text)
    {
        foreach (var letter in text.Where(char.IsAsciiDigit))
            Type(letter - '0');
    }

    /// <summary>
    /// Presses the one button of the foremost screen that goes on. Where several do, the player has to choose, as he does over his city.
    /// A key that is only held presses nothing.
    /// </summary>
    void Confirm()
    {
        if (!Keys.WentDown(Key.Enter) || Foremost() is not { Name: not "UIMainUI" } screen)
            return;
        // The plus and minus of a number have the same colour, but no words: they only prepare what Enter shall do.
        var buttons = InReach<Button>(screen).Where(static button => button.IsEnabled && HasWords(button))
            .ToLookup(static button => button.NormalSprite);
        if (s_mainFaces.Select(face => buttons[face].ToList()).FirstOrDefault(static found => found.Count > 0) is [var main])
            Touches.ClickByKey(main.gameObject);

        static bool HasWords(Button button) =>
            button.gameObject.GetComponentsInChildren<Label>().Any(static label => label.Text != "");
    }

    /// <param name="digit">None takes the last one away.</param>
    void Type(int? digit)
    {
        if (Foremost() is not { } screen)
            return;
        var key = digit is null ? "clearBtn" : $"{digit}Btn";
        if (InReach<Button>(screen).FirstOrDefault(button => button.gameObject.Name == key) is { } pad)
            Touches.Click(pad.gameObject);
        else if (Nearest(screen.GetComponentsInChildren<Component>().Where(static part => part is ITypedAmount)) is { } amount)
            Type(amount, digit);
    }

    void Type(Component amount, int? digit)
    {
        var box = (ITypedAmount)amount;
        if (m_typedInto != amount || Time.RealNow >= m_typedAt + TypingPause || m_taken != box.Typed)
            m_typed = digit is null ? box.Typed : 0;
        box.Typed = m_typed = digit is null ? m_typed / 10 : Math.Min(m_typed, MostTyped) * 10 + digit.Value;
        m_taken = box.Typed;
        m_typed = Math.Min(m_typed, m_taken);
        (m_typedInto, m_typedAt) = (amount, Time.RealNow);
    }

    void ScrollUnderMouse(Key key)
    {
        var isSideways = key is Key.Left or Key.Right;
        if (Foremost() is { } screen && Nearest(screen.GetComponentsInChildren<ScrollView>()
                .Where(view => view.CanScroll && view.CanMoveHorizontally == isSideways)) is ScrollView list)
            list.ScrollBy(key);
    }

    /// <summary>The foremost screen with anything to click. Notices and tips have nothing.</summary>
    GameObject? Foremost() => m_uiMap.Values.Where(static ui => ui is { Destroyed: false, Active: true })
        .OrderByDescending(static ui => ui.GetComponent<XUI>()?.depth ?? 0).FirstOrDefault(static ui => InReach<Button>(ui).Any());

    /// <summary>Elements that a click would hit now.</summary>
    static IEnumerable<T> InReach<T>(GameObject screen) where T : Component =>
        screen.GetComponentsInChildren<T>().Where(static part => part.gameObject.GetComponent<Widget>() is { } widget
            && Touches.Under(Desktop.ToWindow(widget.WorldCenter))?.IsInside(part.gameObject) == true);

    /// <summary>The one that the player most likely means.</summary>
    static Component? Nearest(IEnumerable<Component> parts) =>
        parts.MinBy(static part => Vector3.DistanceSquared(part.gameObject.Position, Touches.Current.World));
}
