/*
 * Gives tabs their chosen or normal look, with each kind of change behind its own switch. Choose
 * calls Dress for each tab it walks, then shares out the widths if adjustTabWidth is set, and
 * colours the labels last. Labels are left out of Dress because their colour depends on
 * currentTab, which is settled only once that walk is over.
 */
namespace Crownmere;

/// <remarks>What sets the chosen tab apart. Each layout switches on what it needs.</remarks>
public sealed partial class UIToggleEx
{
    /// <summary>The shown tabs share the width of the bar, within the limits; without a highest width there are none.</summary>
    public bool adjustTabWidth;

    public int maxTabWidth, minTabWidth;

    /// <summary>The tabs have sub-objects "Pressed" and "Normal" of which one shows.</summary>
    public bool subSpriteObjectTab;

    public bool switchTabLabelColor;

    public Color normalLabelColor, pressedLabelColor;

    public bool switchNormalEffect, switchPressedEffect;

    public TextEffect normalEffect, pressedEffect;

    public float normalEffectSize = 1, pressedEffectSize = 1;

    public Color normalEffectColor = Color.Black, pressedEffectColor = Color.Black;

    public bool switchOffsetY;

    public float normalOffsetY, pressedOffsetY;

    public bool switchSize;

    public Vector2 normalSize, pressedSize;

    /// <summary>Divides the width of this object among the shown tabs.</summary>
    public void AdjustTabWidth()
    {
        var grid = gameObject.FindComponent<UIGridEx>();
        var count = Shown.Count();
        // Padding lies only between tabs: a bar of 620 with padding 10 and three tabs gives (620 -
        // 20) / 3 = 200.
        var width = count == 0 ? 0 : ((GetComponent<Widget>()?.Width ?? 0) - (grid?.x_padding ?? 0) * (count - 1)) / count;
        // The lower limit is applied last, so it wins where the two conflict, and the tabs may
        // then be wider together than the bar.
        if (maxTabWidth > 0)
            width = Math.Max(Math.Min(maxTabWidth, width), minTabWidth);
        // Hidden tabs get the width too, though they weren't counted.
        foreach (var tab in Buttons)
        {
            if (tab.gameObject.GetComponentInChildren<Widget>(inactiveToo: true) is { } widget)
                widget.Width = width;
        }
        grid?.Reposition();
    }

    void Dress(Button tab, bool chosen)
    {
        var at = tab.gameObject;
        tab.toggleTarget?.SetActive(chosen);
        Show(tab, chosen ? ButtonState.Pressed : ButtonState.Normal);
        // A disabled tab that isn't chosen keeps its sub-objects as they are; a chosen one
        // switches them even when disabled.
        if (subSpriteObjectTab && (chosen || tab.IsEnabled))
        {
            at.Find("Pressed")?.SetActive(chosen);
            at.Find("Normal")?.SetActive(!chosen);
        }
        if (switchOffsetY)
            at.LocalPosition = at.LocalPosition with { Y = chosen ? pressedOffsetY : normalOffsetY };
        if (switchSize && at.GetComponent<Widget>() is { } widget)
        {
            // Fractions are cut off, so 80.9 becomes 80.
            var size = chosen ? pressedSize : normalSize;
            (widget.Width, widget.Height) = ((int)size.X, (int)size.Y);
        }
    }

    void UpdateLabelColor()
    {
        if (!switchTabLabelColor || !currentTab.IsAlive())
            return;
        foreach (var tab in Buttons)
        {
            if (tab.gameObject.GetComponentInChildren<Label>(inactiveToo: true) is not { } label)
                continue;
            if (tab == currentTab)
                Write(label, pressedLabelColor, switchPressedEffect, pressedEffect, pressedEffectSize, pressedEffectColor);
            else
                Write(label, normalLabelColor, switchNormalEffect, normalEffect, normalEffectSize, normalEffectColor);
        }
    }

    static void Write(Label label, Color color, bool switchEffect, TextEffect effect, float size, Color effectColor)
    {
        // With the switch off the style stays as it was last written, and only the colour changes.
        if (switchEffect)
            label.Style = label.Style with
            {
                Outline = 0,
                Effect = effect,
                EffectX = size,
                EffectY = size,
                OutlineColor = effectColor.ToSkia(),
            };
        label.Color = color;
    }
}
