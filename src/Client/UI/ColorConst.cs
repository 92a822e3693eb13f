namespace Crownmere;

/// <summary>
/// Colour tags named by their looks: one to open a colour, <see cref="SplitStr"/> to end it, or a format for the whole. Texts in which a
/// colour means something take theirs from <see cref="Tints"/>.
/// </summary>
public static class ColorConst
{
    public const string SplitStr = "[-]";

    public const string GoldColor = "B19201", OrangeColor = "B55006", WhiteColor = "FFE5C4", GreenColor = "09AC01", RedColor = "BB0303",
        BlueColor = "01A6C9", GrayColor = "919191", LilacColor = "D2A1E5";

    public const string Gold = $"[{GoldColor}]", Orange = $"[{OrangeColor}]", White = $"[{WhiteColor}]", Green = $"[{GreenColor}]",
        Red = $"[{RedColor}]", Blue = $"[{BlueColor}]", Gray = $"[{GrayColor}]", Lilac = $"[{LilacColor}]", Yellow = "[E5B702]";

    public const string GoldFormat = Gold + "{0}[-]", OrangeFormat = Orange + "{0}[-]", WhiteFormat = White + "{0}[-]",
        GreenFormat = Green + "{0}[-]", RedFormat = Red + "{0}[-]", BlueFormat = Blue + "{0}[-]", GrayFormat = Gray + "{0}[-]",
        LilacFormat = Lilac + "{0}[-]";

    /// <summary>The colours of the first places in rankings.</summary>
    public static readonly List<string> rankColors = [.. Enumerable.Repeat(WhiteColor, 5)], rankColors2 = [.. rankColors];

    public static Color BBCodeToColor(string strColor) => XColorTable.BBCodeToColor(strColor);

    public static string GetRankColorString(int index) => At(rankColors, index);

    public static string GetRankColor2String(int index) => At(rankColors2, index);

    public static Color GetRankColor(int index) => BBCodeToColor(GetRankColorString(index));

    public static Color GetRankColor2(int index) => BBCodeToColor(GetRankColor2String(index));

    static string At(List<string> colors, int index) => colors.Count == 0 ? "FFFFFF" : colors[Math.Clamp(index, 0, colors.Count - 1)];
}
