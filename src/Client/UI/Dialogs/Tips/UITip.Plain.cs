/*
 * Fills the bubbles for plain text, for a picture with a description and for a list of effects;
 * Show picks one by kind, then stacks and places the bubble. The first two read the whole request
 * in m_context, the third the subject passed to it. The row helpers serve other kinds too: Begin
 * empties the block, lines are added, and Layout ends the work before the bubble is measured.
 */
namespace Crownmere;

/// <remarks>Texts, with a picture, a countdown or a list of effects.</remarks>
public sealed partial class UITip
{
    /// <summary>The green of good news, light enough for a dark bubble.</summary>
    static readonly Color s_green = Palette.Leaf.Tone(0.4f);

    void ShowText(GameObject bubble, JsonTree subject)
    {
        // The text itself travels as "object", so it is read from the request and not from the
        // subject, which is taken as a tree.
        bubble.GetWidget<Label>("text").SetText(m_context.GetString("object"));
        var seconds = m_context.GetInt("remain_time");
        // Set both ways each time, since the same bubble serves texts with and without a time; 0
        // hides the row.
        bubble.GetElement("time").SetActive(seconds >= 1);
        if (seconds < 1)
            return;
        bubble.GetWidget<Label>("label_count_down_des").SetText(m_context.GetString("remian_time_des") + ":");
        var countdown = bubble.GetWidget<XCountdown>("count_down");
        countdown.SetLabelColor(s_green);
        countdown.StartCountdown(seconds, CloseUI, isResetLabelColor: false);
        bubble.GetElement("time").LayRow(Pivot.Left);
    }

    void ShowDescription(GameObject bubble, JsonTree subject)
    {
        bubble.GetWidget<Label>("name").SetText(m_context.GetString("name"));
        bubble.GetWidget<Label>("Label").SetText(m_context.GetString("desc"));
        bubble.GetWidget<Sprite>("Icon").SetSpriteName(m_context.GetString("iconName"));
    }

    void ShowEffect(GameObject bubble, JsonTree subject)
    {
        var rows = Begin(bubble);
        rows.AddHorizontal().SetCSSTag("fashion_tip/txt").AddText(subject.GetString("txt"));
        foreach (var (name, _) in subject.GetTree("effect"))
        {
            var row = rows.AddHorizontal();
            row.AddHorizontal().SetCSSTag("fashion_tip/prop_name").AddText(Tints.Strong + Localization.Get("buff_name_" + name));
            row.AddHorizontal().SetCSSTag("fashion_tip/prop_value")
                .AddText(Tints.Better + "+" + PropertyFormatMgr.FormatPropValue(name, subject.GetFloat($"effect.{name}")));
        }
        rows.Layout();
    }

    /// <summary>The bubble's block of rows, empty.</summary>
    static XLayout Begin(GameObject bubble)
    {
        var rows = bubble.GetWidget<XLayout>("xlayout");
        rows.Clear();
        rows.SetCSSTag("tip_desc").auto_adjust_size = true;
        return rows;
    }

    static void AddHeading(XLayout rows, string key)
    {
        // Only a heading that follows other rows gets a gap, so the block doesn't begin with an
        // empty row.
        if (rows.children.Count > 0)
            rows.AddEmptyRow(Gap);
        AddLine(rows, $"{Tints.Strong}{Localization.Get(key)}[-]");
    }

    static void AddLine(XLayout rows, string text, string style = "tip_desc") => rows.AddHorizontal().SetCSSTag(style).AddText(text);

    static string Cream(string text) => string.Format(ColorConst.WhiteFormat, text);
}
