namespace Crownmere.Engine;

/// <summary>Shows text. Its size is right as soon as the text is set.</summary>
public class Label : Widget
{
    string m_text = "";
    TextSettings m_settings = new("", Voice.Sans, 14.5f, SKColors.White);
    Color m_ink = Color.White;
    TextBlock? m_block;
    TextPicture? m_picture;
    float? m_align;

    public string Text
    {
        get => m_text;
        set
        {
            value ??= "";
            if (Change(ref m_text, value)) OnTextChanged();
        }
    }

    /// <summary>Typeface, size, colour and outline; the text and the room for it are the label's own.</summary>
    public TextSettings Style
    {
        get => m_settings;
        set
        {
            if (!Change(ref m_settings, value)) return;
            Color = ((Color)value.Color) with { A = Color.A };
            OnTextChanged();
        }
    }

    public float FontSize
    {
        get => m_settings.Size;
        set => Style = m_settings with { Size = value };
    }

    public Overflow Overflow
    {
        get => m_settings.Overflow;
        set => Style = m_settings with { Overflow = value };
    }

    /// <summary>The widest that a freely growing label may become; 0 for any width.</summary>
    public int OverflowWidth
    {
        get;
        set { if (Change(ref field, value)) OnTextChanged(); }
    }

    public int MaxLines
    {
        get => m_settings.MaxLines;
        set => Style = m_settings with { MaxLines = value };
    }

    public TextEffect Effect
    {
        get => m_settings.Effect;
        set => Style = m_settings with { Effect = value };
    }

    /// <summary>0 is left, a half the middle, 1 right. Follows the pivot until it is set.</summary>
    public float Align
    {
        get => m_align ?? Pivot.Offset().X;
        set
        {
            m_align = value;
            OnTextChanged();
        }
    }

    public override int Width
    {
        get => Grows ? (int)MathF.Ceiling(Block.Width) : base.Width;
        set
        {
            if (base.Width == value) return;
            base.Width = value;
            OnTextChanged();
        }
    }

    public override int Height
    {
        get => Grows || Overflow == Overflow.ResizeHeight ? Math.Max(2, (int)MathF.Ceiling(Block.Height)) : base.Height;
        set
        {
            if (base.Height == value) return;
            base.Height = value;
            OnTextChanged();
        }
    }

    /// <summary>The text as it was measured and broken into lines.</summary>
    public TextBlock Block => m_block ??= TextBlock.Shape(Settings);

    bool Grows => Overflow == Overflow.ResizeFreely;

    TextSettings Settings => m_settings with
    {
        Text = m_text,
        Align = Align,
        Color = m_ink.ToSkia(),
        Width = Grows ? OverflowWidth : base.Width,
        Height = Grows || Overflow == Overflow.ResizeHeight ? 0 : base.Height,
    };

    /// <summary>Light letters on a golden button. The name below a round one lies on what is behind it.</summary>
    bool IsOnBright
    {
        get
        {
            if (m_settings.Outline == 0 || gameObject.Parent?.GetComponentInParent<Sprite>() is not { IsBright: true } sprite) return false;
            var (left, bottom, right, top) = Sides;
            var middle = sprite.gameObject.ToLocal(gameObject.ToWorld(new((left + right) / 2, (bottom + top) / 2, 0)));
            var (_, lowest, _, highest) = sprite.Sides;
            return middle.Y > lowest && middle.Y < highest;
        }
    }

    // The colour is painted into the letters, so that their outline keeps its own.
    protected internal override Color Tint => Color.White;

    /// <summary>The address of the link under a world point, if there is one.</summary>
    public string? LinkAt(Vector3 world)
    {
        var point = gameObject.ToLocal(world);
        var (x, y) = Corner();
        return Block.LinkAt(point.X - x, y - point.Y);
    }

    /// <summary>The upper left corner of the text itself in the label's space.</summary>
    public (float X, float Y) Corner()
    {
        var (left, bottom, right, top) = Sides;
        return (left + (right - left - Block.Width) * Align, bottom + Block.Height + (top - bottom - Block.Height) * Pivot.Offset().Y);
    }

    public override void MakePixelPerfect()
    {
        if (Grows) return;
        var free = TextBlock.Shape(Settings with { Width = 0, Height = 0, Overflow = Overflow.ResizeFreely });
        base.Width = (int)MathF.Ceiling(free.Width);
        base.Height = (int)MathF.Ceiling(free.Height);
        OnTextChanged();
    }

    protected internal override void Fill(QuadMaker quads)
    {
        if (m_text.Length == 0) return;
        m_picture ??= new TextPicture(IsOnBright ? Settings with { Color = Palette.Ink, Outline = 0, Effect = TextEffect.None } : Settings);
        if (quads.Find(m_picture, true) is not { } region) return;
        var (x, y) = Corner();
        var size = m_picture.Size;
        quads.Add(region, x, y - size.Height, x + size.Width, y, size.Width);
    }

    /// <summary>What is behind the text has changed.</summary>
    internal void Repaint()
    {
        m_picture = null;
        MarkChanged();
    }

    protected override void OnColorChanged()
    {
        if (m_ink == (Color with { A = 1 })) return;
        m_ink = Color with { A = 1 };
        m_picture = null;
        m_block = null;
    }

    protected virtual void OnTextChanged()
    {
        m_block = null;
        m_picture = null;
        MarkChanged();
    }
}
