namespace Crownmere;

/// <summary>One line that explains a point of the screen.</summary>
public sealed class UIHoverTip : XUI
{
    public UIHoverTip() => m_clickThrough = true;

    /// <param name="pos">The point in the interface's world.</param>
    /// <param name="desc">Text key.</param>
    public static void Show(Vector2 pos, string desc) => UIMgr.instance.ShowUI("HoverTipUI", JsonTree.Create("pos", pos, "desc", desc));

    public static void Close() => UIMgr.instance.CloseUI("HoverTipUI");

    public override void OnShow(XEvent e)
    {
        MoveTo(e.ps["pos"] is Vector2 pos ? new(pos, 0) : default);
        xLabel("desc").SetTextKey(e.ps.GetString("desc"));
    }
}
