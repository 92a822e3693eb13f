/*
 * Draws a text field from its value, caret and mark. Show sets the label's text, then lays bars
 * over it for the caret and the selection, while Blink only switches the caret on and off. A
 * single line too long for the label shows as a slice that begins at m_first, so indices shift by
 * m_first between value and label. PartInSight settles m_first, and so has to run before the bars
 * are placed.
 */
namespace Crownmere.Engine;

/// <remarks>What a field shows: the part of the text round the caret, the caret and the chosen letters.</remarks>
public partial class TextInput
{
    const float BlinkSeconds = 0.5f, CaretWidth = 2;
    const string Focused = "_focus";

    readonly List<Sprite> m_selection = [];
    Sprite? m_caretBar;
    double m_touched;

    /// <summary>The first letter in sight: a line longer than the field moves along with the caret.</summary>
    int m_first;

    void Blink()
    {
        // Show resets m_touched, so the caret is lit for the first half second after it and dark
        // for the next.
        if (m_caretBar.IsAlive())
            m_caretBar.Enabled = IsSelected && (int)((Time.RealNow - m_touched) / BlinkSeconds) % 2 == 0;
    }

    void Show()
    {
        m_touched = Time.RealNow;
        if (!Label.IsAlive()) return;
        ShowFocus();
        var isHint = m_value.Length == 0 && !IsSelected;
        Label.Style = Label.Style with { Markup = false };
        Label.Text = isHint ? Layouts.Translate(Placeholder) : PartInSight();
        Label.Alpha = isHint ? .55f : 1;
        ShowCaretLine();
        m_caretBar ??= Bar("caret", 1);
        m_caretBar.Enabled = IsSelected;
        if (!IsSelected)
        {
            m_selection.ForEach(static bar => bar.Enabled = false);
            return;
        }
        Put(m_caretBar, Label.Block.Caret(m_caret - m_first));
        var (from, to) = Selection;
        SKRect[] chosen = [.. Label.Block.Cover(from - m_first, to - m_first)];
        while (m_selection.Count < chosen.Length) m_selection.Add(Bar("selection", -1));
        for (var i = 0; i < m_selection.Count; i++)
        {
            m_selection[i].Enabled = i < chosen.Length;
            if (i < chosen.Length) Put(m_selection[i], chosen[i]);
        }
    }

    void ShowCaretLine()
    {
        if (!View.IsAlive()) return;
        var (line, y) = (Label!.Block.Caret(m_caret), Label.Corner().Y);
        View.Reveal(Height(y - line.Bottom), Height(y - line.Top));

        float Height(float at) => View.gameObject.ToLocal(Label.gameObject.ToWorld(new(0, at, 0))).Y;
    }

    void ShowFocus()
    {
        if (gameObject.GetComponent<Sprite>() is not { } field) return;
        // The ending comes off first, so that a second call while selected doesn't add it twice.
        var plain = field.SpriteName.EndsWith(Focused, StringComparison.Ordinal) ? field.SpriteName[..^Focused.Length] : field.SpriteName;
        field.SpriteName = IsSelected && SpriteBook.Has(plain + Focused) ? plain + Focused : plain;
    }

    string PartInSight()
    {
        // One dot for each char of the value keeps the indices the same in both.
        var text = IsPassword ? new('●', m_value.Length) : m_value;
        m_first = Math.Min(m_first, m_caret);
        if (IsMultiline || text.Length == 0 || Label!.Overflow is Overflow.ResizeFreely or Overflow.ResizeHeight) return text;
        // The whole line is measured unwrapped. The start moves back while the rest still fits,
        // then forward until the caret fits, and last the end is cut. With room for 10 equal
        // letters, 30 letters in all, the caret at 25 and m_first at 0, letters 15 to 24 show.
        var line = TextBlock.Shape(Label.Style with { Text = text, Overflow = Overflow.ResizeFreely });
        var room = Label.Width - CaretWidth;
        while (m_first > 0 && Width(Step(m_first, -1), text.Length) <= room) m_first = Step(m_first, -1);
        while (Width(m_first, m_caret) > room) m_first = Step(m_first, 1);
        var last = text.Length;
        while (last > m_caret && Width(m_first, last) > room) last = Step(last, -1);
        return text[m_first..last];

        float Width(int from, int to) => MathF.Abs(line.CaretX(to) - line.CaretX(from));
    }

    int IndexUnderFinger()
    {
        if (!Label.IsAlive() || m_value.Length == 0) return 0;
        var point = Label.gameObject.ToLocal(Touches.Current.World);
        var (x, y) = Label.Corner();
        return Math.Clamp(m_first + Label.Block.IndexAt(point.X - x, y - point.Y), 0, m_value.Length);
    }

    /// <summary>Where the line with the caret begins and ends.</summary>
    (int First, int Last) Line => IsMultiline && Label.IsAlive() ? Label.Block.LineAround(m_caret) : (0, m_value.Length);

    int IndexBelow(int lines) =>
        IsMultiline && Label.IsAlive() ? Math.Clamp(Label.Block.IndexBelow(m_caret, lines), 0, m_value.Length) : m_caret;

    /// <summary>Lays a bar over a box of the text.</summary>
    void Put(Widget bar, SKRect box)
    {
        var (x, y) = Label!.Corner();
        // Boxes count downward from the label's corner and widgets upward, so the lower edge is y
        // less Bottom. A box without width still gets CaretWidth, or it wouldn't be seen.
        bar.SetRect(x + box.Left, y - box.Bottom, Math.Max(box.Width, CaretWidth), box.Height);
    }

    Sprite Bar(string name, int depth)
    {
        // As a child of the label the bar shares its coordinates, which Put relies on.
        var bar = new GameObject(name, Label!.gameObject) { Layer = gameObject.Layer }.AddComponent<Sprite>();
        bar.SpriteName = "white";
        bar.Depth = Label.Depth + depth;
        bar.Color = ((Color)Palette.Teal).Fade(depth > 0 ? 1 : .5f);
        return bar;
    }
}
