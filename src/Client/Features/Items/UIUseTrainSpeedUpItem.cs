namespace Crownmere;

/// <summary>Shows which speed-up items are about to be spent, and which small ones come back as change.</summary>
public sealed class UIUseTrainSpeedUpItem : XUI
{
    public UIUseTrainSpeedUpItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Lets the player agree to a plan, unless he asked not to be asked again today.</summary>
    /// <param name="muteKey">The preference that remembers that.</param>
    /// <param name="title">Text key.</param>
    public static void Confirm(string muteKey, List<JsonTree> plan, string title, XUIEventCallback then)
    {
        var spent = new JsonTree();
        foreach (var item in plan)
            spent[item.GetString("id")] = item.GetInt64("num");
        Agreement.To([(Hourglasses.Time, Math.Max(0, -Hourglasses.Worth(Tables, spent)))], () => UIMgr.instance.AskDaily(muteKey, answer =>
            UIMgr.instance.ShowUI("UseTrainSpeedUpItemUI", JsonTree.Create("trainItems", plan, "cb", answer, "title", title)),
            () => then.Callback()));
    }

    public override void OnStart()
    {
        xButton("NoBtn").SetListener(_ => CloseUI());
        xButton("YesBtn").SetListener(_ =>
        {
            // Elements of a closed screen aren't found.
            var answer = JsonTree.Create("checkbox_value", CheckBox.Value);
            CloseUI();
            (viewData!["cb"] as UIEventCallback)?.Invoke(answer);
        });
    }

    public override void OnShow(XEvent e)
    {
        xLabel("Message").SetTextKey(e.ps.GetString("title") is { Length: > 0 } title ? title : "use_acc_camp");
        CheckBox.Value = false;
        xWidget<XList>("list").Fill(e.ps.GetSubJsonTreeList("trainItems"), static (element, item) =>
        {
            var count = item.GetInt("num");
            element.GetWidget<XZemViewBox>("box").SetItem(item.GetString("id"), 0);
            element.GetWidget<Label>("count").SetText(
                count > 0 ? $"{Tints.Better}{Localization.Get("hourglass_change", count)}[-]" : $"{count}");
        });
    }

    Toggle CheckBox => xWidget<Toggle>("checkbox_bg");
}
