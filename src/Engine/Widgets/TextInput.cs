using System.Globalization;
using System.Text;

namespace Crownmere.Engine;

/// <summary>A field to type in, with caret, selection, clipboard and a limit.</summary>
public partial class TextInput : Component, ITouched
{
    /// <summary>Signs that no field takes, since not everybody could read them.</summary>
    public static Predicate<Rune> IsUnreadable { get; set; } = static _ => false;

    /// <summary>With each picture, "{e7}", as one character.</summary>
    string m_value = "";

    int m_caret, m_mark;

    public Label? Label { get; set; }

    /// <summary>The view on which a long text stands, behind the field. It moves along with the caret.</summary>
    public ScrollView? View { get; set; }

    /// <summary>Shown while the field is empty.</summary>
    public string Placeholder { get; set; } = "";

    /// <summary>The most characters; 0 for any number.</summary>
    public int CharacterLimit { get; set; }

    public bool IsPassword { get; set; }

    public bool IsMultiline { get; set; }

    /// <summary>Only digits get in.</summary>
    public bool IsNumber { get; set; }

    public bool IsLocked { get; set; }

    public List<Action> OnChange { get; } = [];

    public List<Action> OnSubmit { get; } = [];

    public bool IsSelected => Touches.Selected == gameObject;

    /// <summary>Whatever is written next is something new.</summary>
    public bool IsQuick => true;

    public string Value
    {
        get => Markup.Unpack(m_value);
        set
        {
            value = Fit("", Markup.Pack(value ?? ""), "");
            if (!Change(ref m_value, value)) return;
            m_caret = m_mark = Math.Min(m_caret, value.Length);
            if (!IsSelected) m_caret = m_mark = value.Length;
            Show();
            foreach (var action in OnChange.ToArray()) action();
        }
    }

    (int From, int To) Selection => (Math.Min(m_caret, m_mark), Math.Max(m_caret, m_mark));

    protected internal override void Start() => Show();

    protected internal override void Update() => Blink();

    protected internal override void OnDisable()
    {
        if (!IsSelected) return;
        Touches.Selected = null;
        // Switched off, it doesn't hear of this.
        Show();
    }

    /// <summary>Lets the player type without a click first. What the field holds is marked, so that it gives way.</summary>
    public void Select()
    {
        if (IsLocked) return;
        Touches.Selected = gameObject;
        OnKey(Key.SelectAll);
    }

    public void OnPress(bool down)
    {
        if (!down || IsLocked) return;
        Touches.Selected = gameObject;
        m_caret = m_mark = IndexUnderFinger();
        Show();
    }

    public void OnDrag(Vector2 delta)
    {
        if (!IsSelected) return;
        m_caret = IndexUnderFinger();
        Show();
    }

    public void OnWheel(float delta) => View?.Scroll(delta);

    /// <summary>Marks the word under the finger.</summary>
    public void OnDoubleClick()
    {
        if (IsLocked) return;
        var (from, to) = (m_caret, m_caret);
        while (from > 0 && IsInWord(from - 1)) from--;
        while (to < m_value.Length && IsInWord(to)) to++;
        (m_mark, m_caret) = (from, to);
        Show();
    }

    public void OnSelect(bool selected) => Show();

    public void OnText(string text)
    {
        if (!IsLocked) Insert(text);
    }

