namespace Crownmere;

/// <summary>The captives in another lord's castle, and what each of them is worth to whoever frees him.</summary>
public sealed class UIJailList : XUI
{
    public UIJailList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="jails">Each with his name "k" and the reward "v".</param>
    public static void Show(List<JsonTree> jails)
    {
        var captives = new JsonTree();
        captives.SetSubJsonTreeList("jails", jails);
        UIMgr.instance.ShowUI("JailListUI", captives);
    }

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("rows").Fill(e.ps.GetSubJsonTreeList("jails"), static (row, captive) =>
        {
            row.GetWidget<Label>("name").SetText(Markup.Escape(captive.GetString("k")));
            row.GetWidget<Label>("money").SetText(XUtil.ToFormatString(captive.GetInt64("v"), 1));
        });
    }
}
