namespace Crownmere;

/// <summary>Asks a question and, with a check box, one thing more. Leaving it without an answer tells nobody.</summary>
public sealed class UIPromptComfirm : XUI // sic
{
    public const string btnNameOK = "btnOK", btnNameCancle = "btnCancle"; // sic

    /// <param name="message">Text key, like the next two.</param>
    /// <param name="cb">Gets "btnName" and "checkbox_value".</param>
    /// <param name="show_check_box">Travels along; the box always shows.</param>
    /// <param name="isTicked">How the box stands at first.</param>
    public static void Show(string message, string des_checkBox, string title, XUIEventCallback? cb, bool show_check_box = true,
        bool isTicked = false) => UIMgr.instance.ShowUI("PromptComfirm", JsonTree.Create("message", message,
            "des_checkBox", des_checkBox, "title", title, "cb", cb, "show_check_box", show_check_box, "is_ticked", isTicked));

    public UIPromptComfirm() => m_modal = MODAL_TYPE.MODAL;

    public override void OnStart()
    {
        foreach (var name in new[] { btnNameOK, btnNameCancle })
            xButton(name).SetListener(_ => Answer(name));
    }

    public override void OnShow(XEvent e)
    {
        xLabel("titleBG").SetTextKey(e.ps.GetString("title"));
        xLabel("Message").SetText(Localization.Get(e.ps.GetString("message")));
        xLabel("desc").SetText(Localization.Get(e.ps.GetString("des_checkBox")));
        xWidget<Toggle>("checkbox_bg").Value = e.ps.GetBool("is_ticked");
        xSubObject("ContainerCheckBox").LayRow();
    }

    void Answer(string button)
    {
        var answer = JsonTree.Create("btnName", button, "checkbox_value", xWidget<Toggle>("checkbox_bg").Value);
        CloseUI();
        (viewData!["cb"] as XUIEventCallback)?.Callback(answer);
    }
}
