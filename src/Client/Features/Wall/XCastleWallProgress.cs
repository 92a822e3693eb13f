namespace Crownmere;

/// <summary>A gauge of the city's defence: how much there is of what fits.</summary>
public sealed class XCastleWallProgress : XUIBehaviour
{
    public void SetInfo(int curNum, int maxNum, float value, string name)
    {
        gameObject.GetWidget<Label>("name").SetTextKey(name);
        gameObject.GetWidget<Slider>("progress").Value = value;
        gameObject.GetWidget<Label>("num").SetText(XUtil.OutOf(curNum, maxNum));
    }
}