    public void OnKey(Key key)
    {
        if (IsLocked) return;
        var (from, to) = Selection;
        switch (key)
        {
            case Key.Left or Key.Right or Key.Up or Key.Down or Key.Home or Key.End or Key.WordLeft or Key.WordRight:
                m_caret = key switch
                {
                    Key.Up => IndexBelow(-1),
                    Key.Down => IndexBelow(1),
                    Key.Home => Line.First,
                    Key.End => Line.Last,
                    Key.Left => Step(m_caret, -1),
                    Key.Right => Step(m_caret, 1),
                    _ => StepWord(key == Key.WordLeft ? -1 : 1),
                };
                if (!Keys.IsDown(Key.Shift)) m_mark = m_caret;
                Show();
                break;
            case Key.Backspace or Key.Delete:
                if (from == to) m_mark = Step(m_caret, key == Key.Backspace ? -1 : 1);
                Insert("");
                break;
            case Key.WordBackspace or Key.WordDelete:
                if (from == to) m_mark = StepWord(key == Key.WordBackspace ? -1 : 1);
                Insert("");
                break;
            case Key.SelectAll:
                (m_mark, m_caret) = (0, m_value.Length);
                Show();
                break;
            case Key.Copy or Key.Cut when from < to && !IsPassword:
                Keys.WriteClipboard(Markup.Unpack(m_value[from..to]));
                if (key == Key.Cut) Insert("");
                break;
            case Key.Paste:
                Insert(Keys.ReadClipboard());
                break;
            case Key.Enter when IsMultiline:
                Insert("\n");
                break;
            // One that is only held says nothing new.
            case Key.Enter when Keys.WentDown(key):
                Touches.ActByKey(gameObject, Submit);
                break;
        }
    }

    void Submit()
    {
        Touches.Selected = null;
        foreach (var action in OnSubmit.ToArray()) action();
    }

    void Insert(string text)
    {
        text = string.Concat(text.EnumerateRunes().Where(sign => sign.Value == '\n' ? IsMultiline
            : !Rune.IsControl(sign) && !IsUnreadable(sign) && (!IsNumber || sign.IsAscii && Rune.IsDigit(sign))));
        // Nobody means 05000, or 50000 when he has clicked before the nought.
        var (from, to) = IsNumber && m_value == "0" && text != "" ? (0, 1) : Selection;
        text = Fit(m_value[..from], Markup.Pack(text), m_value[to..]);
        var value = m_value[..from] + text + m_value[to..];
        m_caret = m_mark = from + text.Length;
        if (value == m_value) Show();
        else
        {
            m_value = value;
            Show();
            foreach (var action in OnChange.ToArray()) action();
        }
    }

    /// <summary>As much of a text as the field has room for between two others.</summary>
    string Fit(string before, string text, string after)
    {
        if (CharacterLimit == 0) return text;
        var room = Math.Max(0, CharacterLimit - Markup.Unpack(before + after).Length);
        if (text.Length > room) text = text[..room];
        while (Markup.Unpack(text).Length > room || text.Length > 0 && char.IsHighSurrogate(text[^1])) text = text[..^1];
        return text;
    }

    /// <summary>The next place for the caret. What is seen as one sign counts as one, whatever it is made of.</summary>
    int Step(int from, int by)
    {
        var signs = StringInfo.ParseCombiningCharacters(m_value);
        return by < 0 ? signs.LastOrDefault(start => start < from) : signs.FirstOrDefault(start => start > from, m_value.Length);
    }

    /// <summary>Where the word before the caret begins, or the one behind it ends. The end of a line is a step of its own.</summary>
    int StepWord(int by)
    {
        var behind = by < 0 ? 1 : 0;
        var (first, next) = (m_caret - behind, m_caret - behind);
        foreach (var isWord in (ReadOnlySpan<bool>)[false, true])
            while (next >= 0 && next < m_value.Length && m_value[next] != '\n' && IsInWord(next) == isWord) next += by;
        return Math.Clamp((next == first ? next + by : next) + behind, 0, m_value.Length);
    }

    /// <summary>Nobody shall learn where the words of a password end.</summary>
    bool IsInWord(int at) => IsPassword || char.IsLetterOrDigit(m_value[at]) || char.IsSurrogate(m_value[at]) || IsApostrophe(at)
        || char.GetUnicodeCategory(m_value[at]) is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark;

    /// <summary>As in "don't", and not as around a quotation.</summary>
    bool IsApostrophe(int at) => (m_value[at] is '\'' or '\u2019') && at > 0 && at + 1 < m_value.Length
        && char.IsLetter(m_value[at - 1]) && char.IsLetter(m_value[at + 1]);
}
