namespace Crownmere;

/// <summary>The small button that copies a text which the player has pressed for a while.</summary>
public sealed class UICopyContent : XUI
{
    const int Below = 70;

    UIEventCallback? m_callback;

    /// <param name="x">Where, if there is no element.</param>
    /// <param name="y">Where, if there is no element.</param>
    /// <param name="callback">Copies the text.</param>
    /// <param name="pos_object">The element with the text.</param>
    public static void Show(float x, float y, UIEventCallback callback, Widget? pos_object) =>
        UIMgr.instance.ShowUI("CopyContentUI", JsonTree.Create("x", x, "y", y, "callback", callback, "pos_object", pos_object));

    public override void OnStart()
    {
        xSubObject("background").SetListener(_ => CloseUI(), "NULL");
        xButton("btnCopy").SetListener(_ =>
        {
            m_callback?.Invoke(JsonTree.Empty);
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        m_callback = e.ps["callback"] as UIEventCallback;
        var box = xSubObject("ContaineBtnCopy"); // sic
        if (e.ps["pos_object"] is Widget text && text.IsAlive())
        {
            var (left, bottom, right, _) = text.Sides;
            box.Position = text.gameObject.ToWorld(new((left + right) / 2, bottom, 0));
            box.LocalPosition -= new Vector3(0, Below / 2f, 0);
        }
        else
        {
            box.LocalPosition = new(e.ps.GetFloat("x"), e.ps.GetFloat("y") - Below, box.LocalPosition.Z);
        }
    }

    public override void OnClose(XEvent e) => m_callback = null;
}
