namespace Crownmere;

/// <summary>What each stage of rebuilding the ancient realm brings.</summary>
public sealed class UIAncientActivityRule : XUI
{
    public UIAncientActivityRule() => m_modal = MODAL_TYPE.MODAL_WITH_BLUR;

    public static void Show() => UIMgr.instance.ShowUI("AncientActivityRule");

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("list").Fill(Rows(), static (row, entry) =>
        {
            var (isTitle, icon) = (entry.Value == "", row.GetWidget<Sprite>("icon_buff"));
            row.GetElement("label_step").SetActive(isTitle);
            row.GetElement("line").SetActive(!isTitle);
            row.GetWidget<Label>("label_step").SetText(isTitle ? entry.Text : "");
            row.GetWidget<Label>("label_buff_key").SetText(entry.Text);
            row.GetWidget<Label>("label_buff_value").SetText(entry.Value);
            if (!isTitle)
                icon.SetSpriteName(entry.Icon);
        });
    }

    /// <summary>Each stage with what it brings. A last stage that brings nothing isn't worth a line.</summary>
    static List<StageGain> Rows()
    {
        var rows = new List<StageGain>();
        foreach (var (i, stage) in ConfigManager.GetTable("ancient_unity").Values.OfType<JsonTree>().Index())
            if (stage.Count > 0)
                rows.AddRange([new(Localization.Get($"p{i + 1}_ancient"), "", ""), .. stage.Values.OfType<JsonTree>()
                    .SelectMany(static row => StageGain.Of(row, both: true))]);
        if (rows is [.., { Value: "" }])
            rows.RemoveAt(rows.Count - 1);
        return rows;
    }
}

/// <summary>One thing that a stage of rebuilding brings: a bonus or goods.</summary>
/// <param name="Text">What it is.</param>
/// <param name="Value">How much; "" for a heading.</param>
readonly record struct StageGain(string Text, string Value, string Icon)
{
    /// <param name="row">A stage's row in "ancient_unity".</param>
    /// <param name="both">Names the goods also when there is a bonus.</param>
    public static List<StageGain> Of(JsonTree? row, bool both = false)
    {
        var gains = new List<StageGain>();
        var effects = row?.GetSubJsonTree("effect");
        foreach (var (effect, _) in effects ?? JsonTree.Empty)
        {
            var key = $"{row!.GetString("target_f")}_{effect}";
            var buff = ConfigManager.GetConfig("tolvar_buff_type", key);
            gains.Add(new(Localization.Get("buff_name_" + key), buff?.GetInt("percentage", 1) is null or 1
                ? XUtil.ToPercent(effects!.GetFloat(effect)) : effects!.GetString(effect),
                buff?.GetString("pic_key") ?? ""));
        }
        foreach (var (item, count) in both || effects is null ? row?.GetSubJsonTree("reward") ?? JsonTree.Empty : JsonTree.Empty)
            if (ZemItemController.GetItemCfg(item) is { } goods)
                gains.Add(new(ZemItemController.GetItemName(goods), $"{count}", goods.GetString("iconName")));
        return gains;
    }
}
