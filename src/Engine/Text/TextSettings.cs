namespace Crownmere.Engine;

/// <summary>Serif speaks names, titles and buttons; sans speaks numbers and sentences. Both are bold.</summary>
public enum Voice { Serif, Sans }

public enum TextEffect { None, Shadow, Outline, Outline8 }

/// <summary>What happens to a text that is larger than its room.</summary>
public enum Overflow
{
    /// <summary>Wraps, then shrinks in whole units down to a readable size, then ends in "…".</summary>
    ShrinkContent,

    /// <summary>Keeps its size and ends in "…" where the room ends.</summary>
    ClampContent,

    /// <summary>Takes the room that it needs; wraps only at a given width.</summary>
    ResizeFreely,

    /// <summary>Wraps in the width and grows downwards.</summary>
    ResizeHeight,
}

/// <summary>A text and all that its look depends on. Equal settings share one shaped text and one baked picture.</summary>
public readonly record struct TextSettings(string Text, Voice Voice, float Size, SKColor Color)
{
    /// <summary>Width of the ink around the letters, 0 for none. Light text always has one, dark text never.</summary>
    public float Outline { get; init; }

    public SKColor OutlineColor { get; init; } = Palette.Ink.Fade(.92f);

    public TextEffect Effect { get; init; }

    /// <summary>How far the shadow falls, or how wide the outline of the effect is.</summary>
    public float EffectX { get; init; }

    public float EffectY { get; init; }

    /// <summary>0 = left, 0.5 = centre, 1 = right: how the lines stand to each other.</summary>
    public float Align { get; init; }

    /// <summary>The room that the text has; 0 = as much as it wants.</summary>
    public float Width { get; init; }

    public float Height { get; init; }

    /// <summary>0 = any number.</summary>
    public int MaxLines { get; init; }

    public Overflow Overflow { get; init; }

    /// <summary>Off for what players type, where brackets mean brackets.</summary>
    public bool Markup { get; init; } = true;
}
