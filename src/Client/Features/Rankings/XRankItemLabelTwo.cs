/*
 * Adds two value texts to the row that XRankItemBase fills.
 */
namespace Crownmere;

/// <summary>A row of a ranking with two values.</summary>
public sealed class XRankItemLabelTwo : XRankItemBase
{
    public void SetItem(JsonTree info, XRankItemProgress.IconType type, int myRank, string val1, string val2)
    {
        // The inherited overload shows the row in place of a tip and colours only the name, so
        // both values get their colours below, if switchFontColor is set.
        SetItem(info, type, myRank);
        var (first, second) = (gameObject.GetWidget<Label>("labValue"), gameObject.GetWidget<Label>("labValue2"));
        first.SetText(val1);
        second.SetText(val2);
        if (switchFontColor)
            (first.Color, second.Color) = (ColorConst.GetRankColor(info.GetInt("rank")), ColorConst.GetRankColor2(info.GetInt("rank")));
    }
}
